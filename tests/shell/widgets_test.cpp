// The small components that layouts put on their objects, and how numbers are written.
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/Touches.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/TextFormatUtil.h"
#include "shell/ui/CountsFaster.h"
#include "shell/ui/DOAlpha.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/MButton.h"
#include "shell/ui/NumberToImage.h"
#include "support/GameTest.h"

namespace {

// Carries a name and a size but no pixels, which is enough here: the tests tell pictures apart by
// name.
SpritePtr Picture(const std::string& name) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = name;
    sprite->size = {10, 10};
    return sprite;
}

// The tests build single components on a bare canvas instead of starting the whole game. Put makes
// an object that is still off, the test fills in the component's fields, and SetOn(true) sets it
// going; Wait and Frames then move the time on.
struct Widgets : GameTest {
    Ref<Object> screen;
    void SetUp() override {
        GameTest::SetUp();
        screen = Object::Make("Screen");
        screen->Add<Canvas>();
    }
    /// Off, so that a test can set it up.
    Ref<Object> Put(const std::string& name, Vec2 at = {}, Vec2 size = {100, 50}) {
        Ref<Object> o = Object::MakeOff(name, screen.Get());
        o->Add<ScreenBox>()->SetSize(size);
        o->SetLocalPosition({at.x, at.y, 0});
        o->Add<Image>();
        return o;
    }
};

// ---- Tweens on showing, linked objects, timed hiding

TEST_F(Widgets, DoSthPlaysEachTimeItIsShown) {
    Ref<Object> o = Put("o");
    Ref<DoSth> d = o->Add<DoSth>();
    d->doScale = true;
    d->startScale = {};
    d->endScale = {1, 1, 1};
    d->ScaleDelay = 0.1f;
    d->Slife = 0.3f;
    int once = 0;
    o->SetOn(true);
    d->ScaleCompleteFuntion.Add([&] { once++; });
    EXPECT_EQ(o->LocalScale().x, 0);
    // 0.08 s is still within the delay of 0.1 s. With the next 0.15 s the clock stands at 0.23 s,
    // which is 0.13 s into a tween of 0.3 s, so the scale must lie between its two ends.
    Wait(0.08f);
    EXPECT_EQ(o->LocalScale().x, 0);
    Wait(0.15f);
    float half = o->LocalScale().x;
    EXPECT_GT(half, 0.2f);
    EXPECT_LT(half, 1);
    // Hiding stops the tween where it is: the scale keeps its half-way value however long the
    // object stays off, and the completion isn't reported.
    o->SetOn(false);
    Wait(1);
    EXPECT_EQ(o->LocalScale().x, half);
    EXPECT_EQ(once, 0);
    for (int i = 0; i < 2; i++) {
        o->SetOn(true);
        EXPECT_EQ(o->LocalScale().x, 0);
        Wait(0.5f);
        EXPECT_EQ(o->LocalScale().x, 1);
        // Still 1 after the second full play: a completion handler is used up by the first play
        // that reaches its end and has to be added again for another.
        EXPECT_EQ(once, 1);
        o->SetOn(false);
    }
}

