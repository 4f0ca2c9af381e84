// The five slots that all heroes share, and what their cards add up to.
#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/About.h"
#include "shell/ui/BasePanel.h"

/// A panel that shows the sums of the slots' cards. A sum of 0 is hidden.
class CardSumsPanel : public PanelBase {
public:
    Ref<Label> cardAttck, cardCritChance, cardCritDamage, cardIgnoreDefense, cardHP, cardDodge;
    Ref<Label> cardPhysicsDefense, cardMagicDefense, cardColdDown;
    /// The effect window does without these.
    Ref<Label> cardAntiPD, cardAntiMD, cardAntiDodge, cardAntiCritC, cardAntiID, cardAntiCritD;
    bool twoDecimals = false;

    void GetCardNature();
    void ClickOpenCardEffect() { ShowPanel(PanelName::CardEffect_Window); }
};

/// ScienceTechnologyPanel.
class CardMainPanel : public BasePanel<CardMainPanel, CardSumsPanel> {
public:
    /// The next slot that is pressed takes CardListPanel::beSelectCardToEquip.
    inline static bool inEquipSate = false;
    static constexpr int kNone = -1;
    /// The empty slot that was pressed: what is chosen in the list goes there without another question.
    inline static int slotToFill = kNone;

    SpritePtr defaultCardImage;
    List<Ref<CardGameObject>> cardObject;
    Ref<Label> hint;
    Ref<Object> noCards;  ///< in place of `withCards`, until the player has the first one
    List<Ref<Object>> withCards;

    void BtnOfShowCardInfo(int id);
    void BtnTOCardListPanel();
    void BtnOfGet() { ShowPanel(PanelName::WPrisonPanel); }
    void Draw() override;
    static bool HaveSameCard(const std::string& cardName);

private:
    void _OnEnable() override;
    void _OnDisable() override { inEquipSate = false; }
    void OfferChosenCard(int slot);
    static void Equip(const Shared<CardData>& card, int slot);
    void ShowHint();
};

class CardEffectWindowManager : public BasePanel<CardEffectWindowManager, CardSumsPanel> {
    void Draw() override { GetCardNature(); }
};

struct CardSwap {
    Shared<CardData> from, to;
    Callback<> action;  ///< when the player confirms
};

/// Shows a slot's card beside the one that would take its place.
class ReplaceCardWindowManager : public BasePanel<ReplaceCardWindowManager, About<CardSwap>> {
public:
    List<Ref<_CardData>> cardInfo;  ///< `from`, `to`
    Ref<Label> NewCardName;         ///< of `from`, the card in the slot
    Ref<Label> OldCardName;         ///< of `to`
    Ref<CardNature> NewCardNature, OldCardNature;

    static void OnShow(Shared<CardData> _from, Shared<CardData> _to, Callback<> _action) {
        OpenAbout(PanelName::ReplaceCard_Window, {_from, _to, _action});
    }
    void ClickBtnSure();
    void Draw() override;
};
