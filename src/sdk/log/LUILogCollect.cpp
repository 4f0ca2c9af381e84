/*
 * Turns each log entry into up to two outputs: a report through the SDK for listed keywords, and a
 * line in a local file on editor or test installs. ParseLog judges the two separately, so an entry
 * may go to both, one or neither. WriteToFile picks the folder by platform and app id, and sets an
 * older file aside before its first append.
 */
#include "sdk/log/LUILogCollect.h"

#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "sdk/LPathConfig.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/LTolvane.h"
#include "sdk/log/LLogPageManager.h"

FIELDS(LUILogCollect) { FIELD(NeedSendToServer); }

void LUILogCollect::ParseLog(const std::string& condition, const std::string& stackTrace, int type) {
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (NeedSendToServer && LLogPageManager::isNewSDK && sdk) {
        std::string lowCondition = Lower(condition), lowTrace = Lower(stackTrace);
        // Keywords are matched against lowered text, so an entry of listeners with a capital
        // letter would not match. One hit is enough; the break keeps an entry with several
        // keywords from being reported twice.
        for (const std::string& keyword : listeners) {
            if (lowCondition.find(keyword) == std::string::npos &&
                lowTrace.find(keyword) == std::string::npos)
                continue;
            sdk->recordErrorLog(lowCondition + "=>" + lowTrace);
            break;
        }
    }
    // Unlike the keyword search, this looks at the unlowered trace alone, so case matters and a
    // word in the condition does not count.
    auto traceHas = [&](const char* word) { return stackTrace.find(word) != std::string::npos; };
    bool grave = type == 0 || type == 4 || traceHas("Null") || traceHas("Miss") || traceHas("Exception");
    if (grave && (Device::IsEditor() || LChannelID::IsTest()))
        WriteToFile(condition + "--------------" + stackTrace + "--------------");
}

void LUILogCollect::WriteToFile(const std::string& message) {
    if (message.empty()) return;
    std::string text = message + DateTimeText(Time::LocalDate()) + "\n\n";
    // The phone's shared storage lies in the player's data folder here.
    std::string base = Device::IsEditor()  ? LPathConfig::getDirPath(ConfigType::IMAGE)
                       : Device::IsPhone() ? LPathConfig::PATH_DIR_EXTERN() + "/mnt/sdcard/o3dLog/"
                                           : "";
    Ref<LTolvane> sdk = LTolvane::Instance();
    std::string folder = base + std::to_string(sdk ? sdk->appId : 0) + "/", file = folder + "log.txt";
    Files::MakeFolder(folder);
    // Runs while the saved flag is 0. With log_back_0 and log_back_1 present, n ends at 2 and the
    // old log.txt becomes log_back_2.txt; later calls just append.
    if (LPlayerUtils::GetInt("log_version_iiiii", 0) == 0) {
        int n = 0;
        while (Files::Exists(folder + "log_back_" + std::to_string(n) + ".txt")) n++;
        if (Files::Exists(file)) Files::Move(file, folder + "log_back_" + std::to_string(n) + ".txt");
        LPlayerUtils::Save("log_version_iiiii", 1);
    }
    Files::Append(file, text);
}
