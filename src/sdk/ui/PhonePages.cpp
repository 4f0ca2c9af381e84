#include "sdk/PhonePages.h"

#include "sdk/Patience.h"
#include "sdk/ui/ConfirmBox.h"
#include "sdk/ui/VideoPage.h"

/// What ends a page on a screen of its own.
static Callback<bool> EndOf(Ref<Object> screen, Callback<bool> answer) {
    Patience::pagesInFront++;
    return [=](bool decision) {
        Patience::pagesInFront--;
        screen->Destroy();
        answer(decision);
    };
}

void PhonePages::Ask(const std::string& question, const std::string& no, const std::string& yes,
                     Callback<bool> answer) {
    Ref<Object> screen = ConfirmBox::MakeTopScreen("Phone");
    ConfirmBox::Show(*screen, question, no, yes, EndOf(screen, std::move(answer)));
}

void PhonePages::PlayVideo(const View& view, Callback<bool> ended) {
    Ref<Object> screen = ConfirmBox::MakeTopScreen("Phone");
    VideoPage::Show(*screen, view, EndOf(screen, std::move(ended)));
}
