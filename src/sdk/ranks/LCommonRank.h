// Scored leaderboards and a PVP ladder of the SDK's rank service, in the domestic and the overseas SDK. The
// game's own boards go through LTolvane.
#pragma once
#include "engine/platform/Bridge.h"
#include "sdk/AnswerSlot.h"
#include "sdk/LServerTest.h"
#include "sdk/ranks/CommonRankData.h"
#include "shell/base/Prelude.h"

/// What the rank components share: a class on the phone, or the editor's test server. Each kind of request
/// keeps the newest caller's callback only.
class RankService : public Component {
public:
    using Answer = Callback<const std::string&>;

protected:
    explicit RankService(bool overseas) : overseas_(overseas) {}
    void OnCreated() override;
    Ref<ServerTestBase> TestServer() const;
    /// The phone's answer comes to `answerMethod` by name. Without phone and test server `answer` gets "" at
    /// once.
    void Ask(const std::string& method, PhoneArguments arguments, const char* answerMethod,
             const std::string& path, const ServerForm& form, const Answer& answer);
    std::shared_ptr<PhoneClass> mJavaClass;

private:
    bool overseas_;
};

class RankBoards : public RankService {
public:
    using SetCallback = Callback<float, float, const std::string&>;
    using GetCallback = Callback<const CommonRankData&>;

    void SetRanks(const std::string& rank_type, float score, float score_ext,
                  const std::string& blackExtRulesJson, SetCallback callback);
    void SetRanks(const std::string& rank_type, float score, const std::string& blackExtRulesJson,
                  SetCallback callback);
    void GetRanks(const std::string& rank_type, int limit, const std::string& blackExtRulesJson,
                  GetCallback callback);

    // Called by the phone.
    void OnSetRanksCallback(std::string data);
    void OnGetRanksCallback(std::string data);

protected:
    using RankService::RankService;

private:
    AnswerSlot<float, float, const std::string&> mSetRanksCallback;
    AnswerSlot<const CommonRankData&> mGetRanksCallback;
};

class PVPRanks : public RankService {
public:
    void SetPvpArchive(const std::string& jsonData, Answer callback);
    void GetPvpArchive(const std::string& rank_type, Answer callback);
    void GetPvpRank(const std::string& rank_type, int startRank, int endRank, bool getOldRank,
                    Answer callback);
    void SetPvpRank(const std::string& rank_type, float scoreChange, Answer callback);
    void GetPvpRival(const std::string& rank_type, const std::string& fuid, Answer callback);
    /// `param` may be none. The reply's "actionCode" tells whose answer it is.
    void getCommonPVPData(const std::string& action, const std::map<std::string, std::string>* param,
                          Answer callback);

    // Called by the phone.
    void OnSetPvpArchiveCallback(std::string data) { mSetPvpArchiveCallback.Answer(data); }
    void OnGetPvpArchiveCallback(std::string data) { mGetPvpArchiveCallback.Answer(data); }
    void OnGetPvpRankCallback(std::string data) { mGetPvpRankCallback.Answer(data); }
    void OnSetPvpRankCallback(std::string data) { mSetPvpRankCallback.Answer(data); }
    void OnGetPvpRivalCallback(std::string data) { mGetPvpRivalCallback.Answer(data); }
    void OnGetPvpNearUsersCallback(std::string data) { mGetPvpNearUsersCallback.Answer(data); }
    void OnGetCommonPVPDataCallback(std::string data);

protected:
    using RankService::RankService;
    void AskNearUsers(const std::string& rank_type, float score, Answer callback);

private:
    using Slot = AnswerSlot<const std::string&>;
    void AskText(Slot& slot, Answer callback, const std::string& method, PhoneArguments arguments,
                 const char* answerMethod, const std::string& path, const ServerForm& form);
    Slot mSetPvpArchiveCallback, mGetPvpArchiveCallback, mGetPvpRankCallback, mSetPvpRankCallback,
        mGetPvpRivalCallback, mGetPvpNearUsersCallback;
    std::map<std::string, Answer> getCommonPVPDataCallbacks;
};

class LCommonRank : public RankBoards {
public:
    LCommonRank() : RankBoards(false) {}
    static Ref<LCommonRank> Instance();
};
class LCommonPVPRank : public PVPRanks {
public:
    LCommonPVPRank() : PVPRanks(false) {}
    static Ref<LCommonPVPRank> Instance();
    void getPvpNearUsers(const std::string& rank_type, float score, Answer callback) {
        AskNearUsers(rank_type, score, std::move(callback));
    }
};

// The overseas SDK's.
class CommonRank : public RankBoards {
public:
    CommonRank() : RankBoards(true) {}
    static Ref<CommonRank> Instance();
};
class CommonPVPRank : public PVPRanks {
public:
    CommonPVPRank() : PVPRanks(true) {}
    static Ref<CommonPVPRank> Instance();
    void GetPvpUserList(const std::string& rank_type, float score, Answer callback) {
        AskNearUsers(rank_type, score, std::move(callback));
    }
};
