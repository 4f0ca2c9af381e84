// Feeds damaged input to the readers of outside data until the time is over:  fuzz_readers SECONDS [READER]
// Reads the game's tables from the folder "package" beside its own folder, and the heroes' models from
// "content" in the working folder.
// Meant for the build with sanitizers. A reader may refuse input by throwing; anything else is a fault, and
// the input that caused it then stands in fuzz-READER.bin.
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>

#include "chat/ChatInfo.h"
#include "chat/ChatManager.h"
#include "chat/ChatMsg.h"
#include "chat/MailSystem.h"
#include "data/DataManager.h"
#include "data/base/EncryptionTool.h"
#include "data/base/LoadDatas.h"
#include "data/base/ObjectStream.h"
#include "data/base/SimpleMyJson.h"
#include "data/base/SimpleMyJsonBinary.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "heroes/rows/HeroData.h"
#include "items/rows/ItemData.h"
#include "net/NetworkManager.h"
#include "net/protocol/NetProtocols.h"
#include "net/replies/ListReplies.h"
#include "net/socket/Message.h"
#include "pvp/PVPDataManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "union/UnionHall.h"
#include "union/rows/GroupShop.h"

namespace {

using namespace KXOrvelPlugin;

// Damages known good samples at random and hands them to the parsers, one reader after another,
// each for the given time. main() picks an input from the reader's pool, lets Damage() change it,
// writes it to disk and calls the reader. A normal return counts as accepted and an exception as
// refused. The readers work on stores shared by the whole process, such as the preferences, the
// package folder and the mail list, so they clear or overwrite these before reading. The real
// tables have to be loaded before the package folder is switched to a temporary one, because
// ReadTables() writes there.
struct Reader {
    const char* name;
    // Well-formed samples that start the pool. A reader that takes several formats needs one of
    // each, since random damage hardly turns one format into another.
    std::vector<std::string> seeds;
    // Returns when the input was taken and throws a std::exception when it was refused. As a plain
    // function pointer it accepts lambdas only if they capture nothing.
    void (*read)(const std::string& input);
};

void Write(const std::string& file, const std::string& bytes) {
    // The temporary stream closes at the end of the statement, so the bytes have left the
    // program's buffer before a reader can crash on them. Binary mode keeps line ends as they are.
    std::ofstream(file, std::ios::binary) << bytes;
}

// Stores the same bytes as both tables, which works because kTable holds an Item and a Hero under
// one root. It overwrites files in the current package folder, so that must be the temporary one
// by now.
void ReadTables(const std::string& asset) {
    Write(Files::PackageFolder() + "/Items.bin", asset);
    Write(Files::PackageFolder() + "/Hero.bin", asset);
    LoadDatas::LoadData<ItemData>("Items", "Item");
    LoadDatas::LoadDataToDic<HeroData>("Hero", "Hero");
}

/// Reads what is stored as the models do, and saves it again. Throws when there was nothing to be read.
void ReadSaves(bool heroes) {
    // Comes after the caller has filled the preferences and before anything is read from them.
    MPlayerPrefs::ResetData();
    Ref<SaveDatas> saves = SaveDatas::Instance();
    // From here on each list is read and handed straight back to its save method, so the writers
    // also meet whatever the readers let through.
    auto slots = saves->ReadEquipCardList();
    saves->SaveEquipCardList(&slots);
    auto equipment = saves->ReadEquipmentList();
    saves->SaveEquipmentList(&equipment);
    auto runes = saves->ReadRuneList();
    saves->SaveRuneList(&runes);
    auto zecters = saves->ReadZecterList();
    saves->SaveZecterList(&zecters);
    auto cards = saves->ReadCardList();
    saves->SaveCardList(&cards);
    auto props = saves->ReadPropList();
    saves->SavePropList(&props);
    auto gifts = saves->ReadGiftData();
    saves->SaveGiftList(&gifts);
    auto gems = saves->ReadSkinPowerGemList();
    saves->SaveSkinPowerGemList(&gems);
    saves->ReadAchievementList();
    saves->SaveAchievementList(true);
    // Card slots and achievements are left out of this sum: input that only they take still counts
    // as refused.
    size_t found = equipment.size() + runes.size() + zecters.size() + cards.size() + props.size() +
                   gifts.size() + gems.size();
    if (!heroes && found == 0) throw std::runtime_error("nothing was read");
    if (!heroes) return;
    // Only owned heroes are saved and counted. The skin lists further down are read and saved too
    // but don't add to the count, so with heroes an input needs an owned hero or an inventory
    // entry to be accepted.
    for (auto& hero : saves->ReadRoleList())
        if (hero->isOwn) {
            saves->SaveRole(hero, false, false);
            found++;
        }
    auto levels = saves->ReadSkinLevelList();
    saves->SaveSkinLeveList(&levels);
    auto skins = saves->ReadSkinList();
    saves->SaveSkinList(&skins);
    auto forms = saves->ReadSkinInfoList();
    saves->SaveSkinInfo(&forms);
    if (found == 0) throw std::runtime_error("nothing was read");
}

void ReadInventories(const std::string& input) {
    Preferences::DeleteAll();
    // Every key gets the same text, so each list reader sees its own format as well as those of
    // the others. One list that takes it is enough.
    for (const char* key : {"21", "22", "23", "24", "25", "26", "28", "29", "35"})
        Preferences::SetText(key, input);
    ReadSaves(false);
}

void ReadHeroes(const std::string& input) {
    Preferences::DeleteAll();
    for (const char* key : {"20", "37", "38", "5006", "5040"}) Preferences::SetText(key, input);
    // This value stays undamaged. It names 5006 and 5040, the same numbers as two of the keys that
    // have just received the input.
    Preferences::SetText("30", "own=5006_5040");
    ReadSaves(true);
}

void ReadOldSaves(const std::string& input) {
    Preferences::DeleteAll();
    Preferences::SetInt("f2d1h45f2d", 1);
    // The input is damaged as plain text and encrypted afterwards, so the encryption itself stays
    // intact and the damage lies in the text inside it.
    for (const char* key : {"f2d1h45f2d0fg56d", "SkinSaving", "b2g4r8j9dfwe4", "EquipCardSaving",
                            "njsjksadf3da234", "sdfs2f7189njysjh", "dfs5a4fa1f2ds1a", "fas8f23af1a",
                            "PropSaving", "GiftSaving", "AchievementSaving"})
        Preferences::SetText(key, EncryptionTool::Encrypt(input));
    ReadSaves(true);
}

void ReadMail(const std::string& input) {
    // The list is static and outlives a call. Without clearing it, mail from an earlier input
    // would satisfy the count below and a refused input would pass as accepted.
    MailSystem::localMailList.Clear();
    MailSystem::Instance()->AnalySeverMail(input);
    if (MailSystem::GetTotalMailNum() == 0) throw std::runtime_error("nothing was read");
    // A mail's value is text with a format of its own inside the outer JSON, so it goes through
    // both of its parsers here.
    for (auto& mail : MailSystem::GetMailList()) {
        MailSystem::AnalyMailValue(mail->mailValue);
        MailSystem::AnalyStrData(mail->mailValue, false);
    }
}

void ReadChatFile(const std::string& input) {
    // Parsing may drop or tidy damaged parts, so the result is not compared with the input. What
    // was written once must however come out the same after another round.
    const std::string written = ChatManager::MakeChatDataStr(*ChatManager::ParseChatDataStr(input));
    // An exception would count as a refusal, so a mismatch aborts the program instead and leaves
    // the input in its file.
    if (ChatManager::MakeChatDataStr(*ChatManager::ParseChatDataStr(written)) != written) std::abort();
}

void ReadChatReplies(const std::string& input) {
    // The sum makes all three parsers run on every input, where a chain of || could stop at the
    // first that takes it.
    if (EventInfoJson::Parse(input).status + ChatInfo::Parse(input).status + LikeInfo::Parse(input).status ==
        0)
        throw std::runtime_error("nothing was read");
}

const char* const kHero =
    "5006_14_4_4502_0_1_0_5006_0;-1_0_0_0_0_0:,6020_0_9_0_0_0:7_0;1004_0_3_0_0_0:;"
    "6501_0_0_3_70_0:1_8=2_5=10_184;36_1,37_1,-1_0;0_3_0;;";
const char* const kOldHero =
    R"({"ID":5006,"Level":4,"Quality":2,"isOwn":true,"Equipments":[{"ID":6020,"Level":2,)"
    R"("Attribute":[{"ID":3,"Value":0.5}]}],"Zecter":{"ID":-1},"Skills":[{"ID":37,"Value":2}]})";

// One root with a row for each of the two loads in ReadTables(). The values include an escaped
// sign, lists with commas and a fraction.
const char* const kTable =
    "<R><Item ItemID='5' ItemName='a&amp;b' SceneID='1,2'/><Hero RoleID='1' skins='1,2' HP='0.5'/></R>";
// Touches nesting, an exponent, null and escapes. The raw string leaves the backslashes for the
// JSON parser to resolve. The seed of the "packed" reader is made from it too.
const char* const kJson =
    R"({"a":[1,-2.5e3,true,null,"x\u0041\"\\"],"b":{"c":"d"},"accounts":[{"name":"Kestor"}]})";

