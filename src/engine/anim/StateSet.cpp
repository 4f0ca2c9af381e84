/*
 * Turns the XML of a figure's states into a StateSet and keeps loaded sets by name. Load looks
 * among the known sets first and otherwise has ReadStateSet parse the text. That starts from a
 * copy of the states of the set it is like, lays its own joints, states and aliases over them, and
 * then resolves what refers to other names. Reader writes straight into the set being built and
 * throws at the first mistake; Load turns that into a log line and null.
 */
#include "engine/anim/StateSet.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"

namespace engine {

const AnimationState* StateSet::Find(std::string_view state) const {
    auto found = states.find(state);
    return found == states.end() ? nullptr : &found->second;
}

namespace {

struct Reader {
    std::string_view xml;
    StateSet& set;

    [[noreturn]] void Fail(const pugi::xml_node& at, const std::string& what) const {
        throw std::runtime_error("line " + std::to_string(LineAt(xml, at.offset_debug())) + ": " + what);
    }
    // An absent attribute gives `otherwise`; text that doesn't parse fails instead of falling
    // back.
    float Number(const pugi::xml_node& at, const char* name, float otherwise) const {
        auto a = at.attribute(name);
        float value = otherwise;
        if (a && !ParseFloat(a.value(), value))
            Fail(at, std::string(name) + " \"" + a.value() + "\" is no number");
        return value;
    }

    struct Track {
        std::map<float, Vec3> keys[3];  // angles, move, size
    };

    // Gathers the keys by joint and kind first, then writes a full pose for each time at which a
    // joint is named. If any joint is named, the new poses replace the inherited ones altogether;
    // if none is, those stay.
    void Poses(const pugi::xml_node& node, AnimationState& state) const {
        std::map<std::string, Track> tracks;
        for (auto pose : node.children("pose")) {
            float at = Number(pose, "at", 0);
            if (at < 0 || at > state.length + 1e-4f)
                Fail(pose, "a pose at " + NumberText(at) + " is outside of the clip");
            for (auto a : pose.attributes()) {
                std::string name = a.name();
                if (name == "at") continue;
                int kind = 0;
                if (name.ends_with(".move")) kind = 1;
                if (name.ends_with(".size")) kind = 2;
                if (kind) name.resize(name.size() - 5);
                Vec3 value;
                if (!KindOf<Vec3>().read(&value, a.value()))
                    Fail(pose, std::string(a.name()) + " needs three numbers");
                tracks[name].keys[kind][at] = value;
            }
        }
        if (tracks.empty()) return;
        auto joints = std::make_shared<JointPoses>();
        state.joints = joints;
        for (auto& [joint, track] : tracks) {
            std::set<float> times;
            for (auto& keys : track.keys)
                for (auto& [at, value] : keys) times.insert(at);
            // Each kind is filled in by itself: with angles at 0 and 0.4 and a move only at 0.2,
            // the pose at 0.2 gets angles halfway between. Before the first key and after the
            // last, the nearest one holds; a kind without keys takes `otherwise`.
            auto value = [](const std::map<float, Vec3>& keys, float at, Vec3 otherwise) {
                if (keys.empty()) return otherwise;
                auto next = keys.lower_bound(at);
                if (next == keys.end()) return std::prev(next)->second;
                if (next->first == at || next == keys.begin()) return next->second;
                auto last = std::prev(next);
                return Lerp(last->second, next->second, (at - last->first) / (next->first - last->first));
            };
            for (float at : times)
                (*joints)[joint].push_back({at, value(track.keys[1], at, {}), value(track.keys[0], at, {}),
                                            value(track.keys[2], at, {1, 1, 1})});
        }
    }

    void State(const pugi::xml_node& node) const {
        std::string name = node.attribute("name").value();
        if (name.empty()) Fail(node, "a state needs a name");
        AnimationState state;
        if (auto like = node.attribute("like")) {
            auto* found = set.Find(like.value());
            if (!found) Fail(node, "no state \"" + std::string(like.value()) + "\" before this one");
            state = *found;
            // A state that redefines its own inherited version keeps the follow-up; one under
            // another name starts without it.
            if (state.name != name) state.next.clear();
        }
        state.name = name;
        float length = Number(node, "length", state.length);
        if (length <= 0) Fail(node, "a clip needs a length");
        float stretch = length / state.length;
        // Times scale with the clip: a Walk of 0.8 s taken over at 0.5 s gives 0.625, so its pose
        // at 0.4 moves to 0.25. The joints are shared with the state they came from, so they are
        // copied before they change.
        if (stretch != 1) {
            auto stretched = std::make_shared<JointPoses>(*state.joints);
            for (auto& [joint, poses] : *stretched)
                for (Pose& p : poses) p.at *= stretch;
            state.joints = stretched;
        }
        for (ClipEvent& e : state.events) e.at *= stretch;
        state.length = length;
        state.loop = node.attribute("loop").as_bool(state.loop);
        state.blend = Number(node, "blend", state.blend);
        if (auto next = node.attribute("next")) state.next = next.value();
        if (auto pick = node.attribute("pick")) state.pick = pick.value();
        if (auto clips = node.attribute("clips")) {
            state.clips = Split(clips.value(), ' ');
            // Empty pieces would later fail as names of unknown states.
            std::erase(state.clips, "");
        }
        Poses(node, state);
        // Unlike poses, events add to the inherited ones. The stable sort below keeps those first
        // where times are equal.
        for (auto e : node.children("event")) {
            float at = Number(e, "at", 0);
            if (at < 0 || at > length) Fail(e, "an event at " + NumberText(at) + " is outside of the clip");
            state.events.push_back({at, e.attribute("call").value(), e.attribute("argument").value()});
        }
        std::stable_sort(state.events.begin(), state.events.end(),
                         [](const ClipEvent& a, const ClipEvent& b) { return a.at < b.at; });
        set.states[name] = std::move(state);
        // Otherwise an inherited alias of this name would overwrite the new state when the aliases
        // are resolved.
        std::erase_if(set.aliases, [&](const StateAlias& a) { return a.name == name; });
    }

