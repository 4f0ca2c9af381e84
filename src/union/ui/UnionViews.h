// What the guild's panels share.
#pragma once
#include "engine/ui/Controls.h"
#include "shell/ui/BasePanel.h"

class TutorialSystem;

/// A pop-up of the guild.
class UnionWindow : public PanelBase {
public:
    virtual void OnClose() { HidePanelSelf(); }
};

/// Answers may overtake each other: of several questions of one kind only the newest is heard.
class Newest {
public:
    Callback<const std::string&> Only(Callback<const std::string&> answer);

private:
    std::shared_ptr<int> asked_ = std::make_shared<int>(0);
};

namespace UnionViews {

/// Shows `count` copies of `pattern`, called Row0, Row1, ..., in the content of a `union-list`, and hides the
/// others. Without any the list says why.
void ShowRows(Object& parent, const Object& pattern, int count);
/// The same, and answers each row's widgets. A `Row` finds them from the row's object.
template <class Row>
List<Row> BindRows(Object& parent, const Object& pattern, int count) {
    ShowRows(parent, pattern, count);
    List<Row> rows;
    for (int i = 0; i < count; i++) rows.push_back(Row{*parent.Child(i)});
    return rows;
}
Ref<Label> LabelAt(const Object& row, std::string_view path);
Ref<Image> ImageAt(const Object& row, std::string_view path);
/// In place of what the button did before. A press does what the button stood for as it began: the next
/// answer may fill the row with somebody else.
void OnPress(Ref<Object> button, const Component* owner, Callback<> action);

/// Each toggle calls `change` with its place when it is switched on.
void WireTabs(const List<Ref<Toggle>>& toggles, const Component* owner, Callback<int> change);
void ShowTab(const List<Ref<Toggle>>& toggles, const List<Ref<Object>>& pages, int tab);

/// An unknown name leaves the picture as it is.
void ShowEmblem(Ref<Image> image, const std::string& icon);
std::string TimeUntil(DateTime end);
/// Toasts `success`, or the service's reason. True on success.
bool TellOutcome(const std::string& reply, const std::string& success);
void Confirm(const std::string& question, Callback<> yes);

/// Places in the table of texts.
enum class Help { Members = 19, Shop, RedPackets, Tasks };
void ShowHelp(Help topic);

/// Both load their scene behind the cover, close all pop-ups and open its panel.
void showUnionPanel(Ref<TutorialSystem> firstVisit);
/// `goOn` leads from the town straight to another panel.
void OpenMainScene(Callback<> goOn = {});

}  // namespace UnionViews
