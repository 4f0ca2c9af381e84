// The player's name and picture, chosen in their two windows.
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/PlayerHeadManager.h"
#include "hub/ui/ReNamePanelManager.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

namespace {

struct Identity : GameRun {
    PlayerData& Player() { return PlayerDataManager::Instance()->Player; }
    void Open(PanelName name) {
        UIManagerBase::Instances->OpenPanel(name, true, true);
        Frames(2);
    }
};

TEST_F(Identity, TheFirstNewNameIsFree) {
    ToHub();
    Open(PanelName::ReName_Window);
    Ref<ReNamePanelManager> window = ReNamePanelManager::Instance();
    EXPECT_TRUE(window->free->IsOn());
    EXPECT_FALSE(window->diamond->IsOn());
    // A copy that outlives the loop, since one of the cases keeps a pointer to its characters.
    std::string own = Player().PlayerName;
    struct Case {
        const char *name, *toast;
    };
    // Five letters are too few. The message about illegal characters ends with the offending ones
    // in their order, so the third case shows both the hyphen and the space.
    for (Case c : {Case{"abcde", "The name entered is too short!"},
                   {"ab_cdef", "Contains illegal characters_"},
                   {"a- bcdef", "Contains illegal characters- "},
                   {"一二三四五六七",
                    "The name entered is too long! (should be less than 12 letters or 6 Chinese characters)"},
                   {own.c_str(), "Repeat nickname, modify and try again!"}}) {
        window->input->SetText(c.name);
        window->BtnOfSure();
        EXPECT_EQ(Toast(), c.toast);
        // A refused name must not leave the window locked, or the next try would be turned away.
        EXPECT_TRUE(window->canNickName);
    }
    // The first two are 18 bytes each in UTF-8, while the seven characters refused above are 21. A
    // comma is allowed.
    for (const char* good : {"一二三四五六", "abcdefghijklmnopqr", "a,bcde"})
        EXPECT_TRUE(window->JudgeName(good)) << good;
    EXPECT_EQ(Calls("updateUserT"), 0);

    window->input->SetText("Wanderer");
    Press("OK");
    // The name, the closed window and the raised count are looked at after the server has had time
    // to answer.
    Wait(3);
    EXPECT_EQ(Player().PlayerName, "Wanderer");
    EXPECT_EQ(TextAt("MainPanel/Profile/Name"), "Wanderer");
    EXPECT_FALSE(IsShown(PanelName::ReName_Window));
    EXPECT_EQ(MPlayerPrefs::GetInt("changNameNum"), 1);

    // The next one costs 200 diamonds.
    ItemsManager::Instances()->SetItems(Items::Diamond, 199);
    Open(PanelName::ReName_Window);
    EXPECT_EQ(window->input->Text(), "") << "the last one is gone, so nothing is typed behind it";
    EXPECT_TRUE(window->diamond->IsOn());
    window->input->SetText("Another");
    window->BtnOfSure();
    EXPECT_EQ(Toast(), "Insufficient diamonds, please recharge the diamonds and try again!");
    EXPECT_EQ(Calls("updateUserT"), 1);
    ItemsManager::Instances()->SetItems(Items::Diamond, 250);
    // The first press sends the request, the second meets the lock. So one call is added and 200
    // are paid once: 250 - 200 = 50.
    window->BtnOfSure();
    window->BtnOfSure();
    EXPECT_EQ(Toast(), "Modifying the nickname, please don't click again!");
    Wait(3);
    EXPECT_EQ(Calls("updateUserT"), 2);
    EXPECT_EQ(Player().PlayerName, "Another");
    EXPECT_EQ(ItemsManager::Instances()->GetItems(Items::Diamond), 50);

    // Plays a refusal by the server: the lock is set as during a request, then the answer is
    // handed in directly. It must open the lock and leave the name alone.
    window->Name = "Refused";
    window->canNickName = false;
    window->callback(false, "");
    EXPECT_EQ(Toast(), "Name modification failed, there may be illegal characters!");
    EXPECT_TRUE(window->canNickName);
    EXPECT_EQ(Player().PlayerName, "Another");
}

TEST_F(Identity, ANameThatWasNeverPaidForIsGivenBack) {
    ToHub();
    // One change is already used, so this one has to be paid for.
    MPlayerPrefs::SetInt("changNameNum", 1);
    PlayerDataManager::Instance()->SavePlayerName("Ownname");
    ItemsManager::Instances()->SetItems(Items::Diamond, 200);
    Open(PanelName::ReName_Window);
    Ref<ReNamePanelManager> window = ReNamePanelManager::Instance();
    auto ask = [&] {
        window->input->SetText("Another");
        window->BtnOfSure();
    };
    auto nameAtServer = [] { return LTolvane::Instance()->NickName(); };

    // The answer takes a second, which leaves time to spend a diamond between the asking and the
    // paying.
    local->React("updateUserT", {.delay = 1});
    ask();
    ItemsManager::Instances()->SetItems(Items::Diamond, 199);  // spent while the server is asked
    // After 1.5 seconds the first answer is in, but 199 could not pay. A second request is now
    // giving the old name back, so the lock still holds although the 200 are there again.
    Wait(1.5f);
    ItemsManager::Instances()->SetItems(Items::Diamond, 200);
    ask();
    EXPECT_EQ(Toast(), "Modifying the nickname, please don't click again!") << "the old one is on its way";
    Wait(2);
    EXPECT_EQ(Player().PlayerName, "Ownname");
    EXPECT_EQ(nameAtServer(), "Ownname");
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 200);

