#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/network/AppCounters.h"
#include "BrenvikFramework/network/Versione.h"
#include "engine/base/Platform.h"
#include "foundation/TestStore.h"

class NetworkTest : public WorldTest {
 protected:
  TestStore store;
  ScriptedHttpClient client;
  FakePlatform platform;
};

TEST(Versione, ReadsAndCompares) {
  EXPECT_EQ(Versione("1.2").ToString(), "1.2.0");
  EXPECT_EQ(Versione(" 1.x.3 ").ToString(), "1.0.3");
  EXPECT_EQ(Versione("1.2.3.4"), Versione("1.2.3"));
  EXPECT_LT(Versione("1.9.9"), Versione("1.10"));
}

TEST_F(NetworkTest, OneRequestOfAKindAtATime) {
  auto& network = AddObject().Add<NetworkManager>();
  std::string heard;
  auto hear = [&](const std::string& text) { heard += text + ";"; };
  network.ScaricaValore("http://a", [&](const std::string& text) {
    hear(text);
    network.ScaricaValore("http://b", hear, hear);
  });
  network.ScaricaValore("http://dropped", hear, hear);
  network.CaricaValore("http://c", "a&b");
  ASSERT_EQ(client.exchanges.size(), 2u);
  EXPECT_EQ(client.exchanges[1]->request.body, "ValoreCaricato=a%26b");
  client.exchanges[0]->Answer(200, "first");
  Frame();
  ASSERT_EQ(client.exchanges.size(), 3u);
  client.exchanges[2]->Answer(404);
  Frame();
  EXPECT_EQ(heard, "first;HTTP 404;");
}

TEST_F(NetworkTest, InstallationIsReportedUntilThatWorks) {
  for (int start = 0; start < 4; ++start) {
    auto& counter = AddObject().Add<DownloadCounter>();
    counter.urlFilePHP = "http://counter";
    counter.delay = 0.2f;
    Frames(5);
    ASSERT_EQ(int(client.exchanges.size()), std::min(start + 1, 2));
    if (start == 0) client.exchanges[0]->Fail();
    if (start == 1) client.exchanges[1]->Answer(200);
    Frames(2);
  }
  EXPECT_EQ(client.exchanges.size(), 2u);
}

TEST_F(NetworkTest, InstallationIsReportedOnlyAfterTheCheckHasPassed) {
  for (bool isConnected : {false, true}) {
    client.exchanges.clear();
    auto& counter = AddObject().Add<DownloadCounter>();
    counter.urlFilePHP = "http://counter";
    counter.urlDaTestare = "http://check";
    counter.delay = 0.2f;
    Frames(5);
    ASSERT_EQ(client.exchanges.size(), 1u);
    isConnected ? client.exchanges[0]->Answer(200, "yes") : client.exchanges[0]->Fail();
    Frames(2);
    EXPECT_EQ(client.exchanges.back()->request.url, isConnected ? "http://counter" : "http://check");
  }
}

TEST_F(NetworkTest, FormsAreUploadedFieldByField) {
  AddObject().Add<NetworkManager>().CaricaValore("http://a", NetworkManager::Form{{"a b", "1=2"}, {"c", ""}});
  EXPECT_EQ(client.exchanges.at(0)->request.body, "a%20b=1%3D2&c=");
}

TEST_F(NetworkTest, RatingIsAskedForAfterEnoughStartsAndDays) {
  Clock::Get().DriveByHand(std::chrono::sys_days{std::chrono::year{2024} / 1 / 1});
  auto begin = [&]() -> ValutaApp& {
    World::Get().Clear();
    auto& app = AddObject().Add<ValutaApp>();
    app.accensioniNecessarie = 3;
    app.finestraValutazione = AddObject("window");
    app.finestraValutazione->SetActive(false);
    Frame();
    return app;
  };
  EXPECT_FALSE(begin().ChiediValutazione());
  EXPECT_FALSE(begin().ChiediValutazione());
  EXPECT_FALSE(begin().ChiediValutazione());
  Clock::Get().Advance(5 * 86400);
  ValutaApp& app = begin();
  EXPECT_TRUE(app.ChiediValutazione());
  app.ValutaDopo();
  EXPECT_FALSE(app.ChiediValutazione());
  ValutaApp& next = begin();
  EXPECT_TRUE(next.ChiediValutazione());
  next.parametriMail.mail = "a@b.example";
  next.SpedisciMail();
  EXPECT_THAT(platform.opened, testing::ElementsAre("mailto:a@b.example?subject=What%20I%20don%27t%20like&body="));
  EXPECT_FALSE(begin().ChiediValutazione());
}
