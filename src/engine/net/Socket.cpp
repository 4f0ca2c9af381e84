/*
 * Opens TCP connections on non-blocking descriptors, so that a frame loop can look at them without
 * waiting. What a socket knows lives in a shared State guarded by its mutex, which lets a
 * background attempt outlive the socket that began it; closing leaves the old State behind and
 * starts with a new one. Connected and listening descriptors also go into one epoll set, so one
 * question per frame covers them all. A listener puts an accepted connection into a Socket by the
 * same path.
 */
#include "engine/net/Socket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/epoll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <mutex>
#include <thread>

#include "engine/core/Time.h"

namespace engine {

/// One attempt to connect and what became of it. A new attempt gets a new one, so that a late answer to an
/// abandoned attempt reaches nobody.
struct Socket::State {
    mutable std::mutex mutex;
    int fd = -1;
    bool connecting = false, abandoned = false;
    std::string error;

    ~State() {
        if (fd >= 0) ::close(fd);
    }
};

namespace {

using Clock = std::chrono::steady_clock;

/// The set of all open descriptors; closing one takes it out.
int Watched() {
    static const int set = ::epoll_create1(EPOLL_CLOEXEC);
    return set;
}
// Nothing sets it back: after one failed addition AllQuiet answers false for good, rather than
// miss news from that descriptor.
std::atomic<bool> oneIsUnwatched = false;

// Level-triggered: unread bytes stay news until somebody reads them, and a hang-up is told
// unasked. `data` stays empty because only the existence of news matters, not whose it is.
void Watch(int fd) {
    epoll_event news{.events = EPOLLIN, .data = {}};
    if (::epoll_ctl(Watched(), EPOLL_CTL_ADD, fd, &news) != 0) oneIsUnwatched = true;
}

// A deadline in the past gives 0, so poll looks once and returns; a negative number would make it
// wait for ever. The upper bound keeps the result within int.
int MillisecondsUntil(Clock::time_point end) {
    auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Clock::now()).count();
    return static_cast<int>(std::clamp<int64_t>(left, 0, 1 << 30));
}

/// -1 and why when there is no connection in time.
int OpenConnection(const std::string& host, int port, double seconds, Socket::Family family,
                   std::string& error, int flags = 0) {
    // One deadline for all addresses together: of 5 seconds, a first address that takes 3 leaves 2
    // for the next. The name look-up isn't cut short by it.
    auto end =
        Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags;
    wanted.ai_family = family == Socket::Family::V4   ? AF_INET
                       : family == Socket::Family::V6 ? AF_INET6
                                                      : AF_UNSPEC;
    if (int code = ::getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found); code != 0) {
        error = host + ": " + ::gai_strerror(code);
        return -1;
    }
    int connected = -1;
    for (addrinfo* a = found; a && connected < 0; a = a->ai_next) {
        int fd = ::socket(a->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (fd < 0) {
            error = std::strerror(errno);
            continue;
        }
        int failure = ::connect(fd, a->ai_addr, a->ai_addrlen) == 0 ? 0 : errno;
        if (failure == EINPROGRESS) {
            pollfd p{fd, POLLOUT, 0};
            socklen_t size = sizeof failure;
            // Poll reports a refused connection as writable too, so SO_ERROR decides: it puts 0 or
            // the reason into `failure`.
            if (::poll(&p, 1, MillisecondsUntil(end)) != 1)
                failure = ETIMEDOUT;
            else
                ::getsockopt(fd, SOL_SOCKET, SO_ERROR, &failure, &size);
        }
        if (failure == 0) {
            int yes = 1;
            ::setsockopt(fd, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            Watch(fd);
            connected = fd;
        } else {
            error = host + ":" + std::to_string(port) + ": " + std::strerror(failure);
            ::close(fd);
        }
    }
    ::freeaddrinfo(found);
    if (connected >= 0) error.clear();
    return connected;
}

}  // namespace

Socket::Socket() : state_(std::make_shared<State>()) {}
Socket::~Socket() { Close(); }

bool Socket::Connect(const std::string& host, int port, double seconds, Family family) {
    Close();
    state_->fd = OpenConnection(host, port, seconds, family, state_->error);
    return state_->fd >= 0;
}

void Socket::ConnectSoon(const std::string& host, int port, Family family) {
    Close();
    // A server on this machine answers at once, and a host in numbers needs no name service.
    state_->fd = OpenConnection(host, port, 0, family, state_->error, AI_NUMERICHOST);
    if (state_->fd >= 0) return;
    state_->connecting = true;
    // The worker holds the State and not the socket, which may be closed or gone by then.
    // `connecting` is set before the start, or it could overwrite the worker's false.
    std::thread([state = state_, host, port, family] {
        std::string error;
        int fd = OpenConnection(host, port, 5, family, error);
        std::lock_guard lock(state->mutex);
        state->connecting = false;
        state->error = error;
        // Close sets `abandoned` under the same mutex. If it came first, the late connection is
        // closed here; if the descriptor was stored first, Close finds and closes it.
        if (state->abandoned && fd >= 0)
            ::close(fd);
        else
            state->fd = fd;
    }).detach();
}

std::string Socket::Resolve(const std::string& host, std::string& address, Family& family) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    char text[NI_MAXHOST];
    int code = ::getaddrinfo(host.c_str(), nullptr, &wanted, &found);
    if (code != 0) return ::gai_strerror(code);
    code = ::getnameinfo(found->ai_addr, found->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    if (code == 0) {
        address = text;
        family = found->ai_family == AF_INET6 ? Family::V6 : Family::V4;
    }
    ::freeaddrinfo(found);
    return code == 0 ? "" : ::gai_strerror(code);
}

void Socket::SetOptions(bool noDelay, int receiveTime, int receiveSize, int sendTime, int sendSize) {
    std::lock_guard lock(state_->mutex);
    // Copies the value in its own type, so that sizeof fits the option: an int or a timeval. Hence
    // noDelay becomes an int first.
    auto set = [&](int level, int option, auto value) {
        ::setsockopt(state_->fd, level, option, &value, sizeof value);
    };
    // 1500 gives 1 second and 500 * 1000 = 500000 microseconds.
    auto time = [](int milliseconds) { return timeval{milliseconds / 1000, milliseconds % 1000 * 1000}; };
    set(IPPROTO_TCP, TCP_NODELAY, int{noDelay});
    if (receiveTime) set(SOL_SOCKET, SO_RCVTIMEO, time(receiveTime));
    if (receiveSize) set(SOL_SOCKET, SO_RCVBUF, receiveSize);
    if (sendTime) set(SOL_SOCKET, SO_SNDTIMEO, time(sendTime));
    if (sendSize) set(SOL_SOCKET, SO_SNDBUF, sendSize);
}

bool Socket::IsConnecting() const {
    std::lock_guard lock(state_->mutex);
    return state_->connecting;
}

// Peeks at one byte and leaves it in place. 0 means that the far end has closed and its bytes are
// all read; until then the answer stays true. Having nothing to read yet counts as connected.
bool Socket::IsConnected() const {
    std::lock_guard lock(state_->mutex);
    if (state_->fd < 0) return false;
    char byte;
    ssize_t n = ::recv(state_->fd, &byte, 1, MSG_PEEK | MSG_DONTWAIT);
    return n > 0 || (n < 0 && (errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR));
}

std::string Socket::Error() const {
    std::lock_guard lock(state_->mutex);
    return state_->error;
}

int Socket::Waiting() const {
    std::lock_guard lock(state_->mutex);
    int count = 0;
    return state_->fd >= 0 && ::ioctl(state_->fd, FIONREAD, &count) == 0 ? count : 0;
}

std::string Socket::Read(int most) {
    std::lock_guard lock(state_->mutex);
    if (state_->fd < 0 || most <= 0) return "";
    std::string bytes(static_cast<size_t>(most), '\0');
    ssize_t n = ::recv(state_->fd, bytes.data(), bytes.size(), MSG_DONTWAIT);
    if (n < 0 && errno != EAGAIN && errno != EWOULDBLOCK && errno != EINTR)
        state_->error = std::strerror(errno);
    bytes.resize(n > 0 ? static_cast<size_t>(n) : 0);
    return bytes;
}

// Holds the mutex throughout, so other calls on this socket wait as long. Patience starts anew
// after each part sent: it limits one standstill, not the whole call.
bool Socket::Write(std::string_view bytes, double patience) {
    std::lock_guard lock(state_->mutex);
    if (state_->fd < 0) return false;
    while (!bytes.empty()) {
        // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE, which by
        // default ends the program, instead of returning an error.
        ssize_t n = ::send(state_->fd, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (n > 0) {
            bytes.remove_prefix(static_cast<size_t>(n));
            continue;
        }
        int failure = errno;
        if (failure == EINTR) continue;
        pollfd p{state_->fd, POLLOUT, 0};
        if (failure == EAGAIN && ::poll(&p, 1, static_cast<int>(patience * 1000)) == 1) continue;
        state_->error = std::strerror(failure == EAGAIN ? ETIMEDOUT : failure);
        return false;
    }
    return true;
}

// The new State has no error and no running attempt, so Error is empty after this, also at the
// start of each Connect.
void Socket::Close() {
    {
        std::lock_guard lock(state_->mutex);
        state_->abandoned = true;
        if (state_->fd >= 0) ::close(state_->fd);
        state_->fd = -1;
    }
    state_ = std::make_shared<State>();
}

bool Socket::AllQuiet() {
    static int askedInFrame = -1;
    static bool quiet = false;
    if (askedInFrame != Time::Frame()) {
        askedInFrame = Time::Frame();
        epoll_event news;
        // The timeout of 0 asks without waiting. A failed epoll_wait gives -1 and so counts as not
        // quiet.
        quiet = !oneIsUnwatched && ::epoll_wait(Watched(), &news, 1, 0) == 0;
    }
    return quiet;
}

Listener::~Listener() {
    if (fd_ >= 0) ::close(fd_);
}

// The port is left at 0, which lets the system choose one; getsockname then reads it back. After a
// failure the destructor still closes the descriptor.
bool Listener::Open() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* place = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    fd_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (fd_ < 0 || ::bind(fd_, place, size) != 0 || ::listen(fd_, SOMAXCONN) != 0 ||
        ::getsockname(fd_, place, &size) != 0)
        return false;
    Watch(fd_);
    port_ = ntohs(address.sin_port);
    return true;
}

bool Listener::IsAsked() const {
    pollfd asked{fd_, POLLIN, 0};
    return ::poll(&asked, 1, 0) == 1;
}

/// Whether this user owns the end of a connection that the caller has. The system lists all ends; where it
/// doesn't, everybody may come.
static bool IsOurs(const sockaddr_in& caller, int port) {
    std::ifstream ends("/proc/net/tcp");
    std::string line;
    if (!std::getline(ends, line)) return true;
    while (std::getline(ends, line)) {
        unsigned address = 0, from = 0, to = 0, user = 0;
        // Looks for the line whose local end is the caller and whose remote end is our port.
        // Addresses stand there as the raw number in s_addr, but ports in host order (8080 as
        // 1F90), hence ntohs.
        if (std::sscanf(line.c_str(), "%*u: %x:%x %*x:%x %*x %*x:%*x %*x:%*x %*x %u", &address, &from, &to,
                        &user) == 4 &&
            address == caller.sin_addr.s_addr && from == ntohs(caller.sin_port) &&
            to == static_cast<unsigned>(port))
            return user == ::geteuid();
    }
    return false;
}

// False means that nobody was waiting or the caller was turned away; `into` keeps its old
// connection in both cases.
bool Listener::Accept(Socket& into) {
    sockaddr_in caller{};
    socklen_t size = sizeof caller;
    const int fd = ::accept4(fd_, reinterpret_cast<sockaddr*>(&caller), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (fd < 0) return false;
    if (!IsOurs(caller, port_)) {
        ::close(fd);
        return false;
    }
    Watch(fd);
    into.Close();
    into.state_->fd = fd;
    into.SetOptions(true, 0, 0, 0, 0);
    return true;
}

}  // namespace engine
