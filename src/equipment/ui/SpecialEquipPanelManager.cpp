/*
 * Runs the panel where a hero puts on, takes off, sells and improves zecters. The mode decides
 * what a press on a backpack cell means: choosing while browsing, ticking in a sale, picking
 * material in an improvement. Button handlers change the store, ZecterDataManager, or the mode,
 * and then mostly call Browse or Draw, which rebuild the view from the store's lists. SetMode
 * empties the ticks and picks, so whatever needs them must run before it. Draw must see the new
 * mode and selection, so both are set first.
 */
#include "equipment/ui/SpecialEquipPanelManager.h"

#include "data/DataManager.h"
#include "equipment/GearRules.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/ui/GearViews.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/SkillData.h"
#include "items/ui/CellGrid.h"
#include "items/ui/SaleButton.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"

FIELDS(SpecialEquipPanelManager, BasePanel<SpecialEquipPanelManager>) {
    FIELD(Wearer);
    FIELD(SEquipment);
    FIELD(Name);
    FIELD(Attribute);
    FIELD(NoZecter);
    FIELD(SEquipmentBackpack);
    FIELD(ZecName);
    FIELD(Describe);
    FIELD(InfoShow);
    FIELD(ImproveFace);
    FIELD(SelectSellFace);
    FIELD(BtnSelecteSell);
    FIELD(BtnWear);
    FIELD(Worn);
    FIELD(NoSpare);
    FIELD(BtnSureSell);
    FIELD(BtnAutoSelect);
    FIELD(BtnCancelAutoSelect);
    FIELD(HideSure);
    FIELD(HideAutoSleect);
    FIELD(NotMaxLevel);
    FIELD(MaxLevel);
    FIELD(ConsumableSEBox);
    FIELD(ExpValue);
    FIELD(ExpSlider);
    OPERATION(BtnOfEquipSE);
    OPERATION(BtnOfTakeOffSE);
    OPERATION(BtnOfSelectSell);
    OPERATION(BtnOfSureSell);
    OPERATION(BtnOfCancelSell);
    OPERATION(BtnOfImproveCurrent);
    OPERATION(BtnOfImproveBackpack);
    OPERATION(BtnOfAutoSelect);
    OPERATION(BtnOfCancelAutoSelect);
    OPERATION(BtnOfSureImprove);
    OPERATION(BtnOfCancelImprove);
    OPERATION(CreatSE);
}

namespace {

using Zecter = SpecialEquipPanelManager::Zecter;
// Attribute counts from 0 and qualities from 1, hence the 1 taken off. The entry at this index
// holds a skill's id as its Value, where the others hold a percentage.
constexpr int kSkillEntry = ZecterDataManager::kSkillQuality - 1;

bool IsFull(const Zecter& zecter) { return zecter->Quality >= ZecterDataManager::kTopQuality; }
bool HasMaterial() { return !UIGameManager::IsListEmpty(ZecterDataManager::Instance()->ZecterExpList); }

std::string Tinted(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
}

// Doesn't check the index: the callers pass one that lies within Attribute.
std::string StatLine(const Zecter& zecter, int entry) {
    return zecter->Attribute[entry]->Attribute + ":" + NumberText(zecter->Attribute[entry]->Value) + "%";
}

// The entry's Value is looked up as an id in the skill table, and an id without a row gives an
// empty text. The caller makes sure that the entry exists.
std::string SkillLine(const Zecter& zecter, bool described) {
    const auto& entry = zecter->Attribute[kSkillEntry];
    auto skill = DataManager::Instance()->Skills.Get(ToInt(entry->Value));
    if (!skill) return "";
    return Tinted("red", entry->Attribute + ":" + skill->Name) +
           (described ? "(" + skill->Describe + ")" : "");
}

/// The skill changes places with the last entry.
std::string InfoLine(const Zecter& zecter, int row) {
    // Were kSkillEntry 3 and the entries 6, rows 0 to 5 would show entries 0, 1, 2, 5, 4 and then
    // the skill. When the skill itself is the last entry, it keeps its row. A zecter with too few
    // entries for a skill shows plain stats, and the rows beyond its last entry stay empty.
    const int last = zecter->Attribute.Count() - 1;
    if (row > last) return "";
    if (row == last && row >= kSkillEntry) return SkillLine(zecter, false);
    return StatLine(zecter, row == kSkillEntry ? last : row);
}

/// Two stats to a line, and then the skill.
std::string DetailText(const Zecter& zecter) {
    std::string text;
    // Counts the stats written, not the entries passed, so that leaving out the skill doesn't
    // upset the pairs. Three stats a, b and c give "a", two tabs, "b", a new line, "c".
    int stats = 0;
    for (int entry = 0; entry < zecter->Attribute.Count(); entry++) {
        if (entry == kSkillEntry) continue;
        if (stats > 0) text += stats % 2 ? "\t\t" : "\n";
        // The increment comes after the comparison: the first stat alone gets the blue, and the
        // next round sees 1 and puts tabs before its own.
        text += Tinted(stats++ == 0 ? "#00F4FF" : "green", StatLine(zecter, entry));
    }
    return zecter->Attribute.HasIndex(kSkillEntry) ? text + "\n" + SkillLine(zecter, true) : text;
}

}  // namespace

