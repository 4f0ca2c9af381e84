// The backpack's pane for the picked entry.
#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/rows/SkillData.h"
#include "items/GiftDataManager.h"
#include "items/rows/ItemData.h"
#include "items/ui/BackpackManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "items/ui/Widgets.h"
#include "shell/UIGameManager.h"
#include "shell/ui/RateShowWindow.h"
#include "shell/ui/TipsWindow.h"

using namespace Widgets;

static constexpr int kMainStats = 2;         // of a piece of equipment
static constexpr int kZecterSkillPlace = 2;  // among its attributes
// From the stored value of an attribute to the number shown: 0.5 appears as 100.
static constexpr float kZecterScale = 200;

static void ShowFrame(Object& head, const GoodsInfo& goods) {
    head.Find("Socket")->Get<Image>()->overrideSprite = ItemGrid::FrameOf(goods);
}

// Switches off what any kind of entry may have shown. The methods for the kinds turn on just what
// they need, so without this the rows of the last entry would stay beside those of the next.
void BackpackManager::ClearInfo() {
    for (const char* part : {"IconBg", "Icon", "Name", "Level", "Quality"})
        ShowInfo->Find(part)->SetOn(false);
    // Null takes away the frame that ShowFrame laid over the socket.
    ShowInfo->Find("Socket")->Get<Image>()->overrideSprite = nullptr;
    for (int row = 0; row < ShowAttribute->ChildCount(); row++) ShowAttribute->Child(row)->SetOn(false);
    for (Ref<Object> part : {ShowAttribute, ShowDescribe, giftNote, ShowLabel->Find("ManagerButton"),
                             quorlenCD_Right->Owner().Parent()})
        part->SetOn(false);
    remainTimes->Owner().SetOn(false);
    quorlenBoxDescrib->Owner().SetOn(false);
}

// Picks the first entry, or leaves the pane blank when the tab has none.
void BackpackManager::showDefaultInfo() {
    if (EntryCount() > 0)
        showInfo(false, 0);
    else
        ClearInfo();
}

// The value must be a valid place in the tab's list, as it is used unchecked. It is kept in
// SelectID, from which ManagerButton and RateButton later take the entry to act on.
void BackpackManager::showInfo(bool, int value) {
    ClearInfo();
    SelectID = value;
    switch (ButtonID) {
        case EquipmentTab:
            return ShowEquipment(EquipmentDataManager::Instance()->EquipmentList[value]);
        case ZecterTab:
            return ShowZecter(ZecterDataManager::Instance()->ZecterList[value]);
        case RuneTab:
            return ShowRune(RuneDataManager::Instance()->RuneList[value]);
        case GiftTab:
            return ShowGift(*GiftDataManager::Instance()->GiftList[value]);
        default:
            return ShowItem(*ItemsOfTab()[value]);
    }
}

// ---- Its pieces

void BackpackManager::ShowHead(const std::string& icon, const std::string& name) {
    Show(ShowInfo->Find("Icon")->Get<Image>(), Assets::GetSprite(icon));
    Ref<Label> title = ShowInfo->Find("Name")->Get<Label>();
    Show(title, name);
    // The default colour; ShowZecter sets its own afterwards, so it has to call ShowHead first.
    title->SetColor(Color::Green);
}

// The quality is a direct index into SpriteOfQuality and must lie within it.
void BackpackManager::ShowGrade(int quality, int level) {
    Show(ShowInfo->Find("IconBg")->Get<Image>(), UIGameManager::Instance()->SpriteOfQuality[quality]);
    Show(ShowInfo->Find("Level")->Get<Label>(), "Level:" + NumberText(level));
}

void BackpackManager::ShowDescription(const std::string& text) {
    SetText(ShowDescribe, "Text", text);
    ShowDescribe->SetOn(true);
}

void BackpackManager::ShowRow(int row, const std::string& name, const std::string& value, Color color) {
    Ref<Object> line = ShowAttribute->Child(row);
    // A row for which the layout has no line is left out, so callers needn't know how many lines
    // there are.
    if (!line) return;
    for (auto& [part, text] : {std::pair{"Name", name}, {"Value", value}}) {
        Ref<Label> label = line->Find(part)->Get<Label>();
        label->SetText(text);
        label->SetColor(color);
    }
    line->SetOn(true);
    // ClearInfo turned the whole block off; the first row filled brings it back, and an entry
    // without rows leaves it hidden.
    ShowAttribute->SetOn(true);
}

// Sets just the caption and shows the button. What a press does is decided by ManagerButton from
// the tab, so the two must be kept in step.
void BackpackManager::ShowAction(const char* text) {
    SetText(ShowLabel, "ManagerButton/Text", text);
    ShowLabel->Find("ManagerButton")->SetOn(true);
}

// ---- By kind

