/*
 * Builds trees of objects from XML files: panels, templates, parts and scenes. A file is parsed
 * into a Source; a Builder then walks its elements, makes the objects under a parent and sets the
 * fields of their components as far as the text alone suffices. References and event calls wait
 * until the tree stands and are bound by Builder::Finish, so Finish has to follow the last
 * Element. Parts and named values lie in two static maps that ReadParts fills and ForgetParts
 * empties; a layout that uses them must be built after they are read. A mistake in a layout goes
 * into the caller's list of errors and building goes on with the rest.
 */
#include "engine/content/Loader.h"

#include <pugixml.hpp>

#include "engine/content/Assets.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

namespace {

using Errors = std::vector<ContentError>;
using Node = pugi::xml_node;

// A parsed file together with its text. The parser works on a copy of the buffer, so `text` stays
// as it was read and an offset from the parser can be turned into a line. Nodes are mere handles
// into `xml`: a Source has to outlive each Node taken from it, which is why it is shared.
struct Source {
    std::string name;  ///< as shown in messages
    std::string text;
    pugi::xml_document xml;

    int LineOf(ptrdiff_t offset) const { return LineAt(text, offset); }
};

// `node` is the <part> element, whose attributes are the declared parameters with their defaults;
// `body` is the one element inside it. The shared source keeps the document of both handles alive.
struct Part {
    std::shared_ptr<Source> source;
    Node node, body;
};

// The transparent comparison lets a look-up by string_view do without a temporary string.
std::map<std::string, Part, std::less<>>& Parts() {
    static std::map<std::string, Part, std::less<>> parts;
    return parts;
}
std::map<std::string, std::string, std::less<>>& NamedValues() {
    static std::map<std::string, std::string, std::less<>> values;
    return values;
}

/// The last folders of a path are enough to find the file.
std::string ShownName(const std::string& path) {
    // The last "content/" counts: "/home/game/content/ui/Shop.xml" is shown as
    // "content/ui/Shop.xml". A path without it is shown whole.
    size_t at = path.rfind("content/");
    return at == std::string::npos ? path : path.substr(at);
}

// Null means that exactly one error was added. A source that is returned has a root element, so
// callers use document_element() without a test.
std::shared_ptr<Source> ReadSource(const std::string& file, Errors& errors) {
    auto source = std::make_shared<Source>();
    source->name = ShownName(file);
    if (!Files::Read(file, source->text)) {
        errors.push_back({source->name, 0, "the file can't be read"});
        return nullptr;
    }
    // Trimming lets the text of an element stand on a line of its own, with blanks and line breaks
    // around it.
    auto result = source->xml.load_buffer(source->text.data(), source->text.size(),
                                          pugi::parse_default | pugi::parse_trim_pcdata);
    if (!result || !source->xml.document_element()) {
        errors.push_back({source->name, source->LineOf(result.offset),
                          std::string("no valid XML: ") + (result ? "nothing in it" : result.description())});
        return nullptr;
    }
    return source;
}

/// Object names that one file, or the body of one part, can see.
struct Names {
    // The names around the use of a part, null for a file. Find asks the innermost list first and
    // then goes outwards, so a name inside a part hides the same name outside. One name may stand
    // in a list several times, as it does after a repeat.
    Names* outer = nullptr;
    std::vector<std::pair<std::string, Object*>> list;
};

/// Where an element is written: in a file, or in the body of a part that an element of another place uses.
struct Place {
    // Places point to one another, and waiting values point to places, so a Place must not move or
    // go before Finish is through; Builder keeps them in a deque for that. `values` is searched
    // from its end. `depth` is 0 for a file and grows by one with each part inside a part.
    const Source* source = nullptr;
    Place* outer = nullptr;  ///< where `use` is written
    Node use;                ///< parts only
    std::vector<std::pair<std::string, std::string>> values;
    Names names;
    bool childrenPlaced = false;
    int depth = 0;
};

/// An element that stands for the object being made: the object's own, or the use of the part whose body it
/// is.
struct Use {
    // Uses live on the stack of Builder::One and form a chain from a part's body out to the
    // element in the file. Whatever is kept for Finish must therefore hold a Place and a Node, not
    // a Use.
    Node node;
    Place* place;
    const Use* outer;  ///< further out: its attributes win
};

// Builder handles these words itself on elements that stand for objects. A part need not declare
// them, and they aren't reported as unknown there.
constexpr std::string_view kCommon[] = {"name", "at",  "size",  "anchor", "pivot",  "margin", "turn", "scale",
                                        "on",   "tag", "layer", "if",     "unless", "repeat", "use"};
bool IsCommon(std::string_view name) {
    return std::find(std::begin(kCommon), std::end(kCommon), name) != std::end(kCommon);
}

struct AnchorWord {
    const char* word;
    Vec2 min, max, pivot;
};
// The origin is bottom left, so "top" has y = 1. An axis whose min and max differ stretches with
// the parent. PlaceOnScreen takes "stretch" by its index, 9: a new row belongs behind it, or that
// index has to change.
constexpr AnchorWord kAnchors[] = {
    {"center", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}},
    {"top", {.5f, 1}, {.5f, 1}, {.5f, 1}},
    {"bottom", {.5f, 0}, {.5f, 0}, {.5f, 0}},
    {"left", {0, .5f}, {0, .5f}, {0, .5f}},
    {"right", {1, .5f}, {1, .5f}, {1, .5f}},
    {"top-left", {0, 1}, {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}, {1, 1}},
    {"bottom-left", {0, 0}, {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}, {1, 0}},
    {"stretch", {0, 0}, {1, 1}, {.5f, .5f}},
    {"top-stretch", {0, 1}, {1, 1}, {.5f, 1}},
    {"bottom-stretch", {0, 0}, {1, 0}, {.5f, 0}},
    {"left-stretch", {0, 0}, {0, 1}, {0, .5f}},
    {"right-stretch", {1, 0}, {1, 1}, {1, .5f}},
    {"middle-stretch", {0, .5f}, {1, .5f}, {.5f, .5f}},
    {"center-stretch", {.5f, 0}, {.5f, 1}, {.5f, .5f}},
};

/// 1 to 4 numbers, separated by blanks or commas; the count, 0 when the text is anything else.
int ReadNumbers(std::string_view text, float (&to)[4]) {
    // Blanks and commas next to each other make empty pieces, which are skipped: "3, 4" gives 2. A
    // fifth number or a word gives 0, but the numbers before it are already in `to`, so `to` means
    // something only together with the right count.
    int count = 0;
    for (size_t i = 0; i < text.size();) {
        size_t end = std::min(text.find_first_of(" ,", i), text.size());
        if (end > i) {
            if (count == 4 || !ParseFloat(text.substr(i, end - i), to[count])) return 0;
            count++;
        }
        i = end + 1;
    }
    return count;
}

// Text other than "" and "false" counts as true, "0" included. Because "" is false, if="{icon}"
// drops an element when the parameter icon is empty.
bool IsTrue(std::string_view text) { return !text.empty() && text != "false"; }

// `value` points into the component, or into a list that it holds. When such a list is emptied,
// Empty has to take out the entries that point into it. The text is a copy with its {names}
// already put in, for the buffer it came from is used again and the values of a repeat are gone by
// the time of Finish.
struct Waiting {  ///< a value that needs the whole tree
    Component* component;
    void* value;
    const Kind* kind;
    std::string field, text;
    Place* place;
    Node node;
};

