// The guild's requests, readers and rules, without its panels.
#include "engine/net/WebRequest.h"
#include "net/replies/ListReplies.h"
#include "save/MyGuild.h"
#include "support/UnionTest.h"
#include "union/UnionShopStock.h"
#include "union/ui/CreateAnUnionWindow.h"

using UnionRules = UnionTest;

TEST_F(UnionRules, RequestsCarryTheirArgumentsInTheServicesOrder) {
    // Leaves out the call's final argument, so the expected texts below don't cover it. Writing `i
    // + 1 < size()` keeps the loop from running when there are no arguments, where `size() - 1`
    // would wrap around.
    auto last = [&] {
        std::string text = local->Calls().back().operation;
        const auto& arguments = local->Calls().back().arguments;
        for (size_t i = 0; i + 1 < arguments.size(); i++) text += " " + PhoneText(arguments[i]);
        return text;
    };
    UnionManager::GetUnionInfo("id", "1024", {});
    // Neither of these may reach the service: "ID" is not the accepted "id", and 99999999999
    // doesn't fit a 32-bit int. The check on `last()` proves it, since the newest call is still
    // the one for 1024.
    for (auto [type, argument] : {std::pair{"ID", "7"}, {"id", "99999999999"}})
        UnionManager::GetUnionInfo(type, argument, {});
    EXPECT_EQ(last(), "queryAllianceById 1024");
    UnionManager::ModifyUnionInfo(7, UnionModifyType::prefix, 2, "St\"ar", {});
    EXPECT_EQ(last(), R"(modifyAllianceInfo 7 prefix {"value":"St\"ar","index":2})");
    // The service wants the position before the member, so -1 and "123" change places on the way.
    UnionManager::ChangeUnionPost(7, "123", -1, {});
    EXPECT_EQ(last(), "changeAlliancePosition 7 -1 123");
    UnionManager::AddWorldMsg("7", 3, "Ann", "hello", {});
    EXPECT_EQ(last(), "addAllianceSystemMessage 0 1001_Ann_hello");

    // Echoes the address as the reply, so the answer to `CreatUnion` is the very URL that it asked
    // for.
    WebRequest::SetAnswerer([](const std::string& address, auto&, std::string& bytes, std::string&) {
        bytes = address;
        return true;
    });
    const std::string url = Ask([](auto answer) { UnionManager::CreatUnion("a&b", "hz_01", "8", answer); });
    // The "&" of the name has to arrive as %26, or it would end the parameter early.
    EXPECT_NE(url.find("njvvzqdDcei=25&name=a%26b&icon=hz_01&fighting="), std::string::npos) << url;
}

TEST_F(UnionRules, AMalformedReplyCountsAsAFailedOne) {
    // A good reply mixes plain and quoted numbers, gives the text "false" for no members, and
    // holds `prefix` as JSON inside a string, with its keys out of order.
    const std::string guild =
        R"({"status":"1","msg":"","data":{"pre_exit_time":null,"members":"false","alliance":{"id":"77","level":1,"name":"A",)"
        R"("role_name":"B","ownerId":5,"update_time":"","create_time":"","current_count":1,"money":2,"total_count":3,"update_contribution":4,)"
        R"("update_money":5,"daily_money":6,"contribution":7,"prefix":"{\"2\":\"Guard\",\"1\":\"Recruit\"}"}}})";
    const UnionJsonSingle whole = UnionJsonSingle::Parse(guild);
    EXPECT_EQ(whole.info->id, 77);
    // Sorted by key: "1" gives Recruit first, though "2" stands before it in the text.
    EXPECT_EQ(engine::Join(whole.info->Levelprefix, ","), "Recruit,Guard");
    EXPECT_TRUE(whole.members.value().empty());
    // Each pair spoils one spot of the good reply: a bare false, a fraction as id, titles numbered
    // 2 and 3 with no 1, a missing field, a null name. Any one of them must drop the whole guild
    // and leave status 0.
    for (auto [good, bad] : {std::pair{"\"false\"", "false"},
                             {"\"77\"", "7.5"},
                             {"\\\"1\\\"", "\\\"3\\\""},
                             {"\"money\":2,", ""},
                             {"\"A\"", "null"}}) {
        const UnionJsonSingle reply = UnionJsonSingle::Parse(Replace(guild, good, bad));
        EXPECT_TRUE(reply.status == 0 && !reply.info) << bad;
    }
    // A refusal without data is still well formed, so its status and message survive.
    const UnionJsonAll refused = UnionJsonAll::Parse(R"({"status":4003,"msg":"taken"})");
    EXPECT_TRUE(refused.status == 4003 && refused.msg == "taken" && !refused.infos);
    EXPECT_TRUE(UnionApplyInfoList::Parse(R"({"status":5,"data":[]})").applyInfos);
    EXPECT_EQ(RedPackJson::Parse(R"({"status":1,"data":{"redPacks":[]}})").status, 0);
    EXPECT_EQ(GetRedPackJson::Parse(R"({"status":4028,"data":[{"uid":1,"name":"A"}]})").ranks.Count(), 1);

    // The leading number picks the sentence and the parts after it fill the names. The "<" of a
    // name becomes a full-width one, so that it can't open a tag inside the coloured text.
    EXPECT_EQ(Dynamicmsg::Parse("3-Ann-<b>"),
              "<color=#EEAE04FF>Ann</color>被<color=#EEAE04FF>＜b></color>踢出公会");
    EXPECT_EQ(Dynamicmsg::Parse("4"), "会长修改了公告");
    EXPECT_EQ(Dynamicmsg::Parse("10-Ann"), "");
}

