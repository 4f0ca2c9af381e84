/*
 * Builds a table of readers for data that comes from outside the program, each with a name, a
 * function and sample inputs of its format. A function hands one input to the game's own parsers
 * and returns whether it was taken; several also write the value, read it again and throw if the
 * two differ. Parsers that refuse by throwing are wrapped, so that a refusal becomes false.
 * PrepareReaders has to run before the functions are used, because it loads the tables, message
 * types and word filter they need. The functions share static state and files with fixed names, so
 * they must run one after another, and many first clear what an earlier input left.
 */
#include "readers/Readers.h"

#include <fstream>

#include <filesystem>
#include "chat/ChatInfo.h"
#include "chat/ChatManager.h"
#include "chat/ChatMsg.h"
#include "chat/FilterSensitiveWords.h"
#include "chat/MailSystem.h"
#include "chat/NetworkManager.h"
#include "chat/SocketManager.h"
#include "chat/protocol/GvMessage.h"
#include "chat/protocol/NetProtocols.h"
#include "chat/socket/Message.h"
#include "data/DataManager.h"
#include "data/base/EncryptionTool.h"
#include "data/base/LoadDatas.h"
#include "data/base/ObjectStream.h"
#include "data/base/SimpleMyJson.h"
#include "data/base/SimpleMyJsonBinary.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/PreferencesFile.h"
#include "engine/ui/Painter.h"
#include "events/web/ActivitySystem.h"
#include "heroes/rows/HeroData.h"
#include "hometown/AirportMissions.h"
#include "hometown/HomeSaveData.h"
#include "items/rows/ItemData.h"
#include "modes/PSTDataManager.h"
#include "net/replies/ListReplies.h"
#include "net/replies/Reply.h"
#include "pvp/PVPDataManager.h"
#include "readers/Zip.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/PlayerData.h"
#include "sdk/LUtil.h"
#include "support/Folders.h"
#include "union/UnionHall.h"
#include "union/rows/GroupShop.h"

