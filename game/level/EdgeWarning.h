#pragma once

#include <string>

/// Tells players at the edge of a place why they don't get on, and not again for some seconds.
class EdgeWarning
{
public:
    void Show(const std::string& text);

private:
    double lastTime = -1000.0; ///< when it was shown, s
};
