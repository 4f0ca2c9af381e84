// The only way to the guild service. Each operation sends one request; its callback gets the reply's text
// once,
// "" when the service could not be asked, and that may be before the operation returns.
#pragma once
#include "shell/base/SingleMono.h"

/// Both go to the service by name.
enum class UnionAssetType { money, crystal, contribution, fighting };
enum class UnionModifyType { need_approve, fighting, icon, name, notice, prefix, discount };

/// It keeps nothing, so UnionManager::F() and Instance()->F() are the same. Replies are read with
/// UnionReplies.h, or with URLbackInfo where none is named here.
class UnionManager : public SingleMono<UnionManager> {
public:
    using Answer = Callback<const std::string&>;

    static constexpr int STATE_CREAT_FAIL = 4001, STATE_CREAT_ALREADLY = 4002, STATE_CREAT_NAME_REPT = 4003,
                         STATE_CREAT_UNION_NON = 4004, STATE_JOIN_UNION_ALREADY = 4005,
                         STATE_EXIT_UNION_FAIL = 4006;
    static constexpr const char *GET_UNION_ALL = "all", *GET_UNION_NAME = "name", *GET_UNION_ID = "id";
    /// The kinds of ChangeUnionPost.
    static constexpr int kAppoint = 1, kTransfer = 0, kDismiss = -1;

    // ---- Finding, founding, joining
    /// UnionJsonAll for "all", else UnionJsonSingle. Another type, or an id that is no number, is never
    /// answered.
    static void GetUnionInfo(const std::string& type, const std::string& arg, Answer onSuccess);
    /// UnionJsonSingle
    static void CreatUnion(const std::string& UnionName, const std::string& icon, Answer onSuccess);
    /// For developers: past the phone, in the name of any player.
    static void CreatUnion(const std::string& UnionName, const std::string& icon, const std::string& uid,
                           Answer onSuccess);
    /// UnionIDinfo. It is asked for once more when the player has joined or left a guild meanwhile.
    static void GetUnionID(Answer onSuccess);
    /// An object in "data" means: admitted at once.
    static void ApplyJoinUnion(int UnionNameId, int fightPower, Answer onSuccess);

    // ---- Members
    /// UnionMembersJson
    static void GetUnionMembers(int UnionId, Answer onSuccess);
    /// UnionApplyInfoList
    static void GetUnionApplyInfo(int UnionId, Answer onSuccess);
    static void AgreeUnionApply(int UnionId, const std::string& joinId, int joinfight, Answer onSuccess);
    static void RefuseUnionApply(int UnionId, const std::string& joinId, Answer onSuccess);
    /// The player's own id leaves, another one is dismissed.
    static void ExitUnionInfo(int UnionId, const std::string& tagetId, Answer onSuccess);
    static void ChangeUnionPost(int Unionid, const std::string& targetID, int type, Answer onSuccess);
    /// Applies for the presidency.
    static void ApplyUnionPost(int Unionid, Answer onSuccess);
    /// UnionerApply
    static void GetApplyPerInfo(int UnionId, Answer onSuccess);

    // ---- The guild itself
    /// `level` is the present one.
    static void UpLevelUnion(int UnionId, int level, Answer onSuccess);
    static void UpdateUnionData(int UnionId, UnionAssetType assetType, int num, Answer onSuccess);
    static void ModifyUnionInfo(int UnionId, UnionModifyType type, const std::string& value,
                                Answer onSuccess);
    /// `index` counts from 1.
    static void ModifyUnionInfo(int UnionId, UnionModifyType type, int index, const std::string& value,
                                Answer onSuccess);
    /// UnionDynamicInfo
    static void GetDynamicInfo(int Unionid, Answer onSuccess);
    /// The player has entered, or left, the hall.
    static void EnterUnion(int UnionId, Answer onSuccess);
    static void ExitUnion(int UnionId, Answer onSuccess);
    /// UnionModelJson
    static void GetModelInfo(int unionId, Answer onSuccess);
    /// RedPackJson
    static void GetRedPack(int unionId, Answer onSuccess);
    /// GetRedPackJson
    static void ClickRedPack(int unionId, const std::string& targetId, const std::string& time,
                             Answer onSuccess);

    // ---- What the chat needs
    /// EventInfoJson
    static void GetSystemInfo(int unionId, Answer onSuccess);
    static void AddSystemInfo(int unionId, int type, const std::string& name1, const std::string& name2,
                              Answer onSuccess);
    /// The horn: `unionId` and `type` are not sent.
    static void AddWorldMsg(const std::string& unionId, int type, const std::string& nickname,
                            const std::string& msg, Answer onSuccess);
    /// ChatInfo
    static void GetChatInfo(const std::string& targetUID, Answer onSuccess);
    /// LikeInfo
    static void AddLike(const std::string& targetUID, Answer onSuccess);
    /// ServerIdJson; `uid` is not sent.
    static void GetServerID(const std::string& uid, Answer onSuccess);

private:
    static Routine GetUrlString(std::string url, Answer onSuccess);
};
