// The best score that the SDK keeps on the device.
#pragma once

class LRank {
public:
    static void Load();
    static int BestScore() { return bestScore; }
    static void SetBestScore(int score);

private:
    inline static int bestScore = 0;
};
