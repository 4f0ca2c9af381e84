// The phone's payment class. Sits on the same object as LPayment.
#pragma once
#include "engine/platform/Bridge.h"
#include "shell/base/Prelude.h"

class LPaymentSDK : public Component {
public:
    int curChargeId = 0;  ///< being paid, or paid last
    // Answers in a run without a phone.
    bool mIsCTCardPC = false, mIsCMUserPC = false, mIsCUCardPC = false, mIsSpecialUserPC = false;
    bool mNeedShowSmallGiftPushPC = false, useTestPayConfirmPC = false, mIsMonthlyStatusPC = false;

    void initPaymentSDK();
    void InitOperator();
    void SetMobileNet(bool isOpen);
    void exitGame();
    bool HaveMoreGame();
    void StartMoreGame();
    bool IsOpenMusic();
    std::string GetAbout();
    std::string GetHelp();

    void startPayment(int chargeId);
    void StartLargePayment(int chargeId, const std::string& channel);
    bool HasLargeCharge();

    bool IsCTCard();
    bool IsCMCard();
    bool IsCUCard();
    bool NeedShowSmallGiftPush();

private:
    void Charge(int chargeId, const PhoneArguments& arguments);
    bool AskCard(const char* method, bool offDevice, const char* isNot);
    std::shared_ptr<PhoneClass> mJavaClass;
    std::string phoneCardSymbl;
};