/// What the chat server may send: a redirect, a private line, a world line and a guild's last lines.
std::vector<std::string> Frames() {
    using KXNet::DataStream;
    using P = KXGame::NetProtocols;
    // Builds a frame from a length and a payload: protocol byte, 20 zero bytes, message id, 17
    // zero bytes, then the body. The payload is written first because its length has to be known,
    // and that length doesn't count the length field itself.
    auto frame = [](uint32_t id, const std::function<void(DataStream&)>& writeBody) {
        DataStream payload(true), whole(true);
        payload.WriteByte(P::MESSAGE_PROTOCOL);
        payload.WriteRaw(std::string(20, '\0'));
        payload.WriteUInt32(id);
        payload.WriteRaw(std::string(17, '\0'));
        writeBody(payload);
        whole.WriteInt32(static_cast<int32_t>(payload.Length()));
        return whole.ToByteArray() + payload.ToByteArray();
    };
    // Both GAME_NETLOGIC_RESP frames begin their body with these four fields; the code at the end
    // tells the two apart.
    auto uiModule = [](DataStream& body, uint16_t code) {
        body.WriteUInt32(P::C_UI_CHAT);
        body.WriteByte(1);
        body.WriteInt16(P::DMC_UI);
        body.WriteUInt16(code);
    };
    const ChatMsg line;
    // The explicit size of 12 is needed because the text starts with zero bytes, at which a plain
    // string would end. The leading length is 8 and covers the bytes from \xFF to "hi", so 4 + 8 =
    // 12.
    return {std::string("\0\0\0\x08\xFF\0\0\xEA\x60\x02hi", 12),
            frame(P::CHAT_RESPONSE, [&](DataStream& body) { line.Serialize(body); }),
            frame(P::GAME_NETLOGIC_RESP,
                  [&](DataStream& body) {
                      uiModule(body, P::UI_TYPE_CHAT);
                      line.Serialize(body);
                  }),
            frame(P::GAME_NETLOGIC_RESP, [&](DataStream& body) {
                uiModule(body, P::UI_TYPE_VIEW_ALLY_CHAT);
                body.WriteByte(1);
                body.WriteString16("Guild");
                line.WorldSerialize(body);
            })};
}

