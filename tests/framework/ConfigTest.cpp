/*
 * Checks how JSON configuration becomes shared objects, how later patches change those objects in
 * place, and how the last patch is kept on disk and undone. The first tests work on a Config built
 * straight from text. The ConfigPatch tests use Session, which stands for one program start over a
 * given folder: a second Session on that folder finds what the first one stored. A new patch
 * replaces the one before, whose effects are taken back with a stored counter patch, and the tests
 * break off this exchange at successive disk steps to see that the next start finds one whole
 * state.
 */
#include "engine/core/Digest.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/files/Resources.h"
#include "framework/config/ConfigHash.h"
#include "framework/config/ConfigTools.h"
#include "framework/json/Json.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>

using namespace Stavix;
using Stavix::Config::ConfigNode;
using Stavix::Config::ConfigTools;

namespace
{

// The defaults 1 and 5 differ from the values in the JSON texts, so a test can see whether a field
// was set, kept or put back.
struct Wheel
{
    static void Describe(engine::TypeBuilder<Wheel>& type)
    {
        type.Field("size", &Wheel::size).Field("spokes", &Wheel::spokes);
    }
    int size = 1;
    int spokes = 5;
};

// Has one field for each shape a patch must handle: plain values, an object held by value, one
// behind a pointer that starts null, a list that grows, an array of fixed length and a dictionary.
struct CarConfig : ConfigNode
{
    static constexpr std::string_view ConfigKey = "car";

    static void Describe(engine::TypeBuilder<CarConfig>& type)
    {
        type.Base<ConfigNode>()
            .Field("name", &CarConfig::name)
            .Field("doors", &CarConfig::doors)
            .Field("wheel", &CarConfig::wheel)
            .Field("spare", &CarConfig::spare)
            .Field("gears", &CarConfig::gears)
            .Field("seats", &CarConfig::seats)
            .Field("prices", &CarConfig::prices);
    }

    // When this gives false an update leaves the object as it is and OnContentExternallyUpdated is
    // not called.
    bool WantsExternalUpdates() const override { return isOpen; }
    void OnContentExternallyUpdated() override { ++updates; }

    std::string name = "none";
    int doors = 0;
    Wheel wheel;
    std::shared_ptr<Wheel> spare;
    std::vector<int> gears;
    engine::Array<int> seats;
    engine::Dictionary<std::string, int> prices;

    // This and `updates` are left out of Describe, so JSON cannot set them.
    bool isOpen = true;
    int updates = 0;
};

// Throws once its fields have been read, to show that a half-made object is not handed out.
struct BrokenConfig : ConfigNode, IDeserializationCallback
{
    static void Describe(engine::TypeBuilder<BrokenConfig>& type)
    {
        type.Base<ConfigNode>().Implements<IDeserializationCallback>().Field("doors",
                                                                             &BrokenConfig::doors);
    }
    void OnDeserialization() override { throw std::runtime_error("broken"); }

    int doors = 5;
};

std::shared_ptr<Config::Config> ConfigOf(std::string_view json)
{
    // The parsed tree is used without a check, so `json` has to be valid.
    return std::make_shared<Config::Config>(*Json::GetPropertyTreeFromJson(json));
}

/// One start of a program that comes with a configuration file.
class Session
{
public:
    // Everything LoadConfig depends on is put in place before it runs: the folders, the shipped
    // text and its hash. The preferences and the persistent files both lie in `folder`, so they
    // pass from one Session to the next. The hash follows the text, so another configText counts
    // as another version of the program.
    explicit Session(const TemporaryFolder& folder, const std::string& configText = shipped)
        : world(PlatformIn(folder))
    {
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
        engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>(configText));
        Data::Config::ConfigHash::HashValue = engine::Md5Hex(configText);
        config = ConfigTools::LoadConfig(true);
    }

    /// The present values, as "a b c".
    std::string Values() const
    {
        std::string values;
        for (const char* key : {"node/a", "node/b", "node/c"})
        {
            const PropertyPtr property = config->GetProperty(key);
            // A missing key gives "-", and a space follows each value, the last one too: the
            // shipped text reads "1 1 - ".
            values += (property != nullptr ? property->Value() : "-") + " ";
        }
        return values;
    }

