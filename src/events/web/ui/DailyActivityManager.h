// The window of the web activities: a cell for each beside the page of the chosen one.
#pragma once
#include "events/web/ActivitySystem.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Label;
class RawImage;
}  // namespace engine

/// Stands in for the phone's web view: it keeps what it is told, and shows a plain page with a picture, a
/// title, a few words and the way to what they tell of.
class WebView : public Component {
public:
    static constexpr int kBackKey = 4;
    struct Insets {
        int top = 0, left = 0, bottom = 0, right = 0;  ///< screen pixels
        bool operator==(const Insets&) const = default;
    };

    Ref<Object> page;
    Ref<Label> title, text;
    Ref<RawImage> picture;
    Ref<Object> way;

    Insets insets;
    std::string url;
    bool autoShowWhenLoadComplete = false;
    int loads = 0;  ///< since the cache was cleared
    Event<int> OnReceivedKeyCode;

    void Load();
    void Show() { page->SetOn(true); }
    void Hide() { page->SetOn(false); }
    void CleanCache() { loads = 0; }
};

class ActivityCellUIInfo : public Component {
public:
    Ref<Object> self, selectBox, mask;
    Ref<Button> button;
    Ref<RawImage> BG;
    Ref<Label> title;
};

/// DailyActivity_Window
class DailyActivityManager : public BasePanel<DailyActivityManager> {
public:
    static constexpr int BASE_WIDTH = 1280, BASE_HEIGHT = 720;
    Ref<Object> cellParent, webViewParent;
    Ref<ActivityCellUIInfo> cell;  ///< templates
    Ref<WebView> webViewTemplate;
    Ref<Object> emptyTip;
    int beSelect = 0;  ///< -1 after the back key
    Ref<WebView> webView;

    void BtnOfSelectActivityBox(int id);
    void BtnOfOpenActivity();
    /// To what the page tells of.
    void BtnOfGoThere();
    void webView_OnReceivedKeyCode(int keyCode);

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void DoThingsWhenJump(PanelName name) override;
    void OnAppPaused(bool paused) override;
    void RefreshUI();
    void InitUniView(int id);
    Routine GetUrlTexture2D(int id);

    List<ActivityClass> activityList;  ///< as it was when the window was made
    List<Ref<ActivityCellUIInfo>> uiList;
    bool mIsVisible = false, isNeedResume = false;
};
