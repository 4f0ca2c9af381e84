#include "local/LocalService.h"
#include "shell/base/Settings.h"

#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "local/LocalBooks.h"
#include "local/LocalDesk.h"
#include "local/LocalPurse.h"

namespace local {

std::string Now() { return Replace(DateTimeText(Time::LocalDate()), "/", "-"); }

DateTime WeekOf(DateTime day) { return DateTime(day.ticks - day.ticks % (7 * kDayTicks)); }

DateTime DayOfNumber(double day) {
    constexpr double kLastDay = 3652058;  // of the year 9999
    return DateTime(static_cast<int64_t>(std::clamp(day, 0.0, kLastDay)) * kDayTicks);
}

Json& Under(Json& periods, DateTime begin, size_t most) {
    const std::string date = DateText(begin);
    if (!periods.contains(date))
        while (periods.size() >= most) periods.erase(0);
    return periods[date];
}

std::string TextAt(const Arguments& arguments, size_t index) {
    return index < arguments.size() ? PhoneText(arguments[index]) : "";
}
int IntAt(const Arguments& arguments, size_t index) {
    return index < arguments.size() ? PhoneInt(arguments[index]) : 0;
}
float FloatAt(const Arguments& arguments, size_t index) {
    float value = 0;
    ParseFloat(TextAt(arguments, index), value);
    return value;
}

Json Ok(Json data) { return {{"status", 1}, {"msg", "ok"}, {"data", std::move(data)}}; }
Json Failed(int status, const std::string& message) {
    return {{"status", status}, {"msg", message}, {"data", nullptr}};
}

uint32_t Hash(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (unsigned char c : text) hash = (hash ^ c) * 16777619u;
    return hash;
}

bool ReadObject(const std::string& text, Json& object) {
    Json read = Json::parse(text);
    if (!read.is_object()) return false;
    object = std::move(read);
    return true;
}

Store::Store() : folder(Files::DataFolder() + "/phone") {
    auto text = Assets::GetText("phone/service.json");
    known = text ? Json::parse(*text) : Json::object();
    if (!known.is_object()) {
        Log::Error("phone/service.json is no JSON object");
        known = Json::object();
    }
    const bool hasBooks = LocalBooks::Read(File(), [this](auto& text) { return ReadObject(text, kept); });
    // A member that damage has turned into another kind counts as missing.
    for (const char* name : {"uid", "nickname"})
        if (!kept.value(name, Json("")).is_string()) kept.erase(name);
    if (!kept.contains("uid")) kept["uid"] = std::to_string(100000000 + Hash(Device::UniqueId()) % 800000000);
    for (const char* list : {"usedCodes", "payments", "deletedMail", "horn"})
        if (!kept[list].is_array()) kept[list] = Json::array();
    for (const char* object : {"archive", "pvp", "team", "likes", "boards", "purse", "videos"})
        if (!kept[object].is_object()) kept[object] = Json::object();
    if (!hasBooks) Save();  // so that each save that is uploaded has its books
}

void Store::Save() const { LocalBooks::Write(File(), kept.dump()); }

PhoneMoment Store::Since(Json& time) {
    auto moment = time.is_string() ? PhoneMoment::Of(time.get<std::string>()) : PhoneMoment();
    if (moment.Settle()) {
        time = DateTimeText(moment);
        Save();
    }
    return moment;
}

std::string Store::Uid() const { return kept.at("uid").is_string() ? kept.at("uid").get<std::string>() : ""; }

std::string Profile(const Json& p) {
    std::string text = p.value("name", "");
    text += "+" + p.value("icon", "name_quillar") + "+0";
    for (const char* number : {"scene", "elite", "level", "vip"})
        text += "+" + std::to_string(p.value(number, 1));
    return text + "+0+0+" + std::to_string(p.value("power", 0));
}

std::string Store::MyProfile() const {
    const Json saved = kept.at("archive").value("1", Json());
    const std::string profile =
        saved.is_string() ? saved.get<std::string>() : Profile({{"name", Uid()}, {"vip", 0}});
    const size_t nameEnd = std::min(profile.find('+'), profile.size());
    return kept.value("nickname", profile.substr(0, nameEnd)) + profile.substr(nameEnd);
}

}  // namespace local

using namespace local;

struct LocalService::State : Store {
    std::vector<std::unique_ptr<Desk>> desks;
    Purse purse{*this};
    size_t nextView = Hash(Now());  ///< another one first in each run

