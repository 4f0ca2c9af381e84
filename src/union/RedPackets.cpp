#include "union/RedPackets.h"

#include "engine/storage/Preferences.h"
#include "items/Deals.h"
#include "net/UnionManager.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/base/MDebug.h"

static std::string GrantedKey(const PackInfo& packet) { return "redPacket" + packet.time; }
/// There from a grab until its answer is read. Who finds it there was cut off from an answer: the share may
/// be the player's all the same.
static std::string UnheardKey(const PackInfo& packet) { return "redPacketUnheard" + packet.time; }

bool RedPackets::IsTaken(const PackInfo& packet) { return MPlayerPrefs::HasKey(GrantedKey(packet)); }

/// Whether the reply means that there is a share to be granted.
static bool IsNew(const PackInfo& packet, const GetRedPackJson& reply, bool wasUnheard) {
    return reply.status == 1 ? packet.remainNum > 0
                             : wasUnheard && reply.status == GetRedPackJson::kTakenBefore;
}

void RedPackets::Grab(const PackInfo& packet, Callback<const GetRedPackJson&, bool> then) {
    const bool wasUnheard = MPlayerPrefs::HasKey(UnheardKey(packet));
    MPlayerPrefs::SetInt(UnheardKey(packet), 1);
    Preferences::FlushAfterFrame();  // the game may be closed before the answer
    auto answered = [=](const std::string& txt) {
        MDebug::Log("红包信息：" + txt);
        const GetRedPackJson reply = GetRedPackJson::Parse(txt);
        if (reply.TellsOfPacket()) MPlayerPrefs::DeleteKey(UnheardKey(packet));
        const bool isNew = !IsTaken(packet) && IsNew(packet, reply, wasUnheard);
        if (isNew) {
            MPlayerPrefs::SetString(GrantedKey(packet), "time");
            Deals::Grant({{AllItems::Diamond, packet.diamond, 1}}, OUTPUTTYPE::NotSent);
        }
        then(reply, isNew);
    };
    UnionManager::ClickRedPack(MyGuild::MyUnionID(), packet.uid, packet.time, answered);
}
