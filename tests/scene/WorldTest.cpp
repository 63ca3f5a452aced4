/*
 * Checks the order in which a world calls its components, how objects are destroyed and copied,
 * and how delayed calls, routines and transforms behave. The tests step a TestWorld by hand, one
 * or more frames at a time, and many compare the text that small recording components wrote with
 * the exact text expected. Diary gathers its entries in one text for the whole world, so calls to
 * different objects show up in one sequence. Reading it with Take also empties it, so an
 * expectation covers what happened since the last Take.
 */
#include "engine/core/Log.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "tests/support/TestWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

using namespace engine;

namespace
{

/// Writes down each call that it gets.
class Diary : public Component
{
public:
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnFirstFrame() override { Write("first"); }
    void OnPhysicsStep() override { Write("step"); }
    void OnFrame() override { Write("frame"); }
    void OnLateFrame() override { Write("late"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

    void Write(const std::string& entry) { *text += Name() + ":" + entry + " "; }

    static std::string Take() { return std::exchange(*text, {}); }

    // Held apart from the components, so the entries of a destroyed Diary, its last call included,
    // can still be read.
    static inline PerWorld<std::string> text;
};

// Carries the data for the copying test and two methods that are registered by name, so CallLater,
// SendMessage and StartRoutine can find them by text.
class Quiet : public Component
{
public:
    Ref<Quiet> other;
    Ref<SceneObject> object;
    std::vector<Ref<engine::Transform>> places;
    int number = 0;
    int secret = 0;

    static void Describe(TypeBuilder<Quiet>& type)
    {
        type.Field("other", &Quiet::other)
            .Field("object", &Quiet::object)
            .Field("places", &Quiet::places)
            .Field("number", &Quiet::number)
            .Field("secret", &Quiet::secret, NotStored{})
            .Method("Count", &Quiet::Count)
            .Method("CountOn", &Quiet::CountOn);
    }

    void Count() { ++number; }

    Routine CountOn()
    {
        while (true)
        {
            // Counting comes before the wait, so the start call itself already adds one.
            ++number;
            co_await NextFrame();
        }
    }
};

class Clumsy : public Component
{
public:
    void OnFrame() override
    {
        ++frames;
        // The reference stays null in these tests, so this raises an error at each call; frames is
        // counted first to show that the call was made.
        missing->SetActive(false);
    }

    int frames = 0;
    Ref<SceneObject> missing;
};

class Herdsman : public Component
{
public:
    void OnFrame() override { called(); }

    Event<> called;
};

} // namespace

TEST(World, CallsComponentsInAFixedOrder)
{
    TestWorld test;
    Diary& a = test.Add<Diary>("a");
    EXPECT_EQ(Diary::Take(), "a:create a:enable ");
    test.Step();
    EXPECT_EQ(Diary::Take(), "a:first a:step a:frame a:late ");
    // One longer frame holds two physics steps but still a single frame call; the first-frame call
    // does not come again.
    test.Step(1, 0.04);
    EXPECT_EQ(Diary::Take(), "a:step a:step a:frame a:late ");

    a.SetEnabled(false);
    test.Step();
    EXPECT_EQ(Diary::Take(), "a:disable ");
    a.Object().SetActive(false);
    a.SetEnabled(true);
    EXPECT_EQ(Diary::Take(), "") << "an inactive object's component stays off";
    a.Object().SetActive(true);
    EXPECT_EQ(Diary::Take(), "a:enable ");
    // Destroy waits for the end of the frame, so the object still gets a full round of calls
    // before it is disabled and destroyed.
    Destroy(a.Object());
    test.Step();
    EXPECT_EQ(Diary::Take(), "a:step a:frame a:late a:disable a:destroy ");
}

// Creation waits until the object is first active. The child's own flag is on but its parent is
// off, so no create is written, the plain search misses it, and destroying it writes nothing
// either.
TEST(World, AComponentThatWasNeverActiveIsNotCreated)
{
    TestWorld test;
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    SceneObject& child = SceneObject::Create("child", &parent.Transform());
    child.AddComponent<Diary>();
    test.Step();
    EXPECT_EQ(Diary::Take(), "");
    EXPECT_TRUE(child.IsActive());
    EXPECT_FALSE(child.IsActiveInHierarchy());
    EXPECT_EQ(Find<Diary>(), nullptr);
    EXPECT_EQ(FindAll<Diary>(true).size(), 1u);
    DestroyNow(parent);
    EXPECT_EQ(Diary::Take(), "");
}

TEST(World, TimeScaleZeroStopsPhysicsAndNothingElse)
{
    TestWorld test;
    test.Add<Diary>("a");
    test.Step();
    Diary::Take();
    Time::SetScale(0.0f);
    test.Step(2);
    EXPECT_EQ(Diary::Take(), "a:frame a:late a:frame a:late ");
    EXPECT_GT(Time::UnscaledDelta(), 0.0f);
    EXPECT_EQ(Time::Delta(), 0.0f);
}

TEST(World, AFrameBeginsWithWhatOtherThreadsPosted)
{
    TestWorld test;
    test.Add<Diary>("a");
    Diary::Take();
    PostToMainThread([] { *Diary::text += "posted "; });
    test.Step();
    EXPECT_EQ(Diary::Take(), "posted a:first a:step a:frame a:late ");
}

TEST(World, AnErrorEndsOnlyTheCallThatRaisedIt)
{
    TestWorld test;
    LogCapture log;
    Clumsy& clumsy = test.Add<Clumsy>("Bull");
    Diary& after = test.Add<Diary>("a");
    // An error neither disables the component nor stops the ones after it: two steps give two
    // counted frames and two logged exceptions.
    test.Step(2);
    EXPECT_EQ(clumsy.frames, 2);
    EXPECT_NE(Diary::Take().find("a:frame"), std::string::npos);
    ASSERT_EQ(log.Texts(LogKind::Exception).size(), 2u);
    EXPECT_NE(log.Texts(LogKind::Exception)[0].find("Clumsy on \"Bull\""), std::string::npos);
    EXPECT_TRUE(after.Enabled());
}

TEST(World, AnErrorInAnEventsHandlerNamesTheHandler)
{
    TestWorld test;
    LogCapture log;
    Herdsman& herdsman = test.Add<Herdsman>();
    Clumsy& bull = test.Add<Clumsy>("Bull");
    // Switched off, the bull gets no frame call from the world, so the single exception must come
    // through the event, and it names the bull rather than the herdsman.
    bull.SetEnabled(false);
    herdsman.called.Add(&bull, &Clumsy::OnFrame);
    test.Step();
    ASSERT_EQ(log.Texts(LogKind::Exception).size(), 1u);
    EXPECT_NE(log.Texts(LogKind::Exception)[0].find("Clumsy on \"Bull\""), std::string::npos);
}

TEST(World, DestroyedThingsReadAsNullAtOnce)
{
    TestWorld test;
    const Ref<Quiet> component = &test.Add<Quiet>();
    const Ref<SceneObject> object = &component->Object();
    // The references turn null with the next step, not here; after that, calling through one
    // raises MissingReference.
    Destroy(object);
    EXPECT_NE(object, nullptr) << "marked only";
    test.Step();
    EXPECT_EQ(object, nullptr);
    EXPECT_EQ(component, nullptr);
    EXPECT_EQ(Find<Quiet>(), nullptr);
    try
    {
        component->Count();
        FAIL() << "it has gone";
    }
    catch (const MissingReference& error)
    {
        EXPECT_THAT(error.what(), testing::HasSubstr("Quiet "));
    }
}

namespace
{

/// Does something in its last call.
class LastWill : public Component
{
public:
    // An empty function would throw here, so will has to be set before the object is destroyed.
    void OnDestroy() override { will(*this); }

