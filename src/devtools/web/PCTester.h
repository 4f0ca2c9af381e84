// Sends the maker's server operations straight to the web API (the setting sdk.webApi). Nothing in play calls
// it.
#pragma once
#include "engine/net/WebRequest.h"
#include "shell/base/Prelude.h"

class PCTester : public Component {
public:
    using Form = WebRequest::Form;
    using Reply = Callback<const std::string&>;
    using ArchiveReply = Callback<bool, const std::string&>;

    /// The one that was made last.
    inline static Ref<PCTester> Instance;
    /// Those that a layout leaves empty come from the settings.
    std::string channelId, appId, uid;

    /// None while there is no address.
    static std::shared_ptr<WebRequest> Post(const std::string& url, const std::string& channel,
                                            const std::string& app, const std::string& guid,
                                            const Form& datas);
    Routine getFromServer(std::string url, Form datas, Reply callback);
    Routine getFromServerByuid(std::string url, Form datas, Reply callback, std::string uids);

    // Each operation keeps one callback: all its replies go to the newest.
    void GameArchive(const std::string& data, ArchiveReply callback);
    void VirtulGameArchive(const std::string& data, ArchiveReply callback, const std::string& forUid);
    void getGameArchive(int archive_type, Reply callback);
    void getPvpUserList(Reply callback);
    void getPvpUserData(const std::string& fuid, Reply callback);
    void addPvpScore(bool is_win, int rival_score, int max_count, int my_score, Reply callback);
    void getPvpRank(int limit, Reply callback);
    /// Retired: it never calls back.
    void save3V3Archive(const std::string& data, Reply callback);
    void get3V3RandomByRange(Reply callback);
    void save3V3Score(bool is_win, int max_count, Reply callback);
    void get3V3Top10(Reply callback);
    void get3V3Rank(int limit, Reply callback);
    void setAllRanks(const std::string& type, const std::string& value, Reply callback);
    void getAllRanks(const std::string& type, Reply callback);
    void GetGameParam(const std::string& json);

private:
    void OnCreated() override;
    void Ask(const std::string& operation, Form datas, Reply callback);
    Routine Send(std::string url, Form datas, Reply callback, std::string guid);
    void OnGameArchiveResult(const std::string& reply);

    ArchiveReply OnGameArchiveCB;
    std::map<std::string, Reply> slots_;  ///< by operation
};
