/*
 * Covers the helpers that hand out or schedule things: object pools, a worker queue, native
 * proxies, a counting semaphore and a generator of short ids. Components and tasks note what they
 * do in one string per world, so the order of creation and execution can be compared as text. Most
 * of the checks need a FrameworkWorld, and destruction and tasks move on only when it is stepped.
 * The semaphore and the ids need no world.
 */
#include "engine/core/OnePerWorld.h"
#include "framework/host/NativeProxyUtility.h"
#include "framework/pools/ComponentObjectPool.h"
#include "framework/pools/MoldinObjectPool.h"
#include "framework/pools/Semaphore.h"
#include "framework/pools/SimpleGuid.h"
#include "framework/pools/Worker.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace
{

// Belongs to the current world, so each test that makes its own world starts with an empty string.
engine::PerWorld<std::string> doings;

class Receiver : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Receiver>&) {}
    // Records the greeting as it is at creation, which reveals whether setup ran before this call
    // or after it.
    void OnCreate() override { *doings += "create" + greeting; }
    std::string greeting;
};

/// Ends in the frame after its start; "+x" and "-x" cancel each other.
class Move : public Worker::Task
{
public:
    explicit Move(std::string newName) : name(std::move(newName)) {}

    void Execute() override
    {
        Task::Execute();
        *doings += name;
        Success();
    }
    // Only the "+" task answers yes, and only to the "-" task with the same rest: "+c" cancels
    // "-c". The cast relies on the worker holding nothing but Move tasks.
    bool WouldCancel(const Task& task) const override
    {
        const std::string& other = static_cast<const Move&>(task).name;
        return name[0] == '+' && other == "-" + name.substr(1);
    }
    bool IsTheSameAs(const Task& task) const override
    {
        return static_cast<const Move&>(task).name == name;
    }

private:
    std::string name;
};

} // namespace

TEST(ObjectPool, HandsOutWhatWasReleased)
{
    FrameworkWorld world;
    engine::SceneObject& moldin = engine::SceneObject::Create("Bush");
    moldin.AddComponent<Receiver>();
    moldin.Transform().SetLocalScale({2, 2, 2});
    engine::Transform& parent = engine::SceneObject::Create("Bushes").Transform();
    MoldinObjectPool<Receiver> pool(&moldin, &parent);
    pool.SetMaximumInactiveElements(2);

    const std::vector bushes = {pool.Get(), pool.Get(), pool.Get()};
    EXPECT_EQ(bushes[0]->Transform().Parent(), &parent);
    EXPECT_EQ(bushes[0]->Transform().LocalScale().x, 2);
    for (const auto& bush : bushes)
    {
        pool.Release(bush);
        // A second release must change nothing; otherwise a bush could be kept twice and handed
        // out to two users.
        pool.Release(bush);
    }
    // The surplus bush is checked after a step, and a reference to a destroyed object then
    // compares equal to null.
    world.Step();
    EXPECT_EQ(bushes[2], nullptr) << "only two are kept";
    EXPECT_EQ(pool.Count(), 2);
    EXPECT_EQ(pool.Inactive(), 2);

    engine::DestroyNow(bushes[1]->Object());
    // bushes[1] was the last one kept and would be next in turn. The pool passes over the dead
    // object, returns bushes[0] and lowers its count from two to one.
    EXPECT_EQ(pool.Get(), bushes[0]) << "the last one has died meanwhile";
    EXPECT_EQ(pool.Count(), 1);

    EXPECT_THROW(MoldinObjectPool<>("absent"), std::invalid_argument);
}

TEST(ObjectPool, KeepsComponentsOnOneObject)
{
    FrameworkWorld world;
    ComponentObjectPool<Receiver> pool(1);
    EXPECT_EQ(pool.Get()->Name(), "ReceiverRoot");
    EXPECT_EQ(&pool.Get()->Object(), pool.Scenode());
    // Nothing was released, so the second Get made another component on the same object.
    EXPECT_EQ(pool.Active(), 2);
}

