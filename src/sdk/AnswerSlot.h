// The callback of the newest request of one kind.
#pragma once
#include "shell/base/Prelude.h"

/// What becomes of an answer that takes longer than the game's patience.
enum class LateAnswer {
    Dropped,  ///< the caller has heard of a failure instead
    Awaited   ///< the caller hears of nothing before it
};

/// Every answer goes to the newest caller. An answer beyond the number of requests is dropped, so that a
/// doubled one cannot report anything twice. Where an answer brings goods or a save, SentCodes and
/// AnswerQueue serve.
template <class... A>
class AnswerSlot {
public:
    using Call = Callback<A...>;

    explicit AnswerSlot(LateAnswer late = LateAnswer::Dropped) : late_(late) {}

    /// The request's number.
    int Ask(Call call) {
        call_ = std::move(call);
        if (Time::RealNow() - askedAt_ > kPatience) open_ = 0;
        askedAt_ = Time::RealNow();
        open_++;
        return ++asked_;
    }
    /// True when the next answer, which the game makes itself, is to tell the caller that the request failed:
    /// it was refused, or it is still the newest and has had no answer.
    bool GiveUp(int request, bool refused = false) {
        if (refused) return true;
        if (late_ == LateAnswer::Awaited || request != asked_ || answered_ == asked_) return false;
        open_ = 1;
        return true;
    }
    /// Counts one answer; false when nobody waits for it.
    bool Take() {
        if (open_ == 0) return false;
        open_--;
        answered_ = asked_;
        return true;
    }
    /// The callback may start the next request.
    void Run(A... a) const { call_(a...); }
    void Answer(A... a) {
        if (Take()) Run(a...);
    }

private:
    /// Real seconds after which the answers to earlier requests count as lost when a new one is made.
    static constexpr double kPatience = 15;
    Call call_;
    LateAnswer late_;
    int open_ = 0, asked_ = 0, answered_ = 0;
    double askedAt_ = 0;
};
