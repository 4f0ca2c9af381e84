// Hears the results of the phone's payment class.
#pragma once
#include "shell/base/Prelude.h"

class LJavaInterface : public Component {
public:
    inline static Ref<LJavaInterface> self;
    Event<int, int, int> OnPayResultHandle;  ///< result code, -1, -1

    /// Called by the phone with the code as text.
    void handleResult(std::string text);
    void testSuccess(int chargeId);

private:
    void OnCreated() override;
};
