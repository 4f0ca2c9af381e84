// The bytes on the wire, against examples that were written down by hand.
#include "chat/NetworkManager.h"
#include "chat/account/PasswordVault.h"
#include "chat/protocol/Requests.h"
#include "chat/protocol/Responses.h"
#include "net/replies/ListReplies.h"
#include "support/GameTest.h"

using namespace KXNet;
using namespace KXGame;

namespace {

// Compares what the chat protocol writes and reads with bytes spelled out by hand, from single
// numbers up to whole frames. Bytes turns spaced hex into a string and Zeros fills long blank
// stretches, so an expectation reads like a dump. DataStream is tested first, then the requests
// built on it, then DataHolder, which collects pieces and gives out messages. The JSON replies and
// the sealed password follow, where bad input has to give an empty result and no exception.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (const std::string& pair : Split(hex, ' ')) bytes += static_cast<char>(std::stoi(pair, nullptr, 16));
    return bytes;
}
std::string Zeros(size_t count) { return std::string(count, '\0'); }

using Wire = GameTest;

TEST_F(Wire, NumbersAndTextsHaveTheirForms) {
    const struct {
        bool bigEndian;
        void (*write)(DataStream&);
        const char* bytes;
    } cases[] = {
        {true, [](DataStream& s) { s.WriteUInt16(258); }, "01 02"},
        {false, [](DataStream& s) { s.WriteInt32(1); }, "01 00 00 00"},
        {true, [](DataStream& s) { s.WriteSInt32(-2); }, "FF FF FF FE"},
        {true, [](DataStream& s) { s.WriteUInt64(0x0102030405060708); }, "01 02 03 04 05 06 07 08"},
        {true, [](DataStream& s) { s.WriteFloat(1); }, "3F 80 00 00"},
        {true, [](DataStream& s) { s.WriteString8("é"); }, "02 C3 A9"},
        {true, [](DataStream& s) { s.WriteString16("abc"); }, "00 03 61 62 63"},
    };
    for (const auto& c : cases) {
        DataStream stream(c.bigEndian);
        c.write(stream);
        EXPECT_EQ(stream.ToByteArray(), Bytes(c.bytes)) << c.bytes;
    }

    DataStream tooLong(true);
    // One length byte allows 255, but 254 letters and the two bytes of "é" are 256. The text is
    // cut before the whole character, not through it, which leaves 254, or FE.
    tooLong.WriteString8(std::string(254, 'a') + "é");
    EXPECT_EQ(tooLong.ToByteArray(), Bytes("FE") + std::string(254, 'a'));

    // The length promises five bytes and three are there. The text ends where the data does, and
    // only the next read throws.
    std::string cut = Bytes("00 05 61 62 63");
    DataStream reader(cut, true);
    EXPECT_EQ(reader.ReadString16(), "abc");
    EXPECT_THROW(reader.ReadByte(), EndOfStream);
}

TEST_F(Wire, RequestsHaveTheirHeaders) {
    GvRequest beat(NetProtocols::C_HEART_BEAT);
    EXPECT_EQ(beat.CreateMessage().Serialize(),
              Bytes("03 00 00 31 00 00 00 04 57") + Zeros(16) + Bytes("10 05 00 14"));

    LoginRequest login(0x0A0B, "k", 100);
    const std::string payload = login.CreateMessage().Serialize();
    EXPECT_EQ(payload.substr(0, 5), Bytes("01 00 00 FF FF"));
    // In the heartbeat this place, 21, holds zeros.
    EXPECT_EQ(payload.substr(21, 4), Bytes("00 00 00 02"));
    // The user's id takes eight bytes, so 0x0A0B fills just the last two.
    EXPECT_EQ(payload.substr(41, 8), Bytes("00 00 00 00 00 00 0A 0B"));
}

TEST_F(Wire, FramesAreCutOutOfWhateverPiecesArrive) {
    // PopMessage can make a ServerRedirResponse out of bytes only when the types are registered.
    NetworkManager::RegisterAll();
    // The length 8 covers FF, four bytes of port (EA60 is 60000), the text's length 2 and "hi".
    const std::string redirect = Bytes("00 00 00 08 FF 00 00 EA 60 02 68 69");
    // A redirect whose frame is complete but ends after the first byte of its port.
    const std::string tooShort = Bytes("00 00 00 02 FF 00");
    DataHolder holder;
    for (char byte : redirect) {
        // Asked before each byte, so the last time with 11 of the 12 bytes there.
        EXPECT_FALSE(holder.PopMessage());
        holder.PushData({&byte, 1}, 1);
    }
    holder.PushData(tooShort + redirect, static_cast<int>((tooShort + redirect).size()));

    auto message = holder.PopMessage();
    ASSERT_TRUE(message);
    auto& reply = dynamic_cast<ServerRedirResponse&>(*message->GetMessageData());
    EXPECT_EQ(reply.GetRedirHost(), "hi");
    EXPECT_EQ(reply.GetRedirPort(), 60000);
    // The bad frame throws but is taken out all the same; otherwise the good one behind it could
    // never be popped.
    EXPECT_ANY_THROW(holder.PopMessage());
    EXPECT_TRUE(holder.PopMessage());
    EXPECT_EQ(holder.Count(), 0);
}

TEST_F(Wire, NoFrameHasSuchALength) {
    // Zero, two that are negative or huge as a signed number, and 02 00 00 00, which is 33554432
    // bytes.
    for (const char* length : {"00 00 00 00", "FF FF FF FF", "7F FF FF FF", "02 00 00 00"}) {
        DataHolder holder;
        holder.PushData(Bytes(length), 3);
        EXPECT_TRUE(holder.IsInStep()) << length << ": it may still become one";
        // The fourth byte completes the length and settles the matter, before any payload has
        // come.
        holder.PushData(Bytes(length).substr(3), 1);
        EXPECT_FALSE(holder.IsInStep()) << length;
    }
}

TEST_F(Wire, ListsThatCantBeReadGiveNoRecord) {
    for (const char* reply : {"", "[]", R"({"status":1})", R"({"status":1,"msg":"","data":{"list":[{}]}})"}) {
        EXPECT_FALSE(ServerRankData::Parse(reply)) << reply;
        EXPECT_FALSE(ServerJsonArray::Parse(reply)) << reply;
    }
    // The status can be read without data; a text that isn't JSON gives 0.
    EXPECT_EQ(URLbackInfo::Parse(R"({"status":1,"msg":"ok","data":null})").status, 1);
    EXPECT_EQ(URLbackInfo::Parse("<html>").status, 0);
}

TEST_F(Wire, APasswordOpensOnlyWithItsOwnKey) {
    const std::string sealed = PasswordVault(data + "/key").Seal("open sesame");
    EXPECT_EQ(sealed.find("sesame"), std::string::npos);
    // A new vault on the same path has to find the key that the first one used, so the key can't
    // live in the object alone.
    EXPECT_EQ(PasswordVault(data + "/key").Open(sealed), "open sesame");
    EXPECT_EQ(PasswordVault(data + "/other").Open(sealed), "");
}

}  // namespace
