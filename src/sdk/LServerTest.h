// The editor's way to the maker's web API: a form posted straight to it. A scene may carry one; off the
// editor there is none.
#pragma once
#include "shell/base/Prelude.h"

using ServerForm = List<std::pair<std::string, std::string>>;
using ServerReply = Callback<const std::string&>;

/// What both SDKs' components share.
class ServerTestBase : public Component {
public:
    std::string version = "1";
    /// Nothing is sent without a callback. A failed request gives "".
    void getFromServer_(const std::string& url, const ServerForm& datas, ServerReply callback);
    Routine getFromServer(std::string url, ServerForm datas, ServerReply callback);

protected:
    virtual std::string Endpoint() const = 0;
    virtual ServerForm FixedFields() const = 0;
};

class LServerTest : public ServerTestBase {
public:
    static Ref<LServerTest> Instance();

private:
    void OnCreated() override;
    std::string Endpoint() const override;
    ServerForm FixedFields() const override;
    inline static Ref<LServerTest> _instance;
};

/// The overseas SDK's.
class ServerTest : public ServerTestBase {
public:
    static Ref<ServerTest> Instance();
    int appId = 0;
    std::string channelId = "9000000";
    std::string uid;

private:
    void OnCreated() override;
    std::string Endpoint() const override;
    ServerForm FixedFields() const override;
    inline static Ref<ServerTest> _instance;
};
