/*
 * Draws one equipment slot, for a piece of equipment or for a zecter. Both Show functions turn
 * their row into the same four values for Draw, where quality 0 stands for an empty slot.
 */
#include "equipment/ui/_Equipment.h"

#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/ZectersData.h"
#include "shell/UIGameManager.h"
#include "shell/ui/PanelBase.h"

FIELDS(_Equipment, Component) {
    FIELD(EquipImage);
    FIELD(QualityImage);
    FIELD(Level);
    FIELD(BackGround);
    FIELD(ZecterStar);
    FIELD(beSelectedBox);
}

void _Equipment::Show(const Shared<EquipmentData>& piece) {
    if (piece)
        Draw(piece->Quality, UIGameManager::EquipmentsIcon[piece->Icon], "+" + std::to_string(piece->Level),
             0);
    else
        Draw(0, nullptr, "", 0);
}

void _Equipment::Show(const Shared<ZectersData>& zecter) {
    // A zecter shows its quality as stars and has no level text: quality 3 gives three stars.
    if (zecter)
        Draw(zecter->Quality, UIGameManager::ZecterIcon[zecter->Icon], "", zecter->Quality);
    else
        Draw(0, nullptr, "", 0);
}

void _Equipment::Draw(int quality, SpritePtr icon, std::string level, int stars) {
    BackGround->SetOn(quality == 0);
    QualityImage->Owner().SetOn(quality != 0);
    // Indexed for an empty slot too, so the table needs an entry at 0.
    QualityImage->sprite = UIGameManager::Instance()->SpriteOfQuality[quality];
    EquipImage->Owner().SetOn(quality != 0);
    EquipImage->sprite = std::move(icon);
    Level->text = std::move(level);
    PanelBase::SetShowStar(ZecterStar, stars);
}
