/*
 * Follows a player's consent from the configured views through dialogs to stored statuses and
 * change events, and checks the advertising identifier and page addresses that go with it.
 * ConsentWorld starts the Core with the given views, puts a Screen in place of the device's
 * dialogs and writes status changes to a diary. A test asks for consent, steps the world so that a
 * dialog appears, answers it through the Screen and steps again before reading the result. Other
 * tests make the Java side fail or stay silent, to see that callers still get an answer.
 */
#include "device/Java.h"
#include "device/NativeDialogs.h"
#include "device/Phone.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "framework/application/AdvertisementsService.h"
#include "framework/application/AdvertisingIdService.h"
#include "framework/application/ApplicationMetadataService.h"
#include "framework/privacy/ConsentService.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;
using namespace Stavix::Privacy;
using enum ConsentStatus;

namespace
{

/// Keeps the dialogs for the test to answer.
struct Screen : device::NativeDialogs
{
    void Show(device::NativeDialog dialog) override { dialogs.push_back(std::move(dialog)); }

    /// Answers the oldest one; switches are as they were unless given.
    void Answer(std::vector<bool> switches = {})
    {
        // Takes a copy and removes the entry before calling close, because the callback may show
        // the next dialog, and a growing vector would leave a reference into it dangling.
        const device::NativeDialog dialog = dialogs.front();
        dialogs.erase(dialogs.begin());
        if (switches.empty())
        {
            for (const auto& choice : dialog.switches)
            {
                switches.push_back(choice.isOn);
            }
        }
        dialog.close({0, "", switches});
    }

    std::vector<device::NativeDialog> dialogs;
};

class ConsentWorld : public FrameworkWorld, public engine::Referable
{
public:
    // `views` goes as it is between the brackets of the JSON array, so it is a list of objects
    // separated by commas; an empty text means no views.
    explicit ConsentWorld(const std::string& views)
        : FrameworkWorld(R"({"core_applicationMetadata": {"privacyPolicyUrl": "https://x/privacy",
              "termsOfServiceUrl": "https://x/terms"}, "consent": {
              "consentStatusDataTypeName": "Stavix.Privacy.Data.PlayerPrefsConsentStatusData",
              "consentManagementViewTypeName": "Stavix.Privacy.ConsentManagementScreen",
              "consentTypeViewConfigurations": [)" +
                         views + "]}}"),
          screen(std::make_shared<Screen>())
    {
        // Comes before the Core starts, so that dialogs go to the Screen from the beginning. The
        // listener is added after the start, so the diary holds only what changes later.
        device::NativeDialogs::SetCurrent(screen);
        Core::Initialize();
        consent = Core::GetService<IConsentService>();
        consent->ConsentStatusChanged.Add(this, &ConsentWorld::OnChanged);
    }

    void OnChanged(ConsentType type, ConsentStatus status)
    {
        diary += ToText(type) + "=" + ToText(status) + " ";
    }

    /// The answers to everything, a digit each.
    std::string Statuses() const
    {
        std::string text;
        // The order is PrivacyPolicy, Analytics, Profiling, AdvertisingIdentifier, Over16YearsOld,
        // and a digit is 0 for unknown, 1 for granted and 2 for denied. "12111" thus means that
        // only Analytics was denied.
        for (const ConsentType type : SingleConsentTypes())
        {
            text += std::to_string(static_cast<int>(consent->GetConsentStatus(type)));
        }
        return text;
    }

    engine::LogCapture log;
    std::shared_ptr<Screen> screen;
    engine::Ref<IConsentService> consent;
    std::string diary;
};

// The types are bits: 23 is 1 + 2 + 4 + 16, everything but the advertising identifier, which is 8.
constexpr const char* oneScreen =
    R"({"consentType": 23, "consentViewTypeName": "Stavix.Privacy.ConsentScreen",
        "askForConsentAutomatically": true})";

} // namespace

