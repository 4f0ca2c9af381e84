// The last two steps of a card: the break-through from five stars to a flash card, and a flash card's
// remould.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

class CellGrid;
class Cost;

/// CardBreak_Window. It takes plasma and four five-star copies of the card.
class CardBreak : public BasePanel<CardBreak> {
public:
    static constexpr int kCopies = 4, kPlasma = 10000;
    inline static Shared<CardData> card;
    inline static Callback<> onBreakOver;

    List<Ref<CardGameObject>> consumeCard;
    Ref<CardGameObject> mainCard;
    Ref<CellGrid> cardPackage;
    Ref<Object> breakButtonMask;
    Ref<Label> consumeMaterial;

    static void OnShow(Shared<CardData> _card, Callback<> _onBreakOver);
    void BtnOfSelectCard(int id);
    void BtnOfCancelSelectCard(int i);
    void BtnOfBreakCard();

private:
    void _Awake() override { InitCardGrid(); }
    void _OnEnable() override;
    void _OnDisable() override;
    void InitCardGrid();
    void RefreshData();
    void CreatCardGrid();
    void RefreshUI();
    void RefreshBreakUI();
    void ShowPlasma();
    void BreakThrough();
    Rows<CardData> consumeCardData() const;

    Rows<CardData> packageCardData;  ///< the candidates
    List<int> consumeCardPos;        ///< places among them, in the order they were chosen
};

class CardBreakOverPanel_Window : public BasePanel<CardBreakOverPanel_Window> {
public:
    inline static Shared<CardData> card;

    Ref<CardGameObject> cardIcon;
    Ref<CardNature> cardAttribute;
    Ref<Label> cardName, cardSkill;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void BtnOfExit() { HidePanelSelf(); }

private:
    void _OnEnable() override { RefreshUI(); }
    void RefreshUI();
};

/// Draws the values of the rolled attributes anew, for diamonds.
class CardRemould_Window : public BasePanel<CardRemould_Window> {
public:
    static constexpr int kDiamonds = 300;
    inline static Shared<CardData> card;
    inline static Callback<> onChangeOver;  ///< at every hiding

    Ref<CardGameObject> cardIcon;
    Ref<CardNature> cardAttribute;
    Ref<Label> cardSkill;
    Ref<Cost> price;

    static void OnShow(Shared<CardData> _card, Callback<> _onChangeOver);
    void BtnOfChange();
    void BtnOfExit() { HidePanelSelf(); }

private:
    void _OnEnable() override { InitUI(); }
    void _OnDisable() override { onChangeOver(); }
    void InitUI();
    void RefreshUI();
    void Remould();
};
