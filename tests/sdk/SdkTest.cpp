/*
 * Builds the surroundings in which the SDK's facade runs against a scripted phone. SetUp lays out
 * the package, its settings and a first scene, which have to exist before Start loads that scene
 * and registers the game. Tests then watch both directions: LastCall shows what reached the phone,
 * and Tell sends an answer through the Bridge and lets frames pass.
 */
#include "SdkTest.h"

#include "engine/content/Assets.h"
#include "engine/storage/Files.h"

void SdkTest::SetUp() {
    GameTest::SetUp();
    Date(2024, 3, 7, 12);
    Files::MakeFolder(data + "/package/kxsdk_res");
    Files::SetPackageFolder(data + "/package");
    Files::Write(data + "/package/settings.txt", "sdk.testChannel = 9000000\n");
    Files::MakeFolder(data + "/content/scenes");
    Files::Write(data + "/content/scenes/first.xml", "<scene><sdk/></scene>");
    Assets::AddFolder(data + "/content");
    for (const char* name :
         {kSdkApi, "com.tolv.gamecenter.sdk.offline.api.LogAPI",
          "com.tolv.gamecenter.sdk.offline.api.RankAPI", "com/tolv/gamecenter/sdk/offline/api/AllianceAPI",
          "com.tolv.PaymentSdkV2.PaymentTovo", "com.games.gp.sdks.pay.Payment",
          "com.games.gp.sdks.ad.AdSDKApi", "com.games.gp.sdks.account.GPSDK",
          "com.games.gp.sdks.account.log.LogAPI", "com.games.gp.sdks.analysis.Analystics"})
        phone->On(name, "*", nullptr);
    // Without these two, the catch-all answers above would give the facade neither channel nor
    // user.
    phone->On(kSdkApi, "getChannelId", [](auto&) { return PhoneValue("0000001"); });
    phone->On(kSdkApi, "getUid", [](auto&) { return PhoneValue("777"); });
}

void SdkTest::Start() {
    World::LoadSceneNow("first");
    Sdk().RegisterSDKInf(game);
    Frames();
}

std::string SdkTest::LastCall(const std::string& operation) const {
    std::string text = "not called";
    // Goes through the whole list without stopping, so a later call replaces the text of an
    // earlier one.
    for (auto& call : phone->Calls()) {
        if (call.operation != operation) continue;
        text.clear();
        for (auto& argument : call.arguments)
            text += (text.empty() ? "" : ",") +
                    std::string(std::holds_alternative<int>(argument) ? "#" : "") + PhoneText(argument);
    }
    return text;
}

void SdkTest::Tell(const std::string& operation, const std::string& text) {
    Bridge::Send(Sdk().Owner().Name(), operation, text);
    Frames();
}