TEST(Consent, IsAskedForAtTheFirstStartOnly)
{
    ConsentWorld world(oneScreen);
    EXPECT_EQ(world.Statuses(), "00000");
    world.Step(2);
    // An ASSERT, as the reference taken next needs an entry. That reference is good only until
    // Answer removes the dialog, so the checks on it come first.
    ASSERT_EQ(world.screen->dialogs.size(), 1u);
    const device::NativeDialog& dialog = world.screen->dialogs[0];
    EXPECT_EQ(dialog.buttons, std::vector<std::string>{"Play"});
    ASSERT_EQ(dialog.switches.size(), 3u);
    EXPECT_EQ(dialog.switches[0].text, "Personalized ads and content");
    EXPECT_TRUE(dialog.switches[2].isRequired);
    EXPECT_EQ(dialog.switches[2].links[0].address, "https://x/terms?layout=mobile");
    EXPECT_EQ(dialog.switches[2].links[1].label, "Privacy Policy");

    // The advertising identifier was settled during the two steps above; clearing the diary leaves
    // only what the dialog brings about.
    world.diary.clear();
    // Three switches decide four consents. Only the second is off, and only Analytics comes out as
    // denied.
    world.screen->Answer({true, false, true});
    world.Step();
    EXPECT_EQ(world.Statuses(), "12111");
    EXPECT_EQ(world.diary, "PrivacyPolicy=Granted Analytics=Denied Profiling=Granted "
                           "Over16YearsOld=Granted ");

    // The answers have to come from storage now. The world makes one step more than it took for
    // the dialog to appear at the first start.
    Core::Deinitialize();
    Core::Initialize();
    world.Step(3);
    EXPECT_TRUE(world.screen->dialogs.empty());
}

TEST(Consent, PlayersChangeTheirMindInTheManagementScreen)
{
    ConsentWorld world(R"({"consentType": 8,
        "consentViewTypeName": "Stavix.Privacy.AdvertisingIdentifierConsentView"})");
    world.Step(2);
    world.diary.clear();
    // Sets both types at once. A status set by the program itself is not announced, so the diary
    // stays empty.
    world.consent->SetConsentStatus(ConsentType::Analytics | ConsentType::PrivacyPolicy, Granted);
    EXPECT_EQ(world.diary, "");
    ConsentViewResult result;
    const auto keep = [&](const ConsentViewResult& answer) { result = answer; };

    world.consent->OpenConsentManagementAsync(keep);
    const device::NativeDialog& dialog = world.screen->dialogs.at(0);
    EXPECT_EQ(dialog.buttons, std::vector<std::string>{"Save"});
    ASSERT_EQ(dialog.switches.size(), 2u);
    // Shows the Analytics consent granted just above: the screen opens with the stored answers,
    // not with defaults.
    EXPECT_TRUE(dialog.switches[1].isOn);
    EXPECT_EQ(dialog.links.at(1).label, "Remove all my data");
    world.screen->Answer({false, false});
    world.Step();
    EXPECT_EQ(result.error, "");
    EXPECT_EQ(result.consentsStates.size(), 5u);
    EXPECT_EQ(world.Statuses(), "12211");
    // PrivacyPolicy is missing because it was granted before and did not change. Over16YearsOld is
    // granted by saving, though the screen has no switch for it.
    EXPECT_EQ(world.diary, "Analytics=Denied Profiling=Denied Over16YearsOld=Granted ");
}

TEST(Consent, AsksWithOneViewAfterTheOther)
{
    ConsentWorld world(R"(
        {"consentType": 2, "consentViewTypeName": "Stavix.Privacy.ConsentScreen"},
        {"consentType": 17, "consentViewTypeName": "Stavix.Privacy.PrivacyPolicyView"},
        {"consentType": 4, "consentViewTypeName": "Stavix.Privacy.Nothing"})");
    // A view whose type is not found is reported at the start and left out; the other two keep
    // working.
    EXPECT_TRUE(world.log.Has(engine::LogKind::Error,
                              "ConsentService consent view type 'Stavix.Privacy.Nothing' not "
                              "found. Check 'ConsentConfigNode'."));
    world.Step(2);
    EXPECT_TRUE(world.screen->dialogs.empty()) << "none is to be shown by itself";

    ConsentViewResult result;
    const auto keep = [&](const ConsentViewResult& answer) { result = answer; };
    // Profiling has lost its view, so no set of views covers all types. The request is refused at
    // once, without a dialog or a step.
    world.consent->AskForConsentAsync(ConsentType::All, keep);
    EXPECT_EQ(result.error, "Unable to ask for consent. Unsupported consent type.");

    // The two types belong to two different views. The privacy policy is asked first, although its
    // view comes second in the settings.
    world.consent->AskForConsentAsync(ConsentType::PrivacyPolicy | ConsentType::Analytics, keep);
    world.Step();
    ASSERT_EQ(world.screen->dialogs.size(), 1u);
    EXPECT_EQ(world.screen->dialogs[0].title, "Important Notice");
    EXPECT_EQ(world.screen->dialogs[0].links[0].address, "https://x/terms?layout=mobile");
    world.screen->Answer();
    world.Step();
    // The first answer is not yet stored: the fourth digit belongs to the advertising identifier,
    // and the policy stays at 0 until the second view is answered too.
    EXPECT_EQ(world.Statuses(), "00010") << "the advertising identifier has its own settings";
    ASSERT_EQ(world.screen->dialogs.size(), 1u);
    world.screen->Answer({true});
    world.Step();
    // Three and not two, because the view for 17 (16 + 1) settles Over16YearsOld together with the
    // policy.
    EXPECT_EQ(result.consentsStates.size(), 3u);
    EXPECT_EQ(world.Statuses(), "11011");

    // Several types together have no single status, whatever their own ones are.
    EXPECT_EQ(world.consent->GetConsentStatus(ConsentType::All), Unknown);
}