TEST_F(Widgets, DoSthMovesFadesAndTurns) {
    Ref<Object> o = Put("o");
    o->Get<Image>()->color = {0.2f, 0.4f, 0.6f, 1};
    Ref<DoSth> d = o->Add<DoSth>();
    d->doMove = d->doFade = d->doAlpha = d->doRotate = d->IgnoreTime = true;
    d->startPos = {10, 0, 0};
    d->endPos = {20, 30, 0};
    d->startFade = 1;
    d->endFade = 0;
    d->startAlpha = 0.5f;
    d->endAlpha = 1;
    d->RotateMode = RotateMode::FastBeyond360;
    d->EndRotate = {0, 0, 720};
    d->RotateLoop = true;
    d->RotateLoopTimes = 2;
    int turned = 0;
    d->RotateCompleteFuntion.Add([&] { turned++; });
    // Game time stands still for as long as this variable lives, so the tweens below move only
    // because IgnoreTime is set.
    const Time::Hold still = Time::Stop();
    o->SetOn(true);
    EXPECT_EQ(o->LocalPosition().x, 10);
    // The fade sets the colour and not just its alpha: red started at 0.2 and is 1 as soon as the
    // object is shown.
    EXPECT_EQ(o->Get<Image>()->color.r, 1);
    // The test puts no FadeGroup on the object; doAlpha brings its own.
    EXPECT_EQ(o->Get<FadeGroup>()->alpha, 0.5f);
    Wait(0.15f);
    // One turn takes about 0.3 s, so after 0.15 s it is near 360 of its 720 degrees. The angle
    // isn't wrapped back to 0.
    EXPECT_NEAR(o->LocalAngles().z, 360, 40);
    Wait(0.17f);
    EXPECT_EQ(o->LocalPosition().y, 30);
    EXPECT_EQ(o->Get<Image>()->color.a, 0);
    EXPECT_EQ(o->Get<FadeGroup>()->alpha, 1);
    // After 0.32 s the first of two loops is done, which isn't reported yet; the handler is called
    // once, after both, by 0.64 s.
    EXPECT_EQ(turned, 0);
    Wait(0.32f);
    EXPECT_EQ(turned, 1);
}

TEST_F(Widgets, LinkedObjectsAndTimedHiding) {
    Ref<Object> o = Put("o"), with = Put("with"), against = Put("against");
    // An entry with true is switched the same way as o, one with false the opposite way. The empty
    // reference in the middle is passed over and doesn't keep the one after it from being
    // switched.
    o->Add<SetTrueOrNot>()->sthToTrueOrNot = {{with, true}, {{}, true}, {against, false}};
    o->SetOn(true);
    EXPECT_TRUE(with->IsOn());
    EXPECT_FALSE(against->IsOn());
    o->SetOn(false);
    EXPECT_FALSE(with->IsOn());
    EXPECT_TRUE(against->IsOn());

    Ref<Object> game = Put("game"), real = Put("real");
    game->Add<autoDestroy>()->t = 2;
    Ref<autoDestroy> hides = real->Add<autoDestroy>();
    hides->t = 2;
    hides->unTimescale = true;
    // With game time held, real runs out between 1.9 and 2.1 s because it counts real time, while
    // game hasn't used up any of its 2 s.
    Time::Hold still = Time::Stop();
    game->SetOn(true);
    real->SetOn(true);
    Wait(1.9f);
    EXPECT_TRUE(real->IsOn());
    Wait(0.2f);
    EXPECT_FALSE(real->IsOn());
    EXPECT_TRUE(game->IsOn());
    // Lets go of the hold; the 2 s of game begin to count only now.
    still = nullptr;
    Wait(2.1f);
    EXPECT_FALSE(game->IsOn());
}

// ---- Buttons

TEST_F(Widgets, ButtonsShareOneDebounce) {
    std::string heard;
    for (auto [name, x] : {std::pair{"a", -200.f}, {"b", 200.f}}) {
        Ref<Object> o = Put(name, {x, 0});
        // The name is copied into the handler, since the loop's own variable is gone by the time
        // of the click.
        o->Add<MButton>()->onClick.Add([&heard, name = std::string(name)] { heard += name; });
        o->SetOn(true);
    }
    Ref<Object> opened = Put("opened"), closed = Put("closed");
    closed->SetOn(true);
    Ref<MButton> a = screen->Find("a")->Get<MButton>(), b = screen->Find("b")->Get<MButton>();
    a->needOpenObject = true;
    a->SomeObject = {opened, closed};
    // Read side by side with SomeObject: 1 switches the object at that place on, 0 switches it
    // off.
    a->OpenOfSomeObject = {1, 0};
    a->OnClick({});
    EXPECT_TRUE(opened->IsOn());
    EXPECT_FALSE(closed->IsOn());
    // The pause after a click holds for all buttons together: b is ignored 0.1 s after a was
    // clicked and heard after 0.25 s. A click that is ignored doesn't become MButton::self either.
    Wait(0.1f);
    b->OnClick({});
    EXPECT_EQ(heard, "a");
    EXPECT_EQ(MButton::self, a);
    Wait(0.15f);
    b->OnClick({});
    EXPECT_EQ(heard, "ab");
    Wait(0.3f);
    Press("a");
    EXPECT_EQ(heard, "aba");
}

