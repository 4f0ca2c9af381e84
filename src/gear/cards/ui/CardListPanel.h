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
    Ref<Object> quicklySellButton, cancelSellButton, testButton;
    Ref<SaleButton> sureSellButton;
    List<Ref<Object>> useButtons;  ///< those that need a chosen card
    Ref<Label> cardCount;

    void Draw() override;
    /// In a sale it is also ticked, or loses its tick. None: the first card.
    void BtnOfSelectCard(const Shared<CardData>& card);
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
    void DrawCell(CardGameObject& cell, const Shared<CardData>& card);
    void UpdateSellButton();
    void RefreshSeselectCardIfo(const Shared<CardData>& card);
    /// Scrolls to the selected card.
    void Reveal();
    /// None, with a toast, while there is nothing to equip or to grow.
    Shared<CardData> CardToUse() const;

    Shared<CardData> selected_;  ///< none without cards
    bool readySell = false;
    Rows<CardData> ticked_;  ///< for sale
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
