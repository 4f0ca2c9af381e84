// Shows, hides and destroys every panel; keeps the history and the way back.
// More of its source: net/ui/OnlinePanels.cpp.
#pragma once
#include <list>
#include <utility>

#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

/// Sits on the UI root, which outlives all scenes and holds "NormalRoot" and "PopUpRoot".
class UIManagerBase : public Component {
public:
    inline static Ref<UIManagerBase> Instances;
    static constexpr const char* IsWindow = "_Window";

    /// Every panel that exists, in order of registration.
    List<std::pair<PanelName, Ref<Object>>> Panel;
    Ref<Object> NormalParent, PopUpParent;
    inline static List<PanelName> beDestroyPanel;                   ///< not carried across a battle
    inline static std::map<PanelName, Ref<Object>> panelResources;  ///< templates by name
    inline static int getSeverTimeCounts = 0;  ///< opens refused for a missing server time
    std::string transName;
    List<PanelName> UIPanel;  ///< the history: panels in the order they were last shown
    /// The last one is the way back from the panel that was shown last.
    inline static List<std::pair<PanelName, Callback<>>> action;

    /// Makes the panel on first use. `Open` false leaves it hidden; `openMask` false shows a pop-up without
    /// the dimming mask. False when the panel may not open now, or can't be shown: the player then stays
    /// where he was.
    bool OpenPanel(PanelName name, bool Open, bool openMask);
    void HidePanel(PanelName name);
    void MyReturn();
    /// Of the history; MainPanel when there is none.
    PanelName LastFullPanel() const;
    /// For a screen that would be empty otherwise: an online panel may refuse to open.
    void OpenOrMainPanel(PanelName name);
    /// Name of the last shown pop-up, "" when there is none.
    std::string JudgeHavePopUpWindow();
    /// It counts up in a corner, over whatever is open, and covers nothing.
    static constexpr PanelName kPowerSign = PanelName::ImprovePower_Window;
    /// The last shown pop-up; none when there is none.
    Ref<Object> TopPopUp(bool orPowerSign) const;
    Ref<Object> JudgeHaveNormalPanel(const std::string& name) const;
    /// The shown normal panel; MainPanel when there is none.
    PanelName GetCurrentOpenPanel() const;
    /// The first shown pop-up; Null when there is none.
    PanelName GetPopOpenPanel() const;
    /// Whether any pop-up covers the screen.
    bool PanelOpen(PanelName panelName) const;
    /// Online panels need the network and the server time.
    static bool CanOpenPanel(PanelName name);
    static bool JudgeWindow(PanelName name);
    /// Takes a panel out of the history, so that the way back passes over it.
    void DeletePanel(PanelName panelName);
    void DestroyPanel(PanelName name);
    /// Before and after a battle: all panels go but the main panel and the chat.
    void DestroyPanel();
    void RecordUIPanel();
    void ResetUIPanel();
    /// In the town the history ends. Of many closed pages only the latest keep their memory.
    void CleanUIPanel();
    static void PlayBGM(PanelName panelName);
    Routine OpenPanelDelay(PanelName name, Ref<Object> GTF, bool Open, bool openMask);
    int GetMaxLayer() const;
    void SetNewLayer(PanelName name, int CurrentPanelLayer);
    static bool isEnumKey(const std::string& str);

    Ref<Object> Find(PanelName name) const;

private:
    void OnCreated() override;
    void Refuse();
    void Miss(PanelName name);
    void Place(PanelName name, Ref<Object> source, bool Open, bool openMask);
    Ref<Object> Mask() const;
    void Forget(PanelName name);
    List<PanelName> uiPanelCache_;
    std::list<PanelName> closed_;  ///< the latest at the end
};
