// Web requests and sockets, against a small server on this machine.
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/net/Socket.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"

using namespace engine;

/// Serves each connection on a thread of its own.
class Server {
public:
    // The port is left at zero, so the system picks a free one and getsockname tells which.
    // Listening starts before the constructor returns, so a client may connect at once, even if
    // the thread has not yet reached accept.
    explicit Server(std::function<void(int)> serve) : serve_(std::move(serve)) {
        listener_ = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 64) != 0 ||
            getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("no port to listen on");
        port = ntohs(address.sin_port);
        thread_ = std::thread([this] {
            // Runs until accept fails, which the destructor brings about by shutting the listener
            // down.
            for (int fd; (fd = accept(listener_, nullptr, nullptr)) >= 0;) {
                std::lock_guard lock(mutex_);
                clients_.emplace_back([this, fd] {
                    serve_(fd);
                    // The connection is closed here for every handler, so a handler ends it by
                    // returning and must not close it itself.
                    close(fd);
                });
            }
        });
    }
    // The order matters. Shutting down wakes the thread out of accept; once it is joined, no
    // client can be added and the list can be walked without the lock. Joining the clients waits
    // for every handler, so handlers must be able to end by then. The listener is closed last,
    // when no thread uses its number any more.
    ~Server() {
        shutdown(listener_, SHUT_RDWR);
        thread_.join();
        for (auto& c : clients_) c.join();
        close(listener_);
    }
    std::string Address(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }
    int port = 0;

private:
    std::function<void(int)> serve_;
    int listener_;
    std::mutex mutex_;
    std::vector<std::thread> clients_;
    std::thread thread_;
};

class Web : public testing::Test {
protected:
    // Tells the handlers of "/silent" to give up. Atomic, since the test sets it while server
    // threads read it.
    std::atomic<bool> over = false;
    // Guards the requests, which several server threads may add to at the same time.
    std::mutex mutex;
    std::vector<std::string> requests;  ///< first line and body
    std::unique_ptr<Server> server;

