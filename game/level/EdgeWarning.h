#pragma once

#include <optional>
#include <string>

/// Tells players at the edge of a place why they don't get on, and not again for some seconds. Who
/// goes back in time to before it is told anew.
class EdgeWarning
{
public:
    void Show(const std::string& text);

private:
    std::optional<float> lastTime; ///< when it was shown, on the level's clock, s
};
