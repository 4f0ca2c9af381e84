/*
 * Holds the drawing that the gear panels share: finding the hero to show, writing a piece's stat
 * lines and filling a cell. The Show overloads of GearCell all end in one Draw, which resets
 * frame, tick and tick box. Highlight, Mark and ShowTickBox therefore have to come after Show, or
 * their effect is lost.
 */
#include "equipment/ui/GearViews.h"

#include "data/DataManager.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/ZectersData.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "items/ui/Widgets.h"
#include "shell/UIGameManager.h"
#include "shell/ui/PanelBase.h"

using GearViews::Frame;

FIELDS(GearCell, Component) {
    FIELD(Background);
    FIELD(QualityImage);
    FIELD(Icon);
    FIELD(Level);
    FIELD(StarManager);
    FIELD(SelectBox);
    FIELD(beSelect);
}
FIELDS(GearWearer, Component) {
    FIELD(Portrait);
    FIELD(Name);
}

FIELDS(DeveloperButtons, Component) {}

static constexpr int kStatsOfAPart = 2;

static Shared<EquipmentResetAttribute> ExtraRow(int id) {
    Ref<DataManager> tables = DataManager::Instance();
    // Ids count from 1 and rows from 0, so id 1 is looked up at index 0. An id outside the table
    // gives null.
    return tables->equipmentReset().HasIndex(id - 1) ? tables->GetEquipmentChangeAttribute(id) : nullptr;
}

SpritePtr GearViews::SpriteOf(Frame frame) {
    return UIGameManager::Instance()->SpriteOfBackpackBox[static_cast<int>(frame)];
}

Shared<HeroData> GearViews::HeroOrDefault(const Shared<HeroData>& wanted) {
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    // A hero the roster does not know is treated like none. The search then goes on through the
    // filled places of the team and the owned heroes, and ends at the front of the roster, which
    // must not be empty.
    if (auto hero = wanted ? roster->FindRoleInRolelist(wanted) : nullptr) return hero;
    for (const auto& member : UIGameManager::Instance()->ToPlayRole)
        if (member) return member;
    auto owned = roster->ScreenRole(AttributeEnum::RoleIsOwn);
    return owned.empty() ? roster->RoleList.front() : owned.front();
}

std::string GearViews::StatLabel(int part, int pos) {
    // The captions lie in one flat list, two to a part: part 2, pos 1 is entry 5.
    return UIGameManager::Instance()->EquipPartAttribute[part * kStatsOfAPart + pos];
}

void GearViews::ShowStats(const List<Ref<EquipmentAttributeItem>>& rows, const Shared<EquipmentData>& piece) {
    for (const auto& row : rows) row->self->SetOn(false);
    // Needs a piece and at least two rows; neither is checked here.
    auto stats = EquipmentDataManager::Instance()->getAttrbuteOfPart(piece, piece->Level, 0);
    for (int k = 0; k < kStatsOfAPart; k++)
        rows[k]->Show(StatLabel(piece->Part - 1, k) + "↑", "+" + FixedText(stats[k], 0));
    if (piece->Quality != EquipmentDataManager::kTopQuality) return;

    // Row 2 is kept for the fixed attribute even when the table lacks it, since the loop steps on
    // before it writes. Gained ones start at row 3; with nine rows six of them fit and further
    // ones are left out.
    int next = kStatsOfAPart;
    if (auto fixed = ExtraRow(piece->AttributeId))
        rows[next]->Show(fixed->Attribute, "+" + NumberText(piece->AttributeValue));
    for (int id : piece->changeAttributeID)
        if (rows.HasIndex(++next)) ShowExtra(rows[next], id);
}

void GearViews::ShowExtra(Ref<EquipmentAttributeItem> row, int attributeID) {
    auto extra = ExtraRow(attributeID);
    if (!extra) return row->self->SetOn(false);
    row->Show(extra->Attribute, "<color=" + UIGameManager::attributeColor[extra->Color] + ">+" +
                                    NumberText(extra->Value) + "</color>");
}

void GearCell::Show(const Shared<EquipmentData>& piece, const std::string& levelPrefix) {
    if (!piece) return Draw(0, nullptr, "", 0);
    Draw(piece->Quality, UIGameManager::EquipmentsIcon[piece->Icon], levelPrefix + NumberText(piece->Level),
         0);
}

void GearCell::Show(const Shared<ZectersData>& zecter) {
    if (!zecter) return Draw(0, nullptr, "", 0);
    // Quality serves twice, for the coloured frame and for the number of stars.
    Draw(zecter->Quality, UIGameManager::ZecterIcon[zecter->Icon], "", zecter->Quality);
}

void GearCell::Show(const Shared<RunesData>& rune) {
    if (!rune) return Draw(0, nullptr, "", 0);
    Draw(rune->Quality, UIGameManager::BlessIcon[rune->Icon], "level: " + NumberText(rune->Level), 0);
}

void GearCell::Draw(int quality, SpritePtr icon, std::string level, int stars) {
    Background->sprite = GearViews::SpriteOf(Frame::Plain);
    Widgets::Show(QualityImage, quality > 0 ? UIGameManager::Instance()->SpriteOfQuality[quality] : nullptr);
    Icon->sprite = std::move(icon);
    Level->SetText(std::move(level));
    StarManager->SetOn(stars > 0);
    if (stars > 0) PanelBase::SetShowStar(StarManager, stars);
    SelectBox->SetOn(false);
    beSelect->SetOn(false);
}

void GearCell::Highlight(bool on) {
    // Off changes nothing, so a frame set by Mark stays. If both are on, the later call decides
    // the frame.
    if (on) Background->sprite = GearViews::SpriteOf(Frame::Chosen);
}

void GearCell::Mark(bool on) {
    if (on) Background->sprite = GearViews::SpriteOf(Frame::Marked);
    beSelect->SetOn(on);
}

void GearCell::ShowTickBox(bool ticked) {
    // The box shows even without a tick, unlike Mark, which shows the tick alone.
    SelectBox->SetOn(true);
    beSelect->SetOn(ticked);
}

void GearWearer::Show(const Shared<HeroData>& hero) {
    Portrait->sprite = UIGameManager::RoleIcon[hero->RoleIcon];
    Name->SetText(hero->RoleName);
}

// The buttons must sit under the first child, as only that one is switched.
void DeveloperButtons::OnShown() { Owner().Child(0)->SetOn(UIGameManager::AllowTestButton); }