// `given` gathers the field names that were written, at the component itself and at the uses that
// refine it. FindMissing leaves those fields alone.
struct NeedCheck {  ///< references of a component that no element has set
    Component* component;
    Place* place;
    Node node;
    std::set<std::string, std::less<>> given;
};

// Counts over all builders and isn't set back here. Errors about a mere bad value don't count,
// since the object or component is still made. To learn whether one load lost something, compare
// the number before and after it.
int leftOut = 0;

class Builder {
public:
    explicit Builder(Errors& errors) : errors_(errors) {}

    // The outermost place: it has no `outer` and no `use`, and that is how Error and <children/>
    // tell a file from the body of a part. The reference stays valid while more places are added.
    Place& FilePlace(const Source& source) {
        Place& place = places_.emplace_back();
        place.source = &source;
        return place;
    }

    /// One element that stands for objects; returns the last one made.
    Object* Element(Node node, Place& place, Object* parent, const Use* outer = nullptr) {
        // The conditions are judged once, before the repeat starts, so they can't ask for the {i}
        // or {n} of the same element.
        if (!Wanted(node, place)) return nullptr;
        auto repeat = node.attribute("repeat");
        // With `outer` set, the node is the body of a part, and that gives one object for its use.
        // A repeat written at the use has been carried out by then, around the whole part.
        if (!repeat || outer) return One(node, place, parent, outer);
        std::string buffer;
        int count = 0;
        if (!ParseInt(Expand(repeat.value(), place, node, buffer), count) || count < 0 || count > 10000)
            Error(place, node, "repeat=\"" + std::string(repeat.value()) + "\" is no number of objects");
        Object* last = nullptr;
        // Two slots at the end are overwritten in each round: repeat="3" gives {i} 0, 1, 2 and {n}
        // 1, 2, 3. As the search starts at the end, an inner repeat hides the {i} of an outer one,
        // and cutting the list back afterwards brings the outer one to light again.
        size_t values = place.values.size();
        place.values.emplace_back();
        place.values.emplace_back();
        for (int i = 0; i < count; i++) {
            place.values[values] = {"i", std::to_string(i)};
            place.values[values + 1] = {"n", std::to_string(i + 1)};
            last = One(node, place, parent, outer);
        }
        place.values.resize(values);
        return last;
    }

    /// References, event bindings and the search for missing controls: all names exist now.
    void Finish() {
        // Entries are bound in the order in which they were read. A reference written at the use
        // of a part comes after the one in the part's body, is bound later and so wins.
        for (Waiting& w : waiting_) {
            if (w.kind->shape != Shape::Event)
                BindReference(w);
            else if (!partsAlone)
                BindCalls(w);
        }
        for (NeedCheck& need : needs_) FindMissing(need);
        waiting_.clear();
        needs_.clear();
    }

    bool partsAlone = false;  ///< the components whose operations parts bind are missing

    // `isValue` marks a value that couldn't be read while its object or component stands; such an
    // error isn't counted in leftOut. The count goes up before the search for duplicates, so a
    // mistake inside a repeat is listed once but counted in each round.
    void Error(const Place& place, Node node, const std::string& text, bool isValue = false) {
        if (!isValue) leftOut++;
        // The person who reads it is at the file, not at the part that it uses; both are named.
        const Place* p = &place;
        std::string through;
        ptrdiff_t offset = node.offset_debug();
        while (p->use && !p->outer->source->name.empty()) {
            if (through.empty())
                through = " (in " + p->source->name + ":" + std::to_string(p->source->LineOf(offset)) + ")";
            offset = p->use.offset_debug();
            p = p->outer;
        }
        ContentError error{p->source->name, p->source->LineOf(offset), text + through};
        for (auto& e : errors_)
            if (e.line == error.line && e.text == error.text && e.file == error.file) return;
        errors_.push_back(std::move(error));
    }

private:
    // An element with both attributes has to pass both. A name that isn't known in `if` is
    // reported and gives "", so the element is left out.
    bool Wanted(Node node, Place& place) {
        std::string buffer;
        if (auto a = node.attribute("if"); a && !IsTrue(Expand(a.value(), place, node, buffer))) return false;
        if (auto a = node.attribute("unless"); a && IsTrue(Expand(a.value(), place, node, buffer)))
            return false;
        return true;
    }

    /// Puts values in for {name}. "{{" is a brace, "{0}" stays for the game's own texts.
    std::string_view Expand(std::string_view raw, Place& place, Node node, std::string& buffer) {
        // Without a brace the answer is `raw` itself, otherwise a view into `buffer`, valid until
        // the buffer is used again; `raw` must not lie in that buffer. With n = 2, "{{x} {0} {n}"
        // becomes "{x} {0} 2": the doubled brace shrinks to one, a name has to start with a small
        // letter, so {0} passes, and {n} is looked up. Text that was put in isn't searched for
        // braces again.
        size_t brace = raw.find('{');
        if (brace == std::string_view::npos) return raw;
        buffer.clear();
        size_t done = 0;
        while (brace != std::string_view::npos) {
            buffer += raw.substr(done, brace - done);
            done = brace;
            size_t end = raw.find('}', brace);
            if (raw.substr(brace, 2) == "{{") {
                buffer += '{';
                done = brace + 2;
            } else if (end != std::string_view::npos && end > brace + 1 &&
                       std::islower(static_cast<unsigned char>(raw[brace + 1]))) {
                std::string_view key = raw.substr(brace + 1, end - brace - 1);
                if (const std::string* value = ValueOf(key, place))
                    buffer += *value;
                else
                    Error(place, node,
                          "nothing is called {" + std::string(key) + "} here" +
                              DidYouMean(key, ValueNames(place)));
                done = end + 1;
            } else {
                buffer += '{';
                done = brace + 1;
            }
            brace = raw.find('{', done);
        }
        buffer += raw.substr(done);
        return buffer;
    }
    // The last value of a name wins, then come the named values that hold everywhere. The places
    // further out aren't asked: the body of a part sees its declared parameters and its own
    // repeats, but not the values at its use. The pointer is good until either list changes.
    static const std::string* ValueOf(std::string_view key, const Place& place) {
        for (size_t i = place.values.size(); i-- > 0;)
            if (place.values[i].first == key) return &place.values[i].second;
        auto named = NamedValues().find(key);
        return named == NamedValues().end() ? nullptr : &named->second;
    }
    static std::vector<std::string> ValueNames(const Place& place) {
        std::vector<std::string> all;
        for (auto& [key, value] : place.values) all.push_back(key);
        for (auto& [key, value] : NamedValues()) all.push_back(key);
        return all;
    }

    // Decides what an element makes. "object" and "copy" are tested first, so a part of such a
    // name would not be reached. The root of a panel or template is no kind of its own: `use` says
    // which part it is made from, and without it the root is a plain object.
    Object* One(Node node, Place& place, Object* parent, const Use* outer) {
        Use self{node, &place, outer};
        std::string_view name = node.name();
        bool root = name == "panel" || name == "template";
        if (root) {
            name = node.attribute("use").value();
            if (name.empty()) name = "object";
        }
        if (name == "object") return PlainObject(self, parent);
        if (name == "copy") return CopyOf(self, parent);
        auto part = Parts().find(name);
        if (part == Parts().end()) {
            std::vector<std::string> known{"object", "copy"};
            for (auto& [key, value] : Parts()) known.push_back(key);
            Error(place, node, "there is no part <" + std::string(name) + ">" + DidYouMean(name, known));
            return nullptr;
        }
        return PartObject(part->second, self, parent);
    }

