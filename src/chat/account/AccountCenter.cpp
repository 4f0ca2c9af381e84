/*
 * Keeps the player's accounts in a binary JSON file and signs in through the account service's web
 * requests. Login takes a stored account or asks for a quick registration; Ask fetches the reply,
 * Report wraps it with a code, and AccountCallback acts on that code. A registration leads on to
 * Login, and a login to the socket connection in Loginn. The list of accounts is the shared state:
 * Add and Del save it after a change, with passwords sealed in the file and opened in memory.
 */
#include "chat/account/AccountCenter.h"

#include "chat/NetworkManager.h"
#include "chat/SocketManager.h"
#include "chat/account/PasswordVault.h"
#include "data/base/JsonValue.h"
#include "data/base/SimpleMyJsonBinary.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

namespace KXOrvelPlugin {

using Node = SimpleMyJson::Node;

static std::string Folder() { return Files::DataFolder() + "/Account"; }
static PasswordVault Vault() { return PasswordVault(Folder() + "/key"); }

// A missing key reads as empty text, so an incomplete entry still loads.
static std::string TextOf(const Node& json, const char* key) {
    return json->HaveDictItem(key) ? json->GetDictItem(key)->AsString() : "";
}

static void TellSocket(SocketManager::Result result) {
    if (SocketManager::Instance) SocketManager::Instance->SetConnectResult(result);
}

Account::Account(const Node& json)
    : Account(TextOf(json, "user"), TextOf(json, "pwd"), TextOf(json, "server")) {}

Node Account::ToJson() const {
    Node json(new SimpleMyJson::JsonNodeObject);
    json->SetDictValue("user", Username);
    json->SetDictValue("pwd", Password);
    json->SetDictValue("server", Server);
    return json;
}

Ref<AccountCenter> AccountCenter::Instance() {
    if (instance) return instance;
    MDebug::Log("AccountCenter AccountCenter");
    // Stays off until Init has read the accounts. If Init throws, the object is destroyed and the
    // static instance remains empty, so the next call starts afresh.
    Ref<Object> object = Object::MakeOff("NetWorkCtrl");
    Ref<AccountCenter> center = object->Add<AccountCenter>();
    try {
        center->Init();
    } catch (...) {
        object->DestroyNow();
        throw;
    }
    if (!NetworkManager::Self)
        object->Add<NetworkManager>();  // a second one would handle every message again
    object->SetLasting();
    object->SetOn(true);
    return instance = center;
}

// ---- The file

std::string AccountCenter::LocalAccountFile() { return Folder() + "/Account.txt"; }

void AccountCenter::Init() {
    accounts.clear();
    // On the first run the list, cleared above, is saved empty, which gives Read a file to open.
    if (!Files::Exists(LocalAccountFile())) {
        Files::MakeFolder(Folder());
        Save();
    }
    Node file = Read();
    Node list = file && file->HaveDictItem("accounts") ? file->GetDictItem("accounts") : nullptr;
    // A file without an array of accounts leaves the list empty.
    if (!list || list->type() != SimpleMyJson::jsontype::Array) return;
    for (const Node& json : list->AsList()) {
        Account& account = accounts.emplace_back(json);
        // The entry holds the sealed text at first; it is replaced in place by the opened one.
        account.Password = Vault().Open(account.Password);
    }
}

Node AccountCenter::Read() {
    std::string bytes;
    // A file that can't be read throws, while bytes that hold no JSON object give null, which Init
    // takes as no accounts.
    if (!Files::Read(LocalAccountFile(), bytes)) throw JsonError("can't read " + LocalAccountFile());
    std::string_view stream = bytes;
    Node tree = SimpleMyJsonBinary::Read(stream);
    return tree && tree->type() == SimpleMyJson::jsontype::Object ? tree : nullptr;
}

void AccountCenter::Save() const {
    Guard("saving the accounts", [&] {
        Node list(new SimpleMyJson::JsonNodeArray), file(new SimpleMyJson::JsonNodeObject);
        // Seals copies, so the passwords in memory stay usable for Login.
        for (const Account& a : accounts)
            list->AddArrayValue(Account(a.Username, Vault().Seal(a.Password), a.Server).ToJson());
        file->SetDictValue("accounts", list);
        std::string bytes;
        SimpleMyJsonBinary::Write(bytes, file);
        Files::Write(LocalAccountFile(), bytes);
    });
}

void AccountCenter::Add(const std::string& user, const std::string& pass, const std::string& ser) {
    if (user.empty() || pass.empty()) return;
    Account account(user, pass, ser);  // the texts may be those of the entry that goes
    // Removing the old entry first keeps each name once in the list, and the new entry goes to the
    // end.
    std::erase_if(accounts, [&](const Account& a) { return a.Username == account.Username; });
    accounts.push_back(std::move(account));
    Save();
}

void AccountCenter::Del(const std::string& user) {
    // The name is captured by value, because the argument may belong to an entry that erase_if
    // moves or removes. Nothing is written when no entry matches.
    if (std::erase_if(accounts, [user](const Account& a) { return a.Username == user; })) Save();
}

// ---- Rules of names

static bool IsLetterOrDigit(char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Has three answers: "_ab" gives 2, "ab_1" gives 1, "a-b" and an empty name give 0. Compare with
// 1, as a plain truth test would accept the leading underscore.
int AccountCenter::IsAccountName(const std::string& account) {
    if (account.starts_with('_')) return 2;
    return !account.empty() &&
           std::all_of(account.begin(), account.end(), [](char c) { return c == '_' || IsLetterOrDigit(c); });
}

// An empty password passes, so CheckLoginAccount tests for that first.
bool AccountCenter::NumAndchar(const std::string& password) {
    return std::all_of(password.begin(), password.end(), IsLetterOrDigit);
}

std::string AccountCenter::CheckLoginAccount(const std::string& usename, const std::string& password) {
    if (usename.empty() || password.empty()) return "账户密码不能为空!";
    if (IsAccountName(usename) != 1) return "账户无效!";
    return NumAndchar(password) ? "" : "密码无效!";
}

// ---- The service

void AccountCenter::Login() {
    if (accounts.empty()) return QuickReg();
    // Copied, because the login goes on to Add, which removes this entry and appends it again.
    const Account newest = Item(0);
    Login(newest.Username, newest.Password);
}

void AccountCenter::Login(const std::string& use, const std::string& pwd) {
    if (std::string wrong = CheckLoginAccount(use, pwd); !wrong.empty())
        return Report(BI_ACTION_LOGIN_FAIL, wrong, "");
    // The check above lets through only letters, digits and underscores, so nothing needs URL
    // escaping.
    const std::string path = "login?uname=" + use + "&password=" + pwd;
    // Stored before the service answers, so the account stays in the list whatever the answer is.
    Add(use, pwd, std::to_string(ServerInstanceId()));
    StartRoutine(Ask(path, true));
}

void AccountCenter::QuickReg() { StartRoutine(Ask("quickReg", false)); }

// Returns the reason of a failure, and empty text for success. Status 1 or more gives "", status 0
// with a message gives that message, and without one "refused", so a refusal can't look like
// success. A reply that is no JSON object throws.
std::string AccountCenter::IsNetworkSuccess(const std::string& data) {
    const JsonValue reply = JsonValue::Parse(data);
    if (!reply.IsObject()) throw JsonError("the account service's reply is no JSON object");
    if (reply["status"].Int() >= 1) return "";
    return reply["msg"].Text().empty() ? "refused" : reply["msg"].Text();
}

// The path is taken by value because the routine still needs it after the wait, when the caller's
// string may be gone.
Routine AccountCenter::Ask(std::string path, bool isLogin) {
    const std::string ACCOUNT_SERVER_ADDR = Settings::Text("account.server");
    const std::string address = ACCOUNT_SERVER_ADDR + path;
    auto request = WebRequest::Get(address);
    co_await Until([&] { return request->IsDone(); });
    const bool reached = request->Error().empty();
    // A transport error may quote the address, and with it the password.
    const std::string wrong =
        reached ? IsNetworkSuccess(request->Bytes()) : Replace(request->Error(), path, "...");
    // A login that fails in either way ends the socket's attempt; a quick registration does so
    // only when the service wasn't reached, not when it refused.
    if (!wrong.empty() && (isLogin || !reached))
        TellSocket(isLogin ? SocketManager::CON_FAIL_WEB_LOGIN : SocketManager::CON_FAIL_QUICK_REG);
    const Key success = isLogin ? BI_ACTION_LOGIN_SUCCESS : BI_ACTION_QUICKREG_SUCCESS;
    const Key failure = isLogin ? BI_ACTION_LOGIN_FAIL : BI_ACTION_QUICKREG_FAIL;
    Report(wrong.empty() ? success : failure, wrong.empty() ? "ok" : wrong, reached ? request->Bytes() : "");
}

void AccountCenter::Report(Key code, const std::string& info, const std::string& data) {
    AccountCallback(
        JsonValue::Object().Set("code", int{code}).Set("info", info).Set("data", data).ToString());
}

void AccountCenter::AccountCallback(const std::string& jsonstr) {
    // The service's reply travels as text inside the outer JSON, so it has to be parsed a second
    // time.
    const JsonValue result = JsonValue::Parse(jsonstr),
                    content = JsonValue::Parse(result["data"].Text())["content"];
    switch (result["code"].Int()) {
        case BI_ACTION_REG_FAIL:
        case BI_ACTION_QUICKREG_FAIL:
        case BI_ACTION_LOGIN_FAIL:
            return Log::Error(result["info"].Text());
        case BI_ACTION_REG_SUCCESS:
        case BI_ACTION_QUICKREG_SUCCESS:
            // The new account's name and password go straight into a login, which also stores
            // them.
            return Login(content["uname"].Text(), content["password"].Text());
        case BI_ACTION_LOGIN_SUCCESS:
            TovoId = content["uid"].Text();
            Token = content["token"].Text();
            return Loginn();
        default:
            return;
    }
}

void AccountCenter::Loginn() {
    Ref<KXNet::SocketConnector> connector = NetworkManager::Connector;
    connector->BindSocket(KXNet::NetSocket::ForAddress(Settings::Text("account.socketServer")));
    // Earlier callbacks would otherwise hear of this connection too.
    connector->UnRegisterAllConnectCallback();
    connector->RegisterConnectCallback([](KXNet::SocketConnector& ended) {
        if (ended.IsConnected()) return MDebug::Log("Connection successfully");
        // While SocketManager has no attempt under way, this just closes the connector.
        TellSocket(SocketManager::CON_FAIL_GATE);
        MDebug::Log("Connection failed");
    });
    connector->Connect({});
}

}  // namespace KXOrvelPlugin
