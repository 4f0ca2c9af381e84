// Cards through their panels: paid there, felt in the fight attributes, and kept.
#include "engine/render/Graphics.h"
#include "gear/cards/ui/CardBreak.h"
#include "gear/cards/ui/CardLevelUpmanager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "gear/cards/ui/CardMainPanel.h"
#include "gear/cards/ui/ScienceTechnologyManager.h"
#include "items/ui/WaysWindow.h"
#include "shell/base/Say.h"
#include "support/HeroPanelTest.h"

namespace {

using P = PanelName;

// The fixture puts cards straight into the store, and the tests then drive the panels by the names
// of their screen objects. Results are read from both sides: what the store holds, and what
// Stats() says about the hero who fights with the worn cards.
class CardPanels : public HeroPanelTest {
protected:
    using Card = Shared<CardData>;
    static constexpr int kZoukin = 3001;  // raises attack, and so do the attributes that it rolls here

    // The draws are set after the base fixture is ready and before a test makes its first card.
    // The attack comparisons rest on this, since the rolled attributes of kZoukin must come out as
    // attack.
    void SetUp() override {
        HeroPanelTest::SetUp();
        Draws({});
    }
    static Ref<CardDataManager> Store() { return CardDataManager::Instance(); }
    // Makes count cards of one kind and returns the last of them, or null when count is zero.
    // Sorting and saving follow the loop, so the places in CardList are settled before a test
    // names a cell, and a later reload finds the cards in storage.
    static Card Give(int id, int quality, int count = 1) {
        Card card;
        for (int i = 0; i < count; i++) {
            // Flash is a quality beyond the stars and is not asked of CreateCard. The number is
            // cut to kTopStars first, and the finished card is then turned into a flash card.
            card = Store()->CreateCard(id, std::min(quality, CardDataManager::kTopStars), false);
            if (quality == CardDataManager::kFlash) Store()->CreatFlashCrad(card);
            Store()->CardList.push_back(card);
        }
        Store()->SortCardList();
        SaveDatas::Instance()->SaveCardList();
        return card;
    }
    // The card passes through the bag on its way to the slot. Once inlaid it is no longer in
    // CardList, so worn cards do not shift the cell numbers of the rest.
    static Card Wear(int slot, int id, int quality) {
        Card card = Give(id, quality);
        Store()->InlayCard(card, slot);
        return card;
    }
    // An empty slot becomes 0 instead of being left out, so a comparison of two lists also notices
    // a card that changed its slot.
    static List<int> Ids(const List<Card>& cards) {
        List<int> ids;
        for (const Card& card : cards) ids.push_back(card ? card->id : 0);
        return ids;
    }
    // The name comes from the card's present place in CardList. It has to be asked for anew after
    // anything that adds, removes or sorts cards. Inside a Tap list it is worked out before the
    // first tap of that list.
    static std::string Cell(const Card& card) { return "Cell" + NumberText(Store()->CardList.IndexOf(card)); }
    static bool Seen(const std::string& path) { return ScreenDriver::Find(path)->IsOn(); }
    void OpenSlots() { Open(P::ScienceTechnologyPanel); }
    void OpenList() {
        OpenSlots();
        Tap({"BtnList"});
    }
    void Back() {
        ScreenDriver::PressKey("Escape");
        Wait(0.3f);
    }
    /// A store and a roster made anew from what is stored are the same.
    void ExpectCardsKept() {
        // The old state is copied first because Init() fills the store anew. Ids are compared,
        // since reloaded cards are other objects, and the sums are compared as well because ids
        // would not reveal a lost star or a changed roll.
        const List<int> bag = Ids(Store()->CardList), slots = Ids(Store()->CardEquipList);
        const FightAttribute sums = Store()->getCardAttribute();
        ExpectKept();
        Store()->Init();
        EXPECT_EQ(Ids(Store()->CardList), bag);
        EXPECT_EQ(Ids(Store()->CardEquipList), slots);
        EXPECT_EQ(Store()->getCardAttribute(), sums);
    }
};

TEST_F(CardPanels, WithoutCardsThereIsNothingToDoWithThem) {
    OpenSlots();
    Shot("cards-none");
    EXPECT_FALSE(Seen("Sums/Attack/Sum"));
    Tap({"Slot3"});
    ASSERT_TRUE(IsShown(P::CardListPanel));
    Shot("cards-list-empty");
    EXPECT_EQ(TextAt("Grow/Text"), "upgrade");
    for (const char* button : {"Equip", "quicklySellButton", "Grow"}) EXPECT_FALSE(Seen(button)) << button;
    // The buttons are hidden, so their handlers are called directly. Each must refuse by itself
    // when there is no card, without relying on the panel to hide it.
    CardListPanel::Instance()->BtnOfEquip();
    EXPECT_EQ(Toast(), "Please choose a card first!");
    Wait(2);
    CardListPanel::Instance()->BtnOfQuicklySell();
    EXPECT_EQ(Toast(), "There are currently no cards available for sale!");
    CardListPanel::Instance()->TestAddCard();
    EXPECT_TRUE(Store()->CardList.empty());
}

TEST_F(CardPanels, ACardIsEquippedReplacedAndRemoved) {
    // Both cards are of one kind and differ in stars, which lets the test tell a forbidden second
    // copy from an allowed replacement. Slots 0 and 4 get other kinds, and bare is measured with
    // them worn, so later differences come from slot 2 alone.
    Card weak = Give(kZoukin, 1), strong = Give(kZoukin, 4);
    Wear(0, 3016, 6);
    Wear(4, 3005, 5);
    const float bare = Stats().Attack;
    OpenList();
    Tap({Cell(weak), "Equip"});
    Shot("cards-choose-slot");
    Tap({"Slot2"});
    const float withWeak = Stats().Attack;
    EXPECT_GT(withWeak, bare);
    AwaitPowerShow();

    // The weak card sits in slot 2, so a second card of its kind is refused in slot 1. Slot 2
    // itself would take it, as that replaces the copy.
    Tap({"BtnList", Cell(strong), "Equip", "Slot1"});
    EXPECT_EQ(Toast(), "Already have the same type of card, can't be equipped!");
    Wait(2);
    // No cell is pressed here: with the weak card worn, the strong one is the sole card left in
    // the list. Back() then closes the question, which must count as a no and leave the weak card
    // in place. After Sure the two cards change places between slot and bag.
    Tap({"BtnList", "Equip", "Slot2"});
    Shot("cards-replace");
    EXPECT_EQ(TextAt("NewCardNature/Own0/Value"), "3.00%");
    Back();
    EXPECT_EQ(Store()->CardEquipList[2], weak);
    Tap({"BtnList", "Equip", "Slot2", "Sure"});
    EXPECT_EQ(Store()->CardEquipList[2], strong);
    EXPECT_EQ(Store()->CardList, List<Card>{weak});
    EXPECT_GT(Stats().Attack, withWeak);
    AwaitPowerShow();
    EXPECT_EQ(TextAt("Sums/Attack/Sum"), FixedText(Store()->getCardAttribute().Attack, 2) + "%");
    Shot("cards-slots");
    Tap({"Effects"});
    Shot("cards-effects");
    Back();
    ExpectCardsKept();

    Tap({"Slot2"});
    Shot("cards-info");
    Tap({"Remove"});
    // Exact equality is meant: taking the card off must bring back the very figure from before,
    // with nothing left over from either copy.
    EXPECT_EQ(Stats().Attack, bare);
    EXPECT_TRUE(Seen("Slot2/addTip"));
    Back();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "the way back passes over the list";
}

// Here the slot is pressed before the card. Equip then needs no further choice, fills slot 3 and
// returns to the slots. When the same kind is refused for slot 1, the list stays open and the
// second card stays in the bag.
TEST_F(CardPanels, APressedSlotTakesTheChosenCard) {
    const Card first = Give(kZoukin, 4), second = Give(kZoukin, 1);
    OpenSlots();
    Tap({"Slot3", Cell(first), "Equip"});
    AwaitPowerShow();
    ASSERT_TRUE(IsShown(P::ScienceTechnologyPanel));
    EXPECT_EQ(Store()->CardEquipList[3], first);
    Tap({"Slot1", "Equip"});
    EXPECT_EQ(Toast(), "Already have the same type of card, can't be equipped!");
    EXPECT_TRUE(IsShown(P::CardListPanel));
    EXPECT_EQ(Store()->CardList, List<Card>{second});
}

TEST_F(CardPanels, ASaleTakesTheMarkedCardsThoughOthersArrive) {
    // The quality is 2 + id % 5, so 3005 gets 2, 3001 gets 3 and 3004 gets 6. Each quality from 2
    // to 6 occurs four times. Sorted from low to high, places 0 to 3 hold the two-star cards and
    // place 4 the first one with three stars.
    for (int id = 3001; id <= 3020; id++) Give(id, 2 + id % 5);
    const List<Card> before = Store()->CardList;
    const int gold = Held(AllItems::Gold);
    OpenList();
    Tap({"Cell17"});
    Shot("cards-list");
    // Cell1 is pressed twice and so loses its mark again. Places 0 and 4 remain marked, worth 500
    // for two stars and 2000 for three.
    Tap({"quicklySellButton", "Cell4", "Cell1", "Cell0", "Cell1"});
    Shot("cards-sell");
    Tap({"Equip"});
    EXPECT_EQ(Toast(), "Sale!");
    // A one-star card sorts to the front and moves the others along by one. Marks kept as places
    // would now sell the wrong cards, so the sale must hold on to the cards themselves. The count
    // is 20 + 1 - 2 = 19.
    Card newcomer = Give(kZoukin, 1);
    Tap({"sureSellButton"});
    EXPECT_EQ(Held(AllItems::Gold) - gold, 500 + 2000);
    EXPECT_EQ(Store()->CardList.Count(), 19);
    EXPECT_FALSE(Store()->CardList.Contains(before[0]) || Store()->CardList.Contains(before[4]));

    Tap({"quicklySellButton", "Cell0"});
    Back();
    EXPECT_TRUE(Seen("quicklySellButton"));
    CardSellWindowManager::OnShow(newcomer);
    // The window is opened twice for one card. The first round sells it for 50, which makes 2550
    // in all. The second finds it gone and must neither pay nor report success, and the wait
    // before it lets the first toast disappear.
    for (int time = 0; time < 2; time++) {
        Wait(2);
        Open(P::CardSell_Window);
        if (time == 0) Shot("cards-sell-one");
        Tap({"CardSell_Window/Sure"});
        EXPECT_EQ(Toast() == "Selling cards successfully", time == 0);
        EXPECT_EQ(Held(AllItems::Gold) - gold, 2550);
    }
    ExpectCardsKept();
}

TEST_F(CardPanels, AStarTakesFiveCardsAndItsPrice) {
    Card card = Wear(0, kZoukin, 2);
    for (int id : {3009, 3001, 3004, 3012, 3002, 3007, 3005}) Give(id, 2);
    Hold(AllItems::Gold, 12999);
    const float attack = Stats().Attack;
    OpenSlots();
    // One material is not enough for a star, which takes five. Leaving the panel drops this
    // choice, so Auto starts from an empty row next time.
    Tap({"Slot0", "Grow", "Cell6", "LevelUp"});
    EXPECT_EQ(Toast(), "No upgrade materials selected yet");
    Back();
    // Sorted by id, the bag is 3001, 3002, 3004, 3005, 3007, 3009, 3012. Auto takes the first
    // five, and Cell5 finds no room. Pressing Slot1 frees the place of 3002, and 3012 goes into
    // that gap, not to the end.
    Tap({"Slot0", "Grow", "Auto", "Cell5"});
    EXPECT_EQ(Ids(Store()->CardQualityUpList), (List<int>{3001, 3002, 3004, 3005, 3007}));
    Tap({"Slot1", "Cell6"});
    EXPECT_EQ(Ids(Store()->CardQualityUpList), (List<int>{3001, 3012, 3004, 3005, 3007}));
    Shot("cards-level-up");
    Tap({"LevelUp"});
    EXPECT_NE(Question().find("Insufficient quantity"), std::string::npos);
    Tap({"confirm"});
    EXPECT_TRUE(IsShown(Ways_Window));
    Back();
    // The gold is one short of 13000. The star, the gold and all seven cards must be as before,
    // although the question was confirmed, because confirming merely leads to the ways of getting
    // more.
    EXPECT_EQ(std::tuple(card->Quality, Held(AllItems::Gold), Store()->CardList.Count()),
              std::tuple(2, 12999, 7));

    Hold(AllItems::Gold, 13000);
    Tap({"LevelUp"});
    AwaitPowerShow();
    Shot("cards-level-result");
    EXPECT_EQ(std::pair(card->Quality, Held(AllItems::Gold)), std::pair(3, 0));
    EXPECT_EQ(Ids(Store()->CardList), (List<int>{3002, 3009}));
    EXPECT_GT(Stats().Attack, attack);
    Tap({"Sure"});
    // The card now has three stars and the two left over have two, so nothing fits. One fitting
    // card brings Auto back after a couple of frames, yet pressing it still fails, as five are
    // needed.
    EXPECT_EQ(ScreenDriver::Press("Auto"), "Auto is hidden") << "there is no other card of three stars";
    Give(kZoukin, 3);
    Frames(2);
    Tap({"Auto"});
    EXPECT_EQ(Toast(), "Insufficient upgrade materials, please get enough materials first");
    ExpectCardsKept();
}

// Of six equal four-star cards one grows and five are spent. At five stars the level-up panel has
// nothing more to offer, so Sure returns to the list, where the same button now reads
// Breakthrough.
TEST_F(CardPanels, TheFifthStarLeadsBackToTheList) {
    Give(kZoukin, 4, 6);
    Hold(AllItems::Gold, 37000);
    OpenList();
    Tap({"Grow", "Auto", "LevelUp"});
    AwaitPowerShow();
    Tap({"Sure"});
    EXPECT_TRUE(IsShown(P::CardListPanel));
    EXPECT_EQ(TextAt("CardListPanel/Grow/Text"), "Breakthrough");
}

TEST_F(CardPanels, ABreakthroughTakesFourCopiesAndPlasmaOnce) {
    Card card = Wear(0, kZoukin, 5);
    Give(kZoukin, 5, 5);
    Card spared = Store()->CardList[0];
    Hold(AllItems::Plasma, CardBreak::kPlasma);
    const float attack = Stats().Attack;
    OpenSlots();
    // Four copies fill the row and the fifth press is turned away. Slot1 holds the second one
    // pressed, which is place 0, so freeing it gives back the card kept in spared.
    Tap({"Slot0", "Grow", "Cell3", "Cell0", "Cell4", "Cell1", "Cell2"});
    EXPECT_EQ(Toast(), "Please click the card breakthrough button!");
    Wait(2);
    Tap({"CardBreak_Window/Slot1"});
    Shot("cards-break");
    Tap({"Cell5"});
    EXPECT_EQ(Toast(), "Please choose the right card!");
    // With three of four copies neither the button nor the Enter key may start the breakthrough,
    // and no plasma may go.
    EXPECT_NE(ScreenDriver::Press("Break"), "");
    ScreenDriver::PressKey("Enter");
    Wait(2);
    EXPECT_EQ(Held(AllItems::Plasma), CardBreak::kPlasma);

    Hold(AllItems::Plasma, CardBreak::kPlasma - 1);
    Tap({"Cell2"});
    EXPECT_EQ(TextAt("consumeMaterial"), "Consume 10000/9999");
    Tap({"Break"});
    EXPECT_NE(Question(), "");
    EXPECT_EQ(std::pair(card->Quality, Store()->CardList.Count()), std::pair(5, 5));
    Tap({"cancel"});

    // There is plasma for two breakthroughs, and the handler is called again right after the
    // press, before anything has closed. The price must still be taken once and the four copies
    // once, leaving spared in the bag.
    Hold(AllItems::Plasma, 2 * CardBreak::kPlasma);
    Draws({2, 2, 2, 2});
    Press("Break");
    CardBreak::Instance()->BtnOfBreakCard();
    AwaitPowerShow();
    EXPECT_TRUE(IsShown(P::CardBreakOverPanel_Window));
    Shot("cards-flash");
    EXPECT_EQ(Held(AllItems::Plasma), CardBreak::kPlasma);
    EXPECT_EQ(Store()->CardList, List<Card>{spared});
    EXPECT_GT(Stats().Attack, attack);
    Tap({"Exit"});
    EXPECT_TRUE(Seen("ScienceTechnologyPanel/Slot0/flashMark"));
    ExpectCardsKept();
}

TEST_F(CardPanels, ARemouldIsPaidEachTimeAndSurvivesAnEarlyClose) {
    Card card = Wear(0, kZoukin, 6);
    // The diamonds cover three remoulds and leave 299, which is too little for a fourth. That one
    // must end in a question with nothing taken.
    Hold(AllItems::Diamond, 3 * CardRemould_Window::kDiamonds + 299);
    const float attack = Stats().Attack;
    OpenSlots();
    Tap({"Slot0", "Grow"});
    Press("Change");
    EXPECT_TRUE(Seen("CardRemould_Window/Rolled0/Light"));
    Draws({225, 225, 225, 225, 225});  // the payment draws too
    Press("Change");
    AwaitPowerShow();
    Wait(0.5f);
    Shot("cards-remould");
    // A draw counts hundredths of a percent, so 225 reads as 2.25%. The card's own attribute is
    // not rolled and stays at 3%.
    EXPECT_EQ(TextAt("CardRemould_Window/Rolled2/Value"), "2.25%");
    EXPECT_EQ(TextAt("CardRemould_Window/Own0/Value"), "3%");
    EXPECT_GT(Stats().Attack, attack);

    Draws({250, 250, 250, 250, 250});
    // Back follows the press at once, before the result has been shown. The paid roll must hold
    // all the same: 3% of its own and four rolls of 2.5% make 13.00%. The light that marks a fresh
    // roll is gone when the window opens again.
    Press("Change");
    Back();
    EXPECT_EQ(TextAt("Sums/Attack/Sum"), "13.00%");
    Tap({"Slot0", "Grow"});
    EXPECT_FALSE(Seen("CardRemould_Window/Rolled0/Light"));
    Tap({"Change"});
    EXPECT_NE(Question(), "");
    EXPECT_EQ(Held(AllItems::Diamond), 299);
    EXPECT_EQ(card->Attribute.back()->Value, 2.5f);
    ExpectCardsKept();
}

TEST_F(CardPanels, ALongListKeepsFewCellsAndFollowsAGrownCard) {
    Give(3002, 5, 495);
    Give(kZoukin, 5, 5);
    Hold(AllItems::Plasma, CardBreak::kPlasma);
    OpenList();
    // The cells are named with their parent because the list has cells called Cell0 and so on as
    // well. The grown card starts at the front of 500. Four copies go, 496 cards remain, and as a
    // flash card it sorts last, to Cell495, where the selection must have followed it.
    Tap({"Grow", "cardPackageParent/Cell0", "cardPackageParent/Cell1", "cardPackageParent/Cell2",
         "cardPackageParent/Cell3", "Break"});
    AwaitPowerShow();
    Tap({"Exit"});
    EXPECT_EQ(TextAt("CardListPanel/Grow/Text"), "属性重置");
    EXPECT_TRUE(Seen("Cell495/selectBox"));
    // With 496 cards in the bag there are fewer than 60 cell objects, so the list has to reuse its
    // cells while scrolling and not make one for each card.
    EXPECT_LT(CardListPanel::Instance()->Owner().GetAllBelow<CardGameObject>(true).Count(), 60);
}

TEST_F(CardPanels, TheBureauShowsAndSellsButNeverEquips) {
    Card worn = Wear(1, 3007, 6);
    Give(kZoukin, 1, 101);
    const int gold = Held(AllItems::Gold);
    // Leaves a question with a callback behind and closes it unanswered. The Sure pressed later in
    // the bureau must not reach this callback, or the test fails.
    ReplaceCardWindowManager::OnShow(worn, worn, [] { ADD_FAILURE() << "an old question was answered"; });
    ClosePopUps();
    ScienceTechnologyManager::Open();
    Wait(0.5f);
    Shot("cards-bureau");
    Tap({"cardItemPanel/Slot1", "Sure", "cardItemPanel/Slot0"});
    EXPECT_EQ(Toast(), "Can not be equip the same type of card, please re-select");
    AwaitPowerShow();
    Tap({"sellSelectButton"});
    // The handler is called for 101 places and accepts 100 marks, so the last call brings the
    // toast. Pressing Cell3 takes one mark back. That leaves 99 sales at 50 each and 101 - 99 = 2
    // cards.
    for (int place = 0; place <= 100; place++)
        ScienceTechnologyManager::Instance()->BtnOfSelectSell(true, Store()->CardList[place]);
    EXPECT_EQ(Toast(), "Can't select more!");
    Wait(2);
    Tap({"Cell3"});
    Shot("cards-bureau-bag");
    Tap({"sureButton"});
    EXPECT_EQ(Held(AllItems::Gold) - gold, 99 * 50);
    EXPECT_EQ(TextAt("CardNumText"), "2");
    Tap({"Cell1"});
    EXPECT_TRUE(IsShown(P::CardInfoPanel));
    Shot("cards-one");
    Back();
    ScienceTechnologyManager::Open();
    EXPECT_TRUE(Seen("cardItemPanel"));
    ScienceTechnologyManager::Instance()->CreatMyCrad(5);
    EXPECT_EQ(Store()->CardList.Count(), 2);
    Back();
    // Opened in the usual way, the panel must not show what belongs to the bureau. The mode set by
    // ScienceTechnologyManager::Open() may not outlast that visit.
    OpenSlots();
    EXPECT_FALSE(Seen("cardItemPanel"));
}

TEST_F(CardPanels, TheScreensFitNarrowAndWideDisplays) {
    // Stepping the id by two gives each slot another kind, since one kind cannot be worn twice.
    // The loop below then takes the same three pictures at each width.
    for (int slot = 0; slot < CardDataManager::kSlots; slot++) Wear(slot, 3003 + 2 * slot, 6);
    Give(3011, 4, 40);
    for (int width : {960, 1680}) {
        Graphics::Resize(width, 720);
        OpenSlots();
        Shot("cards-slots-" + NumberText(width));
        Tap({"BtnList"});
        Shot("cards-list-" + NumberText(width));
        Tap({"Grow"});
        Shot("cards-level-up-" + NumberText(width));
    }
}

}  // namespace
