#pragma once

#include "tools/build_places/Streets.h"
#include "tools/build_places/Surface.h"

#include <functional>
#include <vector>

/// Where cars cross the pavement: the kerb is lowered.
struct Entrance
{
    engine::Vector2 place;
    float width = 6.0f; ///< m
};

/// Gives streets their surface, kerbs, pavements, walls and painted lines.
class Paving
{
public:
    /// @param newGroundBelow how high the land is, for what stands in it
    Paving(const StreetNetwork& newNetwork, std::vector<Entrance> newEntrances,
           std::function<float(const engine::Vector2&)> newGroundBelow);

    /// All that one can drive on.
    Surface ground;

    /// What dips into the land beside country roads. The land doesn't follow it down: that would be
    /// a ditch.
    Surface verges;

    /// What is painted on it.
    Surface markings;
    Surface doubleLines; ///< strips that nobody may cross

    /// Paints a stripe along a line, between two distances to its right.
    static void Paint(Surface& surface, const Line& line, float left, float right,
                      const engine::Colour& colour);

private:
    void AddSection(const Section& section);
    void AddJunction(const Junction& junction);
    void AddKerb(const Kerb& kerb);
    void AddWall(const Kerb& kerb);
    void AddLines(const Section& section);
    void AddZebra(const Junction& junction, const Arm& arm);
    Kerb WithEntrances(const Kerb& kerb) const;
    float KerbHeight(const Kerb::Corner& corner) const;

    const StreetNetwork& network;
    std::vector<Entrance> entrances;
    std::function<float(const engine::Vector2&)> groundBelow;
    engine::Colour paint;
    engine::Colour paving;
    engine::Colour kerbstone;
    engine::Colour stone;
};

/// From a street's own ground to the middle of its zebra crossing, and to the line where cars stop.
constexpr float zebraDistance = 1.6f; ///< m
constexpr float stopDistance = 4.2f;  ///< m

/// Whether people cross the street at the junction.
bool HasZebra(const StreetNetwork& network, const Junction& junction, const Arm& arm);

/// Height of kerbs and of the ground behind them, m.
constexpr float kerbHeight = 0.12f;
