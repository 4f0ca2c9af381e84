/*
 * Puts a yes-or-no box on the scene's canvas and passes the player's choice to a callback.
 */
#include "sdk/LTestPayConfirm.h"

#include "engine/ui/Image.h"
#include "sdk/ConfirmBox.h"

FIELDS(LTestPayConfirm) {}

void LTestPayConfirm::Show(const std::string& text, std::function<void(bool)> callback) {
    Ref<Object> canvas = World::FindObject("Canvas");
    if (!canvas) {
        Log::Error("no Canvas to ask on: " + text);
        // Nobody can be asked without a canvas, so the question counts as refused and the caller
        // is not left waiting.
        if (callback) callback(false);
        return;
    }
    // An earlier box goes first, so that two do not lie on top of each other.
    if (self) self->Owner().DestroyNow();
    Ref<Object> object = Object::Make("计费确认框", canvas.Get());
    object->Add<LTestPayConfirm>();
    BuildConfirmBox(*object, text, "取消", "确认", std::move(callback));
    constexpr float half = 0.5019608f;
    object->Get<Image>()->SetColor(Color{half, half, half, half});
}
