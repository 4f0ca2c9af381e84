// Which page is on top, for analytics: purchases and spends carry its id.
#pragma once
#include <mutex>

#include "shell/base/Prelude.h"

namespace engine {
class PhoneClass;
}

/// One per game, in the first scene.
class LLogPageManager : public Component {
public:
    inline static bool isNewSDK = false;
    /// None when no scene carries one.
    static Ref<LLogPageManager> Instance();

    void Add(int pageId);
    void Remove(int pageId);
    /// -1 before any page was shown, 0 after the last one closed.
    int TopPageId() const { return _curTopPage; }
    int curTopPage() const { return _curTopPage; }
    void SetCurTopPage(int pageId);
    void SetMapId();
    void Flush() {}

private:
    void OnCreated() override;
    inline static Ref<LLogPageManager> _instance;
    std::shared_ptr<PhoneClass> mPayCls, mLogCls;
    int _curTopPage = -1;
    List<int> pages;
    std::recursive_mutex pagesLock;
};
