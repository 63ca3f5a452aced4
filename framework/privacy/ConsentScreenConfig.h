/*
 * Holds the texts and switches of both consent screens, each with a default.
 * ConsentScreenBase::Show fetches the node for each screen it opens, and takes either the
 * translation of a key or the plain text.
 */
#pragma once

#include "framework/config/ConfigNode.h"

#include <string>
#include <string_view>

namespace Stavix::Privacy
{

/// What the consent screens say. Where the build can translate, keys stand for the texts.
class ConsentScreenConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "consentScreen";
    static void Describe(engine::TypeBuilder<ConsentScreenConfigNode>& type);

    ConsentScreenConfigNode();

    // Without a Localization service, Show logs an error and uses the plain texts even if this is
    // true.
    bool useLocalizationModule = true;
    // Keys handed to the Localization service; a changed key needs its translation there.
    std::string requestHtmlBodyKey = "consent_screen_request_html_body";
    std::string managementHtmlBodyKey = "consent_screen_management_html_body";
    std::string profilingPromptKey = "consent_screen_profiling_prompt";
    std::string analyticsPromptKey = "consent_screen_analytics_prompt";
    std::string over16YoTosPpPromptKey = "consent_screen_16yo_tos_pp_prompt";
    std::string modifyMyDataPromptKey = "consent_screen_modify_data_prompt";
    std::string removeMyDataPromptKey = "consent_screen_remove_data_prompt";
    std::string tosButtonLabelKey = "consent_screen_tos_button_label";
    std::string ppButtonLabelKey = "consent_screen_pp_button_label";
    std::string playButtonLabelKey = "consent_screen_play_button_label";
    std::string saveButtonLabelKey = "consent_screen_save_button_label";

    std::string requestHtmlBody; ///< of the first question; the other one's with a heading
    std::string managementHtmlBody;
    std::string profilingPrompt = "Personalized ads and content";
    std::string analyticsPrompt = "Content performance and game/app improvement analytics";
    // One sentence for two consent types, since the first screen asks for both with a single
    // entry.
    std::string over16YoTosPpPrompt =
        "I hereby confirm that I am over 16 years old and have read and agreed to Zentiq’s terms "
        "of service and privacy policy";
    // This and the next one appear only on the management screen, as texts with a link to the
    // privacy policy.
    std::string modifyMyDataPrompt = "Access or modify my data";
    std::string removeMyDataPrompt = "Remove all my data";
    std::string termsOfServiceButtonLabel = "Terms of Service";
    std::string privacyPolicyButtonLabel = "Privacy Policy";
    std::string playButtonLabel = "Play";
    std::string saveButtonLabel = "Save";

    bool useMobileLayoutForWebPages = true;
    // Passed on to Java with each request, as pauseVantor.
    bool pauseVantorWhenDisplayingConsentScreen = true;
};

} // namespace Stavix::Privacy
