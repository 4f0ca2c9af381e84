/*
 * Turns names into templates, sprites, textures, clips and texts, and keeps track in one Store of
 * what it loaded, so that the next asking finds it there. What isn't known yet is looked up
 * through indexes of the content folders, where the folder added earlier wins; parts, sets and
 * sprite sheets are read when something first needs them. Adding a folder empties the indexes and
 * has those files read again, but leaves what is already made. Unloading drops pictures, clips and
 * texts that nobody else holds, while templates go by when they were last asked for.
 */
#include "engine/content/Assets.h"

#include <malloc.h>

#include <filesystem>
#include <unordered_set>

#include "engine/anim/StateSet.h"
#include "engine/audio/Audio.h"
#include "engine/content/Loader.h"
#include "engine/content/SpriteSheet.h"
#include "engine/core/Hooks.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Strings.h"
#include "engine/core/World.h"
#include "engine/render/Icons.h"
#include "engine/render/Mesh.h"
#include "engine/render/SceneRenderer.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Catalogue.h"
#include "engine/ui/ScreenBox.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

/// One folder of each content folder ("panels", "scenes"), by path and by plain name without the ending.
using Index = std::map<std::string, std::string, std::less<>>;

struct KnownTemplate {
    Ref<Object> object;
    int askedAt = 0;  ///< the number of unloadings before it was last asked for
};

struct Store {
    std::vector<std::string> folders;
    std::map<std::string, Index, std::less<>> indexes;
    // The first three are set before their files are read, so that one reading serves until
    // AddFolder clears them. A new root for the templates clears setsRead too.
    bool partsRead = false, setsRead = false, sheetsRead = false, checking = false;
    Ref<Object> root;  ///< holds the templates
    std::map<std::string, KnownTemplate, std::less<>>
        templates;  ///< by file, and by all names that were asked for
    int templatesRead = 0, unloadings = 0;
    std::unordered_set<std::string> loading;  ///< templates that are just being made
    std::map<std::string, Loader::SetEntry, std::less<>> setEntries;
    std::map<std::string, SpritePtr, std::less<>> sprites;
    std::map<std::string, std::function<SpritePtr()>, std::less<>>
        drawings;  ///< sprites that are drawn when asked for
    std::map<std::string, std::weak_ptr<const Texture>, std::less<>> textures;  ///< of files: they are large
    std::map<std::string, ClipPtr, std::less<>> clips;
    std::map<std::string, std::shared_ptr<const std::string>, std::less<>> texts;
    std::set<std::string> missingPictures;
    std::unordered_set<std::string> missing;  ///< logged already
};
// Never destroyed, so that whatever still asks while the program ends finds it. ClearFolders
// empties it instead.
Store& All() {
    static auto* store = new Store();
    return *store;
}

// Built at the first asking and kept until AddFolder. With the folder "panels" in "/c", the file
// "/c/panels/town/shop.x" is found as "town/shop" and as "shop". A folder that doesn't exist gives
// an error and so no files.
const Index& FilesIn(std::string_view folder) {
    auto& indexes = All().indexes;
    auto known = indexes.find(folder);
    if (known != indexes.end()) return known->second;
    Index& index = indexes[std::string(folder)];
    for (auto& top : All().folders) {
        std::error_code error;
        std::vector<std::string> found;
        fs::path base = fs::path(top) / folder;
        for (fs::recursive_directory_iterator i(base, error), end; i != end && !error; i.increment(error))
            if (i->is_regular_file(error)) found.push_back(i->path().string());
        // A directory is listed in no certain order. Since emplace keeps the first file of a name,
        // sorting settles which of two files gets a plain name that both have.
        std::sort(found.begin(), found.end());
        for (auto& file : found) {
            std::string path = file.substr(base.string().size() + 1);
            path = path.substr(0, path.rfind('.'));
            index.emplace(path, file);
            index.emplace(path.substr(path.rfind('/') + 1), file);
        }
    }
    return index;
}

