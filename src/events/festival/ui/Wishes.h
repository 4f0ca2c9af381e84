// A wish every five hours brings a sock; socks are exchanged for goods.
#pragma once
#include "shell/base/KeptMoment.h"
#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}
class PrizeCell;

/// What both pages do. They share the socks, but each keeps the time of its own last wish.
class WishPage : public Drawn {
public:
    Ref<Label> totalCoins, remainTtimeText;
    Ref<Object> wishButton, wishButtonMask;
    // By exchange: awardNum of awardId for consumeNum socks.
    List<int> awardId, awardNum, consumeNum;
    List<Ref<PrizeCell>> getAwardIcon;
    List<Ref<Label>> consumeCoins;

    void BtnOfWish();
    void BtnOfExchange(int i);
    /// For developers: ten socks.
    void BtnOfAddSock();
    void Draw() override;

protected:
    static bool HasWaited(ServerMoment lastWishDateTime);
    void ShowCountdown();

    virtual ServerMoment LastWish() const = 0;
    /// After a wish.
    virtual void SaveLastDateTime(ServerMoment now) = 0;
    virtual void Exchanged(int i) {}

private:
    void OnCreated() override;
    bool canWish() const { return HasWaited(LastWish()); }
};

class NewYearWishManager : public WishPage {
public:
    static constexpr const char* SAVE_LAST_WISH_TIME = "lastwish";
    static ServerMoment ReadLastDateTime();
    static bool CanShowRedpoint() { return HasWaited(ReadLastDateTime()); }

protected:
    ServerMoment LastWish() const override { return ReadLastDateTime(); }
    void SaveLastDateTime(ServerMoment now) override;
    void Exchanged(int i) override;

private:
    void _OnEnable() override;
    void OnFrame() override { ShowCountdown(); }
};

/// Wishes end at `endTime`; after it socks can only be exchanged.
class ChristmasActivity : public WishPage {
public:
    static constexpr const char* SAVE_LAST_WISH_TIME = "bcoilw47jyhz2x9evvdzxgbau";
    inline static const DateTime endTime, closeTime;
    Ref<Label> exchangeTip;

    static ServerMoment ReadLastDateTime();
    static bool CanShowRedpoint() { return HasWaited(ReadLastDateTime()); }
    void Draw() override;

protected:
    ServerMoment LastWish() const override { return ReadLastDateTime(); }
    void SaveLastDateTime(ServerMoment now) override;

private:
    /// By then the cells have written their plain counts.
    void OnFirstFrame() override;
    void OnFrame() override;
};
