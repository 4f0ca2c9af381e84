/*
 * Draws screens offscreen and turns what looks bad into test failures. SetUp fixes the size and
 * starts the watch over drawn texts; each Look adds one picture and then tries the other widths;
 * TearDown reports the texts and lays the pictures out on sheets. A test must fill `set` before
 * its first Look, because the folder of the pictures is built from it.
 */
#include "looks/LookRun.h"

#include <cstdlib>
#include <regex>

#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Painter.h"
#include "engine/ui/ScreenDriver.h"
#include "engine/ui/ScreenFaults.h"
#include "engine/ui/Screens.h"
#include "looks/Sheets.h"
#include "support/DrawnTexts.h"

namespace {

// The first width is the default; the others are only checked for faults.
constexpr int kHeight = 720, kWidths[] = {1280, 960, 1680};

int DrawnWidth() {
    const char* width = std::getenv("LOOK_WIDTH");
    return width ? std::atoi(width) : kWidths[0];
}

/// What fits, and still looks unfinished.
std::vector<std::string> FindBlemishes() {
    // A label set at 20 that shrinks to 15 is reported, one set at 18 that shrinks to 16 is not.
    constexpr float kSmallestText = 18, kSmallestShrunk = 16;  // units; a long name may shrink to fit
    std::vector<std::string> found;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        const Graphic* graphic = item->graphic;
        if (item->fade <= 0 || graphic->color.a <= 0) continue;
        const auto tell = [&](const std::string& what) {
            found.push_back(ScreenDriver::PathOf(graphic->Owner()) + what);
        };
        // An image without a sprite is fine when tinted, as a plain area of colour; pure white
        // means that nobody gave it anything.
        if (auto image = dynamic_cast<const Image*>(graphic);
            image && !image->sprite && image->color == Color::White && image->Owner().Name() != "Caret")
            tell(" is a white box");
        const auto label = dynamic_cast<const Label*>(graphic);
        if (!label || label->text.empty()) continue;
        // Finds a placeholder such as {0} that was never filled in, and an icon mark at the start
        // that was drawn as text.
        if (std::regex_search(label->Drawn(), std::regex(R"(\{\d\}|^icon:)")))
            tell(" reads " + label->Drawn());
        if (label->size < kSmallestText || label->Laid().fontSize < kSmallestShrunk)
            tell(" is only " + NumberText(label->Laid().fontSize) + " high: " + label->text);
    }
    return found;
}

std::string Folder(const std::string& name) {
    const std::string folder = BuildFolder() + "/shots/looks/" + name;
    Files::MakeFolder(folder);
    return folder;
}

}  // namespace

void LookRun::SetUp() {
    BattleTest::SetUp();
    Graphics::Resize(DrawnWidth(), kHeight);
    DrawnTexts::Watch();
}

void LookRun::TearDown() {
    for (auto& blemish : DrawnTexts::Blemishes()) ADD_FAILURE() << blemish;
    EXPECT_EQ(Wrong(), "");
    std::cout << set << ": " << pictures_.size() << " pictures in " << Folder(set) << "\n";
    // With LOOK set, the run has only some of the pictures, and sheets made of them would replace
    // the full ones.
    if (!std::getenv("LOOK")) {
        EXPECT_TRUE(WriteSheets(pictures_, Folder("sheets") + "/" + set));
    }
    BattleTest::TearDown();
}

bool LookRun::IsWanted(const std::string& name) {
    const char* wanted = std::getenv("LOOK");
    // The expression may match anywhere in the name, so "Backpack" also lets through "Backpack-"
    // and whatever follows.
    return !wanted || std::regex_search(name, std::regex(wanted));
}

void LookRun::Look(const std::string& name) {
    Folder(set);
    // What is scaled is drawn sharp from its second frame on.
    Graphics::Open(Display::Offscreen, Graphics::Width(), Graphics::Height(), "test");
    Frames();
    pictures_.push_back(Shot("looks/" + set + "/" + name));
    for (auto& blemish : FindBlemishes()) ADD_FAILURE() << name << ": " << blemish;
    for (int width : kWidths) {
        if (width == DrawnWidth()) continue;
        Graphics::Resize(width, kHeight);
        Frames(2);
        for (auto& fault : FindScreenFaults())
            ADD_FAILURE() << name << " at " << width << " x 720: " << fault;
    }
    // The next picture has to start from the chosen width again.
    Graphics::Resize(DrawnWidth(), kHeight);
    Frames(2);
    EXPECT_EQ(Wrong(), "") << name;
    ClearLog();
}
