// The callback of the newest request of one kind.
#pragma once
#include "shell/base/Prelude.h"

/// What becomes of an answer that takes longer than the game's patience.
enum class LateAnswer {
    Dropped,     ///< the caller has heard of a failure instead
    StillTaken,  ///< after that failure, for it brings goods
    Awaited      ///< the caller hears of nothing before it
};

/// Every answer goes to the newest caller. An answer beyond the number of requests is dropped, so that a
/// doubled one cannot grant or report anything twice.
template <class... A>
class AnswerSlot {
public:
    using Call = std::function<void(A...)>;

    explicit AnswerSlot(LateAnswer late = LateAnswer::Dropped) : late_(late) {}

    void Ask(Call call) {
        call_ = std::move(call);
        if (Time::RealNow() - askedAt_ > kPatience) open_ = 0;
        askedAt_ = Time::RealNow();
        open_++;
        asked_++;
        taken_.reset();
    }
    /// The number of the newest request.
    int Newest() const { return asked_; }
    /// True when that request is still the newest and has had no answer: one answer, the failure, is taken
    /// then.
    bool GiveUp(int request) {
        if (late_ == LateAnswer::Awaited || request != asked_ || answered_ == asked_) return false;
        open_ = 1;
        if (late_ == LateAnswer::StillTaken) overdue_++;
        return true;
    }
    /// Counts one answer; false when nobody waits for it.
    bool Take() {
        int& waiting = open_ > 0 ? open_ : overdue_;
        if (waiting == 0) return false;
        waiting--;
        answered_ = asked_;
        return true;
    }
    /// For answers that grant goods: the same text again is a double, also while an earlier request is still
    /// open.
    bool TakeOnce(const std::string& answer) { return std::exchange(taken_, answer) != answer && Take(); }
    /// The callback may start the next request.
    void Run(A... a) const {
        if (Call call = call_) call(a...);
    }
    void Answer(A... a) {
        if (Take()) Run(a...);
    }

private:
    /// Real seconds after which the answers to earlier requests count as lost when a new one is made.
    static constexpr double kPatience = 15;
    Call call_;
    LateAnswer late_;
    int open_ = 0, overdue_ = 0, asked_ = 0, answered_ = 0;
    double askedAt_ = 0;
    std::optional<std::string> taken_;
};
