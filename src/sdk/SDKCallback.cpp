/*
 * Serves a game that gives ZRVSDK::Init no callback: events end in the log, and the items that
 * come with OnGotServerData are dropped without a trace.
 */
#include "sdk/SDKCallback.h"

void DefaultSDKCallback::OnMailCountChanged(int count) {
    Log::Info("OnMailCountChanged:" + std::to_string(count));
}
void DefaultSDKCallback::UseUIMode(int modeId) { Log::Info("UseUIMode:" + std::to_string(modeId)); }
void DefaultSDKCallback::OnGotServerData(const std::string& data, const List<GRewardItem>&) {
    Log::Info("OnGotServerData:" + data);
}
void DefaultSDKCallback::JumpPage(const std::string& data) { Log::Info("JumpPage:" + data); }
void DefaultSDKCallback::ShowTips(const std::string& tip) { Log::Info("ShowTips:" + tip); }
