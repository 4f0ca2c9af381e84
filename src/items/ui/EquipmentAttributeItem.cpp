/*
 * Fills a stat row with its two texts and only then switches it on, so it never appears with old
 * ones.
 */
#include "items/ui/EquipmentAttributeItem.h"

#include "engine/ui/Label.h"

FIELDS(EquipmentAttributeItem, Component) {
    FIELD(self);
    FIELD(whiteLight);
    FIELD(selectBox);
    FIELD(attributeName);
    FIELD(attributeValue);
    FIELD(swapSign);
}

void EquipmentAttributeItem::Show(std::string name, std::string value) {
    attributeName->SetText(std::move(name));
    attributeValue->SetText(std::move(value));
    self->SetOn(true);
}
