// The choice of three heroes for a 3v3. They stand in the hall behind the panel.
#pragma once
#include "pvp/MultiPVPManager.h"
#include "pvp/ui/PvpViews.h"
#include "shell/ui/BasePanel.h"

/// A slot of the line-up.
struct HeroHead {
    Ref<Image> head, headBG, blood;
    Ref<Button> button;
    int id = -1;  ///< the card of its hero
    bool isUse = false;

    void Hold(int card);
};

class MultiPvpHeroPanel : public BasePanel<MultiPvpHeroPanel> {
public:
    static constexpr const char* PATH_3D = "xuanren";  ///< the hall, below the team's backdrop
    inline static List<int> idList;  ///< base ids in the order of the cards, for the whole run

    List<HeroHead> CurHeros;
    Ref<Label> allNum, winNum, fallNum, winRate;
    Ref<Object> left, right;
    Ref<Object> Cell, CellParent;
    Ref<Object> Title, Scole, RoleShow, Startbutton;
    Ref<Object> NoHeroTip;
    Rows<HeroData> myRoles;  ///< by card
    List<Ref<MultiPvpHero>> heros;
    List<Ref<Object>> Models;

    void ChooseRole(int card);
    void SetRole(int card, int slot);
    void RemoveRole(int card);
    void changeSHow(Vec2 position);
    void BtnOfFight();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void ShowStatistics();
    void ShowFightButton();
    void ListHeroes();
    void InitRankInfo(int count);
    void ShowCard(int card);
    void RestoreLineUp();
    void SaveLineUp() const { MultiPVPManager::SavePlayRoleList(LineUp()); }
    /// The base id of each slot's hero, or -1.
    List<int> LineUp() const;
    /// The first slot with this card; with -1 the first empty one. -1 when there is none.
    int SlotOf(int card) const;
    void GteScene();
    void CreatModel(Ref<Object> model, int slot);
    void DeletModel(int slot);

    float cameraView = 0;  ///< the field of view before the panel opened
};
