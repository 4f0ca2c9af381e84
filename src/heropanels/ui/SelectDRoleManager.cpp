/*
 * Lets the player look over the starter heroes and take one, or buy them all. _Awake fills the
 * models, names and offer cards once, and the buttons then work through beSelectRoleID, an index
 * into Roles and Starters::kHeroes alike. Both ways of getting a hero end in ShowLeader, which
 * presents it and destroys this panel.
 */
#include "heropanels/ui/SelectDRoleManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "heropanels/Starters.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "items/Deals.h"
#include "recharge/PayManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(SelectDRoleManager, BasePanel<SelectDRoleManager>) {
    FIELD(SelectPanel);
    FIELD(Models);
    FIELD(Names);
    FIELD(OfferedHeroes);
    FIELD(Skills);
    FIELD(Story);
    FIELD(SkillDescrib);
    FIELD(Price);
    FIELD(SkillTip);
    FIELD(KestorsGiftButton);
    FIELD(BuyAllPanel);
    OPERATION(BtnOfSelectRole);
    OPERATION(BtnDownOfShowSkill);
    OPERATION(BtnUpOfShowSkill);
    OPERATION(BtnOfSureSelect);
    OPERATION(BtnOpenBuyAll);
    OPERATION(BtnOfSelectAll);
}

static constexpr int kAllStartersOffer = 90008, kQualityOfOffer = 4;

void SelectDRoleManager::_Awake() {
    UIGameManager::Instance()->SetCover_MainMask(false);
    KestorsGiftButton->SetOn(!Starters::AreRestored() && !UIGameManager::isSpecialChannel());
    Price->text = PayManager::PriceText(kAllStartersOffer, 1);
    // Models, Names and OfferedHeroes follow the order of Starters::kHeroes, so the layout needs
    // an entry in each for every starter.
    for (int i = 0; i < Starters::kHeroes.Count(); i++) {
        Roles.push_back(RoleDataManager::Instance()->FindRoleNotClone(Starters::kHeroes[i]));
        HeroViews::ShowModel(Models[i], *Roles[i]);
        Names[i]->Show(Roles[i]);
        OfferedHeroes[i]->Show(Roles[i]);
        // The offer's cards show 4 stars, whatever quality the table's row has.
        OfferedHeroes[i]->ShowStars(kQualityOfOffer);
    }
    // Comes last, since it reads Roles, which the loop has just filled.
    BtnOfSelectRole(0);
}

void SelectDRoleManager::BtnOfSelectRole(int id) {
    beSelectRoleID = id;
    for (int i = 0; i < SelectPanel.Count(); i++) SelectPanel[i]->SetOn(i == id);
    Story->text = Roles[id]->Describe;
    for (int slot = 0; slot < Skills.Count(); slot++)
        Skills[slot]->sprite =
            UIGameManager::GetSprite(RoleDataManager::Instance()->getRoleSkill(Roles[id], slot)->Icon);
}

void SelectDRoleManager::BtnDownOfShowSkill(int slot) {
    auto skill = RoleDataManager::Instance()->getRoleSkill(Roles[beSelectRoleID], slot);
    SkillDescrib->text =
        "<size=26>" + skill->Name + "</size>\n" + skill->Describe + HeroViews::SkillFoot(*skill);
    Vec3 place = SkillTip->Position();
    // Only x follows the pressed icon; the height and depth set in the layout stay.
    SkillTip->SetPosition({Skills[slot]->Owner().Position().x, place.y, place.z});
    SkillTip->SetOn(true);
}

void SelectDRoleManager::BtnOfSureSelect() {
    const int chosen = Starters::kHeroes[beSelectRoleID];
    // Comes before ShowLeader, which looks the hero up in the roster.
    Starters::Choose(chosen);
    ShowLeader(chosen);
}

void SelectDRoleManager::BtnOfSelectAll() {
    Deal team = Starters::All();
    // The panel may be gone when the purchase ends, so the reference is tested; without the panel
    // the goods are shown in the usual way.
    team.show = [panel = Ref(this)](const List<GoodsInfo>& goods) {
        panel ? panel->ShowLeader(Starters::kHeroes[0]) : ShowReceived(goods);
    };
    Deals::Buy(team);
}

void SelectDRoleManager::ShowLeader(int id) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    GetHeroWindowManager::role = RoleDataManager::Instance()->FindRoleInRolelist(id);
    GetHeroWindowManager::OnShow(PanelName::MainPanel);
    panels->UIPanel.push_back(PanelName::MainPanel);
    ShowPanel(PanelName::GetHero);
    // Must stay last: it destroys the panel this method belongs to, so no member may be used
    // afterwards.
    panels->DestroyPanel(CurrentPanelName);
}
