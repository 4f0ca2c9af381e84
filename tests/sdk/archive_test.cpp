// The saved game as a file: packed for the cloud, checked, and put back.
#include "SdkTest.h"
#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "readers/Zip.h"
#include "sdk/LUtil.h"

namespace {

std::string ReadFile(const std::string& path) {
    std::string bytes;
    Files::Read(path, bytes);
    return bytes;
}

class Archive : public StartedSdkTest {
protected:
    // The phone names the real preferences file as the save, so packing and restoring work on what
    // Preferences itself writes. Flush brings "who" to the disk before a test reads the file.
    void SetUp() override {
        StartedSdkTest::SetUp();
        phone->On(kSdkApi, "getGameArchivePath", [](auto&) { return PhoneValue(Preferences::File()); });
        Preferences::SetText("who", "old");
        Preferences::Flush();
    }
    /// Hands a downloaded file to the facade; gives "ok CODE" or "no CODE".
    std::string Restore(const std::string& content, bool pack = true,
                        const char* confirm = "{\"status\":1}") {
        // With pack the content is compressed first, as a real download would be; without it the
        // raw bytes stand in the downloaded file.
        std::string plain = data + "/plain", packed = data + "/downloaded";
        Files::Write(pack ? plain : packed, content);
        if (pack) LUtil::Compress(plain, packed);
        return Reply(JsonValue::Object().Set("status", 1).Set("path", packed).Set("key", "K1").ToString(),
                     confirm);
    }
    std::string Reply(const std::string& reply, const char* confirm = "{\"status\":1}") {
        std::string result = "nothing";
        Sdk().downloadGameArchiveFile("K1", "", [&](bool ok, const std::string& json) {
            result = (ok ? "ok " : "no ") + JsonValue::Parse(json)["sdk_code"].Text();
        });
        Tell("OnDownloadGameArchiveFileResult", reply);
        // The confirmation is sent only if the facade has asked the phone to notify the server. A
        // download refused earlier never gets that far.
        if (phone->Count("notifyGameArchiveFileT")) Tell("OnNotifyArchiveToServerResult", confirm);
        return result;
    }
    std::string Saved() const { return ReadFile(Preferences::File()); }
};

TEST_F(Archive, IsPackedWithItsLengthAndComesBackWhole) {
    std::string upload = "none";
    Sdk().uploadGameArchiveFile(3, "", [&](auto& r) { upload = r; });
    std::string packed = data + "/playerprefs_back";
    EXPECT_EQ(LastCall("uploadGameArchiveFileT"), packed + ",#3,OnUploadGameArchiveFileResult");
    Tell("OnUploadGameArchiveFileResult", "done");
    EXPECT_EQ(upload, "done");
    std::string bytes = ReadFile(packed), save = Saved();
    ASSERT_GT(bytes.size(), 13u);
    // An LZMA file starts with 5 bytes of properties, followed by the unpacked length in 8 bytes,
    // lowest first. It is compared as two halves of 4, the upper one being 0.
    EXPECT_EQ(bytes.substr(5, 8), Little(static_cast<uint32_t>(save.size()), 4) + Little(0, 4));

    Preferences::SetText("who", "newer");
    Preferences::Flush();
    EXPECT_EQ(Reply(JsonValue::Object().Set("path", packed).Set("key", "K1").ToString()), "ok 1");
    EXPECT_EQ(Saved(), save);
    EXPECT_NE(ReadFile(data + "/playerprefs_archiveBac").find("newer"), std::string::npos);
    // The game runs on until the restart, but nothing of it reaches the restored save.
    Preferences::SetText("who", "ghost");
    Preferences::Flush();
    World::ReportPause(true);
    EXPECT_EQ(Saved(), save);
}

TEST_F(Archive, ASecondTryKeepsTheBackupOfThePlayersOwnSave) {
    const std::string download = "<preferences><text name=\"who\">cloud</text></preferences>", own = Saved();
    // An empty confirmation fails the first try after the save was already replaced. The second
    // try must not back up that replaced save, or the player's own would be gone.
    EXPECT_EQ(Restore(download, true, ""), "no -107");
    EXPECT_EQ(Restore(download), "ok 1");
    EXPECT_EQ(ReadFile(data + "/playerprefs_archiveBac"), own);
}

TEST_F(Archive, WithoutAPlaceForTheSaveNothingIsWritten) {
    const std::string cloud = data + "/cloud";
    Files::Write(data + "/plain", "<preferences/>");
    ASSERT_TRUE(LUtil::Compress(data + "/plain", cloud));
    phone->On(kSdkApi, "getGameArchivePath", [](auto&) { return PhoneValue(""); });
    // With an empty path, names put together from it would end up in the working folder, so its
    // listing is compared. The archive itself is sound, so -106 can only come from the missing
    // place.
    const auto before = Files::List(".");
    EXPECT_EQ(Reply(JsonValue::Object().Set("path", cloud).Set("key", "K1").ToString()), "no -106");
    EXPECT_EQ(Files::List("."), before) << "the folder in which the program runs";
}

TEST_F(Archive, UploadTriesThreeTimesAndThenSaysSo) {
    std::string upload = "none";
    phone->On(kSdkApi, "getGameArchivePath", [this](auto&) { return PhoneValue(data + "/nowhere"); });
    Sdk().uploadGameArchiveFile(3, "", [&](auto& r) { upload = r; });
    // The tries are spread over time: after 0.1 seconds the callback hasn't been called, and after
    // 0.34 the third try has failed and it gets an empty text.
    World::Frames(5, 0.02f);
    EXPECT_EQ(upload, "none");
    World::Frames(12, 0.02f);
    EXPECT_EQ(upload, "");
    EXPECT_EQ(phone->Count("getGameArchivePath"), 3);
}

TEST_F(Archive, EveryBadDownloadIsToldByItsCodeAndLeavesTheSaveAlone) {
    std::string save = Saved();
    const ZipFile good{"save.xml", "<preferences><text name=\"who\">zip</text></preferences>"};
    // The checks run from the outside in: the reply itself, its path and key, the unpacking, and
    // then the content.
    EXPECT_EQ(Reply(""), "no -105");
    EXPECT_EQ(Reply("[]"), "no -105");
    EXPECT_EQ(Reply("{\"status\":1,\"key\":\"k\"}"), "no -100");
    EXPECT_EQ(Reply("{\"status\":1,\"path\":\"p\"}"), "no -101");
    EXPECT_EQ(Restore("no lzma", false), "no -102");
    EXPECT_EQ(Restore(""), "no 1");
    EXPECT_EQ(Restore("no document"), "no -103");
    // Each name would lead out of the target folder, by dots, an absolute path, backslashes or a
    // drive letter.
    for (const char* name :
         {"../save.xml", "/tmp/save.xml", "a/../../save.xml", "..\\save.xml", "C:save.xml"})
        EXPECT_EQ(Restore(Zip({{name, good.bytes}})), "no -104") << name;
    // The mode 0120777 marks the entry as a symbolic link.
    EXPECT_EQ(Restore(Zip({{"save.xml", "/etc/passwd", 0120777}})), "no -104") << "a link";
    std::string cut = Zip({good});
    // A zip file has its directory at the end, so half of it has none.
    EXPECT_EQ(Restore(cut.substr(0, cut.size() / 2)), "no -104");
    std::string wrongSum = Zip({good});
    // The checksum is stored twice, at byte 14 of the local header and 16 bytes into the directory
    // entry. Both get the same bit flipped, so they agree with each other and only the data can
    // show the error.
    for (size_t sum : {size_t{14}, wrongSum.find("PK\1\2") + 16}) wrongSum[sum] ^= 1;
    EXPECT_EQ(Restore(wrongSum), "no -104");
    EXPECT_EQ(Restore(Zip({good, {"extra.bin", "x"}})), "no -106");
    // After all these refusals the save is unchanged, Preferences still writes, and no unpacked
    // file is left behind.
    EXPECT_EQ(Saved(), save);
    EXPECT_FALSE(Preferences::IsFrozen());
    EXPECT_FALSE(Files::Exists(data + "/save.xml"));

    EXPECT_EQ(Restore(Zip({good}), true, "{\"status\":0}"), "no -107") << "in place, but not confirmed";
    EXPECT_EQ(Saved(), good.bytes);
    EXPECT_EQ(ReadFile(data + "/playerprefs_archiveBac"), save);
    Tell("OnDownloadGameArchiveFileResult", "{}");
    EXPECT_EQ(ReadFile(data + "/playerprefs_archiveBac"), save) << "a second answer changes nothing";
}

}  // namespace
