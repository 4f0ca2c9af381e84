#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

/// ActivityQuorlen_Window: sells the hero Quorlen, or leads his owner to his missions.
class ActivityQuorlen : public BasePanel<ActivityQuorlen> {
public:
    Ref<Label> buttonText;
    Ref<Object> note;  ///< says what the price is paid with

    /// `next`: Zirel's offer follows when it closes.
    static void OnShow(bool next) { toNext = next; }
    void BtnOfBuy();
    void BtnOfExit();
    void Draw() override;

private:
    inline static bool toNext = false;
};

/// The same as a tab of the gift centre.
class QuorlenGift : public Drawn {
public:
    Ref<Label> buttonText;
    void BtnOfBuy();
    void Draw() override;
};