TEST_F(UnionRules, TitlesPresenceAndNames) {
    // 500 is the first contribution that earns Lv2; 499 still gives Lv1.
    for (auto [contribution, title] : {std::pair{499, "Lv1"}, {500, "Lv2"}, {9999, "Lv4"}, {2000000, "Lv5"}})
        EXPECT_EQ(UnionHall::TitleOf({.contribution = contribution}), title);
    // A level beyond the list takes the last title.
    EXPECT_EQ(UnionHall::GetPrefixByLevel(5, {"a", "b"}), "b");

    auto ago = [](double seconds) {
        return DateTimeText(TimeDataManager::NowTime().shown.AddSeconds(-seconds));
    };
    // The second time is the later one here, so the member counts as away. From 90 seconds on, the
    // whole units are counted and one is added: 3600 seconds are 1 + 1 = 2 hours, 86390 are 23 + 1
    // = 24 hours, 86400 are 2 days. After 31 days there is no text.
    for (auto [seconds, text] : {std::pair{30, "一分钟"},
                                 {90, "2分钟前"},
                                 {3600, "2小时前"},
                                 {86390, "24小时前"},
                                 {86400, "2天前"},
                                 {31 * 86400, ""}})
        EXPECT_EQ(UnionHall::GetOnLineStatus(ago(seconds + 5), ago(seconds)), text);
    EXPECT_EQ(UnionHall::GetOnLineStatus(ago(5), ago(9)), "在线");
    EXPECT_EQ(UnionHall::GetOnLineStatus("", ago(9)), "");
    // The seven days run from `enter_time`: 8 days pass and 6 don't, with the same exit a minute
    // ago. An exit older than the entry never counts as having left.
    EXPECT_TRUE(UnionHall::isChairmLeftSevenDays({.enter_time = ago(8 * 86400), .exit_time = ago(60)}));
    EXPECT_FALSE(UnionHall::isChairmLeftSevenDays({.enter_time = ago(6 * 86400), .exit_time = ago(60)}));
    EXPECT_FALSE(
        UnionHall::isChairmLeftSevenDays({.enter_time = ago(8 * 86400), .exit_time = ago(9 * 86400)}));

    // The result is the first run of forbidden characters, empty for a good name: "Team 7!" stops
    // at the space, before the "!" is reached, while "Go!!" gives both marks together.
    for (auto [name, illegal] :
         {std::pair{"星光,Team7", ""}, {"Team 7!", " "}, {"Go!!", "!!"}, {"Ａb", "Ａ"}})
        EXPECT_EQ(CreateAnUnionWindow::JudgeName(name), illegal);
}

