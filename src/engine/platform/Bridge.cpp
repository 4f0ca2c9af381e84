/*
 * Carries calls both ways between the engine and the phone's own code. Bridge opens phone classes
 * and calls them, turning a PhoneError into a log line and false. The other way, messages wait in
 * a list under a lock until DeliverDue, before a frame, runs them on the objects they name.
 * ScriptedPhone stands in for a phone with prepared answers and records its calls, and the last
 * functions read a PhoneValue as text, number or yes and no.
 */
#include "engine/platform/Bridge.h"

#include <mutex>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"

namespace engine {

namespace {

struct Message {
    double left;  ///< real seconds; below 0 once it is due
    std::string object, operation, text;
};

std::mutex mutex;
std::vector<Message> waiting;
std::shared_ptr<Phone> phone;

void Deliver(const Message& m) {
    Ref<Object> object = World::FindObject(m.object);
    if (!object) {
        Log::Warning("The phone calls " + m.operation + " of " + m.object + ": there is no such object");
        return;
    }
    // Collected first, because an operation may add or remove components while the object's list
    // is being walked. The references tell below which targets are already gone.
    std::vector<Ref<Component>> targets;
    for (Component* c : object->Components())
        if (c->GetType().Operation(m.operation)) targets.emplace_back(c);
    if (targets.empty())
        Log::Warning("The phone calls " + m.operation + " of " + m.object + ": it has no such operation");
    for (auto& target : targets)
        if (target) Guard(m.operation.c_str(), [&] { target->Run(m.operation, m.text); });
    Preferences::CountChange();
}

/// What the calls themselves send waits for the next frame.
void DeliverDue() {
    // The lock covers only the sorting out. Operations run after it is released, as one that calls
    // Send would otherwise wait for its own lock.
    std::vector<Message> due;
    {
        std::lock_guard lock(mutex);
        for (auto& m : waiting) m.left -= Time::RealDelta();
        // A frame of 1/60 s is a little more or less than its share of a second.
        auto later =
            std::stable_partition(waiting.begin(), waiting.end(), [](auto& m) { return m.left <= 1e-4; });
        due.assign(std::make_move_iterator(waiting.begin()), std::make_move_iterator(later));
        waiting.erase(waiting.begin(), later);
    }
    // The longest overdue goes first: after a frame of 0.02 s, a message sent with 0 stands at
    // -0.02, ahead of one at -0.01. Equal ones keep the order they were sent in.
    std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a.left < b.left; });
    for (auto& m : due) Deliver(m);
}

// Nothing reads the value; its initializer hooks DeliverDue into the frame at program start.
[[maybe_unused]] const bool hooked = (World::OnPhase(World::Phase::BeforeFrame, -100, &DeliverDue), true);

}  // namespace

void Bridge::SetPhone(std::shared_ptr<Phone> p) { phone = std::move(p); }

std::shared_ptr<PhoneClass> Bridge::Open(const std::string& className) {
    if (!phone || !Device::IsPhone()) return nullptr;
    auto opened = phone->Open(className);
    if (!opened) Log::Warning("the phone has no class " + className);
    return opened;
}

// A null class gives false without a log line, so what Open returned can be passed on unchecked.
// On failure `result` keeps its old value. Exceptions other than PhoneError pass through.
bool Bridge::Call(const std::shared_ptr<PhoneClass>& phoneClass, const std::string& operation,
                  const PhoneArguments& arguments, PhoneValue* result) {
    if (!phoneClass) return false;
    try {
        PhoneValue value = phoneClass->Call(operation, arguments);
        if (result) *result = std::move(value);
        return true;
    } catch (const PhoneError& error) {
        Log::Error(operation + ": " + error.what());
        return false;
    }
}

void Bridge::Send(const std::string& object, const std::string& operation, const std::string& text) {
    SendLater(0, object, operation, text);
}

// Even with 0 seconds nothing runs here: the message waits for the next DeliverDue. The lock lets
// other threads send.
void Bridge::SendLater(double seconds, const std::string& object, const std::string& operation,
                       const std::string& text) {
    std::lock_guard lock(mutex);
    waiting.push_back({seconds, object, operation, text});
}

int Bridge::Waiting() {
    std::lock_guard lock(mutex);
    return static_cast<int>(waiting.size());
}

// Shared by the phone and each class it opened, so later answers reach classes already open, and
// they may outlive the phone.
struct ScriptedPhone::State {
    std::map<std::string, std::map<std::string, Answer>> answers;
    std::vector<Call> calls;
};

struct ScriptedPhone::Class : PhoneClass {
    std::shared_ptr<State> state;
    std::string name;

    // The call is recorded before the lookup, so failed ones count as well. An exact operation
    // wins over "*". A class removed after it was opened throws here, and an empty answer gives a
    // default value.
    PhoneValue Call(const std::string& operation, const PhoneArguments& arguments) override {
        state->calls.push_back({name, operation, arguments});
        auto found = state->answers.find(name);
        if (found == state->answers.end()) throw PhoneError("no class " + name);
        auto answer = found->second.find(operation);
        if (answer == found->second.end()) answer = found->second.find("*");
        if (answer == found->second.end()) throw PhoneError("no operation " + operation + " in " + name);
        Answer call = answer->second;  // it may be replaced while it runs
        return call ? call(arguments) : PhoneValue{};
    }
};

ScriptedPhone::ScriptedPhone() : state_(std::make_shared<State>()) {}

void ScriptedPhone::On(const std::string& className, const std::string& operation, Answer answer) {
    state_->answers[className][operation] = std::move(answer);
}
void ScriptedPhone::Remove(const std::string& className) { state_->answers.erase(className); }
const std::vector<ScriptedPhone::Call>& ScriptedPhone::Calls() const { return state_->calls; }
int ScriptedPhone::Count(const std::string& operation) const {
    return static_cast<int>(std::count_if(state_->calls.begin(), state_->calls.end(),
                                          [&](auto& c) { return c.operation == operation; }));
}
void ScriptedPhone::ClearCalls() { state_->calls.clear(); }

std::shared_ptr<PhoneClass> ScriptedPhone::Open(const std::string& className) {
    if (!state_->answers.count(className)) return nullptr;
    auto opened = std::make_shared<Class>();
    opened->state = state_;
    opened->name = className;
    return opened;
}

std::string PhoneText(const PhoneValue& v) {
    if (auto text = std::get_if<std::string>(&v)) return *text;
    if (auto b = std::get_if<bool>(&v)) return *b ? "True" : "False";
    if (auto i = std::get_if<int>(&v)) return NumberText(*i);
    if (auto f = std::get_if<float>(&v)) return NumberText(*f);
    if (auto list = std::get_if<std::vector<std::string>>(&v)) return Join(*list, ",");
    return "";
}

// A list, or an empty value, gives 0. True counts as 1.
int PhoneInt(const PhoneValue& v) {
    if (auto i = std::get_if<int>(&v)) return *i;
    if (auto b = std::get_if<bool>(&v)) return *b;
    if (auto f = std::get_if<float>(&v)) return ToInt(*f);
    int number = 0;
    if (auto text = std::get_if<std::string>(&v)) ParseInt(*text, number);
    return number;
}

// Text is true only as "true", "True" or "1", so "2" is false while the number 2 is true.
bool PhoneBool(const PhoneValue& v) {
    if (auto b = std::get_if<bool>(&v)) return *b;
    if (auto text = std::get_if<std::string>(&v)) return *text == "true" || *text == "True" || *text == "1";
    return PhoneInt(v) != 0;
}

}  // namespace engine
