#include "union/UnionManager.h"

void UnionManager::GetUnionID(Callback<std::string> onSuccess) { UNBUILT("UnionManager.GetUnionID"); }
UnionIDinfo UnionIDinfo::Parse(const std::string&) {
    UNBUILT("UnionIDinfo.Parse");
    return {};
}
