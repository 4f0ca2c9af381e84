/*
 * Lays a label's text out, keeps the result and hands it to the painter. Lay makes the layouts and
 * reuses the last one while a copy of its inputs still matches. Paint and LineCount reach the
 * layout for the box through Laid, and Fit reaches a second one through PreferredSize, so that
 * measuring doesn't push out what is drawn. The words come from Drawn, which asks the catalogue
 * again once text or topic differ from the last question.
 */
#include "engine/ui/Label.h"

#include "engine/core/Object.h"
#include "engine/ui/Catalogue.h"
#include "engine/ui/Painter.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

ENUM(TextAlign, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);

struct Label::Kept {
    std::string text, topic;
    bool typed;
    TextStyle style;
    Vec2 box;
    float pixelsPerUnit;
    TextLayout layout;
};

// Both are defined here because Kept is complete here, which unique_ptr needs to delete it.
Label::Label() = default;
Label::~Label() = default;

// A field added to TextStyle has to be compared here too, or a change of it would go on showing
// the old layout.
static bool Same(const TextStyle& a, const TextStyle& b) {
    return a.size == b.size && a.minSize == b.minSize && a.lineSpacing == b.lineSpacing &&
           a.align == b.align && a.wrap == b.wrap && a.markup == b.markup && a.bestFit == b.bestFit &&
           a.bold == b.bold && a.color == b.color;
}

/// A topic was asked as "topic|text".
static bool IsAnswered(const std::string& asked, const std::string& topic, const std::string& text) {
    if (topic.empty()) return asked == text;
    // "menu|Play" is known by its length, 4 + 1 + 4 = 9, and its two ends, so a repeated call
    // joins no strings.
    return asked.size() == topic.size() + 1 + text.size() && asked.starts_with(topic) &&
           asked.ends_with(text);
}

const std::string& Label::Drawn() const {
    if (typed) return text;
    if (!IsAnswered(asked_, topic, text)) {
        asked_ = topic.empty() ? text : topic + "|" + text;
        answer_ = Catalogue::Say(text, topic);
    }
    return answer_;
}

const TextLayout& Label::Lay(std::unique_ptr<Kept>& kept, Vec2 box, bool measure, float pixelsPerUnit) const {
    // Alpha is left to the painter, so that fading lays no text out again.
    TextStyle style{size, minSize, lineSpacing, align, wrap, markup, bestFit, bold, color.WithAlpha(1)};
    // Measuring leaves out best fit and the wrap field: it wraps when a width is given and
    // otherwise lets lines run on.
    if (measure) style.bestFit = false, style.wrap = box.x > 0;
    if (!kept || kept->text != text || kept->topic != topic || kept->typed != typed ||
        !Same(kept->style, style) || !(kept->box == box) || kept->pixelsPerUnit != pixelsPerUnit)
        kept.reset(new Kept{text, topic, typed, style, box, pixelsPerUnit,
                            TextLayout::Lay(Drawn(), style, box, pixelsPerUnit)});
    return kept->layout;
}

const TextLayout& Label::Laid(float pixelsPerUnit) const {
    return Lay(kept_, Owner().GetBox() ? Owner().GetBox()->Size() : Vec2{}, false, pixelsPerUnit);
}

Vec2 Label::PreferredSize(float width) const { return Lay(measured_, {width, 0}, true, 1).size; }

int Label::LineCount() const { return static_cast<int>(Laid().lines.size()); }

void Label::Fit() {
    ScreenBox* box = Owner().GetBox();
    if (!box || !(fitWidth || fitHeight)) return;
    Vec2 size = box->Size();
    // Whole units, and a little more than the text: a box that is too small by a rounding would wrap.
    Vec2 wanted = PreferredSize(fitWidth ? 0 : size.x);
    // A text 120 wide gets a box of 121, one of 119.5 a box of 120.
    if (fitWidth) size.x = std::ceil(wanted.x + 0.01f);
    if (fitHeight) size.y = std::ceil(wanted.y);
    if (!(size == box->Size())) box->SetSize(size);
}

void Label::Paint(Painter& painter) {
    Color c = Tinted();
    if (text.empty() || c.a <= 0) return;
    Rect box = Owner().GetBox()->LocalRect();
    // The layout holds the label's own colour at alpha 1, so the tint and the alpha from Tinted go
    // along here.
    painter.Glyphs(Laid(painter.pixelsPerUnit), {box.x, box.Top()}, {tint.r, tint.g, tint.b, c.a}, this);
}

}  // namespace engine

using namespace engine;
FIELDS(Label, Graphic) {
    FIELD(text);
    FIELD(typed);
    FIELD(topic);
    FIELD(size);
    FIELD(align);
    FIELD(wrap);
    FIELD(markup);
    FIELD(bestFit);
    FIELD(minSize);
    FIELD(lineSpacing);
    FIELD(bold);
    FIELD(outline);
    FIELD(shadow);
    FIELD(fitWidth);
    FIELD(fitHeight);
    OPERATION(SetText);
}
