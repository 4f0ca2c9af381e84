/*
 * Weak fallbacks for finding and naming audio clips, giving way to an ordinary definition in the
 * link.
 */
#include "engine/content/Assets.h"
#include "engine/core/Log.h"
namespace engine {
__attribute__((weak)) ClipPtr Assets::GetClip(std::string_view, bool) { return nullptr; }
__attribute__((weak)) const std::string& AssetKind<AudioClip>::Name(const AudioClip&) { static std::string s; return s; }
}
