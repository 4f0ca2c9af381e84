// The title screen's buttons, but for the one that leads into the game.
#include "engine/ui/Controls.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/pay/LPaymentSDK.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "title/RedeemCodes.h"
#include "title/ui/CoverManager.h"

// Each call moves the row of buttons the other way. Only buttons that are on count, so hidden ones
// leave no gap: with three shown they go to 50, 100 and 150, over 0.05, 0.10 and 0.15, and all
// return to 0 on the next call. isOpenButton_ says what the coming call will do, not what the row
// looks like now.
void CoverManager::OpenButtons() {
    List<Ref<Object>> shown;
    for (auto& button : Buttons)
        if (button->IsOn()) shown.push_back(button);
    for (size_t i = 0; i < shown.size(); i++) {
        auto number = static_cast<float>(i + 1);
        Tween::MoveLocalX(shown[i], isOpenButton_ ? 50 * number : 0, 0.05f * number);
    }
    // The arrow turns for as long as the last button travels. With no button shown it stays put,
    // though the flag below still flips.
    if (!shown.empty())
        Tween::RotateLocal(ButtonImage, {0, 0, isOpenButton_ ? 0.0f : 180.0f},
                           0.05f * static_cast<float>(shown.size()), true);
    isOpenButton_ = !isOpenButton_;
}

void CoverManager::OpenKefu() { LTolvane::Instance()->OpenKefu(); }
void CoverManager::OpenMail() { ShowPanel(PanelName::MailShow_Window, true); }
void CoverManager::OpenActivityPage() {
    if (LTolvane::Instance()->ShowActivityPage(false)) return;
    Tell(LTolvane::IsOnline() ? "The event has not been opened yet, so stay tuned"
                              : "Data is abnormal, please check your network");
}
void CoverManager::StartMoreGame() {
    if (Payment()) Payment()->StartMoreGame();
}
void CoverManager::GetAbout() {
    AboutBox->SetOn(true);
    // The box opens even without a payment SDK; its text is then left as it was.
    if (Payment()) AboutText->SetText(Payment()->GetAbout());
}
void CoverManager::GetHelp() {
    HelpBox->SetOn(true);
    if (Payment()) HelpText->SetText(Payment()->GetHelp());
}
void CoverManager::CloseBox() {
    AboutBox->SetOn(false);
    HelpBox->SetOn(false);
}
void CoverManager::BtnOfOpenArchivePanel() { ShowPanel(PanelName::GameArchive_Window, true); }
void CoverManager::ShowCDKeyWindow(bool Open) { CDKeyWindow->SetOn(Open); }
void CoverManager::GetCDKey() {
    // The exchange sets the flag and yields its old value, so a second press before the answer
    // sends nothing.
    if (std::exchange(isSendCDKeyData_, true)) return;
    RedeemCodes::GetCDKey(inputCDKey->Text(), Weak(this, [this](bool gaveSomething) {
                              isSendCDKeyData_ = false;
                              // A code that gave nothing leaves the window open for another try.
                              if (gaveSomething) CDKeyWindow->SetOn(false);
                          }));
}
void CoverManager::BtnOfCloseGameRemind() { gameRemind->SetOn(false); }
void CoverManager::BtnTestOpenAirport() { ShowPanel(PanelName::AirportPanel, true); }

void CoverManager::ExitGame() {
    // While the reminder is up, this call only closes it; leaving takes another call.
    if (gameRemind->IsOn()) return gameRemind->SetOn(false);
    MDebug::Log("exit");
    ZRVSDK::user.exitGame();
}

void CoverManager::ChannelLogin() {
    if (LBaseData::gameChannel == LGameChannel::奇虎360)
        LTolvane::OnChannelLoginListener.Add(this, [this](bool) {
            if (btnQHLogin) btnQHLogin->SetOn(false);
        });
    if (auto sdk = KXSDKManager::Instance()) sdk->sdkInstance->Login();
}
