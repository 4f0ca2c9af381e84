// A TCP client.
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
    bool IsConnecting() const;
    bool IsConnected() const;  ///< false after the far end has closed
    std::string Error() const;
    int Waiting() const;                 ///< bytes that can be read without waiting
    std::string Read(int most = 2048);   ///< what is there, without waiting
    bool Write(std::string_view bytes);  ///< all of it, or false
    void Close();

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace engine
