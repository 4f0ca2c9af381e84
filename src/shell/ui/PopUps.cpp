#include "shell/ui/PopUps.h"

#include "shell/ui/UIManagerBase.h"

void PopUps::CloseAll() {
    UIManagerBase& panels = *UIManagerBase::Instances;
    // The bound holds against a pop-up that opens another as it hides.
    for (int left = panels.Panel.Count(); left >= 0 && panels.GetPopOpenPanel() != PanelName::Null; left--)
        panels.HidePanel(panels.GetPopOpenPanel());
}
