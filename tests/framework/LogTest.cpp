/*
 * Checks which messages reach which output, and what a suppressed message costs. Configurations
 * send messages to a notebook output that the tests read and empty, while a capture watches the
 * engine log. Replaced global allocation operators count allocations, and small types in several
 * namespaces act as callers whose names are matched against categories. The last test checks how
 * such a name is drawn from a function signature.
 */
#include "framework/log/Log.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "framework/log/Logger.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

using namespace Stavix::FilteredLogger;

namespace
{

// Counts for the whole program, the test library included, so only the difference between two
// readings close together means anything.
std::size_t allocations = 0;

/// Keeps what it is given; there is one for all configurations that name it.
class Notebook : public ILoggerOutput
{
public:
    static void Describe(engine::TypeBuilder<Notebook>& type) { type.Implements<ILoggerOutput>(); }

    void Log(std::string_view message, std::uint32_t, Severity, std::string_view) override
    {
        text += std::string(message) + ";";
    }

    // Empties the text as it returns it, so each expectation sees only what was logged since the
    // last call.
    static std::string Take() { return std::exchange(text, {}); }

    // Static, so that a test can read it without holding the output, which the configuration names
    // only by its type.
    static inline std::string text;
};

struct NotebookConfig : ILoggerOutputConfig
{
    std::vector<CategoryConfig> Categories() const override { return categories; }
    Severity TypeFilter() const override { return filter; }
    const engine::Type* OutputProviderType() const override { return &engine::TypeOf<Notebook>(); }
    // Keeps messages out of the engine log while this configuration is in use, which is why the
    // first test finds its capture empty.
    bool DisableBuiltInOutput() const override { return true; }

    std::vector<CategoryConfig> categories;
    Severity filter = everySeverity;
};

// Hands back the configuration, as adding it again or removing it needs the same object.
std::shared_ptr<NotebookConfig> UseNotebook(std::vector<CategoryConfig> categories = {},
                                            Severity filter = everySeverity)
{
    auto config = std::make_shared<NotebookConfig>();
    config->categories = std::move(categories);
    config->filter = filter;
    Log::AddConfig(config);
    return config;
}

} // namespace

// Not inlined, so that the compiler sees the pair as a pair.
[[gnu::noinline]] void* operator new(std::size_t size)
{
    ++allocations;
    if (void* place = std::malloc(size))
    {
        return place;
    }
    throw std::bad_alloc();
}
// This form reports failure by returning null instead of throwing, and it has to count as well, or
// allocations made through it would go unnoticed.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept
{
    ++allocations;
    return std::malloc(size);
}
// Memory from the operators above comes from malloc, so both forms of delete have to give it back
// with free.
[[gnu::noinline]] void operator delete(void* place) noexcept
{
    std::free(place);
}
[[gnu::noinline]] void operator delete(void* place, std::size_t) noexcept
{
    std::free(place);
}

namespace Stavix::Config
{
struct Tools
{
    static void Load(std::uint32_t priority = 0) { Log::Info("config", priority); }
};
} // namespace Stavix::Config
namespace Stavix::Web
{
struct Client
{
    static void Send()
    {
        Log::Info("web");
        // Logs from within a lambda, whose caller still has to be found under the enclosing
        // Stavix.Web names.
        const auto later = [](int code) { Log::ErrorFormat("web {0}", code); };
        later(404);
    }
};
} // namespace Stavix::Web
struct Global
{
    static void Speak() { Log::Info("global"); }
};

TEST(Log, ReachesTheEngineLogUntilAConfigurationTakesItsPlace)
{
    engine::LogCapture log;
    Log::WarningFormat("{0} of {1}", 2, "three");
    Log::Error([] { return std::string("made"); }, 0, "Bull");
    EXPECT_TRUE(log.Has(engine::LogKind::Warning, "2 of three"));
    Log::InfoFormat({.priority = 1, .context = "Cow"}, "{0}", 3);
    ASSERT_EQ(log.Messages().size(), 3u);
    EXPECT_EQ(log.Messages()[1].context, "Bull");
    EXPECT_EQ(log.Messages()[2].context, "Cow");

    const auto config = UseNotebook();
    log.Clear();
    Log::Info("a");
    EXPECT_EQ(Notebook::Take(), "a;");
    EXPECT_TRUE(log.Messages().empty());

    Log::AddConfig(config);
    // The second attempt leaves only a message, which goes to the notebook because that
    // configuration is already in force. A single removal is then enough to bring the engine log
    // back.
    EXPECT_EQ(Notebook::Take(), "You are trying to load already loaded config.;");
    Log::RemoveConfig(config);
    Log::Info("b");
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "b"));
    EXPECT_EQ(Notebook::Take(), "");
}

TEST(Log, CallsBelowTheLevelNeitherFormatNorAllocate)
{
    UseNotebook({}, Severity::Error);
    const std::size_t before = allocations;
    // The text is too long for a string's built-in buffer, so building it would show up in the
    // count.
    Log::InfoFormat("a long enough text to need memory of its own: {0}", 12345);
    // A callable message is run only if it will be shown; here running it would throw.
    Log::Warning([]() -> std::string { throw std::logic_error("nobody wants this text"); });
    EXPECT_EQ(allocations, before);
    EXPECT_FALSE(Log::CanDisplayLog(Severity::Warning));
    EXPECT_TRUE(Log::CanDisplayLog(Severity::Error));
}

TEST(Log, TheDeepestCategoryOfTheCallerDecides)
{
    UseNotebook({{"Stavix", Severity::Error}, {"Stavix.Config", everySeverity, 1}, {"Glob"}});
    Stavix::Config::Tools::Load();
    EXPECT_EQ(Notebook::Take(), "") << "the priority is too low";
    Stavix::Config::Tools::Load(1);
    Stavix::Web::Client::Send();
    Global::Speak();
    // "web" is missing because "Stavix" admits only errors, while "web 404" is one. "config"
    // passes as mere information because the deeper "Stavix.Config" overrules "Stavix", and its
    // priority of 1 now suffices.
    EXPECT_EQ(Notebook::Take(), "config;web 404;global;");
}

TEST(Log, OfEqualCategoriesTheFirstStays)
{
    engine::LogCapture log;
    UseNotebook({{"Global", Severity::Info}, {"Global", Severity::Error}});
    Global::Speak();
    // Had the second entry won, which admits errors only, this information would have been
    // dropped.
    EXPECT_EQ(Notebook::Take(), "global;");
    ASSERT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u);
    EXPECT_NE(log.Texts(engine::LogKind::Warning)[0].find("duplicate categories:\nGlobal\n"),
              std::string::npos);
}

TEST(Log, CallersGoByTheirDottedName)
{
    // The return type has a space and colons inside its angle brackets, and the parameter list has
    // parentheses of its own, so cutting at the first space or the first closing parenthesis would
    // give a wrong name.
    EXPECT_EQ(CallerName("static std::map<int, A::B> N::M::C<T>::F(void (*)(int)) const [with T = "
                         "std::map<int, int>]"),
              "N.M.C.F");
    EXPECT_EQ(CallerName("N::C::F(bool)::<lambda(int)>"), "N.C.F");
    EXPECT_EQ(CallerName("void {anonymous}::Quiet::Count()"), "Quiet");
}
