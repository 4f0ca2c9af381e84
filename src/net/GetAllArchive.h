// The account's archive in the cloud: one record for each key.
#pragma once
#include "shell/base/Prelude.h"

class GetAllArchive : public Component {
public:
    using Action = Callback<>;

    /// Brings every record into the save store's archive, then runs `act`; without an archive in the reply
    /// `fail`.
    static void DownLoadArchive(const Action& act, const Action& fail);
    /// One record: `onLoad` gets the reply as it is.
    static void DownLoadArchive(const std::string& key, Callback<std::string> onLoad);
    /// The keys of all that an archive can hold.
    static List<int> Keys();
    static void DealArchive(const std::string& archive, const Action& act, const Action& fail);
    /// The next upload carries all records.
    static void SetAllArchive();
};
