// The festival's games of chance: the diamond wheel and the red packets.
#pragma once
#include "events/festival/DiamondWheel.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}

class FestivalActivity_DiamondRotary : public Drawn, public DiamondWheel {
public:
    Ref<Label> consumeText, getText;
    Ref<Object> Pointer, rotateButtonMask;
    Ease rotateEase = Ease::OutQuart;

    void BtnOfRotateRotary();
    /// For developers: no spin was made.
    void TestClear();

    void Draw() override;

private:
    void _OnEnable() override;
    void OnHidden() override;
    void ReadyToSpin();
    /// Turns the pointer, then shows `num` diamonds.
    void RefreshUI(int num);
    bool isPlaying = false;
    Vec3 angles;
};

/// Both ends count.
struct RedContent {
    int startNum = 0, endNum = 0;
};

/// One of three packets, once on a device.
class FestivalActivity_RedPackage : public Drawn {
public:
    static constexpr Array<const char*, 3> ISCANOPEN{{"co1", "co2", "co3"}};

    List<RedContent> numsArea;
    List<Ref<Object>> unableButtons;
    Ref<Object> needVIP;
    Ref<Label> remainTime;

    static bool CanShowRedpoint();
    static bool MayOpen(int packet);
    static void ClearData();
    void OpenRed(int buttonID);
    void Draw() override;

private:
    void _OnEnable() override;
    void OnFrame() override;
};