    void SetUp() override {
        // Keeps a proxy set in the environment from getting between the test and the server on
        // this machine.
        setenv("no_proxy", "*", 1);
        server = std::make_unique<Server>([this](int fd) { Serve(fd); });
    }
    // The flag has to be set first: the server's destructor joins its handlers, and one that is
    // still silent would otherwise keep it waiting.
    void TearDown() override {
        over = true;
        server.reset();
    }
    // Reads one request, notes it and answers by its path. A request may arrive in several pieces,
    // so it reads on until the blank line after the headers and then until the body is complete.
    void Serve(int fd) {
        std::string got;
        char block[4096];
        size_t head;
        while ((head = got.find("\r\n\r\n")) == got.npos) {
            ssize_t n = recv(fd, block, sizeof block, 0);
            if (n <= 0) return;
            got.append(block, static_cast<size_t>(n));
        }
        size_t length = 0;
        // Without this header the length stays 0 and no body is awaited. The number starts 16
        // characters on, and stoul stops at the line end.
        if (size_t at = got.find("Content-Length: "); at != got.npos)
            length = std::stoul(got.substr(at + 16));
        while (got.size() < head + 4 + length) {
            ssize_t n = recv(fd, block, sizeof block, 0);
            if (n <= 0) return;
            got.append(block, static_cast<size_t>(n));
        }
        // "GET /text HTTP/1.1" becomes the line "GET /text" and the path "/text".
        std::string line = got.substr(0, got.find(" HTTP/")), path = line.substr(line.find(' ') + 1);
        {
            std::lock_guard lock(mutex);
            // Noted before the answer is sent, so a test that has its answer finds the request in
            // the list.
            requests.push_back(line + "|" + got.substr(head + 4));
        }
        std::string status = "200 OK", more, body = "hello " + path;
        if (path == "/missing") status = "404 Not Found", body = "nothing here";
        if (path == "/steal") status = "302 Found", more = "Location: file:///etc/passwd\r\n", body = "";
        if (path == "/moved") status = "302 Found", more = "Location: /text\r\n", body = "";
        // Without waiting, recv gives -1 while nothing has come and 0 once the client has closed.
        // The loop therefore ends with the test or with the client, and no answer is sent.
        if (path == "/silent") {
            while (!over && recv(fd, block, 1, MSG_DONTWAIT) != 0) usleep(2000);
            return;
        }
        std::string answer = "HTTP/1.1 " + status + "\r\n" + more +
                             "Connection: close\r\nContent-Length: " + std::to_string(body.size()) +
                             "\r\n\r\n" + body;
        // Without MSG_NOSIGNAL, a client that has already gone could end the whole test process
        // with SIGPIPE.
        send(fd, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
};

TEST_F(Web, AsksAndAnswersWhileFramesGoOn) {
    auto request = WebRequest::Get(server->Address("/头像 1.png?a=b&c=%20d"));
    for (int i = 0; i < 2000 && !request->IsDone(); i++) {
        World::Frame(0.01f);
        usleep(1000);
    }
    ASSERT_TRUE(request->IsDone());
    EXPECT_EQ(request->Error(), "");
    EXPECT_EQ(request->Status(), 200);
    // Letters beyond ASCII and the blank are escaped, but the %20 that was already there stays and
    // does not become %2520.
    EXPECT_EQ(request->Bytes(), "hello /%E5%A4%B4%E5%83%8F%201.png?a=b&c=%20d");

    auto post = WebRequest::Post(server->Address("/form"),
                                 {{"b", "1"}, {"a", "x=y&z +/%"}, {"b", "2\n"}, {"名", ""}});
    post->WaitHere();
    EXPECT_EQ(post->Error(), "");
    // Fields keep their order, even two of the same name. A blank becomes %20 and a real plus %2B,
    // so the two cannot be confused, and an empty value still has its equals sign.
    EXPECT_EQ(requests.back(), "POST /form|b=1&a=x%3Dy%26z%20%2B%2F%25&b=2%0A&%E5%90%8D=");
}

TEST_F(Web, FailuresAreErrorsAndNeverSilence) {
    auto missing = WebRequest::Get(server->Address("/missing"));
    missing->WaitHere();
    // A status of 404 counts as an error, yet the body that came with it can still be read.
    EXPECT_NE(missing->Error(), "");
    EXPECT_EQ(missing->Status(), 404);
    EXPECT_EQ(missing->Bytes(), "nothing here");

    auto moved = WebRequest::Get(server->Address("/moved"));
    moved->WaitHere();
    EXPECT_EQ(moved->Bytes(), "hello /text");
    auto steal = WebRequest::Get(server->Address("/steal"));
    steal->WaitHere();
    EXPECT_NE(steal->Error(), "") << "a server must not lead to a file of this machine";
    EXPECT_EQ(steal->Bytes(), "");

    auto silent = WebRequest::Get(server->Address("/silent"));
    EXPECT_FALSE(silent->IsDone());
    // When the waiting time runs out, the request is over and has failed; it does not go on in the
    // background.
    silent->WaitHere(0.05);
    EXPECT_TRUE(silent->IsDone());
    EXPECT_NE(silent->Error(), "");
    auto cancelled = WebRequest::Get(server->Address("/silent"));
    cancelled->Cancel();
    cancelled->WaitHere(5);
    EXPECT_EQ(cancelled->Error(), "Cancelled");

    // The port is kept because the server goes away: the first address below then leads to a port
    // where it no longer listens.
    int port = server->port;
    over = true;
    server.reset();
    for (std::string address :
         {"http://127.0.0.1:" + std::to_string(port) + "/", std::string("nonsense://a"), std::string("")}) {
        auto request = WebRequest::Get(address);
        request->WaitHere(10);
        EXPECT_NE(request->Error(), "") << address;
    }
}

TEST_F(Web, ManyAtOnceAndNobodyWaiting) {
    std::vector<std::shared_ptr<WebRequest>> all;
    for (int i = 0; i < 40; i++) all.push_back(WebRequest::Get(server->Address("/" + std::to_string(i))));
    // The returned pointer is dropped at once, so the request has to stay alive by itself until it
    // is sent.
    WebRequest::Post(server->Address("/report"),
                     {{"a", "b"}});  // goes out though its answer interests nobody
    for (int i = 0; i < 40; i++) {
        all[static_cast<size_t>(i)]->WaitHere();
        EXPECT_EQ(all[static_cast<size_t>(i)]->Bytes(), "hello /" + std::to_string(i));
    }
    // There is no request object left to wait for, so the server's list is polled, under the lock
    // as handlers may still be adding to it. The count must be one: sent, and not sent twice.
    auto reported = [&] {
        std::lock_guard lock(mutex);
        return std::count(requests.begin(), requests.end(), "POST /report|a=b") == 1;
    };
    for (int i = 0; i < 2000 && !reported(); i++) usleep(1000);
    EXPECT_TRUE(reported());
}

TEST(WebRequest, LocalFilesAreThereAtOnce) {
    // The length is given because the bytes contain a zero, at which a plain C string would end.
    std::string folder = Files::DataFolder(), bytes("a\0\xff", 3);
    Files::MakeFolder(folder + "/package/sub");
    Files::SetPackageFolder(folder + "/package");
    Files::Write(folder + "/package/HeroData.bin", bytes);
    Files::Write(folder + "/package/sub/a b.txt", "inner");
    Files::Write(folder + "/secret", "secret");
    struct {
        std::string address, bytes;
    } cases[] = {
        {"jar:file:///data/app/base.apk!/assets/HeroData.bin", bytes},
        {"jar:file://" + folder + "!/assets/sub/a b.txt", "inner"},
        {"jar:file://x!/assets/../secret", ""},
        {"jar:file://x!/assets/none.bin", ""},
        {"jar:file://x", ""},
        {"file://" + folder + "/secret", "secret"},
        {"file://" + folder + "/package/sub/a%20b.txt", "inner"},
        {"file://" + folder + "/package", ""},
    };
    for (auto& c : cases) {
        auto request = WebRequest::Get(c.address);
        // Done straight after Get, with no frame run and no waiting.
        ASSERT_TRUE(request->IsDone()) << c.address;
        EXPECT_EQ(request->Bytes(), c.bytes) << c.address;
        EXPECT_EQ(request->Error().empty(), !c.bytes.empty()) << c.address;
    }
}

TEST(WebRequest, ATestAnswersForTheNetwork) {
    std::string asked;
    // The function stands in for the network: it fills in either the bytes or the error and
    // returns true. The results are there without a call to WaitHere.
    WebRequest::SetAnswerer([&](const std::string& address, const WebRequest::Form& form, std::string& bytes,
                                std::string& error) {
        asked = address + " " + (form.empty() ? "" : form[0].second);
        if (address == "http://a/bad")
            error = "offline";
        else
            bytes = "{}";
        return true;
    });
    EXPECT_EQ(WebRequest::Post("http://a/b", {{"k", "v"}})->Bytes(), "{}");
    EXPECT_EQ(asked, "http://a/b v");
    EXPECT_EQ(WebRequest::Get("http://a/bad")->Error(), "offline");
}

// ---- Sockets

static bool Soon(const std::function<bool()>& happened) {
    // Asks about once a millisecond, up to 3000 times, and then once more for the result, so the
    // question must be one that can be repeated without changing anything.
    for (int i = 0; i < 3000 && !happened(); i++) usleep(1000);
    return happened();
}

TEST(Socket, TalksAndNoticesTheEnd) {
    Server echo([](int fd) {
        char block[1000];
        for (ssize_t n; (n = recv(fd, block, sizeof block, 0)) > 0;) {
            send(fd, block, static_cast<size_t>(n), MSG_NOSIGNAL);
            // Returning makes the server close the connection, so a '!' at the end of a block lets
            // the test choose when the far end goes away.
            if (block[n - 1] == '!') return;
        }
    });
    engine::Socket socket;
    EXPECT_FALSE(socket.IsConnected());
    EXPECT_FALSE(socket.Write("x"));
    ASSERT_TRUE(socket.Connect("127.0.0.1", echo.port, 5, engine::Socket::Family::V4)) << socket.Error();
    EXPECT_EQ(socket.Waiting(), 0);
    EXPECT_EQ(socket.Read(), "") << "nothing there: no waiting";
    std::string much(5000, 'm');
    EXPECT_TRUE(socket.Write(much));
    // The echo may come back in pieces, so all of it is awaited before the size of a single read
    // is checked.
    ASSERT_TRUE(Soon([&] { return socket.Waiting() == 5000; }));
    std::string back = socket.Read();
    // One read gives at most 2048 bytes, so 5000 come as 2048, 2048 and 904.
    EXPECT_EQ(back.size(), 2048u);
    while (socket.Waiting() > 0) back += socket.Read();
    EXPECT_EQ(back, much);
    EXPECT_TRUE(socket.IsConnected());

    socket.Write("bye!");
    ASSERT_TRUE(Soon([&] { return socket.Waiting() == 4; }));
    EXPECT_EQ(socket.Read(), "bye!") << "asking for the connection takes no byte away";
    EXPECT_TRUE(Soon([&] { return !socket.IsConnected(); })) << "the far end has closed";
}

TEST(Socket, OnlyThisPlayerIsAccepted) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can call as another user";
    engine::Listener listener;
    ASSERT_TRUE(listener.Open());
    for (uid_t user : {0u, 12345u}) {
        engine::Socket caller, accepted;
        // The connection is made under the other user's id, so its socket belongs to that user.
        ASSERT_EQ(seteuid(user), 0);
        const bool connected = caller.Connect("127.0.0.1", listener.Port());
        // Root is taken back before the next check can leave the test; otherwise the tests after
        // it would run as the other user.
        ASSERT_EQ(seteuid(0), 0);
        ASSERT_TRUE(connected && Soon([&] { return listener.IsAsked(); }));
        EXPECT_EQ(listener.Accept(accepted), user == 0) << user;
    }
}

TEST(Socket, ALateAnswerReachesNobody) {
    Server quiet([](int fd) {
        char byte;
        while (recv(fd, &byte, 1, 0) > 0) {
        }
    });
    // Declared after the server and so destroyed before it: the server's destructor joins a
    // handler that reads until this end is closed.
    engine::Socket socket;
    socket.ConnectSoon("127.0.0.1", quiet.port);
    ASSERT_TRUE(Soon([&] { return !socket.IsConnecting(); }));
    EXPECT_TRUE(socket.IsConnected());

    // The first attempt fails while the second one is under way or done.
    for (int i = 0; i < 20; i++) {
        // Nothing is expected to listen on port 1, so this attempt fails. The next call replaces
        // it, and its failure, whenever it comes, must change neither the connection nor the error
        // text. Twenty rounds give the two threads of events a chance to meet in different orders.
        socket.ConnectSoon("127.0.0.1", 1);
        socket.ConnectSoon("127.0.0.1", quiet.port);
        ASSERT_TRUE(Soon([&] { return !socket.IsConnecting(); }));
        EXPECT_TRUE(socket.IsConnected());
        EXPECT_EQ(socket.Error(), "");
    }
    socket.ConnectSoon("127.0.0.1", 1);
    ASSERT_TRUE(Soon([&] { return !socket.IsConnecting(); }));
    EXPECT_FALSE(socket.IsConnected());
    EXPECT_NE(socket.Error(), "");
    // Names ending in ".invalid" are reserved and never resolve, so this fails at looking up the
    // host and not at connecting.
    EXPECT_FALSE(socket.Connect("no.such.host.invalid", 80, 2));
    EXPECT_NE(socket.Error(), "");
    socket.Close();
    EXPECT_FALSE(socket.IsConnected());
}
