// One more star for a card of up to four, for gold and five cards of as many stars.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

class CellGrid;

/// The chosen materials are the store's CardQualityUpList.
class CardLevelUpmanager : public BasePanel<CardLevelUpmanager> {
public:
    inline static Shared<CardData> card;

    Ref<_CardData> cardLevelShow, nextLevelShow;
    Ref<CellGrid> cardMateaiList;
    Ref<Object> levelCardItem, levelUpCardParents;  ///< the template of a slot, and where its copies go
    Ref<Object> NotGetLevelUpBtn;                   ///< only dims the button, which tells what is missing
    Ref<Label> cardLevelUpPrice;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void Draw() override;
    void ChoiceLevelUpCard(bool isOn, Shared<CardData> cardData);
    void ClickBtnAutomaticChoice();
    void ClickLevelUpBtn();

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void CreatChoiveCardList();
    void FindLevelCard(Ref<Object> cardGo);
    void ShowLevelCard();

    List<Ref<_CardData>> levelCardUIList;  ///< the slots
};

class LevelUpResultWindowManager : public BasePanel<LevelUpResultWindowManager> {
public:
    inline static Shared<CardData> card;

    Ref<_CardData> leveledShowCard;
    Ref<Label> leveledShowCardName;
    Ref<CardNature> leveledShowCardNature;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void ClickBtnSure();
    void Draw() override;
};

class MakeSureLevelUpManager : public BasePanel<MakeSureLevelUpManager> {
public:
    void ClickBtnSure();
};
