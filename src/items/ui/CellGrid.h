#pragma once
#include "engine/ui/Controls.h"
#include "shell/ui/CellRecord.h"

/// A list of records in a grid to scroll, which keeps only the rows in sight, so that its length costs
/// nothing; the part `cell-grid` carries it. Cells change their places and lists their order: a panel is
/// handed records, and keeps those that are chosen.
class CellGrid : public Component {
public:
    Ref<RecyclingList> rows;
    Ref<Object> Cell;       ///< its first child is the template of a cell, a button
    Ref<Object> emptyNote;  ///< shown while there is no entry
    Ref<Object> uses;       ///< what one can do with an entry; hidden while there is none
    int columns = 6;
    int leastRows = 3;  ///< filled up with blank cells; 0: there are no blank cells at all
    float gap = 8;

    /// `fill` draws a record into a cell, or none into a blank one. `pressed` is never called for a blank
    /// cell.
    template <class T>
    void Bind(Callback<Ref<Object>, Shared<T>> fill, Callback<Shared<T>> pressed) {
        fill_ = [fill](Ref<Object> cell, Record shown) { fill(cell, std::static_pointer_cast<T>(shown)); };
        pressed_ = [pressed](Record shown) { pressed(std::static_pointer_cast<T>(shown)); };
    }
    Callback<> pressedBlank;

    /// What is seen stays where it is.
    template <class T>
    void Show(const Rows<T>& records) {
        records_.assign(records.begin(), records.end());
        Refresh();
    }
    template <class T>
    void ShowFromTop(const Rows<T>& records) {
        ToTop();
        Show(records);
    }
    void Refresh();
    void ToTop();
    /// Scrolls to an entry that is out of sight. Its cell is called "Cell" with its place.
    void Reveal(int place);
    int Count() const { return records_.Count(); }
    /// With the blank ones.
    int CellCount() const { return rows->Count() * columns; }

private:
    using Record = CellRecord::Record;
    void MakeCells(Object& row);
    void FillRow(Object& row, int number);

    List<Record> records_;
    Callback<Ref<Object>, Record> fill_;
    Callback<Record> pressed_;
};
