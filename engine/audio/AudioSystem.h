#pragma once

#include "engine/scene/World.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{

/// Makes the audio sources of the world heard. Without a sound card they run on in silence.
class AudioSystem final : public WorldSystem
{
public:
    /// Where the sound goes.
    enum class Output
    {
        Speakers,
        Memory ///< nobody hears it; Record gives it back
    };

    explicit AudioSystem(Output output = Output::Speakers);
    ~AudioSystem() override;

    /// After the late calls: cameras and vehicles have come to rest for this frame.
    void Draw() override;

    /// Silences everything while the player is elsewhere and no frames run.
    void SetMuted(bool muted);

    /// For Output::Memory: the next stretch of what the listener hears, as pairs of left and right.
    std::vector<float> Record(float seconds);

    static constexpr int recordingRate = 44100;

private:
    class Device;

    static constexpr double shortestPause = 1.0; ///< between two searches, s

    /// Null where there are none, or where only a new sound server would be worth another try.
    std::unique_ptr<Device> OpenSpeakers();

    /// The sound server may start after the game, end, and come back.
    void FindSpeakers();

    std::unique_ptr<Device> device; ///< null when there is no sound card
    bool isMuted = false;
    bool hasOpened = false;                 ///< the speakers, at least once
    std::optional<std::int64_t> vainServer; ///< of the last try, until one has succeeded
    double lastSearch = 0.0;                ///< on the wall clock
    double searchPause = shortestPause;     ///< until the next one; grows with each in vain, s
};

} // namespace engine
