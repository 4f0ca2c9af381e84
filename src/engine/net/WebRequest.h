// GET and ordered form POST. Takes http(s)://, file:// and "jar:file://PACKAGE!/assets/NAME" (a file that
// comes with the game). A local file is there when Start returns.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

class WebRequest {
public:
    using Form = std::vector<std::pair<std::string, std::string>>;  ///< in order; names may repeat
    static std::shared_ptr<WebRequest> Get(const std::string& address);
    static std::shared_ptr<WebRequest> Post(const std::string& address, const Form& form);
    ~WebRequest();

    bool IsDone() const;
    /// "" when all went well. An answer of 400 or above is an error; its bytes are there all the same.
    const std::string& Error() const;
    const std::string& Bytes() const;
    int Status() const;
    void Cancel();
    /// Blocks the caller until it is done; cancels it when that takes longer.
    void WaitHere(double seconds = 30);

    /// Tests answer for the network (local files are read as ever): return true after filling in error or
    /// bytes.
    using Answerer = std::function<bool(const std::string& address, const Form& form, std::string& bytes,
                                        std::string& error)>;
    static void SetAnswerer(Answerer answerer);
    static std::string Escape(std::string_view text);

    struct State;

private:
    static std::shared_ptr<WebRequest> Start(const std::string& address, const Form* form);
    explicit WebRequest(std::shared_ptr<State> state);
    std::shared_ptr<State> state_;
};

/// Waits in a routine until the request is done.
inline Wait Ended(const std::shared_ptr<WebRequest>& request) {
    return {WaitKind::Until, 0, [request] { return request->IsDone(); }, {}};
}

}  // namespace engine
