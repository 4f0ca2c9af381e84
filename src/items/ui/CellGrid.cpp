#include "items/ui/CellGrid.h"

#include "engine/ui/ScreenBox.h"
#include "shell/base/MyExtendScript.h"

FIELDS(CellGrid, Component) {
    FIELD(rows);
    FIELD(Cell);
    FIELD_OPTIONAL(emptyNote);
    FIELD(columns);
    FIELD(leastRows);
    FIELD(gap);
}

static constexpr std::string_view kCellName = "Cell";

void CellGrid::Show(int entries) {
    count = entries;
    if (emptyNote) emptyNote->SetOn(count == 0);
    rows->bind = [this](Object& row, int number) { FillRow(row, number); };
    rows->Refresh();
    rows->SetCount(std::max(leastRows, Divide(count + columns - 1, columns)));
}

void CellGrid::ShowFromTop(int entries) {
    rows->view->Stop();
    rows->view->ScrollToTop();
    Show(entries);
}

void CellGrid::Reveal(int place) {
    const int row = Divide(place, columns), lastRow = rows->Count() - 1;
    if (row > lastRow || lastRow < 1 || rows->CellOf(row)) return;
    rows->view->SetPlace({0, 1 - static_cast<float>(row) / static_cast<float>(lastRow)});
    rows->Refresh();
}

void CellGrid::MakeCells(Object& row) {
    for (int column = 0; column < columns; column++) {
        Ref<Object> cell = Cell->Child(0)->Copy(&row);
        ScreenBox* box = cell->GetBox();
        float fromMiddle = static_cast<float>(column) - static_cast<float>(columns - 1) / 2;
        box->SetAnchoredPosition({fromMiddle * (box->Size().x + gap), 0});
        cell->Get<Button>()->onClick.Add(Weak(this, [this, cell] {
            int place = MyExtendScript::AStringToInt(cell->Name().substr(kCellName.size()));
            (place < count ? pressed : pressedBlank)(place);
        }));
    }
}

void CellGrid::FillRow(Object& row, int number) {
    if (row.ChildCount() == 0) MakeCells(row);
    for (int column = 0; column < columns; column++) {
        Ref<Object> cell = row.Child(column);
        int place = number * columns + column;
        bool seen = place < count || leastRows > 0;
        cell->SetName(std::string(kCellName) + std::to_string(place));
        cell->SetOn(seen);
        if (seen) fill(cell, place);
    }
}