    // Common has to run before Children, because a child takes its layer from its parent and gets
    // a box when its parent has one. Unknown attributes are reported, and the object is made all
    // the same.
    Object* PlainObject(const Use& self, Object* parent) {
        for (auto a : self.node.attributes())
            if (!IsCommon(a.name()))
                Error(*self.place, self.node,
                      "an object has no \"" + std::string(a.name()) +
                          "\"; values of components stand in their own elements");
        Object* object = Object::MakeOff("object", parent).Get();
        Common(self, *object, parent, true);
        Children(self.node, *self.place, *object);
        return object;
    }

    // The template is fetched quietly because the error here tells the place as well. The names
    // inside the copy don't enter the list of names; a path through the copy, such as "Row/Icon",
    // still leads to them.
    Object* CopyOf(const Use& self, Object* parent) {
        std::string buffer;
        std::string of(Expand(self.node.attribute("of").value(), *self.place, self.node, buffer));
        for (auto a : self.node.attributes())
            if (!IsCommon(a.name()) && std::string_view(a.name()) != "of")
                Error(*self.place, self.node, "a copy has no \"" + std::string(a.name()) + "\"");
        Ref<Object> source = Assets::Template(of, true);
        if (!source) {
            Error(*self.place, self.node, "there is no template \"" + of + "\"");
            return nullptr;
        }
        Object* object = source->Copy(parent).Get();
        // Common gets fresh = false and gives neither a default name nor the parent's layer then,
        // so the template's name is set here and the layer stays as copied.
        object->SetName(source->Name());
        Common(self, *object, parent, false);
        Children(self.node, *self.place, *object);
        return object;
    }

    // Makes the body of a part in a place of its own and then applies what is written inside the
    // use. Null when the parts are nested too deep or when the body makes nothing, for example
    // because of its own `if`.
    Object* PartObject(const Part& part, const Use& self, Object* parent) {
        if (self.place->depth > 40) {
            Error(*self.place, self.node,
                  "the part <" + std::string(part.node.attribute("name").value()) + "> uses itself");
            return nullptr;
        }
        // The reference has to survive the places that the body adds while it is being built, and
        // a deque allows that.
        Place& inner = places_.emplace_back();
        inner.source = part.source.get();
        inner.outer = self.place;
        inner.use = self.node;
        inner.names.outer = &self.place->names;
        inner.depth = self.place->depth + 1;
        std::string buffer;
        // A parameter comes from the attribute at the use, else, for "text", from the text inside
        // the use, else from the default. What the use gives is filled in with the values of the
        // use's place, a default with those of the part. A default may therefore name a parameter
        // declared before it: with w="40" h="{w}" and a use that says w="60", h is 60 too.
        for (auto declared : part.node.attributes()) {
            std::string_view key = declared.name();
            if (key == "name") continue;
            auto given = self.node.attribute(declared.name());
            if (given)
                inner.values.emplace_back(key, Expand(given.value(), *self.place, self.node, buffer));
            else if (key == "text" && self.node.text())
                inner.values.emplace_back(key,
                                          Expand(self.node.text().get(), *self.place, self.node, buffer));
            else
                inner.values.emplace_back(key, Expand(declared.value(), inner, part.node, buffer));
        }
        for (auto a : self.node.attributes())
            if (!IsCommon(a.name()) && !part.node.attribute(a.name())) {
                std::vector<std::string> known;
                for (auto d : part.node.attributes())
                    if (std::string_view(d.name()) != "name") known.push_back(d.name());
                for (auto common : kCommon) known.emplace_back(common);
                Error(*self.place, self.node,
                      "<" + std::string(self.node.name()) + "> has no \"" + a.name() + "\"" +
                          DidYouMean(a.name(), known));
            }
        // Handing on `self` makes the attributes at the use win over those of the body, through as
        // many nested parts as there are.
        Object* object = Element(part.body, inner, parent, &self);
        if (!object) return nullptr;
        // Components written at the use belong to the part's own object; they refine what is there.
        auto before = object->Components();
        // These come after the body, on a fresh list of components, so an element at the use finds
        // the component that the body made and changes only the fields it writes. Its values are
        // filled in from the place of the use, not from the part's parameters.
        for (Node child : self.node.children())
            if (IsComponentName(child.name()) && Wanted(child, *self.place))
                ComponentElement(child, *self.place, *object, before);
        // The flag is set when the body's <children/> is met. Without it the objects inside the
        // use would vanish without a word, so each of them is reported.
        if (!inner.childrenPlaced)
            for (Node child : self.node.children())
                if (child.type() == pugi::node_element && !IsComponentName(child.name()))
                    Error(*self.place, child,
                          "<" + std::string(self.node.name()) + "> has no place for objects in it");
        return object;
    }

    /// A few components are spelt with a small letter too; a part of the same name comes first.
    static bool IsComponentName(const char* name) {
        if (std::isupper(static_cast<unsigned char>(name[0]))) return true;
        const Type* type = Type::Find(name);
        return type && type->IsComponent() && !Parts().contains(name);
    }

    // `before` holds what the object had ahead of these elements, as a copy of a template does.
    // ComponentElement strikes out what it has used, and components made in this loop don't enter
    // the list, so two elements of one type on a new object make two components.
    void Children(Node node, Place& place, Object& object) {
        auto before = object.Components();
        for (Node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (!IsComponentName(child.name()))
                ObjectElement(child, place, object);
            else if (Wanted(child, place))
                ComponentElement(child, place, object, before);
        }
    }

    /// An object, or the place where a part takes the objects written inside its use.
    void ObjectElement(Node node, Place& place, Object& parent) {
        // For <children/> the objects written at the use are made here, under `parent`, but in the
        // place of the use, so that they see its values and names.
        if (std::string_view(node.name()) != "children") {
            Element(node, place, &parent);
        } else if (!place.use) {
            Error(place, node, "<children/> stands only in parts");
        } else {
            // One of the given nodes may itself be a <children/>, when the body of part A uses
            // part B and passes its own objects on. The call then runs again in A's place and
            // takes the objects from the use of A.
            place.childrenPlaced = true;
            for (Node given : place.use.children())
                if (given.type() == pugi::node_element && !IsComponentName(given.name()))
                    ObjectElement(given, *place.outer, parent);
        }
    }

    /// The outermost use that has one of the attributes.
    static const Use* Giver(const Use& self, const char* name, const char* other = "") {
        // Keeps the last hit on the way outwards, so the use in the file beats the body of the
        // part. With `other`, having either attribute is enough. Null when none has them.
        const Use* found = nullptr;
        for (const Use* u = &self; u; u = u->outer)
            if (u->node.attribute(name) || (*other && u->node.attribute(other))) found = u;
        return found;
    }
    // The text is filled in at the place of the element that gave it. It may lie in `buffer` and
    // holds until that is used again; when the answer is false, `text` is left as it was.
    bool Attribute(const Use& self, const char* name, std::string_view& text, std::string& buffer) {
        const Use* found = Giver(self, name);
        if (!found) return false;
        text = Expand(found->node.attribute(name).value(), *found->place, found->node, buffer);
        return true;
    }
    // The error goes to the element that wrote the value, which may be a use further out than
    // `self`. It counts as a bad value: the object stays, with what it had before.
    void BadValue(const Use& self, const char* name, std::string_view text, const char* wanted) {
        const Use* found = &self;
        for (const Use* u = &self; u; u = u->outer)
            if (u->node.attribute(name)) found = u;
        Error(*found->place, found->node,
              std::string(name) + "=\"" + std::string(text) + "\" should be " + wanted, true);
    }

