// Fills the PVP service with made-up opponents and leaderboard entries.
#pragma once
#include "data/base/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "shell/base/SingleMono.h"

class PVPVirtualDataSend : public SingleMono<PVPVirtualDataSend> {
public:
    /// The setting sdk.testUsers.
    static List<std::string> testuids();

    /// The archive of a row of the table VirtualData, with its snapshot under the key `type`.
    static JsonValue SetPlayerData(int index, const std::string& type);
    /// Rows 10 to 59, one after another. Throws at the first that can't be made.
    static void SendPlayerData();
    /// A strongest hero, drawn by chance, for each test account.
    static void SendHightRoleNPC();
    /// Holds the game until the reply is there.
    static void getFromServer(const std::string& url, const std::string& uid, const WebRequest::Form& datas);
    static void SendPlayerDataBack(bool boo, const std::string& str);
};

/// What an inspector calls a field.
struct CNName {
    const char* cnName;
    bool showSaveLoadBtn = false, enable = true;
};

class VritualRankInfo : public Component {
public:
    static constexpr CNName kSendDataName{"发送假数据"}, kGetDataName{"接收假数据"};
    bool sendData = false, getData = false;

    void SendVritualData();
    void GetVritualData();
    static void DebugString(const std::string& str) { Log::Error(str); }
};
