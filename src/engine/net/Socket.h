// A TCP client, and a listener on this machine's loopback.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Socket {
public:
    enum class Family { Any, V4, V6 };
    Socket();
    ~Socket();
    bool Connect(const std::string& host, int port, double seconds = 5, Family family = Family::Any);
    /// Connects on a worker; ask IsConnecting, then IsConnected and Error.
    void ConnectSoon(const std::string& host, int port, Family family = Family::Any);
    /// The first address of a name, and its family. Answers "" or why there is none.
    static std::string Resolve(const std::string& host, std::string& address, Family& family);
    /// Of a connection that stands. Times in milliseconds, sizes in bytes; 0 leaves one as it is.
    void SetOptions(bool noDelay, int receiveTime, int receiveSize, int sendTime, int sendSize);
    bool IsConnecting() const;
    bool IsConnected() const;  ///< false after the far end has closed
    std::string Error() const;
    int Waiting() const;                ///< bytes that can be read without waiting
    std::string Read(int most = 2048);  ///< what is there, without waiting
    /// All of it, or false: then a part may be gone. Where the far end doesn't read, it waits so many
    /// seconds.
    bool Write(std::string_view bytes, double patience = 5);
    void Close();
    /// No socket or listener of the program has bytes, a caller or its end to tell of. The system is asked
    /// once a frame, for all of them together: what comes later in a frame is seen in the next.
    static bool AllQuiet();

private:
    friend class Listener;
    struct State;
    std::shared_ptr<State> state_;
};

class Listener {
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    ~Listener();
    /// On 127.0.0.1 and a port that the system chooses.
    bool Open();
    int Port() const { return port_; }
    /// Somebody has connected and waits to be accepted.
    bool IsAsked() const;
    /// Never waits. Turns away whoever isn't this player: every user of the machine can reach the port.
    bool Accept(Socket& into);

private:
    int fd_ = -1, port_ = 0;
};

}  // namespace engine
