// The pop-ups of the equipment panel. Each is given its piece by OnShow.
#pragma once
#include "engine/content/Assets.h"
#include "equipment/EquipmentDataManager.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine
class CellGrid;
class Cost;
class EquipmentAttributeItem;
class GearCell;
class GearCompare;
struct EquipmentData;
struct HeroData;

/// Tells how an attempt at the next level went.
class EquipUpgradeResult : public BasePanel<EquipUpgradeResult> {
public:
    inline static Shared<EquipmentData> equip;
    inline static bool type = false;  ///< it succeeded
    static void OnShow(Shared<EquipmentData> _equip, bool isSuccess);

    Ref<Image> qualityImg, icon, showType;
    Ref<Label> name, level;
    SpritePtr showSuccessSprite, showfailSprite;
    List<Ref<EquipmentAttributeItem>> attributeRows;
    Ref<Animator> levelUpType;
    Ref<Object> effect_Success;
    std::string failMaterial;  ///< a Graphic's effect

private:
    void _OnEnable() override;
};

struct PieceToBreak {
    using Piece = Shared<EquipmentData>;
    Piece mainEquipment;          ///< none after the break-through
    Callback<Piece> onSuccess;    ///< gets the new piece once the player has seen it
    Shared<HeroData> inBackpack;  ///< the hero in whose slots it lies; none: it is a spare one
};

/// Four more pieces of quality 5, and plasma, turn a grown one into a piece of quality 6.
class EquipBreakManager : public BasePanel<EquipBreakManager, About<PieceToBreak>> {
public:
    static constexpr int kMaterials = EquipmentDataManager::kBreakMaterials;

    static void OnShow(Piece mainEquipment, Callback<Piece> onSuccess, Shared<HeroData> inBackpack);

    Ref<CellGrid> materialEquipList;
    List<Ref<GearCell>> beSelectMaterialEquip;
    Ref<GearCell> mainEquip, newEquip;
    Ref<GearCompare> Compare;
    Ref<Label> consumeTxt;
    Ref<Object> breakButtonMask, breakEffect;
    Ref<Animator> anim;  ///< calls OnEffectOver

    void Draw() override;
    void BtnOfSelectMaterial(const Piece& piece);
    /// Asks first: the new piece is weaker for a long time.
    void BtnOfBreak();
    void OnEffectOver();
    /// Not while the animation plays.
    void ReWriteReturn();
    /// In developer mode only.
    void TestAddDenglizi();

private:
    void _Awake() override;
    void _OnEnable() override;
    bool CheckMainPiece() const;
    void Break();

    List<Piece> beSelectmaterial;
    Piece newEquipment;  ///< its show is running
};

/// Draws one gained attribute of a piece of quality 6 anew, for diamonds.
class EquipmentRemouldManager : public BasePanel<EquipmentRemouldManager> {
public:
    inline static Shared<EquipmentData> equip;
    static void OnShow(Shared<EquipmentData> piece) { equip = piece; }

    Ref<GearCell> equipCell;
    Ref<Label> equipName;
    List<Ref<EquipmentAttributeItem>> equipAttribute, alternativeAttribute;
    Ref<Cost> consume;

    void Draw() override;
    void BtnOfSelect(int pos);
    void BtnOfChange();

private:
    void _OnEnable() override;
    void ShowAlternatives();

    int beSelectedId = -1;
};
