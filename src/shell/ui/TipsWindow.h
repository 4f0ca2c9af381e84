// Short messages that go by themselves, and one question with two buttons. Drawn above all panels, in battles
// too.
#pragma once
#include "shell/base/SingleMono.h"

namespace engine {
class Label;
}

class TipsWindow : public SingleMono<TipsWindow> {
public:
    using Action = Callback<>;

    Ref<Object> gameTips;    ///< template of a toast, which has one text; it hides itself
    Ref<Object> GameWindow;  ///< the question, with its text "Content"
    Ref<Label> rightButton, leftButton;
    inline static bool isHaveWindow = false;  ///< a question is up
    List<Ref<Object>> tipsList;
    Ref<Object> AchievementWindow;  ///< with "Parent" and in it the text "Title"
    inline static Action Sure, Cancel;

    void CreatTips(const std::string& s);
    /// Buttons "confirm" and "cancel". A second question takes the place of the first.
    void CreatPopWindow(const std::string& content, Action Sure, Action Cancel, bool closePopPanel);
    /// Buttons "purchase" and "cancel".
    void CreatPopWindow(const std::string& content, Action Sure, Action Cancel, bool closePopPanel,
                        bool isPay);
    void CreatPopWindow(const std::string& content, const std::string& rightName, const std::string& leftName,
                        Action Sure, Action Cancel);
    /// Buttons "confirm", which is drawn as the way to `more`, and "cancel"; neither leads.
    void CreatOffer(const std::string& content, const std::string& more, Action go, Action stay);
    /// The same frame with one button. A question without an action is a notice, too.
    void CreatNotice(const std::string& content, Action read = {});
    void BtnSure(bool isSure);
    /// The first hidden toast.
    Ref<Object> JudgeActive() const;

    /// `answer` hears whether the player wants to see it. It waits while an OwnHeadline is shown.
    void CreatAchievementWindow(const std::string& content, Callback<bool> answer = {});
    void BtnASure(bool isOpenAchieve);

private:
    void OnFrame() override;
    void PlaceAnswers(bool two);
    void ShowWay(const std::string& more);
    void RunNews();
    Time::Hold fightWaits_;
    bool toldOfDisk_ = false;
    bool hasNews_ = false;  ///< a deed's notice is up, or waits
    float newsSeen_ = 0;    ///< seconds that it has been up
    Callback<bool> deedSeen_;
};

/// A window with a title, or a show or a lesson that has the screen to itself: a deed’s notice would lie over
/// its headline, or lead away from it.
class OwnHeadline : public Component {
public:
    static bool IsShown() { return shown > 0; }

private:
    void OnShown() override { shown++; }
    void OnHidden() override { shown--; }
    inline static int shown = 0;
};

/// Hides its object after `seconds`; toasts carry it.
class HideAfter : public Component {
public:
    float seconds = 1.6f;
    float rise = 60;  ///< how far it floats up meanwhile

private:
    void OnShown() override;
    void OnFrame() override;
    float age_ = 0;
};
