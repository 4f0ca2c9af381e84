// The festival's games of chance: the diamond wheel and the red packets.
#pragma once
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}

/// Five spins a festival, each dearer than the one before; a spin pays its cost times the slot's number.
class FestivalActivity_DiamondRotary : public Drawn {
public:
    static constexpr Array<int, 5> consumeDiamondArray{{88, 288, 588, 1288, 2888}};
    static constexpr Array<float, 8> multiples{{6, 1.2f, 4, 1.6f, 10, 1.2f, 1.6f, 2}};

    Ref<Label> consumeText, getText;
    Ref<Object> Pointer, rotateButtonMask;
    Ease rotateEase = Ease::OutQuart;

    static bool CanShowRedpoint();
    void BtnOfRotateRotary();
    /// For developers: no spin was made.
    void TestClear();

    void Draw() override;

private:
    void _OnEnable() override;
    void OnHidden() override;
    void Spin();
    static void SaveRotateTimes(int times);
    void ReadyToSpin();
    /// Turns the pointer, then shows `num` diamonds.
    void RefreshUI(int num);
    int selectMultiplePos = 0;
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
    static void ClearData();
    void OpenRed(int buttonID);
    void Draw() override;

private:
    void _OnEnable() override;
    void OnFrame() override;
};