    static constexpr const char* shipped = R"({"node":{"a":1,"b":1}})";

    std::shared_ptr<Config::Config> config;

private:
    static engine::Platform PlatformIn(const TemporaryFolder& folder)
    {
        engine::Platform platform;
        platform.preferences = std::make_shared<engine::PreferenceFile>(folder / "preferences");
        return platform;
    }

    TestWorld world;
};

// The patches touch different keys, so the values tell which one is in force: "2 1 - " for patchA,
// "1 3 - " for patchB and "1 1 4 " for patchC.
constexpr const char* patchA = R"({"node":{"a":2}})";
constexpr const char* patchB = R"({"node":{"b":3}})";
constexpr const char* patchC = R"({"node":{"c":4}})";

/// Whether the next start finds one of the two patches whole, and can undo it.
void ExpectOldOrNewState(const TemporaryFolder& folder, int step)
{
    Session session(folder);
    const std::string values = session.Values();
    // Both patches at once would read "2 3 - " and neither "1 1 - "; both are failures.
    EXPECT_TRUE(values == "2 1 - " || values == "1 3 - ") << values << "after step " << step;
    // The counter patch on disk has to fit whichever patch was found. If it belonged to the other
    // one, a 2 or a 3 would remain beside the 4.
    ConfigTools::ApplyPatch(patchC, true);
    EXPECT_EQ(session.Values(), "1 1 4 ") << "after step " << step;
}

} // namespace

TEST(Config, ObjectsAreSharedAndHaveDefaults)
{
    engine::LogCapture log;
    const auto config = ConfigOf(R"({"car":{"name":"Bull","wheel":{"size":3}}})");
    const auto car = config->GetConfigNode<CarConfig>();
    EXPECT_EQ(car->name, "Bull");
    EXPECT_EQ(car->wheel.size, 3);
    EXPECT_EQ(car->wheel.spokes, 5);
    EXPECT_EQ(config->GetConfigNode<CarConfig>(), car);

    const auto absent = config->GetConfigNode<CarConfig>("boat");
    EXPECT_EQ(absent->name, "none");
    // The object made for a missing node is kept and shared like others, and only the first
    // request for it leaves a line in the log.
    EXPECT_EQ(config->GetConfigNode<CarConfig>("boat"), absent);
    EXPECT_EQ(log.Texts(engine::LogKind::Log).size(), 1u);

    EXPECT_NE(config->GetConfigNode<Wheel>("car"), nullptr) << "another class makes a new object";
    EXPECT_EQ(log.Texts(engine::LogKind::Error).size(), 1u);
}

TEST(Config, NullEmptiesATextAndWhatCannotBeReadHasDefaults)
{
    const auto config = ConfigOf(R"({"car":{"name":null,"doors":2},"broken":{"doors":2}})");
    EXPECT_EQ(config->GetConfigNode<CarConfig>()->name, "");
    // The JSON says 2, but the object threw while being read, so the caller gets a fresh one with
    // its default of 5.
    EXPECT_EQ(config->GetConfigNode<BrokenConfig>("broken")->doors, 5);
}