TEST_F(UnionRules, TheStockIsKeptForTheDayAndTheGiftUntilAMonday) {
    using Stock = UnionShopStock;
    // Leftover and unreadable entries in the save must not keep the full stock of 12 from being
    // drawn.
    SaveDataManager::SaveData("40", "999_1_305_5_3_1_40;garbage");
    Stock::GetDailyGoodsData();
    ASSERT_EQ(Stock::LimitedGroupShopDataList.Count(), 12);
    const std::string drawn = SaveDataManager::GetGameArchiveDic("40");
    // A second call on the same day must leave the save as it was, or the goods would be drawn
    // anew.
    Stock::GetDailyGoodsData();
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("40"), drawn);

    // Buys one gift, lets the days pass, then clears before loading, so that the limit returned
    // already reflects the clearing.
    auto giftsLeftAfter = [&](int days) {
        Stock::RecordyetBuyNum(Stock::giftShop);
        PassHours(24 * days);
        Stock::ClearGiftDataOnMonday();
        Stock::GetDailyGoodsData();
        return Stock::giftShop.limit;
    };
    // The limit starts at 2 and the clock on a Wednesday: one bought leaves 1 on Thursday, and
    // four days later Monday restores 2.
    EXPECT_EQ(giftsLeftAfter(1), 1);
    EXPECT_EQ(giftsLeftAfter(4), 2) << "Monday";
    EXPECT_EQ(giftsLeftAfter(7), 2) << "also for one who comes on Mondays only";
    // Still the same Monday: the purchase stays counted, 2 - 1 = 1, because the clearing doesn't
    // repeat within the day.
    EXPECT_EQ(giftsLeftAfter(0), 1);
    EXPECT_EQ(giftsLeftAfter(1), 0);
    EXPECT_EQ(giftsLeftAfter(6), 2);
}

TEST_F(UnionRules, TheStandInChecksLimitsAndRights) {
    auto status = [&](auto request) { return URLbackInfo::Parse(Ask(request)).status; };
    auto join = [&](int guild) {
        return status([&](auto answer) { UnionManager::ApplyJoinUnion(guild, 100, answer); });
    };
    auto myGuild = [&] { return UnionIDinfo::Parse(Ask(UnionManager::GetUnionID)).id; };
    constexpr int kStrongGuild = 5;
    // Both are refused with 0; the sum checks the two at once.
    EXPECT_EQ(join(kFullGuild) + join(kStrongGuild), 0);
    EXPECT_EQ(join(kChoosyGuild), 1);
    // An accepted request doesn't make a member at once; the guild's id shows only after the 12
    // minutes that follow.
    EXPECT_EQ(myGuild(), 0);
    PassHours(0.2);
    EXPECT_EQ(myGuild(), kChoosyGuild);
    MyGuild::Set(kChoosyGuild);

    const std::string president = Guild().ownerId;
    // A plain member may neither remove the president nor change the notice, but may leave.
    EXPECT_EQ(status([&](auto answer) { UnionManager::ExitUnionInfo(kChoosyGuild, president, answer); }), 0);
    EXPECT_EQ(status([&](auto answer) {
                  UnionManager::ModifyUnionInfo(kChoosyGuild, UnionModifyType::notice, "Mine", answer);
              }),
              0);
    EXPECT_EQ(
        status([&](auto answer) { UnionManager::ExitUnionInfo(kChoosyGuild, UnionHall::MyUid(), answer); }),
        1);
    // Having just left, the player is refused even by the open guild; 24.1 hours later the same
    // request passes.
    EXPECT_EQ(join(kOpenGuild), 0);
    PassHours(24.1);
    EXPECT_EQ(join(kOpenGuild), 1);

    const PackInfo pack = RedPackJson::Parse(Ask([](auto answer) {
                              UnionManager::GetRedPack(kOpenGuild, answer);
                          })).packs.back();
    // The order matters: the first click takes the pack, the second on the same pack is told so.
    for (int expected : {1, GetRedPackJson::kTakenBefore})
        EXPECT_EQ(
            status([&](auto answer) { UnionManager::ClickRedPack(kOpenGuild, pack.uid, pack.time, answer); }),
            expected);
}
