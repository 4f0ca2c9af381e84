/*
 * Asks about a payment on the scene's Canvas, or on a lasting one made for it.
 */
#include "sdk/pay/LTestPayConfirm.h"

#include "sdk/ui/ConfirmBox.h"

void LTestPayConfirm::Show(const std::string& text, Callback<bool> callback) {
    Ref<Object> canvas = World::FindObject("Canvas");
    if (!canvas) canvas = ConfirmBox::MakeTopScreen("Canvas");
    static Ref<Object> shown;
    // The earlier question goes without its callback being run.
    if (shown) shown->DestroyNow();
    shown = &ConfirmBox::Show(*canvas, text, "取消", "确认", std::move(callback))->Owner();
    shown->SetName("计费确认框");
}
