#include "local/LocalPhone.h"

#include "chat/SocketManager.h"
#include "data/base/JsonValue.h"
#include "engine/audio/Audio.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "local/LocalChatServer.h"
#include "local/LocalOrders.h"
#include "local/LocalService.h"
#include "recharge/LateLevels.h"
#include "recharge/Offers.h"
#include "recharge/OpenOrders.h"
#include "sdk/LJavaInterface.h"
#include "sdk/LTolvane.h"
#include "sdk/PhonePages.h"
#include "sdk/SDKActivity.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "sdk/pay/O3DPayConfig.h"

namespace {

/// Classes that the phone has, and where each sends answers that name an operation only.
enum class Receiver { Facade, Link, None };
const std::map<std::string, Receiver>& Classes() {
    static const std::map<std::string, Receiver> classes{
        {"com.tolv.gamecenter.sdk.offline.api.SdkAPI", Receiver::Facade},
        {"com.tolv.gamecenter.sdk.offline.api.LogAPI", Receiver::None},
        {"com.tolv.gamecenter.sdk.offline.api.RankAPI", Receiver::Link},
        {"com/tolv/gamecenter/sdk/offline/api/AllianceAPI", Receiver::None},
        {"com.tolv.PaymentSdkV2.PaymentTovo", Receiver::None},
        {"com.tolv.sdk360.api.SDK360API", Receiver::None},
        {"com.tolv.baidusdk.api.BaiDuSDKAPI", Receiver::None},
        {"com.tolv.anzhisdk.AnZhiSDK", Receiver::None},
        {"com.tolv.momosdk.api.MomoSdkApi", Receiver::None},
        {"com.tolv.leshisdk.api.LeShiSDKAPI", Receiver::None},
        {"com.tolv.sdkmi.api.SDKMiAPI", Receiver::None},
        {"com.games.gp.sdks.pay.Payment", Receiver::None},
        {"com.games.gp.sdks.analysis.Analystics", Receiver::None},
        {"com.games.gp.sdks.ad.AdSDKApi", Receiver::None},
        {"com.games.gp.sdks.account.GPSDK", Receiver::None},
        {"com.games.gp.sdks.account.log.LogAPI", Receiver::None},
        {"com.games.gp.sdks.account.rank.RankAPI", Receiver::Link},
        {kCurrentActivity, Receiver::None},
    };
    return classes;
}

std::string FacadeName() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    return sdk ? sdk->Owner().Name() : "";
}

std::string ArgumentAt(const PhoneArguments& arguments, size_t index) {
    return index < arguments.size() ? PhoneText(arguments[index]) : "";
}

/// One-shot receivers carry the time in their names.
bool IsReceiverObject(const std::string& name) {
    return name.find("_Result_Callback_") != std::string::npos || name.starts_with("isVideoReady__");
}

}  // namespace

struct LocalPhone::Class : PhoneClass {
    LocalPhone* phone;
    std::weak_ptr<Phone> alive;
    std::string name;
    PhoneValue Call(const std::string& operation, const PhoneArguments& arguments) override {
        if (alive.expired()) throw PhoneError("the phone is gone");
        return phone->Call(name, operation, arguments);
    }
};

LocalPhone::LocalPhone() : service_(std::make_unique<LocalService>()) {}
LocalPhone::~LocalPhone() = default;

std::shared_ptr<LocalPhone> LocalPhone::Install() {
    auto phone = std::make_shared<LocalPhone>();
    phone->self_ = phone;
    Bridge::SetPhone(phone);
    Device::SetNetwork(true);  // all that the game asks for is on this machine
    SocketManager::standIn = [] { return LocalChatServer::Instance()->Address(); };
    LocalChatServer::guildOfPlayer = [weak = std::weak_ptr(phone)] {
        return weak.expired() ? 0 : weak.lock()->service_->GuildOfPlayer();
    };
    LocalChatServer::chatter = [weak = std::weak_ptr(phone)](int number, bool inGuild) {
        return weak.expired() ? ""
                              : weak.lock()->service_->Reply("", "makeChatLine", {number, inGuild ? 1 : 0});
    };
    return phone;
}

