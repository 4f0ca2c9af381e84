/*
 * Checks the small helpers of the shell: singletons, log lines, lists as text, rounding, picture
 * sizes, text checks and typed look-ups. The tests call the helpers directly and compare results,
 * without a running game. They share a fixture that collects what is logged, then stops listening
 * and clears the world when a test ends. The singleton test also loads scenes, to tell what goes
 * with a scene from what outlives it.
 */
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/ScreenBox.h"
#include "shell/base/KXUtil.h"
#include "shell/base/KxLog.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/SingleMono.h"
#include "shell/base/Singleton.h"
#include "shell/base/StringUtil.h"

namespace Game {
// Asks for its own instance while it is still being created. It lies in a namespace so that the
// name of its object shows the qualified type name.
class Clock : public SingleMono<Clock> {
public:
    Ref<Clock> seen;
    void OnCreated() override { seen = Instance(); }
};
}  // namespace Game
class PlainManager : public SingleMono<PlainManager> {};

namespace {

struct EmptyScene : SceneSource {
    float Step(Object&) override { return 1; }
};

struct Helpers : testing::Test {
    std::vector<std::string> log;
    Helpers() {
        Log::Listen([this](LogLevel, std::string_view line) { log.emplace_back(line); });
    }
    ~Helpers() override {
        // The listener holds `this`, so it has to go before `log` does.
        Log::Listen({});
        World::Clear();
    }
};

TEST_F(Helpers, ASingletonIsFoundOrMade) {
    // Any scene name gives an empty scene, so the loads below need no content.
    World::SetSceneFinder([](const std::string&) { return std::make_unique<EmptyScene>(); });
    Ref<PlainManager> placed = Object::Make("Placed")->Add<PlainManager>();
    EXPECT_EQ(PlainManager::Instance(), placed);
    // The placed manager goes with its scene, so the next call makes one. That one survives the
    // second load.
    World::LoadSceneNow("next");
    Ref<PlainManager> made = PlainManager::Instance();
    EXPECT_TRUE(made);
    EXPECT_EQ(made->Owner().Name(), "(singleton) PlainManager");
    World::LoadSceneNow("next");
    EXPECT_EQ(PlainManager::Instance(), made);
    // Its own creation already finds it.
    Ref<Game::Clock> clock = Game::Clock::Instance();
    EXPECT_EQ(clock->seen, clock);
    EXPECT_EQ(clock->Owner().Name(), "(singleton) Game::Clock");

    KXComm::MultiKeyDictionary<int, int, int> keys;
    // Asking must not insert the outer key, which a plain `keys[1]` would do.
    EXPECT_FALSE(keys.ContainsKey(1, 2));
    EXPECT_TRUE(keys.empty());
    keys[1][2] = 3;
    EXPECT_TRUE(keys.ContainsKey(1, 2));
}

TEST_F(Helpers, LogLines) {
    // Nothing is logged until the switches are on. The warning further down is dropped even then.
    MDebug::LogError("dropped");
    MDebug::AllowLog = MDebug::AllowLogError = true;
    MDebug::Log("a", nullptr, 3);
    MDebug::LogError(MDebugType::Detail, nullptr, true, 1.5f);
    MDebug::Log(nullptr);
    MDebug::LogWarning("dropped");
    MDebug::Log();
    EXPECT_EQ(log, (std::vector<std::string>{"a\nNull\n3", "True\n1.5", "没有参数, 仅做标记！", ""}));
    log.clear();
    // The 8 moves the written time from 07:08:09 to 15:08:09, while CurrentUnix still counts from
    // 07:08:09.
    Time::SetDate(DateTime(2024, 5, 6, 7, 8, 9), 8);
    // The line with a tag leaves nothing in the log here.
    KxLog::Info("chat", "x");
    KxLog::Info("x");
    EXPECT_EQ(log, (std::vector<std::string>{"[][2024/05/06 15:08:09] x"}));
    EXPECT_EQ(KxLog::CurrentUnix(), 1714979289);
}

TEST_F(Helpers, ListsAsText) {
    using namespace MyExtendScript;
    EXPECT_TRUE(ToIntArray("", '_').empty());
    EXPECT_EQ(ToIntArray("1_-2_3", '_'), (std::vector<int>{1, -2, 3}));
    EXPECT_EQ(ToFloatArray("0.5,2", ','), (std::vector<float>{0.5f, 2}));
    // Empty parts are errors and are not skipped, be they in the middle or at the end. An entirely
    // empty text is an empty list.
    for (const char* bad : {"1__2", "1_2_", "x"}) EXPECT_THROW(ToIntArray(bad, '_'), FormatError) << bad;
    EXPECT_EQ(ArrayToString({1, -2}, "_"), "1_-2");
    EXPECT_EQ(ArrayToString({}, "_"), "");
    EXPECT_EQ(IndexOf(std::vector<int>{4, 5}, 5), 1);
    EXPECT_EQ(IndexOf(std::vector<int>{4, 5}, 6), -1);
    // The stroke follows each character, not each byte: the second one has three bytes in UTF-8.
    EXPECT_EQ(SetDeletLine("a你"), "a\u0336你\u0336");
    std::function<void()> none;
    NotNull(none, [] { FAIL(); });
}

TEST_F(Helpers, Rounding) {
    struct Case {
        float value;
        int mode, wanted;
    };
    // Mode 1 rounds up. Mode 2 fits adding a half and cutting: -2.7 becomes -2.2, then -2. Mode 3
    // takes a half to the even neighbour, mode 0 cuts, and 4 gives 0.
    for (Case c : {Case{2, 1, 3},
                   {2.3f, 1, 3},
                   {2.5f, 2, 3},
                   {2.49f, 2, 2},
                   {-2.7f, 2, -2},
                   {2.5f, 3, 2},
                   {3.5f, 3, 4},
                   {1.9f, 0, 1},
                   {1.9f, 4, 0}})
        EXPECT_EQ(MyExtendScript::FloatToInt(c.value, c.mode), c.wanted) << c.value << " mode " << c.mode;
}

TEST_F(Helpers, PicturesFitTheirBox) {
    struct Case {
        Vec2 native, box;
        bool force;
        Vec2 wanted;
    };
    // The smaller of the two ratios scales both sides: 100/400 makes 100x400 into 25x100. A
    // picture smaller than its box grows only when forced.
    for (Case c : {Case{{200, 100}, {100, 100}, false, {100, 50}},
                   {{50, 20}, {100, 100}, true, {100, 40}},
                   {{50, 20}, {100, 100}, false, {50, 20}},
                   {{100, 40}, {100, 100}, true, {100, 40}},
                   {{100, 400}, {100, 100}, true, {25, 100}}})
        EXPECT_EQ(MyExtendScript::FitSize(c.native, c.box, c.force), c.wanted);
}

TEST_F(Helpers, TextChecks) {
    EXPECT_EQ(StringUtil::StrLength("ab"), 2);
    // The Chinese character counts as two, and so does a question mark.
    EXPECT_EQ(StringUtil::StrLength("a你"), 3);
    EXPECT_EQ(StringUtil::StrLength("a?"), 3);
    for (auto [text, wanted] :
         {std::pair{"0", true}, {"007", true}, {"", false}, {"12a", false}, {"-1", false}})
        EXPECT_EQ(StringUtil::IsNumberId(text), wanted) << text;
    EXPECT_TRUE(StringUtil::QuickValidate("^[a-z]+$", "abc"));
    // Empty text fails even where the pattern would allow it.
    EXPECT_FALSE(StringUtil::QuickValidate("^[a-z]*$", ""));
    EXPECT_EQ(StringUtil::DelLastChar("", "ab你"), "ab");
}

TEST_F(Helpers, TypedLookUps) {
    KXUtil::Dictionary dict{
        {"text", std::string("12")}, {"half", 2.5f}, {"flag", std::string("True")}, {"none", {}}};
    // The type of the default decides what the value is turned into. A key that is there without a
    // value gives 0, not the default, and text that is no number throws.
    EXPECT_EQ(KXUtil::GetOrDefault(dict, "text", 7), 12);
    EXPECT_EQ(KXUtil::GetOrDefault(dict, "half", 7), 2);
    EXPECT_EQ(KXUtil::GetOrDefault(dict, "missing", 7), 7);
    EXPECT_EQ(KXUtil::GetOrDefault(dict, "missing", "null"), "null");
    EXPECT_EQ(KXUtil::GetOrDefault(dict, "none", 7), 0);
    EXPECT_TRUE(KXUtil::GetOrDefault(dict, "flag", false));
    EXPECT_THROW(KXUtil::GetOrDefault(dict, "flag", 1), FormatError);
}

}  // namespace
