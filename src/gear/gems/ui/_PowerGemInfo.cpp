/*
 * Fills a gem's cell and builds the texts that describe a gem. Show resets the cell and hides the
 * marks, so ShowTickBox has to come after it. The static helpers read level, rarity and attributes
 * from the gem itself, but find icon and name through its ID.
 */
#include "gear/gems/ui/_PowerGemInfo.h"

#include "gear/gems/PowerGemDataManager.h"
#include "gear/rows/PowerGemData.h"
#include "items/ui/Widgets.h"
#include "shell/UIGameManager.h"

FIELDS(_PowerGemInfo, Component) {
    FIELD(self);
    FIELD(icon);
    FIELD(selectedImg);
    FIELD(saleUnselectImg);
    FIELD(Gou);
    FIELD(levelTxt);
}

void _PowerGemInfo::Show(const Gem& gem) {
    Widgets::Show(icon, gem ? IconOf(gem) : nullptr);
    levelTxt->SetText(gem ? NumberText(gem->Level) : "");
    isSelected = false;
    for (const Ref<Image>& mark : {selectedImg, saleUnselectImg, Gou}) mark->Owner().SetOn(false);
}

void _PowerGemInfo::ShowTickBox(bool ticked) {
    isSelected = ticked;
    saleUnselectImg->Owner().SetOn(true);
    Gou->Owner().SetOn(ticked);
}

SpritePtr _PowerGemInfo::IconOf(const Gem& gem) {
    auto kind = PowerGemDataManager::Instance()->FindPowerGem(gem->ID);
    return kind ? UIGameManager::GetSprite(kind->NameIcon) : nullptr;
}

std::string _PowerGemInfo::Title(const Gem& gem) {
    Ref<PowerGemDataManager> store = PowerGemDataManager::Instance();
    auto kind = store->FindPowerGem(gem->ID);
    // With an unknown ID the name is left off and level and rarity still show.
    return "Level" + NumberText(gem->Level) + "(" + store->PowerGemRarityName(gem->Rarity) + ")" +
           (kind ? kind->Name : "");
}

std::string _PowerGemInfo::AttributeText(const Gem& gem) {
    std::string text;
    // Each attribute appends "name:value% ", so a gem without attributes gives an empty text.
    for (const AttributeSaveData& attribute : gem->Attribute)
        text += PowerGemDataManager::Instance()->powGemAttributeName(attribute.ID) + ":" +
                NumberText(attribute.Value) + "% ";
    return text;
}