/// The phone's player of short effects. Hits are too many to be noted among the calls.
struct EffectPlayer : PhoneClass {
    std::map<int, int> playing;  ///< the newest request of each sound
    PhoneValue Call(const std::string& operation, const PhoneArguments& arguments) override {
        if (operation == "RegisterSoundFile") return QuickSounds::Register(ArgumentAt(arguments, 0));
        const int sound = PhoneInt(arguments.at(0));
        if (operation == "PlaySound")
            return playing[sound] = QuickSounds::Play(sound, std::get<float>(arguments.at(1)),
                                                      PhoneInt(arguments.at(4)) != 0);
        if (operation == "PauseSound") QuickSounds::Pause(playing[sound]);
        if (operation == "ResumeSound") QuickSounds::Resume(playing[sound]);
        if (operation == "StopSound") QuickSounds::Stop(playing[sound]);
        return {};
    }
};

std::shared_ptr<PhoneClass> LocalPhone::Open(const std::string& className) {
    if (className == "AudioBypass") return std::make_shared<EffectPlayer>();
    if (!Classes().count(className)) return nullptr;
    auto opened = std::make_shared<Class>();
    opened->phone = this;
    opened->alive = self_;
    opened->name = className;
    return opened;
}

void LocalPhone::Answer(const std::string& operation, const std::string& object, const std::string& method,
                        std::string text) {
    if (object.empty() || method.empty()) return;
    Reaction& reaction = reactions_[operation];
    answered_[operation]++;
    if (reaction.text) text = *reaction.text;
    if (reaction.change) text = reaction.change(text);
    for (int i = 0; i < reaction.copies; i++) Bridge::SendLater(reaction.delay, object, method, text);
}

/// The store's name for ten levels can't know for how many there is room.
static std::string NameOf(const JsonValue& pay) {
    List<int> heroes;
    if (pay["cId"].Text() == NumberText(LateLevels::kChargePoint))
        heroes = OpenOrders::About(LateLevels::kChargePoint);
    return heroes.empty() ? pay["name"].Text() : Offers::TenLevelsInWords(heroes[0]);
}

