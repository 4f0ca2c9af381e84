// What drawing costs where the processor has to do it.
#include "bench/Played.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenBox.h"
#include "shell/ui/UIManagerBase.h"

namespace {

struct Drawn : Played<GameRun> {
    static void Open() { Graphics::Open(Display::Offscreen, 1280, 720, ""); }
    /// A window would wait for each frame to be finished, as this does.
    double Seconds(int frames) {
        // Three frames and a Finish before the clock starts, so that neither first-time work nor
        // drawing still under way from before is counted.
        Frames(3);
        Graphics::Finish();
        return ProcessorSeconds([&] {
            for (int i = 0; i < frames; i++) {
                Frames();
                Graphics::Finish();
            }
        });
    }
};

struct LowQuality : Drawn {
    double Measure() {
        World::LoadSceneNow("Arena");
        Open();
        // The switch of quality happens outside the timed part, and the three first frames of
        // Seconds absorb what it causes. That matters because RatioByTurns goes back and forth
        // between the two.
        auto on = [&](SceneQuality quality) {
            SceneRenderer::SetQuality(quality);
            return Seconds(5);
        };
        return RatioByTurns([&] { return on(SceneQuality::Low); }, [&] { return on(SceneQuality::High); });
    }
};
const Compare low("a frame of the arena on Low", "the same on High", AtMost(0.4), Play<LowQuality>);

struct Covered : Drawn {
    double Measure() {
        ToHub();
        Open();
        // One screen serves both sides and is just switched on and off, so the hub below it is the
        // same each time.
        Ref<Object> screen = Object::MakeOff("screen");
        screen->Add<Canvas>()->order = 1000;
        screen->Add<Image>()->sprite = Assets::GetSprite("backdrop");
        auto with = [&](bool covered) {
            screen->SetOn(covered);
            return Seconds(5);
        };
        return RatioByTurns([&] { return with(true); }, [&] { return with(false); });
    }
};
const Compare covered("a frame under an opaque screen", "a frame of the main screen", AtMost(0.4),
                      Play<Covered>);

struct Still : Drawn {
    double Measure() {
        ToHub();
        Open();
        Graphics::RestWhenStill(true);
        // Resting is allowed here too, so both numbers come from the same setting and differ by
        // what moves on the screen.
        const double moving = Seconds(60);
        UIManagerBase::Instances->OpenPanel(PanelName::Setting_Window, true, true);  // it stops the time
        // Gives the panel a second to finish opening; its own movement would otherwise count as a
        // screen that is not still.
        Wait(1);
        // Divided directly instead of by turns, since the panel stays open from here on. If 60
        // moving frames cost 0.5 seconds, the still ones may cost 0.05.
        return Seconds(60) / moving;
    }
};
const Compare still("a second in which nothing on the screen moves", "a second of the main screen",
                    AtMost(0.1), Play<Still>);

}  // namespace