TEST_F(Widgets, ButtonsShrinkAndSound) {
    Ref<Object> sounds = Object::MakeOff("audio");
    Ref<AudioManager> audio = sounds->Add<AudioManager>();
    for (const char* name : {"按钮点击", "clip", "named"}) {
        auto clip = std::make_shared<AudioClip>();
        clip->name = name;
        clip->length = 1;
        audio->Sounds.push_back(clip);
    }
    sounds->SetOn(true);
    Ref<Object> o = Put("o");
    Ref<MButton> button = o->Add<MButton>();
    button->needSound = button->needChangeScale = true;
    button->EndVec = {0.9f, 0.9f};
    // The three ways to choose a sound are set one after another without clearing the earlier
    // ones, which shows their rank: AudioClip goes before AudioClipName, and audioName before
    // both.
    button->AudioClipName = "named";
    o->SetOn(true);
    button->OnPress({});
    EXPECT_EQ(audio->ButtonPalyer->clip->name, "named");
    // The change of scale is a short tween, finished within 0.07 s both on pressing and on
    // releasing.
    Wait(0.07f);
    EXPECT_EQ(o->LocalScale().x, 0.9f);
    button->OnRelease({});
    Wait(0.07f);
    EXPECT_EQ(o->LocalScale().x, 1);
    button->AudioClip = audio->Sounds[1];
    button->OnPress({});
    EXPECT_EQ(audio->ButtonPalyer->clip->name, "clip");
    button->audioName = AudioName::ButtonPress;
    button->OnPress({});
    EXPECT_EQ(audio->ButtonPalyer->clip->name, "按钮点击");
}

