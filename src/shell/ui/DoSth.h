// Motion and visibility that need no code: components that play when their object is shown.
#pragma once
#include "shell/base/Prelude.h"

enum class RotateMode { Fast, FastBeyond360, WorldAxisAdd, LocalAxisAdd };

/// Up to five tweens from a start value to an end value. Each completion drops the listeners that code has
/// added.
class DoSth : public Component {
public:
    bool IgnoreTime = false;  ///< runs on at time scale 0

    bool doScale = false;
    float ScaleDelay = 0;
    Ease ScaleEaseType = Ease::OutQuad;
    bool ScaleLoop = false;
    LoopKind ScaleType = LoopKind::Restart;
    int ScaleLoopTimes = -1;
    Vec3 startScale, endScale{1, 1, 1};
    float Slife = 0.3f;
    Event<> ScaleCompleteFuntion;

    bool doMove = false;
    float MoveDelay = 0;
    Ease MoveEaseType = Ease::OutQuad;
    bool MoveLoop = false;
    LoopKind MoveLoopType = LoopKind::Restart;
    int MoveLoopTimes = -1;
    Vec3 startPos, endPos;
    float Mlife = 0.3f;
    Event<> MoveCompleteFuntion;

    bool doFade = false;
    float FadeDelay = 0;
    bool FadeLoop = false;
    LoopKind FadeLoopType = LoopKind::Restart;
    int FadeLoopTimes = -1;
    float startFade = 0, endFade = 1, Flife = 0.3f;
    Event<> FadeCompleteFuntion;

    bool doAlpha = false;
    float AlphaDelay = 0;
    bool AlphaLoop = false;
    LoopKind AlphaLoopType = LoopKind::Restart;
    int AlphaLoopTimes = -1;
    float startAlpha = 0, endAlpha = 1, ALife = 0.3f;
    Event<> AlphaCompleteFuntion;

    bool doRotate = false;
    float RotateDelay = 0;
    bool RotateLoop = false;
    ::RotateMode RotateMode = ::RotateMode::Fast;
    LoopKind RotateLoopType = LoopKind::Restart;
    int RotateLoopTimes = -1;
    Vec3 StartRotate, EndRotate;
    float Rlife = 0.3f;
    Event<> RotateCompleteFuntion;

    /// For layouts, at the end of a tween.
    void HideOwner() { Owner().SetOn(false); }

private:
    void OnShown() override;
    void OnHidden() override;
    void Play(Tween tween, float delay, bool loop, int times, LoopKind kind, Event<>& completed);
};

/// Shows or hides other objects together with its own.
struct SthToTrueOrNot {
    Ref<Object> Sth;
    bool isSynchronous = true;  ///< false: the opposite of the own object
};
class SetTrueOrNot : public Component {
public:
    List<SthToTrueOrNot> sthToTrueOrNot;

private:
    void OnShown() override { Set(true); }
    void OnHidden() override { Set(false); }
    void Set(bool on);
};

/// Hides its object a while after its showing.
class autoDestroy : public Component {
public:
    float t = 1;
    bool unTimescale = false;  ///< real time

private:
    void OnShown() override;
    void OnFrame() override;
    Routine HideLater();
    double realBeginTime_ = 0;
};