void SpecialEquipPanelManager::_Awake() {
    // The grid calls the first function to fill a cell and the second when a zecter is pressed.
    // Both read the mode at that moment, so one binding serves all three modes.
    SEquipmentBackpack->Bind<ZectersData>(
        [this](Ref<Object> cell, const Zecter& zecter) { SetBackpackData(cell, zecter); },
        [this](const Zecter& zecter) { Select(zecter); });
}

void SpecialEquipPanelManager::_OnEnable() {
    // Taken anew at each opening, as another hero may be shown by then. Browse needs it at once,
    // for the best spare one and for the info box.
    role = GearViews::HeroOrDefault(ShownHero::onPanel);
    Browse();
}

/// Each mode starts with nothing ticked or picked.
void SpecialEquipPanelManager::SetMode(Mode next) {
    // Doesn't draw. The callers that stay on the panel set `selected` first and draw afterwards.
    mode = next;
    ZecterDataManager::Instance()->CancelSell();
    ZecterDataManager::Instance()->ClearMaterial();
    SEquipmentBackpack->ToTop();
}

void SpecialEquipPanelManager::Browse() {
    SetMode(Mode::Browsing);
    // Cleared before Draw, which would otherwise leave this zecter out of the grid.
    CurrentZecter = nullptr;
    // The dot that leads here promises a better one: it is chosen already.
    selected = ZecterDataManager::Instance()->BestSpare(role);
    // Decided before Draw, which falls back to the first zecter of the list when none is chosen.
    // That fallback is no reason for the button to lead.
    IdleLook::Lead(BtnWear, selected != nullptr);
    Draw();
    // Has to follow Draw, which fills `listed` and hands it to the grid.
    if (selected) SEquipmentBackpack->Reveal(listed.IndexOf(selected));
}

// ---- showing ----------------------------------------------------------------------------------

void SpecialEquipPanelManager::Draw() {
    // The panel's own list, so the removal below touches the grid and not the store. At top
    // quality the improved zecter is no longer held back and may show up among the spare ones.
    listed = ZecterDataManager::Instance()->ZecterList;
    if (CurrentZecter && !IsFull(CurrentZecter)) listed.Remove(CurrentZecter);
    // A zecter that was sold, put on or used up has left the list, and the choice goes with it.
    // Only browsing then falls back to the first one: in the other modes a choice comes with a
    // tick or a pick, which nobody has made yet.
    if (!listed.Contains(selected)) selected = nullptr;
    if (!selected && mode == Mode::Browsing && !listed.empty()) selected = listed.front();

    Wearer->Show(role);
    UpdateZecterInfo(isImprove() ? CurrentZecter : role->Zecter);
    SEquipmentBackpack->Show(listed);
    NoSpare->SetOn(listed.empty());
    // Emptied first, because the helper below runs only when there is a zecter to name.
    ZecName->SetText("");
    if (selected) UIGameManager::SetZecNameColor(selected, ZecName);
    Describe->SetText(selected ? DetailText(selected) : "");

    InfoShow->SetOn(!isImprove());
    ImproveFace->SetOn(isImprove());
    SelectSellFace->SetOn(mode == Mode::Selling);
    BtnSelecteSell->SetOn(mode != Mode::Selling);
    // The price is worked out again from the ticks at each drawing, so a tick has to be in the
    // store before Draw.
    BtnSureSell->Show(GearRules::SaleOf(ZecterDataManager::Instance()->ZecterSellList));
    if (isImprove()) UpdateConsumeBox();
}

