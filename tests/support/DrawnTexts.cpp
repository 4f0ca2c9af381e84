/*
 * Collects what visible labels draw and judges it. Watch hooks ReadScreens to the end of the
 * frame; it hands each visible label to Read, for the wording, and to CheckPrice, for the colour.
 * Both write into one set of notes that lasts as long as the process, so a text is judged once and
 * its blemish stays listed through later tests.
 */
#include "support/DrawnTexts.h"

#include <cstdlib>
#include <fstream>
#include <regex>
#include <set>
#include <unordered_set>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screens.h"
#include "items/ui/Cost.h"
#include "shell/ui/PanelBase.h"

namespace {

constexpr int kFramesBetween = 6;

struct Notes {
    std::unordered_set<std::string> seen;  ///< as they stand
    std::set<std::string> read;            ///< with all numbers alike
    std::vector<std::string> blemishes;
};
Notes& All() {
    static Notes notes;
    return notes;
}

// Without a panel above the label, the topmost object gives the name.
std::string PanelOf(const Label& label) {
    if (Ref<PanelBase> panel = label.Owner().GetAbove<PanelBase>()) return panel->Owner().Name();
    Ref<Object> top = &label.Owner();
    while (top->Parent()) top = top->Parent();
    return top->Name();
}

void Read(const Label& label) {
    const std::string& text = label.Drawn();
    // The exact text is looked up first, which spares the regex for labels that haven't changed.
    // Then "Wave 12" and "Wave 7" both become "Wave 0", and only the first goes on.
    if (!All().seen.insert(text).second) return;
    if (!All().read.insert(std::regex_replace(text, std::regex("[0-9]+"), "0")).second) return;
    const std::string panel = PanelOf(label);
    if (const std::string wrong = label.typed ? "" : BlemishOf(text); !wrong.empty())
        All().blemishes.push_back(panel + " reads \"" + text + "\": " + wrong);
    if (const char* file = std::getenv("TEXTS")) {
        const std::string given = text == label.Text() ? "" : label.Text();
        // Line breaks are written as a backslash and an n, to keep one text on one line.
        std::ofstream(file, std::ios::app)
            << panel + "\t" + Replace(text, "\n", "\\n") + "\t" + Replace(given, "\n", "\\n") + "\n";
    }
}

/// A price that can't be paid is red, and stands on a dark plate, never on a button's own colour.
void CheckPrice(const std::vector<ScreenList::Item*>& items, size_t at) {
    // The cast is unchecked: the caller must pass the index of a label.
    const auto& label = static_cast<const Label&>(*items[at]->graphic);
    if (!(label.color == Cost::kShort)) return;
    const Rect& box = items[at]->pixels;
    const Vec2 middle{box.x + box.w / 2, box.y + box.h / 2};
    // Walks from the item just before the label down to the first: from 3 it looks at 2, 1 and 0.
    // The nearest visible image under the label's middle decides, whether it is a button or not.
    while (at-- > 0) {
        auto image = dynamic_cast<const Image*>(items[at]->graphic);
        if (!image || !image->Shown() || image->color.a <= 0 || !items[at]->pixels.Contains(middle)) continue;
        if (image->Shown()->name.starts_with("button-") && All().seen.insert("red " + label.Drawn()).second)
            All().blemishes.push_back(PanelOf(label) + " shows \"" + label.Drawn() + "\" in red on " +
                                      image->Shown()->name);
        return;
    }
}

void ReadScreens() {
    if (Time::Frame() % kFramesBetween != 0) return;
    const std::vector<ScreenList::Item*>& items = ScreenList::Gather().items;
    for (size_t i = 0; i < items.size(); i++)
        if (auto label = dynamic_cast<const Label*>(items[i]->graphic);
            label && items[i]->fade > 0 && label->color.a > 0 && !label->Text().empty()) {
            Read(*label);
            CheckPrice(items, i);
        }
}

}  // namespace

void DrawnTexts::Watch() {
    // A static's initializer runs once, so repeated calls still register a single callback.
    static const bool watching = (World::OnPhase(World::Phase::End, -1, ReadScreens), true);
    static_cast<void>(watching);
}

std::vector<std::string> DrawnTexts::Blemishes() { return All().blemishes; }

std::string BlemishOf(const std::string& text) {
    // A tag becomes a blank, so a number and a word parted only by markup don't count as glued.
    const std::string seen = std::regex_replace(text, std::regex("<[^<>]*>"), " ");
    for (size_t at = 0; at < seen.size();)
        if (const uint32_t character = NextCodePoint(seen, at); character >= 0x2E80 && character < 0xFF00)
            return "it is not in English";
    // x5, 5x, 3d 4h 5m 6s, 10K, 1st, 3v3
    static const std::regex word("[A-Za-z0-9]*[0-9][A-Za-z0-9]*"),
        good("x?[0-9]+([dhmsKMx]|st|nd|rd|th|v[0-9]+)?");
    // "Lv5" is reported, "x5" and "10K" pass. "3d4h" is reported too, since one number may carry
    // one suffix. The first bad word ends the search.
    for (std::sregex_iterator i(seen.begin(), seen.end(), word), end; i != end; ++i)
        if (!std::regex_match(i->str(), good)) return "\"" + i->str() + "\" wants a blank";
    return "";
}
