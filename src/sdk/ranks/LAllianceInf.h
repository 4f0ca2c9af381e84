// The maker's guild web service. Every operation answers once with the service's JSON reply, "" when it could
// not be asked.
#pragma once
#include <string>

#include "shell/base/Prelude.h"

// Lets callers use the guild service without knowing how it is reached. Nothing is returned
// directly: results arrive only through Answer, possibly before the method returns, as
// LAllianceAndroid does when a call fails. Set up whatever the callback needs before asking.
class LAllianceInf {
public:
    using Answer = Callback<const std::string&>;
    // Virtual so that an implementation can be deleted through this interface.
    virtual ~LAllianceInf() = default;
    // The callback gets its text by reference; copy it if it is needed after the callback ends.
    virtual void createAlliance(const std::string& allianceName, const std::string& allianceIconName,
                                int allianceFightLimitMin, Answer callback) = 0;
    // Takes no limit or page, so the caller can't narrow the reply.
    virtual void getAllAlliance(Answer callback) = 0;
    // Asks by text, while queryAllianceById takes the number that the other operations use as
    // allianceId.
    virtual void queryAllianceByName(const std::string& allianceName, Answer callback) = 0;
    virtual void queryAllianceById(int allianceId, Answer callback) = 0;
    virtual void getAllianceUsers(int allianceId, Answer callback) = 0;
    virtual void intentJoinAlliance(int allianceId, int userLevel, int userFight, Answer callback) = 0;
    virtual void getIntentJoinAllianceDatas(int allianceId, Answer callback) = 0;
    virtual void accessJoinAlliance(int allianceId, const std::string& accesserUid, int accesserFight,
                                    Answer callback) = 0;
    virtual void refuseJoinAlliance(int allianceId, const std::string& refuseUid, Answer callback) = 0;
    virtual void leaveAlliance(int allianceId, const std::string& accesserUid, Answer callback) = 0;
    virtual void upgradeAlliance(int allianceId, int currentAllianceLevel, Answer callback) = 0;
    // Carries a number for the given type; modifyAllianceInfo is its counterpart for text.
    virtual void updateAllianceInfo(int allianceId, const std::string& updateType, int updateNum,
                                    Answer callback) = 0;
    virtual void modifyAllianceInfo(int allianceId, const std::string& modifyType,
                                    const std::string& modifyContent, Answer callback) = 0;
    virtual void uploadEnterGameStatus(int allianceId, Answer callback) = 0;
    virtual void uploadExitGameStaus(int allianceId, Answer callback) = 0;
    virtual void getAllianceDynamicInfo(int allianceId, Answer callback) = 0;
    // Both the new position and the user are given by the caller; type is a plain integer with no
    // range set here.
    virtual void changeAlliancePosition(int allianceId, int type, const std::string& targetUserId,
                                        Answer callback) = 0;
    virtual void intentAlliancePresident(int allianceId, Answer callback) = 0;
    virtual void getIntentAlliancePresidentInfo(int allianceId, Answer callback) = 0;
    // Takes no user id, so the caller can't choose whose guild is asked for.
    virtual void queryUserAllianceId(Answer callback) = 0;
    virtual void queryAllianceRedPackInfo(int allianceId, Answer callback) = 0;
    // The owner and the publish time together are passed along with the guild id; keep the time's
    // text exactly as it was received.
    virtual void uploadOpenAllianceRedPack(int allianceId, const std::string& redPackOwnerUID,
                                           const std::string& redPackPublishTime, Answer callback) = 0;
    virtual void queryRoleInfo(const std::string& roleId, Answer callback) = 0;
    virtual void getAllianceOnlineInfo(int allianceId, Answer callback) = 0;
    virtual void uploadLikeSomeoneEvent(const std::string& targetUserId, Answer callback) = 0;
    virtual void addAllianceSystemMessage(int allianceId, const std::string& message, Answer callback) = 0;
    virtual void getAllianceSystemMessages(int allianceId, Answer callback) = 0;
    virtual void queryChatServerId(Answer callback) = 0;
};
