// Asks for a rating in the store. The main panel opens it at most once per install.
#pragma once
#include "shell/Prelude.h"

class FiveStarWindow : public Component {
public:
    void BtnOfAdvice();
    void BtnOfGotoGP();
    void BtnOfExit();
};
