#include "sdk/SentCodes.h"

int SentCodes::Ask(const std::string& code, Call call) {
    auto sent = std::ranges::find(sent_, code, &Sent::code);
    if (sent == sent_.end())
        sent = sent_.insert(sent, {.code = code});
    else
        sent->isAskedTwice = true;
    if (std::exchange(sent->isTold, false)) sent->callers.clear();
    sent->callers.push_back(std::move(call));
    return sent->request = ++newest_;
}

List<SentCodes::Call> SentCodes::GiveUp(int request, bool refused) {
    auto sent = std::ranges::find(sent_, request, &Sent::request);
    if (sent == sent_.end() || sent->isTold) return {};
    List<Call> callers = sent->callers;
    sent->isTold = true;
    if (refused && !sent->isAskedTwice) sent_.erase(sent);
    return callers;
}

List<SentCodes::Call> SentCodes::Take(const std::string& code, bool bringsGoods) {
    auto sent = code.empty() ? std::ranges::find(sent_, false, &Sent::isTold)
                             : std::ranges::find(sent_, code, &Sent::code);
    if (code.empty() && sent == sent_.end()) sent = sent_.begin();
    if (sent == sent_.end()) return {};
    List<Call> callers = sent->isTold && !bringsGoods ? List<Call>() : sent->callers;
    // Of two answers to one code, the one that says "used already" may come first.
    if (bringsGoods || !sent->isAskedTwice)
        sent_.erase(sent);
    else
        sent->isTold = true;
    return callers;
}
