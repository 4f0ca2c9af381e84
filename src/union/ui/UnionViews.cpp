/*
 * Gives the guild's panels their common tools: reused list rows, buttons that can be bound again,
 * tabs, toasts, questions and help texts. It also moves the player between scenes. Both journeys
 * go through Travel, which refuses a second one while the loading panel is on, and then
 * ChangeScene, which covers the screen, loads, clears old panels, opens the new one and finally
 * runs the caller's follow-up.
 */
#include "union/ui/UnionViews.h"

#include "data/DataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "net/replies/ListReplies.h"
#include "save/MPlayerPrefs.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/CellRecord.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "union/UnionHall.h"
#include "union/rows/GroupMsgData.h"
#include "union/ui/UnionInfoWindows.h"
#include "union/ui/WayToTheGuild.h"

FIELDS(UnionWindow, PanelBase) { OPERATION(OnClose); }

Callback<const std::string&> Newest::Only(Callback<const std::string&> answer) {
    // The counter is shared, so it outlives this object while answers are pending. If questions 1
    // and 2 are out, the counter stands at 2 and answer 1 is dropped whenever it comes.
    return [asked = asked_, number = ++*asked_, answer](const std::string& txt) {
        if (number == *asked) answer(txt);
    };
}

namespace UnionViews {

void ShowRows(Object& parent, const Object& pattern, int count) {
    // Rows are kept for reuse: with three children and a count of 5, Row3 and Row4 are added; a
    // later count of 2 hides the last three. `pattern` must not be a child of `parent`, or it
    // would count as a row.
    for (int i = parent.ChildCount(); i < count; i++) pattern.Copy(&parent)->SetName("Row" + NumberText(i));
    for (int i = 0; i < parent.ChildCount(); i++) parent.Child(i)->SetOn(i < count);
    parent.GetAbove<ScrollView>()->Owner().Find("Empty")->SetOn(count == 0);
}

Ref<Label> LabelAt(const Object& row, std::string_view path) { return row.Find(path)->Get<Label>(); }
Ref<Image> ImageAt(const Object& row, std::string_view path) { return row.Find(path)->Get<Image>(); }

void OnPress(Ref<Object> button, const Component* owner, Callback<> action) {
    Ref<CellRecord> record = button->GetOrAdd<CellRecord>();
    record->shown = std::make_shared<Callback<>>(std::move(action));
    Event<>& click = button->Get<Button>()->onClick;
    // Rows are reused, so without this the actions of earlier contents would pile up on the
    // button.
    click.RemoveAll();
    click.Add(owner, [record] {
        // The local pointer keeps the action alive even if it binds this very button anew. The
        // cast relies on `shown` holding a Callback<>, as set above.
        const auto pressed = std::static_pointer_cast<Callback<>>(record->Clicked());
        (*pressed)();
    });
}

void WireTabs(const List<Ref<Toggle>>& toggles, const Component* owner, Callback<int> change) {
    for (int i = 0; i < toggles.Count(); i++)
        toggles[i]->onChange.Add(owner, [change, i](bool on) {
            // A change of tab can report the old toggle going off as well; that one is ignored.
            if (on) change(i);
        });
}

// Both lists must have the same order, with a toggle for each page. The other tabs' images become
// transparent but stay in place.
void ShowTab(const List<Ref<Toggle>>& toggles, const List<Ref<Object>>& pages, int tab) {
    for (int i = 0; i < pages.Count(); i++) {
        pages[i]->SetOn(i == tab);
        toggles[i]->Owner().Get<Image>()->color = {1, 1, 1, i == tab ? 1.f : 0.f};
    }
}

void ShowEmblem(Ref<Image> image, const std::string& icon) {
    if (UnionHall::IsIconContain(icon)) image->sprite = UIGameManager::GetSprite(icon);
}

std::string TimeUntil(DateTime end) {
    return TimeDataManager::CountDown(TimeDataManager::GetDeltaTime(end, TimeDataManager::NowTime().shown));
}

bool TellOutcome(const std::string& reply, const std::string& success) {
    MDebug::Log(reply);
    const URLbackInfo outcome = URLbackInfo::Parse(reply);
    UIGameManager::CreatTips(outcome.status == 1 ? success : outcome.msg);
    return outcome.status == 1;
}

void Confirm(const std::string& question, Callback<> yes) {
    TipsWindow::Instance()->CreatPopWindow(question, std::move(yes), {}, true);
}

void ShowHelp(Help topic) {
    // The value of `topic` is the row's place, so Help::Shop reads row 20 and the table's order
    // matters. The text is set before the panel opens, and "a;b" becomes two parts.
    UnionIntroduction_Window::Introbution =
        Split(DataManager::Instance()->GroupMsgs[static_cast<int>(topic)]->describe, ';');
    UIManagerBase::Instances->OpenPanel(PanelName::UnionIntroduction_Window, true, true);
}

// `scene` is taken by value because the routine goes on after its caller has returned.
static Routine ChangeScene(std::string scene, PanelName panel, Callback<> then) {
    UIGameManager::Instance()->SetCover_MainMask(true);
    auto load = World::LoadScene(scene);
    co_await Until([&] { return load->done; });
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    // Walks a copy, since hiding a panel may change the collection.
    for (auto& [name, object] : List(panels->Panel))
        if (UIManagerBase::JudgeWindow(name)) panels->HidePanel(name);
    // No way back may lead to a panel whose scene is gone.
    for (PanelName left : {PanelName::SearchGameUnionPanel, PanelName::UnionPanel, PanelName::UnionChatPanel})
        panels->DeletePanel(left);
    // The flag holds just for the OpenPanel call between the two assignments, and only if a
    // follow-up leads on from the main panel.
    MainPanelManager::isPassedThrough = panel == PanelName::MainPanel && then;
    panels->OpenPanel(panel, true, true);
    MainPanelManager::isPassedThrough = false;
    then();
}

static void Travel(const std::string& scene, PanelName panel, Callback<> then) {
    Ref<UIGameManager> game = UIGameManager::Instance();
    if (!game->LoadingPanel->IsOn()) game->StartRoutine(ChangeScene(scene, panel, std::move(then)));
}

void showUnionPanel(Ref<TutorialSystem> firstVisit) {
    Travel("Union", PanelName::UnionPanel, [firstVisit] {
        if (MPlayerPrefs::HasKey(WayToTheGuild::FIRST_ENTER_UNION)) return;
        // Noted before the tutorial begins, so one that is broken off doesn't start again.
        MPlayerPrefs::SetInt(WayToTheGuild::FIRST_ENTER_UNION, 1);
        TutorialStepAnaly::BeginTutorial(firstVisit);
    });
}

void OpenMainScene(Callback<> goOn) { Travel("0-0", PanelName::MainPanel, std::move(goOn)); }

}  // namespace UnionViews
