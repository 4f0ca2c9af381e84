// What a label draws in place of the text that it is given.
#include "engine/ui/Catalogue.h"
#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/storage/Files.h"
#include "engine/ui/Label.h"
#include "engine/ui/Painter.h"
#include "support/GameTest.h"

using namespace engine;

class CatalogueTest : public GameTest {
protected:
    // Drops the folders that the base class has set up, so only texts written by the test can
    // answer.
    void SetUp() override {
        GameTest::SetUp();
        Assets::ClearFolders();
    }
    /// In place of the game's own.
    void Write(const std::string& texts) {
        // The file has to be on disk before its folder is added. Clearing first drops what was
        // read before, so a test may call this more than once.
        const std::string file = data + "/texts/english/test.txt";
        Files::MakeFolder(data + "/texts/english");
        ASSERT_TRUE(Files::Write(file, texts));
        Assets::ClearFolders();
        Assets::AddFolder(data);
    }
};

TEST_F(CatalogueTest, WholeTextsAndPatterns) {
    // A given text starts its line and what is said instead stands indented below. {n} takes a
    // number, other places take words, and {n:star|stars} picks a word by the number. The \n is
    // two characters here, as the string is raw, and stands for a line break; {{ stands for a
    // brace.
    Write(R"(# A remark
网络异常
  No connection
Are you sure to quit?\nYes
  Quit the game?
Star Rating{n}以上
  {n} {n:star|stars} or more
{name}加入了公会
  {name} has joined the guild
Get{item}*{n}个
  You get {n} × {item}
金币
  Gold
Cost {n}
  Costs {n}
Cost {n} yuan
  Costs ${n}
Cost {n}Ten thousand
  Costs {n}0K
Over on {month}月{n}
  Over on {n} {month}
{hours}hour{n}min
  {hours} {n}m
Set {{a}
  Set {{b}
+{n}~{n2}
  +{n} to {n2}
{n}({n2})
  {n} ({n2})
)");
    // Numbers get their thousands grouped after the text is put together: 120 before "0K" becomes
    // 1200K and then 1,200K. 71 hours are 2 * 24 + 23, hence "2d 23h". An {item} is itself looked
    // up, so 金币 becomes Gold, while a {name} stays as given. "2025/13/02" has no such month, so it
    // is no date and its first number is grouped like others. A pattern must fit the whole text:
    // "Cost 6 yuan." with its full stop stays as it is.
    const struct {
        const char *given, *said;
    } cases[] = {
        {"网络异常", "No connection"},
        {" 网络异常 ", "No connection"},  // blanks at the ends don't count
        {"Are you sure to quit?\nYes", "Quit the game?"},
        {"Star Rating3以上", "3 stars or more"},
        {"Star Rating1以上", "1 star or more"},
        {"Star Rating以上", "Star Rating以上"},
        {"金币加入了公会", "金币 has joined the guild"},  // a player's name, not the currency
        {"Get金币*1,200个", "You get 1,200 × Gold"},
        {"GetSword*2个", "You get 2 × Sword"},
        {"Cost 12:30", "Costs 12:30"},
        {"Cost 6 yuan", "Costs $6"},  // the closer pattern is meant
        {"Cost 6 yuan.", "Cost 6 yuan."},
        {"Set {a}", "Set {b}"},
        {"12 / 30", "12/30"},
        {"Gold 8.0%, 0.05 / 1.20", "Gold 8%, 0.05/1.20"},
        {"Gold 1.0.2", "Gold 1.0.2"},
        {"+8~32", "+8 to 32"},
        {"995(-5)", "995 (-5)"},
        {"3.00%", "3%"},
        {"3.20%", "3.20%"},
        {"50001000", "50,001,000"},
        {"999/1200", "999/1,200"},
        {"<b>Gold</b>-25000\nNothing 4000", "<b>Gold</b>-25,000\nNothing 4,000"},
        {"Cost 1200", "Costs 1,200"},
        {"Cost 120Ten thousand", "Costs 1,200K"},
        {"4321加入了公会", "4321 has joined the guild"},
        {"0.12345 #123456 v1234", "0.12345 #123456 v1234"},
        {"2025/03/02", "2 March 2025"},
        {"2025-03-02 12:00:17", "2 March 2025, 12:00"},
        {"2025/13/02", "2,025/13/02"},
        {"Over on 3月9", "Over on 9 March"},
        {"71hour59min", "2d 23h 59m"},
        {"23hour5min", "23h 5m"},
        {"Chip x10", "Chip ×10"},
        {"x2", "×2"},
        {"x10000", "×10,000"},
        {"30%", "30%"},
        {"(+364)", "(+364)"},
        {"<b>金币</b>(+5)\n(+6)", "<b>Gold</b> (+5)\n(+6)"},
        {"Nothing is said of this", "Nothing is said of this"},
        {"", ""},
    };
    for (int time = 0; time < 2; time++)  // the second answer is remembered
        for (auto& c : cases) EXPECT_EQ(Catalogue::Say(c.given), c.said) << c.given;
    // Texts that the catalogue doesn't know are drawn as given and must not be logged as errors.
    EXPECT_EQ(Errors(), "");
}

TEST_F(CatalogueTest, ALabelKeepsItsTextAndDrawsTheOther) {
    // The word before the bar is a topic. Such an entry counts only for labels with that topic, so
    // 3分 can be points in one place and minutes in another.
    Write(
        "取消\n  Cancel, please\n{n}分\n  {n} points\nminutes|{n}分\n  {n} min\n"
        "cost|{n}/{n2}\n  {n2}/{n}\nfragments|{hero}\n  Fragments of {hero}\n");
    Ref<Object> object = Object::Make("Text");
    Ref<Label> label = object->Add<Label>();
    label->SetText("取消");
    EXPECT_EQ(label->Text(), "取消");
    EXPECT_EQ(label->Drawn(), "Cancel, please");
    // Six letters, a comma, a blank and six letters more: the layout is made from the drawn text,
    // and its blank counts as a glyph.
    EXPECT_EQ(label->Laid().glyphs.size(), 14u);
    label->topic = "minutes";
    label->SetText("取消 ");
    EXPECT_EQ(label->Drawn(), "Cancel, please") << "the topic has no text of its own";
    label->SetText("3分");
    EXPECT_EQ(label->Drawn(), "3 min");
    label->topic = "";
    // Only the topic has changed since the last answer, and no SetText has run. An answer kept for
    // the text alone would still say "3 min".
    EXPECT_EQ(label->Drawn(), "3 points") << "the same text, asked anew";
    label->topic = "minutes";
    label->SetText("12/500");
    // The topic "minutes" has no pattern with a slash, so the numbers stay as they are.
    EXPECT_EQ(label->Drawn(), "12/500");
    label->topic = "fragments";
    label->SetText("取消");
    // The {hero} place takes 取消, which the catalogue knows, so what fills the place is put into
    // English as well.
    EXPECT_EQ(label->Drawn(), "Fragments of Cancel, please");
    label->topic = "cost";
    label->SetText("12/501");
    EXPECT_EQ(label->Drawn(), "501/12") << "with a topic numbers alone are looked up, too";
    label->topic = "";
    label->SetText("4分");
    EXPECT_EQ(label->Drawn(), "4 points");
    label->SetText("取消");
    label->typed = true;
    // Setting the flag is enough: the text was set before it, and the answer must still change.
    EXPECT_EQ(label->Drawn(), "取消");
    EXPECT_EQ(label->Laid().glyphs.size(), 2u) << "what a player types is drawn as it stands";
}

TEST_F(CatalogueTest, ASpanOfTimeIsDrawnAsShortAsItIs) {
    Write(
        "New goods:{span}\n  New goods in {span}\nOver\n  It is over\n"
        "box|00:00:00\n  Ready\n");
    // Under the topic "span" leading zero hours go, and minutes lose their leading zero only when
    // they come first. 105 hours are 4 * 24 + 9, and once there are days the seconds are left out.
    // "4:5" is read as minutes and seconds. With "ago" behind it the text is no span and stays,
    // while "Over" has no entry under the topic and takes the general one.
    const struct {
        const char *given, *said;
    } cases[] = {
        {"00:00:07", "0:07"},
        {"00:04:23", "4:23"},
        {"01:04:23", "1:04:23"},
        {"23:59:59", "23:59:59"},
        {"105:59:49", "4d 9h 59m"},
        {"4:5", "4:05"},
        {"00:04:23 ago", "00:04:23 ago"},
        {"Over", "It is over"},
        {"", ""},
    };
    for (auto& c : cases) EXPECT_EQ(Catalogue::Say(c.given, "span"), c.said) << c.given;
    EXPECT_EQ(Catalogue::Say("0:54:00", "box"), "54:00");
    // The topic's own entry for this exact text goes before the shortening, which would otherwise
    // make a time of it.
    EXPECT_EQ(Catalogue::Say("00:00:00", "box"), "Ready");
    // A share is cut off, not rounded: 9.89% would round to 10%.
    EXPECT_EQ(Catalogue::Say("9.89%", "share"), "9%");
    // A {span} place shortens its time without a topic, because the pattern already says what it
    // is.
    EXPECT_EQ(Catalogue::Say("New goods:00:04:23"), "New goods in 4:23");
    EXPECT_EQ(Catalogue::Say("00:04:23"), "00:04:23") << "it may be a time of day";
}

TEST_F(CatalogueTest, MistakesNameTheirLine) {
    Write(R"(One
Two
  2
  Three
Two
  Zwei
{n} heroes
  {m} heroes
{n}{item}
  {n} {item}
{n} days
  {n:day}
{n}
  {n}.
Open {
  Open
)");
    std::string all;
    // A mistake in the answer carries the answer's line, as 8 for {m} and 12 for {n:day}. One in
    // the given text carries that text's line, as 9 and 13. The list comes in the order of the
    // file.
    for (auto& e : Catalogue::Read()) all += std::to_string(e.line) + " " + e.text + "\n";
    const std::string file = data + "/texts/english/test.txt";
    EXPECT_EQ(all,
              "1 what is said instead is missing; it stands indented below\n"
              "4 there is no given text above this one\n"
              "5 this text is in " +
                  file +
                  ":2 already\n"
                  "8 the given text has no {m}\n"
                  "9 two places side by side can't be told apart\n"
                  "12 a word that counts is written {n:one|many}\n"
                  "13 a text with places needs a word by which it is found\n"
                  "15 a { without its }; a brace itself is written {{\n");
}
