#pragma once

#include <optional>
#include <string>

namespace engine
{

/// Keeps the game's time standing or slow for somebody: a menu, a talk, a lost focus, an action
/// camera. Time goes as the slowest of all holds wants it, and at its usual pace when nobody holds
/// it. The level's sounds go the same way: they are silent while anybody silences them. Everybody
/// has a hold of their own and lets go of no other; one that dies lets go, too.
class TimeHold
{
public:
    explicit TimeHold(std::string holder);
    ~TimeHold() { Release(); }
    TimeHold(const TimeHold&) = delete;
    TimeHold& operator=(const TimeHold&) = delete;

    void Stop() { Slow(0.0f); }
    void Slow(float newScale); ///< 1 is the usual pace; a developer may go faster
    void Silence();
    void StopAndSilence()
    {
        Stop();
        Silence();
    }
    void Release();

    bool IsHeld() const { return scale.has_value(); }

    /// Whether anybody else lets time stand still.
    bool IsStoppedByOthers() const;

    /// Whether anybody lets time stand still.
    static bool IsStopped();
    static bool IsSilent();

    /// Who holds it now, for people who wonder why nothing moves.
    static std::string Holders();

private:
    static void Apply();

    std::string holder;
    std::optional<float> scale; ///< none: it holds nothing
    bool isSilent = false;
};

} // namespace engine