// None is allowed and means that the hero wears nothing: the texts are emptied and NoZecter
// appears.
void SpecialEquipPanelManager::UpdateZecterInfo(const Zecter& zecter) {
    SEquipment->Show(zecter);
    NoZecter->SetOn(!zecter);
    Worn->SetOn(zecter && mode != Mode::Selling);
    Name->SetText("");
    if (zecter) UIGameManager::SetZecNameColor(zecter, Name);
    // Goes through the labels rather than the entries, so that the rows a shorter zecter doesn't
    // fill lose their former text.
    for (int row = 0; row < Attribute.Count(); row++)
        Attribute[row]->SetText(zecter ? InfoLine(zecter, row) : "");
}

void SpecialEquipPanelManager::SetBackpackData(Ref<Object> cell, const Zecter& zecter) {
    Ref<_SpecialEquipment> view = cell->Get<_SpecialEquipment>();
    view->Show(zecter);
    // The grid may ask for a cell without a zecter, which has nothing to mark.
    if (!zecter) return;
    // While improving, the mark stands for a picked material. The highlight of the chosen one is
    // left out, as a press here picks or unpicks.
    if (isImprove()) return view->Mark(ZecterDataManager::Instance()->ZecterExpList.Contains(zecter));
    view->Highlight(zecter == selected);
    if (mode == Mode::Selling)
        view->ShowTickBox(ZecterDataManager::Instance()->ZecterSellList.Contains(zecter));
}

void SpecialEquipPanelManager::Select(const Zecter& zecter) {
    selected = zecter;
    IdleLook::Lead(BtnWear, true);  // whoever has chosen one means it
    // The store's lists change before Draw, which reads them for the marks, the price and the
    // material boxes.
    if (isImprove()) ToggleMaterial(zecter);
    if (mode == Mode::Selling)
        ZecterDataManager::Instance()->RefreshSellList(
            zecter, !ZecterDataManager::Instance()->ZecterSellList.Contains(zecter));
    Draw();
}

// Draw calls this only while improving, when CurrentZecter is set. It is used here without a
// check.
void SpecialEquipPanelManager::UpdateConsumeBox() {
    const List<Zecter>& materials = ZecterDataManager::Instance()->ZecterExpList;
    // Boxes beyond the picked materials are shown empty, which also clears those just taken back.
    for (int slot = 0; slot < ConsumableSEBox.Count(); slot++)
        ConsumableSEBox[slot]->Show(materials.HasIndex(slot) ? materials[slot] : Zecter());
    // The two buttons take turns: choosing automatically is offered while nothing is picked, and
    // cancelling as soon as something is.
    BtnAutoSelect->SetOn(!HasMaterial());
    BtnCancelAutoSelect->SetOn(HasMaterial());
    const bool full = IsFull(CurrentZecter);
    for (const auto& part : {MaxLevel, HideSure, HideAutoSleect}) part->SetOn(full);
    NotMaxLevel->SetOn(!full);

    // Shows the bar as it would stand with the picked materials added. With 20 points of its own,
    // 30 from materials and 100 needed, the share is 0.5 and the text "50%". With 130 from
    // materials it would be 1.5 and is cut to 1. At top quality no next step is asked for and the
    // bar stays full.
    float share = 1;
    if (!full)
        share = std::min(
            1.0f, static_cast<float>(CurrentZecter->TotalExp + ZecterDataManager::Instance()->getTotalExp()) /
                      static_cast<float>(ZecterDataManager::Instance()->getQualityUpExp(CurrentZecter)));
    ExpValue->SetText(full ? "Maximum quality" : NumberText(ToInt(share * 100)) + "%");
    ExpSlider->SetValue(share);
}

// ---- wearing ----------------------------------------------------------------------------------

void SpecialEquipPanelManager::BtnOfEquipSE() {
    if (!selected)
        return UIGameManager::CreatTips("No Transformation Item for equipment has been selected yet");
    ZecterDataManager::Instance()->PutOn(role, selected);
    // Back to browsing, which chooses the best of what is spare now that the store has changed.
    Browse();
    // Shown anew, as it means another zecter now: the second press of a double one doesn't change it again.
    BtnWear->SetOn(false);
    BtnWear->SetOn(true);
    UIGameManager::ShowPower(role);
}

