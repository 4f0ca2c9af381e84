#include "sdk/SentCodes.h"

int SentCodes::Ask(const std::string& code, Call call) {
    auto sent = std::ranges::find(sent_, code, &Sent::code);
    if (sent == sent_.end()) sent = sent_.insert(sent, {.code = code});
    if (std::exchange(sent->isTold, false)) sent->callers.clear();
    sent->callers.push_back(std::move(call));
    sent->open++;
    return sent->request = ++newest_;
}

List<SentCodes::Call> SentCodes::GiveUp(int request, bool refused) {
    auto sent = std::ranges::find(sent_, request, &Sent::request);
    if (sent == sent_.end()) return {};
    if (refused) sent->open--;
    return std::exchange(sent->isTold, true) ? List<Call>() : sent->callers;
}

List<SentCodes::Call> SentCodes::Take(const std::string& code, const std::string& goods) {
    auto sent = code.empty() ? std::ranges::find(sent_, false, &Sent::isTold)
                             : std::ranges::find(sent_, code, &Sent::code);
    if (code.empty() && sent == sent_.end())
        sent = std::ranges::find_if(sent_, [](const Sent& told) { return told.open > 0; });
    if (sent == sent_.end() || paid_.Contains({sent->code, goods})) return {};
    List<Call> callers = sent->isTold && goods.empty() ? List<Call>() : sent->callers;
    sent->open--;
    sent->isTold = true;
    // A failure ends nothing: of two answers to one code, the one that says "used already" may come first,
    // and one without a code may have been another's.
    if (!goods.empty()) {
        paid_.push_back({sent->code, goods});
        sent_.erase(sent);
    }
    return callers;
}
