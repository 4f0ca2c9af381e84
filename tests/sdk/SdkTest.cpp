#include "SdkTest.h"

#include <stdlib.h>

#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

SdkTest::SdkTest() {
    char name[] = "/tmp/sdk_test_XXXXXX";
    folder = mkdtemp(name);
    Files::SetDataFolder(folder + "/data");
    Files::SetPackageFolder(folder + "/package");
    Files::MakeFolder(folder + "/data");
    Files::Write(folder + "/package/settings.txt", "sdk.testChannel = 9000000\n");
    Preferences::Open(folder + "/data/preferences.xml");
    Files::MakeFolder(folder + "/content/scenes");
    Files::Write(folder + "/content/scenes/first.xml", "<scene><sdk/></scene>");
    Assets::AddFolder(CONTENT_FOLDER);
    Assets::AddFolder(folder + "/content");
    Time::SetDate(DateTime(2024, 3, 7, 12));
    Log::Print(LogLevel::Error);
    Log::Listen([this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors.emplace_back(text);
    });
}

SdkTest::~SdkTest() {
    Log::Listen(nullptr);
    Bridge::SetPhone(nullptr);
    std::filesystem::remove_all(folder);
}

std::shared_ptr<ScriptedPhone> SdkTest::UseScript() {
    script = std::make_shared<ScriptedPhone>();
    for (const char* name :
         {kSdkApi, "com.tolv.gamecenter.sdk.offline.api.LogAPI", "com.tolv.gamecenter.sdk.offline.api.RankAPI",
          "com/tolv/gamecenter/sdk/offline/api/AllianceAPI", "com.tolv.PaymentSdkV2.PaymentTovo",
          "com.games.gp.sdks.pay.Payment", "com.games.gp.sdks.ad.AdSDKApi", "com.games.gp.sdks.account.GPSDK",
          "com.games.gp.sdks.account.log.LogAPI", "com.games.gp.sdks.analysis.Analystics"})
        script->On(name, "*", nullptr);
    script->On(kSdkApi, "getChannelId", [](auto&) { return PhoneValue("0000001"); });
    script->On(kSdkApi, "getUid", [](auto&) { return PhoneValue("777"); });
    Bridge::SetPhone(script);
    return script;
}

void SdkTest::Start() {
    World::LoadSceneNow("first");
    Sdk().RegisterSDKInf(game);
    World::Frame(0.02f);
}

std::string SdkTest::LastCall(const std::string& operation) const {
    std::string text = "not called";
    for (auto& call : script->Calls()) {
        if (call.operation != operation) continue;
        text.clear();
        for (auto& argument : call.arguments)
            text += (text.empty() ? "" : ",") + std::string(std::holds_alternative<int>(argument) ? "#" : "") +
                    PhoneText(argument);
    }
    return text;
}

void SdkTest::Tell(const std::string& operation, const std::string& text) {
    Bridge::Send(Sdk().Owner().Name(), operation, text);
    World::Frame(0.02f);
}
