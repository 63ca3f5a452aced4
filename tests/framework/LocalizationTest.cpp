#include "engine/core/Text.h"
#include "framework/core/OptionalServices.h"
#include "framework/json/Json.h"
#include "framework/localization/Commands.h"
#include "framework/localization/MessageDialogContent.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;
using Localization::LocalizedEntry;
using Localization::LocalizedText;

namespace
{

/// Translates by a language's name.
struct Translator : CoreService, ILocalizationService
{
    static void Describe(engine::TypeBuilder<Translator>& type)
    {
        type.Name("Stavix.Localization.LocalizationService")
            .Base<CoreService>()
            .Implements<ILocalizationService>()
            .With(RequiredServices{});
    }
    void OnInitialize() override {}
    void OnDeinitialize() override {}
    std::string GetString(std::string_view key) override
    {
        return language + ":" + std::string(key);
    }
    std::string GetStringFormat(std::string_view key,
                                const std::vector<std::string>& parameters) override
    {
        // Translates first and fills in the parameters afterwards, so the placeholders have to
        // survive the translation: "{0} cars" becomes "de:{0} cars" and then "de:5 cars".
        return engine::FormatList(GetString(key), parameters);
    }
    bool TryGetString(std::string_view key, std::string& text) override
    {
        text = GetString(key);
        return true;
    }
    void SetActiveLanguage(std::string_view newLanguage) override { language = newLanguage; }

    std::string language = "en";
};

struct Counter : engine::Referable
{
    void OnDirty() { ++dirty; }
    void OnUpdated() { ++updated; }
    int dirty = 0;
    int updated = 0;
};

} // namespace

TEST(LocalizedText, ShowsKeysWhereNothingCanTranslate)
{
    FrameworkWorld world;
    LocalizedText text(LocalizedEntry::Key("menu.title"));
    EXPECT_EQ(text.Value(), "menu.title");
    text.SetRawStringParameter(2, "x");
    // Setting index 2 of an empty list grows it to three entries and fills the gap with empty
    // strings.
    EXPECT_EQ(text.Parameters(), (std::vector<std::string>{"", "", "x"}));
    EXPECT_THROW(text.SetRawStringParameter(-1, "x"), std::invalid_argument);
}

TEST(LocalizedText, IsTranslatedOnceForSeveralChanges)
{
    FrameworkWorld world;
    // Registered before Core::Initialize, so that the service is there for the texts made
    // afterwards.
    engine::TypeRegistry::Instance().Add<Translator>("Test");
    Core::Initialize();
    LocalizedText text;
    Counter counter;
    text.BecameDirty.Add(&counter, &Counter::OnDirty);
    text.ValueUpdated.Add(&counter, &Counter::OnUpdated);
    text.BeginBatchEdit();
    text.SetRawString("{0} and {1}");
    text.SetRawStringParameter(0, "5");
    text.SetLocalizedStringParameter(1, "cars");
    EXPECT_EQ(counter.updated, 0);
    text.EndBatchEdit();
    EXPECT_EQ(counter.updated, 1);
    // Each of the three setters tells of a change even within the batch, while the value is
    // updated only at its end.
    EXPECT_EQ(counter.dirty, 3);
    EXPECT_EQ(text.Value(), "5 and en:cars");
    text.SetRawString("{4}");
    // Two parameters are set, so index 4 has nothing to show and the placeholder stays as written.
    EXPECT_EQ(text.Value(), "{4}");

    auto& language = world.Add<Localization::LanguageParam>();
    language.language = "de";
    language.Object().SendMessage("SetActiveLanguage");
    text.SetLocalizedStringKey("{0} cars");
    // Parameter 0 is still the "5" of the batch, as a new key leaves the parameters alone.
    EXPECT_EQ(text.Value(), "de:5 cars");
}

TEST(MessageDialogContent, TakesOverTextsOfOlderContent)
{
    FrameworkWorld world;
    const auto content = Json::DeserializeFromString<UI::MessageDialogContent>(
        R"({"title":"sure","text":"lose","textParams":["5"],"buttons":["yes","no"],)"
        R"("buttonParams":[["a"]]})");
    EXPECT_EQ(content->titleContent.Value(), "sure");
    EXPECT_EQ(content->textContent.Parameters(), std::vector<std::string>{"5"});
    ASSERT_EQ(content->buttonsContent.size(), 2u);
    // Lists of button parameters belong to buttons by position; the second button has no list and
    // shows only its key.
    EXPECT_EQ(content->buttonsContent[0].Parameters(), std::vector<std::string>{"a"});
    EXPECT_EQ(content->buttonsContent[1].Value(), "no");
}
