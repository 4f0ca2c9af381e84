#include "sdk/PhonePages.h"

#include "sdk/Patience.h"
#include "sdk/ui/ConfirmBox.h"
#include "sdk/ui/VideoPage.h"
#include "shell/base/Say.h"

/// Lays a page over everything, on a screen of its own. One that can't be made is answered at once: whoever
/// waits for it would wait for ever.
static void Lay(Callback<bool> answer, const std::function<void(Object& screen, Callback<bool> end)>& page) {
    Ref<Object> screen = ConfirmBox::MakeTopScreen("Phone");
    Patience::pagesInFront++;
    const Callback<bool> end = [=](bool decision) {
        Patience::pagesInFront--;
        screen->Destroy();
        answer(decision);
    };
    if (Guard("a page of the phone", [&] { page(*screen, end); })) return;
    Tell("This page can't be shown: its file is missing or damaged.");
    end(false);
}

void PhonePages::Ask(const std::string& question, const std::string& no, const std::string& yes,
                     Callback<bool> answer) {
    Lay(std::move(answer), [&](Object& screen, Callback<bool> end) {
        ConfirmBox::Show(screen, question, no, yes, std::move(end));
    });
}

void PhonePages::PlayVideo(const View& view, Callback<bool> ended) {
    Lay(std::move(ended),
        [&](Object& screen, Callback<bool> end) { VideoPage::Show(screen, view, std::move(end)); });
}
