// Small scripts that try out one thing each. content/devtools/templates/trials.xml has a template for each.
#pragma once
#include "chat/socket/DataStream.h"
#include "shell/base/Prelude.h"

namespace WCP {
class WChatPanel;
}

namespace engine {
class InputField;
class Label;
}  // namespace engine
struct HeroData;

namespace trials {

/// Two numbers and a text, counting up from `First`. Reading keeps nothing.
template <int First>
struct CountingMessage : KXNet::IData {
    void Serialize(KXNet::DataStream& writer) const override {
        writer.WriteInt32(First);
        writer.WriteInt32(First + 1);
        writer.WriteString16(NumberText(First + 2));
    }
    void Deserialize(KXNet::DataStream& reader) override {
        reader.ReadInt32();
        reader.ReadInt32();
        reader.ReadString16();
    }
};
using TestChatMsg = CountingMessage<1>;
using TestChatBroadcastMsg = CountingMessage<4>;

class TestSendWorldMsg : public Component {
public:
    Ref<InputField> Input;
    void Enter();
    /// Fills the outgoing message, and sends nothing.
    void SendMsg();
};

class ChatPanelExample : public Component {
public:
    Ref<WCP::WChatPanel> wcp;  ///< none: the chat window that is open
    bool dynamicTest = false;
    Routine DebugChat();
    void BtnOfDebugChat() { StartRoutine(DebugChat()); }
    void PerformanceTest(int) {}
};

/// A grows its object and the particles with it, D shrinks them.
class Test_scale : public Component {
public:
    Vec3 RealScale{1, 1, 1};
    float InitialScale = 1, ScaleSpeed = 0.1f, MaxScale = 2.5f, MinScale = 0.5f;

private:
    void OnShown() override;
    void OnFrame() override;
    void Grow(float share);
};

/// A click throws its object up, spinning; it falls back to the height at which it began.
class Flip : public Component {
public:
    /// A body of mass 1 in the plane.
    struct Body {
        Vec2 velocity;
        float angularVelocity = 0;  ///< degrees a second
    };
    Body rb;
    float force = 0;  ///< torque
    Vec2 upforce;
    float gravity = 9.81f;

private:
    void OnFirstFrame() override { floor_ = Owner().LocalPosition().y; }
    void OnFrame() override;
    void OnFixedStep() override;
    float floor_ = 0;
};

/// Strikes a text through with combining characters.
class TexC : public Component {
public:
    Ref<Label> dd;
    std::string s;

private:
    void OnFrame() override;
};

/// A text with a picture in it.
class Main : public Component {
    void OnFirstFrame() override;
};

struct TestClassB {
    int UP_indexB = 0, indexB = 1;
};

struct TestClass {
    int UP_index = 0, index = 1;
    List<int> UP_list;
    List<TestClassB> UP_listclass;
};

class TestClassToString : public Component {
public:
    TestClass tc;

    /// Logs the names of the fields.
    template <class T>
    static std::string ClassToString(const T&) {
        for (auto& field : Type::Of<T>().Fields()) Log::Info(field.name);
        return "";
    }

private:
    void OnFirstFrame() override { ClassToString(tc); }
};

class TestSerial : public Component {
public:
    Rows<HeroData> list;

private:
    void OnFirstFrame() override { list.resize(list.size() + 3); }
};

class MonoVersion : public Component {
    void OnFirstFrame() override { Log::Info(__VERSION__); }
};

class blessTest : public Component {
    void OnHidden() override { Log::Info("voer"); }
};

// Blank pages for the next trial.
class motion : public Component {};
class NewBehaviourScript : public Component {};
class Bigwind : public Component {};
class DemoTest : public Component {};

}  // namespace trials
