/*
 * Fetches the bytes behind an address while the caller goes on, and lets it ask for the result
 * later. Start answers local files and whatever the installed answerer takes on the spot; the rest
 * becomes a Transfer, queued for one network thread that drives all curl handles. Caller and
 * thread share a State: the thread fills in the result and then sets `done`, and until then the
 * getters give empty values. Cancelling goes the other way, as a flag that the thread looks at
 * once it is woken.
 */
#include "engine/net/WebRequest.h"

#define CURL_DISABLE_TYPECHECK
#include <curl/curl.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/core/Digits.h"
#include "engine/core/Strings.h"
#include "engine/platform/LateLibrary.h"
#include "engine/storage/Files.h"

static constinit engine::LateLibrary curl("libcurl.so.4");
#undef curl_easy_getinfo
#undef curl_easy_setopt
#undef curl_multi_setopt
// These stand after the include so that curl's own declarations stay untouched. A macro isn't
// expanded within itself, so the inner name remains curl's. A further curl function used below
// needs its line here too.
#define curl_easy_cleanup LATE(curl, curl_easy_cleanup)
#define curl_easy_getinfo LATE(curl, curl_easy_getinfo)
#define curl_easy_init LATE(curl, curl_easy_init)
#define curl_easy_setopt LATE(curl, curl_easy_setopt)
#define curl_easy_strerror LATE(curl, curl_easy_strerror)
#define curl_global_cleanup LATE(curl, curl_global_cleanup)
#define curl_global_init LATE(curl, curl_global_init)
#define curl_multi_add_handle LATE(curl, curl_multi_add_handle)
#define curl_multi_cleanup LATE(curl, curl_multi_cleanup)
#define curl_multi_info_read LATE(curl, curl_multi_info_read)
#define curl_multi_init LATE(curl, curl_multi_init)
#define curl_multi_perform LATE(curl, curl_multi_perform)
#define curl_multi_poll LATE(curl, curl_multi_poll)
#define curl_multi_remove_handle LATE(curl, curl_multi_remove_handle)
#define curl_multi_setopt LATE(curl, curl_multi_setopt)
#define curl_multi_wakeup LATE(curl, curl_multi_wakeup)

namespace engine {

struct WebRequest::State {
    std::atomic<bool> done = false, cancelled = false;
    // Written before `done`, only read after it.
    std::string error, bytes;
    int status = 0;
    std::mutex mutex;
    std::condition_variable finished;

