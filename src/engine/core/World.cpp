/*
 * Drives the program frame by frame and owns the roots that objects hang from. Frame moves the
 * clocks on, gives the foremost scene load one step, runs the fixed steps owed, then the hooks,
 * routines and phases of the frame. Destruction comes in stages: Destroy only queues an object,
 * DestroyDoomed carries it out after the late hooks, and FreeTheDead gives back the memory at the
 * end of the frame. Other parts join in through OnPhase. Clear tears everything down and makes
 * fresh roots, and TheRoots uses it for the first set too.
 */
#include "engine/core/World.h"

#include <list>

#include "engine/core/Ceremony.h"
#include "engine/core/Hooks.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

Roots& TheRoots() {
    static Roots* roots = nullptr;
    if (!roots) {
        // Set before Clear is called, because Clear asks for the roots itself and would otherwise
        // start this over without end.
        roots = new Roots();
        World::Clear();  // makes them
    }
    return *roots;
}
std::vector<Object*>& Graveyard() {
    static auto* list = new std::vector<Object*>();
    return *list;
}
std::vector<Component*>& RemovedComponents() {
    static auto* list = new std::vector<Component*>();
    return *list;
}
int CountObjects();
const std::vector<const Type*>& ComponentTypes();

struct Doomed {
    // A Ref, so an object destroyed earlier by other means is simply passed over.
    Ref<Object> object;
    // In scaled game time: a stopped game puts off DestroyAfter. 0 is due at the next pass.
    double due;
};
static std::vector<Doomed>& DoomedObjects() {
    static auto* list = new std::vector<Doomed>();
    return *list;
}
void Object::Destroy() { DoomedObjects().push_back({this, 0}); }
void Object::DestroyAfter(float seconds) { DoomedObjects().push_back({this, Time::ExactNow() + seconds}); }

struct PhaseCall {
    World::Phase phase;
    int order;
    std::function<void()> call;
};
/// A call may add another one while it runs; in a linked list none moves.
static std::list<PhaseCall>& PhaseCalls() {
    static auto* list = new std::list<PhaseCall>();
    return *list;
}
void World::OnPhase(Phase phase, int order, std::function<void()> call) {
    auto& all = PhaseCalls();
    // Goes in front of the first entry that ranks higher, so calls of equal order run in the order
    // they were added.
    auto at = std::find_if(all.begin(), all.end(),
                           [&](auto& c) { return std::pair(c.phase, c.order) > std::pair(phase, order); });
    all.insert(at, {phase, order, std::move(call)});
}
static void RunPhase(World::Phase phase) {
    // A call added during this walk for the same phase, with an equal or higher order, still runs
    // in it.
    for (const PhaseCall& entry : PhaseCalls())
        if (entry.phase == phase) Guard("engine phase", entry.call);
}

static void DestroyDoomed() {
    auto& list = DoomedObjects();
    // By index, because destroying may queue more objects and move the vector. Those added with a
    // due time of 0 are reached in this same pass.
    for (size_t i = 0; i < list.size(); i++)
        if (list[i].due <= Time::ExactNow())
            if (Object* o = list[i].object.Get()) o->DestroyNow();
    std::erase_if(list, [](auto& d) { return !d.object; });
}

static void FreeTheDead() {
    // Freeing may fill the lists again, so both are emptied into locals and looked at anew until
    // nothing is left.
    while (!Graveyard().empty() || !RemovedComponents().empty()) {
        auto objects = std::move(Graveyard());
        Graveyard().clear();
        auto components = std::move(RemovedComponents());
        RemovedComponents().clear();
        for (Component* c : components) Hooks::Free(c);
        for (Object* o : objects) Hooks::Free(o);
    }
}

// ---- Scenes

struct Loading {
    std::shared_ptr<SceneLoad> load;
    std::unique_ptr<SceneSource> source;
    Object* root = nullptr;
};
static World::SceneFinder finder;
static std::string sceneName;
// Scenes load one after another, in the order asked for. A deque keeps a reference to its front
// good when a load is added at the back, which may happen during a step.
static std::deque<Loading>& Loadings() {
    static auto* list = new std::deque<Loading>();
    return *list;
}

void World::SetSceneFinder(SceneFinder f) { finder = std::move(f); }
const std::string& World::SceneName() { return sceneName; }

