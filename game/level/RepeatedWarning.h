#pragma once

#include <optional>
#include <string>

/// Tells players what is wrong, and not again for some seconds. Who goes back in time to before it
/// is told anew.
class RepeatedWarning
{
public:
    void Show(const std::string& text);

    /// Takes it away: the player has done what it asks for.
    void Hide();

private:
    bool WasShownWithin(float seconds) const; ///< of now

    std::optional<float> lastTime; ///< when it was shown, on the level's clock, s
    int message = -1;              ///< its number; -1: none
};