    std::function<void(LastWill&)> will;
};

} // namespace

TEST(World, NeighboursStillStandInTheLastCall)
{
    TestWorld test;
    Diary::Take();
    const auto callAll = [](LastWill& self) {
        for (const char* name : {"parent", "child", "sibling"})
        {
            const Ref<engine::Transform> place =
                self.Transform().Root().Name() == name
                    ? Ref<engine::Transform>(&self.Transform().Root())
                    : self.Transform().Root().FindChild(name);
            place->GetComponent<Diary>()->Write("called");
        }
    };
    SceneObject& parent = SceneObject::Create("parent");
    for (SceneObject* object : {&parent, &SceneObject::Create("child", &parent.Transform()),
                                &SceneObject::Create("sibling", &parent.Transform())})
    {
        object->AddComponent<Diary>();
        object->AddComponent<LastWill>().will = callAll;
    }
    Diary::Take();
    DestroyNow(parent);
    const std::string all = "parent:called child:called sibling:called ";
    // The whole tree is disabled before the first destroy. Each LastWill, added after its object's
    // Diary, then writes to all three diaries, also to those whose own destroy has passed, so the
    // three called entries follow each destroy.
    EXPECT_EQ(Diary::Take(), "parent:disable child:disable sibling:disable parent:destroy " + all +
                                 "child:destroy " + all + "sibling:destroy " + all);
}

TEST(World, WhatIsPutOntoADyingObjectGoesWithIt)
{
    TestWorld test;
    SceneObject& parent = SceneObject::Create("parent");
    const Ref<SceneObject> child = &SceneObject::Create("child", &parent.Transform());
    const Ref<SceneObject> friendly = &SceneObject::Create("friend");
    SceneObject& bystander = SceneObject::Create("bystander");
    friendly->AddComponent<Diary>();
    Diary::Take();
    Ref<SceneObject> late;
    Ref<Diary> lateComponent;
    // Runs while parent is being destroyed: it creates a new child there, adds a component to
    // parent, moves a stranger in and tries to move itself out. Each of these must still end with
    // parent.
    child->AddComponent<LastWill>().will = [&](LastWill& self) {
        late = &SceneObject::Create("late", &parent.Transform());
        late->AddComponent<Diary>();
        lateComponent = &parent.AddComponent<Diary>();
        friendly->Transform().SetParent(&parent.Transform());
        self.Transform().SetParent(&bystander.Transform());
    };
    DestroyNow(parent);
    EXPECT_EQ(late, nullptr);
    EXPECT_EQ(lateComponent, nullptr);
    EXPECT_EQ(friendly, nullptr);
    EXPECT_EQ(child, nullptr) << "it cannot flee";
    // The late diaries did not get their create call, so they write nothing; friend was created
    // earlier and is disabled and destroyed in the usual way.
    EXPECT_EQ(Diary::Take(), "friend:disable friend:destroy ");
    EXPECT_THROW(SceneObject::Create("orphan", &parent.Transform()), MissingReference);
    EXPECT_THROW(parent.AddComponent<Diary>(), MissingReference);

    test.Step(2);
    EXPECT_EQ(bystander.Transform().ChildCount(), 0);
    EXPECT_EQ(FindAll<Diary>(true).size(), 0u);
    EXPECT_EQ(Diary::Take(), "");
}

TEST(World, DelayedCallsComeInGameTimeAndCanBeTakenBack)
{
    TestWorld test;
    Quiet& quiet = test.Add<Quiet>();
    quiet.CallLater("Count", 0.05);
    quiet.CallLater("Count", 0.05);
    // Two frames are too short for 0.05 seconds and the third passes it; both calls come, so a
    // second call of the same name does not replace the first.
    test.Step(2);
    EXPECT_EQ(quiet.number, 0);
    test.Step();
    EXPECT_EQ(quiet.number, 2);
    quiet.CallLater("Count", 0.05);
    quiet.CancelCalls("Count");
    test.Step(5);
    EXPECT_EQ(quiet.number, 2);
}

namespace
{

/// Notes its delayed calls; one of them takes the others back.
class Appointments : public Component
{
public:
    static void Describe(TypeBuilder<Appointments>& type)
    {
        type.Method("Early", &Appointments::Early)
            .Method("Late", &Appointments::Late)
            .Method("CallOff", &Appointments::CallOff);
    }

