// The account's archive in the cloud: one record for each key.
#pragma once
#include "shell/Prelude.h"

class GetAllArchive : public Component {
public:
    using Action = std::function<void()>;

    /// Brings every record into the save store's archive, then runs `act`; without an archive in the reply `fail`.
    static void DownLoadArchive(Action act, Action fail);
    /// One record: `onLoad` gets the reply as it is.
    static void DownLoadArchive(const std::string& key, std::function<void(std::string)> onLoad);
    /// The keys of all that an archive can hold.
    static std::vector<int> Keys();
    static void DealArchive(const std::string& archive);
    /// The next upload carries all records.
    static void SetAllArchive();

private:
    inline static Action downAct, failAct;
};
