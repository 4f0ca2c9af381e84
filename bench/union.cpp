// A president who opens the list of a full guild of the highest level.
#include "bench/Played.h"
#include "data/base/JsonValue.h"
#include "save/MyGuild.h"
#include "support/UnionTest.h"

namespace {

struct FullMemberList : Played<UnionTest> {
    double Measure() {
        constexpr int kMembers = 50;
        Found();
        // The player's own entry, taken from the answer to the same request, is the pattern for
        // the other members, so these have the same fields.
        const JsonValue me = JsonValue::Parse(Ask(
            [](auto answer) { UnionManager::GetUnionMembers(MyGuild::MyUnionID(), answer); }))["data"]
                                 .Items()
                                 .at(0);
        JsonValue members = JsonValue::List().Add(me);
        // The player stays first and 49 others follow with the numbers 1 to 49, which makes Row49
        // the last row.
        for (int i = 1; i < kMembers; i++)
            members.Add(JsonValue::Parse(me.ToString())
                            .Set("uid", i)
                            .Set("role_name", "Member " + NumberText(i))
                            .Set("post", UnionPost::Ordinary));
        local->React("getAllianceUsers",
                     {.text = JsonValue::Object().Set("status", 1).Set("data", members).ToString()});
        // The answer was made beforehand, so only opening the panel and two frames are timed.
        const double seconds = ProcessorSeconds([&] {
            UIManagerBase::Instances->OpenPanel(PanelName::UnionMembersManager_Window, true, true);
            Frames(2);
        });
        EXPECT_TRUE(Sees("MemberList/Row" + NumberText(kMembers - 1)));
        // Seconds times 60 are frames: 0.025 s gives 1.5, within the limit of 2 below.
        return seconds * 60;
    }
};
const Compare members("opening a guild's list of 50 members", "one frame at 60 a second", AtMost(2),
                      Play<FullMemberList>);

}  // namespace
