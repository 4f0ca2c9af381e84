// Founding a guild.
#pragma once
#include "union/ui/UnionViews.h"

/// CreateUnion_Window
class CreateAnUnionWindow : public BasePanel<CreateAnUnionWindow, UnionWindow> {
public:
    static constexpr int BuildUnionPrice = 2000;  ///< diamonds

    Ref<Image> UnionIcon;
    Ref<InputField> UnionName;
    Ref<Label> ConsumDiamond;
    Ref<TutorialSystem> teach_gonghui2;
    int RandomIconIndex = 0;
    std::string IconString;

    void BtnOfCreateUnion();
    void BtnOfModifyIcon() { ShowPanel(PanelName::ModifyUnionIcon_Window); }
    void ChooseIcon(int index);
    void RefreshIcon(const std::string& name) { UnionViews::ShowEmblem(UnionIcon, name); }
    /// The first run of characters that a name may not hold; "" for a good name.
    static std::string JudgeName(const std::string& name);

private:
    void _OnEnable() override;
    // These run without the window too: the price is due whenever the service agrees.
    static void CreateUnionInfo(const std::string& txt);
    static void GetUnionInfo(const std::string& txt);
    void ShowUnionUI();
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
    List<UnionIconUI> unionIconList;
    int CurrentSelectIndex = 0;
};
