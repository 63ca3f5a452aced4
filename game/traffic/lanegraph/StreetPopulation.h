#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <vector>

namespace VorurazIvoz::Traffic_v2
{

/// Base of the managers of cars and of pedestrians. Fills the player's surroundings when a level
/// begins. Then it keeps them filled: puts newcomers into a ring around the player, out of sight,
/// and takes back who is left behind. It holds still during a rewind.
class StreetPopulation : public engine::Component
{
protected:
    /// Where newcomers appear around the player, m, and how many places or members are looked at in
    /// a frame.
    struct Ring
    {
        float radius = 0.0f; ///< of its inner edge
        float width = 0.0f;
        int checksPerFrame = 1;
        bool isWatched = false; ///< newcomers may appear before the player's eyes
    };
    virtual Ring SpawnRing() const = 0;

    /// The places where someone can appear, by number.
    virtual std::size_t PlaceCount() const = 0;
    virtual const engine::Vector3& PlaceAt(std::size_t place) const = 0;

    /// Whether one more fits there now.
    virtual bool HasRoom(std::size_t place) const = 0;

    /// False when nobody is left, or the place cannot be used.
    virtual bool SpawnAt(std::size_t place) = 0;

    /// Those who are on the street, by number.
    virtual std::size_t ActiveCount() const = 0;

    /// Takes one off the street if nobody misses them.
    virtual bool TakeBackIfUnneeded(std::size_t member) = 0;

    /// The level has its vehicle: brings everybody onto the street, with Start at the end.
    virtual void Populate() = 0;

    /// Takes everybody off the street.
    virtual void Clear() = 0;

    /// Listens to the level as soon as there is one.
    engine::Routine FollowLevel();

    void FillSurroundings();
    void Start();

    /// How far away the player is, m, squared; without a player nothing is near.
    static float SquaredDistanceToPlayer(const engine::Vector3& position);

    /// Whether a place lies in a box around the player's vehicle or one of its trailers, of twice
    /// this size.
    static bool IsBesidePlayer(const engine::Vector3& position, float x, float z);

    /// Whether the player's camera shows a place.
    static bool IsInView(const engine::Vector3& position);

private:
    void HandleVehicleLoaded();
    void HandleLevelEnded();
    static bool HoldsStill();
    std::vector<std::size_t> ShuffledPlaces() const;
    engine::Routine SpawnAroundPlayer();
    engine::Routine TakeBackUnneeded();
};

} // namespace VorurazIvoz::Traffic_v2
