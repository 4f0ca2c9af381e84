#include "pvp/MultiPVPManager.h"

#include "save/MPlayerPrefs.h"

List<int> MultiPVPManager::GetPlayRoleList() {
    List<int> ids;
    for (const std::string& text : Split(MPlayerPrefs::GetString("mpp"), '_'))
        if (int id = 0; ParseInt(text, id)) ids.push_back(id);
    return ids;
}