std::shared_ptr<SceneLoad> World::LoadScene(const std::string& name) {
    TheRoots();  // made first: making them clears the list of loads
    Loading loading;
    loading.load = std::make_shared<SceneLoad>();
    loading.load->name = name;
    Guard("scene", [&] {
        if (finder) loading.source = finder(name);
    });
    if (!loading.source) {
        Log::Error("there is no scene \"" + name + "\"");
        // done is set on failure too, or the loop in LoadSceneNow would wait for ever.
        loading.load->failed = loading.load->done = true;
        return loading.load;
    }
    auto load = loading.load;
    Loadings().push_back(std::move(loading));
    return load;
}

struct SceneSwitch {
    static void Step() {
        Loading& now = Loadings().front();
        // The new scene grows under a root of its own, beside the running one, until it is
        // complete.
        if (!now.root) now.root = MakeRoot("scene");
        float progress = 0;
        bool well = Guard(("scene \"" + now.load->name + "\"").c_str(),
                          [&] { progress = now.source->Step(*now.root); });
        if (well && progress < 1) {
            now.load->progress = progress;
            return;
        }
        // Taken off the queue before any hook runs; now must not be used after the pop.
        Loading over = std::move(now);
        Loadings().pop_front();
        if (well) {
            Object* old = TheRoots().scene;
            // The old objects go while the old name and root still stand. Both are changed before
            // the new objects are switched on, so their hooks already find the new scene.
            DestroyChildren(*old);
            sceneName = over.load->name;
            TheRoots().scene = over.root;
            Hooks::MarkOn(*over.root);
            Hooks::ObjectOn(*over.root);
            over.load->progress = 1;
            Graveyard().push_back(old);
        } else {
            // A failed load removes only what it had built; the running scene stays.
            over.load->failed = true;
            DestroyChildren(*over.root);
            Graveyard().push_back(over.root);
        }
        over.load->done = true;
    }
    static Object* MakeRoot(const char* name) {
        auto* root = new Object(name);
        root->root_ = true;
        return root;
    }
    static void DestroyChildren(Object& root) {
        while (!root.children_.empty()) {
            Object* child = root.children_.back();
            child->DestroyNow();
            // Drops the child if it has not left the list itself, so that the loop gets on.
            if (!root.children_.empty() && root.children_.back() == child) root.children_.pop_back();
        }
    }
    static void MarkRootOn(Object& root) { root.effective_ = true; }
};

void World::LoadSceneNow(const std::string& name) {
    auto load = LoadScene(name);
    while (!load->done) SceneSwitch::Step();
}

std::vector<Object*> World::Tops() {
    std::vector<Object*> tops;
    // The lasting objects come first, so FindObject prefers them; limbo is left out.
    for (Object* root : {TheRoots().lasting, TheRoots().scene})
        for (int i = 0; i < root->ChildCount(); i++) tops.push_back(root->Child(i).Get());
    return tops;
}
std::vector<Ref<Object>> World::TopObjects() {
    std::vector<Ref<Object>> tops;
    for (Object* top : Tops()) tops.emplace_back(top);
    return tops;
}

Component* World::FindFirst(bool (*test)(Component*)) {
    Component* found = nullptr;
    for (const Type* type : ComponentTypes()) {
        // The test is put to one component for its whole type, so its answer must depend on the
        // type alone.
        if (type->live_.empty() || !test(type->live_.front())) continue;
        for (Component* c : type->live_)
            if (!found || c->order_ < found->order_) found = c;
    }
    return found;
}

Ref<Object> World::FindObject(std::string_view path) {
    size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    std::function<Object*(Object*)> search = [&](Object* o) -> Object* {
        // An object that is off hides everything below it from the search.
        if (!o->IsOn()) return nullptr;
        if (o->Name() == name) {
            if (slash == std::string_view::npos) return o;
            Ref<Object> below = o->Find(path.substr(slash + 1));
            // With "Panel/Ok", a Panel that has no Ok switched on does not end the search; a later
            // Panel may match.
            if (below && below->IsOn()) return below.Get();
        }
        for (int i = 0; i < o->ChildCount(); i++)
            if (Object* found = search(o->Child(i).Get())) return found;
        return nullptr;
    };
    for (Object* top : Tops())
        if (Object* found = search(top)) return found;
    return {};
}
int World::ObjectCount() { return CountObjects(); }

// ---- The frame

/// Real time stands still.
static bool runsAhead = false;

