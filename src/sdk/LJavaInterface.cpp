/*
 * Turns the payment result that the phone sends as text into an event for the game.
 */
#include "sdk/LJavaInterface.h"

#include "sdk/log/LLog.h"

FIELDS(LJavaInterface) { OPERATION(handleResult); }

void LJavaInterface::OnCreated() {
    self = this;
    Owner().SetLasting();
}

void LJavaInterface::handleResult(std::string text) {
    int code = -1;
    ParseInt(text, code);
    LLog::d("handleResult|||||||||||||||| : " + text + "__" + std::to_string(code) + "__" +
            (OnPayResultHandle.Empty() ? "" : "OnPayResultHandle"));
    OnPayResultHandle.Raise(code, -1, -1);
}

// Takes the path of a real answer, so listeners get 1, -1, -1 whatever the charge id.
void LJavaInterface::testSuccess(int) { handleResult("1"); }