void ReadFrames(const std::string& input) {
    KXNet::DataHolder arrived;
    arrived.PushData(input, static_cast<int>(input.size()));
    // Damage to the length field can leave the input without a complete frame, which counts as a
    // refusal.
    if (!arrived.PopMessage()) throw std::runtime_error("no whole frame");
    // Damage can also copy parts of the input, so more frames may follow the first; the loop takes
    // them until none is left.
    while (arrived.PopMessage()) {
    }
}

// Three entries in each list, one for each place in the team. It serves as a seed part for both
// the opponent and the rivals.
const std::string kTeam =
    R"({"ids":[5006,5006,5006],"tids":[5006,5006,5006],"lvs":[9,9,9],"sts":[1,1,1],"p":7,"skl":"50010"})";

void ReadOpponent(const std::string& input) {
    const JsonValue data = JsonValue::Parse(input);
    // The result is kept in a variable so that the pvp3 read below runs as well, even when this
    // one has succeeded. Either team is enough.
    const bool duel = PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp1);
    if (!PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp3) && !duel)
        throw std::runtime_error("no team");
}

void ReadRivals(const std::string& input) {
    // Parsed ahead of the condition for the same reason as in ReadOpponent(): both parsers get to
    // see every input, whichever takes it.
    const bool list = ServerJsonArray::Parse(input) != nullptr;
    if (!ServerRankData::Parse(input) && !list) throw std::runtime_error("no list");
}

