/*
 * Decides which consent views to show, one after another, and stores what the player answers. The
 * configuration assigns types to views; FindViews turns it into a sorted list, and
 * AskForConsentAsync picks from it the views for the types wanted. AskNext then shows them in turn
 * through Show, collecting answers in a shared Questions object, and only after the last one does
 * ApplyStates write the changes. The management view goes through Show as well, but alone.
 * OnInitialize has to make the status controller before anything can be asked, and callbacks that
 * come late check that the service is still there.
 */
#include "framework/privacy/ConsentService.h"

#include "engine/core/TypeBuilder.h"
#include "framework/application/ApplicationMetadataService.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/log/Log.h"
#include "framework/privacy/ConsentStatusController.h"
#include "framework/utility/ReflectionUtility.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Stavix::Privacy
{
namespace
{

constexpr std::string_view serviceName = "ConsentService";
constexpr std::string_view configName = "ConsentConfigNode";

/// Views with an earlier type come first; those without any come last.
constexpr std::array ConsentPriority{ConsentType::PrivacyPolicy, ConsentType::Analytics,
                                     ConsentType::Profiling, ConsentType::Over16YearsOld,
                                     ConsentType::AdvertisingIdentifier};

// The place of the first match in the list: a view for Profiling and Analytics gets 1, by
// Analytics. Without a match find_if returns the end, which gives 5.
std::ptrdiff_t PriorityOf(ConsentType types)
{
    return std::ranges::find_if(ConsentPriority,
                                [&](ConsentType type) { return Contains(types, type); }) -
           ConsentPriority.begin();
}

void Finish(const IConsentService::Callback& callback, const ConsentViewResult& result)
{
    // Callers may leave the callback empty, as AskForConsentAutomatically does.
    if (callback)
    {
        callback(result);
    }
}

std::string TextOf(const ConsentViewResult& result)
{
    if (!result.error.empty())
    {
        return "an error: '" + result.error + "'.";
    }
    std::string text;
    for (const ConsentState& state : result.consentsStates)
    {
        text += "\n" + ToText(state.consentType) + " : " + ToText(state.consentStatus);
    }
    return text;
}

} // namespace

void IConsentView::Describe(engine::TypeBuilder<IConsentView>&) {}

void IConsentService::Describe(engine::TypeBuilder<IConsentService>& type)
{
    type.With(ServiceIdentifyingType{});
}

void ConsentTypeViewConfiguration::Describe(engine::TypeBuilder<ConsentTypeViewConfiguration>& type)
{
    using Configuration = ConsentTypeViewConfiguration;
    type.Field("consentType", &Configuration::consentType)
        .Field("consentViewTypeName", &Configuration::consentViewTypeName)
        .Field("askForConsentAutomatically", &Configuration::askForConsentAutomatically);
}

void ConsentConfigNode::Describe(engine::TypeBuilder<ConsentConfigNode>& type)
{
    type.Base<ConfigNode>()
        .Field("consentTypeViewConfigurations", &ConsentConfigNode::consentTypeViewConfigurations)
        .Field("consentManagementViewTypeName", &ConsentConfigNode::consentManagementViewTypeName)
        .Field("consentStatusDataTypeName", &ConsentConfigNode::consentStatusDataTypeName);
}

void ConsentService::Describe(engine::TypeBuilder<ConsentService>& type)
{
    // Views may be shown as soon as this service starts, and the screens use the metadata and
    // localization services for their links and texts.
    type.Base<CoreService>().Implements<IConsentService>().With(InitializeAfterServices{
        {&engine::TypeOf<IApplicationMetadataService>, &engine::TypeOf<IDataService>,
         &engine::TypeOf<ILocalizationService>}});
}

// Written here, where ConsentStatusController is a complete type, which std::unique_ptr needs to
// delete it.
ConsentService::ConsentService() = default;
ConsentService::~ConsentService() = default;

void ConsentService::OnInitialize()
{
    if (!Core::Config().ContainsKey(ConsentConfigNode::ConfigKey))
    {
        Log::ErrorFormat("'{0}' is not set up. This is required for {1} to work.", configName,
                         serviceName);
        // Without the controller the service stays idle: statuses read as Unknown, and asking ends
        // in a failure.
        return;
    }
    const auto config = Core::Config().GetConfigNode<ConsentConfigNode>();
    consentStatusController =
        std::make_unique<ConsentStatusController>(config->consentStatusDataTypeName);
    consentStatusController->ConsentStatusChanged.Add(this, &ConsentService::OnStatusChanged);
    // Must come before the automatic question, which is checked against the types that FindViews
    // collects.
    FindViews(*config);
    AskForConsentAutomatically(*config);
}

void ConsentService::OnDeinitialize()
{
    // FindViews adds to what is there, so the list and the types must be empty before another
    // start. With the controller gone, callbacks still waiting for it end without asking.
    consentViewsInfo.clear();
    consentConfigurationView = {};
    supportedConsentTypes = ConsentType::None;
    consentStatusController.reset();
}

void ConsentService::FindViews(const ConsentConfigNode& config)
{
    // Gives the list entry for a view type, made when first named, so several consent types set to
    // one view share one entry and one screen. An empty name is not logged as an error. The
    // pointer holds only until the next call, since emplace_back may move the entries.
    const auto infoOf = [&](const std::string& typeName) -> ConsentViewInfo* {
        const engine::Type* type = ReflectionUtility::GetTypeIncludingFormerNames(typeName);
        if (type == nullptr && !typeName.empty())
        {
            Log::ErrorFormat("{0} consent view type '{1}' not found. Check '{2}'.", serviceName,
                             typeName, configName);
        }
        if (type == nullptr)
        {
            return nullptr;
        }
        const auto known =
            std::ranges::find(consentViewsInfo, type, &ConsentViewInfo::consentViewType);
        return known != consentViewsInfo.end() ? &*known : &consentViewsInfo.emplace_back(type);
    };
    for (const ConsentTypeViewConfiguration& entry : config.consentTypeViewConfigurations)
    {
        if (ConsentViewInfo* const info = infoOf(entry.consentViewTypeName))
        {
            info->consentType = info->consentType | entry.consentType;
            supportedConsentTypes = supportedConsentTypes | entry.consentType;
        }
    }
    if (const ConsentViewInfo* const info = infoOf(config.consentManagementViewTypeName))
    {
        // Copied, because the sort below moves the entries. A view named only here stays in the
        // list with type None, which overlaps with nothing asked, so AskForConsentAsync never
        // picks it.
        consentConfigurationView = *info;
    }
    // Stable, so views of equal priority keep the order of the configuration.
    std::ranges::stable_sort(consentViewsInfo, {},
                             [](const auto& info) { return PriorityOf(info.consentType); });
}

void ConsentService::AskForConsentAutomatically(const ConsentConfigNode& config)
{
    Log::InfoFormat("{0} {1}", serviceName, "AskForConsentAutomatically");
    ConsentType automatic = ConsentType::None;
    for (const ConsentTypeViewConfiguration& entry : config.consentTypeViewConfigurations)
    {
        // The types are only gathered here; their statuses are read later, when the controller is
        // ready.
        if (entry.askForConsentAutomatically && !entry.consentViewTypeName.empty())
        {
            automatic = automatic | entry.consentType;
        }
    }
    consentStatusController->WaitForInitialization(
        [self = engine::Ref<ConsentService>(this), automatic] {
            if (self == nullptr || self->consentStatusController == nullptr)
            {
                return;
            }
            ConsentType open = ConsentType::None;
            for (const ConsentState& state : self->StatesOf(automatic))
            {
                // Granted and Denied both count as answered, so such types do not by themselves
                // cause a question.
                if (state.consentStatus == ConsentStatus::Unknown)
                {
                    open = open | state.consentType;
                }
            }
            if (open != ConsentType::None)
            {
                self->AskForConsentAsync(open, {});
            }
        });
}

void ConsentService::OnStatusChanged(ConsentType type, ConsentStatus status)
{
    ConsentStatusChanged(type, status);
}

ConsentStatus ConsentService::GetConsentStatus(ConsentType type) const
{
    // A mask of several types has no one status; StatesOf splits it first.
    if (!IsSingle(type))
    {
        Log::WarningFormat("{0} {1} invalid '{2}'. {1} method does not support '{2}' parameter in "
                           "form of bitmask.",
                           serviceName, "GetConsentStatus", "consentType");
        return ConsentStatus::Unknown;
    }
    return consentStatusController != nullptr ? consentStatusController->GetConsentStatus(type)
                                              : ConsentStatus::Unknown;
}

void ConsentService::SetConsentStatus(ConsentType types, ConsentStatus status)
{
    for (const ConsentType type : SingleConsentTypes())
    {
        if (Contains(types, type) && consentStatusController != nullptr)
        {
            consentStatusController->SetConsentStatus(type, status);
        }
    }
}

std::vector<ConsentState> ConsentService::StatesOf(ConsentType types) const
{
    std::vector<ConsentState> states;
    for (const ConsentType type : SingleConsentTypes())
    {
        if (Contains(types, type))
        {
            states.push_back({type, GetConsentStatus(type)});
        }
    }
    return states;
}

void ConsentService::AskForConsentAsync(ConsentType types, Callback callback)
{
    // One unsupported type refuses the whole request: with Analytics set up and Profiling not,
    // asking for both shows nothing.
    const ConsentType unsupported = Without(types, supportedConsentTypes);
    if (unsupported != ConsentType::None || consentStatusController == nullptr)
    {
        Log::ErrorFormat("{0} {1} unable to ask for consent of type '{2}'. Supported consent types "
                         "are '{3}'. Configure consent views for missing types in '{4}'.",
                         serviceName, "AskForConsentAsync", ToText(unsupported),
                         ToText(supportedConsentTypes), configName);
        return Finish(callback, ConsentViewResult::Failure(
                                    "Unable to ask for consent. Unsupported consent type."));
    }
    // Shared by the callbacks of all views, for this method may return before the player answers.
    const auto questions = std::make_shared<Questions>();
    questions->types = types;
    questions->callback = std::move(callback);
    consentStatusController->WaitForInitialization([self = engine::Ref<ConsentService>(this),
                                                    questions] {
        if (self == nullptr || self->consentStatusController == nullptr)
        {
            return Finish(questions->callback,
                          ConsentViewResult::Failure("The consent service has ended."));
        }
        // Taken before the first view opens, so that ApplyStates can tell what the answers change.
        questions->before = self->StatesOf(ConsentType::All);
        // One type in common picks a view, and AskNext then asks for all types of that view: for
        // PrivacyPolicy alone, a view for PrivacyPolicy and Over16YearsOld asks both.
        std::ranges::copy_if(self->consentViewsInfo, std::back_inserter(questions->views),
                             [&](const ConsentViewInfo& info) {
                                 return (info.consentType & questions->types) != ConsentType::None;
                             });
        self->AskNext(questions);
    });
}

void ConsentService::AskNext(const std::shared_ptr<Questions>& questions)
{
    if (questions->views.empty())
    {
        // Only now, with every view answered, is anything stored.
        ApplyStates(questions->before, questions->answers);
        return Finish(questions->callback, {"", questions->answers});
    }
    // A copy, as the next line removes the entry and the callback needs it later.
    const ConsentViewInfo info = questions->views.front();
    questions->views.erase(questions->views.begin());
    Log::InfoFormat("{0} {1} for type {2} using view {3}.", serviceName, "AskForConsentAsync",
                    ToText(info.consentType), info.consentViewType->Name());
    Show(info, info.consentType,
         [self = engine::Ref<ConsentService>(this), questions,
          info](const ConsentViewResult& result) {
             Log::Info([&] {
                 return "ConsentService AskForConsentAsync for type " + ToText(info.consentType) +
                        " using view " + std::string(info.consentViewType->Name()) +
                        ". Result is " + TextOf(result);
             });
             // An error ends the round: the views left are not shown, and answers given to earlier
             // ones are not stored.
             if (!result.error.empty() || self == nullptr)
             {
                 return Finish(questions->callback, result);
             }
             questions->answers.insert(questions->answers.end(), result.consentsStates.begin(),
                                       result.consentsStates.end());
             self->AskNext(questions);
         });
}

void ConsentService::Show(const ConsentViewInfo& info, ConsentType types, Callback callback)
{
    const auto view = ReflectionUtility::CreateInstance<IConsentView>(info.consentViewType);
    // The configuration can pair a view with any type, so the view itself is asked. A type it
    // lacks is a failure before anything is shown.
    if (view == nullptr || !Contains(view->SupportedConsentTypes(), info.consentType))
    {
        Log::ErrorFormat(
            "{0} {1} '{2}' does not support consent types '{3}'. Asking for consent "
            "type '{4}' failed. Fix configuration in '{5}'.",
            serviceName, "AskForConsentAsync", info.consentViewType->Name(),
            ToText(view != nullptr ? Without(types, view->SupportedConsentTypes()) : types),
            ToText(types), configName);
        return callback(
            ConsentViewResult::Failure("Configuration error. Invalid consent type for view."));
    }
    // Passes on the first result only. The callback is held by a shared pointer, so the copy given
    // to the view and the one used in the catch block empty the same one; a view that answers and
    // then throws is thus heard once.
    const auto answerOnce = [waiting = std::make_shared<Callback>(std::move(callback))](
                                const ConsentViewResult& result) {
        if (const Callback heard = std::exchange(*waiting, nullptr))
        {
            heard(result);
        }
    };
    try
    {
        // The view lives for as long as its answer is awaited.
        view->Show(StatesOf(types),
                   [view, answerOnce](const ConsentViewResult& result) { answerOnce(result); });
    }
    catch (const std::exception& error)
    {
        Log::ErrorFormat("{0} view {1} cannot be shown: {2}", serviceName,
                         info.consentViewType->Name(), error.what());
        // A view that throws is reported like any other failure, so AskNext ends its round instead
        // of waiting for ever.
        answerOnce(ConsentViewResult::Failure(error.what()));
    }
}

void ConsentService::OpenConsentManagementAsync(Callback callback)
{
    // Empty when no management view was named or its type was not found.
    if (consentConfigurationView.consentViewType == nullptr)
    {
        return Finish(callback,
                      ConsentViewResult::Failure("Configuration consent view is not configured."));
    }
    Show(consentConfigurationView, ConsentType::All,
         [self = engine::Ref<ConsentService>(this), before = StatesOf(ConsentType::All),
          callback = std::move(callback)](const ConsentViewResult& result) {
             // Changes are stored before the callback hears of them; after an error nothing is
             // stored.
             if (result.error.empty() && self != nullptr)
             {
                 self->ApplyStates(before, result.consentsStates);
             }
             Finish(callback, result);
         });
}

void ConsentService::ApplyStates(const std::vector<ConsentState>& before,
                                 const std::vector<ConsentState>& answers)
{
    bool hasChanged = false;
    for (const ConsentState& state : answers)
    {
        const auto previous =
            std::ranges::find(before, state.consentType, &ConsentState::consentType);
        // Only real changes go on. With Analytics Granted and Profiling Denied before, an answer
        // of Granted for both sets Profiling alone. A type not found in the earlier list is
        // skipped. The controller is checked on each turn, since the event below runs other code
        // and OnDeinitialize resets it.
        if (previous == before.end() || previous->consentStatus == state.consentStatus ||
            consentStatusController == nullptr)
        {
            continue;
        }
        Log::InfoFormat("{0} {1} consent type '{2}' status changed from '{3}' to '{4}'.",
                        serviceName, "ApplyConsentStatusChange", ToText(state.consentType),
                        ToText(previous->consentStatus), ToText(state.consentStatus));
        consentStatusController->SetConsentStatus(state.consentType, state.consentStatus);
        hasChanged = true;
        ConsentStatusChanged(state.consentType, state.consentStatus);
    }
    if (hasChanged && consentStatusController != nullptr)
    {
        // Saved once after the loop, however many types changed, and not at all when none did.
        consentStatusController->SaveConsentStatuses();
    }
}

} // namespace Stavix::Privacy
