/*
 * Delays each written page so that it reaches the disk together with what the game did on hearing
 * of it. Write parks it, BeforeFrame marks it heard, and End passes it to Companion; Settle runs
 * both steps at once.
 */
#include "local/LocalBooks.h"

#include "engine/storage/Companion.h"
#include "local/LocalCloud.h"
#include "shell/base/Prelude.h"

namespace {

constexpr const char* kSeal = "phone.books";

struct Page {
    std::string file, text;
};
std::optional<Page> unheard, heard;

void TakeAsHeard() {
    // Without the test, Settle in mid-frame would wipe a heard page that still waits for HandOn.
    if (unheard) heard = std::exchange(unheard, {});
}

void HandOn() {
    if (heard) Companion::Write(kSeal, heard->file, std::move(heard->text));
    heard.reset();
}

[[maybe_unused]] const bool hooked = [] {
    World::OnPhase(World::Phase::BeforeFrame, -101, TakeAsHeard);  // just before the phone's answers come
    World::OnPhase(World::Phase::End, 99, HandOn);                 // just before the preferences' own write
    World::OnPhase(World::Phase::Quit, 99, LocalBooks::Settle);
    return true;
}();

}  // namespace

bool LocalBooks::Read(const std::string& file, const std::function<bool(const std::string& text)>& take) {
    Settle();
    return LocalCloud::Read(kSeal, file, take);
}

void LocalBooks::Write(const std::string& file, std::string text) { unheard = Page{file, std::move(text)}; }

void LocalBooks::Settle() {
    TakeAsHeard();
    HandOn();
    Companion::Finish();
}