/// Throws when no reader takes it.
void ReadGuild(const std::string& input) {
    const UnionMembersJson members = UnionMembersJson::Parse(input);
    // The member list is optional, and value_or() makes a missing one an empty loop. The title and
    // online status are worked out only for the sake of running that code on damaged fields.
    for (auto& member : members.members.value_or(List<UnionMemberInfo>())) {
        UnionHall::TitleOf(member);
        UnionHall::GetOnLineStatus(member.enter_time, member.exit_time);
    }
    // Filling the list runs all parsers before the result is looked at, unless one throws.
    // GroupShop contributes its type in place of a status, so a shop row is recognised by type 1.
    const List<int> taken{members.status,
                          UnionJsonAll::Parse(input).status,
                          UnionJsonSingle::Parse(input).status,
                          UnionApplyInfoList::Parse(input).status,
                          UnionDynamicInfo::Parse(input).status,
                          UnionerApply::Parse(input).status,
                          UnionIDinfo::Parse(input).status,
                          UnionModelJson::Parse(input).status,
                          RedPackJson::Parse(input).status,
                          GetRedPackJson::Parse(input).status,
                          GroupShop::Parse(input).type};
    if (!taken.Contains(1)) throw std::runtime_error("nothing was read");
}

std::vector<Reader> Readers() {
    // The same hero with other skill numbers, for the opponent's role data.
    const std::string hero = Replace(kHero, "36_1,37_1", "50060_1,50061_2");
    std::string packed;
    // Made by the program's own writer, so the binary seed keeps up with changes to the format.
    SimpleMyJsonBinary::Write(packed, SimpleMyJson::Parse(kJson));
    // "asset" and "table" differ in where the damage falls: on the encrypted stream or on the XML
    // before encryption. A seed listed twice, like kHero under "heroes", is picked twice as often
    // at first: 2 of 5 draws.
    return {
        {"asset", {WriteTextStream(EncryptionTool::Encrypt(kTable))}, &ReadTables},
        {"table",
         {kTable},
         [](const std::string& input) { ReadTables(WriteTextStream(EncryptionTool::Encrypt(input))); }},
        {"json",
         {kJson, "[[[]],{\"k\":\"v\"},-1]"},
         [](const std::string& input) {
             // Parse() may give null, hence the test. Turning the tree back into text visits all
             // of its nodes.
             if (auto node = SimpleMyJson::Parse(input)) node->ToString();
         }},
        {"packed",
         {packed},
         [](const std::string& input) {
             std::string_view stream = input;
             SimpleMyJsonBinary::Read(stream)->ToString();
         }},
        {"saves",
         {"6001_0_5_0_0_0:3_0=7_0?6020_0_1_0_0_0:", "3001_0_0_6_0_1:1_4.5=4_3?-1_0_0_0_0_0:", "4001_4001",
          "6501_0_0_3_70_0:1_8=2_5=10_184?1004_0_4_0_2_0:",
          "2_True_False_False_True_3_0;3_True_True_True_True_0_1", "15001_1_1_1:1_12.5=9_3;15002_1_2_1:"},
         &ReadInventories},
        {"mail",
         {R"({"mail":[{"id":"1","title":"a_2024/05/06","content":"b","type":2,"icon":"","value":"{\"data\":[\"1_1_9\"]}"}]})",
          R"({"mail":[{"id":2,"title":"a_b_c","content":"","type":"12","icon":"","value":"{\"data\":{\"3\":2}}"}]})"},
         &ReadMail},
        {"chatfile", {"7|Mira|head|3|2|14|0|7|0||hello|0|9|1||packet|1"}, &ReadChatFile},
        {"chatreplies",
         {R"({"status":1,"data":[{"id":"1","message":"6-a-b","time":"t","type":1}]})",
          R"({"status":1,"data":{"allianceName":"g","uid":"1","name":"n","icon":"i","vipLevel":null,"fight":1,)"
          R"("rank":0,"likeNum":2,"num":3,"atm":{"sts":[1],"tids":[5001],"lvs":[2]}}})"},
         &ReadChatReplies},
        {"heroes",
         {kHero, kHero, "5001_4;5101_0;5040_1", "5136_9_1_2_3;5040_30_0_7_5", "5101_5102"},
         &ReadHeroes},
        {"oldsaves",
         {R"([{"ID":6001,"Level":5,"Attribute":[{"ID":3,"Value":0}]}])", "[4001,4001]", R"({"5101":true})",
          kOldHero, R"([{"bD":"6001_5_1","aS":"3;7"},{"bD":"1004_4_True","aS":"1_2"}])",
          R"({"2":{"ID":2,"passedTimes":3}})"},
         &ReadOldSaves},
        {"frames", Frames(), &ReadFrames},
        {"opponent",
         {R"({"role_data":{"5006":")" + hero + R"("},"2":)" + kTeam + R"(,"3":)" + kTeam + "}"},
         &ReadOpponent},
        {"rivals",
         {R"({"status":1,"msg":"","data":{"type":6,"role_info":[{"role1":5006,"role2":9,"role3":1}],"my_info":{"rank":2},)"
          R"("list":[{"uid":"7","base":"Ann+head_pellan+0+9+1+5+0+0+0+77","score":5,"rank":1,"level":0,"wins":1,"total":2,)"
          R"("still_win":0,"pvp":)" +
          kTeam + "}]}}"},
         &ReadRivals},
        {"guild",
         {R"({"status":1,"msg":"","data":{"id":7,"pre_exit_time":null,"members":"false","alliance":{"id":7,"level":1,"name":"A",)"
          R"("role_name":"B","ownerId":5,"update_time":"","create_time":"","current_count":1,"money":2,"total_count":3,)"
          R"("update_contribution":4,"update_money":5,"daily_money":6,"contribution":7,"prefix":"{\"1\":\"Guard\"}",)"
          R"("discount_info":"[{\"uid\":1,\"name\":\"A\",\"times\":2}]"}}})",
          R"({"status":1,"msg":"","data":[{"uid":"1","role_name":"A","name":"A","role_id":5001,"level":3,"fighting":9,"allianceId":7,)"
          R"("post":1,"contribution":600,"week_contribution":0,"crystal":0,"enter_time":"2024/05/06 07:08:09",)"
          R"("exit_time":"2024-05-06 08:00:00","leave_time":"","time":"","message":"3-A-B"}]})",
          R"({"status":1,"data":{"uid":1,"name":"A","contribution":5,"time":"","ranks":[{"uid":1,"name":"A","count":2}],)"
          R"("redPacks":[{"uid":1,"name":"A","icon":"","redPackName":"B","diamond":5,"number":8,"remainNum":3,"time":""}]}})",
          "12_1_305_5_3_1_40"},
         &ReadGuild},
    };
}

