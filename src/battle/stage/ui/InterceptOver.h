// The result of an intercept challenge. Its gold is granted when it is shown.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

class InterceptOver : public Component {
public:
    Ref<Label> destroyStarsNumTxt, baseCoinsAwardTxt, challengeTimesAwardTxt, remainTimesTxt;
    int remainTimes = 0;  ///< its opener sets it

    void OnShow(int starsNum, int coinsNum, int challengeTimes, Callback<> onExit);
    void BtnGotAward() { ShowAward(1); }
    void BtnPlayVideo() {}

private:
    void OnShown() override;
    void InitUI();
    void AddAward();
    void ShowAward(int videoAward);

    int destroyStarsNum = 0, getCoinsNum = 0, challengeTimesAward = 0;
    Callback<> m_onExit;
};