    // Comes last, after the result is written. `done` changes under the mutex, or WaitHere could
    // test it, miss the notification and then sleep on.
    void Finish() {
        std::lock_guard lock(mutex);
        done = true;
        finished.notify_all();
    }
};

namespace {

constexpr long kConnectSeconds = 10;
constexpr long kSilentSeconds = 20;  ///< without a byte
constexpr long kSeconds = 300;       ///< in all
// 67108864 bytes, held in memory; an answer of exactly this size still passes.
constexpr size_t kMostBytes = 64 << 20;
constexpr long kConnectionsPerHost = 256;

WebRequest::Answerer answerer;

/// Escapes what may not stand in an address and leaves its own signs alone.
std::string CleanAddress(const std::string& address) {
    // `%` passes unchanged, so what is already escaped isn't escaped twice: "a b%20c" becomes
    // "a%20b%20c". Bytes from 0x7f up are escaped one by one.
    std::string clean;
    for (unsigned char c : address) {
        if (c > 0x20 && c < 0x7f && !std::strchr("\"<>\\^`{|}", c))
            clean += static_cast<char>(c);
        else
            clean += WebRequest::Escape(std::string_view(reinterpret_cast<char*>(&c), 1));
    }
    return clean;
}

// "a%20b" becomes "a b". A `%` with fewer than two characters after it stays as it is.
std::string Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); i++) {
        if (uint32_t value = 0;
            text[i] == '%' && i + 2 < text.size() && ParseHex(text.substr(i + 1, 2), value)) {
            plain += static_cast<char>(value);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

/// The file that a local address means; none when the address is not local.
std::optional<std::string> LocalFile(const std::string& address) {
    static constexpr std::string_view kInside = "!/assets/";
    if (address.starts_with("jar:file://")) {
        size_t at = address.find(kInside);
        if (at == address.npos) return "";
        std::string name = address.substr(at + kInside.size());
        for (auto& part : Split(name, '/'))
            if (part == "..") return "";
        return Files::PackageFolder() + "/" + name;
    }
    if (!address.starts_with("file://")) return std::nullopt;
    std::string path = address.substr(7);
    // The name as written goes first, because a real file name may contain a `%`.
    return Files::Exists(path) ? path : Unescape(path);
}

/// All transfers run on one thread, which starts with the first of them.
class Network {
public:
    // Curl keeps pointers to the transfer, its body and `why` while it runs, so it must stay at
    // one place in memory; the unique_ptr moves only the pointer to it.
    struct Transfer {
        std::shared_ptr<WebRequest::State> state;
        std::string address, body, bytes;
        bool isPost = false, tooLong = false;
        char why[CURL_ERROR_SIZE] = {};
    };

    static Network& Get() {
        static Network network;
        return network;
    }

    void Start(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(mutex_);
            incoming_.push_back(std::move(transfer));
        }
        // Comes after the transfer is queued, so that the thread finds it when it wakes. Curl
        // allows this call from other threads, and a wake-up between two polls ends the next one
        // at once.
        curl_multi_wakeup(multi_);
    }
    void Wake() { curl_multi_wakeup(multi_); }

private:
    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, kConnectionsPerHost);
        thread_ = std::thread([this] { Run(); });
    }
    ~Network() {
        // The thread must have ended before the cleanup, since it uses `multi_` and removes its
        // running handles on the way out.
        quit_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        curl_multi_cleanup(multi_);
        curl_global_cleanup();
    }

    static size_t Take(char* data, size_t size, size_t count, void* to) {
        auto& t = *static_cast<Transfer*>(to);
        // Returning fewer bytes than were offered makes curl break off the transfer; `tooLong`
        // lets Run tell the true reason.
        if (t.bytes.size() + size * count > kMostBytes) {
            t.tooLong = true;
            return 0;
        }
        t.bytes.append(data, size * count);
        return size * count;
    }

    void Begin(std::unique_ptr<Transfer> transfer) {
        Transfer& t = *transfer;
        CURL* easy = curl_easy_init();
        curl_easy_setopt(easy, CURLOPT_URL, t.address.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        // Redirects are followed, so the limit on protocols has to hold for their targets as well.
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        // Keeps curl from using signals for its timeouts, which would concern the whole process
        // and not just this thread.
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
        curl_easy_setopt(easy, CURLOPT_TIMEOUT, kSeconds);
        curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, t.why);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Take);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &t);
        curl_easy_setopt(easy, CURLOPT_PRIVATE, &t);
        if (t.isPost) {
            // Curl doesn't copy the body, which lives in the transfer. The explicit size spares it
            // from measuring up to the first zero byte.
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(t.body.size()));
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, t.body.c_str());
        }
        curl_multi_add_handle(multi_, easy);
        running_.emplace(easy, std::move(transfer));
    }

    // Curl counts an answer such as 404 as a success, so the error is made here; its bytes are
    // still handed over. The handle leaves `multi_` before its cleanup, and Finish comes last
    // because the caller may read from then on.
    void End(CURL* easy, const std::string& error) {
        auto it = running_.find(easy);
        auto transfer = std::move(it->second);
        running_.erase(it);
        auto& state = *transfer->state;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        state.status = static_cast<int>(status);
        state.error = error;
        if (error.empty() && status >= 400) state.error = "The server answered " + std::to_string(status);
        state.bytes = std::move(transfer->bytes);
        curl_multi_remove_handle(multi_, easy);
        curl_easy_cleanup(easy);
        state.Finish();
    }

    void Run() {
        while (!quit_) {
            {
                std::unique_lock lock(mutex_);
                // Takes the whole queue at once and lets go of the mutex, so that Start needn't
                // wait while handles are set up.
                auto fresh = std::exchange(incoming_, {});
                lock.unlock();
                for (auto& t : fresh) Begin(std::move(t));
            }
            // Collected first, because End erases from `running_` and would spoil the loop over
            // it. Standing before the perform, this also stops a request cancelled in the queue
            // before anything is sent.
            std::vector<CURL*> cancelled;
            for (auto& [easy, t] : running_)
                if (t->state->cancelled) cancelled.push_back(easy);
            for (CURL* easy : cancelled) End(easy, "Cancelled");
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (CURLMsg* m = curl_multi_info_read(multi_, &count)) {
                if (m->msg != CURLMSG_DONE) continue;
                // Copied out now, as the message is no longer valid once End removes the handle.
                CURLcode code = m->data.result;
                CURL* easy = m->easy_handle;
                Transfer& t = *running_.at(easy);
                End(easy, code == CURLE_OK ? ""
                          : t.tooLong      ? "The answer is too long"
                          : t.why[0]       ? t.why
                                           : curl_easy_strerror(code));
            }
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
        while (!running_.empty()) End(running_.begin()->first, "The program ends");
    }

    CURLM* multi_;
    // Touched by the network thread alone and so without a lock; `mutex_` guards `incoming_`.
    std::map<CURL*, std::unique_ptr<Transfer>> running_;
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> incoming_;
    std::atomic<bool> quit_ = false;
    std::thread thread_;
};

}  // namespace

