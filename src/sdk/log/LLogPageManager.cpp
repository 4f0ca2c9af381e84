/*
 * Keeps the shown pages in opening order and passes the top one's id to the phone's payment class,
 * while each opening is also written to the page log. Both Java classes are fetched on first use
 * and then kept.
 */
#include "sdk/log/LLogPageManager.h"

#include "engine/platform/Bridge.h"
#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"

FIELDS(LLogPageManager) {}

Ref<LLogPageManager> LLogPageManager::Instance() {
    if (!_instance) _instance = World::FindFirst<LLogPageManager>();
    if (!_instance) Log::Error("你没有挂载LogPageManager对象");
    return _instance;
}

void LLogPageManager::OnCreated() {
    _instance = this;
    Owner().SetLasting();
}

void LLogPageManager::Add(int pageId) {
    std::lock_guard lock(pagesLock);
    pages.push_back(pageId);
    SetCurTopPage(pageId);
    if (!mLogCls)
        if (Ref<LTolvane> sdk = LTolvane::Instance()) mLogCls = sdk->mJavaClass();
    if (mLogCls) Guard("writePageLog", [&] { mLogCls->Call("writePageLog", {pageId}); });
}

void LLogPageManager::Remove(int pageId) {
    std::lock_guard lock(pagesLock);
    auto found = std::find(pages.begin(), pages.end(), pageId);
    if (found != pages.end()) pages.erase(found);
    // Pages may close in any order: with 3 and 5 open, closing 3 leaves 5 on top, and closing 5
    // next gives 0.
    SetCurTopPage(pages.empty() ? 0 : pages.back());
}

void LLogPageManager::SetCurTopPage(int pageId) {
    _curTopPage = pageId;
    if (Device::IsPhone()) SetMapId();
}

void LLogPageManager::SetMapId() {
    if (!mPayCls) mPayCls = Bridge::Open("com.tolv.PaymentSdkV2.PaymentTovo");
    if (mPayCls) Guard("setMapid", [&] { mPayCls->Call("setMapid", {_curTopPage}); });
}
