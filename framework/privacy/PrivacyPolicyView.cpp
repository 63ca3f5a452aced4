/*
 * Asks for consent through a popup of the Java layer that can only be accepted. Show stores the
 * question and its callback, attaches a receiver for the closing message and opens the popup with
 * texts and addresses from the configuration and services. When the Java layer reports the
 * closing, PrivacyPolicyViewController raises PopupClosed, and OnPopupClosed answers the stored
 * question. A non-empty waiting callback marks the view as busy between those two points.
 */
#include "framework/privacy/PrivacyPolicyView.h"

#include "device/Java.h"
#include "framework/application/ApplicationMetadataService.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/host/NativeProxyUtility.h"
#include "framework/log/Log.h"

#include <utility>

namespace Stavix::Privacy
{

void PrivacyPolicyViewConfigNode::Describe(engine::TypeBuilder<PrivacyPolicyViewConfigNode>& type)
{
    using Node = PrivacyPolicyViewConfigNode;
    type.Base<ConfigNode>()
        .Field("useMobileLayoutForWebPages", &Node::useMobileLayoutForWebPages)
        .Field("pauseVantorWhenDisplayingPopup", &Node::pauseVantorWhenDisplayingPopup)
        .Field("useLocalizationModule", &Node::useLocalizationModule)
        .Field("popupTitleKey", &Node::popupTitleKey)
        .Field("popupContentKey", &Node::popupContentKey)
        .Field("privacyPolicyButtonLabelKey", &Node::privacyPolicyButtonLabelKey)
        .Field("termsOfServiceButtonLabelKey", &Node::termsOfServiceButtonLabelKey)
        .Field("acknowledgeButtonLabelKey", &Node::acknowledgeButtonLabelKey)
        .Field("cancelMessageKey", &Node::cancelMessageKey)
        .Field("popupTitleText", &Node::popupTitleText)
        .Field("popupContentText", &Node::popupContentText)
        .Field("privacyPolicyButtonLabelText", &Node::privacyPolicyButtonLabelText)
        .Field("termsOfServiceButtonLabelText", &Node::termsOfServiceButtonLabelText)
        .Field("acknowledgeButtonLabelText", &Node::acknowledgeButtonLabelText)
        .Field("cancelMessageText", &Node::cancelMessageText);
}

void PrivacyPolicyViewController::Describe(engine::TypeBuilder<PrivacyPolicyViewController>& type)
{
    // The method is registered by its name as text, so renaming it here has to go together with
    // whatever sends that message.
    type.Method("NativePopupClosed", &PrivacyPolicyViewController::NativePopupClosed);
}

void PrivacyPolicyView::Describe(engine::TypeBuilder<PrivacyPolicyView>& type)
{
    type.Base<IConsentView>();
}

ConsentType PrivacyPolicyView::SupportedConsentTypes() const
{
    // 31 without 8 leaves 23: all types but the advertising identifier, which
    // AdvertisingIdentifierConsentView covers.
    return Without(ConsentType::All, ConsentType::AdvertisingIdentifier);
}

// The callback must not be empty: it is called without a check, and an empty one would make the
// view look idle while its popup is open.
void PrivacyPolicyView::Show(const std::vector<ConsentState>& states, Callback callback)
{
    if (waiting)
    {
        // Only the new request fails, and at once; the popup already open keeps its own question
        // and callback.
        return callback(ConsentViewResult::Failure("Can't show multiple consent screens at once"));
    }
    asked = states;
    waiting = std::move(callback);
    // The receiver is attached before the popup opens, so that a closing message finds a listener.
    NativeProxyUtility::GetOrAddNativeProxy<PrivacyPolicyViewController>(receiverName)
        .PopupClosed.Add(this, &PrivacyPolicyView::OnPopupClosed);
    try
    {
        ShowPopup();
    }
    catch (const std::exception&)
    {
        // Else this view would still listen when the next one is answered.
        NativeProxyUtility::RemoveNativeProxy<PrivacyPolicyViewController>(receiverName);
        // Marks the view as idle again, so a later Show is not refused. The callback is not called
        // on this path; the caller learns of the failure from the exception.
        waiting = nullptr;
        throw;
    }
}

void PrivacyPolicyView::ShowPopup()
{
    const auto config = Core::Config().GetConfigNode<PrivacyPolicyViewConfigNode>();
    const auto metadata = Core::GetService<IApplicationMetadataService>();
    const auto localization = Core::Localization();
    if (localization == nullptr && config->useLocalizationModule)
    {
        Log::Error("There is no Localization module in the project. Check your Privacy Policy View "
                   "Config Node.");
    }
    // With translation switched on but no localization service, the error above is logged and the
    // popup still appears, using the plain texts.
    const bool isLocalized = config->useLocalizationModule && localization != nullptr;
    const auto text = [&](const std::string& key, const std::string& plain) {
        return isLocalized ? localization->GetString(key) : plain;
    };

    device::JavaObject& popup = device::JavaClass("com.zentiq.privacy.PrivacyPopup");
    // The pause setting is handed over before the call that shows the popup.
    popup.Call("ConfigureTosAndPrivacyPolicyPopup", config->pauseVantorWhenDisplayingPopup);
    // Arguments go by position, and nearly all are texts, so a swap would still compile. Terms of
    // service come before the privacy policy, both for the labels and for the addresses.
    popup.Call("ShowTosAndPrivacyPolicyPopup", text(config->popupTitleKey, config->popupTitleText),
               text(config->popupContentKey, config->popupContentText),
               text(config->termsOfServiceButtonLabelKey, config->termsOfServiceButtonLabelText),
               text(config->privacyPolicyButtonLabelKey, config->privacyPolicyButtonLabelText),
               text(config->acknowledgeButtonLabelKey, config->acknowledgeButtonLabelText),
               metadata->GetTermsOfServiceUrl(config->useMobileLayoutForWebPages),
               metadata->GetPrivacyPolicyUrl(config->useMobileLayoutForWebPages),
               text(config->cancelMessageKey, config->cancelMessageText));
}

void PrivacyPolicyView::OnPopupClosed()
{
    NativeProxyUtility::RemoveNativeProxy<PrivacyPolicyViewController>(receiverName);
    ConsentViewResult result;
    // Closing means acceptance, so each type asked becomes Granted whatever it was before:
    // Analytics passed in as Denied comes back as Granted.
    for (const ConsentState& state : asked)
    {
        result.consentsStates.push_back({state.consentType, ConsentStatus::Granted});
    }
    // Empties waiting before the callback runs, so the callback may call Show on this view again
    // without being refused as busy.
    std::exchange(waiting, nullptr)(result);
}

void AdvertisingIdentifierConsentView::Describe(
    engine::TypeBuilder<AdvertisingIdentifierConsentView>& type)
{
    type.Base<IConsentView>();
}

} // namespace Stavix::Privacy