void World::Frame(float seconds) {
    TheRoots();
    Time::frame_++;
    Time::realDelta_ = runsAhead ? 0 : seconds;
    Time::realNow_ += static_cast<double>(Time::realDelta_);
    // The scale is read once, so a hold taken during this frame counts from the next one.
    float delta = seconds * Time::Scale();
    Time::now_ += static_cast<double>(delta);
    Time::delta_ = delta;

    if (!Loadings().empty()) SceneSwitch::Step();

    static double owed = 0;
    // What is left over carries on: two frames of 0.05 run two fixed steps, then three. The small
    // allowance keeps rounding from putting off a step that is due.
    owed += static_cast<double>(delta);
    // Delta gives the fixed step to whatever runs in the loop, and is set back before the frame's
    // own hooks.
    Time::delta_ = Time::kFixedStep;
    while (owed + 1e-6 >= static_cast<double>(Time::kFixedStep)) {
        owed -= static_cast<double>(Time::kFixedStep);
        RunPhase(Phase::BeforeFixed);
        Hooks::RunFixed();
        RunPhase(Phase::Fixed);
        RunRoutines(true);
    }
    Time::delta_ = delta;

    RunPhase(Phase::BeforeFrame);
    Hooks::RunFirst();
    Hooks::RunFrame();
    RunRoutines(false);
    RunCalls();
    RunPhase(Phase::AfterFrame);
    Hooks::RunLate();
    RunPhase(Phase::AfterLate);
    // After the late hooks and before drawing, so an object destroyed in this frame is not drawn.
    // Its memory stays until FreeTheDead, after the last phase.
    DestroyDoomed();
    RunPhase(Phase::Draw);
    RunPhase(Phase::End);
    FreeTheDead();
    // Only the outermost frame gets past this. The frames it adds find runsAhead set and return,
    // and they move game time but not real time: at most 20 times 0.05, one second at full speed.
    if (std::exchange(runsAhead, true)) return;
    constexpr float kStep = 0.05f;
    constexpr int kMostSteps = 20;  // more would be seen as a jerk
    for (int i = 0; i < kMostSteps && Ceremony::IsHurried(); i++) Frame(kStep);
    runsAhead = false;
}

void World::Frames(int count, float seconds) {
    for (int i = 0; i < count; i++) Frame(seconds);
}

// ---- The app

static bool quitAsked = false, quitting = false;
void World::Quit() { quitAsked = true; }
bool World::QuitAsked() { return quitAsked; }
bool World::IsQuitting() { return quitting; }

void World::PassRealTime(double seconds) { Time::realNow_ += seconds; }

void World::ReportPause(bool paused) {
    // Static, because the lambda below captures nothing.
    static bool state;
    state = paused;
    for (Object* top : Tops())
        Hooks::Tell(*top, false, [](Component& c) { Guard("OnAppPaused", [&] { c.OnAppPaused(state); }); });
    if (paused) RunPhase(Phase::Paused);
}

void World::ReportQuit() {
    // Set first, so that the hooks see IsQuitting true.
    quitting = true;
    for (Object* top : Tops())
        Hooks::Tell(*top, true, [](Component& c) { Guard("OnAppQuit", [&] { c.OnAppQuit(); }); });
    RunPhase(Phase::Quit);
}

void World::Clear() {
    // On the very first call the roots are still null, hence the checks below.
    Roots& roots = TheRoots();
    Loadings().clear();
    // First all is hidden, then destroyed: a hidden hook finds the lasting objects still there.
    if (roots.scene) SceneSwitch::DestroyChildren(*roots.scene);
    if (roots.lasting)
        for (int i = roots.lasting->ChildCount(); i-- > 0;)
            if (Ref<Object> top = roots.lasting->Child(i)) top->SetOn(false);
    for (Object* root : {roots.scene, roots.lasting, roots.limbo})
        if (root) {
            SceneSwitch::DestroyChildren(*root);
            Graveyard().push_back(root);
        }
    roots.scene = SceneSwitch::MakeRoot("scene");
    roots.lasting = SceneSwitch::MakeRoot("lasting");
    roots.limbo = SceneSwitch::MakeRoot("limbo");
    // Limbo is not marked on, unlike the other two.
    SceneSwitch::MarkRootOn(*roots.scene);
    SceneSwitch::MarkRootOn(*roots.lasting);
    FreeTheDead();
    ClearRoutines();
    sceneName.clear();
    // Clocks and registered phase calls are left as they are.
    quitAsked = quitting = false;
}

}  // namespace engine