    // Applies the attributes that objects of all kinds share. `fresh` is false for the copy of a
    // template, which keeps its name and layer unless they are written.
    void Common(const Use& self, Object& object, Object* parent, bool fresh) {
        std::string buffer;
        std::string_view text;
        const Use* outermost = &self;
        while (outermost->outer) outermost = outermost->outer;
        if (Attribute(self, "name", text, buffer))
            object.SetName(std::string(text));
        else if (fresh)
            object.SetName(outermost->node.name());
        // Each place knows the object by the name that it gives it itself.
        for (const Use* u = &self; u; u = u->outer) {
            // Take a use with name="Close" of a part whose body says name="Button". The object is
            // called Close and the file finds it as Close, while references inside the part still
            // find it as Button. A use in the file without a name is listed under the name that
            // the object ended up with.
            if (auto own = u->node.attribute("name"))
                u->place->names.list.emplace_back(Expand(own.value(), *u->place, u->node, buffer), &object);
            else if (u == outermost)
                u->place->names.list.emplace_back(object.Name(), &object);
        }

        bool panel = std::string_view(outermost->node.name()) == "panel";
        bool root = panel || std::string_view(outermost->node.name()) == "template";
        // The root of a panel or template takes layer 0, whatever the layer of the store that it
        // is built in. Other new objects take their parent's.
        if (fresh && parent) object.SetLayer(root ? 0 : parent->Layer());
        if (Attribute(self, "tag", text, buffer)) object.SetTag(std::string(text));
        if (Attribute(self, "layer", text, buffer)) {
            int layer = 0;
            if (ParseInt(text, layer) && layer >= 0 && layer < 32)
                object.SetLayer(layer);
            else
                BadValue(self, "layer", text, "a number from 0 to 31");
        }
        // Templates are stored off; everything else is on unless it says otherwise.
        object.SetOn(!root && !(Attribute(self, "on", text, buffer) && !IsTrue(text)));

        // A box is made for a panel, for an object whose parent has one, and for an object with
        // one of the four words below. "at", "turn" and "scale" aren't among them, since they have
        // a meaning without a box too.
        ScreenBox* box = object.GetBox();
        bool screen = panel || (!root && parent && parent->GetBox());
        for (const char* key : {"size", "anchor", "margin", "pivot"})
            screen = screen || Attribute(self, key, text, buffer);
        if (screen && !box) box = object.Add<ScreenBox>().Get();
        if (box)
            PlaceOnScreen(self, object, *box, panel);
        else if (Attribute(self, "at", text, buffer)) {
            float v[4]{};
            if (ReadNumbers(text, v) == 3)
                object.SetLocalPosition({v[0], v[1], v[2]});
            else
                BadValue(self, "at", text, "three numbers: x y z");
        }
        // A single angle turns around z on a screen and around y in space: turn="90" gives (0, 0,
        // 90) with a box and (0, 90, 0) without.
        if (Attribute(self, "turn", text, buffer)) {
            float v[4]{};
            int count = ReadNumbers(text, v);
            if (count == 3)
                object.SetLocalAngles({v[0], v[1], v[2]});
            else if (count == 1)
                object.SetLocalAngles(box ? Vec3{0, 0, v[0]} : Vec3{0, v[0], 0});
            else
                BadValue(self, "turn", text, "an angle or three angles");
        }
        if (Attribute(self, "scale", text, buffer)) {
            float v[4]{};
            int count = ReadNumbers(text, v);
            if (count == 3)
                object.SetLocalScale({v[0], v[1], v[2]});
            else if (count == 1)
                object.SetLocalScale({v[0], v[0], v[0]});
            else
                BadValue(self, "scale", text, "one or three numbers");
        }
    }

    // Works in a fixed order: anchor, pivot, size, margin, at. The pivot and the stretched axes
    // must be known before a margin can be turned into size and position; the later steps
    // overwrite what the earlier ones set. What isn't written keeps the box's value, unless an
    // anchor starts it anew.
    void PlaceOnScreen(const Use& self, Object& object, ScreenBox& box, bool stretched) {
        std::string buffer;
        std::string_view text;
        float v[4]{};
        const AnchorWord* anchor = stretched ? &kAnchors[9] : nullptr;
        if (Attribute(self, "anchor", text, buffer)) {
            for (auto& a : kAnchors)
                if (text == a.word) anchor = &a;
            // For a panel, `anchor` already points to "stretch" when an unknown word is read. The
            // word is compared once more so that it is reported; the panel then stays stretched.
            if (!anchor || text != anchor->word) {
                std::vector<std::string> words;
                for (auto& a : kAnchors) words.push_back(a.word);
                BadValue(self, "anchor", text, ("one of " + Join(words, ", ")).c_str());
            }
        }
        Vec2 pivot = anchor ? anchor->pivot : box.Pivot();
        if (Attribute(self, "pivot", text, buffer)) {
            if (ReadNumbers(text, v) == 2)
                pivot = {v[0], v[1]};
            else
                BadValue(self, "pivot", text, "two numbers from 0 to 1");
        }
        // The anchors are read back from the box, so that `wide` and `high` also hold when none
        // was written, as for a copy of a template.
        if (anchor) box.SetAnchors(anchor->min, anchor->max);
        box.SetPivot(pivot);
        Vec2 min = box.AnchorMin(), max = box.AnchorMax();
        bool wide = min.x != max.x, high = min.y != max.y;
        // On a stretched axis the size is what is added to the span between the anchors, so 0
        // fills it exactly. A new anchor starts there; without one the size that the box has is
        // kept.
        Vec2 size =
            anchor ? Vec2{wide ? 0 : box.SizeDelta().x, high ? 0 : box.SizeDelta().y} : box.SizeDelta();
        // The comparison tells whether an anchor is given further out than the size. A part with
        // size="200 40" that is used with anchor="top-stretch" gets 0 by 40: 200 would be added to
        // the full width. When one element gives both, its size stands.
        if (Attribute(self, "size", text, buffer)) {
            if (ReadNumbers(text, v) == 2)
                size = {v[0], v[1]};
            else
                BadValue(self, "size", text, "two numbers: width height");
            // A part's own size is not added where its use stretches it.
            if (Giver(self, "size") != Giver(self, "size", "anchor"))
                size = {wide ? 0 : size.x, high ? 0 : size.y};
        }
        bool moved = anchor != nullptr;
        Vec2 at = anchor ? Vec2{} : box.AnchoredPosition();
        // margin="10 20 30 40" with "stretch" and the pivot in the middle: the width is -10 - 30 =
        // -40, the height -20 - 40 = -60. The position is 10 * .5 - 30 * .5 = -10 across and 20 *
        // .5 - 40 * .5 = -10 upwards. The pivot has to enter because the position is that of the
        // pivot and not of an edge.
        if (Attribute(self, "margin", text, buffer)) {
            int count = ReadNumbers(text, v);
            if (count == 1) v[1] = v[2] = v[3] = v[0];
            if (count == 1 || count == 4) {
                if (wide) size.x = -v[0] - v[2], at.x = v[0] * (1 - pivot.x) - v[2] * pivot.x;
                if (high) size.y = -v[1] - v[3], at.y = v[1] * (1 - pivot.y) - v[3] * pivot.y;
                moved = true;
                if (!wide && !high) BadValue(self, "margin", text, "used with an anchor that stretches");
            } else {
                BadValue(self, "margin", text, "one number, or left bottom right top");
            }
        }
        box.SetSizeDelta(size);
        float depth = object.LocalPosition().z;
        if (Attribute(self, "at", text, buffer)) {
            int count = ReadNumbers(text, v);
            if (count == 2 || count == 3) {
                at = {v[0], v[1]};
                if (count == 3) depth = v[2];
                moved = true;
            } else {
                BadValue(self, "at", text, "two numbers: x y");
            }
        }
        // Without an anchor, a margin or an "at", the position isn't written, and a copy stays
        // where its template was.
        if (moved) box.SetAnchoredPosition(at);
        // The anchored position has no depth, so a third number goes into the local position. That
        // is read anew, after the box was placed, to keep its x and y.
        if (depth != object.LocalPosition().z) {
            Vec3 p = object.LocalPosition();
            object.SetLocalPosition({p.x, p.y, depth});
        }
    }

