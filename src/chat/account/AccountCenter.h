// A login to the maker's own account service, apart from the SDK's. The game doesn't use it: only LiteRequest
// would.
#pragma once
#include "data/base/SimpleMyJson.h"
#include "shell/base/Prelude.h"

namespace KXOrvelPlugin {

struct Account {
    std::string Username, Password, Server;

    Account(std::string username, std::string password, std::string server)
        : Username(std::move(username)), Password(std::move(password)), Server(std::move(server)) {}
    explicit Account(const SimpleMyJson::Node& json);
    SimpleMyJson::Node ToJson() const;
    std::string ToString() const { return ToJson()->ToString(); }
};

class AccountCenter : public Component {
public:
    enum Key {
        BI_ACTION_REG_SUCCESS = 8880,
        BI_ACTION_REG_FAIL,
        BI_ACTION_QUICKREG_SUCCESS,
        BI_ACTION_QUICKREG_FAIL,
        BI_ACTION_LOGIN_SUCCESS,
        BI_ACTION_LOGIN_FAIL
    };
    std::string TovoId, Token;  ///< of the last login; in memory only

    /// Throws while the account file is damaged, which is then left as it is.
    static Ref<AccountCenter> Instance();
    static std::string LocalAccountFile();
    uint32_t ServerInstanceId() const { return 4098; }

    // ---- stored accounts
    int Count() const { return accounts.Count(); }
    /// 0 is the newest.
    const Account& Item(int index) const { return accounts[Count() - 1 - index]; }
    void Add(const std::string& user, const std::string& pass, const std::string& ser);
    void Del(const std::string& user);
    void Init();
    static SimpleMyJson::Node Read();
    void Save() const;

    // ---- the service
    /// With the newest account; without one it registers first.
    void Login();
    void Login(const std::string& use, const std::string& pwd);
    void QuickReg();
    /// Gets every result, as {"code", "info", "data"}.
    void AccountCallback(const std::string& jsonstr);
    /// Connects the game's socket to the service's own server.
    void Loginn();

    /// "" when both will do, else what to tell.
    static std::string CheckLoginAccount(const std::string& usename, const std::string& password);
    /// 1: a name; 2: it starts with "_"; 0: anything else.
    static int IsAccountName(const std::string& account);
    static bool NumAndchar(const std::string& password);
    /// "" for a reply of success, else why not.
    static std::string IsNetworkSuccess(const std::string& data);

private:
    Routine Ask(std::string path, bool isLogin);
    void Report(Key code, const std::string& info, const std::string& data);

    inline static Ref<AccountCenter> instance;
    List<Account> accounts;  ///< oldest first, with their passwords readable
};

}  // namespace KXOrvelPlugin
