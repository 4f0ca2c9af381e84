/*
 * Checks how screen boxes get their place and size, from anchors, from the canvas and from
 * layouts. The expected numbers follow from local space with its origin at the parent's pivot, the
 * middle unless changed, and y growing upwards. Changes to boxes show at once in their children,
 * while the canvas and the layouts are brought up to date by a frame or, for a layout, by an
 * explicit call.
 */
#include "ui_screen.h"

using BoxTest = ScreenTest;

static Vec2 At(const Ref<Object>& o) { return {o->LocalPosition().x, o->LocalPosition().y}; }

TEST_F(BoxTest, PositionAndBoxAlwaysAgree) {
    Ref<Object> window = Put("Window", {}, {400, 300});
    Ref<Object> close = Put("Close", {}, {40, 40}, window);
    ScreenBox& box = *close->GetBox();
    box.SetAnchors({1, 1}, {1, 1});
    box.SetAnchoredPosition({-10, -20});
    // The upper right corner of a 400 by 300 window lies at (200, 150); the offset (-10, -20)
    // leads to (190, 130).
    EXPECT_EQ(At(close), (Vec2{190, 130}));
    close->SetLocalPosition({150, 100, 0});
    // Moving the object rewrites the offset and leaves the anchors alone: (150, 100) less the
    // corner (200, 150).
    EXPECT_EQ(box.AnchoredPosition(), (Vec2{-50, -50}));
    window->GetBox()->SetSize({600, 500});
    EXPECT_EQ(At(close), (Vec2{250, 200})) << "it hangs on the corner";
    window->GetBox()->SetPivot({0, 0});
    // With the pivot at the lower left, the corner is at (600, 500), and the offset is still (-50,
    // -50).
    EXPECT_EQ(At(close), (Vec2{550, 450})) << "the corner lies elsewhere in local space now";
}

TEST_F(BoxTest, StretchedBoxesFollowAllTheWayDownAndTellIt) {
    Ref<Object> panel = Put("Panel", {}, {400, 300}), page = Put("Page", {}, {10, 10}, panel),
                row = Put("Row", {}, {10, 10}, page);
    page->GetBox()->Stretch();
    row->GetBox()->SetAnchors({0, 1}, {1, 1});
    row->GetBox()->SetSizeDelta({-20, 60});
    row->GetBox()->SetAnchoredPosition({0, -30});
    // Across, the anchors lie apart, so the delta adds to the parent's width: 400 - 20. Upwards
    // they coincide, and the delta is the height itself.
    EXPECT_EQ(row->GetBox()->Size(), (Vec2{380, 60}));
    int told = 0;
    row->GetBox()->onResize.Add([&] { told++; });
    panel->GetBox()->SetSize({500, 200});
    EXPECT_EQ(row->GetBox()->Size(), (Vec2{480, 60}));
    // The page is now 200 high, its top edge at 100, and the row hangs 30 below that.
    EXPECT_EQ(At(row), (Vec2{0, 70}));
    EXPECT_EQ(told, 1);
    panel->GetBox()->SetSize({500, 400});
    EXPECT_EQ(told, 1) << "only higher: the row keeps its size";
    EXPECT_EQ(At(row), (Vec2{0, 170}));
}

TEST_F(BoxTest, CopiesOfSleepingTemplatesFitTheirNewParent) {
    Ref<Object> panel = Object::MakeOff("Panel");
    panel->Add<ScreenBox>()->Stretch();
    Ref<Object> corner = Put("Corner", {}, {40, 40}, panel);
    corner->GetBox()->SetAnchors({0, 0}, {0, 0});
    corner->GetBox()->SetAnchoredPosition({20, 20});
    Ref<Object> copy = panel->Copy(root.Get());
    copy->SetOn(true);
    EXPECT_EQ(copy->GetBox()->Size(), (Vec2{1280, 720}));
    // The lower left corner of the canvas is (-640, -360), plus the offset of 20 each way.
    EXPECT_EQ(At(copy->Find("Corner")), (Vec2{-620, -340}));
    // Copying a copy that is already laid out must not add the offset a second time.
    Ref<Object> again = copy->Copy(root.Get());
    EXPECT_EQ(At(again->Find("Corner")), (Vec2{-620, -340}));
}

