// Real-money purchases at the domestic charge points: one at a time, with running totals kept on the device.
#pragma once
#include "sdk/log/LogData.h"
#include "sdk/pay/LPayConfigs.h"
#include "sdk/pay/LPaymentSDK.h"
#include "sdk/pay/PayResult.h"
#include "shell/base/Prelude.h"

/// May put pages of its own before a purchase. None is installed.
class LOnStartPayListener {
public:
    virtual ~LOnStartPayListener() = default;
    virtual bool OnStart(int chargeId, Callback<bool, bool> callback) = 0;
    virtual bool OnShowGift(int chargeId, const std::string& title, const std::string& message,
                            Callback<bool> callback) = 0;
    virtual void ShowLittleChargeGift() = 0;
};

class LPayment : public Component {
public:
    using PayCallback = Callback<const PayResult&, int, int>;

    static Ref<LPayment> Instance();

    Ref<LPaymentSDK> paySDK;
    Event<bool, int, float, Shared<LogData>> OnPayEvent;  ///< success, charge id, yuan, record
    inline static Event<bool, int> OnPayTriggerEvent;     ///< started or ended, charge id
    inline static bool keepSpecialFunc = false;

    // Yuan paid on this device.
    float TodayPay() const;
    float TotalPay() const;
    void SetTodayPay(float money);
    void SetTotalPay(float money);

    /// Answered at once with code 2 while another purchase runs. `payItem` may be none.
    void StartBuyCharge(int chargeId, PayCallback callback, Shared<LPayItem> payItem, Shared<LogData> logData,
                        bool checkMonth);
    void StartLargePayment(int chargeId, PayCallback callback, Shared<LogData> logData,
                           const std::string& channel);
    bool HasLargeCharge();
    void SetPaymentListener(Shared<LOnStartPayListener> listener) { mPayListener = std::move(listener); }

    void OnPayHandleResult(int resultCode, int, int);
    /// The payment class's question whether a charge is allowed: type "_" id "_" value, separated by ",".
    static bool CheckChargeValidate(const std::string& conditions);

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    /// False, and answered, while another purchase runs.
    bool Begin(PayCallback& callback, Shared<LPayItem> payItem, Shared<LogData> logData);
    void PrintOnTest(const std::string& message) const;

    bool isPaying = false;
    PayCallback mPayCallback;
    Shared<LPayItem> mCurPayItem;
    Shared<LogData> mCurLogData;
    Shared<LOnStartPayListener> mPayListener;
};
