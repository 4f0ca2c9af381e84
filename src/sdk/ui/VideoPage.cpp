/*
 * Shows a still picture with a countdown and tells the caller whether it was watched through. Show
 * fills a copy of the template, OnFrame advances ring, number and zoom from the same share of
 * elapsed time, and both the full time and the close button lead to End.
 */
#include "sdk/ui/VideoPage.h"

#include "engine/content/Assets.h"
#include "engine/render/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"

FIELDS(VideoPage) {
    FIELD(Picture);
    FIELD(Place);
    FIELD(Words);
    FIELD(Left);
    FIELD(Ring);
    OPERATION(BtnOfClose);
}

Ref<VideoPage> VideoPage::Show(Object& canvas, const PhonePages::View& view, Callback<bool> ended) {
    Ref<Object> object = Assets::WholeTemplate("Video")->Copy(&canvas);
    object->SetName("Video");
    Ref<VideoPage> page = object->Get<VideoPage>();
    page->Picture->texture = Assets::GetTexture(view.picture);
    page->Place->SetText(view.name);
    page->Words->SetText(view.words);
    page->ended_ = std::move(ended);
    object->SetOn(true);
    page->ShowPicture(0);
    return page;
}

void VideoPage::OnFrame() {
    seen_ += Time::RealDelta();
    // Capped, so a long last frame can't push ring or number below zero. After 1.5 of 3 seconds
    // the share is 0.5: the ring is half full and the number, rounded up, is 2.
    const float share = std::min(1.f, seen_ / kSeconds);
    Ring->fillAmount = 1 - share;
    Left->SetText(NumberText(static_cast<int>(std::ceil(kSeconds * (1 - share)))));
    ShowPicture(share);
    if (share >= 1) End(true);
}

/// It fills the screen, whatever that one's shape, and comes slowly closer.
void VideoPage::ShowPicture(float share) {
    constexpr float kCloser = 0.12f;
    if (!Picture->texture) return;
    const Vec2 screen = Picture->Owner().GetBox()->Size();
    const float across = screen.x / static_cast<float>(Picture->texture->width);
    const float up = screen.y / static_cast<float>(Picture->texture->height);
    // The larger ratio makes the picture cover both directions. A 500x500 picture on a 1000x500
    // screen has ratios 2 and 1: at share 0 the full width and the middle half of the height show,
    // at share 1 only 0.88 by 0.44.
    const float scale = std::max(across, up) / (1 - kCloser * share);
    const float width = across / scale, height = up / scale;
    Picture->part = {(1 - width) / 2, (1 - height) / 2, width, height};
}

void VideoPage::End(bool watched) {
    auto ended = std::exchange(ended_, nullptr);
    Owner().SetOn(false);
    Owner().Destroy();
    if (ended) ended(watched);
}