    void Early() { log += "early "; }
    void Late() { log += "late "; }
    // Without a name it takes back whatever is pending on this component.
    void CallOff() { CancelCalls(); }

    std::string log;
};

} // namespace

TEST(World, DelayedCallsOfOneFrameKeepTheirOrderAndCanBeTakenBackByEachOther)
{
    TestWorld test;
    Appointments& appointments = test.Add<Appointments>();
    appointments.CallLater("Late", 0.03);
    appointments.CallLater("Early", 0.01);
    // A single frame of 0.1 seconds covers both delays, so the calls come by due time, not by the
    // order of asking: 0.01 before 0.03.
    test.Step(1, 0.1);
    EXPECT_EQ(appointments.log, "early late ");

    appointments.CallLater("Late", 0.03);
    appointments.CallLater("CallOff", 0.02);
    appointments.CallLater("Early", 0.01);
    // CallOff at 0.02 falls between the others, so Early has run and Late is dropped although it
    // was due in the same frame.
    test.Step(1, 0.1);
    EXPECT_EQ(appointments.log, "early late early ");
}

TEST(SceneObject, CopiesPointIntoThemselves)
{
    TestWorld test;
    SceneObject& outside = SceneObject::Create("outside");
    Quiet& original = test.Add<Quiet>("car");
    SceneObject& wheel = SceneObject::Create("wheel", &original.Transform());
    original.other = &wheel.AddComponent<Quiet>();
    original.object = &outside;
    original.places = {&wheel.Transform(), &outside.Transform()};
    original.number = 7;
    original.secret = 8;
    original.Transform().SetPosition({1, 2, 3});

    // References into the copied tree must lead to the copy's own parts, here its wheel, while
    // references to the outside stay as they are. secret is marked NotStored, so the copy has the
    // default 0 and not 8.
    SceneObject& copy = Instantiate(original.Object());
    const Ref<Quiet> quiet = copy.GetComponent<Quiet>();
    ASSERT_NE(quiet, nullptr);
    EXPECT_EQ(copy.Name(), "car");
    EXPECT_EQ(quiet->number, 7);
    EXPECT_EQ(quiet->secret, 0);
    EXPECT_EQ(quiet->object, &outside);
    EXPECT_EQ(&quiet->other->Object(), &copy.Transform().FindChild("wheel")->Object());
    EXPECT_EQ(quiet->places[0], copy.Transform().FindChild("wheel"));
    EXPECT_EQ(quiet->places[1], &outside.Transform());
    EXPECT_EQ(copy.Transform().Position(), (Vector3{1, 2, 3}));
}

TEST(SceneObject, MessagesReachEveryComponentThatHasTheMethod)
{
    TestWorld test;
    LogCapture log;
    Quiet& quiet = test.Add<Quiet>();
    quiet.Object().SendMessage("Count");
    quiet.Object().SendMessage("Sing");
    EXPECT_EQ(quiet.number, 1);
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u);
}

TEST(Routine, StopsWithItsObjectAndByNameButNotWithTheComponentAlone)
{
    TestWorld test;
    Quiet& quiet = test.Add<Quiet>();
    quiet.StartRoutine("CountOn");
    EXPECT_EQ(quiet.number, 1) << "the first step runs inside the start call";
    test.Step(2);
    EXPECT_EQ(quiet.number, 3);
    // Disabling the component leaves its routine running (3 becomes 4), but switching the object
    // off ends it: the restarted routine adds one at its start and nothing after the object is
    // back on, which leaves 5.
    quiet.SetEnabled(false);
    test.Step();
    EXPECT_EQ(quiet.number, 4);
    quiet.StopRoutine("CountOn");
    test.Step();
    EXPECT_EQ(quiet.number, 4);

    quiet.StartRoutine("CountOn");
    quiet.Object().SetActive(false);
    quiet.Object().SetActive(true);
    test.Step(3);
    EXPECT_EQ(quiet.number, 5);
    quiet.Object().SetActive(false);
    EXPECT_EQ(quiet.StartRoutine("CountOn"), nullptr);
    EXPECT_EQ(quiet.number, 5);
}

namespace
{

/// Starts a routine inside its frame call.
class Starter : public Component
{
public:
    void OnFrame() override
    {
        if (!isStarted)
        {
            isStarted = true;
            StartRoutine(Count());
        }
    }