WebRequest::WebRequest(std::shared_ptr<State> state) : state_(std::move(state)) {}
// A request that nobody looks at any more still goes out: reports are sent that way.
WebRequest::~WebRequest() = default;

// A null form makes a GET, while an empty one is still a POST. Local and answered requests are
// done on return, with a status of 200 for success as if a server had spoken.
std::shared_ptr<WebRequest> WebRequest::Start(const std::string& address, const Form* form) {
    auto state = std::make_shared<State>();
    auto request = std::shared_ptr<WebRequest>(new WebRequest(state));
    if (auto file = LocalFile(address)) {
        bool found = !file->empty() && Files::Read(*file, state->bytes);
        state->status = found ? 200 : 404;
        if (!found) state->error = "There is no file " + address;
        state->Finish();
        return request;
    }
    if (answerer && answerer(address, form ? *form : Form(), state->bytes, state->error)) {
        state->status = state->error.empty() ? 200 : 0;
        state->Finish();
        return request;
    }
    if (!curl.IsThere()) {
        state->error = dlerror();
        state->Finish();
        return request;
    }
    auto transfer = std::make_unique<Network::Transfer>();
    transfer->state = state;
    transfer->address = CleanAddress(address);
    transfer->isPost = form != nullptr;
    if (form)
        for (auto& [name, value] : *form) {
            // The name "a b" with the value "1&2" gives "a%20b=1%262", so signs within a value
            // can't split the pairs.
            if (!transfer->body.empty()) transfer->body += '&';
            transfer->body += Escape(name) + '=' + Escape(value);
        }
    Network::Get().Start(std::move(transfer));
    return request;
}

std::shared_ptr<WebRequest> WebRequest::Get(const std::string& address) { return Start(address, nullptr); }
std::shared_ptr<WebRequest> WebRequest::Post(const std::string& address, const Form& form) {
    return Start(address, &form);
}

bool WebRequest::IsDone() const { return state_->done; }

const std::string& WebRequest::Error() const {
    static const std::string none;
    return state_->done ? state_->error : none;
}
const std::string& WebRequest::Bytes() const {
    static const std::string none;
    return state_->done ? state_->bytes : none;
}
int WebRequest::Status() const { return state_->done ? state_->status : 0; }

// Only asks: the request is done a little later, with the error "Cancelled" unless it finished
// first.
void WebRequest::Cancel() {
    if (state_->done) return;
    state_->cancelled = true;
    Network::Get().Wake();
}

// When the time is up it cancels and waits again until the thread has let go, so the call can last
// somewhat longer than `seconds`. Waiting releases the mutex, which Finish needs.
void WebRequest::WaitHere(double seconds) {
    std::unique_lock lock(state_->mutex);
    auto done = [&] { return state_->done.load(); };
    if (state_->finished.wait_for(lock, std::chrono::duration<double>(seconds), done)) return;
    state_->cancelled = true;
    Network::Get().Wake();
    state_->finished.wait(lock, done);
}

void WebRequest::SetAnswerer(Answerer a) { answerer = std::move(a); }

// Works byte by byte, so a letter of two bytes becomes two escapes: C3 A9 gives "%C3%A9". The
// bytes must be unsigned, or the shift could give a negative index.
std::string WebRequest::Escape(std::string_view text) {
    std::string escaped;
    for (unsigned char c : text) {
        if ((c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' ||
            c == '_' || c == '.' || c == '~') {
            escaped += static_cast<char>(c);
        } else {
            escaped += '%';
            escaped += "0123456789ABCDEF"[c >> 4];
            escaped += "0123456789ABCDEF"[c & 15];
        }
    }
    return escaped;
}

}  // namespace engine