// Works on its own copy of the input and applies one to six edits. The generator is passed by
// reference so that its state moves on between calls.
std::string Damage(std::string input, std::mt19937& random) {
    // A number from 0 to count - 1. A count of 0 gives 0, where count - 1 would wrap around to a
    // huge value.
    auto below = [&](size_t count) {
        return std::uniform_int_distribution<size_t>(0, count ? count - 1 : 0)(random);
    };
    for (size_t times = 1 + below(6); times > 0; times--) {
        // The position may equal the size, which is right for inserting at the end but not for
        // changing a byte; hence the tests in cases 0 and 4.
        size_t at = below(input.size() + 1), length = below(8) + 1;
        switch (below(6)) {
            case 0:
                if (at < input.size()) input[at] = static_cast<char>(below(256));
                break;
            case 1:
                // Signs that mean something in the formats read here. The 22 must match the number
                // of characters in the literal.
                input.insert(at, 1, "\"{}[],:\\<>&='/0.-\n_;?9"[below(22)]);
                break;
            case 2:
                input.erase(std::min(at, input.size()), length);
                break;
            case 3:
                // Repeats 4 to 32 bytes from elsewhere in the input, fewer near its end. substr()
                // makes a copy, so inserting into the same string is fine.
                input.insert(at, input.substr(below(input.size() + 1), length * 4));
                break;
            case 4:
                if (at < input.size()) input[at] = static_cast<char>(input[at] ^ (1 << below(8)));
                break;
            case 5:
                // Cutting off the tail destroys much at once, so it is done in one of eight cases
                // only. The position is at most the size, so this never lengthens the input.
                if (below(8) == 0) input.resize(at);
                break;
        }
    }
    return input;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::cerr << "fuzz_readers SECONDS [READER]\n";
        return 2;
    }
    Log::Print(static_cast<LogLevel>(3));  // nothing: each damaged record has its line
    // Goes up two levels from the program: /game/build/fuzz_readers leads to /game/package.
    Files::SetPackageFolder(std::filesystem::absolute(arguments[0]).parent_path().parent_path().string() +
                            "/package");
    DataManager::FinishLoading();
    // An array and not a pointer to a literal, because mkdtemp() writes the final name into it.
    // The lines below rely on that changed name.
    char folder[] = "/tmp/fuzz-XXXXXX";
    Files::SetPackageFolder(mkdtemp(folder));
    Files::SetDataFolder(folder);
    Assets::AddFolder("content");
    NetworkManager::RegisterAll();
    for (const Reader& reader : Readers()) {
        // The string on the right makes this a comparison of text; two char pointers would be
        // compared by address.
        if (count > 2 && reader.name != std::string(arguments[2])) continue;
        // The same start for each reader, so its sequence of inputs doesn't depend on which
        // readers ran before it.
        std::mt19937 random(1);
        // Grows with accepted inputs up to 500 entries, after which new ones replace random old
        // ones, seeds included. Only inputs under 4000 bytes join, or repeated copying would make
        // them ever longer and slower.
        std::vector<std::string> pool = reader.seeds;
        std::string file = std::string("fuzz-") + reader.name + ".bin";
        int runs = 0, accepted = 0;
        // The time applies to each reader: with 10 seconds, the 14 readers take about 140.
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(std::atoi(arguments[1]));
        for (; std::chrono::steady_clock::now() < end; runs++) {
            std::string input = Damage(pool[random() % pool.size()], random);
            // Has to come before the read: if the program dies in there, this file is what remains
            // of the input.
            Write(file, input);
            try {
                reader.read(input);
                accepted++;
                // What is still accepted is a good start for more damage.
                if (input.size() < 4000)
                    pool.size() < 500 ? pool.push_back(input) : void(pool[random() % 500] = input);
            } catch (const std::exception&) {
            }
        }
        // Reached only when the reader got through its time, so the last input did no harm and its
        // file can go.
        std::remove(file.c_str());
        std::cout << reader.name << ": " << runs << " inputs, " << accepted << " of them accepted\n";
    }
    std::filesystem::remove_all(folder);
}
