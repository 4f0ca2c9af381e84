// The zecter of the hero panel's hero beside the spare ones: wearing, selling, and feeding others to one.
#pragma once
#include "engine/ui/Controls.h"
#include "shell/ui/BasePanel.h"

class CellGrid;
class GearCell;
class GearWearer;
class SaleButton;
struct HeroData;
struct ZectersData;

class SpecialEquipPanelManager : public BasePanel<SpecialEquipPanelManager> {
public:
    using Zecter = Shared<ZectersData>;

    // The info box: the zecter that is worn, or being improved.
    Ref<GearWearer> Wearer;
    Ref<GearCell> SEquipment;
    Ref<Label> Name;
    List<Ref<Label>> Attribute;
    Ref<Object> NoZecter;

    Ref<CellGrid> SEquipmentBackpack;
    Ref<Label> ZecName, Describe;  ///< of the one chosen in the backpack
    Ref<Object> InfoShow, ImproveFace, SelectSellFace;
    Ref<Object> Worn;     ///< what one can do with the zecter that is worn
    Ref<Object> NoSpare;  ///< in place of what one can do with a spare one
    Ref<SaleButton> BtnSureSell;
    Ref<Object> BtnSelecteSell, BtnAutoSelect, BtnCancelAutoSelect;
    Ref<Object> BtnWear;  ///< leads while a spare one is better, or was chosen
    Ref<Object> HideSure, HideAutoSleect, NotMaxLevel, MaxLevel;
    List<Ref<GearCell>> ConsumableSEBox;
    Ref<Label> ExpValue;
    Ref<ProgressBar> ExpSlider;

    void Draw() override;
    /// Tells about a zecter of the backpack. In a sale it is also ticked, in an improvement picked, or the
    /// other way round.
    void Select(const Zecter& zecter);
    void BtnOfEquipSE();
    void BtnOfTakeOffSE();

    void BtnOfSelectSell();
    void BtnOfSureSell();
    void BtnOfCancelSell();

    void BtnOfImproveCurrent();
    void BtnOfImproveBackpack();
    void BtnOfAutoSelect();
    void BtnOfCancelAutoSelect();
    void BtnOfSureImprove();
    void BtnOfCancelImprove() { Browse(); }

    /// In developer mode only.
    void CreatSE();

private:
    enum class Mode { Browsing, Selling, Improving };

    void _Awake() override;
    void _OnEnable() override;
    /// The backpack sells from the same list of the store: no tick may stay in it.
    void _OnDisable() override { SetMode(Mode::Browsing); }
    void SetMode(Mode next);
    bool isImprove() const { return mode == Mode::Improving; }
    void Browse();
    void Improve(Zecter zecter);
    void ToggleMaterial(const Zecter& zecter);
    void UpdateZecterInfo(const Zecter& zecter);
    void UpdateConsumeBox();
    void SetBackpackData(Ref<Object> cell, const Zecter& zecter);

    Shared<HeroData> role;
    Mode mode = Mode::Browsing;
    /// The one being improved. A spare one is left out of the grid but stays in the store, so that no save
    /// can miss it.
    Zecter CurrentZecter;
    List<Zecter> listed;
    Zecter selected;  ///< of those
};
