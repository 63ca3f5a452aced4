/*
 * Runs Core through complete starts, failed starts and restarts, and judges each mainly by a diary
 * that fake services write as they come and go. A test first builds a world, then registers its
 * fakes, then calls Core::Initialize, whose callback tells whether the start succeeded. Because
 * the fakes append "+Name" and "-Name" to one string, comparing that string checks who ran and in
 * which order. One fake withholds its callback, so a test can look at Core in the middle of a
 * start. Later tests patch the configuration and watch log filters and input settings follow.
 */
#include "framework/core/Core.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/gui/EventSystem.h"
#include "framework/core/OptionalServices.h"
#include "framework/host/InputService.h"
#include "framework/host/TesselHostService.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/log/LoggerConfigurator.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace Zoo
{

// One string per world, so a test finds it empty without any set-up. Within a test it keeps
// growing until cleared.
engine::PerWorld<std::string> diary;

// The identifying mark lets Pond require this interface, and lets tests ask for it, without either
// naming Gate.
struct IGate
{
    static void Describe(engine::TypeBuilder<IGate>& type) { type.With(ServiceIdentifyingType{}); }
    virtual ~IGate() = default;
    virtual bool IsOpen() const = 0;
};

/// Writes down when it starts and ends.
struct Place : CoreService
{
    static void Describe(engine::TypeBuilder<Place>& type) { type.Base<CoreService>(); }
    // Name() is evaluated before anything is appended, so a Name() that throws leaves the diary as
    // it was. BrokenFence depends on this.
    void OnInitialize() override { *diary += "+" + Name(); }
    void OnDeinitialize() override { *diary += "-" + Name(); }
    virtual std::string Name() const = 0;
};

struct Gate : Place, IGate
{
    static void Describe(engine::TypeBuilder<Gate>& type)
    {
        // An empty list states that nothing is needed, which is not the same as giving no list:
        // Gate can start first, while Kiosk, which gives none, starts last.
        type.Base<Place>().Implements<IGate>().With(RequiredServices{});
    }
    std::string Name() const override { return "Gate"; }
    // Answers with the service's own state, so a holder of the interface can tell whether Gate is
    // running.
    bool IsOpen() const override { return IsInitialized(); }
};

struct Pond : Place
{
    static void Describe(engine::TypeBuilder<Pond>& type)
    {
        type.Base<Place>().With(RequiredServices{{&engine::TypeOf<IGate>}});
    }
    std::string Name() const override { return "Pond"; }
};

/// Says nothing of its dependencies.
struct Kiosk : Place
{
    static void Describe(engine::TypeBuilder<Kiosk>& type) { type.Base<Place>(); }
    std::string Name() const override
    {
        // Writes "early" if Kiosk starts before the host or the input service can be used, so the
        // expected "+Kiosk" also proves that the framework's services came first.
        return Core::TesselHost() != nullptr && Core::Input()->EventSystem() != nullptr ? "Kiosk"
                                                                                        : "early";
    }
};

/// Is ready when its keeper says so.
struct Aviary : AsyncCoreService
{
    static void Describe(engine::TypeBuilder<Aviary>& type)
    {
        type.Base<AsyncCoreService>().With(InitializeAfterServices{{&engine::TypeOf<Pond>}});
    }
    void OnInitialize(std::function<void(bool)> callback) override
    {
        *diary += "+Aviary";
        // Keeping the callback instead of calling it leaves Core initializing until the test calls
        // ready. It is static so that the test needs no instance, and the next start overwrites
        // it.
        ready = std::move(callback);
    }
    void OnDeinitialize(std::function<void()> callback) override
    {
        *diary += "-Aviary";
        // Answers at once, so Core::Deinitialize can finish before it returns.
        callback();
    }
    static inline std::function<void(bool)> ready;
};

struct Chicken;
struct Egg : Place
{
    static void Describe(engine::TypeBuilder<Egg>& type);
    std::string Name() const override { return "Egg"; }
};
struct Chicken : Place
{
    static void Describe(engine::TypeBuilder<Chicken>& type)
    {
        type.Base<Place>().With(RequiredServices{{&engine::TypeOf<Egg>}});
    }
    std::string Name() const override { return "Chicken"; }
};
// The body comes after Chicken is complete, as the two require each other and so close the circle.
void Egg::Describe(engine::TypeBuilder<Egg>& type)
{
    type.Base<Place>().With(RequiredServices{{&engine::TypeOf<Chicken>}});
}

struct BrokenFence : Place
{
    static void Describe(engine::TypeBuilder<BrokenFence>& type)
    {
        // The true makes a failure of this service end the whole start, unless the configuration
        // lists its type as ignored.
        type.Base<Place>().With(RequiredServices{}).With(ServiceInitializationConfiguration{true});
    }
    // OnInitialize calls this, so the exception is what makes the service fail.
    std::string Name() const override { throw std::runtime_error("no wood"); }
};

/// Chosen by the configuration in place of the usual one.
struct QuietInput : CoreService, IInputService
{
    static void Describe(engine::TypeBuilder<QuietInput>& type)
    {
        type.Base<CoreService>().Implements<IInputService>().With(RequiredServices{});
    }
    engine::Ref<engine::EventSystem> EventSystem() const override { return nullptr; }
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

// The fold adds the types from left to right. That order matters for services that do not depend
// on each other, such as BrokenFence and Gate.
template <class... Services>
void Register()
{
    (engine::TypeRegistry::Instance().Add<Services>("Zoo"), ...);
}

} // namespace Zoo

TEST(Core, ServicesStartInTheOrderOfTheirDependenciesAndEndInReverse)
{
    using namespace Zoo;
    FrameworkWorld world;
    // Aviary stands before Pond and Pond before Gate, so the order of registration alone could not
    // produce the expected diary.
    Register<Aviary, Kiosk, Pond, Gate>();
    std::string results;
    const auto callback = [&](bool isReady) { results += isReady ? "ready " : "failed "; };

    Core::Initialize(callback);
    // Kiosk is absent because Aviary has not answered yet and the start waits for it.
    EXPECT_EQ(*diary, "+Gate+Pond+Aviary");
    EXPECT_TRUE(Core::IsInitializing());
    Core::Initialize(callback); // too late to be called back
    Aviary::ready(true);
    EXPECT_EQ(*diary, "+Gate+Pond+Aviary+Kiosk");
    EXPECT_EQ(results, "ready ");
    EXPECT_TRUE(Core::IsInitialized());

    const engine::Ref<IGate> gate = Core::GetService<IGate>();
    EXPECT_TRUE(gate->IsOpen());
    EXPECT_EQ(Core::States(), nullptr);
    Core::RequestBack();

    diary->clear();
    Core::Deinitialize([&] { results += "ended "; });
    EXPECT_EQ(*diary, "-Kiosk-Aviary-Pond-Gate");
    EXPECT_EQ(results, "ready ended ");
    // The local reference was never reset. It compares equal to null because the service behind it
    // has ended.
    EXPECT_EQ(gate, nullptr);
    EXPECT_EQ(Core::GetService<IGate>(), nullptr);

    Core::Initialize(callback);
    // Aviary is not marked as one that must start, so its failure still lets the start end as
    // ready.
    Aviary::ready(false);
    EXPECT_EQ(results, "ready ended ready ") << "it may fail";
}

// Gate lies outside the circle and is registered first. The empty diary therefore shows that the
// circle is found before any service starts, and the exception must not leave Core initializing.
TEST(Core, ACircleIsNamed)
{
    using namespace Zoo;
    FrameworkWorld world;
    Register<Gate, Chicken, Egg>();
    std::string error;
    try
    {
        Core::Initialize();
    }
    catch (const std::logic_error& circle)
    {
        error = circle.what();
    }
    EXPECT_NE(error.find("Zoo.Chicken needs Zoo.Egg needs Zoo.Chicken"), error.npos) << error;
    EXPECT_FALSE(Core::IsInitializing());
    EXPECT_EQ(*diary, "");
}

TEST(Core, AMissingServiceIsNamed)
{
    using namespace Zoo;
    FrameworkWorld world;
    Register<Pond>();
    engine::LogCapture log;
    // Starts as true, so that false can only come from the callback. The other failure tests do
    // the same.
    bool isReady = true;
    Core::Initialize([&](bool result) { isReady = result; });
    EXPECT_FALSE(isReady);
    ASSERT_EQ(log.Texts(engine::LogKind::Error).size(), 1u);
    EXPECT_EQ(log.Texts(engine::LogKind::Error)[0],
              "Cannot Initialize Core. Services required by 'Zoo.Pond' are not set up correctly.\n"
              "Missing required services: 'Zoo.IGate'.\n"
              "Check Service Facade Config Node, install missing services or remove redundant "
              "implementations of services.");
}

TEST(Core, AServiceThatMustStartAndFailsEndsTheStart)
{
    using namespace Zoo;
    FrameworkWorld world;
    // BrokenFence comes first and fails before Gate gets its turn, hence the empty diary.
    Register<BrokenFence, Gate>();
    engine::LogCapture log;
    bool isReady = true;
    const auto callback = [&](bool result) { isReady = result; };
    Core::Initialize(callback);
    EXPECT_FALSE(isReady);
    EXPECT_EQ(*diary, "");
    EXPECT_TRUE(log.Has(engine::LogKind::Error,
                        "Core initialization failed. Service that failed to "
                        "initialize is 'Zoo.BrokenFence'"));

    // The patch is merged into the live configuration. The fence still throws at the next start,
    // but its failure is ignored and Gate runs.
    Core::Config().Update(*Json::GetPropertyTreeFromJson(
        R"({"servicesFacade":{"ignoredInitializationFailureTypes":["Zoo.BrokenFence"]}})"));
    Core::Initialize(callback);
    EXPECT_TRUE(isReady);
    EXPECT_EQ(*diary, "+Gate");
}

TEST(Core, AFailureLeavesTheServicesBeforeItRunning)
{
    using namespace Zoo;
    FrameworkWorld world;
    // The reverse order of the test above: Gate already runs when the fence fails, and it is not
    // ended.
    Register<Gate, BrokenFence>();
    bool isReady = true;
    const auto callback = [&](bool result) { isReady = result; };
    Core::Initialize(callback);
    EXPECT_FALSE(isReady);
    EXPECT_TRUE(Core::GetService<IGate>()->IsOpen());

    Core::Initialize(callback);
    // The second call first ends the Gate left from the failed start, then starts it again and
    // fails at the fence once more.
    EXPECT_EQ(*diary, "+Gate-Gate+Gate") << "a new start begins anew";
}

TEST(Core, TheConfigurationChoosesServicesAndWhenTheyStart)
{
    using namespace Zoo;
    // The text goes to the constructor because the world loads its configuration there.
    FrameworkWorld world(R"({"servicesFacade":{"initializeCoreAutomatically":false,)"
                         R"("servicesConfig":{"inputServiceType":"Zoo.QuietInput"}}})");
    Register<QuietInput>();
    Core::StartWithFirstScene(world.world);
    world.world.Scenes().SceneLoaded("first");
    // The scene has loaded, yet automatic starting is switched off, so only the explicit call
    // below starts Core.
    EXPECT_FALSE(Core::IsInitialized());
    Core::Initialize();
    EXPECT_NE(Core::GetService<QuietInput>(), nullptr);
    EXPECT_EQ(Core::GetService<Input::InputService>(), nullptr);
}

TEST(Core, StartsWithTheFirstScene)
{
    FrameworkWorld world;
    Core::StartWithFirstScene(world.world);
    world.world.Scenes().SceneLoaded("first");
    EXPECT_TRUE(Core::IsInitialized());
}

TEST(Core, WarnsWhenNobodyHasRegisteredTheTypes)
{
    // Created outside both worlds so that it hears both. The first must add no warning, which ties
    // the single one at the end to the second world.
    const engine::LogCapture log;
    {
        FrameworkWorld world;
        Core::Initialize();
        EXPECT_TRUE(log.Texts(engine::LogKind::Warning).empty());
    }
    // A plain TestWorld registers no framework types, so the configuration has to be provided by
    // hand.
    TestWorld world;
    engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>("{}"));
    Core::Initialize();
    const std::vector<std::string> warnings = log.Texts(engine::LogKind::Warning);
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_TRUE(warnings[0].starts_with("RegisterFrameworkTypes")) << warnings[0];
}

