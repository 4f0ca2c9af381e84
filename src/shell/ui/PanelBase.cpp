/*
 * Runs a panel from creation to destruction and gives panels their common tools. Creation binds
 * the panel to an enum name, under which each showing enters it in the manager's history and in
 * the shared stack of ways back, unless NotNeedReturn is set. OnShown() then calls the derived
 * class in a fixed order: _OnEnable(), AskService(), Draw(), SetRedPoint(). Hiding withdraws the
 * way back, and moves between panels go through UIManagerBase. The remaining functions fill and
 * trim rows of cells and swap stars, models and sprites.
 */
#include "shell/ui/PanelBase.h"

#include "engine/content/Assets.h"
#include "engine/platform/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "shell/SendPageJumpManager.h"
#include "shell/TeamPower.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/About.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(PanelBase, Drawn) {
    FIELD(NotNeedReturn);
    FIELD(NotNeedConsumeLable);
    FIELD(dontSaveOnLoad);
    FIELD(isWindow);
    FIELD(function);
    OPERATION(BaseReturn);
    OPERATION(HidePanelSelf);
    OPERATION(JumpTo);
    OPERATION(OpenByName);
}

// ---- Life

void PanelBase::OnCreated() {
    SetSelf();
    // The object's name is the panel's identity: history, stack and manager calls all use the
    // value parsed here, so a wrong name must fail before anything else runs.
    if (!UIManagerBase::isEnumKey(Owner().Name()) || !ParseEnum(Owner().Name(), CurrentPanelName))
        throw std::runtime_error("\"" + Owner().Name() + "\" is no name of a panel");
    if (dontSaveOnLoad) {
        // The list is shared and outlives this object, so a panel created a second time must not
        // enter its name twice.
        auto& list = UIManagerBase::beDestroyPanel;
        if (std::find(list.begin(), list.end(), CurrentPanelName) == list.end())
            list.push_back(CurrentPanelName);
    }
    _Awake();
    isMade_ = true;
}

/// The battle's own controls cover nothing.
static bool CoversFight(PanelName panel) {
    return UIGameManager::isInGame() && panel != PanelName::FightPanel && panel != UIManagerBase::kPowerSign;
}

void PanelBase::OnShown() {
    // Cleared first and set in the last line, so an exception from any hook in between leaves it
    // false.
    isWhole = false;
    Ref<UIManagerBase> manager = UIManagerBase::Instances;
    if (!NotNeedReturn && manager) {
        // Taken out before it is added, so a panel shown again moves to the end of the history.
        manager->DeletePanel(CurrentPanelName);
        manager->UIPanel.push_back(CurrentPanelName);
        Ref<PanelBase> self = this;
        // Pop-ups lie above a full panel even when they came first, so the way back closes them first.
        auto& stack = UIManagerBase::action;
        auto isPopUp = [](auto& pair) { return UIManagerBase::JudgeWindow(pair.first); };
        // If a full panel B is shown over a stack of A and a pop-up, the order becomes A, B,
        // pop-up. Without a pop-up in the stack the search yields end(), and B goes last.
        auto place =
            UIManagerBase::JudgeWindow(CurrentPanelName) ? stack.end() : std::ranges::find_if(stack, isPopUp);
        stack.emplace(place, CurrentPanelName, [self] {
            if (self->function.LayoutCount() > 0)
                self->function();
            else
                self->GoBack();
        });
    }
    if (NotNeedConsumeLable) UIGameManager::ShowConsumeAndSetting(false);
    if (CoversFight(CurrentPanelName)) NoteArrival(Owner());
    FollowChanges();
    // Raised before the hooks run, because callbacks they wrap in WhileShown() keep this number
    // and are dropped once it differs.
    showing_++;
    isAnswered = false;
    if (auto* about = dynamic_cast<OpenedAbout*>(this)) about->TakeQuestion();
    _OnEnable();
    askedIn_ = ThisHour();
    AskService();
    Draw();
    // A pop-up does not count as the page that a jump starts from, so the full panel noted earlier
    // stays.
    if (!UIManagerBase::JudgeWindow(CurrentPanelName)) {
        SendPageJumpManager::fromPanelName = CurrentPanelName;
        TeamPower::Note();
    }
    SetRedPoint();
    isWhole = isMade_;
}

// Division drops the rest, so 10:05 and 10:59 give the same number, while 10:59 and 11:00 give
// different ones.
int64_t PanelBase::ThisHour() { return TimeDataManager::NowTime().shown.ticks / (3600 * TimeSpan::kSecond); }

// A redraw is no new showing: _OnEnable() does not run and showing_ stays, so callbacks from
// WhileShown() remain valid.
void PanelBase::DrawAnew() {
    if (std::exchange(askedIn_, ThisHour()) != askedIn_) AskService();
    Draw();
    SetRedPoint();
}

