/*
 * Draws cards and their attributes for the card panels, and holds the helpers those panels share
 * for growing and selling. The views take a null card as an empty place and set each part on or
 * off at every call, so a reused cell keeps nothing of its former card. OpenGrowth picks the panel
 * by quality, and Sell turns cards into the bag positions the store expects.
 */
#include "gear/cards/ui/CardViews.h"

#include "gear/cards/ui/CardBreak.h"
#include "gear/cards/ui/CardLevelUpmanager.h"
#include "heroes/rows/SkillData.h"
#include "items/Deals.h"
#include "items/ui/EquipmentAttributeItem.h"
#include "shell/UIGameManager.h"
#include "shell/ui/PanelBase.h"

FIELDS(CardGameObject, Component) {
    FIELD(cradImage);
    FIELD(qualityBox);
    FIELD(starParent);
    FIELD(effectParent);
    FIELD(flashMark);
    FIELD(selectBox);
    FIELD_OPTIONAL(sellBg);
    FIELD_OPTIONAL(sellMark);
    FIELD_OPTIONAL(addTip);
    FIELD_OPTIONAL(caption);
}
FIELDS(CardNature, Component) {
    FIELD(rows);
    FIELD(toCome);
    FIELD_OPTIONAL(emptyNote);
    FIELD(twoDecimals);
    FIELD(yellowOwnRows);
}

void CardGameObject::Show(const Shared<CardData>& card, const SpritePtr& blank) {
    const int quality = card ? card->Quality : 0;
    const bool flash = quality >= CardDataManager::kFlash;
    cradImage->sprite = card ? UIGameManager::GetSprite(card->icon) : blank;
    // An empty place with a blank picture shows that picture without the quality box; with no
    // blank it shows the box without a picture.
    cradImage->Owner().SetOn(card || blank);
    qualityBox->Owner().SetOn(card || !blank);
    UIGameManager::SetCardQuailty(qualityBox, quality);
    // A flash card passes 0 stars, which hides the star row; its mark and effect take that place.
    SetCardStart(starParent, flash ? 0 : quality);
    flashMark->SetOn(flash);
    effectParent->SetOn(flash);
    if (flash) ShowEffect(card->icon);
    if (addTip) addTip->SetOn(!card);
    if (caption) caption->text = card ? card->name : "";
}

void CardGameObject::SetCardStart(Ref<Object> cardStarts, int startCountSinger) {
    cardStarts->SetOn(startCountSinger > 0);
    PanelBase::SetShowStar(cardStarts, startCountSinger);
}

void CardGameObject::ShowEffect(const std::string& icon) {
    // Remembers the icon whose effect was set last, so repeated draws of the same card do not set
    // it again.
    if (std::exchange(effectOf, icon) != icon) UIGameManager::SetCardEffect(effectParent, icon);
}

void CardGameObject::ShowTick(bool offered, bool ticked) {
    // Meant for cells that have the sale parts, which are optional in the fields above.
    sellBg->SetOn(offered);
    sellMark->SetOn(ticked);
    selectBox->SetOn(ticked);
}

void CardNature::Show(const Shared<CardData>& card) {
    if (emptyNote) emptyNote->SetOn(!card);
    for (int i = 0; i < rows.Count(); i++) {
        const bool has = card && card->Attribute.HasIndex(i);
        rows[i]->Owner().SetOn(has);
        // Rows from kOwnRows on have a note for an attribute still to come, stored from index 0.
        // It shows while the card has fewer stars than the row's index: for row 4, a three-star
        // card without the attribute shows it, a four-star card does not.
        if (i >= kOwnRows) toCome[i - kOwnRows]->SetOn(card && !has && card->Quality < i);
        if (!has) continue;
        const CardAttribute& attribute = *card->Attribute[i];
        rows[i]->Show(attribute.Attribute, CardViews::PercentText(attribute.Value, twoDecimals));
        if (yellowOwnRows && i < kOwnRows)
            rows[i]->attributeName->color = rows[i]->attributeValue->color = Color::Yellow;
    }
}

std::string CardViews::PercentText(float value, bool twoDecimals) {
    return (twoDecimals ? FixedText(value, 2) : NumberText(value)) + "%";
}

void CardViews::ShowSkill(Ref<Label> line, const Shared<CardData>& card) {
    // A missing card and a card without a skill both hide the line.
    const bool has = card && card->cardSkill;
    line->Owner().SetOn(has);
    if (has) line->text = card->cardSkill->Name + ":" + card->cardSkill->Describe;
}

void CardViews::OpenGrowth(PanelBase& from, const Shared<CardData>& card, Callback<> broken) {
    // Exactly kTopStars means breakthrough, kFlash and above means remould, and the rest gain a
    // star. Only the breakthrough receives the callback.
    if (card->Quality == CardDataManager::kTopStars) return CardBreak::OnShow(card, broken);
    if (card->Quality >= CardDataManager::kFlash) {
        CardRemould_Window::OnShow(card);
        return from.ShowPanel(PanelName::CardRemould_Window);
    }
    // The card is handed over before the panel is shown, as its drawing reads that static.
    CardLevelUpmanager::OnShow(card);
    from.ShowPanel(PanelName::CardLevelUpPanel);
}

Sale CardViews::SaleOf(const Rows<CardData>& cards) {
    Sale sale;
    for (const auto& card : cards)
        sale.Add(card->name, card->Quality, CardDataManager::Instance()->getCardSellPrice(card));
    return sale;
}

void CardViews::Sell(const Rows<CardData>& cards) {
    Ref<CardDataManager> store = CardDataManager::Instance();
    // All positions are looked up before anything is sold, so no removal can shift them in
    // between. Cards no longer in the bag are left out.
    List<int> places;
    for (const auto& card : cards)
        if (int place = store->CardList.IndexOf(card); place >= 0) places.push_back(place);
    store->SellCardList(places);
}

void CardViews::GiveTestCards(int count, int lastId, int quality) {
    constexpr int kFirstId = 3001;
    List<GoodsInfo> cards;
    // Both ends of the range can be drawn, and ids may repeat: a lastId of 3020 gives ids from
    // 3001 to 3020.
    for (int i = 0; i < count; i++) cards.emplace_back(Random::RangeInclusive(kFirstId, lastId), 1, quality);
    Deals::GiveForTest(cards);
}
