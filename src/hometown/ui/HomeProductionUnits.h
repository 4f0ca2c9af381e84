// The views inside the three buildings that produce. They keep nothing: all rules are the model's.
#pragma once
#include "hometown/ui/HomeCells.h"

/// What the views of all buildings have.
class HomeUnit : public Component {
public:
    void BtnOfExitUpper() { Hometown().BtnOfBuildBackToMain(); }

protected:
    static void ShowProperties(HomePropertyList& list) { list.Show(*Hometown().GetCurHomeBuildingData()); }
    Listening listening;

private:
    void OnHidden() override { listening.Stop(); }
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

    void Refresh();
    void BtnOfGetReward();
    void BtnOfCollectFuel();
    void BtnOfTestForTimeReduce();
    void BtnOfTestForAddPower();

private:
    void OnShown() override;
    void ReFreshReward();
    void RefreshProp() { ShowProperties(*sipmlePool); }
    void RefreshFuel();
    void RefreshTime();
    void Timer(HomeBuildingType type);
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

    void Refresh();
    void BtnOfGetReward();
    void BtnOfStartPower();
    void BtnOfSpeedUpWorking();

private:
    void OnShown() override;
    void ReFreshReward();
    void RefreshProp() { ShowProperties(*sipmlePool); }
    void RefreshPower();
    void RefreshTime();
    void SFTimer(HomeBuildingType type);

    Shared<HomeBuildingData> hb;
};

/// One core box.
class BoxUnit : public Component {
public:
    inline static StartRCUnitHandler StartRCUnit;
    inline static EndRCUnitHandler EndRCUnit;
    inline static DisplayRewardHandler displayReward;

    int id = 0;
    Ref<Label> boxName, payEnergy, needTime, dyTime, level;
    Ref<Image> boxImg;
    Ref<Object> norParent, locked;
    Ref<ProgressBar> slider;
    Ref<ButtonCandy> startBtn, endBtn;

    void BtnOfStart() { StartRCUnit(id); }
    void BtnOfEnd() { EndRCUnit(id); }
    void BtnOfCover() { displayReward(id); }
};

/// The core cabin: six boxes side by side.
class HomeRCUnit : public HomeUnit {
public:
    Ref<HomePropertyList> simplePool;
    Ref<BoxUnit> boxUnit;
    Ref<Object> boxParent;
    List<Ref<Image>> light;  ///< one for each box, bright while it runs
    Ref<Label> totalPowerText;

    void Refresh();

private:
    void OnCreated() override;
    void OnShown() override;
    void ShowBox(int place, bool open);
    void RefreshProp() { ShowProperties(*simplePool); }
    int ReduceTime(const BuildCore& box) const;
    void StartRC(int id);
    void EndRC(int id);
    void DisplayReward(int id);
    void ReFreshTime();
    void ReFreshPower();

    List<Ref<BoxUnit>> boxPool;
    Rows<BuildCore> boxs;
    Shared<HomeBuildingData> curHomeBuilding;
};
