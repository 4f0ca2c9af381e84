// All objects that live, the scenes they belong to, and the frame that moves them.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

/// A scene being loaded in the background.
struct SceneLoad {
    std::string name;
    float progress = 0;   ///< 0..1
    bool done = false;    ///< the new scene's objects exist and are on, or it failed
    bool failed = false;  ///< no such scene, or an error in it; the old scene stays
};

/// Makes a scene's objects, one piece at a time. Given by the content loader, or by a test.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    /// Makes the next piece below `root` (which is off) and returns the progress; 1 ends it. Throws when it
    /// fails.
    virtual float Step(Object& root) = 0;
};

class World {
public:
    /// One frame of `seconds` real time: fixed steps, first-frame hooks, frame hooks, due routines, delayed
    /// calls and tweens, late-frame hooks, drawing; then what was destroyed goes.
    static void Frame(float seconds);
    static void Frames(int count, float seconds = 1.0f / 60);

    // ---- scenes
    using SceneFinder = std::function<std::unique_ptr<SceneSource>(const std::string& name)>;
    static void SetSceneFinder(SceneFinder finder);
    /// Replaces the current scene over the next frames. Lasting objects stay.
    static std::shared_ptr<SceneLoad> LoadScene(const std::string& name);
    /// The same within this call.
    static void LoadSceneNow(const std::string& name);
    static const std::string& SceneName();
    /// Top objects of the current scene and the lasting ones, in order.
    static std::vector<Ref<Object>> TopObjects();

    // ---- look-ups over all loaded scenes
    /// The first live one that is on, in order of creation; derived types count.
    template <class T>
    static Ref<T> FindFirst() {
        Component* found = FindFirst([](Component* c) { return Object::As<T>(c) != nullptr; });
        return Ref<T>(static_cast<T*>(found));
    }
    template <class T>
    static List<Ref<T>> FindAll() {
        List<Ref<T>> all;
        for (Object* top : Tops())
            for (auto& c : top->GetAllBelow<T>()) all.push_back(c);
        return all;
    }
    /// By name or path among objects that are on.
    static Ref<Object> FindObject(std::string_view path);
    static int ObjectCount();

    // ---- the app
    static void ReportPause(bool paused);  ///< every live component hears it
    /// Real time went by without frames: only the real clock goes on.
    static void PassRealTime(double seconds);
    static void Quit();  ///< asks the program to end after this frame
    static bool QuitAsked();
    static void ReportQuit();  ///< runs the quit hooks, hidden components too
    static bool IsQuitting();
    /// Destroys everything, as at the end of the program. Tests call it between cases that share a process.
    static void Clear();

    /// Systems of the engine hook in here; `order` sorts them within a phase.
    /// Paused and Quit come after the components have heard of it.
    enum class Phase { BeforeFixed, Fixed, BeforeFrame, AfterFrame, AfterLate, Draw, End, Paused, Quit };
    static void OnPhase(Phase phase, int order, std::function<void()> call);

private:
    static Component* FindFirst(bool (*test)(Component*));
    static std::vector<Object*> Tops();
};

}  // namespace engine
