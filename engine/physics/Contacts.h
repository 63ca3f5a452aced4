#pragma once

#include "engine/physics/Collision.h"

#include <compare>
#include <span>
#include <vector>

class btCollisionDispatcher;

namespace engine
{

/// Knows which colliders touch, and tells their components when that begins, goes on and ends.
class Contacts
{
public:
    /// Gives a collider its number, for as long as it takes part.
    int Add(Collider& collider);
    void Remove(int number);

    Collider* At(int number) const { return colliders[static_cast<std::size_t>(number)]; }

    /// After each step: compares with the step before, and makes the calls.
    void Report(btCollisionDispatcher& dispatcher);

private:
    struct Pair
    {
        int first;
        int second;
        bool isTrigger;

        auto operator<=>(const Pair&) const = default;
    };

    enum class Change
    {
        Enter,
        Stay,
        Exit
    };

    /// A point of a touching pair, as its first collider sees it.
    struct Point
    {
        Pair pair;
        Vector3 point;
        Vector3 normal;
        bool isFirm; ///< they really touch, and are not only close to it
    };

    /// A call to make, with all that it says: by then the colliders may have changed.
    struct News
    {
        Change change;
        bool isTrigger;
        Ref<Collider> first;
        Ref<Collider> second;
        Vector3 relativeVelocity;
        std::vector<ContactPoint> points;
    };

    void CollectPoints(btCollisionDispatcher& dispatcher);
    void Compare();
    void AddNews(Change change, const Pair& pair, std::span<const Point> where);

    static void Tell(const News& item, const Ref<Collider>& receiver, const Ref<Collider>& other);
    static Collision SeenFrom(const News& item, const Collider& receiver, Collider& other);

    std::vector<Collider*> colliders; ///< by number; null where one has left
    std::vector<int> freeNumbers;
    std::vector<int> leftNumbers; ///< free once the last contacts are forgotten

    std::vector<Pair> touching; ///< sorted
    std::vector<Pair> touchingBefore;
    std::vector<Point> points;
    std::vector<News> news;
};

} // namespace engine
