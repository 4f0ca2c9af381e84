// What all panels have in common. A panel class derives from BasePanel<T> (BasePanel.h).
// More of its source: hub/ui/PanelGates.cpp, recharge/ui/StageGifts.cpp.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
struct Sprite;
}  // namespace engine

class PanelBase : public Drawn {
public:
    PanelName CurrentPanelName = PanelName::Null;  ///< read from the object's name when the panel is created
    bool NotNeedReturn = false;                    ///< enters neither the history nor the back stack
    bool NotNeedConsumeLable = false;              ///< the resource bar is hidden while the panel is shown
    bool dontSaveOnLoad = false;                   ///< not opened again after a battle
    bool isWindow = false;                         ///< declared for layouts; pop-ups are told by their name
    bool isWhole = false;  ///< its class was made, and the last showing brought to its end, without an error
    Event<> function;      ///< with a listener in the layout it replaces the default way back

    // ---- ways to other panels
    /// Hides this panel when `name` is a normal panel that may open, then opens `name`.
    void ShowPanel(PanelName name, bool openMask = true);
    void HidePanelSelf();
    void HidePanel(PanelName name);
    void BaseReturn();
    /// Through the gates: CheckCondition may refuse or send the player elsewhere.
    void InterfaceJump(PanelName name);
    void InterfaceJump(const std::string& goName);
    void InterfaceJump(const Ref<Object>& go);
    /// For layouts: press="JumpTo(WShopPanel)".
    void JumpTo(std::string name) { InterfaceJump(name); }
    void OpenByName(std::string name);

    /// The panel that opens instead; Null opens nothing. Six targets wait for the story's progress.
    virtual PanelName CheckCondition(PanelName name);
    virtual void DoThingsWhenJump(PanelName name) {}
    /// Drawn together with the panel.
    virtual void SetRedPoint() {}

    // ---- what a service tells
    /// Asks for what the panel shows of others. Runs after _OnEnable(), and again once another hour has
    /// begun: with it a new day, or the arena's new week.
    virtual void AskService() {}
    /// This showing has got what it asked for. From then on it asks quietly: nothing waits for the answer,
    /// and without one all stays as it is.
    bool isAnswered = false;
    /// For an answer that means this showing alone: it is dropped once the panel was closed, though it may be
    /// open again.
    template <class F>
    auto WhileShown(F call) const {
        return Weak(this,
                    [this, showing = showing_, call = std::move(call)]<class... A>(
                        A&&... arguments) -> decltype(void(std::declval<const F&>()(std::declval<A>()...))) {
                        if (showing == showing_ && IsOn()) call(std::forward<A>(arguments)...);
                    });
    }

    // ---- tools
    using CreatBackpackCellSuccessEvent = Callback<Ref<Object>>;
    /// Adds `Num` cells after the `Begin` that are there, rounded up to whole rows of `RowNum`, and fits the
    /// content's size.
    static void CreatBackpackCell(Ref<Object> Cell, Ref<Object> ParentNode, int Begin, int Num, int RowNum,
                                  const CreatBackpackCellSuccessEvent& events, const std::string& CellName);
    /// Destroys the cells beyond those needed, by whole rows and never below `DefaultNumOfRow` rows.
    static void CheckCellnum(Ref<Object> ParentNode, int NeedNum, int RowNum, int DefaultNumOfRow);
    template <class N>
    static void CheckCellnum(Ref<Object> ParentNode, int NeedNum, int RowNum, int DefaultNumOfRow,
                             List<N>* list) {
        if (NeedNum >= ParentNode->ChildCount()) return;
        CheckCellnum(ParentNode, NeedNum, RowNum, DefaultNumOfRow);
        if (list && static_cast<int>(list->size()) > ParentNode->ChildCount())
            list->resize(static_cast<size_t>(ParentNode->ChildCount()));
    }
    static void SetShowStar(const List<Ref<Object>>& StarManager, int ShowNum);
    static void SetShowStar(Ref<Object> StarManager, int ShowNum);
    /// Shows one model under a parent; the old one is destroyed at once, or at the end of the frame.
    static void SetModel(Ref<Object> ParentNode, Ref<Object> Model) { SetModel(ParentNode, Model, true); }
    static void SetModelNotImmediate(Ref<Object> ParentNode, Ref<Object> Model) {
        SetModel(ParentNode, Model, false);
    }
    static void RotateModelParent(Ref<Object> parent);
    static void DealSelect(Ref<Image> obj, const List<std::shared_ptr<const engine::Sprite>>& sprite);
    static void SetSprite(std::shared_ptr<const engine::Sprite> Default,
                          std::shared_ptr<const engine::Sprite> HighLight, Ref<Image> Click,
                          Ref<Image>& Current);
    int GetPanelLayer();
    void SetPanelLayer(int layer);
    static void BaseDebug(const std::string& str);
    /// Draws whether a gift offer opens in the stage, and opens it.
    static bool JudgeOpenGift(int mapID, int Point);
    /// In game time; hiding or destroying the panel cancels it.
    void DelayAction(float delayTime, Callback<> after);
    static Routine Delay(float delayTime, Callback<> after);

protected:
    /// CheckCondition for a player at that progress of the story.
    static PanelName CheckGates(PanelName name, int progress);
    virtual void _Awake() {}
    virtual void _OnDisable() {}
    /// Replacements call the base's version.
    virtual void _OnDestroy() {}
    virtual void SetSelf() = 0;
    virtual void ClearSelf() = 0;

private:
    void OnCreated() final;
    void OnShown() final;
    void OnHidden() final;
    void OnDestroyed() final;
    void DrawAnew() final;
    void GoBack();
    static int64_t ThisHour();
    static void SetModel(Ref<Object> ParentNode, Ref<Object> Model, bool atOnce);

    bool isMade_ = false;
    int showing_ = 0;      ///< counts them
    int64_t askedIn_ = 0;  ///< the hour
};