// A file stands in the index under up to two names, but comes out once. One whose path and plain
// name were both taken by others is left out, so a folder added earlier can replace the files of a
// later one. The order is that of the full paths, not of the folders.
std::vector<std::string> PathsOf(const Index& index) {
    std::vector<std::string> paths;
    for (auto& [name, file] : index) paths.push_back(file);
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

void Report(const std::vector<ContentError>& errors) {
    for (auto& e : errors) Log::Error(e.Line());
}

// A line is logged once until AddFolder. Pictures are noted before that test, so a name already
// logged is still collected again after TakeMissingPictures. An empty name counts as nothing
// wanted.
void Missing(const char* what, std::string_view name, bool quiet) {
    if (quiet || name.empty()) return;
    if (std::string_view(what) == "picture") All().missingPictures.emplace(name);
    std::string line = std::string("there is no ") + what + " \"" + std::string(name) + "\"";
    if (All().missing.insert(line).second) Log::Warning(line);
}

void ReadParts() {
    if (All().partsRead) return;
    All().partsRead = true;
    std::vector<ContentError> errors;
    Loader::ReadParts(PathsOf(FilesIn("parts")), errors);
    Report(errors);
}

// When the root is gone, so are the templates that hung on it: their names are dropped and the
// sets are read again at the next asking.
Object& TemplateRoot() {
    if (!All().root) {
        // Templates hang on a screen of the reference size, so that what stretches has its usual measures.
        All().root = Object::MakeOff("templates", TheRoots().limbo);
        All().root->Add<ScreenBox>()->SetSize({1280, 720});
        All().templates.clear();
        All().setsRead = false;
    }
    return *All().root;
}

// Far above the count of unloadings, so a template with this mark is never too old. Asking for it
// keeps the mark, as KnownTemplateOf takes the greater of the two.
constexpr int kForGood = 1 << 30;

// An entry can outlast its object, as after LookAt, so callers test what they get and load again
// if it is empty.
Ref<Object> KnownTemplateOf(std::string_view name) {
    auto it = All().templates.find(name);
    if (it == All().templates.end()) return {};
    it->second.askedAt = std::max(it->second.askedAt, All().unloadings);
    return it->second.object;
}

Ref<Object> Know(std::string name, Ref<Object> object) {
    All().templates[std::move(name)] = {object, All().unloadings};
    return object;
}

/// Those of the place before stay: one comes back to the town, and to a stage that was lost.
void UnloadTemplates() {
    // At the fifth unloading the oldest mark that stays is 3: what was asked for after the third
    // or the fourth is kept, and a mark of 2 goes.
    constexpr int kPlaces = 2;
    const int oldest = ++All().unloadings - kPlaces;
    // One object may be known by several names, and asking refreshes the mark of one name alone.
    // So the objects still needed under some name are gathered first; otherwise an old name would
    // destroy what a newer one uses.
    std::set<const Object*> needed;
    for (auto& [name, known] : All().templates)
        if (known.askedAt >= oldest) needed.insert(known.object.Get());
    std::erase_if(All().templates, [&](auto& entry) {
        Ref<Object> object = entry.second.object;
        if (object && needed.contains(object.Get())) return false;
        if (object) object->DestroyNow();
        return true;
    });
}

// The folders are tried in the order given, so a panel goes before a template of the same name.
// The answer points into the index and holds until AddFolder or ClearFolders empties it.
const std::string* FindFile(std::initializer_list<const char*> folders, std::string_view name) {
    for (const char* folder : folders) {
        auto& index = FilesIn(folder);
        auto found = index.find(name);
        if (found != index.end()) return &found->second;
    }
    return nullptr;
}

// Without a slash, rfind gives npos, and npos + 1 is 0: the whole name.
std::string_view PlainName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

void Assets::AddFolder(const std::string& folder) {
    All().folders.push_back(folder);
    // What developers use comes along, in a folder of its own.
    if (Files::Exists(folder + "/devtools")) All().folders.push_back(folder + "/devtools");
    // Indexes made before lack the new folder. The log's memory goes too, so that what is still
    // missing is told once more.
    All().indexes.clear();
    All().partsRead = All().setsRead = All().sheetsRead = false;
    All().missing.clear();
    Catalogue::Forget();
    // The parts are read before a scene is opened, whichever is asked for first. Without a file of
    // that name the finder answers null.
    World::SetSceneFinder([](const std::string& name) -> std::unique_ptr<SceneSource> {
        ReadParts();
        const std::string* file = FindFile({"scenes"}, name);
        return file ? Loader::OpenScene(*file) : nullptr;
    });
}

void Assets::ClearFolders() {
    // Before the store forgets it: afterwards nothing here would lead to the templates any more.
    if (All().root) All().root->DestroyNow();
    Loader::ForgetParts();
    Catalogue::Forget();
    All() = {};
}

// Takes a path with its ending, unlike the names in the indexes, and looks at the disk each time.
std::string Assets::Find(std::string_view relative) {
    for (auto& folder : All().folders) {
        std::string path = folder + "/" + std::string(relative);
        if (Files::Exists(path)) return path;
    }
    return "";
}

// ---- Templates

Ref<Object> Assets::Template(std::string_view name, bool quiet) {
    // The root comes first, since making it anew empties the table that the next line looks in.
    // After the known names come the entries of the sets, then the files.
    Object& root = TemplateRoot();
    if (Ref<Object> known = KnownTemplateOf(name)) return known;
    ReadParts();
    std::vector<ContentError> errors;
    if (!All().setsRead) {
        All().setsRead = true;
        All().setEntries.clear();
        for (auto& file : PathsOf(FilesIn("sets")))
            for (auto& entry : Loader::ReadSet(file, errors)) All().setEntries.emplace(entry.name, entry);
        Report(errors);
        errors.clear();
    }
    // Taken out while it is made, so that one that holds a copy of itself is missing instead of endless.
    if (auto entry = All().setEntries.extract(std::string(name))) {
        const Loader::SetEntry& found = entry.mapped();
        // An entry without `make` is another name for the template `of`. Both names then lead to
        // one object.
        Ref<Object> object = found.make ? found.make(root, errors) : Template(found.of, quiet);
        Report(errors);
        if (object) Know(found.name, object);
        // Put back even after a failure, so that the template can be made again once it was
        // unloaded.
        All().setEntries.insert(std::move(entry));
        return object;
    }
    const std::string* file = FindFile({"panels", "templates"}, name);
    // For "town/shop" this tries "shop" next. A plain name is its own plain name, so it ends
    // there.
    if (!file) {
        // A path may also lead to a template that is filed elsewhere.
        if (PlainName(name) != name) return Template(PlainName(name), quiet);
        Missing("template", name, quiet);
        return {};
    }
    // Two folders may hold templates of one plain name, and one template may be asked for by both its names.
    if (Ref<Object> known = KnownTemplateOf(*file)) return Know(std::string(name), known);
    // Loading can lead back here for a template inside this one. The file is noted rather than the
    // name, so that a circle is found even when the two names of one file take turns.
    if (!All().loading.insert(*file).second) {
        Log::Error("the template \"" + std::string(name) + "\" holds a copy of itself");
        return {};
    }
    All().templatesRead++;
    Ref<Object> object = Loader::Load(*file, root, errors);
    All().loading.erase(*file);
    Report(errors);
    // Known by its file as well as by the name, so that another name for the same file finds this
    // object. A failure isn't kept: the next asking reads the file again.
    return object ? Know(std::string(name), Know(*file, object)) : object;
}

// Compares the Loader's count of what it left out before and after. Only loading during this call
// is noticed: a template that was known before comes back as it is.
Ref<Object> Assets::WholeTemplate(std::string_view name) {
    const int leftOut = Loader::LeftOut();
    Ref<Object> object = Template(name);
    if (!object || Loader::LeftOut() == leftOut) return object;
    object->DestroyNow();
    return {};
}

void Assets::LookAt(std::string_view name, const std::function<void(const Object&)>& look) {
    const int before = All().templatesRead;
    Ref<Object> object = Template(name);
    if (!object) return;
    look(*object);
    // Destroyed only if a file was read for it just now, since others may be using one that was
    // known before. During a check it stays, so that it needn't be read again for the next look.
    if (All().templatesRead != before && !IsChecking()) object->DestroyNow();
}

bool Assets::HasTemplate(std::string_view name) {
    auto it = All().templates.find(name);
    if (it != All().templates.end() && it->second.object) return true;
    // A file of that name is enough, and nothing is loaded for it. Only when there is none does
    // Template run, and then an entry of a set is really made.
    return FindFile({"panels", "templates"}, name) || FindFile({"panels", "templates"}, PlainName(name)) ||
           Template(name, true);
}

void Assets::AddTemplate(std::string name, Ref<Object> object) {
    object->SetOn(false);
    // TemplateRoot must run before the name is entered below: if it makes a new root it clears the
    // table, and the new entry would go with it.
    object->SetParent(&TemplateRoot(), false);
    All().templates[std::move(name)] = {object, kForGood};
}

std::vector<ContentError> Assets::Check() {
    std::vector<ContentError> errors;
    for (auto& name : Type::Clashes()) errors.push_back({"the program", 0, "two classes are called " + name});
    // Set by hand, so that a later ReadParts doesn't read them a second time and send the mistakes
    // to the log instead of this list.
    All().partsRead = true;
    Loader::ForgetParts();
    Loader::ReadParts(PathsOf(FilesIn("parts")), errors);
    for (auto& file : PathsOf(FilesIn("sprites"))) ReadSpriteSheet(file, errors);
    for (auto& mistake : Catalogue::Read()) errors.push_back(mistake);
    // What a broken template logs when something else copies it is reported for its own file anyway.
    Ref<Object> bin = Object::MakeOff("checked", &TemplateRoot());
    bin->Add<ScreenBox>()->SetSize({1280, 720});
    Loader::TryParts(*bin, errors);
    Template("", true);  // reads the sets
    // From here on GetTexture reads the pixels of a picture and not just its head, which brings
    // damaged files to light, and LookAt keeps what it loaded.
    All().checking = true;
    for (auto& file : PathsOf(FilesIn("sets"))) {
        for (auto& entry : Loader::ReadSet(file, errors)) {
            // An entry with `make` is built in the bin to see whether it works; for another name
            // it is enough that the template exists.
            if (entry.make)
                entry.make(*bin, errors);
            else if (!HasTemplate(entry.of))
                errors.push_back({file, 0, "there is no template \"" + entry.of + "\""});
        }
    }
    // Straight through the Loader and not through Template, which would skip those already known
    // and log the mistakes instead of collecting them.
    for (const char* folder : {"panels", "templates"})
        for (auto& file : PathsOf(FilesIn(folder))) Loader::Load(file, *bin, errors);
    for (auto& file : PathsOf(FilesIn("scenes"))) {
        auto scene = Loader::OpenScene(file, &errors);
        Guard(file.c_str(), [&] {
            // A scene is built in steps until Step answers 1 or more. Nothing is drawn in between,
            // so they run in one go.
            while (scene->Step(*bin) < 1) {
            }
        });
    }
    // Takes along what was built in it. Templates that were asked for by name hang on the root and
    // stay known.
    bin->DestroyNow();
    All().checking = false;
    return errors;
}

bool Assets::IsChecking() { return All().checking; }

// Shows a copy, so that the template itself stays as it is for others. The screen is made once and
// used again, so a second panel joins the first. The copy is switched on because a template may be
// off.
Ref<Object> Assets::ShowAlone(std::string_view panel) {
    Ref<Object> source = Template(panel);
    if (!source) return {};
    Ref<Object> screen = World::FindObject("AloneScreen");
    if (!screen) {
        screen = Object::Make("AloneScreen");
        screen->Add<Canvas>();
    }
    Ref<Object> object = source->Copy(screen.Get());
    object->SetName(source->Name());
    object->SetOn(true);
    return object;
}

// ---- Pictures, sounds, texts

SpritePtr Assets::GetSprite(std::string_view name, bool quiet) {
    if (name.empty()) return nullptr;
    auto& known = All().sprites;
    if (auto it = known.find(name); it != known.end()) return it->second;
    // Icons are not entered in the table here: IconSprite is asked each time.
    if (name.starts_with("icon:")) {
        SpritePtr icon = IconSprite(name);
        if (!icon) Missing("picture", name, quiet);
        return icon;
    }
    if (!All().sheetsRead) {
        All().sheetsRead = true;
        ReadParts();  // colours may be named there
        std::vector<ContentError> errors;
        for (auto& file : PathsOf(FilesIn("sprites"))) All().drawings.merge(ReadSpriteSheet(file, errors));
        Report(errors);
    }
    // Drawn at the first asking and then kept by name. A drawing in a sheet goes before a picture
    // file of the same name.
    if (auto drawing = All().drawings.find(name); drawing != All().drawings.end())
        return known[std::string(name)] = drawing->second();
    // Quiet, because a miss is reported below, as the caller wishes.
    if (TexturePtr texture = GetTexture(name, true)) {
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name;
        sprite->texture = texture;
        sprite->part = {0, 0, 1, 1};
        sprite->size = {static_cast<float>(texture->width), static_cast<float>(texture->height)};
        return known[std::string(name)] = sprite;
    }
    Missing("picture", name, quiet);
    return nullptr;
}

TexturePtr Assets::GetTexture(std::string_view name, bool quiet) {
    // The table doesn't keep a texture alive; its sprites and other holders do. Once they have let
    // go, lock gives nothing and a new one takes the entry's place.
    auto& known = All().textures;
    if (auto it = known.find(name); it != known.end())
        if (TexturePtr texture = it->second.lock()) return texture;
    const std::string* file = FindFile({"pictures"}, name);
    int width = 0, height = 0;
    bool opaque = false;
    Picture checked;
    // The head gives the size, which is all that laying out needs. The pixels are read here only
    // during a check, and then thrown away.
    if (!file || !ReadPictureHead(*file, width, height, opaque) ||
        (IsChecking() && !ReadPicture(*file, checked))) {
        Missing("picture", name, quiet);
        return nullptr;
    }
    // A panel that was never drawn holds no pixels.
    auto read = [file = *file] {
        Picture picture;
        ReadPicture(file, picture);
        return picture;
    };
    // The reader carries its own copy of the path, since it may run long after the index that
    // `file` points into was emptied.
    TexturePtr texture = Texture::Make(std::string(name), width, height, std::move(read), opaque);
    known[std::string(name)] = texture;
    return texture;
}

std::vector<std::string> Assets::TakeMissingPictures() {
    // Leaves an empty set behind, so a name is handed out again only if it was missed again since.
    // The names come sorted and without doubles.
    auto names = std::exchange(All().missingPictures, {});
    return {names.begin(), names.end()};
}

void Assets::UnloadUnused() {
    // A count of 1 is the table's own hold.
    auto unused = [](auto& entry) { return entry.second.use_count() <= 1; };
    // Sprites of the sheets are small and would have to be drawn again.
    std::erase_if(All().sprites,
                  [&](auto& entry) { return unused(entry) && All().textures.contains(entry.first); });
    // After the sprites, because those made from pictures hold their textures: with the sprite
    // gone the texture may end too, and its entry can go in the same round.
    std::erase_if(All().textures, [](auto& entry) { return entry.second.expired(); });
    std::erase_if(All().clips, unused);
    std::erase_if(All().texts, unused);
    UnloadTemplates();
    AssetKind<StateSet>::UnloadUnused();
    SceneRenderer::UnloadUnused();
    Mesh::UnloadUnused();
    malloc_trim(0);  // behind a loading screen there is time to give freed memory back
}

ClipPtr Assets::GetClip(std::string_view name, bool quiet) {
    auto& known = All().clips;
    if (auto it = known.find(name); it != known.end()) return it->second;
    const std::string* file = FindFile({"sounds"}, name);
    // The content folders go first, then the game's own sounds by plain name: "town/bell" becomes
    // "bell". A miss isn't remembered, so the next asking looks again.
    ClipPtr clip =
        name.empty()
            ? nullptr
            : Audio::Load(file ? *file : Audio::SoundFile(std::string(name.substr(name.rfind('/') + 1))));
    if (clip) return known[std::string(name)] = clip;
    Missing("sound", name, quiet);
    return nullptr;
}

std::shared_ptr<const std::string> Assets::GetText(std::string_view name, bool quiet) {
    auto& known = All().texts;
    if (auto it = known.find(name); it != known.end()) return it->second;
    // First as a path with its ending in one of the content folders, then as a name without ending
    // among the "texts".
    std::string file = Find(name);
    if (const std::string* inTexts = file.empty() ? FindFile({"texts"}, name) : nullptr) file = *inTexts;
    std::string text;
    if (file.empty() || !Files::Read(file, text)) {
        Missing("text", name, quiet);
        return nullptr;
    }
    // Holders share the text, so it outlives its entry here for as long as they need it.
    return known[std::string(name)] = std::make_shared<const std::string>(std::move(text));
}

const std::string& AssetKind<AudioClip>::Name(const AudioClip& c) { return c.name; }

}  // namespace engine
