// Shows what sweeps have given: one sweep, or a run of up to ten in rows. Each is paid and granted before it
// is shown.
#pragma once
#include "engine/content/Assets.h"
#include "shell/ui/BasePanel.h"
#include "stages/PrizeUI.h"
#include "stages/StageEntry.h"

struct MapData;

class SweepResultsManager : public BasePanel<SweepResultsManager> {
public:
    inline static Shared<MapData> SweepMapData;
    inline static bool IsClickTenSwwep = false;  ///< the rows are shown, not the single sweep
    inline static bool CanTenSweep = false;      ///< the run's first sweep is shown already
    inline static bool IsSweepIng = false;       ///< a run is going
    inline static bool isVideo = false;          ///< the sweep was free: it can't be repeated

    /// Opens the window on a first sweep; with `tenTimes` nine more follow.
    static void OpenFor(const StageEntry::SweepGain& gain, bool tenTimes);

    Ref<Label> sweepNumTxt, SweepChapterName, SweepGetEXP, SweepGetMoney;
    Ref<Object> SweepOneParents, SweepTenPatents;  ///< the two layouts
    Ref<Object> Prizes;                            ///< its children are the single sweep's cells
    Ref<Object> SweepTenParent;  ///< its children are the rows, whose children but the last are cells
    Ref<Object> LoadMask;        ///< takes the touches during a run
    SpritePtr PersonExpSprite;
    Ref<Object> ShowItemParent, SweepTenShowItemParent;  ///< the name of a held cell, in each layout
    Ref<Object> sweepOneButton, sweepTenButton, closeButton;

    void ClickOneSweep();
    void ClickTenSweep();
    /// One sweep of a run; a repeating call.
    void ClickSweepTen();
    void ClickClose();

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    /// The cells of one sweep, with the names of what they hold.
    struct Row {
        Ref<Object> hint;
        List<PrizeUI> cells;
        List<std::string> names;
        void Clear();
        void Show(const List<MapDropThings>& goods);
        void Add(int itemId, int count);
        void Add(SpritePtr icon, int count, const std::string& name);
    };

    void SetPonintDownListener(Row& row);
    void OnPointDown(const Row& row, int cell);
    void OnPointUp();
    void ShowSweep(const StageEntry::SweepGain& gain);
    void UpdateSweepResoult(const StageEntry::SweepGain& gain);
    void FillNextRow(const StageEntry::SweepGain& gain);
    void HideSweepButton();
    void ShowRunning();
    void ReSetTenSweepUI();

    Row single_;
    List<Ref<Object>> SweepTenItemList;  ///< the rows of a run
    List<Row> SweepTenUIListParent;      ///< their cells
    int SweepCount = 0;                  ///< the row that is shown next
    int paidRows_ = 0;                   ///< of this run; more than are shown while the spinner turns
};
