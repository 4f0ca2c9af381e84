// The views inside the three buildings that produce. They keep nothing: all rules are the model's.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/Drawn.h"

/// What the views of all buildings have.
class HomeUnit : public Drawn {
public:
    void BtnOfExitUpper() { Hometown().BtnOfBuildBackToMain(); }

protected:
    static void ShowProperties(HomePropertyList& list) { list.Show(*Hometown().GetCurHomeBuildingData()); }
};

/// The command tower: the fuel pool and the supply boxes.
class HomeCCUnit : public HomeUnit {
public:
    Ref<HomePropertyList> sipmlePool;
    Ref<HomeItemList> rewardPool;
    Ref<Label> nameText, lvText, fuelText, totalFuelText, timeText;
    Ref<Image> fuel;
    Ref<ButtonCandy> btnReward, btnCollect;
    Ref<Object> effect;  ///< of a collection

    void Draw() override;
    void BtnOfGetReward() { Hometown().ClearCCReward(); }
    void BtnOfCollectFuel();
    void BtnOfTestForTimeReduce();
    void BtnOfTestForAddPower();

private:
    void _OnEnable() override { effect->SetOn(false); }
    void OnFrame() override;
    void ReFreshReward();
    void RefreshProp() { ShowProperties(*sipmlePool); }
    void RefreshFuel();
    void RefreshTime();
    Routine ShowEffect();

    Shared<HomeBuildingData> curBuilding;
};

/// The spark furnace: one job at a time.
class HomeSFUnit : public HomeUnit {
public:
    Ref<HomePropertyList> sipmlePool;
    Ref<HomeItemList> rewardPool;
    Ref<ProgressBar> slider;
    Ref<Label> powerText, timeText;
    Ref<ButtonCandy> btnReward, btnStart;

    void Draw() override;
    void BtnOfGetReward() { Hometown().ClearSFReward(); }
    void BtnOfStartPower();
    void BtnOfSpeedUpWorking();

private:
    void OnFrame() override { RefreshTime(); }
    void ReFreshReward();
    void RefreshProp() { ShowProperties(*sipmlePool); }
    void RefreshPower();
    void RefreshTime();

    Shared<HomeBuildingData> hb;
};

/// One core box.
class BoxUnit : public Component {
public:
    int id = 0;
    Ref<Label> boxName, payEnergy, needTime, dyTime, level;
    Ref<Image> boxImg;
    Ref<Object> norParent, locked;
    Ref<ProgressBar> slider;
    Ref<ButtonCandy> startBtn, endBtn;

    void BtnOfStart() { Hometown().StartRC(id); }
    void BtnOfEnd() { Hometown().ClearRCReward(id); }
    void BtnOfCover();
};

/// The core cabin: six boxes side by side.
class HomeRCUnit : public HomeUnit {
public:
    Ref<HomePropertyList> simplePool;
    Ref<BoxUnit> boxUnit;
    Ref<Object> boxParent;
    List<Ref<Image>> light;  ///< one for each box, bright while it runs
    Ref<Label> totalPowerText;

    void Draw() override;

private:
    void OnCreated() override;
    void OnFrame() override { ReFreshTime(); }
    void ShowBox(int place, bool open);
    void RefreshProp() { ShowProperties(*simplePool); }
    void ReFreshTime();
    void ReFreshPower();

    List<Ref<BoxUnit>> boxPool;
    Rows<BuildCore> boxs;
    Shared<HomeBuildingData> curHomeBuilding;
};
