/*
 * Checks what the screens paint, and in which order, without a display. A painter that records
 * instead of drawing is handed to PaintScreens; the tests then compare its notes for order, boxes
 * in pixels, sprite parts, colours and the depth of clipping. Later tests look at when a text is
 * laid out anew and at the names under which the types and fields of the controls can be found.
 */
#include "ui_screen.h"

namespace {

/// Notes what is painted, in screen pixels.
struct NotingPainter : Painter {
    // The box is in pixels, the part in fractions of the sprite. clips counts how many clips were
    // open when the piece was painted.
    struct Note {
        Rect box, part;
        Color color;
        std::string text;
        size_t clips;
    };
    std::vector<Note> notes;
    std::vector<Rect> clips;
    Mat4 place;
    float fade = 1;

    // Two opposite corners are enough as long as the place doesn't turn the box. A turned one
    // would give a wrong width and height.
    Rect ToPixels(Vec2 low, Vec2 high) const {
        Vec3 a = place.Point({low.x, low.y, 0}), b = place.Point({high.x, high.y, 0});
        return {a.x, a.y, b.x - a.x, b.y - a.y};
    }
    void SetPlace(const Mat4& p) override { place = p; }
    void SetFade(float f) override { fade = f; }
    // Converted at once, as the place may change before the clip is taken back.
    void PushClip(Rect box) override { clips.push_back(ToPixels({box.x, box.y}, {box.Right(), box.Top()})); }
    void PopClip() override { clips.pop_back(); }
    void Quad(const Corner (&c)[4], const TexturePtr&, const std::string&) override {
        Color color = c[0].color;
        color.a *= fade;
        // Corners 0 and 2 lie opposite each other, so their difference gives the size, of the box
        // and of the sprite part alike. The fade is multiplied into the alpha here, which lets a
        // test read the final value.
        notes.push_back({ToPixels(c[0].place, c[2].place),
                         {c[0].part.x, c[0].part.y, c[2].part.x - c[0].part.x, c[2].part.y - c[0].part.y},
                         color,
                         "",
                         clips.size()});
    }
    void Glyphs(const TextLayout&, Vec2, Color tint, const Label* source) override {
        // A text is noted without a box, and its tint without the fade.
        notes.push_back({{}, {}, tint, source->text, clips.size()});
    }
};

}  // namespace

struct PaintTest : ScreenTest {
    NotingPainter painter;
    // Starts from an empty list and returns a reference to it, so the next call overwrites the
    // result. Tests that paint again copy it first.
    const std::vector<NotingPainter::Note>& Paint() {
        painter.notes.clear();
        PaintScreens(painter);
        EXPECT_TRUE(painter.clips.empty()) << "every clip is taken back";
        return painter.notes;
    }
    /// The red parts of the colours tell the pictures apart.
    std::string Order() {
        // One digit per picture: Shade(3) has red 0.3, which times 10 and rounded gives 3. This
        // works for numbers from 1 to 9.
        std::string order;
        for (auto& note : Paint()) order += std::to_string(static_cast<int>(std::lround(note.color.r * 10)));
        return order;
    }
    Ref<Object> Shade(int number, Ref<Object> parent = {}) {
        Ref<Object> o = Put("P" + std::to_string(number), {}, {100, 50}, parent);
        o->Get<Image>()->color = {static_cast<float>(number) / 10, 0, 0, 1};
        return o;
    }
};

TEST_F(PaintTest, TreeOrderUnlessACanvasHasItsOwn) {
    Ref<Object> a = Shade(1), inner = Shade(2, a);
    Shade(3);
    EXPECT_EQ(Order(), "123");
    auto canvas = inner->Add<Canvas>();
    canvas->order = 5;
    // The inner canvas has order 5 and the root's has 0, so picture 2 comes after 3 although it
    // stands earlier in the tree.
    EXPECT_EQ(Order(), "132");
    canvas->overrideOrder = false;
    EXPECT_EQ(Order(), "123");
    canvas->overrideOrder = true;
    // This canvas lies within the one of order 5, yet -1 puts it before the root's pictures too:
    // an order isn't relative to the canvas around it.
    Shade(4, inner)->Add<Canvas>()->order = -1;
    EXPECT_EQ(Order(), "4132") << "orders count over all canvases";
    Ref<Object> other = Object::Make("Other");
    other->Add<Canvas>()->order = 2;
    Shade(5, other);
    EXPECT_EQ(Order(), "41352");
    // Hiding 1 also hides 2 and 4 below it, though both have canvases of their own.
    a->SetOn(false);
    EXPECT_EQ(Order(), "35");
}

TEST_F(PaintTest, FadesTintsAndClipsReachWhatLiesBelow) {
    Ref<Object> window = Put("Window", {}, {400, 300});
    window->Add<FadeGroup>()->alpha = 0.5f;
    window->Add<Clip>();
    Ref<Button> button = PutButton("Button", {150, 100}, {200, 200}, window);
    // Fades multiply on the way down: the window is at 0.5, the button at 0.5 * 0.5 = 0.25.
    button->Owner().Add<FadeGroup>()->alpha = 0.5f;
    Text("Text", "hello", &button->Owner())->Get<Label>()->color.a = 0.5f;
    // Spans 450 to 550 from the window's middle, where the clip ends at 200. It is left out, which
    // leaves the window, the button and the text.
    Put("Out", {500, 0}, {100, 100}, window);
    button->interactable = false;
    auto notes = Paint();
    ASSERT_EQ(notes.size(), 3u) << "what is cut off entirely isn't painted";
    EXPECT_EQ(notes[0].color.a, 0.5f);
    EXPECT_EQ(notes[1].color.a, 0.25f);
    EXPECT_EQ(notes[1].color.r, button->blockedTint.r);
    EXPECT_EQ(notes[1].clips, 1u);
    // The button's middle is at 640 + 150 and 360 + 100, so its lower left corner is at 690, 360.
    // The box is noted in full although it reaches beyond the window; the cutting is left to the
    // clip.
    EXPECT_EQ(notes[1].box, (Rect{690, 360, 200, 200}));
    EXPECT_EQ(notes[2].text, "hello");
    window->Get<FadeGroup>()->alpha = 0;
    EXPECT_TRUE(Paint().empty());
}

