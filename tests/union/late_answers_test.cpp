// Answers of the guild service that come when the player has gone on.
#include "support/UnionTest.h"
#include "union/ui/UnionMemberManagerWindow.h"
#include "union/ui/UnionPanelManager.h"

using P = PanelName;

class LateUnion : public UnionTest {
protected:
    // Has to be called before the step that sends the request.
    void Delay(const std::string& request, double seconds) { local->React(request, {.delay = seconds}); }
    // Later requests of this name are answered without the delay again, while one sent earlier is
    // still on its way.
    void Soon(const std::string& request) { local->React(request, {}); }
};

TEST_F(LateUnion, ANoticeThatIsBeingWrittenStays) {
    Found();
    Tap({"unionManagerGo", "UnionManager_Window/Notice"});
    Type("NoticeTxt", "At dusk");
    Delay("modifyAllianceInfo", 5);
    Tap({"ModifyUnionNotice_Window/Sure"});
    Escape();
    EXPECT_FALSE(IsShown(P::ModifyUnionNotice_Window));
    Tap({"UnionManager_Window/Notice"});
    Type("NoticeTxt", "At dawn");
    // The answer to the first notice arrives now. The guild takes that text, but the window and
    // the unsent second text must stay.
    Wait(5);
    EXPECT_EQ(Guild().notice, "At dusk");
    EXPECT_TRUE(IsShown(P::ModifyUnionNotice_Window));
    EXPECT_EQ(TextAt("NoticeTxt"), "At dawn");
}

TEST_F(LateUnion, WhoHasJoinedAGuildMeanwhileStaysInIt) {
    Delay("queryUserAllianceId", 8);
    UIManagerBase::Instances->OpenPanel(P::Chat_Window, true, true);
    Wait(1);
    Press("Chat_Window/Close");
    Wait(1);
    Soon("queryUserAllianceId");
    PressGuild();
    Type("InputFieldIDName", "Dawnwatch");
    Tap({"SearchGameUnionPanel/Search", "Row0/Join"});
    Arrive();
    ASSERT_TRUE(IsShown(P::UnionPanel));
    const int guild = MyGuild::MyUnionID();
    Wait(8);
    EXPECT_EQ(MyGuild::MyUnionID(), guild);
    // The hall asks the guild again. A player whose guild had been lost would land on the main
    // panel here.
    UnionPanelManager::RefreshUnionUI();
    Arrive();
    EXPECT_TRUE(IsShown(P::UnionPanel));
}

TEST_F(LateUnion, AMemberWhoWasSentOutDoesNotComeBack) {
    Found();
    Tap({"UnionPanel/Members", "ApplicationsTab", "RequestList/Row0/Approve"});
    Escape();
    // The first opening waits six seconds for its list, the second gets one at once. The old list
    // arrives after the dismissal.
    Delay("getAllianceUsers", 6);
    Tap({"UnionPanel/Members"});
    Soon("getAllianceUsers");
    Escape();
    Tap({"UnionPanel/Members"});
    Ref<UnionMemberManagerWindow> window = World::FindFirst<UnionMemberManagerWindow>();
    const int before = window->unionMemberList.Count();
    EXPECT_EQ(before, 2);
    Tap({"MemberList/Row1/Button2", "confirm"});
    EXPECT_EQ(window->unionMemberList.Count(), before - 1);
    Wait(7);
    EXPECT_EQ(window->unionMemberList.Count(), before - 1);
}