    // ---- components and their values

    void ComponentElement(Node node, Place& place, Object& object, std::vector<Component*>& before) {
        const Type* type = Type::Find(node.name());
        if (!type || !type->IsComponent()) {
            std::vector<std::string> known;
            for (const Type* t : Type::All())
                if (t->IsComponent()) known.push_back(t->Name());
            Error(place, node,
                  "there is no component " + std::string(node.name()) + DidYouMean(node.name(), known));
            return;
        }
        Component* component = nullptr;
        // Takes the first component of the same type that isn't used yet. Striking it out makes
        // the second <Image> at a use refine the second Image of the part.
        for (Component*& old : before)
            if (old && &old->GetType() == type) {
                component = old;
                old = nullptr;  // a second element of the same name is a second component
                break;
            }
        // A component that a part's body made already has its check. That one is used again, so
        // that the fields written at the use count as given too, and missing references are still
        // searched from the body's place, where the names of the part are known.
        NeedCheck* need = nullptr;
        if (component)
            for (auto& n : needs_)
                if (n.component == component) need = &n;
        if (!component) component = object.AddComponent(*type);
        if (!component) {
            Error(place, node, "the component " + type->Name() + " can't be made");
            return;
        }
        if (!need) need = &needs_.emplace_back(NeedCheck{component, &place, node, {}});
        Values(component, *type, node, place, component, &need->given);
    }

    /// Attributes and child elements of `node` set the fields of a component or record.
    void Values(void* to, const Type& type, Node node, Place& place, Component* component,
                std::set<std::string, std::less<>>* given = nullptr) {
        // Attributes are set first and child elements after them, so an element wins over an
        // attribute of the same field. `given` comes only with a component's own element and is
        // null for the records inside it; that is also why "enabled" is understood on components
        // alone.
        std::string buffer;
        for (auto a : node.attributes()) {
            std::string_view key = a.name();
            const FieldInfo* field = type.Field(key);
            if (!field) {
                if (key == "if" || key == "unless") continue;
                std::string_view text = Expand(a.value(), place, node, buffer);
                if (key == "enabled" && given)
                    component->SetEnabled(IsTrue(text));
                else
                    NoField(type, a.name(), node, place);
                continue;
            }
            if (given) given->emplace(key);
            SetText(field->In(to), *field->kind, Expand(a.value(), place, node, buffer), *field, node, place,
                    component);
        }
        // SetList takes all elements of one name in one go. `last` keeps the following ones of
        // that name from filling the same list again.
        std::string_view last;
        for (Node child : node.children()) {
            if (child.type() != pugi::node_element || child.name() == last || !Wanted(child, place)) continue;
            const FieldInfo* field = type.Field(child.name());
            if (!field) {
                NoField(type, child.name(), child, place);
                continue;
            }
            if (given) given->emplace(child.name());
            if (field->kind->shape == Shape::List || field->kind->shape == Shape::Array) {
                last = child.name();
                SetList(field->In(to), *field, node, child.name(), place, component);
            } else {
                SetElement(field->In(to), *field->kind, *field, child, place, component);
            }
        }
    }

    void NoField(const Type& type, const char* name, Node node, Place& place) {
        std::vector<std::string> known;
        for (auto& f : type.Fields()) known.push_back(f.name);
        Error(place, node, type.Name() + " has no field \"" + name + "\"" + DidYouMean(name, known));
    }

    /// All child elements of one name fill a list in their order.
    void SetList(void* list, const FieldInfo& field, Node parent, const char* name, Place& place,
                 Component* component) {
        // The conditions are sorted out first, because the list gets its length before its entries
        // are set.
        const Kind& kind = *field.kind;
        std::vector<Node> entries;
        for (Node child : parent.children(name))
            if (Wanted(child, place)) entries.push_back(child);
        if (!Resize(list, kind, entries.size(), field, parent, place)) return;
        for (size_t i = 0; i < entries.size(); i++)
            SetElement(kind.at(list, i), *kind.element(), field, entries[i], place, component);
    }

    void SetElement(void* to, const Kind& kind, const FieldInfo& field, Node node, Place& place,
                    Component* component) {
        // A record written with attributes or child elements is set field by field. With a `value`
        // attribute or with text inside, it is read as one text, like a simple value.
        if ((kind.shape == Shape::Record || kind.shape == Shape::Shared) &&
            (node.first_attribute() || node.first_child()) && !node.attribute("value") && !node.text()) {
            Values(kind.record(to, true), *kind.type(), node, place, component);
            return;
        }
        std::string buffer;
        auto value = node.attribute("value");
        SetText(to, kind, Expand(value ? value.value() : node.text().get(), place, node, buffer), field, node,
                place, component);
    }

    /// The places of a value and of all that lies in it.
    static void Collect(void* value, const Kind& kind, std::set<void*>& places) {
        // Goes through lists and records down to the single fields, for a reference that waits may
        // lie in a record within a list. A record that answers null has nothing in it and is
        // passed over.
        places.insert(value);
        if (kind.shape == Shape::List || kind.shape == Shape::Array) {
            for (size_t i = 0; i < kind.count(value); i++)
                Collect(kind.at(value, i), *kind.element(), places);
        } else if (void* record = kind.record ? kind.record(value, false) : nullptr) {
            for (auto& field : kind.type()->Fields()) Collect(field.In(record), *field.kind, places);
        }
    }

    /// A list that is written again, as a use does with its part's, starts anew: what waited for its entries
    /// goes.
    void Empty(void* list, const Kind& kind) {
        if (kind.count(list) == 0 && kind.element()->shape != Shape::Ref) return;
        // The addresses have to be gathered before the list is cut. Afterwards the entries are
        // gone, and Finish would write through the pointers that still wait. Cutting to 0 first
        // also means that the new entries don't take over old values.
        std::set<void*> places;
        Collect(list, kind, places);
        std::erase_if(waiting_, [&](const Waiting& w) { return places.contains(w.value); });
        kind.resize(list, 0);
    }

    bool Resize(void* list, const Kind& kind, size_t count, const FieldInfo& field, Node node, Place& place) {
        // A list gets exactly `count` entries. An array has a fixed length: fewer values leave its
        // rest untouched, and more of them are refused as a whole.
        if (kind.shape == Shape::List) {
            Empty(list, kind);
            kind.resize(list, count);
        } else if (count > kind.count(list)) {
            Error(place, node,
                  std::string(field.name) + " takes " + std::to_string(kind.count(list)) + " values, not " +
                      std::to_string(count));
            return false;
        }
        return true;
    }