TEST(LoggerConfigurator, DevelopmentBuildsLogEverything)
{
    const FilteredLoggerConfigurator::LoggerConfiguratorConfigNode node;
    EXPECT_FALSE(Overlap(node.TypeFilter(), FilteredLogger::Severity::Info));
    engine::Application::Current().isDevelopmentBuild = true;
    // The same node now answers differently, so the filter is worked out at each call and not
    // fixed at construction.
    EXPECT_TRUE(Overlap(node.TypeFilter(), FilteredLogger::Severity::Info));
    // Put back by hand, as this test has no world of its own. The expectations above do not abort,
    // so this line is reached even when they fail.
    engine::Application::Current().isDevelopmentBuild = false;
}

TEST(LoggerConfigurator, FiltersFollowPatches)
{
    FrameworkWorld world;
    ASSERT_TRUE(Log::IsCreated());
    engine::LogCapture log;
    Log::Info("hidden");
    Log::Warning("shown");
    EXPECT_EQ(log.Messages().size(), 1u);
    const auto node =
        Core::Config().GetConfigNode<FilteredLoggerConfigurator::LoggerConfiguratorConfigNode>();
    // The node is addressed by its full type name. With this filter the warning is dropped and the
    // error passes, so the count rises from 1 to 2 and not to 3.
    Core::Config().Update(*Json::GetPropertyTreeFromJson(
        R"({"Stavix.FilteredLoggerConfigurator.LoggerConfiguratorConfigNode, Stavix":)"
        R"({"releaseBuildFilterSettings":{"typeFilter":4}}})"));
    Log::Warning("no longer shown");
    Log::Error("shown");
    EXPECT_EQ(log.Messages().size(), 2u);
}

