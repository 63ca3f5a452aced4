/*
 * Builds the default HTML of the two consent screens and names the fields of their configuration.
 * The bodies are put together for each new node from parts that both share, so one change of the
 * explanation reaches both screens. The shorter defaults stand in the header beside their members.
 */
#include "framework/privacy/ConsentScreenConfig.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix::Privacy
{
namespace
{

// The tag opened here is closed at the end of the explanation, so these two must stay the first
// and the last part.
constexpr std::string_view bodyTag =
    "<body style='font-family:sans-serif;font-size:1.75em;padding:1em;'>";
// Only for the first request; the management screen goes from the body tag straight to the
// explanation.
constexpr std::string_view requestHeading = "\n\t<h2>Thank you for downloading the game!</h2>";
constexpr std::string_view explanation =
    "\n\t<p style='text-align:justify;'>To continue offering free games and personalized ads, we "
    "ask you to consent to your data being processed. Zentiq and its partners listed in the "
    "privacy policy will collect technical data from your device, including advertising ID and IP "
    "address, to ensure you receive high-quality content and ever improved gameplay "
    "experience.</p>\n\t<p>You can withdraw your consent in Settings at any time. Zentiq and its "
    "partners collect such data to:</p>\n\t<ul>\n\t\t<li>generate gameplay statistics and improve "
    "our apps</li>\n\t\t<li>understand player interests and offer more personalized "
    "ads</li>\n\t\t<li>troubleshoot technical issues</li>\n\t</ul>\n\t<p "
    "style='text-align:justify;'>If you do not consent to your personal data being processed in "
    "the way described in our privacy policy, you will still be able to use our games. You will "
    "then receive random, non-personalized ads.</p>\n</body>";

} // namespace

// Two string views cannot be joined with +, so each part becomes a string first. The header gives
// these two members no text of their own.
ConsentScreenConfigNode::ConsentScreenConfigNode()
    : requestHtmlBody(std::string(bodyTag) + std::string(requestHeading) +
                      std::string(explanation)),
      managementHtmlBody(std::string(bodyTag) + std::string(explanation))
{
}

void ConsentScreenConfigNode::Describe(engine::TypeBuilder<ConsentScreenConfigNode>& type)
{
    using Node = ConsentScreenConfigNode;
    // Each text comes twice: as a key for the translation and as plain text for use without it.
    // ConsentScreen.cpp picks one of the two, so a new text needs both members and a line for each
    // here. The names of a pair can differ, as with tosButtonLabelKey and
    // termsOfServiceButtonLabel.
    type.Base<ConfigNode>()
        .Field("useLocalizationModule", &Node::useLocalizationModule)
        .Field("requestHtmlBodyKey", &Node::requestHtmlBodyKey)
        .Field("managementHtmlBodyKey", &Node::managementHtmlBodyKey)
        .Field("profilingPromptKey", &Node::profilingPromptKey)
        .Field("analyticsPromptKey", &Node::analyticsPromptKey)
        .Field("over16YoTosPpPromptKey", &Node::over16YoTosPpPromptKey)
        .Field("modifyMyDataPromptKey", &Node::modifyMyDataPromptKey)
        .Field("removeMyDataPromptKey", &Node::removeMyDataPromptKey)
        .Field("tosButtonLabelKey", &Node::tosButtonLabelKey)
        .Field("ppButtonLabelKey", &Node::ppButtonLabelKey)
        .Field("playButtonLabelKey", &Node::playButtonLabelKey)
        .Field("saveButtonLabelKey", &Node::saveButtonLabelKey)
        .Field("requestHtmlBody", &Node::requestHtmlBody)
        .Field("managementHtmlBody", &Node::managementHtmlBody)
        .Field("profilingPrompt", &Node::profilingPrompt)
        .Field("analyticsPrompt", &Node::analyticsPrompt)
        .Field("over16YoTosPpPrompt", &Node::over16YoTosPpPrompt)
        .Field("modifyMyDataPrompt", &Node::modifyMyDataPrompt)
        .Field("removeMyDataPrompt", &Node::removeMyDataPrompt)
        .Field("termsOfServiceButtonLabel", &Node::termsOfServiceButtonLabel)
        .Field("privacyPolicyButtonLabel", &Node::privacyPolicyButtonLabel)
        .Field("playButtonLabel", &Node::playButtonLabel)
        .Field("saveButtonLabel", &Node::saveButtonLabel)
        .Field("useMobileLayoutForWebPages", &Node::useMobileLayoutForWebPages)
        .Field("pauseVantorWhenDisplayingConsentScreen",
               &Node::pauseVantorWhenDisplayingConsentScreen);
}

} // namespace Stavix::Privacy
