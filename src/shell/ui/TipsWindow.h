// Short messages that go by themselves, and one question with two buttons. Drawn above all panels, in battles
// too.
#pragma once
#include "shell/base/SingleMono.h"

class EquipmentData;
namespace engine {
class Image;
class Label;
}  // namespace engine

class TipsWindow : public SingleMono<TipsWindow> {
public:
    using Action = Callback<>;

    Ref<Object> gameTips;    ///< template of a toast: a text "tip"; it hides itself
    Ref<Object> GameWindow;  ///< the question, with its text "Content"
    Ref<Label> rightButton, leftButton;
    inline static bool isHaveWindow = false;  ///< a question is up
    List<Ref<Object>> tipsList;
    Ref<Object> AchievementWindow;  ///< with "Parent" and in it the text "Title"
    Ref<Image> equipIcon;
    Ref<Object> EquWindow;  ///< hint at new equipment, with the frame "EquQualityIcon"
    Shared<EquipmentData> newEqu;
    inline static Action Sure, Cancel;

    void CreatTips(const std::string& s);
    /// Buttons "confirm" and "cancel". A second question takes the place of the first.
    void CreatPopWindow(const std::string& content, Action Sure, Action Cancel, bool closePopPanel);
    /// Buttons "purchase" and "cancel".
    void CreatPopWindow(const std::string& content, Action Sure, Action Cancel, bool closePopPanel,
                        bool isPay);
    void CreatPopWindow(const std::string& content, const std::string& rightName, const std::string& leftName,
                        Action Sure, Action Cancel);
    void BtnSure(bool isSure);
    /// The first hidden toast.
    Ref<Object> JudgeActive() const;

    void CreatAchievementWindow(const std::string& content);
    void BtnASure(bool isOpenAchieve);
    /// Without a new piece it shows the one before.
    void OpenEquWindow(bool IsOpen, Shared<EquipmentData> NewEqu);
    void BtnClick(bool IsSure);

private:
    void OnHidden() override;
    void OnFrame() override;
    bool toldOfDisk_ = false;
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
