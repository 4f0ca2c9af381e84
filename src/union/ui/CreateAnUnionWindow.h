// Founding a guild.
#pragma once
#include "union/Founding.h"
#include "union/ui/UnionViews.h"

/// CreateUnion_Window
class CreateAnUnionWindow : public BasePanel<CreateAnUnionWindow, UnionWindow>, public Founding {
public:
    Ref<Image> UnionIcon;
    Ref<InputField> UnionName;
    Ref<Label> ConsumDiamond;
    Ref<TutorialSystem> teach_gonghui2;
    // Place of IconString in UnionHall::iconName. ChooseIcon sets both and redraws the emblem, so
    // neither should be set alone.
    int RandomIconIndex = 0;
    std::string IconString;

    void BtnOfCreateUnion();
    void BtnOfModifyIcon() { ShowPanel(PanelName::ModifyUnionIcon_Window); }
    void ChooseIcon(int index);
    void RefreshIcon(const std::string& name) { UnionViews::ShowEmblem(UnionIcon, name); }

private:
    void _OnEnable() override;
    // Needs no window, as the reply may come after it has closed.
    static void GetUnionInfo(const std::string& txt);
    void FoundNow(const std::string& name);
    void ShowUnionUI();
    // True from the agreed payment until the reply to the founding, to keep a second one from
    // starting.
    bool isClick = false;
};

/// Picks the emblem of the guild that is being founded.
class ModifyUnionIcon_Window : public BasePanel<ModifyUnionIcon_Window, UnionWindow> {
public:
    Ref<Object> unionIcon, iconParent;

    void ClickChoiceUnionIcon(int iconIndex);
    void BtnOfSelectIcon();

private:
    struct UnionIconUI {
        Ref<Object> unionicongo;
        Ref<Image> unioniconhightlight, icon;
    };
    void _Awake() override;
    void _OnEnable() override;
    void SetIconData(Ref<Object> cell);
    // A cell's place here is also its emblem's place in UnionHall::iconName; sorting or removing
    // cells would break that.
    List<UnionIconUI> unionIconList;
    // Only a preselection until BtnOfSelectIcon passes it on.
    int CurrentSelectIndex = 0;
};
