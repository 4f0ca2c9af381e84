// Everything that is read by name. Each look-up answers none when the thing is missing (and logs it once).
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace engine {

class Object;
struct ContentError;  // engine/content/Loader.h
struct Texture;       // engine/render/Texture.h
struct AudioClip;     // engine/audio/AudioClip.h

/// A picture for screens: a part of a texture, with its native size in reference units.
struct Sprite {
    std::string name;
    std::shared_ptr<const Texture> texture;
    Rect part;    ///< in the texture, 0..1
    Vec2 size;    ///< native size
    Vec4 border;  ///< left, bottom, right, top: kept unstretched when the sprite is drawn in nine slices
};
using SpritePtr = std::shared_ptr<const Sprite>;
using TexturePtr = std::shared_ptr<const Texture>;
using ClipPtr = std::shared_ptr<const AudioClip>;

class Assets {
public:
    /// Folders that are searched in order; the first is the game's content folder.
    static void AddFolder(const std::string& folder);
    static void ClearFolders();
    /// Full path of a content file, "" when there is none.
    static std::string Find(std::string_view relative);

    /// A template to copy, by its path ("UIPrefabs/HeroInfo") or by its plain name. It is stored off and is
    /// no part of any scene. None when there is no such template; `quiet` leaves the log alone.
    static Ref<Object> Template(std::string_view name, bool quiet = false);
    /// For a page that the player has to leave again: none, too, when something was left out of it, for that
    /// might be the button that closes it.
    static Ref<Object> WholeTemplate(std::string_view name);
    /// For a look at a template that needs no copy of it: one that nobody had asked for goes again.
    static void LookAt(std::string_view name, const std::function<void(const Object&)>& look);
    static bool HasTemplate(std::string_view name);
    /// A template made by code (tests, tools).
    static void AddTemplate(std::string name, Ref<Object> object);
    /// A copy of a panel on a screen of its own, shown: for tests, tools and the way into the gallery. The
    /// game's panels open through its panel manager.
    static Ref<Object> ShowAlone(std::string_view panel);
    /// Makes every part, picture, template, panel and scene of the content folders once and tells all
    /// mistakes.
    static std::vector<ContentError> Check();
    /// Check is at work, and all templates can be found.
    static bool IsChecking();

    /// The same name gives the same object, so that sprites compare by identity.
    /// "icon:NAME" draws a glyph of the icon fonts; "icon:NAME#RRGGBB" tints it.
    static SpritePtr GetSprite(std::string_view name, bool quiet = false);
    static TexturePtr GetTexture(std::string_view name, bool quiet = false);
    static ClipPtr GetClip(std::string_view name, bool quiet = false);
    /// A text file of the content folder, null when it is missing.
    static std::shared_ptr<const std::string> GetText(std::string_view name, bool quiet = false);

    /// Names of the pictures that were asked for in vain since the last call.
    static std::vector<std::string> TakeMissingPictures();
    /// Between two places, behind a loading screen: lets go of the picture files, sounds and texts that
    /// nobody else holds, and of the templates that weren't asked for since the unloading before the last.
    static void UnloadUnused();
};

template <>
struct AssetKind<Sprite> {
    static std::shared_ptr<const Sprite> Load(std::string_view name) { return Assets::GetSprite(name); }
    static const std::string& Name(const Sprite& s) { return s.name; }
};
template <>
struct AssetKind<Texture> {
    static std::shared_ptr<const Texture> Load(std::string_view name) { return Assets::GetTexture(name); }
    static const std::string& Name(const Texture& t);
};
template <>
struct AssetKind<AudioClip> {
    static std::shared_ptr<const AudioClip> Load(std::string_view name) { return Assets::GetClip(name); }
    static const std::string& Name(const AudioClip& c);
};

}  // namespace engine