TEST(Config, PatchesReachObjectsInUse)
{
    engine::LogCapture log;
    const auto config = ConfigOf(R"({"car":{"gears":[1,2],"seats":[1,2],"prices":{"red":5}}})");
    const auto car = config->GetConfigNode<CarConfig>();
    const auto boat = config->GetConfigNode<CarConfig>("boat");

    // Index 4 lies past the two gears, so the list grows to five with zeros between: 1, 2, 0, 0,
    // 9. Index 5 is outside the array and is dropped. The unknown field `wings` costs an error in
    // the log but does not stop the other fields.
    config->Update(*Json::GetPropertyTreeFromJson(
        R"({"car":{"name":"Bull","wheel":{"size":7},"spare":{"size":8},"gears":{"4":9},)"
        R"("seats":{"5":1},"prices":{"blue":6},"wings":2},"boat":{"doors":1}})"));
    EXPECT_EQ(car->name, "Bull");
    EXPECT_EQ(car->wheel.size, 7);
    EXPECT_EQ(car->spare->size, 8);
    EXPECT_EQ(car->gears, (std::vector{1, 2, 0, 0, 9}));
    EXPECT_EQ(car->seats, (engine::Array<int>{1, 2})) << "arrays keep their length";
    EXPECT_EQ(car->prices.At("red") + car->prices.At("blue"), 11);
    EXPECT_EQ(car->updates, 1);
    EXPECT_EQ(boat->doors, 1) << "its node is new";
    EXPECT_TRUE(
        log.Has(engine::LogKind::Error, "Could not find field `wings` for object of type <" +
                                            engine::TypeOf<CarConfig>().FullName() + ">"));

    // 4000000000 is more than a 32-bit int holds and -1 is no index. Both are ignored, so a patch
    // cannot make the list grow without bounds.
    config->Update(*Json::GetPropertyTreeFromJson(R"({"car":{"gears":{"4000000000":1,"-1":1}}})"));
    EXPECT_EQ(car->gears.size(), 5u);
    // The text NULL, in any case of letters, puts a value back to its default: the name to "none",
    // numbers to 0. For numbers it must not be reported as a parse error.
    config->Update(*Json::GetPropertyTreeFromJson(
        R"({"car":{"name":"NULL","gears":{"1":"Null"},"prices":{"red":"NULL"}}})"));
    EXPECT_EQ(car->name, CarConfig().name);
    EXPECT_EQ(car->gears[1] + car->prices.At("red"), 0);
    EXPECT_FALSE(log.Has(engine::LogKind::Error,
                         "Can't parse and match type for field: red with value 'NULL'"));
    config->Update(*Json::GetPropertyTreeFromJson(R"({"car":{"name":"Bull"}})"));
    car->isOpen = false;
    config->Update(*Json::GetPropertyTreeFromJson(R"({"car":{"name":"Cow"}})"));
    EXPECT_EQ(car->name, "Bull");
    // Counts the four updates that reached the car while it was open, among them the one whose
    // indexes were both ignored. The update to "Cow" came after it was closed.
    EXPECT_EQ(car->updates, 4);
}

TEST(ConfigPatch, ReplacesTheOneBeforeAndOutlivesTheProgram)
{
    const TemporaryFolder folder;
    engine::LogCapture log;
    {
        Session session(folder);
        EXPECT_TRUE(ConfigTools::IsConfigFileUnchanged());
        ConfigTools::ApplyPatch(patchA, true);
        EXPECT_EQ(session.Values(), "2 1 - ");
        EXPECT_EQ(engine::ReadTextFile(folder / "persistent/lastPatch.json"), patchA);
        // The counter patch holds what patchA replaced, and only that: key b is not in it.
        EXPECT_EQ(engine::ReadTextFile(folder / "persistent/lastCounterPatch.json"),
                  R"({"node":{"a":1}})");
    }
    {
        Session session(folder);
        EXPECT_EQ(session.Values(), "2 1 - ");
        ConfigTools::ApplyPatch(patchA, true);
        EXPECT_TRUE(
            log.Has(engine::LogKind::Log, "New patch is identical to currently applied one"));
        // patchA is undone first, so a is 1 again before c is added.
        ConfigTools::ApplyPatch(patchC, true);
        EXPECT_EQ(session.Values(), "1 1 4 ");
        // Text that cannot be parsed is turned away before the patch in force is undone.
        ConfigTools::ApplyPatch(R"({"node":{x}})", true);
        EXPECT_EQ(session.Values(), "1 1 4 ");
    }
    {
        Session session(folder);
        // Without the counter patch there is no way back from patchC, so patchB is refused and not
        // laid on top. The next start writes the missing file again.
        engine::Delete(folder / "persistent/lastCounterPatch.json");
        ConfigTools::ApplyPatch(patchB, true);
        EXPECT_EQ(session.Values(), "1 1 4 ") << "what is in force cannot be undone";
    }
    EXPECT_EQ(Session(folder).Values(), "1 1 4 ");
    EXPECT_TRUE(engine::FileExists(folder / "persistent/lastCounterPatch.json")) << "made anew";

    // Another shipped text has another hash. The stored patch was made for the old values, so it
    // is dropped and its file deleted.
    EXPECT_EQ(Session(folder, R"({"node":{"a":5,"b":5}})").Values(), "5 5 - ")
        << "a new version of the program brings new values";
    EXPECT_FALSE(engine::FileExists(folder / "persistent/lastPatch.json"));
}