namespace {

using namespace KXOrvelPlugin;

/// For a reader that refuses by throwing.
template <class F>
bool Takes(F read) {
    // Only the parser itself belongs in here. ExpectSame reports through std::logic_error, which
    // is a std::exception too, so a call of it inside Takes would turn a failed comparison into an
    // ordinary refusal.
    try {
        read();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

/// What a reader has taken must come back unchanged when it is written and read again.
void ExpectSame(const std::string& written, const std::string& writtenAgain) {
    // Both texts go into the message, so the input that does not survive can be seen from the
    // failure alone.
    if (written != writtenAgain) throw std::logic_error(written + " comes back as " + writtenAgain);
}

/// Its path.
std::string Stored(const std::string& name, const std::string& bytes) {
    // The name is fixed for each reader, so a new input replaces the file of the one before.
    const std::string file = Files::DataFolder() + "/" + name;
    // The stream is a temporary and closes at the end of this statement, so all bytes are in the
    // file before the path is returned.
    std::ofstream(file, std::ios::binary) << bytes;
    return file;
}

// ---- Files

bool ReadPreferences(const std::string& input) {
    const std::string file = Stored("read.xml", input);
    // Files left beside it by an earlier input must not take part in the opening of this one.
    for (const char* ending : {".copy", ".damaged"}) Files::Delete(file + ending);
    Preferences::Open(file);
    // Asked before the file is written and opened again, as the answer would then be about the
    // repaired file.
    const bool sound = !PreferencesFile::WasSalvaged();
    // The three keys are those of kPreferences, for which this gives "x&y", "-5" and "0.5" in one
    // text. For other inputs the defaults are compared just the same.
    auto values = [] {
        return Preferences::GetText("a") + NumberText(Preferences::GetInt("b")) +
               NumberText(Preferences::GetFloat("c"));
    };
    const std::string first = values();
    // The raw input serves as part of the name and as the value, so arbitrary bytes have to
    // survive in both places.
    const std::string key = "new" + input;  // none of those three
    Preferences::SetText(key, input);
    // The change must be on disk before the file is opened again, or the comparison below would
    // miss it.
    Preferences::Flush();
    Preferences::Open(file);
    ExpectSame(first, values());
    ExpectSame(input, Preferences::GetText(key));
    // A salvaged file still has to pass the comparisons above; it is only reported as not taken.
    return sound;
}

/// As the packed file that is downloaded, and as the archive that may be inside it.
bool ReadArchive(const std::string& input) {
    const std::string file = Stored("archive", input), folder = Files::DataFolder() + "/unpacked";
    bool failed = false;
    const List<FileItem> files = LUtil::unZipFile(file, folder, failed);
    for (const FileItem& item : files) {
        // An unpacked file must lie directly in the folder, whatever path its entry names. A
        // result of unpacked/a/b.xml would be compared with unpacked/b.xml and throw.
        ExpectSame(item.path, folder + "/" + std::filesystem::path(item.path).filename().string());
        // Removed at once, so that the next archive does not find files of this one.
        Files::Delete(item.path);
    }
    // Both formats are tried on the same bytes, and a plain XML document counts as well, since the
    // download need not be packed.
    return LUtil::Decompress(file, file + ".plain") || !files.empty() || LUtil::IsXmlDocument(input);
}

// Gives the bytes of a valid packed file as a sample. It works in place on the file that
// ReadArchive uses too, which is harmless because ReadArchive writes its input there first.
std::string Packed(const std::string& bytes) {
    const std::string file = Stored("archive", bytes);
    std::string packed;
    LUtil::Compress(file, file);
    Files::Read(file, packed);
    return packed;
}

bool ReadAsset(const std::string& input) {
    Stored("Table.bin", input);
    // Tables are loaded from the package folder, so this folder is swapped for the one that holds
    // Table.bin. Takes catches the refusals of both loaders, which ensures that the old folder is
    // put back even after a damaged table.
    const std::string package = Files::PackageFolder();
    Files::SetPackageFolder(Files::DataFolder());
    const bool items = Takes([] { LoadDatas::LoadData<ItemData>("Table", "Item"); });
    // Kept in a variable of its own instead of being joined to the line above with &&, so that the
    // hero loader sees the input even when the item loader refuses it.
    const bool heroes = Takes([] { LoadDatas::LoadDataToDic<HeroData>("Table", "Hero"); });
    Files::SetPackageFolder(package);
    return items && heroes;
}

// Encrypts and wraps a readable table. Thus the "table" reader can vary the XML under an intact
// wrapping, while "asset" varies the wrapped bytes themselves.
std::string AssetOf(const std::string& table) { return WriteTextStream(EncryptionTool::Encrypt(table)); }

/// As a text, and in the packed form.
bool ReadJson(const std::string& input) {
    std::string_view stream = input;
    // Read before the text form, because || would skip it whenever the text is taken. ToString
    // walks the whole tree, so a node that was built wrongly shows here too.
    const bool packed = Takes([&] { SimpleMyJsonBinary::Read(stream)->ToString(); });
    // Only an exception refuses: an input for which Parse gives no node counts as taken.
    return Takes([&] {
               if (auto node = SimpleMyJson::Parse(input)) node->ToString();
           }) ||
           packed;
}

// ---- Saves

/// Reads what is stored as the models do, and saves it again.
void ReadInventories() {
    // The models log damaged records instead of throwing, so this returns nothing and ReadSaves
    // looks at the error count. Saving straight after reading proves that whatever was made of a
    // damaged record can also be written.
    Ref<SaveDatas> saves = SaveDatas::Instance();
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
    // Unlike the lists above, the achievements are not handed over: SaveDatas keeps them itself,
    // so they have to be read before they are saved.
    saves->ReadAchievementList();
    saves->SaveAchievementList(true);
}

// The counterpart of ReadInventories for heroes and skins. Heroes that are not owned are read but
// not written back.
void ReadHeroes() {
    Ref<SaveDatas> saves = SaveDatas::Instance();
    for (auto& hero : saves->ReadRoleList())
        if (hero->isOwn) saves->SaveRole(hero, false, false);
    auto levels = saves->ReadSkinLevelList();
    saves->SaveSkinLeveList(&levels);
    auto skins = saves->ReadSkinList();
    saves->SaveSkinList(&skins);
    auto forms = saves->ReadSkinInfoList();
    saves->SaveSkinInfo(&forms);
}

// Tells ReadSaves how to store a record: Plain as it stands in the input, Old encrypted first,
// which lets the samples of old saves stay readable.
enum class Form { Plain, Old };

/// Each line of the input is a record, "KEY=TEXT". It is taken when nothing is called damaged.
template <Form form, auto... read>
bool ReadSaves(const std::string& input) {
    // Records of the previous input would otherwise be read along with this one.
    Preferences::DeleteAll();
    for (const std::string& line : Split(input, '\n')) {
        // Only the first = parts key and text, as the texts use it too: "31=e=1;f=-2" stores
        // "e=1;f=-2" under 31. In a line without = the mark is npos, so mark + 1 wraps to 0 and
        // the whole line becomes both key and text.
        const size_t mark = line.find('=');
        const std::string text = line.substr(mark + 1);
        Preferences::SetText(line.substr(0, mark), form == Form::Old ? EncryptionTool::Encrypt(text) : text);
    }
    if (Preferences::Has("f2d1h45f2d0fg56d"))
        Preferences::SetInt("f2d1h45f2d", 1);  // an old hero, and their count
    // The count runs on from input to input, so the verdict is the difference, not the number
    // itself. It is taken after storing, so that only errors from the reset and the models count.
    const int errors = Log::Errors();
    MPlayerPrefs::ResetData();
    (read(), ...);
    return Log::Errors() == errors;
}

/// The records that have a reader of their own.
bool ReadRecords(const std::string& input) {
    const HomeSaveData home = HomeDataToString::StringToData(input);
    // The input may hold more than the record keeps, so the first writing is compared with the
    // second and not with the input.
    const std::string written = home.ToString();
    ExpectSame(written, HomeDataToString::StringToData(written).ToString());
    const bool tower = Takes([&] { PSTSaveData::Parse(input); });
    // These parsers return a value for a text they do not know, so a field that was filled serves
    // as the sign of success. The single | evaluates all operands, where || would stop at the
    // first that is true and leave the other parsers untried.
    return (AirportMissionData::Parse(input).prob > 0) | (PlayerData::Parse(input).Level > 1) | home.hasData |
           tower;
}

// Builds the sample with the game's own writer, so it follows the format when that changes. Each
// list set here gets one entry, because an empty list would leave the reader of its entries
// unused.
std::string HometownRecord() {
    HomeSaveData home{.hasData = true, .selectedRoleList = {5006}};
    home.tasks = {MakeShared<AdvanceTask>()};
    home.rcReward = {MakeShared<TaskReward>()};
    home.firstPort = {MakeShared<AirPortTask>(1, 2, 3)};
    home.refreshTime = {MakeShared<RefreshTime>()};
    home.taskRoles = {MakeShared<TaskRole>(TaskRole{1, 0.5f, 60, {5006}})};
    return home.ToString();
}

// ---- What servers and other players send

bool ReadMail(const std::string& input) {
    // The list is static. Mails from an earlier input would be counted in the result below.
    MailSystem::localMailList.Clear();
    MailSystem::Instance()->AnalySeverMail(input);
    for (auto& mail : MailSystem::GetMailList()) {
        // The value has two readers, and each mail goes through both whatever its type, without
        // waiting for a player to open it.
        MailSystem::AnalyMailValue(mail->mailValue);
        MailSystem::AnalyStrData(mail->mailValue, false);
    }
    return MailSystem::GetTotalMailNum() > 0;
}

bool ReadChatFile(const std::string& input) {
    // All three parsers run before the first return, so each sees every input even if it belongs
    // to another.
    const bool isLine = ChatMsg::Parse(input) != nullptr, isMessage = GvMessage::Parse(input).has_value();
    const Shared<ChatMsgData> talk = ChatManager::ParseChatDataStr(input);
    if (!talk) return isLine || isMessage;
    const std::string written = ChatManager::MakeChatDataStr(*talk);
    // What the game has written must be readable again, so the second result is used without a
    // test. The input itself may differ from the written form, hence the comparison of two
    // writings.
    ExpectSame(written, ChatManager::MakeChatDataStr(*ChatManager::ParseChatDataStr(written)));
    return true;
}

bool ReadReplies(const std::string& input) {
    // Its result is not needed here; it only has to get through any text that arrives.
    WithoutSecrets(input);
    // The activities are static, so they are reset first, or HaveActivity could answer for an
    // earlier input.
    ActivitySystem::AnalyActivityJson("");
    ActivitySystem::AnalyActivityJson(input);
    // Filling a list runs every parser on the input, which a chain of || would not. A reply that
    // was taken has status 1, and the three checks that give a bool become 1 as well, so a single
    // 1 anywhere means success.
    return List<int>{EventInfoJson::Parse(input).status,      ChatInfo::Parse(input).status,
                     LikeInfo::Parse(input).status,           URLbackInfo::Parse(input).status,
                     ServerIdJson::Parse(input).status,       ServerJsonArray::Parse(input) != nullptr,
                     ServerRankData::Parse(input) != nullptr, ActivitySystem::HaveActivity().has_value()}
        .Contains(1);
}

/// Names and lines as they are shown, and times as they are told.
bool ReadTexts(const std::string& input) {
    DateTime time;
    // The time is only told when it was parsed, as it has no meaning otherwise.
    if (ParseDateTime(input, time)) DateTimeText(time);
    TimeSpan span;
    ParseTimeSpan(input, span);
    // The filter comes before the layout, so the tags are laid out as the filter leaves them. The
    // text counts as taken if at least one glyph is to be drawn.
    return !TextLayout::Lay(FilterSensitiveWords::CheckSensitiveWords(input), {}, {300, 80}).glyphs.empty();
}

// Serves twice: as the stored record 5006 for "heroes" and as an entry of role_data for
// "opponent".
const std::string kHero =
    "5006_14_4_4502_0_1_0_5006_0;-1_0_0_0_0_0:,6020_0_9_0_0_0:7_0;1004_0_3_0_0_0:;"
    "6501_0_0_3_70_0:1_8=2_5=10_184;50060_1,50061_2,-1_0;0_3_0;;";
// The same hero 5006 as an old save holds it, in JSON. ReadSaves encrypts it before it is stored.
const std::string kOldHero =
    R"({"ID":5006,"Level":4,"Quality":2,"isOwn":true,"Equipments":[{"ID":6020,"Level":2,)"
    R"("Attribute":[{"ID":3,"Value":0.5}]}],"Zecter":{"ID":-1},"Skills":[{"ID":50060,"Value":2}]})";

// Needs an Item as well as a Hero, because ReadAsset loads the one table as both and demands that
// both succeed.
const char* const kTable =
    "<R><Item ItemID='5' ItemName='a&amp;b' SceneID='1,2'/><Hero RoleID='1' skins='1,2' HP='0.5'/></R>";
// Also the source of the packed sample, so both JSON forms are tried with the same escapes,
// exponent, null and nesting.
const char* const kJson =
    R"({"a":[1,-2.5e3,true,null,"x\u0041\"\\"],"b":{"c":"d"},"accounts":[{"name":"Kestor"}]})";

