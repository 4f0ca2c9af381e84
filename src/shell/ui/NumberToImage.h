// Small components that shape texts on screens: digit pictures, effects, sizes, limits.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class InputField;
class Label;
}  // namespace engine

/// Pictures of the digits 0 to 9.
struct ImageArray {
    List<SpritePtr> sprite;
};

/// Draws the number in the label on its object as a row of pictures.
class NumberToImage : public Component {
public:
    List<Ref<Image>> image;       ///< digit places, left to right
    List<ImageArray> imageArray;  ///< one set for all places, or one a place
    bool UseSameImageArray = false;
    bool SetBlankToZero = true;  ///< leading places show 0 instead of nothing
    /// With one set for all: more digits than places show nines. With a set a place the text gives the
    /// pictures: "3*0*-1".
    void SetNum2Image();

private:
    void OnShown() override { SetNum2Image(); }
    void Num2ImaUseSame(std::string text);
    void Num2Ima(const std::string& text);
    void ShowDigit(size_t place, int value, size_t set);
};

/// Colours a text's lines from top to bottom, and draws its outline and shadow.
class SetFontColor : public Component {
public:
    bool isGradient = false;
    Color topColor = Color::White, bottomColor = Color::Black;
    bool isOutLine = false;
    Color outLineColor = Color::Black;
    Vec2 outLineDistance{1, -1};
    bool isShadow = false;
    Color shadowColor = Color::Black;
    Vec2 shadowDistance{1, -1};

private:
    void OnShown() override;
    void OnHidden() override;
    Color ownOutline_, ownShadow_;  ///< the label's, while this is on
};

/// The parent's box follows the text's size.
class TextParentFitter : public Component {
public:
    Vec2 minSizeOfParent{200, 100}, offsetOfParent{60, 30};

private:
    void OnShown() override;
    void Fit();
    ListenerId listener_ = 0;
};

class ContentSizeFitterExtensions {
public:
    /// `change` gets width and height whenever the box changes; a later call replaces it.
    static void CallBack(Ref<Object> fitted, Callback<float, float> change);
};

/// Cuts what is typed to a width in which wide characters count double.
class InputFieldCharacterLitmit : public Component {
public:
    Ref<InputField> inputField;
    int MaxLimit = 12;
    void SplitNameByUnicode(const std::string& temp);

private:
    void OnFirstFrame() override;
};
