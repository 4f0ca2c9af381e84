/*
 * Checks the lenient JSON reader, its text writers, path lookup and typed access, and the packed
 * binary form of the same node tree. Text cases mostly go through Compact, which parses and writes
 * again, so the expected strings show what the reader made of the input. Packed cases go through
 * Hex, which writes bytes, reads them back and compares both trees before it returns the bytes for
 * comparison. Malformed input is expected to end in JsonError, while a lookup by path that finds
 * nothing gives an empty node.
 */
#include <gtest/gtest.h>

#include "data/base/SimpleMyJson.h"
#include "data/base/SimpleMyJsonBinary.h"

using namespace KXOrvelPlugin;
using Node = SimpleMyJson::Node;

namespace {

// An empty node means that the text held no value at all. It is told apart from the literal null,
// which is a real node and prints as "null".
std::string Compact(const std::string& json) {
    std::string text;
    Node node = SimpleMyJson::Parse(json);
    if (!node) return "none";
    node->ConvertToString(text);
    return text;
}

TEST(Json, LenientReading) {
    // Members without a quoted key or without a value are dropped, and containers left open are
    // closed at the end of the text. An escaped n becomes the plain letter n, not a line break. A
    // line break inside a number is skipped, so "1\n2" is 12. Numbers print with up to 15
    // significant digits, which rounds 1234567890123456 to 1.23456789012346E+15.
    const std::pair<const char*, const char*> cases[] = {
        {"", "none"},
        {" \t\r\n", "none"},
        {"   7", "7"},
        {"TRUE", "true"},
        {"False", "false"},
        {"nUll", "null"},
        {"{a:1}", "{}"},
        {"{\"a\"}", "{}"},
        {"{\"a\":1,\"b\":}", "{\"a\":1}"},
        {"[1,,2]", "[1,2]"},
        {"[1 2]", "[1,2]"},
        {"[1,2", "[1,2]"},
        {"{\"a\":[1", "{\"a\":[1]}"},
        {"{\"a\":\"x", "{\"a\":\"x\"}"},
        {"{\"a", "{}"},
        {"{\"a}1", "{}"},
        {"\"a\\n\\/\\\\\\\"\"", "\"an/\\\\\\\"\""},
        {"\"\\u0041\\u4f60\"", "\"A你\""},
        {"\"\\ud83d\\ude00\"", "\"😀\""},
        {"1\n2", "12"},
        {"[1\t]", "[1]"},
        {"{\"a\" : {\"b\":[ ]} } rest", "{\"a\":{\"b\":[]}}"},
        {"-0.5e1", "-5"},
        {"1234567890123456", "1.23456789012346E+15"},
        {"[0.1,1e15,0.00001,123456789012345,-7,1.5]", "[0.1,1E+15,1E-05,123456789012345,-7,1.5]"}};
    for (auto& [json, wanted] : cases) EXPECT_EQ(Compact(json), wanted) << json;
}

TEST(Json, WhatCanNotBeRead) {
    // A tab between digits is an error, unlike the line break accepted above. A repeated key is
    // refused too, rather than letting the later one win.
    for (std::string json :
         {"x", "]", "[}", "[:", "1\t2", "{\"a\":1,\"a\":2}", "\"\\u00zz\"", "+", "1e999x", "[nul]"}) {
        try {
            SimpleMyJson::Parse(json);
            ADD_FAILURE() << json;
        } catch (const JsonError& e) {
            // The message carries the whole input, not just the place where reading stopped.
            EXPECT_EQ(e.what(), "parse err:" + json);
            // rethrow_if_nested throws only when a cause is attached, so this checks that the
            // original error is kept inside the JsonError.
            EXPECT_THROW(std::rethrow_if_nested(e), std::exception);
        }
    }
}

TEST(Json, ManyContainersInEachOtherAreRefused) {
    // 500 levels are the limit. The input has no closing brackets; the reader supplies them, hence
    // the 500 in the output.
    EXPECT_EQ(Compact(std::string(500, '[')), std::string(500, '[') + std::string(500, ']'));
    EXPECT_THROW(SimpleMyJson::Parse(std::string(501, '[')), JsonError);
    std::string objects;
    // Objects count towards the same limit. Without it, a recursive reader could run out of stack
    // on this text instead of throwing.
    for (int i = 0; i < 2'000'000; i++) objects += "{\"a\":";
    EXPECT_THROW(SimpleMyJson::Parse(objects), JsonError);
    // Many beside each other are none in each other.
    std::string flat = "[";
    for (int i = 0; i < 2000; i++) flat += "[1],";
    // The depth has to go down again when an inner array closes, or this list would hit the limit
    // after some 500 items. The last comma adds no item.
    EXPECT_EQ(SimpleMyJson::Parse(flat)->GetListCount(), 2000);
}

TEST(Json, FourWaysOfWriting) {
    Node node = SimpleMyJson::Parse("{\"k\":[1,2],\"e\":{}}");
    std::string text;
    node->ConvertToStringWithFormat(text, 0);
    // The second argument is the starting indent. Members of the root stay at column 0, the items
    // of an inner container move in by four, and its closing bracket lines up with those items. An
    // empty container still takes two lines.
    EXPECT_EQ(text, "{\n\"k\":[\n    1,\n    2\n    ],\n\"e\":{\n    }\n}");
    text.clear();
    node->ConvertToStringPhp(text);
    EXPECT_EQ(text, "Array(\"k\"=>Array(1,2),\"e\"=>Array())");
    text.clear();
    node->ConvertToStringPhpWithFormat(text, 0);
    EXPECT_EQ(text, "Array(\n\"k\"=>Array(\n    1,\n    2\n    ),\n\"e\"=>Array(\n    )\n)");
}

TEST(Json, Paths) {
    Node root = SimpleMyJson::Parse(
        R"({"a":{"b":5,"c.d":6},"list":[{"name":"x"},{"name":"y"},3],"s":"12","t":true,"n":null})");
    auto& object = root->asDict();
    // Dots, brackets and quotes are interchangeable ways to name a step, and a leading space or
    // dot is skipped, so each spelling reaches the 5.
    for (const char* path : {"a.b", "a[b]", "a[\"b\"]", "[a].b", "\"a\".b", " .a.b", "a[[b]]"}) {
        ASSERT_TRUE(root->Get(path)) << path;
        EXPECT_EQ(root->Get(path)->AsInt(), 5) << path;
    }
    // Quotes keep the dot inside the key; without them "c.d" would be two steps.
    EXPECT_EQ(root->Get("a[\"c.d\"]")->AsInt(), 6);
    EXPECT_EQ(root->Get("list[1].name")->AsString(), "y");
    EXPECT_EQ(root->Get(""), root);
    // A path that is well formed but leads nowhere gives an empty node, even when it tries to step
    // into a text or a number. "list" is the one that exists.
    for (const char* path : {"list[5]", "list[-1]", "list", "s.b", "x", "x.y", "a.b.c"})
        EXPECT_EQ(static_cast<bool>(root->Get(path)), std::string(path) == "list") << path;
    // A broken path throws instead: no name, an open bracket or quote, or a word used as an array
    // index.
    for (const char* path : {" .", "[a", "\"a", "list[x]"}) EXPECT_THROW(root->Get(path), JsonError) << path;
    // The type of the default picks the conversion, so the text "12" comes back as the number 12.
    // The default itself is used only when the path finds nothing.
    EXPECT_EQ(object.Get("s", 7), 12);
    EXPECT_EQ(object.Get("zz", 7), 7);
    EXPECT_EQ(object.Get("a.b", ""), "5");
    EXPECT_TRUE(object.Get("t", false));
    // A value that exists but cannot be converted throws; it does not fall back to the default.
    EXPECT_THROW(object.Get("a", 1), JsonError);
    EXPECT_THROW(object.Get("a", static_cast<const char*>(nullptr)), JsonError);
}

TEST(Json, ValuesAndChanges) {
    auto number = [](auto value) { return Node(new SimpleMyJson::JsonNodeValueNumber(value)); };
    Node null = SimpleMyJson::Parse("null");
    EXPECT_TRUE(number(true)->AsBool());
    EXPECT_THROW(number(true)->AsInt(), JsonError);
    EXPECT_THROW(null->AsDouble(), JsonError);
    EXPECT_EQ(null->AsString(), "null");
    // Fractions are cut towards zero, and numbers too large for an int stop at its maximum.
    EXPECT_EQ(number(-2.9)->AsInt(), -2);
    EXPECT_EQ(number(1e12)->AsInt(), 2147483647);
    try {
        SimpleMyJson::Parse("\"1.5\"")->AsInt();
        ADD_FAILURE();
    } catch (const JsonError& e) {
        // A text has to hold a whole number to become an int. The cutting of fractions applies to
        // number nodes only.
        EXPECT_STREQ(e.what(), "1.5 can't parse to int!");
    }

    Node object(new SimpleMyJson::JsonNodeObject), array(new SimpleMyJson::JsonNodeArray);
    object->SetDictValue("z", 1);
    object->SetDictValue("a", "text");
    // Setting a key again replaces the value but keeps its place, so "z" is still written first.
    object->SetDictValue("z", true);
    array->AddArrayValue(2.5);
    array->AddArrayValue("x");
    array->SetArrayValue(1, false);
    object->SetDictValue("l", array);
    // The object holds the same array, not a copy, so this late addition shows up in the object's
    // text below.
    array->AddArrayValue(array->GetArrayItem(0));
    EXPECT_EQ(object->ToString(), R"({"z":true,"a":"text","l":[2.5,false,2.5]})");
    // A missing index or key throws std::out_of_range, while using a node as the wrong kind throws
    // JsonError.
    EXPECT_THROW(array->SetArrayValue(9, 1), std::out_of_range);
    EXPECT_THROW(object->GetDictItem("q"), std::out_of_range);
    EXPECT_THROW(object->AddArrayValue(1), JsonError);
    EXPECT_THROW(Node()->AsInt(), JsonError);
    for (int i = 0; i < 40; i++) object->SetDictValue("k" + std::to_string(i), i);
    EXPECT_EQ(object->GetDictItem("k39")->AsInt(), 39);
    // The forty new keys join z, a and l.
    EXPECT_EQ(object->asDict().Count(), 43);
}

std::string Hex(const std::string& json, SimpleMyJsonBinary::StrDict* pub = nullptr, bool key = false,
                bool text = false) {
    std::string bytes, hex;
    SimpleMyJsonBinary::Write(bytes, SimpleMyJson::Parse(json), pub, key, text);
    for (unsigned char c : bytes) hex += "0123456789abcdef"[c >> 4], hex += "0123456789abcdef"[c & 15];
    // Read moves the view past what it consumed. An empty view afterwards proves that nothing was
    // left over or written twice.
    std::string_view stream = bytes;
    EXPECT_EQ(SimpleMyJsonBinary::Read(stream, pub)->ToString(), SimpleMyJson::Parse(json)->ToString());
    EXPECT_TRUE(stream.empty());
    return hex;
}

TEST(PackedJson, KnownBytes) {
    // The first byte counts the texts stored up front; the value follows. 60 is an object and 20
    // an array, with the number of members in the low bits.
    EXPECT_EQ(Hex("{}"), "0060");
    EXPECT_EQ(Hex("[]"), "0020");
    EXPECT_EQ(Hex("{\"accounts\":[]}"), "01086163636f756e747361e10020");
    // 27 is an array of seven. -300 is 85 2c01: the mark holds sign and width, then the magnitude
    // 0x012c follows with its low byte first. 1.5 is a3 and a four-byte float.
    EXPECT_EQ(Hex("[5,-300,1.5,true,false,null,0]"), "00278005852c01a30000c03f9890888000");
    EXPECT_EQ(Hex("{\"a\":\"b\"}"), "0061c161c162");
    // "ab" is stored once up front and e100 points to it twice. Short texts such as "é" stand in
    // place as c2 plus two bytes, so the length counts bytes, not characters.
    EXPECT_EQ(Hex("[\"ab\",\"ab\",\"\",\"é\"]"), "0102616224e100e100c0c2c3a9");
    auto list = [](int count) {
        std::string json = "[";
        for (int i = 0; i < count; i++) json += "null ";
        return json + "]";
    };
    // Up to 31 items fit into the five low bits of the mark, giving 3f. For 32 the mark is 00 and
    // one count byte follows; for 300 it is 01 with two bytes.
    EXPECT_EQ(Hex(list(31)).substr(0, 6), "003f88");
    EXPECT_EQ(Hex(list(32)).substr(0, 8), "00002088");
    EXPECT_EQ(Hex(list(300)).substr(0, 10), "00012c0188");
    std::string texts = "[";
    for (int i = 0; i < 200; i++) texts += "\"t" + std::to_string(i) + "\",";
    EXPECT_EQ(Hex(texts + "]").substr(0, 4), "80c8");
    // The magnitude of the smallest int, 0x80000000, does not fit a signed 32-bit number, so it
    // has to be handled without negating an int.
    EXPECT_EQ(Hex("[2147483647,-2147483648]"), "002283ffffff7f8700000080");
    std::string large;  // whole numbers beyond 32 bits are stored as the limit
    SimpleMyJsonBinary::Write(large, SimpleMyJson::Parse("99999999999"));
    // The length is given because the data starts with a zero byte, which would otherwise end the
    // string at once.
    EXPECT_EQ(large, std::string("\0\x83\xff\xff\xff\x7f", 6));
}

TEST(PackedJson, PublicDictionary) {
    SimpleMyJsonBinary::StrDict pub({"name"});
    // f1 points into the public dictionary and e1 into the texts of this stream. With neither flag
    // set, "level" goes into the stream and the dictionary does not grow.
    EXPECT_EQ(Hex("{\"name\":\"level\"}", &pub), "01056c6576656c61f100e100");
    // With the key flag, a new key is added to the dictionary instead. "level" gets index 1 and
    // the stream carries no texts, so a reader needs the same dictionary.
    EXPECT_EQ(Hex("{\"level\":\"name\"}", &pub, true), "0061f101f100");
    EXPECT_EQ(Hex("[\"new\"]", &pub, false, true), "0021f102");
    EXPECT_EQ(pub.Texts(), (std::vector<std::string>{"name", "level", "new"}));
    std::string stream;
    // Asking for texts to go into a public dictionary without passing one is an error.
    EXPECT_THROW(SimpleMyJsonBinary::Write(stream, SimpleMyJson::Parse("[\"new\"]"), nullptr, false, true),
                 JsonError);
}

TEST(PackedJson, WhatIsReadIsWrittenTheSame) {
    using namespace std::string_view_literals;
    // Mark 87 announces a negative number of four bytes, here 0xfd7f0001, which is beyond the
    // range of an int. Values are compared rather than bytes, so the writer may choose another
    // form.
    for (std::string_view bytes : {"\0\x87\1\0\x7f\xfd"sv}) {
        std::string_view stream = bytes;
        Node node = SimpleMyJsonBinary::Read(stream);
        std::string again;
        SimpleMyJsonBinary::Write(again, node);
        std::string_view second = again;
        EXPECT_EQ(SimpleMyJsonBinary::Read(second)->ToString(), node->ToString());
    }
}

TEST(PackedJson, DamagedBytesThrow) {
    std::string whole;
    SimpleMyJsonBinary::Write(
        whole, SimpleMyJson::Parse(R"({"name":"Kestor","list":[1,2.5,{"deep":["name",null]}]})"));
    // Each shorter beginning of a good stream must throw, the empty one included. This catches a
    // read that does not check how many bytes are left.
    for (size_t length = 0; length < whole.size(); length++) {
        std::string_view stream(whole.data(), length);
        EXPECT_THROW(SimpleMyJsonBinary::Read(stream), JsonError) << length;
    }
    using namespace std::string_view_literals;
    // An unknown length, a text beyond the dictionary, a long count, a long index, one key twice, a long
    // array, no number.
    for (std::string_view bytes :
         {"\xe0"sv, "\0\xe1\0"sv, "\0\x1f"sv, "\0\xe5\0\0\0\0\0"sv, "\0\x62\xc1k\xc1k\x80\0\x80\0"sv,
          "\0\x07\xff\xff\xff\xff\xff\xff\xff\xff"sv, "\0\xa3\1\0\xff\xff"sv}) {
        std::string_view stream = bytes;
        // A length or index in the stream is only a claim. Even a count of eight ff bytes has to
        // end in JsonError, not in a failed allocation.
        EXPECT_THROW(SimpleMyJsonBinary::Read(stream), JsonError);
    }
    // 21 is an array of one item, so this nests 100000 deep. Without a depth limit, recursion
    // could exhaust the stack before the reader noticed the missing end.
    std::string deep = std::string(1, '\0') + std::string(100000, '\x21');
    std::string_view stream = deep;
    EXPECT_THROW(SimpleMyJsonBinary::Read(stream), JsonError);
}

}  // namespace