    // Sets a value from text, or puts it on the waiting list when it needs other objects. Lists
    // and records with a single field call it again for what lies in them.
    void SetText(void* to, const Kind& kind, std::string_view text, const FieldInfo& field, Node node,
                 Place& place, Component* component) {
        switch (kind.shape) {
            case Shape::Ref:
            case Shape::Event:
                // Empty text binds nothing and isn't an error. As the field counts as given,
                // FindMissing doesn't look for an object of its name either, so field="" says that
                // there is to be none.
                if (!text.empty())
                    waiting_.push_back({component, to, &kind, field.name, std::string(text), &place, node});
                return;
            case Shape::List:
            case Shape::Array: {
                if (kind.element()->shape == Shape::Ref && text.ends_with("/*")) {
                    if (kind.shape == Shape::List) Empty(to, kind);
                    waiting_.push_back({component, to, &kind, field.name, std::string(text), &place, node});
                    return;
                }
                // Empty text makes an empty list. Each comma parts two entries, so an entry that
                // has commas of its own must be written as a child element.
                auto entries = text.empty() ? std::vector<std::string>() : Split(text, ',');
                if (!Resize(to, kind, entries.size(), field, node, place)) return;
                for (size_t i = 0; i < entries.size(); i++)
                    SetText(kind.at(to, i), *kind.element(), Trim(entries[i]), field, node, place, component);
                return;
            }
            case Shape::Record:
            case Shape::Shared:
                // A record with a reader of its own is read like a simple value, below the switch.
                // Without one, text can be given only when there is a single field for it to go
                // to.
                if (kind.read) break;
                if (text.empty()) return;
                if (auto& fields = kind.type()->Fields();
                    fields.size() == 1) {  // as good as the value itself
                    SetText(fields[0].In(kind.record(to, true)), *fields[0].kind, text, field, node, place,
                            component);
                    return;
                }
                Error(place, node,
                      std::string(field.name) + " has several values: write it as an element <" + field.name +
                          " .../>");
                return;
            default:
                break;
        }
        if (!kind.read)
            Error(place, node, std::string(field.name) + " can't be set in a layout");
        else if (!kind.read(to, text))
            Error(place, node,
                  std::string(field.name) + "=\"" + std::string(text) + "\" is " + Wrong(kind.shape), true);
    }
    // Ends the sentence that SetText begins: size="abc" is "no number".
    static const char* Wrong(Shape shape) {
        switch (shape) {
            case Shape::Bool:
                return "neither true nor false";
            case Shape::Int:
                return "no whole number that fits";
            case Shape::Float:
                return "no number";
            case Shape::Numbers:
                return "no such row of numbers or colour";
            case Shape::Enum:
                return "none of its words";
            case Shape::Asset:
                return "the name of nothing that exists";
            default:
                return "no value for it";
        }
    }

    // ---- references

    /// The nearest object of that name that the place can see; for a path, its first name.
    Object* Find(std::string_view path, Object& from, Place& place, std::string& problem) {
        // Looks for the first name of the path in the lists from the innermost place outwards,
        // then walks the rest of the path down from there. Null is always answered together with a
        // text in `problem`.
        if (path == ".") return &from;
        size_t slash = path.find('/');
        std::string_view first = path.substr(0, slash);
        for (Names* names = &place.names; names; names = names->outer) {
            Object* best = nullptr;
            int bestSteps = 0, same = 0;
            for (auto& [name, object] : names->list) {
                if (name != first || object == best) continue;
                // Say `from` is Panel/List/Row. An Icon inside the Row takes 0 steps; an Icon
                // right below the Panel takes 2, past Row and List. The fewest steps win, so each
                // row of a repeated list finds its own Icon.
                int steps = 0;  // up from `from` until the object lies below
                for (Object* up = &from; up && object != up && !object->IsBelow(up); up = up->Parent().Get())
                    steps++;
                if (!best || steps < bestSteps)
                    best = object, bestSteps = steps, same = 1;
                else if (steps == bestSteps)
                    same++;
            }
            // Two objects equally near are an error at once. Names further out aren't tried, for
            // the reference would then lead to some other object without a word.
            if (same > 1)
                problem = std::to_string(same) + " objects are called \"" + std::string(first) +
                          "\"; name one by its path";
            if (same > 1) return nullptr;
            if (best && slash == std::string_view::npos) return best;
            // When the rest of the path doesn't exist below the nearest object, the search goes on
            // in the next place outwards.
            if (best)
                if (Object* found = best->Find(path.substr(slash + 1)).Get()) return found;
        }
        // The last try goes by the tree below `from` and not by the lists, and so reaches objects
        // that no list names, such as those inside a copy.
        if (Object* found = from.Find(path).Get()) return found;
        std::vector<std::string> known;
        for (Names* names = &place.names; names; names = names->outer)
            for (auto& [name, object] : names->list) known.push_back(name);
        problem = "there is no object \"" + std::string(path) + "\"" + DidYouMean(path, known);
        return nullptr;
    }

    void BindReference(Waiting& w) {
        Object& from = w.component->Owner();
        std::string problem;
        if (w.kind->shape != Shape::Ref) {  // "Tabs/*"
            std::string_view path(w.text);
            path.remove_suffix(2);
            Object* parent = Find(path, from, *w.place, problem);
            if (!parent)
                Error(*w.place, w.node, w.field + ": " + problem);
            else if (!BindChildren(w.value, *w.kind, *parent))
                Error(
                    *w.place, w.node,
                    w.field + ": not every child of \"" + std::string(path) + "\" has the component for it");
            return;
        }
        if (w.text == "^") {  // the nearest one upwards that fits
            for (Object* up = from.Parent().Get(); up; up = up->Parent().Get())
                if (w.kind->bind(w.value, up)) return;
            return;  // a part that can stand alone too
        }
        Object* target = Find(w.text, from, *w.place, problem);
        if (!target)
            Error(*w.place, w.node, w.field + ": " + problem);
        else if (!w.kind->bind(w.value, target))
            Error(*w.place, w.node,
                  w.field + ": the object \"" + w.text + "\" has no component that fits (it has " +
                      ComponentNames(*target) + ")");
    }
    // Child number i goes to slot i. bind stands before `all`, so that the remaining children are
    // still bound after one that doesn't fit.
    static bool BindChildren(void* list, const Kind& kind, Object& parent) {
        size_t count = static_cast<size_t>(parent.ChildCount());
        if (kind.shape == Shape::List)
            kind.resize(list, count);
        else if (count > kind.count(list))
            return false;
        bool all = true;
        for (size_t i = 0; i < count; i++)
            all = kind.element()->bind(kind.at(list, i), parent.Child(static_cast<int>(i)).Get()) && all;
        return all;
    }
    static std::string ComponentNames(Object& object) {
        std::vector<std::string> names;
        for (Component* c : object.Components()) names.push_back(c->GetType().Name());
        return names.empty() ? "none" : Join(names, ", ");
    }