TEST(Consent, DoesNoHarmWithoutItsSettings)
{
    FrameworkWorld world;
    Core::Initialize();
    const auto consent = Core::GetService<IConsentService>();
    // Without settings there is nowhere to keep an answer: the call is harmless and the status
    // remains unknown.
    consent->SetConsentStatus(ConsentType::All, Granted);
    EXPECT_EQ(consent->GetConsentStatus(ConsentType::Analytics), Unknown);
    std::string errors;
    const auto keep = [&](const ConsentViewResult& result) { errors += result.error + "\n"; };
    consent->AskForConsentAsync(ConsentType::None, keep);
    consent->OpenConsentManagementAsync(keep);
    // Both callbacks have run although the world made no step, so these refusals come within the
    // call itself.
    EXPECT_EQ(errors, "Unable to ask for consent. Unsupported consent type.\n"
                      "Configuration consent view is not configured.\n");
}

TEST(AdvertisingId, FollowsTheSettingsOfTheDevice)
{
    ConsentWorld world("");
    world.Step(2);
    EXPECT_EQ(world.diary, "AdvertisingIdentifier=Granted ");
    device::Phone::Current().limitsAdTracking = true;
    const auto service = Core::GetService<IAdvertisingIdService>();
    int answers = 0;
    // Two requests are under way together. Each caller gets an answer, but the change to denied is
    // announced once.
    for (int i = 0; i < 2; ++i)
    {
        service->GetAdvertisingIdInfoAsync([&](const AdvertisingIdInfo& info) {
            EXPECT_EQ(info.id, device::Phone::Current().advertisingId);
            ++answers;
        });
    }
    world.Step();
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(world.diary, "AdvertisingIdentifier=Granted AdvertisingIdentifier=Denied ");
    EXPECT_EQ(world.consent->GetConsentStatus(ConsentType::AdvertisingIdentifier), Denied);

    std::string identifier;
    // The other service reaches the identifier by its own way and has to arrive at the same one.
    Core::GetService<IAdvertisementsService>()->GetAdvertisingIdentifierStatusAsync(
        [&](const auto& status) { identifier = status->advertisingIdentifier; });
    world.Step();
    EXPECT_EQ(identifier, device::Phone::Current().advertisingId);
}

TEST(AdvertisingId, AnErrorOfTheDeviceIsAnAnswerToo)
{
    ConsentWorld world(oneScreen);
    world.Step(2);
    // The return type is written out because a body that only throws would give a lambda returning
    // void.
    const auto fail = [](const device::JavaCall&) -> engine::Value {
        throw device::JavaError("no store");
    };
    device::JavaClass("com.stavix.gaid.GoogleAdvertisingId").Answer("fetchAdvertisingIdInfo", fail);
    device::JavaClass("com.stavix.advertisements.NativeAdvertisements").Answer("getInstance", fail);
    int screens = 0;
    std::string errors;
    for (int i = 0; i < 2; ++i)
    {
        Core::GetService<IAdvertisingIdService>()->GetAdvertisingIdInfoAsync(
            [&](const AdvertisingIdInfo& info) { errors += info.errorMessage + "; "; });
        Core::GetService<IAdvertisementsService>()->GetAdvertisingIdentifierStatusAsync(
            [&](const auto& status) { errors += status->errorMessage + "; "; });
    }
    // Two rounds with two services make four errors. They arrive without a step, and the second
    // round shows that a failure does not block later requests.
    EXPECT_EQ(errors, "no store; no store; no store; no store; ");
    // Answers the dialog that has been open since the first steps. The request after it checks
    // that consent still works when the identifier cannot be had.
    world.screen->Answer();
    world.Step();
    world.consent->AskForConsentAsync(ConsentType::Analytics,
                                      [&](const ConsentViewResult&) { ++screens; });
    world.Step();
    world.screen->Answer();
    world.Step();
    EXPECT_EQ(screens, 1);
}

