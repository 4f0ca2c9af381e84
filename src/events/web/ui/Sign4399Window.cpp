/*
 * Sends the typed gift code to the SDK and tells the player how it went. A press goes from
 * BtnOfUseCdKey through the SDK's callback to AnalysisCDKey, and isSendCDKeyData spans the two, so
 * that further presses are dropped until the answer comes.
 */
#include "events/web/ui/Sign4399Window.h"

#include "engine/ui/Controls.h"
#include "items/RedeemReport.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"

FIELDS(Sign4399Window, BasePanel<Sign4399Window>) {
    FIELD(inputField);
    FIELD(scrollRect);
    FIELD(width);
    OPERATION(BtnOfUseCdKey);
    OPERATION(BtnOfSlider);
    OPERATION(BtnOfExit);
}

void Sign4399Window::BtnOfUseCdKey() {
    if (std::exchange(isSendCDKeyData, true)) return;
    LTolvane::Instance()->GetCDKeyData(
        inputField->Text(),
        Weak(this, [this](bool ok, const std::string& data) { AnalysisCDKey(ok, data); }));
}

void Sign4399Window::AnalysisCDKey(bool isSuccess, const std::string& Data) {
    // Cleared before the answer is judged, so that a refused code also leaves the button usable.
    isSendCDKeyData = false;
    std::optional<std::string> report = isSuccess ? RedeemReport(Data, RedeemWindow::Store) : std::nullopt;
    if (report) inputField->SetText("");  // a refused one may be corrected
    UIGameManager::CreatTips(report.value_or("The redemption code is incorrect or has expired!"));
}

void Sign4399Window::BtnOfSlider(bool right) {
    Ref<Object> content = scrollRect->content;
    content->SetLocalPosition(content->LocalPosition() + Vec3{right ? -width : width, 0, 0});
}
