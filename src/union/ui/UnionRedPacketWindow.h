// Red packets: gifts of diamonds of which each member may grab one share.
#pragma once
#include "net/replies/UnionReplies.h"
#include "union/ui/UnionViews.h"

/// UnionRedPacket_Window
class UnionRedPacketWindow : public BasePanel<UnionRedPacketWindow, UnionWindow> {
public:
    List<SpritePtr> redpacketbg;  ///< by a packet's place in the table
    Ref<Object> redPackItem, parentNode, rankItem, rankParentNode;
    List<PackInfo> RedPackList;  ///< the newest first
    List<PackRank> redPacketRankList;

    void RefreshUI();
    void ReciveRedPack(const PackInfo& packet);
    void BtnOfTips() { UnionViews::ShowHelp(UnionViews::Help::RedPackets); }

private:
    void AskService() override { RefreshUI(); }
    void OnFrame() override;
    void GetRedPackInfo(const std::string& txt);
    void ShowPacket(Object& row, int place);
    SpritePtr BackgroundOf(const PackInfo& packet) const;
    void ShowGrab(const PackInfo& packet, const GetRedPackJson& reply, bool isNew);
    Newest packets_;
    bool grabbing_ = false;
};

/// What came of a grab.
class GrabRedEnvelopes_Window : public BasePanel<GrabRedEnvelopes_Window, UnionWindow> {
public:
    Ref<Object> redPacketItem, parentNode, thankBtn, diamond;
    Ref<Label> getDiamondTxt, totalDiamondTxt, RedPacketNum, title, selloutTxt;
    inline static GetRedPackJson redPackJson;
    inline static PackInfo redpack;

    void BtnOfThank();

private:
    void _OnEnable() override;
    void GetThankInfo(const std::string& txt);
};
