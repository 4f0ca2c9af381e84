// A player with 500 cards in the bag and a flash card in every slot.
#include "bench/Played.h"
#include "gear/cards/ui/CardBreak.h"
#include "gear/cards/ui/CardLevelUpmanager.h"
#include "support/HeroPanelTest.h"

namespace {

constexpr double kFrame = 1.0 / 60;

// Shared by the measurements below: each calls OwnCards first and then times its own step.
struct CardCollector : Played<HeroPanelTest> {
    static void OwnCards(int count = 500) {
        constexpr int kFirstId = 3001;
        Ref<CardDataManager> store = CardDataManager::Instance();
        // Two ids and two values of the second argument mix in a cycle of four: 3001 with 4, 3002
        // with 4, 3001 with 5, 3002 with 5.
        for (int i = 0; i < count; i++)
            store->CardList.push_back(store->CreateCard(kFirstId + i % 2, 4 + i / 2 % 2, false));
        store->SortCardList();
        for (int slot = 0; slot < CardDataManager::kSlots; slot++) {
            store->CardEquipList[slot] =
                store->CreateCard(kFirstId + slot, CardDataManager::kTopStars, false);
            store->CreatFlashCrad(store->CardEquipList[slot]);
        }
        // Hands over a card beforehand, because SlowestOpening opens the level-up panel by its
        // name alone. The list must not be empty here.
        CardLevelUpmanager::OnShow(store->CardList.front());
    }
    /// In frames, with the frame that follows.
    double SlowestOpening() {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        double slowest = 0;
        // Timed are the opening and one frame. Hiding comes after the clock has stopped, so it
        // costs nothing here and the next panel doesn't open on top of this one.
        const auto open = [&](PanelName name, const std::function<void()>& show) {
            slowest = std::max(slowest, ProcessorSeconds([&] {
                                   show();
                                   Frames();
                               }));
            panels->HidePanel(name);
        };
        for (PanelName name :
             {PanelName::ScienceTechnologyPanel, PanelName::CardListPanel, PanelName::CardLevelUpPanel})
            open(name, [&] { panels->OpenPanel(name, true, true); });
        // This window is opened through its own OnShow, which takes a card; the name serves just
        // to hide it again.
        open(PanelName::CardBreak_Window,
             [] { CardBreak::OnShow(CardDataManager::Instance()->CardList.back(), {}); });
        return slowest / kFrame;
    }
};

// Play runs in a process of its own, so no panel has been opened before and one-time work is in
// the number.
struct FirstCardOpening : CardCollector {
    double Measure() {
        OwnCards();
        return SlowestOpening();
    }
};
const Compare first("opening the slowest card panel for the first time", "one frame at 60 a second",
                    AtMost(3), Play<FirstCardOpening>);

struct CardReopening : CardCollector {
    double Measure() {
        OwnCards();
        // The result is dropped: this round takes the one-time work, and the next one is measured.
        SlowestOpening();
        return SlowestOpening();
    }
};
const Compare again("opening the slowest card panel again", "one frame at 60 a second", AtMost(1),
                    Play<CardReopening>);

struct Grant : CardCollector {
    double Measure() {
        constexpr int kOwned = 5000, kTimes = 200;
        OwnCards(kOwned);
        const double seconds = ProcessorSeconds([] {
            for (int i = 0; i < kTimes; i++)
                UIGameManager::AddAllData(3001 + i % 2, 1, OUTPUTTYPE::GiftPack, 1 + i % 5, true);
        });
        // Each grant must have added exactly one card, 5,200 in the end. Otherwise the expectation
        // fails and Play gives no number.
        EXPECT_EQ(CardDataManager::Instance()->CardList.Count(), kOwned + kTimes);
        // The cost of one grant in frames; the limit of 0.5 is about 8.3 milliseconds.
        return seconds / kTimes / kFrame;
    }
};
const Compare grant("granting a card to a player who has 5,000", "one frame at 60 a second", AtMost(0.5),
                    Play<Grant>);

}  // namespace
