// The card bureau: the slots and the bag on two tabs. It shows and sells, and equips nothing. No button of
// the game leads here.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

class CellGrid;

/// It has no panel name of its own: it lies over ScienceTechnologyPanel and shares that name.
class ScienceTechnologyManager : public BasePanel<ScienceTechnologyManager> {
public:
    inline static int equipmentCardPos = 0;  ///< the slot that was pressed last

    Ref<Object> cardsI, parentOfcardsI;  ///< the template of a slot, and where its copies go
    Ref<CellGrid> parentsOfbackCardItem;
    Ref<Object> havedCardNum;  ///< with the text "CardNumText"
    Ref<Object> cardItemPanel, cardBackPanel;
    Ref<Toggle> fristTog, secondToggle;  ///< their first child is the highlight
    Ref<Object> jianTouImgs, btnCancelEquipment, btnCheckCard;
    Ref<Object> sellSelectButton, cancelButton, testButtons;
    Ref<SaleButton> sureButton;
    float ScaleDelayTime = 0.01f;  ///< seconds from one cell's popping in to the next one's

    static void Open();
    void CloseThis();
    void Draw() override;
    void ClickSlot(int slot);
    /// Shows the card of the slot that was pressed last.
    void GoToCardInfoPanel(int pos);
    void CancelEquipmentCard();
    void BtnOfOneKeySell();
    void BtnOfSelectSell(bool isOn, Shared<CardData> card);
    void BtnOfSureSell();
    void BtnOfCanel();
    void ClickAddCard();
    /// In place of all that lie in the bag.
    void CreatMyCrad(int cardCount);

private:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;
    void CreatCardsInfo(int count);
    void FindCardData(Ref<Object> cardGo);
    void CreatCardBackInfo();
    void ChangeCardPanel(Ref<Toggle> tog);
    void SetEquCardAnimation();
    void SetOpenAnimation();
    void PopIn(Ref<Object> cell, int turn);
    void SetOtherGb(bool isOpen);
    void ShowSale(bool on);
    void EquipmentORReplaceCard();
    void ShowCard(Shared<CardData> card);
    static bool IsHaved();

    List<Ref<_CardData>> cardDataList;  ///< the slots
    Rows<CardData> wantSellList;
    bool selling = false;
    bool IsIn = true;  ///< the next change of tabs is the screen's own, and silent
};

/// One card to look at, opened from the bureau.
class CardInfoPanel : public BasePanel<CardInfoPanel> {
public:
    inline static Shared<CardData> card;

    Ref<CardGameObject> cardImage;
    Ref<CardNature> cardNature;
    Ref<Label> cardName, cardSkillText;

    void Draw() override;
};
