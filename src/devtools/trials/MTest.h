// A scratch component, and the records that it tries things on.
#pragma once
#include "data/base/JsonMapper.h"
#include "shell/base/Prelude.h"

namespace trials {

struct Data1 {
    int a = 0;
    float b = 0;
};

// Holds a Data1, so saving it also tries a record within a record.
struct Data2 {
    int c = 0;
    Data1 data;
};

struct HeroAttribute {
    std::string ID, Name, AssetName;
    int HP = 0, Attack = 0, Defence = 0, ActPoints = 0;
    float ActSpeed = 0;
    int Hit = 0, Dodge = 0, Critical = 0;
};

/// A PVP player.
struct user {
    // In the defaults the role lists match by position: role 0 has level 10 and 2 stars, and the
    // two places with -1 have 0 for both.
    std::string uid = "uid", nickname = "nickname", icon = "name_vitreon";
    int PlayerLv = 1;
    List<int> roleId{0, -1, -1}, roleLv{10, 0, 0}, roleStar{2, 0, 0}, cardskill;
    int winnum = 10, losenum = 10, score = 1000, rankgrade = 0, rank = 0, WinningStreak = 0, power = 0,
        vip = 0;
};

class MTest : public Component {
public:
    struct tes {
        int a = 0;
        bool b = false;
        float c = 0;
        std::string s;
        List<int> list;
    };
    struct AT {
        int a;
        // The default value lets MakeShared<AT>() below do without an argument; an int also
        // converts to an AT by itself.
        AT(int value = 0) : a(value) {}
    };

    // SaveAndRead takes the first to the file and fills the second from it, so the two can be
    // compared.
    Data2 data, newData;
    Data1 data1;
    Ref<Object> h, h1;

    /// As `path`.bin in the data folder.
    template <class T>
    static void SaveDataS(const std::string& path, const T& obj) {
        // Only the conversion depends on T; the file work is left to WriteStream, which sees just
        // the JSON text.
        WriteStream(path, JsonMapper::SerializeJson(obj));
    }
    template <class T>
    static T ReadDataS(const std::string& path) {
        // The reverse of SaveDataS: the same path and the same T are needed to get the record
        // back.
        return JsonMapper::DeserializeJson<T>(ReadStream(path));
    }
    /// Writes `data` and reads it back into `newData`.
    void SaveAndRead();

    void TestScroll(Vec2 vec);
    /// {"data":["type_item_count", ...]}; type 3 opens all stages.
    void OnGotServerItemReward(std::string serverData);
    void vipInfo();
    void LogDefaults();
    void test33();
    // Builds a record with its defaults and drops it at once; nothing is kept.
    void test22() { HeroAttribute(); }
    void TestClass();
    void dd() { Log::Info("jump"); }
    void dd1() { Log::Info("jump1"); }
    void loadAsset() { Log::Info("end"); }
    void btn() { Log::Info("9999"); }
    void destroy();
    void destroyI();
    void debug();
    void Test44() {}
    void onClick() {}
    void onClick1() {}
    void TestScene() {}

private:
    void OnFirstFrame() override;
    static void WriteStream(const std::string& path, const std::string& json);
    static std::string ReadStream(const std::string& path);
    // Each component gets an AT of its own with the value 0 in the first; the other two start
    // without one.
    Shared<AT> a = MakeShared<AT>(), b, c;
};

}  // namespace trials
