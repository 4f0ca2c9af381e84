/*
 * Lists the published activities and shows the chosen one on a single page that is reused for all.
 * The list is copied once on waking, and its indexes also serve uiList and beSelect, so the order
 * of both lists must stay the same. Opening the window selects an entry, which creates the page
 * when needed and fills it; pictures arrive later by routine and are added to the entry and, if it
 * is the chosen one, to the page. Closing or pausing hides the page again.
 */
#include "events/web/ui/DailyActivityManager.h"

#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "engine/render/Texture.h"
#include "engine/ui/Controls.h"
#include "items/shop/ShopTab.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(WebView, Component) {
    FIELD(page);
    FIELD(title);
    FIELD(text);
    FIELD(picture);
    FIELD(way);
}

FIELDS(ActivityCellUIInfo, Component) {
    FIELD(self);
    FIELD(selectBox);
    FIELD(mask);
    FIELD(button);
    FIELD(BG);
    FIELD(title);
}

FIELDS(DailyActivityManager, BasePanel<DailyActivityManager>) {
    FIELD(cellParent);
    FIELD(webViewParent);
    FIELD(cell);
    FIELD(webViewTemplate);
    FIELD(emptyTip);
    FIELD(beSelect);
    OPERATION(BtnOfOpenActivity);
    OPERATION(BtnOfGoThere);
    OPERATION(webView_OnReceivedKeyCode);
}

void WebView::Load() {
    loads++;
    if (autoShowWhenLoadComplete) Show();
}

void DailyActivityManager::_Awake() {
    // Without a list from the service this is an empty one, and the window shows its empty tip.
    activityList = ActivitySystem::HaveActivity().value_or(List<ActivityClass>());
    RefreshUI();
}

void DailyActivityManager::RefreshUI() {
    emptyTip->SetOn(activityList.empty());
    auto add = [this](Ref<Object> made) { uiList.push_back(made->Get<ActivityCellUIInfo>()); };
    CreatBackpackCell(cell->self, cellParent, 0, activityList.Count(), 1, add, "Cell");
    for (int i = 0; i < uiList.Count(); i++) {
        // The system's routine goes on when this window is closed before the picture is there.
        ActivitySystem::Instance()->StartRoutine(GetUrlTexture2D(i));
        uiList[i]->title->SetText(activityList[i].content);
        // The index is captured by value, so each button keeps its own entry after the loop has
        // ended.
        uiList[i]->button->onClick.Add(this, [this, i] { BtnOfSelectActivityBox(i); });
    }
}

Routine DailyActivityManager::GetUrlTexture2D(int id) {
    auto request = WebRequest::Get(activityList[id].image);
    co_await Until([&] { return request->IsDone(); });
    Picture picture;
    // A failed request or an unreadable picture ends the routine here, and the entry keeps the
    // look it had.
    if (!request->Error().empty() || !ReadPictureBytes(request->Bytes(), picture)) co_return;
    Ref<RawImage> image = uiList[id]->BG;
    image->texture = Texture::Make("activity", std::move(picture));
    image->Owner().SetOn(true);
    // The page was filled before this picture came, so it is updated here. An entry that is chosen
    // later takes the texture from its cell in InitUniView.
    if (webView && id == beSelect) {
        webView->picture->texture = image->texture;
        webView->picture->Owner().SetOn(true);
    }
}

void DailyActivityManager::_OnEnable() {
    // After the back key beSelect is -1 and the first entry opens; otherwise the last one chosen
    // comes back. This goes before the subscription because it creates webView, which stays null
    // when the list is empty.
    BtnOfSelectActivityBox(std::max(0, beSelect));
    if (webView) webView->OnReceivedKeyCode.Add(this, &DailyActivityManager::webView_OnReceivedKeyCode);
}

void DailyActivityManager::_OnDisable() {
    mIsVisible = false;
    if (!webView) return;
    // Undoes the Add of _OnEnable, so that reopening the window does not leave two handlers on the
    // same page.
    webView->OnReceivedKeyCode.Remove(this, &DailyActivityManager::webView_OnReceivedKeyCode);
    webView->CleanCache();
    webView->Hide();
}