TEST_F(Widgets, ASwitchedOffButtonIgnoresTheFinger) {
    Ref<Object> plain = Put("plain");
    plain->SetOn(true);
    // There is no button beside this component and it has no grey picture, so switching it off has
    // no effect and it still reports itself as enabled.
    plain->Add<ButtonCandy>()->SetEnable(false);
    EXPECT_TRUE(plain->Get<ButtonCandy>()->IsEnabled());

    Ref<Object> o = Put("o", {0, 200});
    o->Get<Image>()->sprite = Picture("own");
    int clicks = 0;
    o->Add<MButton>()->onClick.Add([&] { clicks++; });
    Ref<ButtonCandy> candy = o->Add<ButtonCandy>();
    candy->disable = Picture("grey");
    o->SetOn(true);
    // Shown() tells which picture is drawn at the moment, which may differ from the one the image
    // was given.
    EXPECT_EQ(o->Get<Image>()->Shown()->name, "own");
    candy->SetEnable(false);
    EXPECT_EQ(o->Get<Image>()->Shown()->name, "grey");
    // Asked of the driver directly, with its answer left aside, because this press is meant to go
    // unheard.
    ScreenDriver::Press("o");
    EXPECT_EQ(clicks, 0);
    candy->SetEnable(true);
    EXPECT_EQ(o->Get<Image>()->Shown()->name, "own");
    Press("o");
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, HeldAndListenedTouches) {
    Ref<Object> held = Put("held"), heard = Put("heard", {0, 200});
    int fired = 0;
    held->Add<ButtonLongClikc>()->LongClickEvent.Add([&] { fired++; });
    heard->Add<Button>();  // only controls are selected
    held->SetOn(true);
    heard->SetOn(true);
    EXPECT_EQ(ScreenDriver::Hold("held", 1.1f), "");
    EXPECT_EQ(fired, 4);
    // The repeats end with the touch; a second later the count hasn't moved.
    Wait(1);
    EXPECT_EQ(fired, 4);
    held->Add<CountsFaster>();
    // The second turn follows a long press. It would count a tap more than once if the speed
    // reached before were carried over.
    for (int turn = 0; turn < 2; turn++) {
        fired = 0;
        EXPECT_EQ(ScreenDriver::Hold("held", 0.2f), "");
        EXPECT_EQ(fired, 1) << "a tap counts once, also after a long press";
        EXPECT_EQ(ScreenDriver::Hold("held", 3), "");
        EXPECT_GT(fired, 25);
    }
    fired = 0;
    // The press is sent without a release, so the finger stays down while the frames are played by
    // hand.
    SendTouch(held, &TouchTarget::OnPress, {});
    // Six rounds make about 2 s of real time but 0.6 s of game time.
    for (int frame = 0; frame < 6; frame++) {  // of a third of a second, of which the game plays a tenth
        World::PassRealTime(0.25);
        World::Frames(2, 0.05f);
    }
    EXPECT_GE(fired, 12) << "it counts by time, however slow the frames are";
    // Hiding has to end the press, as the release may never reach an object that is off; otherwise
    // the count would go on when it is shown again.
    held->SetOn(false);
    held->SetOn(true);
    fired = 0;
    Wait(1);
    EXPECT_EQ(fired, 0) << "its window was closed under the finger";

    // The first Get puts the component on the object and later ones return the same, so handlers
    // set through either are shared. For an empty reference the result is empty too.
    Ref<EventTrgListen> touches = EventTrgListen::Get(heard);
    EXPECT_EQ(EventTrgListen::Get(heard), touches);
    EXPECT_FALSE(EventTrgListen::Get({}));
    std::string order;
    auto note = [&](const char* what) {
        // Keeps a reference to order, which outlives the handlers' use in this test, and the
        // pointer to a literal.
        return [&order, what](Ref<Object> go) { order += what + go->Name() + " "; };
    };
    touches->onDown = note("down:");
    touches->onUp = note("up:");
    touches->onClick = note("click:");
    touches->onSelect = note("select:");
    Press("heard");
    EXPECT_EQ(order, "select:heard down:heard up:heard click:heard ");
    Vec2 moved;
    // Adds up the steps of the drag. More than 40 of the 60 are asked for, not the exact way.
    touches->onDrag = [&](Ref<Object>, Vec2 delta) { moved = moved + delta; };
    EXPECT_EQ(ScreenDriver::Drag("heard", Vec2{60, 0}), "");
    EXPECT_GT(moved.x, 40);
}

TEST_F(Widgets, IconsComeFromOneCache) {
    ResoucesLoadSprite icons;
    // A picture already in the shared dictionary is returned from there, so this name needs no
    // file.
    UIGameManager::spriteDic["known"] = Picture("known");
    EXPECT_EQ(icons["known"]->name, "known");
    // A path with no picture gives a fixed default instead of null. Asked for twice, it is
    // reported as missing once.
    SpritePtr missing = icons["no/such/icon"];
    EXPECT_EQ(missing, Assets::GetSprite("name_xinjuese"));
    EXPECT_EQ(icons["no/such/icon"], missing);
    EXPECT_EQ(Assets::TakeMissingPictures(), std::vector<std::string>{"no/such/icon"});
}

// ---- Motion

