// The callback of the newest request of one kind.
#pragma once
#include <functional>

/// Every answer goes to the newest caller. An answer beyond the number of requests is dropped, so that a
/// doubled one cannot grant or report anything twice.
template <class... A>
class AnswerSlot {
public:
    using Call = std::function<void(A...)>;

    void Ask(Call call) {
        call_ = std::move(call);
        open_++;
    }
    /// Counts one answer; false when nobody waits for it.
    bool Take() {
        if (open_ == 0) return false;
        open_--;
        return true;
    }
    /// The callback may start the next request.
    void Run(A... a) const {
        if (Call call = call_) call(a...);
    }
    void Answer(A... a) {
        if (Take()) Run(a...);
    }

private:
    Call call_;
    int open_ = 0;
};