    State() {
        for (auto open :
             {OpenAccountDesk, OpenArchiveDesk, OpenArenaDesk, OpenGuildDesk, OpenMailDesk, OpenProfileDesk})
            desks.push_back(open(*this));
    }
};

LocalService::LocalService() : state_(std::make_unique<State>()) {}
LocalService::~LocalService() { LocalBooks::Settle(); }

static std::string RequestName(const std::string& className, const std::string& operation) {
    return className.ends_with(".RankAPI") ? "RankAPI." + operation : operation;
}

bool LocalService::Knows(const std::string& className, const std::string& operation) const {
    return state_->requests.count(RequestName(className, operation)) ||
           state_->known.value("replies", Json::object()).contains(operation);
}

std::string LocalService::Reply(const std::string& className, const std::string& operation,
                                const PhoneArguments& arguments) {
    auto request = state_->requests.find(RequestName(className, operation));
    if (request == state_->requests.end()) {
        const Json& reply = state_->known["replies"][operation];
        return reply.is_string() ? reply.get<std::string>() : reply.dump();
    }
    try {
        return request->second(arguments).dump();
    } catch (const JsonError& error) {
        Log::Error("the stand-in's " + operation + ": " + error.what());
        return Failed(0, "the service failed").dump();
    }
}

List<std::string> LocalService::Requests() const {
    List<std::string> names;
    for (auto& [name, answer] : state_->requests) names.push_back(name);
    for (auto& name : state_->known["replies"].keys()) names.push_back(name);
    return names;
}

PhoneValue LocalService::Value(const std::string& operation, const PhoneArguments& arguments) {
    if (operation == "getEncryptionData")
        return ToHex(TextAt(arguments, 0));  // the phone's own cipher is its secret
    if (operation == "getUid") return state_->Uid();
    if (operation == "getChannelId") return Settings::Text("phone.channel", "1000000");
    if (operation == "getNickNameT") return state_->MyName();
    if (operation == "getAccount")
        return Json{{"uid", state_->Uid()}, {"username", state_->Uid()}, {"nickname", state_->MyName()}}
            .dump();
    if (operation == "getNeverReadMailNum")
        return static_cast<int>(state_->Ask("getAllMailListT")["data"].size());
    if (operation == "getGamePackageVersion") return Device::AppVersion();
    const Json values = state_->known.value("values", Json::object());
    if (!values.contains(operation)) return {};
    const Json& value = values.at(operation);
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_number_integer()) return value.get<int>();
    if (value.is_string()) return value.get<std::string>();
    return value.dump();
}

std::string LocalService::Text(const std::string& name) const {
    return state_->known.value("texts", Json::object()).value(name, name);
}

int LocalService::GuildOfPlayer() const { return state_->Ask("queryUserAllianceId")["data"].value("id", 0); }

std::optional<double> LocalService::MoneyLeft() {
    return Purse::IsEndless() ? std::nullopt : std::optional(state_->purse.Dollars());
}

bool LocalService::CanPay(float price) { return state_->purse.Covers(price); }

bool LocalService::Pay(float price) {
    if (!CanPay(price)) return false;
    state_->purse.Take(price);
    double exact = price;
    ParseDouble(NumberText(price), exact);  // 4.99, not the float's 4.98999977
    state_->kept["payments"].push_back(
        {{"day", Replace(DateText(Time::LocalDate()), "/", "")}, {"price", exact}});
    state_->Save();
    return true;
}

/// The positions of today's.
static Json& VideosWatched(Json& kept) {
    constexpr size_t kKeptDays = 3;
    Json& watched = Under(kept["videos"], Time::LocalDate(), kKeptDays);
    if (!watched.is_array()) watched = Json::array();
    return watched;
}

int LocalService::VideosLeft(int position) {
    const auto watched = std::ranges::count(VideosWatched(state_->kept), Json(position));
    return std::max(0, state_->known.value("videosAPlace", 0) - static_cast<int>(watched));
}

void LocalService::CountVideo(int position) {
    VideosWatched(state_->kept).push_back(position);
    state_->Save();
}

PhonePages::View LocalService::NextView() {
    const Json views = state_->known.value("views", Json::array());
    if (views.empty()) return {};
    const Json& view = views.at(state_->nextView++ % views.size());
    return {view.value("picture", ""), view.value("name", ""), view.value("words", "")};
}