TEST_F(Widgets, SmallMotions) {
    Ref<Object> breath = Put("breath"), turn = Put("turn"), spin = Put("spin"), fade = Put("fade"),
                round = Put("round");
    breath->Add<BreathButton>();
    turn->Add<DoRotate>()->speed = 90;
    spin->Add<SpinnerRotate>()->Segments = 7;
    Ref<DOAlpha> alpha = fade->Add<DOAlpha>();
    alpha->startAlpha = 1;
    alpha->endAlpha = 0;
    Ref<MyRotate> rotate = round->Add<MyRotate>();
    round->SetLocalAngles({0, 0, 10});
    rotate->RotateV3 = {0, 0, 370};
    for (auto& o : {breath, turn, spin, fade, round}) o->SetOn(true);
    Frames();
    // The spinner turns towards negative z; taking the angle from 720 and reducing it by 360 gives
    // a positive whole number to compare.
    auto angle = [&] { return static_cast<int>(std::lround(std::fmod(720 - spin->LocalAngles().z, 360))); };
    EXPECT_EQ(angle(), 51);
    Wait(0.5f);
    EXPECT_EQ(fade->Get<FadeGroup>()->alpha, 0);
    // RotateV3 is the angle to arrive at, not an amount to add: half-way from 10 to 370 is 190,
    // reached after about half a second.
    EXPECT_NEAR(round->LocalAngles().z, 190, 10);
    // With 7 segments one step is 51 whole degrees, as 360 / 7 is cut down. Six steps make 306,
    // and the seventh goes back to 0 instead of on to 357, so the cut-off part doesn't add up from
    // round to round.
    EXPECT_EQ(angle(), 306);
    Wait(0.1f);
    EXPECT_EQ(angle(), 0);
    Wait(0.4f);
    // One breath takes about 2 s: the largest scale, 1.1, comes after one second and the size of 1
    // is back after the next.
    EXPECT_NEAR(breath->LocalScale().x, 1.1f, 0.01f);
    EXPECT_NEAR(turn->Forward().x, 1, 0.05f);  // a quarter turn about the up axis
    round->SetOn(false);
    // Hiding puts back the angle the object had before it began to turn.
    EXPECT_NEAR(round->LocalAngles().z, 10, 0.01f);
    Wait(1);
    EXPECT_NEAR(breath->LocalScale().x, 1, 0.01f);
}

TEST_F(Widgets, PicturesInTurn) {
    Ref<Object> o = Put("o"), after = Put("after"), before = Put("before");
    before->SetOn(true);
    Ref<ImgSwitch> pictures = o->Add<ImgSwitch>();
    pictures->Img = o->Get<Image>();
    pictures->sprite = {Picture("0"), Picture("1"), Picture("2")};
    pictures->time = 0.5f;
    pictures->SetT = after;
    pictures->SetF = before;
    o->SetOn(true);
    // SetF is switched off when the pictures begin, SetT is switched on when they are hidden.
    EXPECT_FALSE(before->IsOn());
    std::string seen;
    for (int i = 0; i < 5; i++) {
        // The extra 0.05 s moves each look away from the moment of change. The first picture of
        // the list comes after the first 0.5 s, so the five looks meet 0, 1, 2, 0 and 1.
        Wait(i ? 0.5f : 0.55f);
        seen += o->Get<Image>()->sprite->name;
    }
    EXPECT_EQ(seen, "01201");
    o->SetOn(false);
    EXPECT_TRUE(after->IsOn());
    Wait(2);
    EXPECT_EQ(o->Get<Image>()->sprite->name, "1");
    // Nothing moves on while the object is hidden, and showing it again goes on with the next
    // picture instead of the first.
    o->SetOn(true);
    Wait(0.55f);
    EXPECT_EQ(o->Get<Image>()->sprite->name, "2");
}

// ---- Texts

