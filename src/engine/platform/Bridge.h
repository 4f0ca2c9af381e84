// The phone's own services behind one door: open a class by name, call its operation by name, get answers
// back as a text to a named object's named operation, on the main thread, in order of arrival.
#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

namespace engine {

using PhoneValue = std::variant<std::monostate, bool, int, float, std::string, std::vector<std::string>>;
using PhoneArguments = std::vector<PhoneValue>;

/// An error raised on the phone's side.
struct PhoneError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class PhoneClass {
public:
    virtual ~PhoneClass() = default;
    /// Throws PhoneError when there is no such operation or it fails.
    virtual PhoneValue Call(const std::string& operation, const PhoneArguments& arguments) = 0;
};

/// The far side: the phone itself, or the local stand-in.
class Phone {
public:
    virtual ~Phone() = default;
    virtual std::shared_ptr<PhoneClass> Open(const std::string& className) = 0;
};

class Bridge {
public:
    static void SetPhone(std::shared_ptr<Phone> phone);
    /// None when the device has no such class (the editor and "other" have none at all).
    static std::shared_ptr<PhoneClass> Open(const std::string& className);
    /// False without the class, or when the call fails on the phone, which is logged.
    static bool Call(const std::shared_ptr<PhoneClass>& phoneClass, const std::string& operation,
                     const PhoneArguments& arguments, PhoneValue* result = nullptr);

    // From the far side, any thread:
    /// Hands `text` to `operation` of the object `object` in the next frame, also while a scene loads and at
    /// time scale 0. An unknown object or operation is logged, no more.
    static void Send(const std::string& object, const std::string& operation, const std::string& text);
    /// The same after `seconds` of real time.
    static void SendLater(double seconds, const std::string& object, const std::string& operation,
                          const std::string& text);
    static int Waiting();
};

/// A phone whose classes are pieces of code: scripts answer now or later, and every call is recorded.
class ScriptedPhone : public Phone {
public:
    struct Call {
        std::string className, operation;
        PhoneArguments arguments;
    };
    using Answer = std::function<PhoneValue(const PhoneArguments&)>;
    ScriptedPhone();
    /// Operation "*" answers for every operation of the class that has no answer of its own.
    void On(const std::string& className, const std::string& operation, Answer answer);
    /// The device has no such class any more.
    void Remove(const std::string& className);
    const std::vector<Call>& Calls() const;
    int Count(const std::string& operation) const;
    void ClearCalls();
    std::shared_ptr<PhoneClass> Open(const std::string& className) override;

private:
    struct Class;
    struct State;
    std::shared_ptr<State> state_;  ///< opened classes may outlive the phone
};

std::string PhoneText(const PhoneValue& v);
int PhoneInt(const PhoneValue& v);
bool PhoneBool(const PhoneValue& v);

}  // namespace engine
