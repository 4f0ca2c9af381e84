// The redeem codes that were sent to the phone, and who waits for their answers.
#pragma once
#include "shell/base/Prelude.h"

/// An answer says which code it belongs to. So each code brings its goods once and at once, however late the
/// answer is, though another code's may be lost or come twice, and though the player enters it again. An
/// answer without a code belongs to the one that has waited longest.
class SentCodes {
public:
    using Call = Callback<bool, const std::string&>;

    /// The request's number.
    int Ask(const std::string& code, Call call);
    /// Who is to hear that the request failed: it was refused, or has waited for too long. In the latter case
    /// its answer may still bring the goods.
    List<Call> GiveUp(int request, bool refused = false);
    /// Who is to hear the answer; none when its code waits for nothing, or when it has come before. `goods`
    /// is the answer itself when it brings some, else "".
    List<Call> Take(const std::string& code, const std::string& goods);

private:
    struct Sent {
        std::string code;
        int request;  ///< the newest for this code
        List<Call> callers;
        int open = 0;         ///< requests without an answer
        bool isTold = false;  ///< that it failed; its goods may still come
    };
    List<Sent> sent_;
    List<std::pair<std::string, std::string>> paid_;  ///< codes and the answers that have brought their goods
    int newest_ = 0;
};
