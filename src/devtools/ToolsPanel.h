// The developers' panel. It exists only in developer mode: AllowTestButton in content/settings.txt.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

/// Hides its object outside of developer mode.
class TestButton : public Component {
    void OnShown() override;
};

/// On the hub's button.
class ToolsOpener : public Component {
public:
    void OpenTools();
};

/// Holds a panel that the panel manager does not know.
class Preview : public Component {
public:
    void ClosePreview() { Owner().Destroy(); }
};

class ToolsPanel : public Component {
public:
    void Close() { Owner().Destroy(); }

    // ---- What no player reaches
    void OpenPanel(std::string name);
    void OpenGiftTab(int tab) { OpenTab(PanelName::GiftCenter_Window, tab); }
    void OpenFestivalTab(int tab) { OpenTab(PanelName::FestivalCenter_Window, tab); }
    void OpenWelfareTab(int tab) { OpenTab(PanelName::WelfareCenter_Window, tab); }
    void OpenTechBureau();
    void OpenCardSale();
    void OpenSkinStrengthening();
    void OpenGemFusion();
    /// `name`: a template that carries a Preview.
    void OpenPreview(std::string name);
    void OpenInterceptResult();
    void OpenMessageBar();

    // ---- The player
    void Test();           ///< the first lesson
    void EnterTutorial();  ///< the guided battle
    void BtnAddExp();
    void BtnOfTestClearFiveStar();
    void DeleteKey();

    // ---- Offers
    /// As the phone would report it; the title screen delivers it.
    void SendLateOrder(int chargeId);
    void LowerVip();
    void ResetMonthCards();
    void GiveGrowthPack();
    void GiveDailyBox();
    void ForgetLegendMembership();

    // ---- Tools
    /// Makes a lasting copy of the template, or destroys the one that is there.
    void Switch(std::string name);
    void WriteDebugLine();
    void SendRankEntries();
    void GenerateConstants();

private:
    /// Also a tab that the centre does not offer.
    void OpenTab(PanelName centre, int tab);
};