TEST(AdvertisingId, NobodyWaitsForADeviceThatDoesNotAnswer)
{
    ConsentWorld world("");
    world.Step(2);
    // The call is accepted but its callback is never run. The 200 steps are enough for the service
    // to give up by itself; only the presence of an error is checked, not its wording.
    device::JavaClass("com.stavix.gaid.GoogleAdvertisingId").Accept({"fetchAdvertisingIdInfo"});
    std::string error;
    Core::GetService<IAdvertisingIdService>()->GetAdvertisingIdInfoAsync(
        [&](const AdvertisingIdInfo& info) { error = info.errorMessage; });
    world.Step(200);
    EXPECT_NE(error, "");
}

TEST(ApplicationMetadata, PagesAreInTheLanguageOfTheDevice)
{
    // Set before the Core starts. The device says "de" and the settings "DE", so letter case must
    // not matter, and the French entry standing first must not be taken instead.
    engine::Device::Current().language = "de";
    FrameworkWorld world(R"({"core_applicationMetadata": {"privacyPolicyUrl": "https://x/en",
        "termsOfServiceUrl": "https://x/terms", "localizedUrls": [
            {"isoLanguageCode": "FR", "privacyPolicyUrl": "https://x/fr"},
            {"isoLanguageCode": "DE", "privacyPolicyUrl": "https://x/de"}]}})");
    Core::Initialize();
    const auto metadata = Core::GetService<IApplicationMetadataService>();
    EXPECT_EQ(metadata->GetPrivacyPolicyUrl(), "https://x/de");
    EXPECT_EQ(metadata->GetPrivacyPolicyUrl(true), "https://x/de?layout=mobile");
}

TEST(Consent, AScreenThatFailsIsAnAnswerToo)
{
    ConsentWorld world(R"(
        {"consentType": 2, "consentViewTypeName": "Stavix.Privacy.ConsentScreen"},
        {"consentType": 1, "consentViewTypeName": "Stavix.Privacy.PrivacyPolicyView"})");
    world.Step(2);
    std::vector<std::string> errors;
    const auto keep = [&](const ConsentViewResult& result) { errors.push_back(result.error); };
    // These have to be references: Answer and the assignment further down must change the
    // registered classes that the views call, not copies of them.
    device::JavaObject& screens = device::JavaClass("com.stavix.privacy.ConsentScreen");
    device::JavaObject& popups = device::JavaClass("com.zentiq.privacy.PrivacyPopup");
    const auto fail = [](const device::JavaCall&) -> engine::Value {
        throw device::JavaError("no screen");
    };
    screens.Answer("getInstance", fail);
    // Copied before the failing method is put in, so that the working popup can be restored.
    const device::JavaObject wholePopups = popups;
    popups.Answer("ShowTosAndPrivacyPolicyPopup", fail);
    // Both requests are made before any step. The failure of the first must not keep the second
    // from being asked and answered.
    world.consent->AskForConsentAsync(ConsentType::Analytics, keep);
    world.consent->AskForConsentAsync(ConsentType::PrivacyPolicy, keep);
    world.Step();
    EXPECT_EQ(errors, (std::vector<std::string>{"no screen", "no screen"}));

    popups = wholePopups;
    // The same consent can be asked for again after a failure, and this time the player's answer
    // is stored.
    world.consent->AskForConsentAsync(ConsentType::PrivacyPolicy, keep);
    world.Step();
    world.screen->Answer();
    world.Step();
    EXPECT_EQ(errors.size(), 3u);
    EXPECT_EQ(world.consent->GetConsentStatus(ConsentType::PrivacyPolicy), Granted);
}
