/*
 * Sends ranking values and fetches leaderboards. SendRankData turns the value into text and passes
 * it to the SDK, or in a test posts it directly to the web service for a given uid. GetRankData
 * hands the raw reply to its callback, and AnalyRankData turns such a text into rows.
 */
#include "sdk/SendRankInfo.h"

#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "heroes/rows/HeroData.h"
#include "net/replies/ListReplies.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"

ENUM(RANK_TYPE, diamond_sum, diamond_weekly_consume, pvp_1v1, pvp_3v3, fighting_power,
     role_highest_fighting_power);

// A board is named to the service by its enum number in text, so renumbering RANK_TYPE would
// direct values to other boards.
static std::string NumberOf(RANK_TYPE type) { return NumberText(static_cast<int>(type)); }

void SendRankInfo::SendRankData(RANK_TYPE type, int value, Shared<HeroData> heroData, const std::string& uid,
                                bool isTest) {
    std::string text = NumberText(value);
    // This board needs the hero as well, so its value is a JSON object. Power 9000 with role 5025
    // at level 60 and quality 3 gives value 9000, role1 5025, role2 "60" and role3 "3". Without a
    // hero the plain number is sent.
    if (type == RANK_TYPE::role_highest_fighting_power && heroData) {
        JsonValue hero = JsonValue::Object().Set("value", value).Set("role1", heroData->RoleID);
        text = hero.Set("role2", NumberText(heroData->Level))
                   .Set("role3", NumberText(heroData->Quality))
                   .ToString();
    }
    // The uid matters in a test only. Without an SDK the normal path sends nothing.
    if (isTest)
        Instance()->StartRoutine(PostForTest(uid, NumberOf(type), text));
    else if (Ref<LTolvane> sdk = LTolvane::Instance())
        sdk->setAllRanks(NumberOf(type), text, {});
}

// The texts are taken by value because the routine outlives the call that starts it; references to
// the caller's temporaries would dangle after the first wait.
Routine SendRankInfo::PostForTest(std::string uid, std::string type, std::string value) {
    const std::string host = Settings::Text("sdk.webApi");
    // Without a configured host the routine ends before any request is made.
    if (host.empty()) co_return;
    auto request =
        WebRequest::Post(host + "qlmandroid/setAllRanks", {{"channel_id", Settings::Text("sdk.testChannel")},
                                                           {"app_id", Settings::Text("sdk.testApp", "307")},
                                                           {"guid", uid},
                                                           {"version", Device::AppVersion()},
                                                           {"unlock", "1"},
                                                           {"singing", Settings::Text("sdk.testSignature")},
                                                           {"versionCode", "10"},
                                                           {"type", type},
                                                           {"value", value}});
    co_await Until([&] { return request->IsDone(); });
    // The answer is just logged; no caller learns whether the post succeeded.
    MDebug::LogError(request->Bytes());
}

// The last parameter is unnamed and has no effect on the request.
void SendRankInfo::GetRankData(RANK_TYPE type, Callback<const std::string&> onGetOver, const std::string&) {
    MDebug::Log("ranktype:" + EnumText(type));
    LTolvane::Instance()->getAllRanks(NumberOf(type), std::move(onGetOver));
}

Shared<ServerRankData> SendRankInfo::AnalyRankData(const std::string& jsonStr) {
    // A reply counts as a leaderboard if it contains "my_info". Otherwise the player is told and
    // the result is null, which the caller has to test for.
    if (jsonStr.find("my_info") != std::string::npos) return ServerRankData::Parse(jsonStr);
    Inform(
        "Failed to get the leaderboard data! Please contact customer service to resolve \n[error "
        "code:10009]");
    return nullptr;
}
