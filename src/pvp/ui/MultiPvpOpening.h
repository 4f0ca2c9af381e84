// How a 3v3 battle begins. Both lie in the battle's HUD.
#pragma once
#include "pvp/ui/PvpViews.h"

/// Both players and their teams.
class MultiPvpShowInfo : public Component {
public:
    List<Ref<MultiPvpHero>> myRankRoles, EnemyRoles;
    Ref<Label> myname, enemyname, myvipText, enemyvipText;
    Ref<Image> myhead, enemyhead, myvip, enemyvip;

private:
    void OnShown() override;
};

/// Its digits' movements call ShowNum and, at last, GameStart.
class MultiPvpTimedown : public Component {
public:
    List<Ref<Object>> Nums;

    void ShowNum(int i);
    void GameStart();

private:
    void OnShown() override { ShowNum(0); }
};
