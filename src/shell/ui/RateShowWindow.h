// Tells with which chances a chest or gift gives what: one prepared page a case.
#pragma once
#include "shell/ui/BasePanel.h"

class RateShowWindow : public BasePanel<RateShowWindow> {
public:
    List<Ref<Object>> Rates;
    inline static int curId = 0;
    static void OnShow(int _id) { curId = _id; }

protected:
    void _OnEnable() override;
};
