/*
 * Turns one wave entry into text and back. Both directions rely on the same order of ten fields
 * parted by semicolons, so a new field has to go into both.
 */
#include "battle/stage/rows/EnemyWave.h"

#include <stdexcept>

#include "engine/core/Fields.h"
#include "engine/core/Strings.h"

ENUM(PointEnum, GroundPoint, BossPoint, SpecialPoint);

FIELDS(EnemyWave) {
    FIELD(enemy);
    FIELD(count);
    FIELD(level);
    FIELD(money);
    FIELD(Slv);
    FIELD(ID);
    FIELD(isBoss);
    FIELD(deley);
    FIELD(birthPoint);
    FIELD(PointName);
}

std::string EnemyWave::ToString() const {
    using engine::NumberText;
    // isBoss is written as 1 or 0, birthPoint as its number, and a colon ends the entry.
    return enemy + ";" + NumberText(count) + ";" + NumberText(level) + ";" + NumberText(money) + ";" +
           NumberText(Slv) + ";" + NumberText(ID) + ";" + (isBoss ? "1" : "0") + ";" + NumberText(deley) +
           ";" + NumberText(static_cast<int>(birthPoint)) + ";" + NumberText(PointName) + ":";
}

EnemyWave EnemyWave::Parse(std::string_view text) {
    List<std::string> parts = engine::Split(text, ';');
    EnemyWave wave;
    int point = 0;
    // Ten parts are needed and further ones are ignored; a number that can't be read throws.
    if (parts.size() < 10 || !engine::ParseInt(parts[1], wave.count) ||
        !engine::ParseInt(parts[2], wave.level) || !engine::ParseInt(parts[3], wave.money) ||
        !engine::ParseInt(parts[4], wave.Slv) || !engine::ParseInt(parts[5], wave.ID) ||
        !engine::ParseFloat(parts[7], wave.deley) || !engine::ParseInt(parts[8], point) ||
        !engine::ParseInt(parts[9], wave.PointName))
        throw std::runtime_error("no entry of a wave: \"" + std::string(text) + "\"");
    wave.enemy = parts[0];
    // Not checked above: anything but "1" means no boss.
    wave.isBoss = parts[6] == "1";
    wave.birthPoint = static_cast<PointEnum>(point);
    return wave;
}
