// What shows how things stand: a panel, a page inside a window, a price. It never has to be told of a change.
#pragma once
#include "shell/base/Prelude.h"

class Drawn : public Component {
public:
    using Unlisted = Drawn;
    using ListOf = Component;

    /// Shows the model as it is now; grants, takes, opens and chooses nothing. Runs each time that this is
    /// shown, after _OnEnable(), and late in a frame once Preferences has counted a change. Scroll, typed
    /// text, a drag and a running show stay.
    virtual void Draw() {}

protected:
    /// What happens once, each time that this is shown.
    virtual void _OnEnable() {}
    /// From now on until it is hidden.
    void FollowChanges();

private:
    void OnShown() override;
    virtual void DrawAnew() { Draw(); }
    static void DrawWhatIsShown();
    static const bool hooked_;
};
