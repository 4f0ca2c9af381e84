// The title screen.
#pragma once
#include "shell/TitleScreen.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine
class LPaymentSDK;

class CoverManager : public BasePanel<CoverManager>, public TitleScreen {
public:
    Ref<Label> uid, mailNum;
    Ref<Object> BtnStartGame;  ///< once all it needs is there, or 2 s after the panel
    Ref<Object> cdkeyObj, CDKeyWindow;
    Ref<InputField> inputCDKey;
    Ref<Object> gameArchiveButton, restoreButton, exitButton;
    Ref<Object> gameRemind;   ///< notice of two operators
    Ref<Object> loadingMask;  ///< covers the screen while the backdrop loads
    Ref<Object> normalBG, vipBG;
    List<Ref<Object>> Buttons;  ///< entries of the side menu
    Ref<Object> ButtonImage;    ///< its arrow
    Ref<Object> LinkLineGift;   ///< offer to go online
    Ref<Object> BtnMoreGame, AboutBox, HelpBox;
    Ref<Label> AboutText, HelpText;
    Ref<Object> btnQHLogin, btnMomoLogin;
    bool showLoading = false;  ///< the first way to the hub goes through the loading panel

    /// Moves what older versions kept into the named values.
    static void ReadOldData();

    // ---- Buttons (CoverManagerMenu.cpp)
    void BtnOfStartGame();
    void OpenButtons();
    void OpenKefu();
    void OpenMail();
    void OpenActivityPage();
    void SureGetOnlineGift();
    void CancelOnlineGift();
    void StartMoreGame();
    void GetAbout();
    void GetHelp();
    void CloseBox();
    void ExitGame();
    void ChannelLogin();
    void BtnOfCloseGameRemind();
    void BtnTestOpenAirport();
    void OnRestoreTransaction() {}
    void BtnOfOpenArchivePanel();
    void ShowCDKeyWindow(bool Open);
    void GetCDKey();

    /// Starts with the sound that the store asks for.
    void SetIsOpenMusic();
    /// The account's id at the maker.
    static std::string UID();

protected:
    void _Awake() override;
    void _OnEnable() override;

private:
    void OnFirstFrame() override;
    Routine LoadBackdrop();
    void UpdateUID();
    void Draw() override;
    void InitOperator();
    void EnterGame();
    Routine ToHub(PanelName target);

    void DelayCheckArchive();
    void OpenGameArchive();
    static LPaymentSDK* Payment();  ///< none in builds without a store

    bool backdropIsThere_ = false, archiveIsSettled_ = false;
    bool isOpenButton_ = true;      ///< the next press folds the side menu out
    bool isSendCDKeyData_ = false;  ///< a code waits for its answer
};
