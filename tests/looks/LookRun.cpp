#include "looks/LookRun.h"

#include <cstdlib>
#include <regex>

#include "engine/render/Graphics.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenFaults.h"
#include "looks/Sheets.h"

namespace {

constexpr int kHeight = 720, kWidths[] = {1280, 960, 1680};

int DrawnWidth() {
    const char* width = std::getenv("LOOK_WIDTH");
    return width ? std::atoi(width) : kWidths[0];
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
}

void LookRun::TearDown() {
    EXPECT_EQ(Wrong(), "");
    std::cout << set << ": " << pictures_.size() << " pictures in " << Folder(set) << "\n";
    if (!std::getenv("LOOK")) {
        EXPECT_TRUE(WriteSheets(pictures_, Folder("sheets") + "/" + set));
    }
    BattleTest::TearDown();
}

bool LookRun::IsWanted(const std::string& name) {
    const char* wanted = std::getenv("LOOK");
    return !wanted || std::regex_search(name, std::regex(wanted));
}

void LookRun::Look(const std::string& name) {
    Folder(set);
    pictures_.push_back(Shot("looks/" + set + "/" + name));
    for (int width : kWidths) {
        if (width == DrawnWidth()) continue;
        Graphics::Resize(width, kHeight);
        Frames(2);
        for (auto& fault : FindScreenFaults())
            ADD_FAILURE() << name << " at " << width << " x 720: " << fault;
    }
    Graphics::Resize(DrawnWidth(), kHeight);
    Frames(2);
    EXPECT_EQ(Wrong(), "") << name;
    ClearLog();
}
