#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}

/// One row of a stat; the part `attribute-row` carries it.
class EquipmentAttributeItem : public Component {
public:
    Ref<Object> self;
    Ref<Object> whiteLight;  ///< flashes while a change is applied
    Ref<Object> selectBox;
    Ref<Label> attributeName, attributeValue;
    Ref<Object> swapSign;  ///< marks a changed value

    void Show(std::string name, std::string value);
};