    void Alias(const pugi::xml_node& node) const {
        StateAlias alias{node.attribute("name").value(), node.attribute("of").value(),
                         node.attribute("next").value()};
        if (alias.name.empty() || alias.of.empty())
            Fail(node, "an alias needs a name and what it is the name of");
        if (!set.Find(alias.name)) set.aliases.push_back(std::move(alias));
    }

    void Follower(const pugi::xml_node& node) const {
        const std::string name = node.attribute("name").value(), like = node.attribute("like").value();
        if (name.empty() || like.empty()) Fail(node, "a joint needs a name and the one that it follows");
        set.followers[name] = like;
    }

    // Gives a follower the poses of the joint it is like, unless this state poses it itself. The
    // map is copied first, since other states may share it.
    void MoveFollowers(AnimationState& state) const {
        for (auto& [name, like] : set.followers) {
            const auto led = state.joints->find(like);
            if (led == state.joints->end() || state.joints->contains(name)) continue;
            auto joints = std::make_shared<JointPoses>(*state.joints);
            (*joints)[name] = led->second;
            state.joints = joints;
        }
    }
};

}  // namespace

std::shared_ptr<StateSet> ReadStateSet(
    std::string_view xml, const std::function<std::shared_ptr<const StateSet>(const std::string&)>& base) {
    pugi::xml_document doc;
    auto result = doc.load_buffer(xml.data(), xml.size());
    auto set = std::make_shared<StateSet>();
    Reader reader{xml, *set};
    if (!result)
        throw std::runtime_error("line " + std::to_string(LineAt(xml, result.offset)) + ": " +
                                 result.description());
    auto root = doc.child("states");
    if (!root) throw std::runtime_error("line 1: no <states>");
    if (auto like = root.attribute("like")) {
        auto from = base ? base(like.value()) : nullptr;
        if (!from) reader.Fail(root, "no set of states \"" + std::string(like.value()) + "\"");
        set->states = from->states;
        set->aliases = from->aliases;
        set->followers = from->followers;
        // States made from aliases are dropped and made again below, so that an alias of Idle
        // follows this set's Idle and not the base's. Until then `like` can't take over from one.
        for (auto& alias : set->aliases) set->states.erase(alias.name);
    }
    set->name = root.attribute("name").value();
    // Joints, states and aliases are read in this order wherever they stand in the file. Among
    // states, `like` finds only inherited or earlier ones.
    for (auto node : root.children("joint")) reader.Follower(node);
    for (auto node : root.children("state")) reader.State(node);
    for (auto node : root.children("alias")) reader.Alias(node);
    for (auto& alias : set->aliases) {
        // An alias may name an earlier alias, which is a state by now.
        auto* of = set->Find(alias.of);
        if (!of) continue;  // a set for others to take over may leave it open
        AnimationState state = *of;
        state.name = alias.name;
        // Set even when empty, so that the copy doesn't go on as its original does.
        state.next = alias.next;
        set->states[alias.name] = std::move(state);
    }
    // Done last, so that `next` and `clips` may name later states and aliases.
    for (auto& [name, state] : set->states) {
        reader.MoveFollowers(state);
        std::vector<std::string> wanted = state.clips;
        if (!state.next.empty()) wanted.push_back(state.next);
        for (auto& w : wanted)
            if (!set->Find(w))
                throw std::runtime_error("state \"" + name + "\" names \"" + w + "\", which there is not");
    }
    return set;
}

static std::map<std::string, std::shared_ptr<const StateSet>, std::less<>>& Known() {
    static std::map<std::string, std::shared_ptr<const StateSet>, std::less<>> known;
    return known;
}

void AssetKind<StateSet>::Add(std::shared_ptr<const StateSet> set) { Known()[set->name] = set; }

void AssetKind<StateSet>::UnloadUnused() {
    // A count of 1 is the map's own hold. Names that failed to load hold null, whose count is 0,
    // and so they stay.
    std::erase_if(Known(), [](auto& entry) { return entry.second.use_count() == 1; });
}

std::shared_ptr<const StateSet> AssetKind<StateSet>::Load(std::string_view name) {
    if (name.empty()) return nullptr;
    auto& known = Known();
    auto found = known.find(name);
    if (found != known.end()) return found->second;
    std::string key(name), file = "figures/" + key + ".xml";
    // The null remains if the file is missing or broken, so later calls return it without reading
    // again.
    known[key] = nullptr;  // also ends a set that is like itself
    auto text = Assets::GetText(file);
    if (!text) return nullptr;
    try {
        auto set = ReadStateSet(*text, [](const std::string& base) { return Load(base); });
        // The file's name wins over the `name` attribute, so that the set matches its key.
        set->name = key;
        known[key] = set;
        return set;
    } catch (const std::exception& e) {
        Log::Error(file + ": " + e.what());
        return nullptr;
    }
}

}  // namespace engine