TEST_F(Widgets, DigitsAsPictures) {
    Ref<Object> o = Put("o");
    Ref<Label> label = o->Add<Label>();
    Ref<NumberToImage> number = o->Add<NumberToImage>();
    ImageArray digits;
    for (int d = 0; d < 10; d++) digits.sprite.push_back(Picture(std::to_string(d)));
    for (int i = 0; i < 3; i++) {
        Ref<Object> slot = Put("slot", {0, 100.f * static_cast<float>(i)});
        slot->SetOn(true);
        number->image.push_back(slot->Get<Image>());
        number->imageArray.push_back(digits);
    }
    // Gives one sign for each slot, in the order of the list: the name of the digit's picture, or
    // a dash where the slot is switched off.
    auto shown = [&](const std::string& text) {
        label->SetText(text);
        number->SetNum2Image();
        std::string all;
        for (auto& slot : number->image) all += slot->Owner().IsOn() ? slot->sprite->name : "-";
        return all;
    };
    // The label needs a text that splits into three numbers before the component is switched on,
    // one for each slot.
    label->SetText("8*8*8");
    o->SetOn(true);
    // Without UseSameImageArray the parts between the stars go to the slots in turn. A part of -1
    // hides its slot, and one that isn't a number throws.
    EXPECT_EQ(shown("3*0*-1"), "30-");
    EXPECT_ANY_THROW(shown("3*x"));
    // Now the text is one number spread over the slots, its last digit in the last slot. Free
    // places in front show 0, a number too large for three slots becomes 999, an empty text counts
    // as 0 and a negative one throws.
    number->UseSameImageArray = true;
    EXPECT_EQ(shown("7"), "007");
    EXPECT_EQ(shown("1234"), "999");
    EXPECT_EQ(shown(""), "000");
    EXPECT_ANY_THROW(shown("-5"));
    number->SetBlankToZero = false;
    // Places in front that the number doesn't need are now hidden instead of showing 0.
    EXPECT_EQ(shown("42"), "-42");
}

TEST_F(Widgets, BoxesFollowTheirTexts) {
    Ref<Object> parent = Put("parent"), text = Object::Make("text", parent.Get());
    Ref<ScreenBox> box = text->Add<ScreenBox>();
    box->SetSize({50, 20});
    text->Add<TextParentFitter>();
    parent->SetOn(true);
    // A small text of 50 by 20 still gives its parent 200 by 100; with 300 by 120 the parent grows
    // beyond the text, to 360 by 150.
    EXPECT_EQ(parent->Get<ScreenBox>()->Size(), (Vec2{200, 100}));
    std::string heard;
    for (const char* who : {"a", "b"})
        ContentSizeFitterExtensions::CallBack(
            text, [&heard, who](float w, float h) { heard += who + NumberText(w) + "x" + NumberText(h); });
    box->SetSize({300, 120});
    EXPECT_EQ(parent->Get<ScreenBox>()->Size(), (Vec2{360, 150}));
    // A second CallBack for the same text replaces the first, so only b is told, and once for the
    // one change of size.
    EXPECT_EQ(heard, "b300x120");
}

TEST_F(Widgets, TypedNamesHaveAWidth) {
    Ref<Object> o = Put("o");
    Ref<InputField> input = o->Add<InputField>();
    o->Add<InputFieldCharacterLitmit>()->inputField = input;
    o->SetOn(true);
    Frames();
    // The limit is a width of 12 in which a Chinese character takes 2: seven of them would take
    // 14, so six stay, and five with abc take 13, so the c goes. An accented letter takes 1,
    // although it is more than one byte long.
    for (auto [typed, kept] : {std::pair{"abcdefghijkl", "abcdefghijkl"},
                               {"abcdefghijklm", "abcdefghijkl"},
                               {"一二三四五六七", "一二三四五六"},
                               {"一二三四五abc", "一二三四五ab"},
                               {"éééééééééééé", "éééééééééééé"}}) {
        input->SetText(typed);
        EXPECT_EQ(input->Text(), kept);
    }
}

TEST_F(Widgets, TextEffectsEndWithTheirComponent) {
    Ref<Object> o = Object::MakeOff("o", screen.Get());
    o->Add<ScreenBox>();
    Ref<Label> label = o->Add<Label>();
    Ref<SetFontColor> effect = o->Add<SetFontColor>();
    effect->isOutLine = effect->isGradient = true;
    effect->outLineColor = Color::Red;
    o->SetOn(true);
    EXPECT_EQ(label->outline, Color::Red);
    EXPECT_TRUE(label->gradient);
    // The component alone is switched off while its object stays on. It has to take back what it
    // set on the label, or the outline and the gradient would remain.
    effect->SetEnabled(false);
    EXPECT_EQ(label->outline.a, 0);
    EXPECT_FALSE(label->gradient);
}

