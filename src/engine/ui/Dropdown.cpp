/*
 * Shows the chosen option in the caption and, on a click, builds a list of all options to choose
 * from. `list_` holds the cover of the open list and is the sign that it is open. A row closes the
 * list and passes its index to SetValue, which updates the caption and then raises onChange. The
 * list hangs below the root canvas and not below the control, so OnHidden has to close it.
 */
#include "engine/core/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

void Dropdown::OnShown() { ShowValue(); }
void Dropdown::OnHidden() { Close(); }

void Dropdown::ShowValue() {
    if (!caption) return;
    // `value` is a public field and may lie outside the options; the caption is empty then.
    bool has = value >= 0 && value < static_cast<int>(options.size());
    caption->SetText(has ? options[static_cast<size_t>(value)] : "");
}

void Dropdown::SetValue(int v) {
    // Without options the upper end is max(0, -1) = 0, so the value becomes 0.
    v = std::clamp(v, 0, std::max(0, static_cast<int>(options.size()) - 1));
    if (v == value) return;
    value = v;
    ShowValue();
    onChange(value);
}

void Dropdown::SetOptions(std::vector<std::string> list) {
    // The open rows carry indices into the old options.
    Close();
    options = std::move(list);
    int last = std::max(0, static_cast<int>(options.size()) - 1);
    // With value 5 and three new options this chooses 2 and raises onChange.
    if (value > last) SetValue(last);
    // Needed even if the value stays, as its text may be another now.
    ShowValue();
}

void Dropdown::OnClick(const Touch&) {
    if (list_)
        Close();
    else if (CanPress())
        Open();
}

void Dropdown::Close() {
    if (list_) list_->Destroy();
    // Asked again, since the Ref may be empty after Destroy.
    if (list_) list_->SetOn(false);
    list_ = nullptr;
}

/// The list lies on the root canvas above everything else, inside a clear cover that closes it.
void Dropdown::Open() {
    ScreenBox* box = Owner().GetBox();
    Ref<Canvas> canvas = Owner().GetAbove<Canvas>();
    if (!box || !canvas || options.empty()) return;
    Object& root = canvas->Root().Owner();
    constexpr int kAbove = 30000;
    constexpr float kMostRows = 8;

    // Stays off until the whole list is built.
    Ref<Object> cover = Object::MakeOff(Owner().Name() + " list", &root);
    list_ = cover;
    cover->Add<ScreenBox>()->Stretch();
    cover->Add<Canvas>()->order = kAbove;
    // Clear, but a graphic is needed for a finger to reach the trigger.
    cover->Add<Image>()->color = Color{0, 0, 0, 0};
    cover->Add<EventTrigger>()->onClick.Add(this, [this](const Touch&) { Close(); });

    Vec2 row = box->Size();
    Vec2 size{row.x, row.y * std::min(kMostRows, static_cast<float>(options.size()))};
    Rect own = box->LocalRect(), screen = root.GetBox()->LocalRect();
    Vec3 below = root.LocalPoint(Owner().WorldPoint({own.x, own.y, 0}));
    Vec3 above = root.LocalPoint(Owner().WorldPoint({own.x, own.Top(), 0}));
    // The list opens upwards only if it doesn't fit below and does fit above. With rows of 40 and
    // 12 options it is 8 * 40 = 320 high. If the control reaches from -100 to -60 on a screen from
    // -360 to 360, below would end at -420, while above ends at 260, so it goes up.
    bool up = below.y - size.y < screen.y && above.y + size.y <= screen.Top();

    Ref<Object> view = Object::Make("View", cover.Get());
    // The pivot is the upper left corner, so the position below is that of the list's top.
    view->Add<ScreenBox>()->SetPivot({0, 1});
    view->GetBox()->SetSize(size);
    view->SetLocalPosition({below.x, up ? above.y + size.y : below.y, 0});
    view->Add<Clip>();
    auto back = view->Add<Image>();
    back->color = {0.1f, 0.12f, 0.17f, 1};
    if (Ref<Image> own = Owner().Get<Image>(); own && own->sprite) {
        back->sprite = own->sprite;
        back->kind = own->kind;
        back->color = own->color;
    }
    auto scroll = view->Add<ScrollView>();

    Ref<Object> rows = Object::Make("Rows", view.Get());
    Ref<ScreenBox> rowsBox = rows->Add<ScreenBox>();
    rowsBox->SetPivot({0, 1});
    // As high as all rows together: 12 rows of 40 make 480 in a view of 320, which leaves 160 to
    // scroll.
    rowsBox->SetSize({row.x, row.y * static_cast<float>(options.size())});
    rows->SetLocalPosition({0, 0, 0});
    scroll->content = rows;
    for (size_t i = 0; i < options.size(); i++) {
        Ref<Object> entry = Object::Make(options[i], rows.Get());
        entry->Add<ScreenBox>()->SetPivot({0, 1});
        entry->GetBox()->SetSize(row);
        entry->SetLocalPosition({0, -row.y * static_cast<float>(i), 0});
        entry->Add<Image>()->color =
            static_cast<int>(i) == value ? Color{0.5f, 0.65f, 1, 0.3f} : Color{0, 0, 0, 0};
        Ref<Object> text = Object::Make("Text", entry.Get());
        ScreenBox& place = *text->Add<ScreenBox>();
        place.Stretch();
        auto label = text->Add<Label>();
        label->text = options[i];
        label->takesTouch = false;
        if (caption) {
            label->size = caption->size;
            label->color = caption->color;
            label->align = caption->align;
        }
        // A row is as large as the control, so its text can stand just where the caption does.
        ScreenBox* model =
            caption && caption->Owner().Parent() == &Owner() ? caption->Owner().GetBox() : nullptr;
        // Only a caption directly below the control serves as model, because anchors are relative
        // to the parent.
        if (model) {
            place.SetAnchors(model->AnchorMin(), model->AnchorMax());
            place.SetPivot(model->Pivot());
            place.SetSizeDelta(model->SizeDelta());
            place.SetAnchoredPosition(model->AnchoredPosition());
        }
        entry->Add<Button>()->onClick.Add(this, [this, i] {
            // Closed first, so that listeners of onChange find IsOpen() false.
            Close();
            SetValue(static_cast<int>(i));
        });
    }
    // The move below aims to put four rows above the chosen one: value 9 asks for 40 * (9 - 4) =
    // 200, but 12 rows end at 160. For the first rows the way is negative, and the list stays at
    // its top.
    cover->SetOn(true);
    // The chosen row is in sight.
    scroll->Move({0, row.y * (static_cast<float>(value) - kMostRows / 2)});
}

}  // namespace engine

using namespace engine;
FIELDS(Dropdown, Control) {
    FIELD(options);
    FIELD(value);
    FIELD(caption);
    FIELD(onChange);
    OPERATION(SetValue);
}