/// What the chat server may send: a redirect, a private line, a world line and a guild's last lines.
std::vector<std::string> Frames() {
    using KXNet::DataStream;
    using P = KXGame::NetProtocols;
    // Puts a header of 1 + 20 + 4 + 17 = 42 bytes before the body, and the length before that. The
    // length does not count its own four bytes, so a body of 9 bytes gives a length of 51 and a
    // frame of 55 bytes.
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
    // The start that both GAME_NETLOGIC_RESP bodies share. The code at its end decides how the
    // rest is read, so it must match what is written after it.
    auto uiModule = [](DataStream& body, uint16_t code) {
        body.WriteUInt32(P::C_UI_CHAT);
        body.WriteByte(1);
        body.WriteInt16(P::DMC_UI);
        body.WriteUInt16(code);
    };
    const ChatMsg line;
    // The size of 12 has to be given, because the text starts with zero bytes and would otherwise
    // end up empty. Its first four bytes say 8, the number of bytes that follow.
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

bool ReadFrames(const std::string& input) {
    KXNet::DataHolder arrived;
    // The whole input arrives at once, so one push may hold several frames or only a part of one.
    arrived.PushData(input, static_cast<int>(input.size()));
    return Takes([&] {
               while (arrived.PopMessage()) {
               }
           }) &&
           arrived.Count() == 0;
}

// Names hero 5006 three times, so a single record in role_data is enough for the full team.
const std::string kTeam =
    R"({"ids":[5006,5006,5006],"tids":[5006,5006,5006],"lvs":[9,9,9],"sts":[1,1,1],"p":7,"skl":"50010"})";

bool ReadOpponent(const std::string& input) {
    const JsonValue data = JsonValue::Parse(input);
    // Kept in a variable so that both modes are read; with the calls joined directly by || the
    // second would be skipped when the first succeeds.
    const bool duel = PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp1);
    return PVPDataManager::ReadOpponent(data, SAVE_KEY_ENUM::pvp3) || duel;
}

