/*
 * Reports its page to the scene's LLogPageManager when shown and withdraws it when hidden; an id
 * below 1 is neither added nor removed.
 */
#include "shell/LLogPage.h"

#include "sdk/log/LLogPageManager.h"

FIELDS(LLogPage) {
    FIELD(pageId);
    FIELD(CN_Name);
}

void LLogPage::OnShown() {
    if (pageId < 1)
        Log::Error(Owner().Name() + " 的界面ID设置为非正数，请检查预制体脚本设置");
    else if (Ref<LLogPageManager> pages = World::FindFirst<LLogPageManager>())
        pages->Add(pageId);
}

void LLogPage::OnHidden() {
    if (pageId < 1) return;
    if (Ref<LLogPageManager> pages = World::FindFirst<LLogPageManager>()) pages->Remove(pageId);
}