    /// A reference that no element sets takes the object of the field's own name, first of all one below the
    /// component.
    void FindMissing(NeedCheck& need) {
        // Goes through the reference fields that aren't in `given`. The first object of the
        // field's name below the owner is taken; a field that isn't optional is then searched with
        // Find, outside the owner too. An optional field without a match stays empty and isn't
        // reported. For a list, the children of the object found are its entries.
        Object& owner = need.component->Owner();
        for (auto& field : need.component->GetType().Fields()) {
            bool list = field.kind->shape == Shape::List || field.kind->shape == Shape::Array;
            if ((list ? field.kind->element()->shape : field.kind->shape) != Shape::Ref ||
                need.given.count(field.name))
                continue;
            Object* found = nullptr;
            for (auto& [name, object] : need.place->names.list)
                if (name == field.name && object != &owner && object->IsBelow(&owner)) {
                    found = object;
                    break;
                }
            std::string problem;
            if (!found && !field.optional) found = Find(field.name, owner, *need.place, problem);
            void* value = field.In(static_cast<void*>(need.component));
            if (found && (list ? BindChildren(value, *field.kind, *found) : field.kind->bind(value, found)))
                continue;
            if (field.optional) continue;
            Error(*need.place, need.node,
                  need.component->GetType().Name() + " needs \"" + field.name + "\": " +
                      (found ? "the object of that name has no component that fits (it has " +
                                   ComponentNames(*found) + ")"
                             : "give an object that name, or write " + std::string(field.name) + "=\"...\""));
        }
    }

    // ---- events

    static Value ReadArgument(std::string_view text) {
        // The order decides the type: '5' in quotes is text, 5 a whole number, 5.5 a fraction, and
        // a bare word is text again. Whole numbers are tried before fractions, or 5 would be read
        // as a fraction as well.
        int whole;
        float number;
        if (text.size() >= 2 && (text.front() == '\'' || text.front() == '"') && text.back() == text.front())
            return std::string(text.substr(1, text.size() - 2));
        if (text == "true" || text == "false") return text == "true";
        if (ParseInt(text, whole)) return whole;
        if (ParseFloat(text, number)) return number;
        return std::string(text);
    }

    /// "BtnOfSure", "BtnOfOpen(false)", "Tabs.Select(2)"; several are separated by ";".
    void BindCalls(Waiting& w) {
        // "Tabs.Select(2)" is taken apart from its end: the argument 2 is read and cut off, then
        // "Tabs" is looked up and "Select" is the operation. The argument has to go first, or the
        // dot in "Set(2.5)" would be taken for the one before the operation. The text is split at
        // ";" before anything else, within quotes too.
        for (auto& part : Split(w.text, ';')) {
            std::string_view call = Trim(part);
            if (call.empty()) continue;
            BoundCall bound;
            if (size_t open = call.find('('); open != std::string_view::npos) {
                if (call.back() != ')') {
                    Error(*w.place, w.node, w.field + "=\"" + w.text + "\" lacks a closing \")\"");
                    return;
                }
                std::string_view argument = Trim(call.substr(open + 1, call.size() - open - 2));
                // "@Name" hands over an object, found from the component by the same rules as a
                // reference.
                if (!argument.empty() && argument.front() == '@') {
                    std::string problem;
                    Object* object = Find(argument.substr(1), w.component->Owner(), *w.place, problem);
                    if (!object) Error(*w.place, w.node, w.field + ": " + problem);
                    bound.argument = Ref<Object>(object);
                } else if (!argument.empty()) {
                    bound.argument = ReadArgument(argument);
                }
                call = Trim(call.substr(0, open));
            }
            Object* from = &w.component->Owner();
            size_t dot = call.rfind('.');
            std::vector<std::string> known;
            if (dot != std::string_view::npos) {
                std::string problem;
                from = Find(call.substr(0, dot), *from, *w.place, problem);
                if (!from) {
                    Error(*w.place, w.node, w.field + ": " + problem);
                    continue;
                }
                call = call.substr(dot + 1);
            }
            // With a named object, that one alone is asked; otherwise the loop climbs from the
            // component's own object to the root. The first component with the operation gets the
            // call. The names passed on the way serve for the suggestion when none has it.
            bound.operation = call;
            // Without a named object: the nearest one upwards that has the operation.
            for (Object* o = from; o && !bound.target;
                 o = dot == std::string_view::npos ? o->Parent().Get() : nullptr)
                for (Component* c : o->Components()) {
                    if (c->GetType().Operation(call)) {
                        bound.target = c;
                        break;
                    }
                    for (auto& operation : c->GetType().Operations()) known.push_back(operation.name);
                }
            if (bound.target)
                w.kind->addCall(w.value, bound);
            else
                Error(*w.place, w.node,
                      w.field + ": no component here or above has the operation \"" + std::string(call) +
                          "\"" + DidYouMean(call, known));
        }
    }

    Errors& errors_;
    // A deque, because Waiting, NeedCheck and the inner places hold pointers to its entries while
    // new ones are added. None is taken out as long as the builder lives.
    std::deque<Place> places_;
    std::vector<Waiting> waiting_;
    // A deque as well: ComponentElement hands out a pointer to an entry's `given`.
    std::deque<NeedCheck> needs_;
};

// Builds a scene in small steps, so that the caller can do something else in between. The
// document, the builder and the next node are kept from one step to the next.
class SceneFile : public SceneSource {
public:
    // With a list from the caller, errors go there and the list has to outlive this object. With
    // null they gather in own_ and are written to the log. A file that can't be read isn't told
    // here but by the first Step.
    SceneFile(std::string file, Errors* errors)
        : file_(std::move(file)), builder_(errors ? *errors : own_), log_(!errors) {
        source_ = ReadSource(file_, errors ? *errors : own_);
        if (!source_) return;
        place_ = &builder_.FilePlace(*source_);
        Node root = source_->xml.document_element();
        if (std::string_view(root.name()) != "scene")
            builder_.Error(*place_, root, "a scene file starts with <scene>");
        // Counted ahead so that Step can tell how far it is.
        count_ = std::distance(root.children().begin(), root.children().end());
        next_ = root.first_child();
    }
    // Each call makes one element of the scene and answers the share that is done; the last call
    // binds everything and answers 1. With four elements the answers are 1/5, 2/5, 3/5, 4/5 and 1.
    // Before that last step the references and event calls of the objects already made aren't
    // bound.
    float Step(Object& root) override {
        if (!source_) {
            Report();
            throw std::runtime_error("the scene file " + file_ + " can't be read");
        }
        if (next_) {
            if (std::isupper(static_cast<unsigned char>(next_.name()[0])))
                builder_.Error(*place_, next_, "components of a scene stand on its objects");
            else if (next_.type() == pugi::node_element)
                builder_.Element(next_, *place_, &root);
            next_ = next_.next_sibling();
            done_++;
            return static_cast<float>(done_) / static_cast<float>(count_ + 1);
        }
        builder_.Finish();
        Report();
        return 1;
    }

private:
    // Emptying the list keeps an error from being logged twice.
    void Report() {
        if (!log_) return;
        for (auto& e : own_) Log::Error(e.Line());
        own_.clear();
    }
    std::string file_;
    // builder_ may hold a reference to this list, so a SceneFile must not be copied or moved.
    Errors own_;
    Builder builder_;
    bool log_;
    // place_, next_ and the nodes that wait in the builder point into this document, so it is kept
    // through all steps.
    std::shared_ptr<Source> source_;
    Place* place_ = nullptr;
    Node next_;
    ptrdiff_t count_ = 0, done_ = 0;
};

