/*
 * Turns a good into seven numbers joined by "_" and back. Both directions list the members in the
 * same order, which saved texts depend on.
 */
#include "union/rows/GroupShop.h"

#include "shell/base/Prelude.h"

FIELDS(GroupShop) {
    FIELD(id);
    FIELD(type);
    FIELD(itemid);
    FIELD(number);
    FIELD(limit);
    FIELD(cost_type);
    FIELD(cost);
}

std::string GroupShop::ToString() const {
    List<std::string> parts;
    for (int value : {id, type, itemid, number, limit, cost_type, cost}) parts.push_back(NumberText(value));
    return Join(parts, "_");
}

GroupShop GroupShop::Parse(const std::string& str) {
    const List<std::string> parts = Split(str, '_');
    GroupShop row;
    int next = 0;
    // One missing or unreadable part discards the whole row: "12_1_305" gives the default row, not
    // three values.
    for (int* value : {&row.id, &row.type, &row.itemid, &row.number, &row.limit, &row.cost_type, &row.cost})
        if (!parts.HasIndex(next) || !ParseInt(parts[next++], *value)) return {};
    return row;
}
