#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

struct EquipmentData;
struct ZectersData;

/// A place where a hero wears a piece of equipment or its zecter; the part `gear-slot` carries it.
class _Equipment : public Component {
public:
    Ref<Image> EquipImage, QualityImage;
    Ref<Label> Level;
    Ref<Object> BackGround;  ///< the outline of what belongs here, seen while the slot is empty
    Ref<Object> ZecterStar, beSelectedBox;

    /// None: empty.
    void Show(const Shared<EquipmentData>& piece);
    void Show(const Shared<ZectersData>& zecter);

private:
    /// Quality 0: empty.
    void Draw(int quality, SpritePtr icon, std::string level, int stars);
};