    // The server takes the name, but no answer reaches the game. It can't know whether to pay.
    local->React("updateUserT", {.copies = 0});
    ask();
    Frames(2);
    std::string file;
    // Read from the disk and not from memory, because only what is in the file outlasts a game
    // closed at this moment.
    Files::Read(Preferences::File(), file);
    EXPECT_NE(file.find("nameAsked"), file.npos) << "the game may be closed before the answer";
    Wait(2);
    EXPECT_EQ(nameAtServer(), "Another");
    local->React("updateUserT", {});
    ReNamePanelManager::CheckName();  // as the next start does
    Wait(2);
    EXPECT_EQ(nameAtServer(), "Ownname");
    // Once the name is given back the note is settled, so a further check must not ask the server
    // again.
    const int calls = Calls("updateUserT");
    ReNamePanelManager::CheckName();
    EXPECT_EQ(Calls("updateUserT"), calls) << "it is settled";
}

TEST_F(Identity, PicturesOfOwnedHeroesAndEvents) {
    ToHub();
    // The number in the key is the place of the picture among the event pictures, and 1 unlocks
    // it.
    MPlayerPrefs::SetInt("hahi1", 1);
    Player().icon = "diamond";
    Open(PanelName::PlayerHeadPanel_Window);
    Ref<PlayerHeadManager> window = PlayerHeadManager::Instance();
    EXPECT_EQ(window->headIconList.back(), "name_phoenix");
    // The present icon is none of those offered, so nothing is marked, and OK closes the window
    // without changing it.
    EXPECT_EQ(window->CurHeadIconIndex, -1);
    Press("OK");
    EXPECT_EQ(Player().icon, "diamond");
    EXPECT_FALSE(IsShown(PanelName::PlayerHeadPanel_Window));

    window->activityHead = std::vector<std::string>(20, "name_kraken");
    for (int i = 0; i < 20; i++) MPlayerPrefs::SetInt("hahi" + std::to_string(i), 1);
    window->activityHead[3] = "name_dragon_1";
    // Pictures of heroes come first, those of events after them, so event i lies at heroes + i.
    size_t heroes = RoleDataManager::Instance()->getHeadIconList().size();
    Player().icon = "name_dragon";
    Open(PanelName::PlayerHeadPanel_Window);
    // "name_dragon" finds "name_dragon_1": the number at the end does not matter.
    EXPECT_EQ(window->CurHeadIconIndex, static_cast<int>(heroes) + 3);
    // Cells are made in whole rows of four. Those left over at the end stay off, which is why the
    // shown ones are counted apart.
    EXPECT_EQ(window->PlayerHeadUIList.size() % 4, 0u);
    size_t shown = 0, lit = 0;
    for (auto& cell : window->PlayerHeadUIList) {
        shown += cell.PlayerHeadGo->IsOn();
        lit += cell.PlayerHeadHighLight->Owner().IsOn();
    }
    EXPECT_EQ(shown, heroes + 20);
    EXPECT_EQ(lit, 1u);
    Wait(0.5f);
    Shot("head-chooser");
    // Of many equal pictures the last one is found: 19 is the last of the twenty places.
    EXPECT_EQ(window->GetHeadIndex("name_kraken"), static_cast<int>(heroes) + 19);
    window->headIconList.push_back("head_quillar_1");
    // Here the beginnings differ too, "head" against "name", and the middle part alone matches.
    EXPECT_EQ(window->GetHeadIndex("name_quillar"), static_cast<int>(heroes) + 20) << "a new player's icon";
    Press("Head_" + std::to_string(heroes));
    Press("OK");
    EXPECT_EQ(Player().icon, "name_kraken");
    // The choice is in the stored player as well, not just in the one in memory.
    EXPECT_EQ(PlayerData::Parse(Preferences::GetText("1")).icon, "name_kraken");
}

}  // namespace
