// The pages that the phone's stand-in lays over everything, for rules that know no screen: sdk/ui carries
// them out.
#pragma once
#include "shell/base/Prelude.h"

namespace PhonePages {

/// Without a text for `no` there is only one way out.
void Ask(const std::string& question, const std::string& no, const std::string& yes, Callback<bool> answer);

/// A place of the game's own.
struct View {
    std::string picture, name, words;
};
/// `ended` hears whether the video was watched to its end.
void PlayVideo(const View& view, Callback<bool> ended);

}  // namespace PhonePages
