// Shows received goods.
#pragma once
#include "shell/BasePanel.h"

class GetGoodsWindowManager : public BasePanel<GetGoodsWindowManager> {
public:
};
