// The chat's readers and its word filter.
#include "chat/ChatInfo.h"
#include "chat/ChatManager.h"
#include "chat/FilterSensitiveWords.h"
#include "chat/NewChatManager.h"
#include "chat/ui/MDezadUzov.h"
#include "engine/storage/Files.h"
#include "support/GameTest.h"

namespace {

using ChatTexts = GameTest;
using Filter = FilterSensitiveWords;

TEST_F(ChatTexts, TheFirstListedWordIsMasked) {
    // This must come before Initialize: with no word list the filter returns the text unchanged.
    EXPECT_EQ(Filter::CheckSensitiveWords("idiot"), "idiot") << "nothing is loaded yet";
    // Both CRLF and LF end a word, and the blank line adds none. Spaces belong to the word, so
    // "end " does not mask a plain "end".
    Filter::Initialize("ab\r\nabc\r\n\r\n外挂\nend \n");
    // At one position the word listed first wins, not the longest: in "xabcx" it is "ab" that is
    // masked and the "c" stays. Stars count characters, not bytes, and case matters.
    const std::pair<const char*, const char*> cases[] = {
        {"xabcx", "x**cx"}, {"abab", "****"}, {"AB a", "AB a"}, {"买外挂", "买**"}, {"end", "end"}, {"", ""}};
    for (auto [text, masked] : cases) {
        EXPECT_EQ(Filter::CheckSensitiveWords(text), masked);
        EXPECT_EQ(Filter::isSensitiveWords(text), std::string(text) != masked) << text;
    }
}

TEST_F(ChatTexts, NoEmoticonIsFiltered) {
    Filter::Initialize();
    EXPECT_TRUE(Filter::isSensitiveWords("idiot"));
    const auto index = MDezadUzov::ReadIndex(*engine::Assets::GetText("texts/emoji.txt"));
    EXPECT_EQ(index.size(), 17u);
    for (auto& [code, info] : index) EXPECT_FALSE(Filter::isSensitiveWords("<t=1," + code + ">")) << code;

    // Only the first row for "[a]" survives. The second "[a]" does not replace its 0.5, row c has
    // an unreadable number and row d has too few columns.
    const auto damaged =
        MDezadUzov::ReadIndex("h\na\t[a]\t1\t0\t0\t0.5\nb\t[a]\t1\t0\t0\t1\nc\t[c]\t1\tx\t0\t1\nd\n");
    ASSERT_EQ(damaged.size(), 1u);
    EXPECT_EQ(damaged.at("[a]").size, 0.5f);
    EXPECT_EQ(NewChatManager::getBaseFaceName("x#3"), "bqjy");
    for (const char* none : {"x", "#0", "#9", "#a"}) EXPECT_EQ(NewChatManager::ParseFaceIndex(none), 0);
}

TEST_F(ChatTexts, RepliesThatCannotBeReadHaveStatus0) {
    const auto events =
        EventInfoJson::Parse(R"({"status":"1","data":[{"id":3,"message":"6-A-B-C","time":"t","type":"1"}]})");
    ASSERT_EQ(events.SysInfos.Count(), 1);
    EXPECT_EQ(events.SysInfos[0].realmsg, "A已经加入B公会！");
    EXPECT_EQ(EventInfo::Parse("6"), "已经加入公会！");
    EXPECT_EQ(EventInfo::Parse(" 6-A-B"), "");
    EXPECT_EQ(LikeInfo::Parse(R"({"status":0,"msg":"no"})").msg, "no");
    // The three statuses are added up, so one line covers three parsers. A status of 1 must not
    // survive when the data behind it is missing or malformed.
    for (const char* bad : {"", "[]", "{}", "x", R"({"status":1})", R"({"status":1,"data":[7]})",
                            R"({"status":1,"data":{"num":"x"}})"})
        EXPECT_EQ(
            EventInfoJson::Parse(bad).status + ChatInfo::Parse(bad).status + LikeInfo::Parse(bad).status, 0)
            << bad;
}

TEST_F(ChatTexts, DamagedConversationsHarmNoOther) {
    const std::string folder = data + "/chat/";
    engine::Files::MakeFolder(folder);
    // Five fields are too few for a conversation, and this file is gone after loading.
    engine::Files::Write(folder + "1", "1|a|b|2|3");
    // The field count is right but the fourth is no number: the conversation is not loaded, yet
    // its file stays.
    engine::Files::Write(folder + "2", "2|a|b|x|0|0|0");
    // Seven fields are followed by messages of five. The message starting with "x" is dropped,
    // "kept" is still read in step, and the trailing "3|0" is too short to be a message.
    engine::Files::Write(folder + "3", "3|Mira|head|4|9|14|1|x|0||lost|0|3|0||kept|0|3|0");
    Ref<ChatManager> store = ChatManager::Instance();
    EXPECT_FALSE(engine::Files::Exists(folder + "1"));
    EXPECT_TRUE(engine::Files::Exists(folder + "2"));
    ASSERT_EQ(store->ChatMsgDatas.size(), 1u);
    EXPECT_EQ(ChatManager::MakeChatDataStr(*store->GetMsgData(3)), "3|Mira|head|4|0|14|1|3|0||kept|0");
}

}  // namespace
