// Feeds up to five runes to one. It shows the store's working set, which RuneDataManager::SelectUpgradeRune
// makes before the panel is opened.
#pragma once
#include "engine/ui/Controls.h"
#include "shell/ui/BasePanel.h"

class CellGrid;
class GearCell;
struct HeroData;
struct RunesData;

class RuneUpgradeWindow : public BasePanel<RuneUpgradeWindow> {
public:
    using RuneUI = GearCell;

    inline static Shared<HeroData> role;  ///< in whose hole the rune may sit
    static void OnShow(Shared<HeroData> hero) { role = hero; }

    Ref<RuneUI> upgradeRuneUI;
    List<Ref<RuneUI>> consumeRuneArrayUI;
    Ref<CellGrid> runeListUI;
    Ref<Label> udescrib, uattribute;  ///< of the rune that grows
    Ref<Label> describ, attribute;    ///< of the one picked last
    Ref<ProgressBar> expBar;          ///< towards the next level, with what lies in the slots
    Ref<Label> expText;
    Ref<Object> oneKeySelectButton, cancelButton;

    void Draw() override;
    void BtnOfClickBackpack(const Shared<RunesData>& rune);
    /// Of a slot; -1: of the rune that grows.
    void BtnOfShowDescrib(int pos);
    void BtnOfOnkeySelect();
    void BtnOfSureUpgrade();
    void BtnOfCancelUpgrade();

private:
    void _Awake() override { SetRuneBackPack(); }
    void _OnEnable() override;
    void SetRuneBackPack();
    void RefreshExp();

    Shared<RunesData> told_;  ///< picked last
};
