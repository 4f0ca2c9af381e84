// Voices on the machine's sound device. A voice is a number that is never used again, so a late call for one
// that has ended reaches nobody. Without a device there are no voices: Start answers 0 and the rest does
// nothing.
#pragma once

namespace engine {

struct AudioClip;

class Mixer {
public:
    static int Start(const AudioClip& clip, float volume, bool loop);
    static void SetVolume(int voice, float volume);
    static void Pause(int voice);
    static void Resume(int voice);
    static void Stop(int voice);
};

}  // namespace engine
