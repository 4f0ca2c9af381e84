// What the panels of equipment, zecters and runes have in common.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class EquipmentAttributeItem;
struct EquipmentData;
struct HeroData;
struct RunesData;
struct ZectersData;

namespace GearViews {

/// Places in UIGameManager::SpriteOfBackpackBox.
enum class Frame { Chosen = 1, Plain = 3, Marked = 5 };
SpritePtr SpriteOf(Frame frame);

/// The roster's record of `wanted`. Without one: the first hero of the team, else of the roster.
Shared<HeroData> HeroOrDefault(const Shared<HeroData>& wanted);

/// The caption of one of the two stats (`pos`) of a body part, counted from 0.
std::string StatLabel(int part, int pos);
/// Its two stats; at the top quality also its fixed and its gained extra attributes. Further rows are hidden.
void ShowStats(const List<Ref<EquipmentAttributeItem>>& rows, const Shared<EquipmentData>& piece);
/// In the colour of its rarity. The row is hidden when the table lacks the id.
void ShowExtra(Ref<EquipmentAttributeItem> row, int attributeID);

}  // namespace GearViews

/// A cell of equipment, a zecter or a rune; the part `gear-cell` carries it. Each Show starts afresh, and
/// none gives a blank cell.
class GearCell : public Component {
public:
    Ref<Image> Background, QualityImage, Icon;
    Ref<Label> Level;
    Ref<Object> StarManager;
    Ref<Object> SelectBox;  ///< the tick box of a sale
    Ref<Object> beSelect;   ///< the tick

    /// `levelPrefix` stands before the level.
    void Show(const Shared<EquipmentData>& piece, const std::string& levelPrefix = "+");
    void Show(const Shared<ZectersData>& zecter);
    void Show(const Shared<RunesData>& rune);
    /// It is the one that the panel tells about.
    void Highlight(bool on);
    /// It was picked as a material.
    void Mark(bool on);
    void ShowTickBox(bool ticked);

private:
    /// Quality 0: blank.
    void Draw(int quality, SpritePtr icon, std::string level, int stars);
};
using _EquipBackpack = GearCell;
using _SpecialEquipment = GearCell;

/// The hero whom a panel serves; the part `gear-wearer` carries it.
class GearWearer : public Component {
public:
    Ref<Image> Portrait;
    Ref<Label> Name;

    void Show(const Shared<HeroData>& hero);
};

/// Shows its child in developer mode only; the part `developer-buttons` carries it.
class DeveloperButtons : public Component {
    void OnShown() override;
};