    Routine Count()
    {
        ++number;
        co_await NextFrame();
        ++number;
        // Even a wait of no time lasts until a later frame.
        co_await Seconds(0);
        ++number;
    }

    bool isStarted = false;
    int number = 0;
};

} // namespace

TEST(Routine, WaitsForALaterFrameThanTheOneItStartsIn)
{
    TestWorld test;
    const Starter& starter = test.Add<Starter>();
    for (const int expected : {1, 2, 3})
    {
        test.Step();
        EXPECT_EQ(starter.number, expected);
    }
}

namespace
{

Routine Wait(std::string& log)
{
    log += "a";
    co_await Seconds(0.05);
    log += "b";
    co_await EndOfFrame();
    log += "c";
    co_await Until([&log] { return log.ends_with("!"); });
    log += "d";
}

Routine Nothing()
{
    co_return;
}

Routine WaitForOthers(Component& host, std::string& log)
{
    co_await Nothing();
    log += "1";
    // The inner routine runs up to its first wait inside StartRoutine, so "1" and "a" appear in
    // the same step.
    co_await host.StartRoutine(Wait(log));
    log += "2";
}

Routine StopItself(Component& host, std::string& log)
{
    co_await NextFrame();
    // Stopping takes effect at the next wait: the body runs on to there, so the text below is
    // still written, but it is not resumed.
    host.StopAllRoutines();
    log += "still here";
    co_await NextFrame();
    log += "never";
}

} // namespace

TEST(Routine, WaitsForTimeTheFramesEndConditionsAndOtherRoutines)
{
    TestWorld test;
    std::string log;
    Quiet& host = test.Add<Quiet>();
    host.StartRoutine(WaitForOthers(host, log));
    EXPECT_EQ(log, "") << "waiting for a routine that ended at once still costs a frame";
    test.Step();
    EXPECT_EQ(log, "1a");
    test.Step(2);
    EXPECT_EQ(log, "1a");
    // The 0.05 seconds run out in this frame, and its end still belongs to the step, so b and c
    // arrive together.
    test.Step();
    EXPECT_EQ(log, "1abc");
    test.Step(2);
    log += "!";
    test.Step();
    EXPECT_EQ(log, "1abc!d2");
}

TEST(Routine, MayStopItself)
{
    TestWorld test;
    std::string log;
    Quiet& host = test.Add<Quiet>();
    host.StartRoutine(StopItself(host, log));
    test.Step(3);
    EXPECT_EQ(log, "still here");
}

namespace
{

Routine GoToSleep(Component& host, std::string& log)
{
    co_await NextFrame();
    host.Object().SetActive(false);
    log += "asleep";
    // The object is already inactive, so this inner routine must not begin, or its "a" would
    // follow.
    co_await Wait(log);
}

} // namespace

namespace
{

Routine WaitForTheEnd(Quiet& host, std::string& log)
{
    // The condition stops its own routine and then says yes; the yes must not resume it.
    co_await Until([&host] {
        host.StopAllRoutines();
        return true;
    });
    log += "went on";
}

} // namespace

TEST(Routine, DoesNotGoOnOnceItsConditionHasStoppedIt)
{
    TestWorld test;
    std::string log;
    Quiet& host = test.Add<Quiet>();
    host.StartRoutine(WaitForTheEnd(host, log));
    test.Step(3);
    EXPECT_EQ(log, "");
}

TEST(Routine, StartsNoOtherOnAnInactiveObject)
{
    TestWorld test;
    std::string log;
    Quiet& host = test.Add<Quiet>();
    host.StartRoutine(GoToSleep(host, log));
    test.Step(2);
    EXPECT_EQ(log, "asleep");
}

TEST(Transform, WorldValuesFollowTheParentsAtOnce)
{
    TestWorld test;
    Transform& parent = SceneObject::Create("parent").Transform();
    Transform& child = SceneObject::Create("child", &parent).Transform();
    child.SetLocalPosition({0, 0, 2});
    EXPECT_EQ(child.Position(), (Vector3{0, 0, 2}));
    parent.SetEulerAngles({0, 90, 0});
    // A turn of 90 degrees about y carries (0, 0, 2) to (2, 0, 0), and the scale of 3 then makes
    // it 6.
    EXPECT_LT(Distance(child.Position(), {2, 0, 0}), 1e-5f);
    parent.SetLocalScale({3, 3, 3});
    EXPECT_LT(Distance(child.Position(), {6, 0, 0}), 1e-5f);

    child.SetParent(nullptr);
    EXPECT_LT(Distance(child.Position(), {6, 0, 0}), 1e-5f);
    EXPECT_NEAR(child.EulerAngles().y, 90.0f, 1e-3f);
    EXPECT_NEAR(child.LocalScale().x, 3.0f, 1e-5f);
    // Without a parent the child kept its place, so its local values are now (6, 0, 0), 90 degrees
    // and scale 3. Taken unchanged under the parent again, x = 6 is scaled to 18 and turned onto
    // negative z.
    child.SetParent(&parent, false);
    EXPECT_LT(Distance(child.Position(), {0, 0, -18}), 1e-4f) << "keeps its local values";
    EXPECT_THROW(parent.SetParent(&child), std::invalid_argument);
}