void PanelBase::OnHidden() {
    if (!NotNeedReturn) {
        auto& stack = UIManagerBase::action;
        // Searched by name, since the panel being hidden need not be the last in the stack.
        auto own = std::find_if(stack.begin(), stack.end(),
                                [&](auto& pair) { return pair.first == CurrentPanelName; });
        if (own != stack.end()) stack.erase(own);
        // A full panel stays in the history when hidden, so that a later way back can return to
        // it.
        if (UIManagerBase::JudgeWindow(CurrentPanelName) && UIManagerBase::Instances)
            UIManagerBase::Instances->DeletePanel(CurrentPanelName);
    }
    if (NotNeedConsumeLable) UIGameManager::ShowConsumeAndSetting(true);
    // If this is 3 and _OnDisable() shows the panel again, showing_ becomes 4, and the question
    // taken by that showing must not be dropped.
    const int ended = showing_;
    _OnDisable();
    // What followed may have opened it anew.
    if (auto* about = dynamic_cast<OpenedAbout*>(this); about && ended == showing_) about->DropQuestion();
}

void PanelBase::OnDestroyed() {
    _OnDestroy();
    ClearSelf();
}

/// The way back of a panel whose layout gives none of its own.
void PanelBase::GoBack() {
    Ref<UIManagerBase> manager = UIManagerBase::Instances;
    PanelName name = CurrentPanelName;
    manager->HidePanel(name);
    // Closing a pop-up uncovers what lies beneath, so nothing has to be opened.
    if (UIManagerBase::JudgeWindow(name)) return;
    // Must come before LastFullPanel(), which could otherwise name the panel just left.
    manager->DeletePanel(name);
    manager->OpenOrMainPanel(manager->LastFullPanel());
}

// ---- Ways to other panels

void PanelBase::ShowPanel(PanelName name, bool openMask) {
    Ref<UIManagerBase> manager = UIManagerBase::Instances;
    // This panel makes way only for a full panel that may open. Under a pop-up it stays, and a
    // refused target must not leave the screen bare.
    if (!UIManagerBase::JudgeWindow(name) && UIManagerBase::CanOpenPanel(name))
        manager->HidePanel(CurrentPanelName);
    manager->OpenPanel(name, true, openMask);
}
void PanelBase::HidePanelSelf() { UIManagerBase::Instances->HidePanel(CurrentPanelName); }
void PanelBase::HidePanel(PanelName name) { UIManagerBase::Instances->HidePanel(name); }
void PanelBase::BaseReturn() { UIManagerBase::Instances->MyReturn(); }

void PanelBase::InterfaceJump(PanelName name) {
    PanelName target = CheckCondition(name);
    if (target == PanelName::Null) return;
    // From here on only `target` counts, since the gates may have put another panel in place of
    // `name`.
    DoThingsWhenJump(target);
    ShowPanel(target, true);
}
void PanelBase::InterfaceJump(const std::string& goName) {
    PanelName name;
    if (!ParseEnum(goName, name)) throw std::runtime_error("\"" + goName + "\" is no name of a panel");
    InterfaceJump(name);
}
void PanelBase::InterfaceJump(const Ref<Object>& go) { InterfaceJump(go->Name()); }
// Passes by CheckCondition() and DoThingsWhenJump(), and ignores an unknown name where
// InterfaceJump() throws.
void PanelBase::OpenByName(std::string goName) {
    PanelName name;
    if (ParseEnum(goName, name)) ShowPanel(name, true);
}

// ---- Cells

static void FitContent(Object& parent, int RowNum) {
    Ref<ScreenBox> box = parent.Get<ScreenBox>();
    if (!box) return;
    Vec2 size = box->Size();
    auto count = static_cast<float>(parent.ChildCount());
    if (Ref<GridLayout> grid = parent.Get<GridLayout>()) {
        // Rounds up: 7 children in rows of 3 give (7 + 2) / 3 = 3 rows. Callers raise RowNum to at
        // least 1, which keeps the division valid.
        int rows = (parent.ChildCount() + RowNum - 1) / RowNum;
        box->SetSize({static_cast<float>(RowNum) * (grid->cellSize.x + grid->spacing.x),
                      static_cast<float>(rows) * (grid->cellSize.y + grid->spacing.y)});
    } else if (Ref<ListLayout> list = parent.Get<ListLayout>()) {
        Vec2 cells;
        for (int i = 0; i < parent.ChildCount(); i++)
            if (auto cell = parent.Child(i)->GetBox()) cells += cell->Size();
        // Only the list's own direction is resized, with one spacing for each child: three cells
        // 100 high and a spacing of 10 give 330.
        if (list->vertical)
            box->SetSize({size.x, cells.y + list->spacing * count});
        else
            box->SetSize({cells.x + list->spacing * count, size.y});
    }
}

