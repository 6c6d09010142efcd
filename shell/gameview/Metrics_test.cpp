/*
 * Checks the body of the metrics requests for a quit level, a level event and a rewarded ad, using
 * a scripted HTTP client in place of the network.
 */
#include "engine/base/HttpClient.h"
#include "services/ServiceSettings.h"
#include "services/ServicesTest.h"
#include "shell/gameview/VellumoLogstashTracking.h"
#include "shell/match/Tracking.h"

using testing::HasSubstr;

TEST_F(ServicesTest, TheCourseOfAGameIsSentWithWhatItAdds) {
  ServiceSettings::Get().metrics = "https://metrics.example.com/app";
  ScriptedHttpClient http;
  SharedTracking::Initialize({[] { return std::make_unique<VellumoLogstashTracking>(); }});
  // Returns the body of the first waiting request, answers it with 200 and clears the exchanges,
  // so that the next call sees a new request at index 0.
  auto sent = [&] {
    Pass(0.2);
    std::string body = http.exchanges.at(0)->request.body;
    http.exchanges.at(0)->Answer(200);
    Pass(0.2);
    http.exchanges.clear();
    return body;
  };

  TrackedLevel level{.levelName = "Sudoku", .difficulty = "Easy", .levelNumber = 3, .playTime = 12.5f, .playTime2 = 2};
  TrackingExtraInfo extraInfo;
  extraInfo.Set("end_reason", "close");
  // Replaces the level's "Easy" in the same place of the body, while "end_reason" is appended.
  extraInfo.Set("difficulty", "Own");
  Tracking::TrackLevelQuit(level, extraInfo);
  EXPECT_THAT(sent(), HasSubstr(R"("level_name":"Sudoku","level_number":3,"difficulty":"Own","play_time":12.5,)"
                                R"("play_time2":2.0,"end_reason":"close")"));
  Tracking::TrackLevelEvent(LevelEventType::LevelFinish, 7, "Hard", {});
  EXPECT_THAT(sent(), HasSubstr(R"("action":"LevelFinish")"));
  Tracking::TrackRewardedAd(level, true, "Hint");
  EXPECT_THAT(sent(), HasSubstr(R"("difficulty":"Easy","play_time":12.5,"house_ad":true,"reason":"Hint")"));
  // The settings are shared, so later tests would otherwise find metrics switched on.
  ServiceSettings::Get().metrics.clear();
}