void DailyActivityManager::BtnOfSelectActivityBox(int id) {
    if (!activityList.HasIndex(id)) return;
    beSelect = id;
    for (int i = 0; i < uiList.Count(); i++) {
        uiList[i]->selectBox->SetOn(i == id);
        uiList[i]->mask->SetOn(i != id);
    }
    InitUniView(id);
}

void DailyActivityManager::InitUniView(int id) {
    webViewParent->SetOn(true);
    // Copied once; later choices only replace what the page shows.
    if (!webView) webView = webViewTemplate->Owner().Copy(webViewParent.Get())->Get<WebView>();
    webView->Owner().SetOn(true);

    const Vec2 screen = Device::ScreenSize();
    // The margins are shares of the screen in pixels: 1920 x 1080 gives 474 on the left and 190 at
    // the top.
    const float aTop = 0.1763f * screen.y, aBottom = 0.0681f * screen.y;
    const float aLeft = 0.2469f * screen.x, aRight = 0.0578f * screen.x;
    const float widthRate = BASE_WIDTH / screen.x, heightRate = BASE_HEIGHT / screen.y;
    // The screen's size cancels out, so the address asks for the same page size on each device:
    // about 0.348 of BASE_WIDTH and 0.378 of BASE_HEIGHT. Only the insets follow the real pixels.
    const int width = ToInt((screen.x - aLeft - aRight) * widthRate * 0.5f);
    const int height = ToInt((screen.y - aTop - aBottom) * heightRate * 0.5f);
    const WebView::Insets insets{ToInt(aTop), ToInt(aLeft), ToInt(aBottom), ToInt(aRight)};
    webView->url = ActivitySystem::GetWebViewUrl(activityList[id], width, height);
    // Only sizes are logged, since the address made above carries the player's token.
    MDebug::Log("top" + NumberText(insets.top) + ",bottom" + NumberText(insets.bottom) + ",left" +
                NumberText(insets.left) + ",right" + NumberText(insets.right) + "width" + NumberText(width) +
                "height" + NumberText(height));
    webView->insets = insets;
    webView->title->SetText(activityList[id].content);
    webView->text->SetText(activityList[id].text);
    // The button for going there shows only if the activity's panel is the name of a known window.
    webView->way->SetOn(UIManagerBase::isEnumKey(activityList[id].panel));
    // Null until the entry's picture has loaded; the page's picture is then hidden, so an earlier
    // activity's picture does not remain.
    webView->picture->texture = uiList[id]->BG->texture;
    webView->picture->Owner().SetOn(webView->picture->texture != nullptr);
    // Has to be set before Load, which reads it at once to decide whether to show the page.
    webView->autoShowWhenLoadComplete = true;
    webView->Load();
    mIsVisible = true;
}

void DailyActivityManager::webView_OnReceivedKeyCode(int keyCode) {
    if (keyCode != WebView::kBackKey) return;
    // Forgets the choice, so the next opening starts with the first entry.
    beSelect = -1;
    HidePanelSelf();
}

void DailyActivityManager::BtnOfOpenActivity() {
    MDebug::Log("打开活动");
    LTolvane::Instance()->ShowActivityPage(true);
}

void DailyActivityManager::BtnOfGoThere() {
    // With no entry chosen the index is -1 and nothing opens.
    if (activityList.HasIndex(beSelect)) InterfaceJump(activityList[beSelect].panel);
}

void DailyActivityManager::DoThingsWhenJump(PanelName name) {
    // The shop is turned to its summon tab; other windows need no extra step.
    if (name == PanelName::WShopPanel) ShopTab::OnShow(ShopTab::SummonTab);
}

void DailyActivityManager::OnAppPaused(bool paused) {
    // mIsVisible is set only after webView exists, so no null check is needed. It stays true
    // during the pause, and isNeedResume alone records that the pause hid the page.
    if (paused && mIsVisible) {
        webView->Hide();
        isNeedResume = true;
    } else if (!paused && std::exchange(isNeedResume, false)) {
        webView->Show();
    }
}
