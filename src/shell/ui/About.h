// A panel that is opened about something: what its opener asks, and what follows the answer.
//
//     struct CardToBreak {
//         Shared<CardData> card;
//         Callback<> onBreakOver;
//     };
//     class CardBreak : public BasePanel<CardBreak, About<CardToBreak>> {
//         static void OnShow(Shared<CardData> card, Callback<> onBreakOver) {
//             OpenAbout(PanelName::CardBreak_Window, {card, onBreakOver});
//         }
//     };
//
// The question's members are the panel's own. They are there before it is shown and gone once it is hidden,
// whoever closes it, so no later opening meets an older question or runs what was to follow that one. What is
// needed after HidePanelSelf() is taken before.
#pragma once
#include "shell/ui/PanelBase.h"
#include "shell/ui/UIManagerBase.h"

/// What is to follow a pop-up, once, whatever the player did there, and also when it can't open.
struct Followed {
    Callback<> onClose;

    /// For _OnDisable().
    void RunOnClose() {
        Callback<> close = std::exchange(onClose, {});
        if (!World::IsQuitting()) close();
    }
};

/// What PanelBase knows of it.
class OpenedAbout {
public:
    virtual ~OpenedAbout() = default;
    virtual void TakeQuestion() = 0;  ///< before _OnEnable()
    virtual void DropQuestion() = 0;  ///< after _OnDisable()
    /// Opens the panel about the same once more: for trials, which compare that with what stands open.
    virtual Callback<> Again() const = 0;
};

/// `Base`: what several panels share, itself a PanelBase.
template <class Question, class Base = PanelBase>
class About : public Base, public Question, public OpenedAbout {
protected:
    /// A panel that is shown already is closed first. False when it may not open now.
    static bool OpenAbout(PanelName name, Question question, bool openMask = true) {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        if (UIManagerBase::CanOpenPanel(name)) panels->HidePanel(name);
        const Asked before = std::exchange(asked_, {name, &question});  // an opening may bring about another
        const bool opened = panels->OpenPanel(name, true, openMask);
        asked_ = before;
        if constexpr (std::is_base_of_v<Followed, Question>)
            if (!opened) question.RunOnClose();
        return opened;
    }

private:
    struct Asked {
        PanelName of = PanelName::Null;
        Question* question = nullptr;
    };
    inline static Asked asked_;  ///< while OpenAbout runs

    void TakeQuestion() final {
        if (asked_.question && asked_.of == this->CurrentPanelName)
            static_cast<Question&>(*this) = std::exchange(*std::exchange(asked_.question, nullptr), {});
    }
    void DropQuestion() final { static_cast<Question&>(*this) = Question(); }
    Callback<> Again() const final {
        return [name = this->CurrentPanelName, question = static_cast<const Question&>(*this)] {
            OpenAbout(name, question);
        };
    }
};
