// The cards that lie in no slot, and their sale.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

class CellGrid;

/// All cards of the bag beside the one that is selected, which can be equipped or grown.
class CardListPanel : public BasePanel<CardListPanel> {
public:
    inline static Shared<CardData> beSelectCardToEquip;

    Ref<CellGrid> cardObjectList;
    SpritePtr defaultCradImage;
    Ref<CardGameObject> beSelectCardImage;
    Ref<CardNature> beSelectCardAttribute;
    Ref<Label> beSelectCardName, cardSkillText, levelUpButtonText;
    Ref<Object> quicklySellButton, sureSellButton, cancelSellButton, testButton;
    List<Ref<Object>> useButtons;  ///< those that need a chosen card
    Ref<Label> cardCount, sellPrice;

    void BtnOfSelectCard(int pos);
    void BtnOfQuicklySell();
    void BtnOfSureSell();
    void BtnOfCancelSell();
    void BtnOfEquip();
    void BtnOfUpgrade();
    void TestAddCard();

private:
    void _Awake() override { CreatCardUI(); }
    void _OnEnable() override;
    void _OnDisable() override;
    void CreatCardUI();
    void InitData();
    void RefreshCardListUI();
    void DrawCell(CardGameObject& cell, int pos);
    void UpdateSellButton();
    void RefreshSeselectCardIfo(const Shared<CardData>& card);
    /// Reads the bag anew, outside the sell mode.
    void ShowBag(int selected);
    Shared<CardData> CardAt(int pos) const { return allCardList.HasIndex(pos) ? allCardList[pos] : nullptr; }
    /// None, with a toast, while there is nothing to equip or to grow.
    Shared<CardData> CardToUse() const;

    Rows<CardData> allCardList;  ///< the bag as it is drawn: a card that arrives meanwhile moves no cell
    int currentSelectPos = 0;
    bool readySell = false;
    List<int> readySellCardPosList;  ///< places in allCardList
};

/// Confirms the sale of one card.
class CardSellWindowManager : public BasePanel<CardSellWindowManager> {
public:
    inline static Shared<CardData> card;

    Ref<CardGameObject> cardImage;
    Ref<Label> cardPrice, cardNum;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void ClickBtnSureSell();

private:
    void _OnEnable() override { ShowSellCardInfo(); }
    void ShowSellCardInfo();
};