// Builds one panel or template under `store`. `fileName` is empty for an entry of a set, whose
// file has a name of its own; otherwise the two names must agree. A wrong or missing name is
// reported and the object still made, while another kind of element makes none. The builder ends
// here, so Finish has to run here too.
Ref<Object> LoadRoot(Node node, const Source& source, Object& store, const std::string& fileName,
                     Errors& errors) {
    Builder builder(errors);
    Place& place = builder.FilePlace(source);
    std::string_view kind = node.name();
    if (kind != "panel" && kind != "template") {
        builder.Error(place, node, "here stands <panel> or <template>, not <" + std::string(kind) + ">");
        return {};
    }
    std::string name = node.attribute("name").value();
    if (!fileName.empty() && name != fileName)
        builder.Error(place, node, "its name is \"" + name + "\", its file's name \"" + fileName + "\"");
    if (name.empty()) builder.Error(place, node, "it has no name");
    Object* object = builder.Element(node, place, &store);
    if (object) builder.Finish();
    return object;
}

}  // namespace

// Gives an ending for an error message, with its leading blank, or "" when nothing is near enough.
// It counts the letters to insert, drop or change, without regard to case. The limit grows with
// the name: for "anchr" it is 5 / 3 + 2 = 3, so at most 2 changes, and "anchor" with 1 is
// suggested. Of equally near names the first is taken.
std::string DidYouMean(std::string_view name, const std::vector<std::string>& candidates) {
    size_t best = name.size() / 3 + 2;
    const std::string* found = nullptr;
    std::vector<size_t> row;
    for (const std::string& c : candidates) {
        row.resize(c.size() + 1);
        for (size_t j = 0; j <= c.size(); j++) row[j] = j;
        for (size_t i = 1; i <= name.size(); i++) {
            // One row serves for the whole table. row[j] is the distance between the first i
            // letters of the name and the first j of the candidate; `diagonal` saves the value of
            // the row before, one column to the left, which row[j] is about to overwrite.
            size_t diagonal = row[0];
            row[0] = i;
            for (size_t j = 1; j <= c.size(); j++) {
                size_t above = row[j];
                bool same = std::tolower(static_cast<unsigned char>(name[i - 1])) ==
                            std::tolower(static_cast<unsigned char>(c[j - 1]));
                row[j] = std::min({above + 1, row[j - 1] + 1, diagonal + (same ? 0 : 1)});
                diagonal = above;
            }
        }
        if (row.back() < best) {
            best = row.back();
            found = &c;
        }
    }
    return found ? " (did you mean \"" + *found + "\"?)" : "";
}

Ref<Object> Loader::Load(const std::string& file, Object& store, Errors& errors) {
    auto source = ReadSource(file, errors);
    if (!source) return {};
    // "content/ui/Shop.xml" gives "Shop". Without a slash, rfind answers npos, and npos + 1 is 0,
    // so the whole text is kept.
    std::string name = file.substr(file.rfind('/') + 1);
    return LoadRoot(source->xml.document_element(), *source, store, name.substr(0, name.rfind('.')), errors);
}

// Lists what a file with several templates holds without building them. A <names> element gives
// one entry for each name in `also`, with the template it stands for and no function to make it.
std::vector<Loader::SetEntry> Loader::ReadSet(const std::string& file, Errors& errors) {
    std::vector<SetEntry> entries;
    auto source = ReadSource(file, errors);
    if (!source) return entries;
    for (Node node : source->xml.document_element().children()) {
        if (std::string_view(node.name()) == "names") {
            for (auto& name : Split(node.attribute("also").value(), ','))
                entries.push_back({name, node.attribute("template").value(), {}});
        } else if (node.type() == pugi::node_element) {
            // The function is called after ReadSet has returned, so it holds the source by value:
            // that keeps the document of `node` alive. Each call builds anew, with the parts known
            // at that time.
            auto make = [source, node](Object& store, Errors& found) {
                return LoadRoot(node, *source, store, "", found);
            };
            entries.push_back({node.attribute("name").value(), "", make});
        }
    }
    return entries;
}

// The file is read and parsed here, its objects are made in Step. The answer isn't null even when
// the file can't be read; the first Step throws then.
std::unique_ptr<SceneSource> Loader::OpenScene(const std::string& file, Errors* errors) {
    return std::make_unique<SceneFile>(file, errors);
}

// Adds to what is already known. A second part of the same name is refused and the first stays,
// while a later named value replaces the earlier one. Bodies are merely kept here and their parts
// looked up when they are built, so the order of files and parts doesn't matter to them.
void Loader::ReadParts(const std::vector<std::string>& files, Errors& errors) {
    for (auto& file : files) {
        auto source = ReadSource(file, errors);
        if (!source) continue;
        auto wrong = [&](Node node, const std::string& text) {
            errors.push_back({source->name, source->LineOf(node.offset_debug()), text});
        };
        for (Node node : source->xml.document_element().children()) {
            std::string_view kind = node.name();
            if (kind == "values") {
                for (auto a : node.attributes()) NamedValues()[a.name()] = a.value();
            } else if (kind == "part") {
                Node body;
                int bodies = 0;
                for (Node child : node.children())
                    if (child.type() == pugi::node_element) body = child, bodies++;
                std::string name = node.attribute("name").value();
                // A capital letter marks a component in a layout, so a part with such a name could
                // not be used.
                if (name.empty() || !std::islower(static_cast<unsigned char>(name[0])))
                    wrong(node, "a part's name starts with a small letter");
                else if (bodies != 1)
                    wrong(node, "the part <" + name + "> must hold exactly one object");
                else if (Parts().count(name))
                    wrong(node,
                          "there is a part <" + name + "> already, in " + Parts().at(name).source->name);
                else
                    Parts()[name] = {source, node, body};
            } else if (node.type() == pugi::node_element) {
                wrong(node, "here stands <part> or <values>, not <" + std::string(kind) + ">");
            }
        }
    }
}

// Drops the documents of the parts as well. A builder still at work holds plain pointers and nodes
// into them, so call this between two loads and not between the steps of a scene.
void Loader::ForgetParts() {
    Parts().clear();
    NamedValues().clear();
}

int Loader::LeftOut() { return leftOut; }

// Makes each known part once, with its defaults, to find its mistakes. The objects are left in
// `store`. Event calls aren't bound, for a part alone lacks the components above it that have the
// operations.
void Loader::TryParts(Object& store, Errors& errors) {
    // A made-up document with one empty element for each part. Its name stays empty, and by that
    // Error knows to name the part's own file. It stands before the builder, which keeps pointers
    // to it.
    Source nowhere;
    for (auto& [name, part] : Parts()) nowhere.xml.append_child(name.c_str());
    Builder builder(errors);
    builder.partsAlone = true;
    Place& place = builder.FilePlace(nowhere);
    for (Node node : nowhere.xml.children()) builder.Element(node, place, &store);
    builder.Finish();
}

// For text outside of layouts. Only the named values are put in: with w = 40, "{w} px {0}" becomes
// "40 px {0}". Unknown names stay as they are and aren't reported, and "{{" has no special
// meaning.
std::string Loader::FillIn(std::string text) {
    if (text.find('{') != std::string::npos)
        for (auto& [name, value] : NamedValues()) text = Replace(std::move(text), "{" + name + "}", value);
    return text;
}

std::vector<std::string> Loader::PartNames() {
    std::vector<std::string> names;
    for (auto& [name, part] : Parts()) names.push_back(name);
    return names;
}

// Shows a part as it would be written, with its parameters and their defaults; "" for a name that
// isn't known.
std::string Loader::PartHelp(const std::string& name) {
    auto part = Parts().find(name);
    if (part == Parts().end()) return "";
    std::string line = "<" + name;
    for (auto a : part->second.node.attributes())
        if (std::string_view(a.name()) != "name")
            line += std::string(" ") + a.name() + "=\"" + a.value() + "\"";
    return line + ">";
}

}  // namespace engine