TEST(ConfigPatch, SurvivesAFullDiskAtEveryStep)
{
    std::atomic<bool> isFull = true;
    for (int lastStep = 0; isFull; ++lastStep)
    {
        isFull = false;
        const TemporaryFolder folder;
        {
            Session session(folder);
            ConfigTools::ApplyPatch(patchA, true);
        }
        {
            Session session(folder);
            std::atomic<int> step = 0;
            // Set after the Session has started, so only the disk steps of applying patchB are
            // counted.
            engine::SetDiskFault([&] {
                // Plain assignment is enough: `step` only grows, so once the disk is full it stays
                // full for this round. A round in which the patch needs no more than lastStep
                // steps leaves isFull false and ends the loop.
                isFull = step++ >= lastStep;
                return isFull ? ENOSPC : 0;
            });
            ConfigTools::ApplyPatch(patchB, true);
            EXPECT_EQ(session.Values(), "1 3 - ") << "in force for now";
            // Has to come before the block ends, since the lambda refers to `step`, which lives
            // only in it.
            engine::SetDiskFault({});
        }
        ExpectOldOrNewState(folder, lastStep);
    }
}

TEST(ConfigPatch, SurvivesASuddenEndAtEveryStep)
{
    for (int lastStep = 0, isFinished = 0; !isFinished; ++lastStep)
    {
        const TemporaryFolder folder;
        {
            Session session(folder);
            ConfigTools::ApplyPatch(patchA, true);
        }
        const pid_t child = fork();
        if (child == 0)
        {
            std::atomic<int> step = 0;
            // Here the fault is set before the Session starts, so the child may also end while
            // loading the configuration, with patchA stored.
            engine::SetDiskFault([&] {
                if (step++ == lastStep)
                {
                    _exit(0);
                }
                return 0;
            });
            {
                // The inner block ends the Session before _exit, which would skip its destructor.
                Session session(folder);
                ConfigTools::ApplyPatch(patchB, true);
            }
            // Gives a wait status other than 0, which tells the parent that patchB was applied in
            // full and that this is the last round.
            _exit(1);
        }
        waitpid(child, &isFinished, 0);
        ExpectOldOrNewState(folder, lastStep);
    }
}

TEST(ConfigPatch, ObjectsInUseGetTheirOwnValuesBackWhenItIsWithdrawn)
{
    const TemporaryFolder folder;
    Session session(folder, R"({"car":{"doors":4}})");
    const auto car = session.config->GetConfigNode<CarConfig>();
    const auto boat = session.config->GetConfigNode<CarConfig>("boat");
    // Only `doors` of the car is in the shipped text. When this patch is withdrawn, doors has to
    // return to 4 from that text, but the name, the wheel and the boat to the defaults of their
    // classes.
    ConfigTools::ApplyPatch(
        R"({"car":{"doors":5,"name":"Bull","wheel":{"size":7,"spokes":8}},"boat":{"doors":1}})",
        true);
    EXPECT_EQ(car->name, "Bull");
    EXPECT_EQ(boat->doors, 1);

    ConfigTools::ApplyPatch(R"({"car":{"wheel":{"size":9}}})", true);
    EXPECT_EQ(car->doors, 4);
    EXPECT_EQ(car->name, "none");
    EXPECT_EQ(car->wheel.size, 9);
    EXPECT_EQ(car->wheel.spokes, 5);
    EXPECT_EQ(boat->doors, 0);
    // One update for the patch and one for its withdrawal, although the second patch does not
    // mention the boat.
    EXPECT_EQ(boat->updates, 2);
    // Builds a new object from the tree itself. A leftover 8 for the spokes would show here even
    // if the car had been put right.
    const auto copy = session.config->GetConfigNode<Wheel>("car/wheel");
    EXPECT_EQ(copy->spokes, 5) << "also in objects that are made now";

    ConfigTools::ApplyPatch(R"({"boat":{"name":"Cow"}})", true);
    EXPECT_EQ(car->wheel.size, 1);
    // The boat's node went away with the first patch. The object must stay tied to the key so that
    // a later patch finds it again.
    EXPECT_EQ(boat->name, "Cow") << "it still follows";
    EXPECT_EQ(session.config->GetConfigNode<CarConfig>("boat"), boat);
}