bool ReadGuild(const std::string& input) {
    const UnionMembersJson members = UnionMembersJson::Parse(input);
    // The members are optional, and a reply without them leaves an empty list and no loop.
    for (auto& member : members.members.value_or(List<UnionMemberInfo>())) {
        // Title and online status are worked out from texts inside the member, which Parse alone
        // does not try, so they are called for their handling of odd values.
        UnionHall::TitleOf(member);
        UnionHall::GetOnLineStatus(member.enter_time, member.exit_time);
    }
    // Every parser gets the input, as with ReadReplies. GroupShop is judged by a type of 1 where
    // the others have their status.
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
    return taken.Contains(1);
}

// Holds the keys a, b and c that ReadPreferences compares, and an entry whose name and value are
// in hex, the form for bytes that XML text cannot carry.
const char* const kPreferences =
    R"(<preferences><text name="a">x&amp;y</text><int name="b">-5</int><float name="c">0.5</float>)"
    R"(<text hexname="00ff" hex="true">0a</text></preferences>)";

}  // namespace

// The package folder is set first, because loading the tables reads from it. The readers rely on
// all of these steps, and ReadAsset later puts back the folder that is set here.
std::vector<OutsideReader> PrepareReaders() {
    Files::SetPackageFolder(BuildFolder() + "/package");
    DataManager::FinishLoading();
    Assets::AddFolder(ContentFolder());
    NetworkManager::RegisterAll();
    FilterSensitiveWords::Initialize();

    std::string packed;
    // The packed form has no readable notation, so its sample is written from kJson.
    SimpleMyJsonBinary::Write(packed, SimpleMyJson::Parse(kJson));
    // One sample for the saves may hold several records, parted by line breaks:
    // "30=own=5006_5040\n5006=..." stores the list of owned heroes under 30 and the hero itself
    // under 5006, and ReadHeroes needs both.
    return {
        {"table", [](const std::string& input) { return ReadAsset(AssetOf(input)); }, {kTable}},
        {"asset", ReadAsset, {AssetOf(kTable)}},
        {"preferences", ReadPreferences, {kPreferences}},
        {"archive",
         ReadArchive,
         {Packed(kPreferences), Zip({{"save.xml", kPreferences}, {"folder/", ""}, {"b", "c"}})}},
        {"json", ReadJson, {kJson, "[[[]],{\"k\":\"v\"},-1]", packed}},
        {"saves",
         ReadSaves<Form::Plain, ReadInventories>,
         {"21=3001_0_0_6_0_1:1_4.5=4_3?-1_0_0_0_0_0:", "22=6001_0_5_0_0_0:3_0=7_0?6020_0_1_0_0_0:",
          "23=1004_0_4_0_2_0:", "24=6501_0_0_3_70_0:1_8=2_5=10_184", "25=3001_0_0_4_0_0:1_4.5",
          "26=9_4_0_0_0_0:\n27=2002_36_0_0_0_0:", "28=2_True_False_False_True_3_0;3_True_True_True_True_0_1",
          "29=4001_4001", "35=15001_1_1_1:1_12.5=9_3;15002_1_2_1:", "30=a=b;c=d\n31=e=1;f=-2\n32=g=0.5"}},
        {"heroes",
         ReadSaves<Form::Plain, ReadHeroes>,
         {"30=own=5006_5040\n5006=" + kHero, "37=5001_4;5101_0;5040_1", "38=5136_9_1_2_3;5040_30_0_7_5",
          "20=5101_5102"}},
        {"oldsaves",
         ReadSaves<Form::Old, ReadInventories, ReadHeroes>,
         {R"(EquipmentSaving=[{"ID":6001,"Level":5,"Attribute":[{"ID":3,"Value":0}]}])",
          "GiftSaving=[4001,4001]", R"(SkinSaving={"5101":true})", R"(b2g4r8j9dfwe4={"5101":2})",
          "f2d1h45f2d0fg56d=" + kOldHero, R"(njsjksadf3da234=[{"bD":"6001_5_1","aS":"3;7"}])",
          R"(sdfs2f7189njysjh=[{"bD":"1004_4_True","aS":""}])",
          R"(dfs5a4fa1f2ds1a=[{"bD":"6501_3_70","aS":"1_8"}])",
          R"(fas8f23af1a=[{"bD":"3001_0_0_4_0_0","aS":"1_2"}])",
          R"(EquipCardSaving=[{"ID":3001,"Quality":4}])", R"(PropSaving=[{"ID":9,"Num":4}])",
          R"(AchievementSaving={"2":{"ID":2,"passedTimes":3}})"}},
        {"records",
         ReadRecords,
         {HometownRecord(), "Ann+head_pellan+0+9+1+5+0+0+0+77", "5057_5051_5037,1_0_1",
          "1_80_5001_5002_5003_2024/05/06 07:08:09"}},
        {"mail",
         ReadMail,
         {R"({"mail":[{"id":"1","title":"a_2024/05/06","content":"b","type":2,"icon":"","value":"{\"data\":[\"1_1_9\"]}"}]})",
          R"({"mail":[{"id":2,"title":"a_b_c","content":"","type":"12","icon":"","value":"{\"data\":{\"3\":2}}"}]})"}},
        {"chatfile",
         ReadChatFile,
         {"7|Mira|head|3|2|14|0|7|0||hello|0|9|1||packet|1", ChatMsg().ToString(), "1#2#3#a#4"}},
        {"frames", ReadFrames, Frames()},
        {"opponent",
         ReadOpponent,
         {R"({"role_data":{"5006":")" + kHero + R"("},"2":)" + kTeam + R"(,"3":)" + kTeam + "}"}},
        {"replies",
         ReadReplies,
         {R"({"status":1,"data":[{"id":"1","message":"6-a-b","time":"t","type":1}]})",
          R"({"status":1,"data":{"allianceName":"g","uid":"1","name":"n","icon":"i","vipLevel":null,"fight":1,)"
          R"("rank":0,"likeNum":2,"num":3,"atm":{"sts":[1],"tids":[5001],"lvs":[2]}}})",
          R"({"status":1,"msg":"","data":{"type":6,"role_info":[{"role1":5006,"role2":9,"role3":1}],"my_info":{"rank":2},)"
          R"("list":[{"uid":"7","base":"Ann+head_pellan+0+9+1+5+0+0+0+77","score":5,"rank":1,"level":0,"wins":1,"total":2,)"
          R"("still_win":0,"pvp":)" +
              kTeam + "}]}}",
          R"([{"image":"i","id":1,"type":2,"small_type":3,"content":"c","url":"u","reward":"","site":"1_2_3","token":"t"}])"}},
        {"guild",
         ReadGuild,
         {R"({"status":1,"msg":"","data":{"id":7,"pre_exit_time":null,"members":"false","alliance":{"id":7,"level":1,"name":"A",)"
          R"("role_name":"B","ownerId":5,"update_time":"","create_time":"","current_count":1,"money":2,"total_count":3,)"
          R"("update_contribution":4,"update_money":5,"daily_money":6,"contribution":7,"prefix":"{\"1\":\"Guard\"}",)"
          R"("discount_info":"[{\"uid\":1,\"name\":\"A\",\"times\":2}]"}}})",
          R"({"status":1,"msg":"","data":[{"uid":"1","role_name":"A","name":"A","role_id":5001,"level":3,"fighting":9,"allianceId":7,)"
          R"("post":1,"contribution":600,"week_contribution":0,"crystal":0,"enter_time":"2024/05/06 07:08:09",)"
          R"("exit_time":"2024-05-06 08:00:00","leave_time":"","time":"","message":"3-A-B"}]})",
          R"({"status":1,"data":{"uid":1,"name":"A","contribution":5,"time":"","ranks":[{"uid":1,"name":"A","count":2}],)"
          R"("redPacks":[{"uid":1,"name":"A","icon":"","redPackName":"B","diamond":5,"number":8,"remainNum":3,"time":""}]}})",
          "12_1_305_5_3_1_40"}},
        {"texts",
         ReadTexts,
         {"<color=#F80>a</color> <size=30><b>你好</b></size>\n<i>c</i><sprite=icon:sword#FFD75A>",
          "2024/05/06 07:08:09 PM", "-1.02:03:04.5"}},
    };
}
