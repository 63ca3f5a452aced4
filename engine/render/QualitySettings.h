#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// How much effort drawing may cost. The values of a level hold until they are set one by one, or
/// another level is chosen.
class QualitySettings
{
public:
    struct Level
    {
        std::string name;
        float shadowDistance = 60.0f; ///< how far from the camera shadows reach, m; 0 for none
        int shadowMapSize = 1024;     ///< pixels along each side of both maps
        int samples = 1;              ///< of each pixel; 4 make the best edges
        bool smoothsEdges = true;     ///< with one sample: by looking at the finished picture;
                                      ///< without a graphics card in place of more samples
        int verticalSync = 1;         ///< screen refreshes for each frame; 0 does not wait
        float detailBias = 1.0f;      ///< above 1 small things stay in view for longer
    };

    /// The levels from the cheapest to the best. One of them is the one before it without shadows.
    static const std::vector<Level>& Levels();
    static std::vector<std::string> Names();

    static int CurrentLevel();
    static void SetLevel(int index);

    /// False, and no change, when there is no such level.
    static bool SetLevel(std::string_view name);

    /// The values in force; they can be changed one by one.
    static Level& Current();

    /// Frames for each second that the program aims at; 0 or less for as many as possible.
    static int frameRateTarget;
};

} // namespace engine
