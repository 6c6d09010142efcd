/*
 * Drives the network components with a scripted HTTP client, so that no real server is involved.
 * Requests pile up in client.exchanges in the order in which they are sent; a test answers or
 * fails them by hand and then runs frames, after which it checks what the callbacks heard. Tests
 * that simulate several starts of the app rely on what earlier starts stored, within one test.
 */
#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/network/AppCounters.h"
#include "BrenvikFramework/network/Versione.h"
#include "engine/base/Platform.h"
#include "foundation/TestStore.h"

// The tests never hand these members to the code under test; their existence is enough for it to
// use them. GoogleTest builds a new fixture for each test, so no exchanges carry over.
class NetworkTest : public WorldTest {
 protected:
  TestStore store;
  ScriptedHttpClient client;
  FakePlatform platform;
};

TEST(Versione, ReadsAndCompares) {
  EXPECT_EQ(Versione("1.2").ToString(), "1.2.0");
  EXPECT_EQ(Versione(" 1.x.3 ").ToString(), "1.0.3");
  // Parts after the third are ignored, and the comparison below is by number: as text, "1.10"
  // would come before "1.9.9".
  EXPECT_EQ(Versione("1.2.3.4"), Versione("1.2.3"));
  EXPECT_LT(Versione("1.9.9"), Versione("1.10"));
  EXPECT_EQ(std::hash<Versione>()(Versione("2")), std::hash<Versione>()(Versione("2.0.0")));
}

TEST_F(NetworkTest, OneRequestOfAKindAtATime) {
  NetworkManager network(AddObject().Add<ApriLinkUrl>());
  std::string heard;
  auto hear = [&](const std::string& text) { heard += text + ";"; };
  // The callback starts the next download itself, which works only if the first one no longer
  // counts as running by then. The exchanges are therefore a, the upload c, and b; the dropped
  // address never gets one.
  network.ScaricaValore("http://a", [&](const std::string& text) {
    hear(text);
    network.ScaricaValore("http://b", hear, hear);
  });
  network.ScaricaValore("http://dropped", hear, hear);
  network.CaricaValore("http://c", "a&b");
  ASSERT_EQ(client.exchanges.size(), 2u);
  // A bare & would begin another field of the form.
  EXPECT_EQ(client.exchanges[1]->request.body, "ValoreCaricato=a%26b");
  client.exchanges[0]->Answer(200, "first");
  Frame();
  ASSERT_EQ(client.exchanges.size(), 3u);
  client.exchanges[2]->Answer(404);
  Frame();
  EXPECT_EQ(heard, "first;HTTP 404;");
}

// Plays four starts of the app: the test fails, the report fails, both work, and finally nothing
// is left to send.
TEST_F(NetworkTest, InstallationIsReportedUntilThatWorks) {
  NetworkManager::server = "http://server";
  std::string sent;
  // Whether the server answers the test, and whether it takes the report.
  for (auto [isConnected, isTaken] : {std::pair(false, false), {true, false}, {true, true}, {true, true}}) {
    client.exchanges.clear();
    AddObject().Add<DownloadCounter>().delay = 0.2f;
    Frames(5);
    for (bool works : {isConnected, isTaken}) {
      if (client.exchanges.empty()) break;
      sent += client.exchanges.back()->request.url.substr(14) + " ";
      works ? client.exchanges.back()->Answer(200) : client.exchanges.back()->Fail();
      Frames(2);
      // After a failure no further request follows, and back() would still be the exchange that
      // has just failed.
      if (!works) break;
    }
    sent += "| ";
  }
  // The address is static and would otherwise leak into the other tests, one of which needs it to
  // be missing.
  NetworkManager::server.clear();
  std::string test = "Games/ConnectionTest.txt ",
              report = "Games/BrenvikFramework/DownloadCounter/DownloadCounter.php ";
  EXPECT_EQ(sent, test + "| " + test + report + "| " + test + report + "| | ");
}

TEST_F(NetworkTest, NothingIsSentWithoutAServer) {
  AddObject().Add<DownloadCounter>().delay = 0;
  auto& value = AddObject().Add<ScaricaValoreInternet>();
  std::string problem;
  // The failure must be reported even though no request is ever made.
  value.callbackFallimento.Add([&](const std::string& text) { problem = text; });
  value.onStart = true;
  Frames(5);
  EXPECT_TRUE(client.exchanges.empty());
  EXPECT_NE(problem, "");
}

TEST_F(NetworkTest, EachComponentHasItsOwnRequests) {
  SceneObject& object = AddObject();
  std::string heard;
  for (const char* url : {"http://a", "http://b"}) {
    auto& value = object.Add<ScaricaValoreInternet>();
    value.urlValoreDaScaricare = url;
    value.callbackSuccesso.Add([&](const std::string& text) { heard += text; });
    value.ScaricaValore();
    // This second call is dropped, as the same component is still downloading. Two components thus
    // make two exchanges, not four.
    value.ScaricaValore();
  }
  ASSERT_EQ(client.exchanges.size(), 2u);
  for (auto& exchange : client.exchanges) exchange->Answer(200, exchange->request.url.substr(7));
  Frame();
  EXPECT_EQ(heard, "ab");
}

TEST_F(NetworkTest, RequestsEndWithTheirManager) {
  auto network = std::make_unique<NetworkManager>(AddObject().Add<ApriLinkUrl>());
  network->ScaricaValore("http://a", [](const std::string&) { FAIL() << "nobody waits for it"; });
  // The answer comes after the manager is gone, and must not reach the callback.
  network.reset();
  client.exchanges[0]->Answer(200);
  Frames(2);
}

TEST_F(NetworkTest, FormsAreUploadedFieldByField) {
  NetworkManager network(AddObject().Add<ApriLinkUrl>());
  // Names and values are both escaped, so the = inside "1=2" can't be taken for a separator. An
  // empty value keeps its field.
  network.CaricaValore("http://a", NetworkManager::Form{{"a b", "1=2"}, {"c", ""}});
  EXPECT_EQ(client.exchanges.at(0)->request.body, "a%20b=1%3D2&c=");
}

TEST_F(NetworkTest, RatingIsAskedForAfterEnoughStartsAndDays) {
  Clock::Get().DriveByHand(std::chrono::sys_days{std::chrono::year{2024} / 1 / 1});
  // Clearing the world stands for a restart of the app. It also ends the previous ValutaApp, so a
  // reference from an earlier call must not be used after the next one.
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
  // This start reaches accensioniNecessarie, but no time has passed since the first one.
  EXPECT_FALSE(begin().ChiediValutazione());
  Clock::Get().Advance(5 * 86400);
  ValutaApp& app = begin();
  EXPECT_TRUE(app.ChiediValutazione());
  app.ValutaDopo();
  // Putting it off lasts for this start only; the next one asks again. Sending the mail ends the
  // asking for later starts too.
  EXPECT_FALSE(app.ChiediValutazione());
  ValutaApp& next = begin();
  EXPECT_TRUE(next.ChiediValutazione());
  next.parametriMail.mail = "a@b.example";
  next.SpedisciMail();
  EXPECT_THAT(platform.opened, testing::ElementsAre("mailto:a@b.example?subject=What%20I%20don%27t%20like&body="));
  EXPECT_FALSE(begin().ChiediValutazione());
}
