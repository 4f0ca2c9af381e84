/*
 * Hands the chat server query to RUzavivurUZA along with the caller's callback; the uid plays no
 * part in it.
 */
#include "union/UnionManager.h"

#include "sdk/ranks/RUzavivurUZA.h"

void UnionManager::GetUnionID(Callback<std::string> onSuccess) { UNBUILT("UnionManager.GetUnionID"); }
UnionIDinfo UnionIDinfo::Parse(const std::string&) {
    UNBUILT("UnionIDinfo.Parse");
    return {};
}

void UnionManager::GetServerID(const std::string&, Callback<std::string> onSuccess) {
    RUzavivurUZA::Instance().queryChatServerId(onSuccess);
}
