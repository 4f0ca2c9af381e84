// How large the scene is drawn, so that frames keep coming: the picture shrinks before it stutters.
#pragma once

namespace engine {

class Pace {
public:
    /// A frame took so long to draw. One step down when several in a row took over 33 ms; up again once
    /// they would stay well below that on average: single ones are late on any machine.
    void Took(float seconds);
    /// Of the picture's width and height: 1 down to 0.5.
    float Part() const;
    /// There is time left for softer edges. Never before the first call of Took.
    bool HasTimeLeft() const { return step_ < 0; }

private:
    void Go(int step);
    int step_ = 0;         ///< -1: soft edges, 0: whole, then smaller
    int slow_ = 0;         ///< frames in a row that took too long
    float sum_ = 0;        ///< seconds that the last frames took
    int summed_ = 0;       ///< how many these are
    int patience_ = 60;    ///< how many of them tell, after a step down, whether there is room for one up
    int since_ = 0;        ///< frames since the last change
    bool rising_ = false;  ///< the last change was a step up
};

}  // namespace engine
