// The ways into PVP.
#pragma once
#include "shell/ui/BasePanel.h"

/// 1v1 or 3v3.
class PvpSelectPanelManager : public BasePanel<PvpSelectPanelManager> {
public:
    /// 0 is 1v1.
    void BtnOfSeletPVP(int id);
    /// Today at a time like "23:00:00".
    static DateTime SetTargetTime(const std::string& timeString);
    /// How often Morgrath's pack was offered today.
    static int GetOpenMorgrathGiftNum();
    static void SaveOpenMorgrathGiftNum();
    static constexpr const char* kNameOffered = "nameOffered";  ///< 1: the free change of the name

protected:
    void _OnEnable() override;

private:
    bool OfferName();
    void OfferGift();
};

/// Tells what 3v3 pays, and leads there.
class HonourBattleWindow : public BasePanel<HonourBattleWindow> {
public:
    List<Ref<Object>> goodsTip;

    void BtnOfOnPointerDown(int id);
    void BtnOfOnPointerUp(int id) { goodsTip[id]->SetOn(false); }
    void BtnOfNextPage() { HidePanelSelf(); }
    void BtnOfToMultiPvp();

protected:
    void _OnEnable() override { BtnOfOnPointerDown(-1); }
};
