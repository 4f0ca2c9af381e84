// The last two steps of a card: the break-through from five stars to a flash card, and a flash card's
// remould.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

class CellGrid;
class Cost;

struct CardToBreak {
    Shared<CardData> card;
    Callback<> onBreakOver;
};

/// CardBreak_Window. It takes plasma and four five-star copies of the card.
class CardBreak : public BasePanel<CardBreak, About<CardToBreak>> {
public:
    static constexpr int kCopies = CardDataManager::kBreakCopies, kPlasma = CardDataManager::kBreakPlasma;

    List<Ref<CardGameObject>> consumeCard;
    Ref<CardGameObject> mainCard;
    Ref<CellGrid> cardPackage;
    Ref<Object> breakButtonMask;
    Ref<Label> consumeMaterial;

    static void OnShow(Shared<CardData> _card, Callback<> _onBreakOver) {
        OpenAbout(PanelName::CardBreak_Window, {_card, _onBreakOver});
    }
    void Draw() override;
    void BtnOfSelectCard(const Shared<CardData>& copy);
    void BtnOfCancelSelectCard(int i);
    void BtnOfBreakCard();

private:
    void _Awake() override;
    void _OnEnable() override;

    Rows<CardData> chosen_;  ///< the copies to consume, in the order in which they were chosen
};

class CardBreakOverPanel_Window : public BasePanel<CardBreakOverPanel_Window> {
public:
    inline static Shared<CardData> card;

    Ref<CardGameObject> cardIcon;
    Ref<CardNature> cardAttribute;
    Ref<Label> cardName, cardSkill;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void BtnOfExit() { HidePanelSelf(); }
    void Draw() override;
};

/// Draws the values of the rolled attributes anew, for diamonds.
class CardRemould_Window : public BasePanel<CardRemould_Window> {
public:
    static constexpr int kDiamonds = CardDataManager::kRemouldDiamonds;
    inline static Shared<CardData> card;

    Ref<CardGameObject> cardIcon;
    Ref<CardNature> cardAttribute;
    Ref<Label> cardSkill;
    Ref<Cost> price;

    static void OnShow(Shared<CardData> _card) { card = _card; }
    void Draw() override;
    void BtnOfChange();
    void BtnOfExit() { HidePanelSelf(); }

private:
    void _OnEnable() override;
    void EndFlash();

    bool flashes_ = false;  ///< over the values that change
};
