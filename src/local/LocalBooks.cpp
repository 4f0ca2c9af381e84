#include "local/LocalBooks.h"

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "local/LocalDesk.h"

namespace {

/// The game's save names the text that belongs to it: storing that name is the one step that counts.
constexpr const char* kSealKey = "phone.books";

struct Page {
    std::string file, text;
    double due = 0;  ///< real seconds
};
std::optional<Page> unheard, heard;

std::string DraftOf(const std::string& file) { return file + ".next"; }
std::string SealOf(const std::string& text) { return std::to_string(local::Hash(text)); }

void TakeAsHeard() {
    if (unheard) heard = std::exchange(unheard, {});
}

bool WriteWithTheSave(const Page& page) {
    Files::MakeFolder(page.file.substr(0, page.file.rfind('/')));
    if (!Files::Write(DraftOf(page.file), page.text)) return false;
    Preferences::SetText(kSealKey, SealOf(page.text));
    if (Preferences::Flush() || Preferences::IsFrozen()) Files::Move(DraftOf(page.file), page.file);
    return true;
}

/// A page for which the disk had no room is tried again, as the game's save is.
void WriteWhatWasHeard() {
    constexpr double kPauseAfterFailure = 10;  // seconds
    if (!heard || Time::RealNow() < heard->due) return;
    if (WriteWithTheSave(*heard))
        heard.reset();
    else
        heard->due = Time::RealNow() + kPauseAfterFailure;
}

[[maybe_unused]] const bool hooked = [] {
    World::OnPhase(World::Phase::BeforeFrame, -101, TakeAsHeard);  // just before the phone's answers come
    World::OnPhase(World::Phase::End, 99, WriteWhatWasHeard);      // just before the preferences' own write
    World::OnPhase(World::Phase::Quit, 99, LocalBooks::Settle);
    return true;
}();

}  // namespace

std::string LocalBooks::Read(const std::string& file) {
    Settle();
    std::string text;
    if (Files::Read(DraftOf(file), text) && SealOf(text) == Preferences::GetText(kSealKey))
        Files::Move(DraftOf(file), file);
    Files::Delete(DraftOf(file));
    return Files::Read(file, text) ? text : "";
}

void LocalBooks::Write(const std::string& file, std::string text) { unheard = Page{file, std::move(text)}; }

void LocalBooks::Settle() {
    TakeAsHeard();
    if (heard) heard->due = 0;
    WriteWhatWasHeard();
}
