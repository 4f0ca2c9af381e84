// A hero's fragments: how many are held and needed, and the places that give them.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

/// One place of the list.
class _SceneInfo : public Component {
public:
    Ref<Label> Chapter, Content;
    Ref<Object> Lock;
};

class HerosDebrisPanelManager : public BasePanel<HerosDebrisPanelManager> {
public:
    inline static Shared<HeroData> role;  ///< owned or not

    Ref<_RolesInfo> Hero;
    Ref<Label> Name, Total, Describe;
    Ref<Object> MonthCard, speacialGetWay;
    Ref<Object> BtnGet, ScrollRect;  ///< the template of a place, and where its copies go

    /// To the place of that stage id.
    void BtnOfTrunToTollge(int a);
    void GoToMonthCard();
    void GoToSpeacialGetWay();
    /// In developer mode only.
    void TestAddDebris();
    void Draw() override;

private:
    void SetDefaultValue();
    void CreatHowToGetPanel();
    void UpdateGetPanel();
    void OpenStageEntry(int kind);

    List<int> places;
    List<Ref<_SceneInfo>> SceneInfo;
};
