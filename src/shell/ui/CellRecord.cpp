/*
 * Ties a cell's button to its record, which is read at each click, not when added.
 */
#include "shell/ui/CellRecord.h"

FIELDS(CellRecord, TouchTarget) {}

Ref<CellRecord> CellRecord::Add(Ref<Object> cell, Callback<Record> clicked) {
    Ref<CellRecord> record = cell->Add<CellRecord>();
    cell->Get<Button>()->onClick.Add([record, clicked] { clicked(record->Clicked()); });
    return record;
}
