/*
 * Small trial components, each of which exercises one feature and shows the outcome in the log or
 * on screen. The FIELDS blocks list the fields and operations of each type by name; the methods
 * below them do the work. MTest covers saving, rewards and object lifetime, and its methods share
 * the records and handles it holds as fields. The later scripts stand alone and are driven by
 * hooks such as OnFirstFrame, OnFrame and OnFixedStep.
 */
#include "devtools/trials/Scripts.h"

#include "battle/skills/effects/EffectHelpers.h"
#include "chat/ui/WChatPanel.h"
#include "data/base/JsonValue.h"
#include "data/base/ObjectStream.h"
#include "devtools/trials/MTest.h"
#include "engine/platform/Input.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"

namespace trials {

FIELDS(Data1) {
    FIELD(a);
    FIELD(b);
}
FIELDS(Data2) {
    FIELD(c);
    FIELD(data);
}
FIELDS(HeroAttribute) {
    FIELD(ID);
    FIELD(Name);
    FIELD(AssetName);
    FIELD(HP);
    FIELD(Attack);
    FIELD(Defence);
    FIELD(ActPoints);
    FIELD(ActSpeed);
    FIELD(Hit);
    FIELD(Dodge);
    FIELD(Critical);
}
FIELDS(TestClassB) {
    FIELD(UP_indexB);
    FIELD(indexB);
}
// TestClassToString logs the field names it gets from Type::Of, so a field that should show up
// there has to be listed here.
FIELDS(TestClass) {
    FIELD(UP_index);
    FIELD(index);
    FIELD(UP_list);
    FIELD(UP_listclass);
}
FIELDS(MTest, Component) {
    FIELD(newData);
    FIELD(data1);
    FIELD(h);
    FIELD(h1);
    OPERATION(SaveAndRead);
    OPERATION(OnGotServerItemReward);
    OPERATION(vipInfo);
    OPERATION(LogDefaults);
    OPERATION(test33);
    OPERATION(TestClass);
    OPERATION(dd);
    OPERATION(dd1);
    OPERATION(loadAsset);
    OPERATION(btn);
    OPERATION(destroy);
    OPERATION(destroyI);
    OPERATION(debug);
}
FIELDS(TestSendWorldMsg, Component) {
    FIELD(Input);
    OPERATION(Enter);
    OPERATION(SendMsg);
}
FIELDS(ChatPanelExample, Component) {
    // May stay unset: DebugChat then asks for the panel's Instance() before each line.
    FIELD_OPTIONAL(wcp);
    FIELD(dynamicTest);
    OPERATION(BtnOfDebugChat);
}
FIELDS(Test_scale, Component) {
    FIELD(RealScale);
    FIELD(ScaleSpeed);
    FIELD(MaxScale);
    FIELD(MinScale);
}
FIELDS(Flip, Component) {
    FIELD(force);
    FIELD(upforce);
    FIELD(gravity);
}
FIELDS(TexC, Component) {
    FIELD(dd);
    FIELD(s);
}
FIELDS(Main, Component) {}
FIELDS(TestClassToString, Component) {}
FIELDS(TestSerial, Component) {}
FIELDS(MonoVersion, Component) {}
FIELDS(blessTest, Component) {}
FIELDS(motion, Component) {}
FIELDS(NewBehaviourScript, Component) {}
FIELDS(Bigwind, Component) {}
FIELDS(DemoTest, Component) {}

// ---- MTest

static void Note(const MDebugText& value) { Log::Info(value.text); }
// Writes at error level although nothing has failed, so these lines stand apart from those of
// Note.
static void NoteLoudly(const MDebugText& value) { Log::WriteQuietly(LogLevel::Error, value.text); }

// WriteStream and ReadStream both get their path here, so the name "MTest" means the same
// MTest.bin for both. A name that isn't plain throws before the disk is touched.
static std::string StreamFile(const std::string& path) {
    if (!Files::IsPlainName(path)) throw std::runtime_error("\"" + path + "\" is no plain name of a file");
    return Files::DataFolder() + "/" + path + ".bin";
}

// Replaces whatever data held, then logs c, a and b of data and of newData, and last the two
// numbers of data1. The braces in the loop copy both records, so logging can't change the fields.
void MTest::OnFirstFrame() {
    data = {100, {99, 98}};
    for (const Data2& record : {data, newData}) {
        NoteLoudly(record.c);
        NoteLoudly(record.data.a);
        NoteLoudly(record.data.b);
    }
    NoteLoudly(data1.a);
    NoteLoudly(data1.b);
}

void MTest::WriteStream(const std::string& path, const std::string& json) {
    Files::Write(StreamFile(path), WriteTextStream(json));
}

// A missing file throws, so an empty result can't be mistaken for one. The text is logged before
// it is returned.
std::string MTest::ReadStream(const std::string& path) {
    std::string bytes;
    if (!Files::Read(StreamFile(path), bytes)) throw std::runtime_error("there is no " + path + ".bin");
    const std::string json(ReadTextStream(bytes));
    NoteLoudly(44);
    NoteLoudly(json);
    return json;
}

// The save has to come first: both calls use the same key, and newData is meant to show what data
// looks like after the round trip.
void MTest::SaveAndRead() {
    SaveDataS("MTest", data);
    newData = ReadDataS<Data2>("MTest");
}

void MTest::TestScroll(Vec2 vec) { Note("(" + NumberText(vec.x) + ", " + NumberText(vec.y) + ")"); }

// Each entry under "data" is a text of numbers joined by '_'. An entry that starts with 3 sets the
// current max level to the player's MaxScene and adds no goods, so its other numbers are ignored.
// Any other entry needs at least three numbers: "1_205_10" becomes GoodsInfo(205, 10, 1). The
// goods are collected first and handed over in one call after the loop.
void MTest::OnGotServerItemReward(std::string serverData) {
    constexpr int kAllStages = 3;
    Note("获取到服务器的奖励信息:" + serverData);
    List<GoodsInfo> goods;
    for (auto& entry : JsonValue::Parse(serverData)["data"].Items()) {
        const List<int> reward = MyExtendScript::ToIntArray(entry.Text(), '_');
        Ref<PlayerDataManager> profile = PlayerDataManager::Instance();
        if (reward[0] == kAllStages)
            profile->setCurrentMaxLevel(profile->Player.MaxScene);
        else
            goods.emplace_back(reward[1], reward[2], 1);
    }
    Deals::Give(goods, OUTPUTTYPE::NotSent);
}

void MTest::vipInfo() {
    for (auto& level : VipTowerSys::VipList()) Note(level.ToString());
}

void MTest::LogDefaults() {
    const tes fresh;
    Note(Preferences::GetText("name"));
    Note(fresh.a);
    Note(fresh.b);
    Note(fresh.c);
}

void MTest::test33() {
    HeroAttribute first, second;
    first.ActPoints = 100;
    second.ActPoints = 80;
    Note(first.ActPoints);
    Note(second.ActPoints);
}

// Only the handle a is given a new object. b and c go on sharing the old one, whose number was set
// to 99, so the comparison is between two different objects. The field a must already hold an
// object when this runs.
void MTest::TestClass() {
    a->a = 99;
    b = c = a;
    a = MakeShared<AT>();
    Note(a == b);
}

void MTest::destroy() {
    h->Destroy();
    Note(h);
}

// The name is copied before DestroyNow, because the object can't be asked for it afterwards.
// destroy() logs the handle itself instead.
void MTest::destroyI() {
    const std::string name = h1->Name();
    h1->DestroyNow();
    Note(name);
}

void MTest::debug() {
    Note(h);
    Note(h1);
}

// ---- Chat

void TestSendWorldMsg::Enter() { NewChatManager::EnterFamilyChat(); }

void TestSendWorldMsg::SendMsg() {
    if (Input->text.empty()) return;
    Note(Input->text);
    NewChatManager::Instance()->Compose(Input->text, 100);
}

// The first line appears at once and the others two seconds apart, so the fourth comes after about
// six seconds. The loop variable has to stay a reference, as its address is compared with the
// start of the array to spot the first line. The window is looked up anew each time: a line that
// finds none is dropped, and one opened later still gets the rest.
Routine ChatPanelExample::DebugChat() {
    const std::pair<int, const char*> lines[] = {
        {1, "i say hello world"},
        {0, "你好世界"},
        {2, "a longer line, which a balloon has to wrap before it ends"},
        {0, "这是一句比较长的话，气泡要把它分成两行才放得下"}};
    for (const auto& line : lines) {
        if (&line != lines) co_await Seconds(2);
        if (Ref<WCP::WChatPanel> window = wcp ? wcp : WCP::WChatPanel::Instance())
            window->AddChatAndUpdate(true, line.second, line.first);
    }
}

// ---- Scale, physics and texts

void Test_scale::OnShown() {
    // This scale is the base that Grow divides by, so it is read before anything is resized and
    // must not be zero.
    InitialScale = Owner().LocalScale().x;
    if (!Owner().GetBelow<ParticleSize>(true)) Owner().Add<ParticleSize>();
    ParticleSize::ScaleParticleSystem(MaxScale / InitialScale);
}

void Test_scale::OnFrame() {
    if (Input::KeyPressed("A") && RealScale.x < InitialScale * MaxScale) Grow(ScaleSpeed);
    if (Input::KeyPressed("D") && RealScale.x > InitialScale * MinScale) Grow(-ScaleSpeed);
}

void Test_scale::Grow(float share) {
    Owner().SetLocalScale(Owner().LocalScale() * (1 + share));
    ParticleSize::ScaleParticleSystem(Owner().LocalScale().x / InitialScale);
}

// Treats the push as a force that acts on a mass of 1 for one fixed step. It is added to the
// present speed, so clicks in mid-air add up.
void Flip::OnFrame() {
    if (!Input::PointerPressed()) return;
    rb.velocity += upforce * Time::kFixedStep;
    rb.angularVelocity += force * Time::kFixedStep;
}

// Gravity changes the speed before the speed moves the object. On the ground, each step pulls it
// below floor_, puts it back and clears the speeds, so no fall speed builds up while it rests. A
// single push therefore lifts it only if upforce.y exceeds gravity: 5 against 9.81 leaves a
// downward speed, and the step ends on the floor. Landing stops the spin but keeps the angle
// reached.
void Flip::OnFixedStep() {
    rb.velocity.y -= gravity * Time::kFixedStep;
    Vec3 place = Owner().LocalPosition() + Vec3{rb.velocity.x, rb.velocity.y, 0} * Time::kFixedStep;
    if (place.y <= floor_) {
        place.y = floor_;
        rb = {};
    }
    Owner().SetLocalPosition(place);
    Owner().SetLocalAngles(Owner().LocalAngles() + Vec3{0, 0, rb.angularVelocity * Time::kFixedStep});
}

// Puts U+0336 after each code point, so "ab" becomes a, stroke, b, stroke. NextCodePoint moves
// `at` past a whole character, which keeps multi-byte UTF-8 intact and ends the loop. The text is
// built from s and not from the label, or strokes would pile up frame by frame.
void TexC::OnFrame() {
    constexpr uint32_t kLongStroke = 0x336;
    std::string struck;
    for (size_t at = 0; at < s.size();) {
        AppendUtf8(struck, NextCodePoint(s, at));
        AppendUtf8(struck, kLongStroke);
    }
    dd->SetText(struck);
}

void Main::OnFirstFrame() { Owner().Get<Label>()->SetText("本组件支持图片<t=1,90001>"); }

}  // namespace trials
