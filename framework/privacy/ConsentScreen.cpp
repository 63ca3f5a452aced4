/*
 * Asks the player for consents on a screen drawn by Java, and turns the answer into one status for
 * each type asked. Show has the derived class build the request, remembers the question and the
 * callback, and sends the request as JSON. The listener later brings the JSON answer to
 * OnConsentUpdated, which judges it against the remembered question and calls the callback. While
 * that callback is set, another Show on the same object is refused. The two derived classes differ
 * in their texts, in their entries and in the types they support.
 */
#include "framework/privacy/ConsentScreen.h"

#include "device/Java.h"
#include "framework/application/ApplicationMetadataService.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/host/JavaListening.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"

#include <algorithm>
#include <utility>

namespace Stavix::Privacy
{
namespace
{

// Both types share one entry and so one answer, even when only one of them is asked.
constexpr ConsentType privacyAndAge = ConsentType::PrivacyPolicy | ConsentType::Over16YearsOld;

bool IsGranted(const std::optional<ConsentState>& state)
{
    return state && state->consentStatus == ConsentStatus::Granted;
}

} // namespace

void ConsentScreenBase::Describe(engine::TypeBuilder<ConsentScreenBase>& type)
{
    type.Base<IConsentView>();
}

void ConsentScreenBase::Show(const std::vector<ConsentState>& states, Callback callback)
{
    Log::InfoFormat("{0}::Show", engine::describing::FullNameOf(typeid(*this)));
    if (waiting)
    {
        // The callback given now hears the failure; the one already waiting is left as it is.
        return callback(ConsentViewResult::Failure("Can't show multiple consent screens at once"));
    }

    const auto config = Core::Config().GetConfigNode<ConsentScreenConfigNode>();
    const auto localization = Core::Localization();
    if (localization == nullptr && config->useLocalizationModule)
    {
        Log::Error("There is no Localization module in the project. Check your Consent Screen "
                   "Config Node.");
    }
    const bool isLocalized = config->useLocalizationModule && localization != nullptr;
    // This and the Question refer to locals of Show, so PrepareConsentRequest may use them only
    // during the call.
    const auto text = [&](const std::string& key, const std::string& plain) {
        return isLocalized ? localization->GetString(key) : plain;
    };
    const ConsentRequest request = PrepareConsentRequest({*config, states, text});

    // Kept as a copy, since the caller's list may be gone when the answer comes. Both are set
    // before the request goes out, because an answer that finds waiting empty is dropped.
    asked = states;
    waiting = std::move(callback);
    try
    {
        RequestDisplay(request);
    }
    catch (const device::JavaError&)
    {
        // No answer is to come, so the callback is dropped; otherwise every later Show on this
        // object would be refused. The caller learns of it from the exception.
        waiting = nullptr;
        throw;
    }
}

void ConsentScreenBase::RequestDisplay(const ConsentRequest& request)
{
    const auto listener =
        ListenOnMainThread(this, [this](const device::JavaListener::Arguments& arguments) {
            OnConsentUpdated(arguments.at(0).Or(std::string()));
        });
    device::JavaClass("com.stavix.privacy.ConsentScreen")
        .CallForObject("getInstance")
        ->Call("requestDisplay", Json::SerializeToString(request), listener);
}

void ConsentScreenBase::OnConsentUpdated(const std::string& responseJson)
{
    if (!waiting)
    {
        return; // it has been answered before
    }
    Log::Info(responseJson);
    // The member is emptied before the callback runs, so the callback can call Show again at once.
    std::exchange(waiting, nullptr)(ResultOf(responseJson));
}

// Goes by what was asked, not by what came back: a type that no granted entry covers is Denied. If
// privacy policy and age were asked, one granted entry for both makes two states Granted.
ConsentViewResult ConsentScreenBase::ResultOf(const std::string& responseJson) const
{
    std::shared_ptr<ConsentResponse> response;
    try
    {
        response = Json::DeserializeFromString<ConsentResponse>(responseJson);
    }
    catch (const InvalidJsonFormatException& error)
    {
        return ConsentViewResult::Failure(error.what());
    }
    ConsentViewResult result;
    for (const ConsentState& state : asked)
    {
        const bool isGranted = std::ranges::any_of(response->consents, [&](const Consent& consent) {
            return consent.granted && Contains(consent.type, state.consentType);
        });
        result.consentsStates.push_back(
            {state.consentType, isGranted ? ConsentStatus::Granted : ConsentStatus::Denied});
    }
    return result;
}

std::optional<ConsentState> ConsentScreenBase::Question::Find(ConsentType types) const
{
    // One type in common is enough: asked for privacyAndAge, it also finds a state for
    // Over16YearsOld alone.
    const auto found = std::ranges::find_if(states, [&](const ConsentState& state) {
        return (state.consentType & types) != ConsentType::None;
    });
    return found != states.end() ? std::optional(*found) : std::nullopt;
}

ConsentUrl ConsentScreenBase::Question::PrivacyPolicy(std::optional<std::string> label) const
{
    const auto metadata = Core::GetService<IApplicationMetadataService>();
    return {std::move(label), metadata->GetPrivacyPolicyUrl(config.useMobileLayoutForWebPages)};
}

ConsentUrl ConsentScreenBase::Question::TermsOfService(std::string label) const
{
    const auto metadata = Core::GetService<IApplicationMetadataService>();
    return {std::move(label), metadata->GetTermsOfServiceUrl(config.useMobileLayoutForWebPages)};
}

void ConsentScreenBase::Question::AddCommonEntries(std::vector<Consent>& consents) const
{
    // The prompts are looked up either way, but a type not among the states gets no entry. These
    // entries are not required, so a player can go on without them.
    const auto add = [&](ConsentType type, const std::string& prompt) {
        if (const std::optional<ConsentState> state = Find(type))
        {
            consents.push_back({.type = type,
                                .prompt = prompt,
                                .consentUrls = {PrivacyPolicy()},
                                .granted = IsGranted(state)});
        }
    };
    add(ConsentType::Profiling, text(config.profilingPromptKey, config.profilingPrompt));
    add(ConsentType::Analytics, text(config.analyticsPromptKey, config.analyticsPrompt));
}

void ConsentScreen::Describe(engine::TypeBuilder<ConsentScreen>& type)
{
    type.Base<ConsentScreenBase>();
}

ConsentType ConsentScreen::SupportedConsentTypes() const
{
    // ConsentService::Show refuses a view set up for a type it does not support, here the
    // advertising identifier.
    return Without(ConsentType::All, ConsentType::AdvertisingIdentifier);
}

ConsentRequest ConsentScreen::PrepareConsentRequest(const Question& question) const
{
    const ConsentScreenConfigNode& config = question.config;
    ConsentRequest request;
    request.body = question.text(config.requestHtmlBodyKey, config.requestHtmlBody);
    request.confirmButtonTitle = question.text(config.playButtonLabelKey, config.playButtonLabel);
    request.pauseVantor = config.pauseVantorWhenDisplayingConsentScreen;

    question.AddCommonEntries(request.consents);
    // Placed last, and the only entry of this screen that is required.
    if (const std::optional<ConsentState> state = question.Find(privacyAndAge))
    {
        request.consents.push_back(
            {.type = privacyAndAge,
             .required = true,
             .prompt = question.text(config.over16YoTosPpPromptKey, config.over16YoTosPpPrompt),
             .consentUrls = {question.TermsOfService(question.text(
                                 config.tosButtonLabelKey, config.termsOfServiceButtonLabel)),
                             question.PrivacyPolicy(question.text(
                                 config.ppButtonLabelKey, config.privacyPolicyButtonLabel))},
             .granted = IsGranted(state)});
    }
    return request;
}

void ConsentManagementScreen::Describe(engine::TypeBuilder<ConsentManagementScreen>& type)
{
    type.Base<ConsentScreenBase>();
}

ConsentRequest ConsentManagementScreen::PrepareConsentRequest(const Question& question) const
{
    const ConsentScreenConfigNode& config = question.config;
    ConsentRequest request;
    request.body = question.text(config.managementHtmlBodyKey, config.managementHtmlBody);
    request.confirmButtonTitle = question.text(config.saveButtonLabelKey, config.saveButtonLabel);
    request.pauseVantor = config.pauseVantorWhenDisplayingConsentScreen;

    question.AddCommonEntries(request.consents);
    if (question.Find(privacyAndAge)) // whoever plays has agreed
    {
        // ConsentService asks this screen for all types, and ResultOf denies what no granted entry
        // covers, so without this hidden entry saving would withdraw the agreement.
        request.consents.push_back(
            {.type = privacyAndAge, .required = true, .hidden = true, .granted = true});
    }
    if (const auto state = question.Find(ConsentType::AdvertisingIdentifier))
    {
        // Hidden too, with its present answer, so that a granted identifier stays granted when the
        // player saves.
        request.consents.push_back({.type = ConsentType::AdvertisingIdentifier,
                                    .hidden = true,
                                    .granted = IsGranted(state)});
    }
    for (const std::string& prompt :
         {question.text(config.modifyMyDataPromptKey, config.modifyMyDataPrompt),
          question.text(config.removeMyDataPromptKey, config.removeMyDataPrompt)})
    {
        // These keep the type None and serve as text with a link; ResultOf matches no asked type
        // to them.
        request.consents.push_back({.prompt = prompt, .consentUrls = {question.PrivacyPolicy()}});
    }
    return request;
}

} // namespace Stavix::Privacy
