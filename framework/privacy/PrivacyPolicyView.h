#pragma once

#include "engine/core/Component.h"
#include "framework/config/ConfigNode.h"
#include "framework/privacy/ConsentView.h"

#include <string>

namespace Stavix::Privacy
{

/// What the privacy popup says. Where the build can translate, keys stand for the texts.
class PrivacyPolicyViewConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "core.default_pp_screen";
    static void Describe(engine::TypeBuilder<PrivacyPolicyViewConfigNode>& type);

    bool useMobileLayoutForWebPages = true;
    bool pauseVantorWhenDisplayingPopup = true;
    bool useLocalizationModule = true;
    std::string popupTitleKey = "pp_popup_title";
    std::string popupContentKey = "pp_popup_contents_both";
    std::string privacyPolicyButtonLabelKey = "pp_privacy_policy_button_label";
    std::string termsOfServiceButtonLabelKey = "pp_tos_button_label";
    std::string acknowledgeButtonLabelKey = "pp_ack_button_label";
    std::string cancelMessageKey = "pp_cancel_label";
    std::string popupTitleText = "Important Notice";
    std::string popupContentText =
        "I confirm I have read and accept the Privacy Policy and Terms of Service.";
    std::string privacyPolicyButtonLabelText = "Privacy Policy";
    std::string termsOfServiceButtonLabelText = "Terms of Service";
    std::string acknowledgeButtonLabelText = "Accept & Continue";
    std::string cancelMessageText = "You need to accept the privacy policy first.";
};

/// Hears from the Java layer that the popup has been accepted.
class PrivacyPolicyViewController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PrivacyPolicyViewController>& type);

    void NativePopupClosed(std::string /*text*/) { PopupClosed(); }

    engine::Event<> PopupClosed;
};

/// A popup of the Java layer that players can only accept.
class PrivacyPolicyView final : public IConsentView
{
public:
    static constexpr std::string_view receiverName = "core_default_pp_tos_view";
    static void Describe(engine::TypeBuilder<PrivacyPolicyView>& type);

    ConsentType SupportedConsentTypes() const override;
    bool SupportsConsentManagement() const override { return false; }
    void Show(const std::vector<ConsentState>& states, Callback callback) override;

private:
    static void ShowPopup();
    void OnPopupClosed();

    std::vector<ConsentState> asked;
    Callback waiting; ///< empty while nothing is shown
};

/// Shows nothing: who wants no advertising identifier says so in the device's own settings.
class AdvertisingIdentifierConsentView final : public IConsentView
{
public:
    static void Describe(engine::TypeBuilder<AdvertisingIdentifierConsentView>& type);

    ConsentType SupportedConsentTypes() const override
    {
        return ConsentType::AdvertisingIdentifier;
    }
    bool SupportsConsentManagement() const override { return false; }
    void Show(const std::vector<ConsentState>& states, Callback callback) override
    {
        callback({"", states});
    }
};

} // namespace Stavix::Privacy
