#include "items/DailyCount.h"

#include "engine/storage/Preferences.h"
#include "save/MPlayerPrefs.h"

static List<DailyKey>& AllKeys() {
    static List<DailyKey> keys;
    return keys;
}

DailyKey::DailyKey(std::string name, Kept where) : name_(std::move(name)), where_(where) {
    // It would be the other one's number, too. The program doesn't start, so nobody overlooks it.
    if (std::ranges::any_of(AllKeys(), [this](const DailyKey& known) { return known.name_ == name_; }))
        throw std::logic_error("Two daily values are called " + name_);
    AllKeys().push_back(*this);
}

void DailyKey::BeginDay() {
    for (const DailyKey& key : AllKeys()) {
        Preferences::Delete(key);  // older versions kept all of them there
        if (key.where_ == Kept::InTheSave && MPlayerPrefs::HasKey(key)) MPlayerPrefs::DeleteKey(key);
    }
}

DailyCount::operator int() const {
    return where_ == Kept::OnTheDevice ? Preferences::GetInt(name_, atFirst_)
                                       : MPlayerPrefs::GetInt(name_, atFirst_);
}

DailyCount& DailyCount::operator=(int value) {
    if (where_ == Kept::OnTheDevice)
        Preferences::SetInt(name_, value);
    else
        MPlayerPrefs::SetInt(name_, value);
    return *this;
}