void BackpackManager::ShowEquipment(const Shared<EquipmentData>& piece) {
    ShowHead(piece->Icon, piece->Name);
    ShowGrade(piece->Quality, piece->Level);
    const List<KeyValue> stats = EquipmentDataManager::Instance()->getEquipmentAttribute(piece);
    // Rows 0 and 1 hold the main stats; a piece with fewer leaves the rest dark.
    for (int row = 0; row < std::min(kMainStats, stats.Count()); row++)
        ShowRow(row, stats[row].Key, NumberText(ToInt(stats[row].Value)), Color::Green);

    const auto& extras = DataManager::Instance()->equipmentReset();  // an id is the place in it, from 1
    // Id 3 is place 2. An id of 0 would be place -1, which HasIndex turns down, so row 2 stays
    // off. The value here is the piece's own, while those below come from the table.
    if (extras.HasIndex(piece->AttributeId - 1))
        ShowRow(kMainStats, extras[piece->AttributeId - 1]->Attribute, NumberText(piece->AttributeValue),
                Color::Green);
    // The changed attributes begin at row 3. The row advances just for ids that are found, so an
    // unknown one leaves no gap.
    int row = kMainStats + 1;
    for (int id : piece->changeAttributeID)
        if (extras.HasIndex(id - 1))
            ShowRow(row++, extras[id - 1]->Attribute, NumberText(extras[id - 1]->Value), Color::Green);
    ShowAction("Equipment management");
}

void BackpackManager::ShowItem(const ItemData& item) {
    ShowHead(item.ItemIcon, item.ItemName);
    ShowFrame(*ShowInfo, {item.ItemID, 1, 1});
    ShowDescription(item.Describe);
    // Fragments come through here too and end with the description: they get no action button, and
    // ManagerButton does nothing for them.
    if (ButtonID != PropTab) return;
    if (item.IsRestorer())
        Show(remainTimes, NumberText(UseEnergyPowerManager::RemainTimes()) + " times remaining today");
    if (item.CanBeUsed == 1 && item.ItemType != ItemKind::ExpChip) ShowAction("use");
}

void BackpackManager::ShowZecter(const Shared<ZectersData>& zecter) {
    ShowHead(zecter->Icon, zecter->Name);
    ShowFrame(*ShowInfo, {zecter->ID, 1, zecter->Quality});
    UIGameManager::SetZecNameColor(zecter, ShowInfo->Find("Name")->Get<Label>());
    SetShowStar(ShowInfo->Find("Quality"), zecter->Quality);
    ShowInfo->Find("Quality")->SetOn(true);
    // The quality also says how many attributes count: at quality 3 the first three are shown,
    // even if the row holds more.
    for (int j = 0; j < std::min(zecter->Quality, zecter->Attribute.Count()); j++) {
        const ZecterAttribute& attribute = *zecter->Attribute[j];
        // The skill stands third among the attributes but goes to the last row, and those after it
        // move up by one. At quality 5, places 0, 1, 2, 3 and 4 go to rows 0, 1, 4, 2 and 3.
        if (j != kZecterSkillPlace)
            ShowRow(j < kZecterSkillPlace ? j : j - 1, attribute.Attribute,
                    NumberText(ToInt(attribute.Value * kZecterScale)), Color::Green);
        else if (auto skill = DataManager::Instance()->Skills.Get(ToInt(attribute.Value)))
            ShowRow(zecter->Quality - 1, attribute.Attribute, skill->Name, Color::Red);
    }
    ShowAction("Transformation Item management");
}

void BackpackManager::ShowRune(const Shared<RunesData>& rune) {
    ShowHead(rune->Icon, rune->Name);
    ShowGrade(rune->Quality, rune->Level);
    // Fodder shows its description in place of a stat row.
    if (rune->Quality == RuneDataManager::kFodder) {
        ShowDescription(rune->Describe);
    } else {
        const KeyValue stat = RuneDataManager::Instance()->getRuneAttribute(rune);
        ShowRow(0, stat.Key, FixedText(stat.Value, 0), Color::Green);
    }
    ShowAction("Crystal management");
}

void BackpackManager::ShowGift(const GiftData& gift) {
    ShowHead(gift.Icon, gift.Name);
    ShowFrame(*ShowInfo, {gift.ID, 1, 1});
    SetText(giftNote, "Text", gift.Describe);
    // Compares by order, so this holds for the tags declared from Equipment to DailyBox; a tag put
    // between them would show the chances as well.
    giftNote->Find("Chances")->SetOn(gift.Tag >= GiftTag::Equipment && gift.Tag <= GiftTag::DailyBox);
    giftNote->SetOn(true);
    // Spent means that today's box has been opened. It is still listed, but the pane shows the
    // quorlenCD_Right block in place of the action button; OpenGift tests the same flag.
    const bool daily = gift.Tag == GiftTag::DailyBox, spent = daily && QuorlenTodayOpen;
    if (daily)
        Show(quorlenBoxDescrib, std::string(spent ? "<color=red>今日已开启</color>" : "今日未开启") +
                                    "\n remaining days: " + NumberText(QuorlenRemainTimes) + " days");
    quorlenCD_Right->Owner().Parent()->SetOn(spent);
    if (!spent) ShowAction("Open the pack");
}

void BackpackManager::RateButton(int) {
    const auto& gifts = GiftDataManager::Instance()->GiftList;
    // An empty backpack is answered with a tip; another tab or a selection outside the list is
    // passed over in silence.
    if (gifts.empty()) return TipsWindow::Instance()->CreatTips("There is no gift bag in the backpack!");
    if (ButtonID != GiftTab || !gifts.HasIndex(SelectID)) return;
    // The tag is handed over before the window is shown, as it tells which kind of pack the window
    // is about.
    RateShowWindow::OnShow(gifts[SelectID]->Tag);
    ShowPanel(PanelName::RateShow_Window);
}