void SpecialEquipPanelManager::BtnOfTakeOffSE() {
    if (!role->Zecter) return UIGameManager::CreatTips("Currently not equipped with a Transformation Item");
    ZecterDataManager::Instance()->TakeOff(role);
    Browse();
    UIGameManager::ShowPower(role);
}

// ---- selling ----------------------------------------------------------------------------------

void SpecialEquipPanelManager::BtnOfSelectSell() {
    // Refused before the mode changes, so the panel stays as it was.
    if (listed.empty())
        return UIGameManager::CreatTips("There are no Transformation Item available for sale");
    SetMode(Mode::Selling);
    // Browsing may have left a zecter chosen that isn't ticked for sale.
    selected = nullptr;
    Draw();
}

void SpecialEquipPanelManager::BtnOfSureSell() {
    // Must come before Browse, which drops the ticks that say what to sell.
    ZecterDataManager::Instance()->Sell();
    Browse();
    UIGameManager::CreatTips("Sale Transformation Item success");
}

void SpecialEquipPanelManager::BtnOfCancelSell() { Browse(); }

// ---- improving --------------------------------------------------------------------------------

void SpecialEquipPanelManager::BtnOfImproveCurrent() {
    if (!role->Zecter) return UIGameManager::CreatTips("Equip no Transformation Item");
    Improve(role->Zecter);
}

void SpecialEquipPanelManager::BtnOfImproveBackpack() {
    if (!selected) return UIGameManager::CreatTips("Have not chosen equipment yet");
    Improve(selected);
}

// Takes its own handle, since one caller passes `selected`, which is cleared below. Both callers
// have refused an empty one, so the quality can be read at once.
void SpecialEquipPanelManager::Improve(Zecter zecter) {
    if (IsFull(zecter)) return UIGameManager::CreatTips("Equipment is full of stars");
    CurrentZecter = zecter;
    // Drops the materials picked for another zecter before the new one is drawn.
    SetMode(Mode::Improving);
    selected = nullptr;
    Draw();
}

void SpecialEquipPanelManager::ToggleMaterial(const Zecter& zecter) {
    // Asked first, so that a picked material can be taken back even when the boxes or the
    // experience are full. The two limits only stop further picks.
    if (ZecterDataManager::Instance()->ZecterExpList.Contains(zecter))
        ZecterDataManager::Instance()->CancelChooseMaterial(zecter);
    else if (UIGameManager::IsListFull(ZecterDataManager::Instance()->ZecterExpList))
        UIGameManager::CreatTips("The selection has reached the maximum number!");
    else if (ZecterDataManager::Instance()->isExpFull(CurrentZecter))
        UIGameManager::CreatTips("Experience reaches the maximum");
    else
        ZecterDataManager::Instance()->ChooseMaterial(zecter);
}

void SpecialEquipPanelManager::BtnOfAutoSelect() {
    if (listed.empty())
        return UIGameManager::CreatTips(
            "There is no Transformation Item material available for upgrade, please get first");
    ZecterDataManager::Instance()->ChooseMaterialOneKey(CurrentZecter);
    Draw();
}

void SpecialEquipPanelManager::BtnOfCancelAutoSelect() {
    ZecterDataManager::Instance()->ClearMaterial();
    Draw();
}

void SpecialEquipPanelManager::BtnOfSureImprove() {
    if (!HasMaterial()) return UIGameManager::CreatTips("No material selected, please select first");
    // Compares the handles: the zecter counts as a spare one unless it is the very one the hero
    // wears.
    const bool isImproveBackpack = CurrentZecter != role->Zecter;
    // The hero goes along only when wearing the zecter; for a spare one none is passed.
    ZecterDataManager::Instance()->AddExp(CurrentZecter, isImproveBackpack ? nullptr : role);
    if (isImproveBackpack && IsFull(CurrentZecter)) UIGameManager::CreatTips("Equipment is full of stars");
    UIGameManager::ShowPower(role);
}

void SpecialEquipPanelManager::CreatSE() {
    constexpr int kCount = 10;
    if (!UIGameManager::AllowTestButton) return;
    // Both ends of the range can come up, so the ten may include zecters of top quality.
    for (int i = 0; i < kCount; i++)
        ZecterDataManager::Instance()->Add(ZecterDataManager::Instance()->CreateZecterRandom(
                                               Random::RangeInclusive(1, ZecterDataManager::kTopQuality)),
                                           true);
}
