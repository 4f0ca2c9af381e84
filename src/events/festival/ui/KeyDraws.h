// Boxes and bags that are opened with keys, one or ten at a time.
#pragma once
#include "events/festival/KeyBox.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}
class PrizeCell;

/// What both pages do.
class KeyDrawPage : public Drawn, public KeyBox {
public:
    List<Ref<PrizeCell>> awardParent;
    Ref<Label> nameTip, CutNumTxt;

    void ButtonOfLottery(int openNum);
    void BuyButton();
    void ShowRewardsWindowButton();
    void OnPointerDown(int id);
    void OnPointerUp(int id);
    /// For developers: the first opens come again.
    void TestButton();
    void Draw() override;

protected:
    virtual std::string PageName() const = 0;
    virtual std::string ButtonName(int openNum) const = 0;

private:
    void OnCreated() override;
    void _OnEnable() override;
};

/// The first opens come anew with each festival.
class FestivalActivity_OpenBox : public KeyDrawPage {
public:
    static constexpr const char* festivalCNName = "节日礼盒";
    static constexpr AllItems festivalKey = AllItems::GoldenKey;

protected:
    int Key() const override { return IdOf(festivalKey); }
    std::string PageName() const override { return festivalCNName; }
    std::string ButtonName(int openNum) const override;
    int TenTimes() const override;
    void SaveTenTimes(int times) override;
};

/// The first opens come once on a device.
class FuPackageActivity : public KeyDrawPage {
public:
    static constexpr const char* TENTIMES = "qianshici";
    static constexpr Array CUTID{AllItems::Scissors, AllItems::GoldenKey};
    int CurStatus = 0;  ///< 0: the New Year's bag, 1: the launch bag

protected:
    int Key() const override { return IdOf(CUTID[CurStatus]); }
    std::string PageName() const override { return CurStatus == 0 ? "新年福袋" : "首发福袋"; }
    std::string ButtonName(int openNum) const override { return "打开福袋按钮次数" + NumberText(openNum); }
    int TenTimes() const override;
    void SaveTenTimes(int times) override;
};

/// FuDaiPreview_Window: what a draw may bring.
class FuDaiPreviewWindow : public BasePanel<FuDaiPreviewWindow> {
public:
    inline static List<int> iconId;
    Ref<PrizeCell> cell;  ///< the template
    Ref<Object> gridParent;

    static void OnShow(List<int> ids) { iconId = std::move(ids); }
    void Draw() override;

private:
    List<Ref<PrizeCell>> gridList;
};
