#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

/// CardInfoPanel_Window: the card of one slot, with the way to grow it or to take it out.
class CardInfoManager : public BasePanel<CardInfoManager> {
public:
    inline static int cardIndex = 0;

    Ref<CardGameObject> cardImage;
    Ref<CardNature> cardNature;
    Ref<Label> cardName, levelUpButtonContent, cardSkillText;

    static void OnShow(int _cardIndex) { cardIndex = _cardIndex; }
    void Draw() override;
    void ClickBtnLevelUp();
    void RemoveCard();
};
