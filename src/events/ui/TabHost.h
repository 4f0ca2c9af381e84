// A centre: a window with tabs, each of which shows a page. Pages are templates, made when first chosen.
#pragma once
#include "shell/ui/BasePanel.h"

/// A tab's button; the part `centre-tab` carries it.
class GiftButtonObject : public Component {
public:
    Ref<Object> self, noSelect, select, redDot;
    void ShowChosen(bool chosen);
};

/// class MyCentre : public BasePanel<MyCentre, TabHost>; its layout uses the part `centre`.
class TabHost : public PanelBase {
public:
    // By the tab's index.
    List<Ref<GiftButtonObject>> giftButton;
    List<Ref<Object>> giftPanelParent;
    List<std::string> giftPanelName;

    /// The tabs that are offered, and the one that is open.
    void Draw() override;

protected:
    virtual bool IsOffered(int index) const { return true; }
    /// A page that is there already is shown anew.
    void ShowTab(int index);
    void ShowDot(int index, bool on) { giftButton[index]->redDot->SetOn(on); }
    void HidePages();

private:
    void OnLateFrame() override { LiftPage(); }
    void LiftPage();
    Ref<Object> page_;
    int open_ = -1;
};
