/*
 * Turns the contact points that Bullet holds into enter, stay and exit calls on components. Each
 * collider has a number in a table, and a touching pair is known by its two numbers. Report
 * gathers the points sorted by pair, compares them with the pairs of the last report, and only
 * then calls both sides of each piece of news. The comparison walks two sorted lists side by side,
 * so it depends on that sorting.
 */
#include "engine/physics/Contacts.h"

#include "engine/physics/Bullet.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

namespace
{

/// Visits the components that hear of a collider's contacts: those on its object and on its body's.
/// Being disabled does not keep them from it.
template <class Visitor>
void ForEachReceiver(const Collider& collider, Visitor visitor)
{
    const auto visit = [&](SceneObject& object) {
        object.ForEachComponent([&](Component& component) {
            if (component.GetType().component->Has(Hook::Contact))
            {
                World::Guard(component, [&] { visitor(component); });
            }
        });
    };
    const Ref<Rigidbody> body = collider.Body();
    visit(collider.Object());
    // A body on the collider's own object was covered by the first visit; a second would call its
    // components twice.
    if (body != nullptr && &body->Object() != &collider.Object())
    {
        visit(body->Object());
    }
}

bool HasListener(const Collider& collider)
{
    bool hasListener = false;
    ForEachReceiver(collider, [&](const Component&) { hasListener = true; });
    return hasListener;
}

} // namespace

// The number is an index into colliders and stays the same until Remove. Freed numbers are used
// again before the table grows.
int Contacts::Add(Collider& collider)
{
    if (freeNumbers.empty())
    {
        colliders.push_back(&collider);
        return static_cast<int>(colliders.size()) - 1;
    }
    const int number = freeNumbers.back();
    freeNumbers.pop_back();
    colliders[static_cast<std::size_t>(number)] = &collider;
    return number;
}

void Contacts::Remove(int number)
{
    colliders[static_cast<std::size_t>(number)] = nullptr;
    // The slot is empty at once, but the number waits for the next Report. If it were given out
    // now, a new collider could be taken for the old one in the pairs still remembered, and hear
    // of a contact that it never had.
    leftNumbers.push_back(number);
}

void Contacts::Report(btCollisionDispatcher& dispatcher)
{
    CollectPoints(dispatcher);
    Compare();
    // Compare has dropped the pairs with these numbers, so new colliders may have them from here
    // on.
    freeNumbers.insert(freeNumbers.end(), leftNumbers.begin(), leftNumbers.end());
    leftNumbers.clear();

    // The calls may do anything, even run queries; what they say is fixed by now.
    const std::vector<News> told = std::exchange(news, {});
    for (const News& item : told)
    {
        Tell(item, item.first, item.second);
        Tell(item, item.second, item.first);
    }
}

void Contacts::CollectPoints(btCollisionDispatcher& dispatcher)
{
    points.clear();
    for (int index = 0; index < dispatcher.getNumManifolds(); ++index)
    {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(index);
        for (int contact = 0; contact < manifold.getNumContacts(); ++contact)
        {
            const btManifoldPoint& found = manifold.getContactPoint(contact);
            const Collider* a = At(found.m_index0);
            const Collider* b = At(found.m_index1);
            if (a == nullptr || b == nullptr || !Simulation::CanTouch(*a, *b))
            {
                continue;
            }
            // Pairs are stored with the lower number first, so that 7 against 3 and 3 against 7
            // are the same pair. Bullet's normal points from its second collider to its first;
            // when the two change places it is turned, so that it always points away from the
            // pair's second collider.
            const bool isSwapped = found.m_index0 > found.m_index1;
            const Vector3 normal = FromBullet(found.m_normalWorldOnB);
            points.push_back(
                {{std::min(found.m_index0, found.m_index1),
                  std::max(found.m_index0, found.m_index1), a->IsTrigger() || b->IsTrigger()},
                 FromBullet(found.getPositionWorldOnB()),
                 isSwapped ? -normal : normal,
                 found.getDistance() <= 0.0f || found.m_appliedImpulse > 0.0f});
        }
    }
    // Puts all points of a pair next to each other, also from several manifolds, and in the order
    // that Compare needs.
    std::stable_sort(points.begin(), points.end(),
                     [](const Point& a, const Point& b) { return a.pair < b.pair; });
}

