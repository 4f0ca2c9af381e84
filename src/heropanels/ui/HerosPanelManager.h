// One hero with its model and gear, and five tabs from which it grows. Each tab is a class of its own, in
// tabs/.
#pragma once
#include <optional>

#include "heroes/ShownHero.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
class _Equipment;
class HeroPanelInfoBox;
class HeroRunesTab;
class HeroSkillsTab;
class HeroSkinsTab;
class TiesUI;

class HerosPanelManager : public BasePanel<HerosPanelManager> {
public:
    using Role = Shared<HeroData>;
    /// The hero shown. Set it before opening the panel; without one the first owned hero is taken.
    inline static Role& role = ShownHero::onPanel;

    // ---- whether something held would make the hero stronger
    static bool IsLevelLower(const Role& hero);
    /// Without a slot: any of them.
    static bool IsEquipLower(const Role& hero, std::optional<int> part = {});
    static bool IsZecterLower(const Role& hero);
    static bool CanShowRedpoint(Role hero = nullptr);

    void Draw() override;
    void SetRedPoint() override;
    PanelName CheckCondition(PanelName name) override;

    // ---- the layout
    Ref<Object> Model;
    Ref<Label> rolePower, ZecterName;
    List<Ref<_Equipment>> Equipmens;
    Ref<_Equipment> Zecter;
    List<Ref<Object>> equipmentRedDot;
    Ref<Object> zecterRedDot, expPanelRedDot, tiesLock;
    List<Ref<Object>> Panel;  ///< the tabs' pages, in the order of the five below
    Ref<HeroPanelInfoBox> Info;
    Ref<HeroSkillsTab> Skills;
    Ref<HeroRunesTab> Runes;
    Ref<HeroSkinsTab> Skins;
    Ref<TiesUI> tiesUIBox;

    void BtnOfSelectPanel(int ID);
    /// +1 or -1.
    void BtnChangeRole(int num);
    void BtnOfEquipment(int i);
    void BtnOfZecter();
    void BtnOfEquipBless();

    void BtnOfAddExp();
    /// Ten levels for money.
    void BtnOFOKTLevel();
    void OpenAdsChipWindow();
    void BtnOfOpenSixtyGift();
    void ShowRoleQualityUp();
    void BtnOfHeroBreak();
    void BtnOfSpecial();
    void ChoiceHeroDes();
    void GoToUniversalDebrisPanel();

    // These act in developer mode only.
    void BtnOfTestAdvance();
    void BtnOfTestMaxLevel();
    void BtnOfTestAddTiesMatrial();
    void BtnOfTestSkillUpgrade();
    void BtnOfAddKestorDebris();
    void CreatRandomChip();
    void CreatUniversalDebris();

private:
    void _OnEnable() override;

    int tab_ = 0;
    Rows<HeroData> row_;  ///< in which the arrows lead, though the roster may be sorted anew meanwhile
};