TEST_F(Widgets, CountsCostsAndTimes) {
    using T = TextFormatUtil;
    // Hours are neither padded nor turned into days: 3725 s are 1 h 2 min 5 s, and 90000 s stay 25
    // hours.
    EXPECT_EQ(T::SetTimeText(3725) + " " + T::SetTimeText(90000) + " " + T::SetTimeText(59),
              "1:02:05 25:00:00 0:00:59");
    // Red marks that there is less than needed; having exactly the amount is enough.
    EXPECT_EQ(T::SetLikeGoldText(5, 10), "<color=#FF0000>5</color>/10");
    EXPECT_EQ(T::SetLikeGoldText(10, 10), "10/10");
    // The value is a share, so 0.125 is 12.5 percent, which is rounded to 13. Thousands are set
    // off by commas, also below zero.
    EXPECT_EQ(T::SetPercentText(0.125f) + " " + T::SetPercentText(0.5f) + " " + T::SetPercentText(12.5f) +
                  " " + T::SetPercentText(-12500),
              "13% 50% 1,250% -1,250,000%");
    // A text is coloured where the number at its place equals the last argument, here only the
    // second. A number too many is ignored, while a text without one throws.
    EXPECT_EQ(T::SetTextsWithColor({"a", "b", "c"}, {0, 1, 0, 1}, 1), "a<color=#00FF00>b</color>c");
    EXPECT_ANY_THROW(T::SetTextsWithColor({"a"}, {}, 1));
    EXPECT_EQ(T("3").TextSalshFormat(5), "3/5");
    EXPECT_EQ(T("3", " s").TextColonFormat(0.5f), "3:0.5 s");
}

// ---- Operators' builds

TEST_F(Widgets, OperatorsHaveTheirOwnTexts) {
    Ref<Object> sdk = Object::MakeOff("sdk");
    sdk->Add<KXSDKManager>();
    Ref<LTolvane> facade = sdk->Add<LTolvane>();
    sdk->SetOn(true);
    Frames();
    // Each call makes a new object, because the channel is looked at when the object is switched
    // on; facade->chanelId must be set before.
    auto seen = [&](ChannelIdEnum id, std::vector<std::string> texts) {
        Ref<Object> o = Object::MakeOff("o", screen.Get());
        o->Add<ScreenBox>();
        o->Add<Label>()->text = "own";
        o->Add<CheckChannelObject>()->channelId = id;
        o->Add<CheckChannelText>()->textContent = texts;
        o->SetOn(true);
        return o->IsOn() ? o->Get<Label>()->Text() : "hidden";
    };
    using Id = ChannelIdEnum;
    // Each row holds a channel and what the three ids asked for below must then give. The second
    // text takes the place of the label's own on the two operators' channels, and an id that
    // doesn't fit the channel hides the whole object.
    for (auto [channel, plain, unicom, telecom] : {std::tuple{"0000001", "own", "hidden", "hidden"},
                                                   {"2000000", "B", "B", "hidden"},
                                                   {"3000000", "B", "hidden", "B"}}) {
        facade->chanelId = channel;
        EXPECT_EQ(seen(Id::Default, {"A", "B"}), plain) << channel;
        EXPECT_EQ(seen(Id::CU, {"A", "B"}), unicom) << channel;
        EXPECT_EQ(seen(Id::CT, {"A", "B"}), telecom) << channel;
        // With a single text there is no second one to take, so the label keeps its own on each of
        // these channels.
        EXPECT_EQ(seen(Id::Default, {"A"}), "own");
    }
}

}  // namespace