TEST_F(BoxTest, TheCanvasTakesTheScreensSize) {
    struct {
        int width, height;
        Vec2 size;
    } cases[] = {
        {1280, 720, {1280, 720}}, {2560, 1440, {1280, 720}}, {1280, 960, {1280, 960}},
        {1680, 720, {1680, 720}}, {960, 1080, {1280, 1440}},
    };
    for (auto& c : cases) {
        Graphics::Resize(c.width, c.height);
        World::Frame(0.01f);
        EXPECT_NEAR(root->GetBox()->Size().x, c.size.x, 0.01f) << c.width << " x " << c.height;
        EXPECT_NEAR(root->GetBox()->Size().y, c.size.y, 0.01f) << c.width << " x " << c.height;
        // Half the size, counted from the middle, is the upper right corner, which must land on
        // the screen's last point at any scale.
        Vec2 corner = ScreenPointOf(*Put("Corner", root->GetBox()->Size() / 2, {2, 2}));
        EXPECT_NEAR(corner.x, static_cast<float>(c.width), 0.01f);
        EXPECT_NEAR(corner.y, static_cast<float>(c.height), 0.01f);
    }
}

TEST_F(BoxTest, GridsAndListsPlaceWhatIsShown) {
    Ref<Object> bag = Put("Bag", {}, {330, 400});
    auto grid = bag->Add<GridLayout>();
    grid->spacing = {10, 20};
    std::vector<Ref<Object>> cells;
    for (int i = 0; i < 5; i++) cells.push_back(Put("Cell" + std::to_string(i), {}, {1, 1}, bag));
    World::Frame(0.01f);
    // Half the bag less half a cell: -165 + 50 and 200 - 50. Three cells with two gaps take 320 of
    // the 330; a fourth would need 430.
    EXPECT_EQ(At(cells[0]), (Vec2{-115, 150}));
    EXPECT_EQ(At(cells[4]), (Vec2{-5, 30})) << "three fit in a row";
    EXPECT_EQ(cells[4]->GetBox()->Size(), (Vec2{100, 100}));
    cells[0]->SetOn(false);
    grid->fitContent = true;
    World::Frame(0.01f);
    // Four cells still make two rows, 100 + 20 + 100 high, so the top is at 110 and the first
    // centre at 60. The hidden cell leaves no gap.
    EXPECT_EQ(At(cells[1]), (Vec2{-115, 60}));
    EXPECT_EQ(bag->GetBox()->Size(), (Vec2{330, 220}));

    // What a tween moves stays where it is until something else changes.
    cells[1]->SetLocalPosition({7, 7, 0});
    World::Frame(0.01f);
    EXPECT_EQ(At(cells[1]), (Vec2{7, 7}));
    cells[0]->SetOn(true);
    World::Frame(0.01f);
    // Showing a cell arranges the grid anew, which overrides the moved position: this cell is
    // second again, 110 to the right of the first.
    EXPECT_EQ(At(cells[1]), (Vec2{-5, 60}));
}

TEST_F(BoxTest, NestedColumnsTakeTheHeightOfTheirTexts) {
    Ref<Object> page = Put("Page", {}, {300, 10}), block = Put("Block", {}, {1, 1}, page);
    for (auto& o : {page, block}) {
        auto column = o->Add<ListLayout>();
        column->fitContent = column->stretch = true;
        column->spacing = 5;
    }
    Ref<Object> title = Put("Title", {}, {50, 30}, page), text = Text("Text", "one", block);
    text->Get<Label>()->fitHeight = true;
    Layout::ArrangeNow(*page);
    float line = text->GetBox()->Size().y;
    EXPECT_GT(line, 10);
    EXPECT_EQ(text->GetBox()->Size().x, 300);
    // The block holds only the text, so its height is one line; the gap of 5 and the title's 30
    // make up the 35.
    EXPECT_EQ(page->GetBox()->Size().y, line + 35);
    // The block was put in before the title, so the title stands at the bottom, its centre half of
    // 30 above the edge.
    EXPECT_EQ(At(title).y, page->GetBox()->LocalRect().y + 15);
    text->Get<Label>()->SetText("one\ntwo\nthree");
    World::Frame(0.01f);
    EXPECT_NEAR(page->GetBox()->Size().y, 3 * line + 35, 3);
}
