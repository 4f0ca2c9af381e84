// Shows received goods.
#pragma once
#include "shell/ui/BasePanel.h"

class GetGoodsWindowManager : public BasePanel<GetGoodsWindowManager> {
public:
};