void PanelBase::CreatBackpackCell(Ref<Object> Cell, Ref<Object> ParentNode, int Begin, int Num, int RowNum,
                                  const CreatBackpackCellSuccessEvent& events, const std::string& CellName) {
    RowNum = std::max(1, RowNum);
    // With Begin 5, Num 4 and RowNum 4 the rest is 1, so 7 cells are added and the 12 fill three
    // rows.
    int rest = (Begin + Num) % RowNum;
    int count = rest ? Num + RowNum - rest : Num;
    for (int i = 0; i < count; i++) {
        Ref<Object> cell = Cell->Copy(ParentNode.Get());
        cell->SetLocalScale({1, 1, 1});
        cell->SetLocalPosition({0, 0, 0});
        cell->SetName(CellName + std::to_string(Begin + i));
        cell->SetOn(true);
        // Runs for the cells that merely fill up the row too, so the callback has to cope with
        // more than `Num` of them.
        if (events) events(cell);
    }
    FitContent(*ParentNode, RowNum);
}

void PanelBase::CheckCellnum(Ref<Object> ParentNode, int NeedNum, int RowNum, int DefaultNumOfRow) {
    if (NeedNum >= ParentNode->ChildCount()) return;
    RowNum = std::max(1, RowNum);
    // NeedNum 7, RowNum 4 and a default of 3 rows keep max(2, 3) * 4 = 12 cells. The loop needs
    // DestroyNow(), because it ends only when the child count falls at once.
    int keep = std::max((NeedNum + RowNum - 1) / RowNum, DefaultNumOfRow) * RowNum;
    while (ParentNode->ChildCount() > keep) ParentNode->Child(ParentNode->ChildCount() - 1)->DestroyNow();
    FitContent(*ParentNode, RowNum);
}

// Too large a number changes no star; zero or less turns them all off.
void PanelBase::SetShowStar(const List<Ref<Object>>& StarManager, int ShowNum) {
    if (ShowNum > static_cast<int>(StarManager.size())) {
        MDebug::Log("参数错误");
        return;
    }
    for (size_t i = 0; i < StarManager.size(); i++) StarManager[i]->SetOn(static_cast<int>(i) < ShowNum);
}
void PanelBase::SetShowStar(Ref<Object> StarManager, int ShowNum) {
    List<Ref<Object>> stars;
    for (int i = 0; i < StarManager->ChildCount(); i++) stars.push_back(StarManager->Child(i));
    SetShowStar(stars, ShowNum);
}

// ---- Models and sprites

void PanelBase::SetModel(Ref<Object> ParentNode, Ref<Object> Model, bool atOnce) {
    if (!Model) {
        MDebug::LogError("模型是空！");
        return;
    }
    if (Ref<Object> old = ParentNode->Child(0)) {
        if (old->Name() == Model->Name()) {
            MDebug::Log("模型一致");
            old->SetOn(true);
            return;
        }
        if (atOnce)
            old->DestroyNow();
        else
            old->Destroy();
    }
    Ref<Object> model = Model->Copy(ParentNode.Get());
    // The next call compares this name to tell whether the same model is already there.
    model->SetName(Model->Name());
    model->SetLocalPosition({0, 0, 0});
    model->SetLocalScale(Model->LocalScale());
    model->SetLocalAngles(Model->LocalAngles());
    model->SetOn(true);
}

void PanelBase::RotateModelParent(Ref<Object> parent) {
    parent->RotateAround(parent->Position(), {0, 1, 0}, Input::Axis("Mouse X") * -8);
}

void PanelBase::DealSelect(Ref<Image> obj, const List<SpritePtr>& sprite) {
    // Picture 5 turns into 3 and anything else into 5, so the list needs at least six entries.
    obj->sprite = obj->sprite == sprite.at(5) ? sprite.at(3) : sprite.at(5);
}

void PanelBase::SetSprite(SpritePtr Default, SpritePtr HighLight, Ref<Image> Click, Ref<Image>& Current) {
    // Without this, a second click on the same image would highlight it and then set it back to
    // Default. `Current` is the caller's own variable and may start out null.
    if (Current == Click) return;
    Click->sprite = HighLight;
    if (Current) Current->sprite = Default;
    Current = Click;
}

// Even reading the layer adds a Canvas to an object that has none.
int PanelBase::GetPanelLayer() { return Owner().GetOrAdd<Canvas>()->order; }
void PanelBase::SetPanelLayer(int layer) { Owner().GetOrAdd<Canvas>()->order = layer; }
void PanelBase::BaseDebug(const std::string& str) { MDebug::Log(str); }

void PanelBase::DelayAction(float delayTime, Callback<> after) {
    StartRoutine(Delay(delayTime, std::move(after)));
}
// `after` is taken by value, so the coroutine keeps its own copy through the wait.
Routine PanelBase::Delay(float delayTime, Callback<> after) {
    co_await Seconds(delayTime);
    if (after) after();
}