TEST(Worker, LeavesOutTasksThatCancelOrRepeatEachOther)
{
    FrameworkWorld world;
    Core::Initialize();
    Worker::Worker worker;
    // Holds the worker back until all six tasks are registered, so that they can be weighed
    // against each other before one starts.
    worker.Lock();
    for (const char* name : {"a", "b", "a", "+c", "-c", "d"})
    {
        // Registration succeeds even for tasks that will never run.
        EXPECT_TRUE(worker.RegisterTask(std::make_shared<Move>(name)));
    }
    world.Step();
    EXPECT_EQ(*doings, "");
    worker.Unlock();
    world.Step(5);
    // The second "a" repeats the first, and "+c" and "-c" remove each other, which leaves "a" and
    // "d" in their order.
    EXPECT_EQ(*doings, "ad");
    EXPECT_TRUE(worker.Tasks().empty());
}

TEST(NativeProxy, IsMadeOnceAndSetUpBeforeItStarts)
{
    FrameworkWorld world;
    const auto greet = [](engine::Component& proxy, std::span<engine::Component* const> all) {
        static_cast<Receiver&>(proxy).greeting = " " + std::to_string(all.size());
    };
    Receiver& proxy = NativeProxyUtility::GetOrAddNativeProxy<Receiver>(
        "PMNativeUtils", greet, {&engine::TypeOf<Receiver>()});
    // The proxy is greeted before it is created and writes "create 3". The second receiver, asked
    // for in the list of types, has no greeting and writes a bare "create".
    EXPECT_EQ(*doings, "create 3create") << "the transform and two receivers";
    EXPECT_EQ(&NativeProxyUtility::GetOrAddNativeProxy<Receiver>("PMNativeUtils"), &proxy);
    EXPECT_EQ(proxy.Transform().Parent()->Name(), "NativeProxyParent");
    EXPECT_TRUE(NativeProxyUtility::RemoveNativeProxy<Receiver>("PMNativeUtils"));
    EXPECT_EQ(NativeProxyUtility::GetNativeProxy<Receiver>("PMNativeUtils"), nullptr);
}

TEST(Semaphore, TellsOfTheFirstAndTheLast)
{
    struct Listener : engine::Referable
    {
        void OnChange() { ++changes; }
        int changes = 0;
    } listener;
    Semaphore semaphore;
    semaphore.Locked.Add(&listener, &Listener::OnChange);
    semaphore.Unlocked.Add(&listener, &Listener::OnChange);
    semaphore.Raise();
    semaphore.Raise();
    semaphore.Release();
    // Only the step from zero to one and the step back to zero are told; the second raise and the
    // first release pass silently.
    EXPECT_EQ(listener.changes, 1);
    semaphore.Release();
    EXPECT_EQ(listener.changes, 2);
    EXPECT_THROW(semaphore.Release(), std::logic_error);
}

TEST(SimpleGuid, CountsInItsOwnDigits)
{
    EXPECT_EQ(SimpleGuid::NextGuid(""), "0");
    EXPECT_EQ(SimpleGuid::NextGuid("09"), "0A");
    // The digits run from 0 to 9, then A onwards, and end with z, which carries: "0z" becomes
    // "10".
    EXPECT_EQ(SimpleGuid::NextGuid("0z"), "10");
    // When all digits overflow, the id grows by one and starts again from zeros, giving "000"
    // rather than "100".
    EXPECT_EQ(SimpleGuid::NextGuid("zz"), "000");
    EXPECT_THROW(SimpleGuid::NextGuid("zz", 2), std::length_error);
    // An id shorter than the wanted length is not counted on; the first id of that length is
    // returned.
    EXPECT_EQ(SimpleGuid::NextGuidOfLength("a", 3), "000");
    EXPECT_THROW(SimpleGuid::NextGuidOfLength("zz", 2), std::length_error);
    EXPECT_EQ(SimpleGuid::NewGuid(8).size(), 8u);
}
