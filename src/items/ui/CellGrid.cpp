/*
 * Spreads a flat list of records over recycled rows of cells. Refresh works out how many rows are
 * needed and binds FillRow, which makes a row's cells on first use and afterwards only gives them
 * other records. Bind has to come before the first Show, since FillRow calls the stored fill_.
 */
#include "items/ui/CellGrid.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ScreenBox.h"

FIELDS(CellGrid, Component) {
    FIELD(rows);
    FIELD(Cell);
    FIELD_OPTIONAL(emptyNote);
    FIELD_OPTIONAL(uses);
    FIELD(columns);
    FIELD(leastRows);
    FIELD(gap);
}

void CellGrid::Refresh() {
    constexpr float kBehindNote = 0.3f;  // how strongly blank cells show there
    if (emptyNote) {
        emptyNote->SetOn(Count() == 0);
        rows->Owner().GetOrAdd<FadeGroup>()->alpha = Count() == 0 ? kBehindNote : 1;
    }
    if (uses) uses->SetOn(Count() > 0);
    rows->bind = [this](Object& row, int number) { FillRow(row, number); };
    rows->Refresh();
    // Rounds up to whole rows: with 6 columns, 19 entries give 24 / 6 = 4 rows, and none give 0,
    // which leastRows then raises.
    rows->SetCount(std::max(leastRows, Divide(Count() + columns - 1, columns)));
}

void CellGrid::ToTop() {
    rows->view->Stop();
    rows->view->ScrollToTop();
}

void CellGrid::Reveal(int place) {
    const int row = Divide(place, columns), lastRow = rows->Count() - 1;
    // With a single row lastRow is 0 and the division below would fail; a row that has a cell
    // needs no scrolling.
    if (row > lastRow || lastRow < 1 || rows->CellOf(row)) return;
    // 1 is the top and 0 the bottom: place 25 in 6 columns is row 4, and with 9 rows that gives 1
    // - 4 / 8 = 0.5.
    rows->view->SetPlace({0, 1 - static_cast<float>(row) / static_cast<float>(lastRow)});
    rows->Refresh();
}

void CellGrid::MakeCells(Object& row) {
    for (int column = 0; column < columns; column++) {
        Ref<Object> cell = Cell->Child(0)->Copy(&row);
        ScreenBox* box = cell->GetBox();
        // Centres the row: 6 columns run from -2.5 to 2.5 steps, 5 from -2 to 2.
        float fromMiddle = static_cast<float>(column) - static_cast<float>(columns - 1) / 2;
        box->SetAnchoredPosition({fromMiddle * (box->Size().x + gap), 0});
        CellRecord::Add(cell, Weak(this, [this](Record record) {
                            if (record)
                                pressed_(record);
                            else
                                pressedBlank();
                        }));
    }
}

void CellGrid::FillRow(Object& row, int number) {
    if (row.ChildCount() == 0) MakeCells(row);
    for (int column = 0; column < columns; column++) {
        Ref<Object> cell = row.Child(column);
        const int place = number * columns + column;
        const Record record = records_.HasIndex(place) ? records_[place] : nullptr;
        const bool seen = record || leastRows > 0;
        cell->SetName("Cell" + std::to_string(place));
        // Set anew with every fill, so that a press on a reused cell hands over the record it
        // shows now.
        cell->Get<CellRecord>()->shown = record;
        cell->SetOn(seen);
        if (seen) fill_(cell, record);
    }
}