PhoneValue LocalPhone::Call(const std::string& className, const std::string& operation,
                            const PhoneArguments& arguments) {
    calls_.push_back({className, operation, arguments});
    if (calls_.size() > 1000) calls_.pop_front();
    called_[operation]++;
    if (reactions_[operation].refuse) throw PhoneError(operation + " was refused");
    const bool ignored = reactions_[operation].ignored;

    std::string first = ArgumentAt(arguments, 0);
    std::string last = arguments.empty() ? "" : PhoneText(arguments.back());

    // ---- the web services
    Receiver receiver = Classes().at(className);
    if (service_->Knows(className, operation)) {
        PhoneArguments asked(arguments.begin(), arguments.end() - (arguments.empty() ? 0 : 1));
        std::string reply =
            Device::HasNetwork() && !ignored ? service_->Reply(className, operation, asked) : "";
        if (IsReceiverObject(last))
            Answer(operation, last, "OnResult", reply);
        else if (receiver == Receiver::Facade)
            Answer(operation, FacadeName(), last, reply);
        else if (receiver == Receiver::Link)
            Answer(operation, "SDKLinkUI", last, reply);
        return {};
    }

    // ---- purchases
    if (operation == "doCharge") {
        auto item = O3DPayConfig::GetPayItem(PhoneInt(arguments.at(0)));  // as the price on the button
        Ref<LJavaInterface> results = LJavaInterface::self;
        std::string object = results ? results->Owner().Name() : "";
        auto answer = [=, this](bool yes) { Answer(operation, object, "handleResult", yes ? "1" : "-9"); };
        item ? Charge(item->displayName, item->gpPrice, answer) : answer(false);
        return {};
    }
    if (ignored && (operation == "Buy" || operation == "ShowWithCallbackName")) {
        Answer(operation, last, "OnFail", "");
        return {};
    }
    if (operation == "setProducts") LocalOrders::ReportOpen();
    if (operation == "Buy") {
        JsonValue pay = JsonValue::Parse(first);
        Charge(NameOf(pay), pay["price"].Float(), [=, this](bool yes) {
            if (!yes)
                return Answer(
                    operation, last, "OnFail",
                    JsonValue::Object().Set("goodsId", pay["cId"]).Set("msg", "cancelled").ToString());
            LocalOrders::Open(pay["cId"].Text());
            Answer(operation, last, "OnSuccess", pay["cId"].Text());
            if (const Reaction& reaction = reactions_[operation]; reaction.copies > 0)
                LocalOrders::CloseAfter(reaction.delay, pay["cId"].Text());
        });
        return {};
    }

    // ---- adverts
    if (operation == "ShowWithCallbackName") {
        const int position = PhoneInt(arguments.at(0));
        const bool isVideo = position < 0;
        const std::string type = isVideo ? "1" : "0";
        if (isVideo && service_->VideosLeft(position) < 1) {
            Answer(operation, last, "OnLimit", type);
            return {};
        }
        PlayVideo([=, this](bool yes) {
            if (yes && isVideo) service_->CountVideo(position);
            Answer(operation, last, yes ? "OnSuccess" : "OnSkip", type);
        });
        return {};
    }
    if (operation == "isVideoReadyT") {
        Answer(operation, last, "OnResult", Device::HasNetwork() ? "1" : "0");
        return {};
    }
    if (operation == "hasAdType") return Device::HasNetwork();
    if (operation == "getVideosLeft") return service_->VideosLeft(PhoneInt(arguments.at(0)));

    // ---- the program
    if (operation == "exitGame") {
        Ask(service_->Text("exit"), service_->Text("stay"), service_->Text("leave"), [](bool yes) {
            if (yes) World::Quit();
        });
        return {};
    }
    if (operation == "doRestart") {
        restartAsked = true;
        World::Quit();
        return {};
    }
    // There is no advert page: nothing opens when the title screen asks for it.
    if (operation == "showKefu" || operation == "getMailPage" || operation == "showWebPage" ||
        operation == "getRankPage" || operation == "showActivityDialog" || operation == "jumpToGP" ||
        operation == "startMoreGame" || operation == "goToMarket" || operation == "showWifiSettingPage") {
        Ask(service_->Text("page"), "", service_->Text("close"), nullptr);
        return {};
    }

    // ---- the account
    if (operation == "doInit" || operation == "loginUI")
        Answer(operation, last, "OnResult", "1");
    else if (operation == "jumpOPPOGameCenter" || operation == "showSpreadDialog")
        Answer(operation, last, "OnResult", "0");
    else if (operation == "initAPIT")
        Answer(operation, FacadeName(), "initCallback", "");
    else if (operation == "getGameArchivePath")
        return Preferences::File();
    else if (operation == "isLandScapeLogin")
        Answer(operation, FacadeName(), "LoginQHSuccess", "");
    else if (operation == "login")
        Answer(operation, FacadeName(), "LoginAZSuccess", "");
    else if (operation == "leShiLogin" || operation == "momoLogin")
        Answer(operation, FacadeName(), "LeShiLoginStatus", "1");
    else
        return service_->Value(operation, arguments);
    return {};
}

static std::string Dollars(double amount) { return "$" + FixedText(static_cast<float>(amount), 2); }

void LocalPhone::Charge(const std::string& name, float price, Heard answer) {
    const std::optional<double> left = service_->MoneyLeft();
    auto text = [&](const char* of) {
        std::string filled = Replace(service_->Text(of), "{name}", name);
        filled = Replace(filled, "{price}", Dollars(price));
        return left ? Replace(filled, "{left}", Dollars(*left)) : filled;
    };
    if (!service_->CanPay(price))
        return Ask(text("refused"), "", service_->Text("close"), [answer](bool) { answer(false); });
    Ask(text("buy") + (left ? text("left") : ""), service_->Text("cancel"), service_->Text("confirm"),
        [=, this](bool yes) {
            // Another purchase may have taken the money while this one was asked.
            if (yes && !service_->Pay(price)) return Charge(name, price, answer);
            answer(yes);
        });
}

Callback<bool> LocalPhone::WhileAlive(Heard answer) const {
    return [=, alive = self_](bool decision) {
        if (answer && !alive.expired()) answer(decision);
    };
}

void LocalPhone::Ask(const std::string& question, const std::string& no, const std::string& yes,
                     Heard answer) {
    if (!decide) return PhonePages::Ask(question, no, yes, WhileAlive(std::move(answer)));
    bool decision = decide(question);
    if (answer) answer(decision);
}

void LocalPhone::PlayVideo(Heard watched) {
    if (decide) return watched(decide("video"));
    PhonePages::PlayVideo(service_->NextView(), WhileAlive(std::move(watched)));
}
