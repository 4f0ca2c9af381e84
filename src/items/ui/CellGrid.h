#pragma once
#include "engine/ui/Controls.h"
#include "shell/base/Prelude.h"

/// A grid to scroll that keeps only the rows in sight, so that its length costs nothing; the part `cell-grid`
/// carries it. Cells change their places, so a panel keeps what is chosen and draws it in `fill`.
class CellGrid : public Component {
public:
    Ref<RecyclingList> rows;
    Ref<Object> Cell;       ///< its first child is the template of a cell, a button
    Ref<Object> emptyNote;  ///< shown while there is no entry
    int columns = 6;
    int leastRows = 3;  ///< filled up with blank cells; 0: there are no blank cells at all
    float gap = 8;

    /// Draws an entry into a cell, which is called "Cell" with the entry's place. A place from Count() on is
    /// blank.
    Callback<Ref<Object>, int> fill;
    /// Never for a blank cell.
    Callback<int> pressed;
    Callback<int> pressedBlank;

    /// What is seen stays where it is.
    void Show(int entries);
    void ShowFromTop(int entries);
    /// Scrolls to an entry that is out of sight.
    void Reveal(int place);
    void Refresh() { Show(count); }
    int Count() const { return count; }
    /// With the blank ones.
    int CellCount() const { return rows->Count() * columns; }

private:
    void MakeCells(Object& row);
    void FillRow(Object& row, int number);
    int count = 0;
};
