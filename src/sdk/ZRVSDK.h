// The maker's overseas SDK: store purchases, adverts and rewarded videos, the exit dialog.
#pragma once
#include <climits>

#include "engine/platform/Bridge.h"
#include "sdk/SDKCallback.h"
#include "sdk/log/LLogSender.h"
#include "sdk/pay/PayItem.h"
#include "shell/base/Prelude.h"

enum class PushType { AD = 0, Video = 1, ZRVWall = 3 };
enum class AdPlayResultCode {
    成功 = 0,
    VIP跳过 = 1,
    CD = 2,
    上限 = 3,
    其他广告播放中 = 4,
    无数据 = 5,
    跳过 = 6,
    未知 = 7,

    Watched = 成功,
    VipSkip = VIP跳过,
    Skipped = 跳过,
    Limit = 上限,
    OtherPlaying = 其他广告播放中,
    NoData = 无数据,
    Unknown = 未知,
};

class ZRVSDK {
public:
    using AdResult = Callback<bool, PushType, AdPlayResultCode, int>;

    /// Only the first call counts. None: the SDK's own answers.
    static void Init(Shared<SDKCallback> callback = nullptr);

    /// done(true) after the store was paid; done(false) when it was not, or before Init.
    static void DoCharge(int chargeId, bool isBuyItem, int itemIdFor, int consumePath, Callback<bool> done);
    /// None when no charge point has that id.
    static Shared<const PayItem> getChargeInfo(int chargeId);
    /// Negative positions are rewarded videos. Always answers.
    static void ShowAdAndVideo(int position, AdResult resultCB);
    static bool hasAdType(PushType type);
    static void checkIsVideoReady(Callback<bool> callback);
    /// How many more videos the phone lends today for a place, a negative position.
    static int getVideosLeft(int position);
    static constexpr int kEndless = INT_MAX;   ///< a phone that doesn't say when they end
    inline static bool videoWasReady = false;  ///< its last answer
    static void showComplaintDialog();
    static void jumpToGP();

    /// Each part reaches one class of the phone, and does nothing before Init.
    struct Part {
        std::shared_ptr<PhoneClass> mJavaClass;
        /// False off the phone.
        bool Bind(const char* className);
        /// False without the class, or when the call fails on the phone.
        bool Call(const std::string& method, const PhoneArguments& arguments = {},
                  PhoneValue* result = nullptr);
    };
    struct User : Part {
        void exitGame();  ///< the SDK's exit dialog
        void Initialize();
    };
    struct Payment : Part {
        void Initialize();
        void DoCharge(int chargeId, bool isBuyItem, int itemIdFor, int consumePath, Callback<bool> done);
        /// Sums paid on this device, at the store's price.
        static float TodayPay();
        static float TotalPay();

    private:
        static void AddPaid(float money);
    };
    struct Push : Part {
        bool Bind();
        void ShowAdAndVideo(int position, AdResult resultCB);
        bool hasAdType(PushType type);
        void checkIsVideoReady(Callback<bool> callback);
        int getVideosLeft(int position);

    private:
        std::shared_ptr<PhoneClass> silent_;  ///< a phone that doesn't say how many are left
    };
    inline static Shared<SDKCallback> mInf;  ///< none before Init
    inline static Payment payment;
    inline static Part analys;
    inline static Push push;
    inline static User user;
    inline static LLogRecord log;

    inline static std::string serverControlData;
    inline static std::map<std::string, std::string> serverDynamicData;
    inline static List<std::string> missOrdersBeforeEventReg;
    inline static Event<std::string> OnGotPackageListDataEvent;
    inline static Event<std::string> OnZRVMissOrderEvent;
};
