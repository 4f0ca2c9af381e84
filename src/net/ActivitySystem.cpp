/*
 * Keeps the list of web activities and builds the address under which one of them opens.
 * GetGetActivityList asks the SDK, and AnalyActivityJson turns the reply into activityList, entry
 * by entry through Prase. GetWebViewUrl later combines an entry of that kind with the account, the
 * window size and an encrypted summary of the player's progress.
 */
#include "events/web/ActivitySystem.h"

#include "data/base/JsonValue.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "items/shop/SummonState.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "recharge/PayManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/pay/LPayment.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

FIELDS(ActivitySystem, SingleMono<ActivitySystem>) {}

// ---- The list

std::optional<ActivityClass> ActivityClass::Prase(const JsonValue& json) {
    // These eight keys are required. "text" and "panel" are read below without this test, so an
    // entry may lack them.
    for (const char* key : {"image", "id", "type", "small_type", "content", "url", "reward", "site"})
        if (!json.Has(key)) return std::nullopt;
    return ActivityClass{json["image"].Text(),     json["id"].Text(),      json["type"].Int(),
                         json["small_type"].Int(), json["content"].Text(), json["url"].Text(),
                         json["reward"].Text(),    json["site"].Text(),    json["text"].Text(),
                         json["panel"].Text()};
}

void ActivitySystem::GetGetActivityList() {
    // AnalyActivityJson fills the list when the reply arrives, so a caller can't count on new
    // entries right after this call.
    LTolvane::Instance()->GetActivityPageData([](const std::string& reply) { AnalyActivityJson(reply); });
}

void ActivitySystem::AnalyActivityJson(const std::string& jsonString) {
    MDebug::Log(WithoutSecrets(jsonString));
    // An empty reply drops the list held so far, whereas the refusals further down leave it as it
    // was.
    if (jsonString.empty()) {
        MDebug::LogError("没有活动数据！");
        activityList.reset();
        return;
    }
    // A reply without the word "status" is taken as the bare data and wrapped, so that one path
    // reads both forms: [{...}] becomes {"status":1,"data":[{...}]}.
    const bool bare = jsonString.find("status") == std::string::npos;
    JsonValue reply = JsonValue::Parse(bare ? R"({"status":1,"data":)" + jsonString + "}" : jsonString);
    if (!reply.Has("status")) return MDebug::LogError("json格式错误");
    if (reply["status"].Text() == "0") return MDebug::Log("没有活动！");
    if (!reply.Has("data")) MDebug::LogError("json格式错误");
    if (!reply["data"].IsList() || reply["data"].Items().empty()) return MDebug::Log("没有活动！");

    // Entries are gathered in a local list first. If the third of five is malformed, none of them
    // is taken and activityList stays unchanged.
    List<ActivityClass> activities;
    for (const JsonValue& entry : reply["data"].Items()) {
        std::optional<ActivityClass> activity = ActivityClass::Prase(entry);
        if (!activity) return MDebug::LogError("json格式错误");
        activities.push_back(*activity);
    }
    activityList = std::move(activities);
}

// ---- A page's address

/// What the pages know of the player.
static std::string Summary() {
    const auto& player = PlayerDataManager::Instance()->Player;
    // Thirteen values joined by "_" without names, so each is known by its place alone. A new
    // value inserted in the middle would shift the meaning of all that follow.
    const std::string state =
        Join({NumberText(player.Level), NumberText(VipTowerSys::VipLevel()), NumberText(player.Scene),
              NumberText(player.EliteScene), NumberText(PSTDataManager::Instance()->GetMaxScene()),
              NumberText(GuardDuty::GetTodayPoliceData()), NumberText(PrisonMissions::GetTodayPrison()),
              NumberText(UIGameManager::Instance()->GetTotalPower()),
              NumberText(WorldBoss::GetTodayWorldBoss()), PayManager::GetTodayPayIds(),
              SummonState::GetTodayTenCall(), RoleDataManager::Instance()->GetLegendHeroInfo(),
              NumberText(ItemsManager::GetTodayConsumeDiamond())},
             "_");
    // The level is sent twice, under its own key and as the first part of "data". The two charges
    // are cut to whole numbers, and score and dropCount are constant.
    return JsonValue::Object()
        .Set("score", 0)
        .Set("dropCount", 0)
        .Set("dayCharge", ToInt(LPayment::Instance()->TodayPay()))
        .Set("level", NumberText(player.Level))
        .Set("total", ToInt(LPayment::Instance()->TotalPay()))
        .Set("data", state)
        .ToString();
}

std::string ActivitySystem::GetWebViewUrl(const ActivityClass& activity, int width, int height) {
    MDebug::Log("vip level:" + NumberText(VipTowerSys::VipLevel()));
    Ref<LTolvane> sdk = LTolvane::Instance();
    const std::string webViewUrl = Settings::Text("activity.server") + "/activity/?deleteX=1&";
    const std::string appId = Settings::Text("activity.appId");
    // The base address already ends in "&", so "uid=" follows directly. The summary enters the
    // address encrypted, and the application id goes out under two parameter names.
    std::string address = webViewUrl + "uid=" + sdk->UID() + "&channel_id=" + sdk->getChannelID() +
                          "&id=" + activity.id + "&data=" + sdk->DesEncrypt(Summary()) +
                          "&width=" + NumberText(width) + "&height=" + NumberText(height) +
                          "&appid=" + appId + "&app_id=" + appId;
    const JsonValue basic = JsonValue::Parse(sdk->getBasicWebParams());
    // A key that the SDK does not supply is left out entirely: with {"language":"en"} just
    // "&language=en" is added.
    for (std::string key : {"language", "country", "versionCode", "token"})
        if (basic.Has(key)) address += "&" + key + "=" + basic[key].Text();
    return address;
}
