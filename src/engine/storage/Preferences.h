// Small values that outlive the program: text, whole and decimal numbers, one XML file. The file is replaced
// as a whole, so that neither a crash nor a full disk can break it.
#pragma once
#include <string>

namespace engine {

class Preferences {
public:
    /// Reads the file, or its last good copy when it is missing or damaged; a damaged one is kept beside it.
    /// False when one lies there that can't be read: nothing is written then.
    static bool Open(const std::string& file);
    static const std::string& File();

    static bool Has(const std::string& key);
    /// The default when there is no such entry; "" or 0 when the entry is of another kind.
    static std::string GetText(const std::string& key, const std::string& otherwise = "");
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static void SetText(const std::string& key, const std::string& value);
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void Delete(const std::string& key);
    static void DeleteAll();

    /// Goes up with every value that changes, and with CountChange(). Screens draw themselves anew by it.
    static int Changes();
    /// For what screens show though it isn't stored here: a service's answer, a clock that was set.
    static void CountChange();
    /// Writes what no screen shows, like a running clock: that is no change.
    static void SetUnseen(const std::string& key, float value);

    /// Writes now and waits until the file is safe; false when it could not be written. Also done on pause
    /// and exit.
    static bool Flush();
    /// The same when this frame is over, so that all that a purchase changes is in one write.
    static void FlushAfterFrame();
    /// Writes in the background; never waits for the disk. The frames see to it twice a second.
    static void FlushSoon();
    /// The last write did not reach the disk.
    static bool HasFailed();
    /// Nothing is written any more until the next start: the file is replaced from outside (a restored save).
    /// Waits for a write that is under way, so it is best called before the file is replaced.
    static void Freeze();
    static bool IsFrozen();
};

}  // namespace engine
