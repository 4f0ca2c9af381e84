// Screens draw themselves anew when something has changed; nobody tells them.
#include "engine/storage/Preferences.h"
#include "shell/ui/Drawn.h"
#include "support/GameTest.h"

namespace {

struct Sign : Drawn {
    std::function<void()> alsoDoes;
    int draws = 0;
    // Runs the extra work inside the draw itself, so a test can let a draw change a preference or
    // throw.
    void Draw() override {
        draws++;
        if (alsoDoes) alsoDoes();
    }
};

class Drawing : public GameTest {
protected:
    static Ref<Sign> MakeSign() { return Object::Make("sign")->Add<Sign>(); }
    /// What the next frames draw of it.
    int Draws(const Ref<Sign>& sign) {
        // Zeroed first, so that earlier draws, such as the one on Add, don't count. Three frames
        // give a sign that sets itself off again the time to show it.
        sign->draws = 0;
        Frames(3);
        return sign->draws;
    }
};

}  // namespace

TEST_F(Drawing, AChangeIsDrawnOnceByAllThatIsShown) {
    Ref<Sign> sign = MakeSign(), broken = MakeSign(), last = MakeSign();
    EXPECT_EQ(sign->draws, 1);
    Draws(sign);
    EXPECT_EQ(Draws(sign), 0);
    // This draw stores a new value each time. If a sign answered to its own change, it would be
    // drawn in each of the three frames and not once.
    sign->alsoDoes = [n = 0]() mutable { Preferences::SetInt("drawn", ++n); };
    // It stands between the other two, so the count of `last` shows that a throwing draw does not
    // keep later signs from theirs.
    broken->alsoDoes = [] { throw std::runtime_error("a broken sign"); };
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a new value", [] { Preferences::SetText("gold", "5"); }},
        {"a value that goes", [] { Preferences::Delete("gold"); }},
        {"an answer", [] { Bridge::Send("sign", "Answer", ""); }},
        {"an unstored change", &Preferences::CountChange}};
    for (auto& [name, change] : changes) {
        last->draws = 0;
        change();
        EXPECT_EQ(Draws(sign), 1) << name;
        EXPECT_EQ(last->draws, 1) << name;
    }
    // One throw for each of the four changes. The first draws came before `alsoDoes` was set.
    EXPECT_EQ(errors.size(), std::size(changes));
}

TEST_F(Drawing, NothingElseIsDrawnAnew) {
    Preferences::SetText("gold", "5");
    Ref<Sign> sign = MakeSign();
    Draws(sign);
    // Storing the value that is already there is no change, and SetUnseen stores without counting
    // as one.
    Preferences::SetText("gold", "5");
    Preferences::SetUnseen("played", 17);
    EXPECT_EQ(Draws(sign), 0);
    sign->Owner().SetOn(false);
    Preferences::SetText("gold", "6");
    EXPECT_EQ(Draws(sign), 0);
    sign->Owner().SetOn(true);
    // No frame has run since it was switched on, so the missed change is drawn within SetOn
    // itself.
    EXPECT_EQ(sign->draws, 1);
}