// With pairs 1-2 and 3-4 before, and points for 1-2 and 2-5 now, 1-2 stays, 2-5 enters if one of
// its points is firm, and 3-4 exits.
void Contacts::Compare()
{
    std::swap(touching, touchingBefore);
    touching.clear();
    auto before = touchingBefore.begin();
    // Ends the old pairs that sort before the next one found, since no points can follow for them;
    // null ends all that are left.
    const auto endUntil = [&](const Pair* next) {
        for (; before != touchingBefore.end() && (next == nullptr || *before < *next); ++before)
        {
            AddNews(Change::Exit, *before, {});
        }
    };

    for (auto first = points.begin(); first != points.end();)
    {
        const Pair pair = first->pair;
        const auto last = std::find_if(first, points.end(),
                                       [&](const Point& point) { return point.pair != pair; });
        endUntil(&pair);
        if (before != touchingBefore.end() && *before == pair)
        {
            ++before;
            // Pairs are added in sorted order, so this list can serve as touchingBefore in the
            // next report.
            touching.push_back(pair);
            AddNews(Change::Stay, pair, {first, last});
        }
        else if (std::any_of(first, last, [](const Point& point) { return point.isFirm; }))
        {
            touching.push_back(pair);
            AddNews(Change::Enter, pair, {first, last});
        }
        first = last;
    }
    endUntil(nullptr);
}

void Contacts::AddNews(Change change, const Pair& pair, std::span<const Point> where)
{
    Collider* first = At(pair.first);
    Collider* second = At(pair.second);
    // A contact whose other side has left for good ends without a call.
    if (first == nullptr || second == nullptr || (!HasListener(*first) && !HasListener(*second)))
    {
        return;
    }
    // News is made only when one of the sides has a listener, but Compare remembers the pair
    // either way.
    News& item = news.emplace_back(News{change, pair.isTrigger, first, second, {}, {}});
    if (pair.isTrigger)
    {
        return;
    }
    const auto velocity = [](const Collider& collider) {
        const Ref<Rigidbody> body = collider.Body();
        // The step has already changed the velocities by the impact, so those from before it are
        // used. Scenery without a body counts as at rest: a first side at 3 m/s against a wall
        // gets 0 - 3 = -3.
        return body != nullptr ? FromBullet(BodyState::Of(*body).velocityBefore) : Vector3();
    };
    item.relativeVelocity = velocity(*second) - velocity(*first);
    item.points.reserve(where.size());
    for (const Point& point : where)
    {
        item.points.push_back({point.point, point.normal, first, second});
    }
}

void Contacts::Tell(const News& item, const Ref<Collider>& receiver, const Ref<Collider>& other)
{
    // An earlier call may have ended the contact.
    if (receiver == nullptr || other == nullptr || ColliderState::Of(*receiver) == nullptr ||
        ColliderState::Of(*other) == nullptr)
    {
        return;
    }
    // Trigger calls pass only the other collider, so nothing needs to be filled in for them.
    const Collision collision = item.isTrigger ? Collision() : SeenFrom(item, *receiver, *other);
    ForEachReceiver(*receiver, [&](Component& component) {
        switch (item.change)
        {
        case Change::Enter:
            item.isTrigger ? component.OnTriggerEnter(*other)
                           : component.OnCollisionEnter(collision);
            break;
        case Change::Stay:
            item.isTrigger ? component.OnTriggerStay(*other) : component.OnCollisionStay(collision);
            break;
        case Change::Exit:
            item.isTrigger ? component.OnTriggerExit(*other) : component.OnCollisionExit(collision);
            break;
        }
    });
}

Collision Contacts::SeenFrom(const News& item, const Collider& receiver, Collider& other)
{
    Collision collision;
    collision.collider = &other;
    collision.body = other.Body();
    collision.object = collision.body != nullptr ? &collision.body->Object() : &other.Object();
    collision.relativeVelocity = item.relativeVelocity;
    collision.contacts = item.points;
    // News is stored as the first collider sees it. For the second, the velocity, the normals and
    // the two sides of each point are turned round; the places stay.
    if (item.first != &receiver)
    {
        collision.relativeVelocity = -collision.relativeVelocity;
        for (ContactPoint& contact : collision.contacts)
        {
            contact.normal = -contact.normal;
            std::swap(contact.collider, contact.otherCollider);
        }
    }
    return collision;
}

} // namespace engine
