#include "shell/ui/Drawn.h"

#include "engine/storage/Preferences.h"

/// In the order in which they were shown: a window before its pages.
static List<Ref<Drawn>> following;
static int drawnChanges = 0;

const bool Drawn::hooked_ = (World::OnPhase(World::Phase::AfterLate, 0, &DrawWhatIsShown), true);

void Drawn::OnShown() {
    FollowChanges();
    _OnEnable();
    Draw();
}

void Drawn::FollowChanges() {
    std::erase(following, Ref<Drawn>(this));
    following.push_back(this);
}

void Drawn::DrawWhatIsShown() {
    if (drawnChanges == Preferences::Changes()) return;
    std::erase_if(following, [](auto& one) { return !one || !one->IsOn(); });
    for (auto& one : List(following))
        if (one && one->IsOn()) Guard("drawing anew", [&] { one->DrawAnew(); });
    drawnChanges = Preferences::Changes();  // what drawing itself writes is drawn already
}
