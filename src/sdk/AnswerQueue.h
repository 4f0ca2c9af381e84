// The callbacks of all requests of one kind whose answers bring a save.
#pragma once
#include "sdk/AnswerSlot.h"

/// The phone answers in the order in which it was asked, and does not say what it answers. So each request
/// stands here with its own callback until its answer has come, however late that is.
template <class... A>
class AnswerQueue {
public:
    using Call = Callback<A...>;

    explicit AnswerQueue(LateAnswer late = LateAnswer::Dropped) : late_(late) {}

    /// The request's number.
    int Ask(Call call) {
        asked_.push_back({++newest_, Time::RealNow(), std::move(call)});
        return newest_;
    }
    /// True when the next answer, which the game makes itself, is to tell that caller of a failure: the
    /// request was refused, or has waited for too long. The phone's own answer may still come in that case.
    bool GiveUp(int request, bool refused = false) {
        auto given = std::ranges::find(asked_, request, &Request::number);
        if (given == asked_.end() || (late_ == LateAnswer::Awaited && !refused)) return false;
        Request failure = *given;
        failure.since = Time::RealNow();
        if (refused || given->isPassed)
            asked_.erase(given);
        else
            given->isTold = true;
        asked_.push_front(std::move(failure));
        return true;
    }
    /// Who asked for this answer; none when nobody waits for it.
    std::optional<Call> Take() {
        auto asker = Next();
        if (asker == asked_.end()) return std::nullopt;
        const Request request = std::move(*asker);
        asked_.erase(asker);
        if (request.isTold) {
            for (Request& later : asked_) later.isPassed = true;
            return std::nullopt;
        }
        return request.call;
    }
    void Answer(A... a) {
        if (auto asker = Take()) (*asker)(a...);
    }

private:
    struct Request {
        int number;
        double since;
        Call call;
        bool isTold = false;    ///< that it has failed
        bool isPassed = false;  ///< an answer came and was dropped; when no other follows, it was this one's
    };
    /// Real seconds after which an answer counts as lost, so that the next one is not taken for it.
    static constexpr double kLost = 120;
    auto Next() {
        auto asker = std::ranges::find_if(
            asked_, [](const Request& request) { return Time::RealNow() - request.since < kLost; });
        return asker == asked_.end() ? asked_.begin() : asker;
    }
    LateAnswer late_;
    std::deque<Request> asked_;
    int newest_ = 0;
};
