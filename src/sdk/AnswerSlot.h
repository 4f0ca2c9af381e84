// The callback of the newest request of one kind.
#pragma once
#include "shell/base/Prelude.h"

/// Every answer goes to the newest caller. An answer beyond the number of requests is dropped, so that a
/// doubled one cannot grant or report anything twice.
template <class... A>
class AnswerSlot {
public:
    using Call = std::function<void(A...)>;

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
    /// True when that request is still the newest and has had no answer: one answer is taken then, and no
    /// further one.
    bool GiveUp(int request) {
        if (request != asked_ || answered_ == asked_) return false;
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
    int open_ = 0, asked_ = 0, answered_ = 0;
    double askedAt_ = 0;
    std::optional<std::string> taken_;
};
