#include "chat/ui/MDezadUzov.h"

#include "engine/ui/Painter.h"
#include "engine/ui/ScreenBox.h"

FIELDS(MDezadUzov, Label) { FIELD(emoticonsOnly); }

namespace {

constexpr const char* kAtlas = "emoji-atlas";
constexpr const char* kNoTag = "<\u200B";  // a blank without width keeps a tag from being one
constexpr float kPictureScale = 1.25f;
constexpr float kInset = 1 / 64.0f;  // of a picture's side, so that its neighbours don't bleed in

/// The letters and digits between `open` and `close` at the start of the text; empty when it starts
/// otherwise.
std::string_view Enclosed(std::string_view text, std::string_view open, char close) {
    if (!text.starts_with(open)) return {};
    text.remove_prefix(open.size());
    size_t end = 0;
    while (end < text.size() && std::isalnum(static_cast<unsigned char>(text[end]))) end++;
    // "<t=1,cool>" gives "cool". A missing closing mark gives nothing, and so does "[]", which
    // callers treat as no code.
    return end < text.size() && text[end] == close ? text.substr(0, end) : std::string_view();
}

SpritePtr CutOut(const Sprite& atlas, const EmojiInfo& info) {
    auto picture = std::make_shared<Sprite>(atlas);
    // A size of 0.25 has an inset of 0.25 / 64 = 0.0039 and leaves a side of 0.2422.
    const float inset = info.size * kInset, side = info.size - 2 * inset;
    const Rect& all = atlas.part;
    picture->part = {all.x + (info.x + inset) * all.w, all.y + (info.y + inset) * all.h, side * all.w,
                     side * all.h};
    return picture;
}

}  // namespace

std::map<std::string, EmojiInfo> MDezadUzov::ReadIndex(const std::string& table) {
    std::map<std::string, EmojiInfo> index;
    const List<std::string> lines = Split(table, '\n');
    for (int i = 1; i < lines.Count(); i++) {
        const List<std::string> columns = Split(lines[i], '\t');
        EmojiInfo info;
        // A short or unreadable line is skipped. The size is trimmed because it ends the line. Of
        // two lines with one code, the first stays.
        if (columns.Count() >= 6 && ParseFloat(columns[3], info.x) && ParseFloat(columns[4], info.y) &&
            ParseFloat(Trim(columns[5]), info.size))
            index.emplace(columns[1], info);
    }
    return index;
}

SpritePtr MDezadUzov::PictureOf(std::string_view code) {
    if (!EmojiIndex) {
        // Filled before loading, so a missing atlas or table leaves an empty index and is not
        // looked for at each code.
        EmojiIndex.emplace();
        const auto table = Assets::GetText("texts/emoji.txt");
        if (SpritePtr atlas = Assets::GetSprite(kAtlas); atlas && table)
            for (auto& [listed, info] : ReadIndex(*table)) (*EmojiIndex)[listed] = CutOut(*atlas, info);
    }
    // The keys have brackets, so both spellings of a code find the same entry.
    const auto found = EmojiIndex->find("[" + std::string(code) + "]");
    return found == EmojiIndex->end() ? nullptr : found->second;
}

void MDezadUzov::SetText(std::string written) {
    pictures_.clear();
    read_.clear();
    const std::string standIn =
        "<size=" + NumberText(size * kPictureScale) + "><sprite=" + kAtlas + "></size>";
    for (std::string_view rest = written; markup && !rest.empty();) {
        const bool tag = rest[0] == '<';
        const std::string_view open = tag ? "<t=1," : "[";
        const std::string_view code = Enclosed(rest, open, tag ? '>' : ']');
        if (SpritePtr picture = code.empty() ? nullptr : PictureOf(code)) {
            pictures_.push_back(picture);
            read_ += standIn;
            const size_t len = open.size() + code.size() + 1;  // with its brackets
            rest.remove_prefix(len);
        } else {
            // An unknown code loses only its first byte to this step; the scan then goes on right
            // behind it, so the rest is copied unchanged.
            read_ += tag && emoticonsOnly ? std::string_view(kNoTag) : rest.substr(0, 1);
            rest.remove_prefix(1);
        }
    }
    if (!markup) read_ = std::move(written);
    text = read_;
}

void MDezadUzov::TakeNewText() {
    if (text != read_) SetText(text);
}

void MDezadUzov::Paint(Painter& painter) {
    TakeNewText();
    if (pictures_.empty()) return Label::Paint(painter);
    TextLayout layout = Laid(painter.pixelsPerUnit);
    int next = 0;
    // Sprites of another name are left alone and use up no picture.
    for (TextLayout::Glyph& glyph : layout.glyphs)
        if (glyph.picture && glyph.picture->name == kAtlas && pictures_.HasIndex(next))
            glyph.picture = pictures_[next++];
    const Rect box = Owner().GetBox()->LocalRect();
    painter.Glyphs(layout, {box.x, box.Top()}, tint.WithAlpha(Tinted().a), this);
}
