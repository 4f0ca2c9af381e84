#pragma once
#include "gear/cards/ui/CardViews.h"
#include "shell/ui/BasePanel.h"

/// CardInfoPanel_Window: the card of one slot, with the way to grow it or to take it out.
class CardInfoManager : public BasePanel<CardInfoManager> {
public:
    inline static Shared<CardData> card;
    inline static int cardIndex = 0;
    inline static Callback<> onDisableAction;  ///< at every hiding

    Ref<CardGameObject> cardImage;
    Ref<CardNature> cardNature;
    Ref<Label> cardName, levelUpButtonContent, cardSkillText;

    static void OnShow(int _cardIndex, Callback<> _onDisableAction);
    void ClickBtnLevelUp();
    void RemoveCard();

private:
    void _OnEnable() override;
    void _OnDisable() override { onDisableAction(); }
    void CardInfoDataManager();
};
