// The New Year's pages of the festival centre.
#pragma once
#include "events/festival/DiamondReturn.h"
#include "events/festival/LuckyBags.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

class NewYearDiamondReturnManager : public Drawn, public DiamondReturn {
public:
    List<Ref<Label>> SevenDayTxt;
    List<Ref<Object>> ShowImg, HideImg;  ///< of a day that was reached, and of one that was not
    Ref<Label> RewardTxt, ReciveStatusTxt;
    Ref<Object> getButton;

    void Draw() override;
    void BtnOfGetReward();
};

class NewYearLuckyBagManager : public Drawn, public LuckyBags {
public:
    Ref<Label> CurrentTxt, normaltxt, SepcialTxt;
    Ref<Object> normalPreview, specialPreview;  ///< rows of cells for what the bags may hold

    void Draw() override;
    void BtnOfNormalOpen();
    void BtnOfSpecialOpen();
    void BtnGetExtralBless();
    // For developers.
    void BtnOfAddBless();
    void BtnOfClearData();

private:
    static void Open(OpenType type);
};

/// Returns the diamonds spent in its period, once on a device. It has no period at present.
class NewYearActivity : public Drawn {
public:
    static constexpr const char *SAVE_CONSUME_DIAMOND = "kwd366f0v7z23tp45vk99va9c29x8a0",
                                *SAVE_IS_GET = "qb81r947612nu33175p7f5l9i924";
    inline static const DateTime beginTime, endTime;
    Ref<Label> canGetDate, totalConsumeDiamondText;
    Ref<Object> btnGetMask, btnGet;

    static int ConsumeDiamond();
    static bool IsGet();
    /// Records a spend.
    static void CheckDiamond(int consumeNum);
    static bool CanGetDiamond();
    static bool CanShowRedpoint();
    void BtnOfGet();
    void Draw() override;
};

/// A cell of a list of timed tasks.
class TimeLimitTaskItem : public Component {
public:
    Ref<Object> cardObject, yetComplete;
    Ref<Image> awardIcon, taskSlider;
    Ref<Label> awardNum, condition, progressText;
    Ref<Button> getButton;
};
