/*
 * Lays pictures out three across and three down, each scaled into a captioned cell, and writes
 * every such grid as a numbered PNG. WriteSheets opens an offscreen display, builds a new world
 * with one canvas for each nine pictures, has Put fill the cells, runs one frame and saves what
 * was drawn. One flag gathers the failures: an unreadable picture leaves its cell empty and its
 * sheet is still written, but no further sheet is begun.
 */
#include "looks/Sheets.h"

#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/core/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"

using namespace engine;

namespace {

constexpr int kAcross = 3, kOnASheet = kAcross * kAcross;
constexpr int kWidth = 1920, kHeight = 1080;                // pixels
constexpr Vec2 kCell{1280.0f / kAcross, 720.0f / kAcross};  // units
constexpr float kCaption = 16, kGap = 4;

Ref<Object> Box(Object& sheet, Vec2 middle, Vec2 size) {
    Ref<Object> box = Object::Make("Box", &sheet);
    box->Add<ScreenBox>()->SetSize(size);
    box->SetLocalPosition({middle.x, middle.y, 0});
    return box;
}

bool Put(Object& sheet, int place, const std::string& file) {
    Picture picture;
    if (!ReadPicture(file, picture)) return false;
    const auto sprite = std::make_shared<Sprite>();
    sprite->size = {static_cast<float>(picture.width), static_cast<float>(picture.height)};
    sprite->part = {0, 0, 1, 1};
    // The size is read above because the move empties the picture.
    sprite->texture = Texture::Make(file, std::move(picture));

    // Counted from the sheet's middle, with y upwards: place 5 gives column 5 % 3 - 1 = 1 and row
    // 1 - 5 / 3 = 0, the right end of the middle row.
    const Vec2 middle{static_cast<float>(place % kAcross - 1) * kCell.x,
                      static_cast<float>(1 - place / kAcross) * kCell.y};
    Ref<Image> image =
        Box(sheet, middle - Vec2{0, kCaption / 2}, kCell - Vec2{kGap, kCaption + kGap})->Add<Image>();
    image->sprite = sprite;
    image->keepAspect = true;
    Ref<Label> caption =
        Box(sheet, middle + Vec2{0, (kCell.y - kCaption) / 2}, {kCell.x, kCaption})->Add<Label>();
    caption->text = std::filesystem::path(file).stem().string();
    caption->size = kCaption - kGap;
    return true;
}

}  // namespace

bool WriteSheets(const std::vector<std::string>& pictures, const std::string& stem) {
    bool written = Graphics::Open(Display::Offscreen, kWidth, kHeight, "sheets");
    for (size_t first = 0; written && first < pictures.size(); first += kOnASheet) {
        World::Clear();
        Ref<Object> sheet = Object::Make("Sheet");
        sheet->Add<Canvas>();
        for (size_t i = first; i < std::min(pictures.size(), first + kOnASheet); i++)
            written &= Put(*sheet, static_cast<int>(i - first), pictures[i]);
        World::Frames(1);
        // The second sheet starts at picture 9, and 9 / 9 + 1 names it 2.
        written &= WritePicture(stem + "-" + std::to_string(first / kOnASheet + 1) + ".png",
                                Graphics::TakePicture());
    }
    Graphics::Close();
    return written;
}