namespace
{

/// A remote parameter, in place of a plug-in service.
struct Plugins : CoreService, IPluginsService, IConfig
{
    static void Describe(engine::TypeBuilder<Plugins>& type)
    {
        type.Name("Stavix.TestPlugins.TestPluginsService")
            .Base<CoreService>()
            .Implements<IPluginsService>()
            .With(RequiredServices{});
    }
    bool IsReady() const override { return isReady; }
    IConfig* Config() override { return this; }
    void LogEvent(std::string_view) override {}
    // Answers a single key with the patch and ignores the caller's default. Other keys get an
    // empty text.
    std::string GetParameter(std::string_view key, std::string_view) override
    {
        return key == "CORE_CONFIG_DIFF" ? patch : "";
    }
    void OnInitialize() override {}
    void OnDeinitialize() override {}

    // Static, so the test can swap the patch between two reads without holding the service.
    static inline bool isReady = false;
    static inline std::string patch = R"({"inputConfig":{"createEventSystem":false}})";
};

} // namespace

TEST(Core, RemotePatchesArriveThroughThePlugins)
{
    FrameworkWorld world;
    engine::TypeRegistry::Instance().Add<Plugins>("Zoo");
    const auto input = Core::Config().GetConfigNode<Input::InputConfig>();
    Core::Initialize();
    // The plug-ins are not ready during the start, so the patch has not been applied yet.
    EXPECT_TRUE(input->createEventSystem);
    Core::Plugins()->Ready();
    // The node fetched before the start shows the change, so patches alter existing nodes in
    // place.
    EXPECT_FALSE(input->createEventSystem);
    Plugins::patch = R"({"inputConfig":{"createEventSystem":true}})";
    Core::GetService<IConfig>()->NewConfigDownloaded();
    EXPECT_TRUE(input->createEventSystem);
}

TEST(Core, AConfigurationThatCannotBeReadEndsTheStart)
{
    FrameworkWorld world;
    engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>("{x}"));
    // The world has already loaded "{}". Without this reset the cached configuration could hide
    // the unreadable text.
    Config::ConfigTools::ResetConfigCache();
    bool isReady = true;
    // The caller learns of the failure twice, through the callback and through the exception, and
    // Core must be free to start again afterwards.
    EXPECT_THROW(Core::Initialize([&](bool result) { isReady = result; }),
                 InvalidJsonFormatException);
    EXPECT_FALSE(isReady);
    EXPECT_FALSE(Core::IsInitializing());

    engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>("{}"));
    Core::Initialize([&](bool result) { isReady = result; });
    EXPECT_TRUE(isReady);
}
