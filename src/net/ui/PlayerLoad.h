// The login scene: the player takes an account, whose progress then counts, or goes on as a guest.
#pragma once
#include "save/SaveDataManager.h"

namespace engine {
class Label;
}
struct SDKAccount;

class PlayerLoad : public Component {
public:
    inline static Ref<PlayerLoad> Instance;
    inline static bool& isUserLoad = SaveDataManager::isUserLoad;

    Ref<Label> loadButtonTxet;
    Ref<Object> waittingMask;  ///< covers the scene while the player waits
    Ref<Object> touristsTip;   ///< asks whether to go on as a guest
    List<Ref<Object>> UIObject;
    std::string jsonData;  ///< what Test stores: an object of archive keys; a sample when the scene sets none

    void BtnOfLoad();
    void BtnOfTourists();
    void BtnOfSureTourists();
    void BtnOfCancelTourists();
    // Answers to the logins; none: it failed.
    void DointCallBack(const SDKAccount* account);
    void GuestDointCallBack(const SDKAccount* account);
    /// The scene is left once the account's archive is here.
    void OnLoadSuccess(bool succeeded);
    void CloseWaitting();
    /// The archive did not come: the player is logged out again and can retry.
    void Fail();
    void Rgeme();
    /// For developers: stores jsonData in the preferences.
    void Test();

private:
    void OnCreated() override { Instance = this; }
    void OnHidden() override;
    void GotBaseRecord(const std::string& reply);
    void TakeLocalRecords();
    Routine LoadScene();
    std::shared_ptr<SceneLoad> async_;
};