TEST_F(PaintTest, PicturesFillTheirBoxesInEveryKind) {
    auto sprite = std::make_shared<Sprite>();
    sprite->size = {40, 40};
    sprite->part = {0, 0, 1, 1};
    Ref<Image> image = Put("Image", {}, {100, 60})->Get<Image>();
    image->sprite = sprite;
    // The image covers 590 to 690 by 330 to 390, and the sprite is 40 x 40. Sliced: borders of 10
    // make 3 x 3 pieces, and a corner takes 10 / 40 = 0.25 of the sprite. Tiled: 100 / 40 and 60 /
    // 40 need 3 x 2 tiles, the last one half as wide and half as high. Filled: a quarter of the
    // width.
    struct {
        ImageKind kind;
        size_t pieces;
        Rect last, part;
    } cases[] = {
        {ImageKind::Simple, 1, {590, 330, 100, 60}, {0, 0, 1, 1}},
        {ImageKind::Sliced, 9, {680, 380, 10, 10}, {0.75f, 0.75f, 0.25f, 0.25f}},
        {ImageKind::Tiled, 6, {670, 370, 20, 20}, {0, 0, 0.5f, 0.5f}},
        {ImageKind::Filled, 1, {590, 330, 25, 60}, {0, 0, 0.25f, 1}},
    };
    image->fillAmount = 0.25f;
    for (auto& c : cases) {
        image->kind = c.kind;
        sprite->border = c.kind == ImageKind::Sliced ? Vec4{10, 10, 10, 10} : Vec4{};
        auto notes = Paint();
        ASSERT_EQ(notes.size(), c.pieces) << EnumText(c.kind);
        float area = 0;
        for (auto& n : notes) area += n.box.w * n.box.h;
        // The pieces must add up to the image, 100 * 60 = 6000, or a quarter of it when filled.
        // Gaps or overlaps would show in the sum.
        EXPECT_NEAR(area, c.kind == ImageKind::Filled ? 1500 : 6000, 0.1f);
        EXPECT_EQ(notes.back().box, c.last) << EnumText(c.kind);
        EXPECT_EQ(notes.back().part, c.part) << EnumText(c.kind);
    }
    image->kind = ImageKind::Simple;
    image->keepAspect = true;
    // A square sprite in 100 x 60 shrinks to 60 x 60 and stays centred.
    EXPECT_EQ(Paint()[0].box, (Rect{610, 330, 60, 60}));
    image->SetNativeSize();
    EXPECT_EQ(Paint()[0].box, (Rect{620, 340, 40, 40}));
}

TEST_F(PaintTest, ATextIsLaidOutAgainOnlyWhenItChanges) {
    Ref<Label> label = Text("Text", "one two", root)->Get<Label>();
    const TextLayout* first = &label->Laid();
    label->SetAlpha(0.3f);
    // Compares addresses: a new layout in another place would show that fading had laid the text
    // out again.
    EXPECT_EQ(&label->Laid(), first) << "fading leaves the letters where they are";
    int lines = label->LineCount();
    label->SetText("one\ntwo");
    EXPECT_EQ(lines, 1);
    EXPECT_EQ(label->LineCount(), 2);
    // The same words fit on one line at a width of 200 but need two at 60.
    label->Owner().GetBox()->SetSize({60, 100});
    label->SetText("one two");
    EXPECT_EQ(label->LineCount(), 2);
    EXPECT_GT(label->PreferredSize().x, label->PreferredSize(60).x);
}

TEST_F(PaintTest, EveryValueOfAControlCanBeSetByName) {
    // Fields are looked up by text, so the compiler doesn't notice when one is renamed; this table
    // does.
    struct {
        const char* type;
        Names fields;
    } wanted[] = {
        {"Label", {"text", "size", "align", "color", "takesTouch", "bestFit", "outline"}},
        {"Image", {"sprite", "kind", "fillAmount", "color"}},
        {"Button", {"onClick", "interactable", "target"}},
        {"Toggle", {"isOn", "mark", "group", "onChange"}},
        {"Slider", {"value", "minimum", "maximum", "whole", "fill", "handle", "onChange"}},
        {"Dropdown", {"options", "value", "caption"}},
        {"InputField", {"text", "limit", "hint", "label", "onEnd"}},
        {"ScrollView", {"content", "horizontal", "vertical", "elastic"}},
        {"RecyclingList", {"view", "cell", "spacing"}},
        {"EventTrigger", {"onPress", "onRelease", "onDrag"}},
        {"GridLayout", {"cellSize", "spacing", "columns", "padding"}},
        {"ListLayout", {"vertical", "spacing", "stretch", "fitContent"}},
        {"Canvas", {"order"}},
        {"FadeGroup", {"alpha", "interactable"}},
    };
    for (auto& w : wanted) {
        const Type* type = Type::Find(w.type);
        ASSERT_TRUE(type) << w.type;
        EXPECT_TRUE(type->IsComponent()) << w.type;
        for (auto& field : w.fields) EXPECT_TRUE(type->Field(field)) << w.type << "." << field;
    }
    EXPECT_TRUE(Type::Find("Clip") && Type::Find("RawImage") && Type::Find("ProgressBar") &&
                Type::Find("ToggleGroup"));
}
