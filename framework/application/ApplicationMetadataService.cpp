#include "framework/application/ApplicationMetadataService.h"

#include "engine/core/Application.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/application/SystemLocaleProvider.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"

#include <algorithm>

namespace Stavix
{

void IApplicationMetadataService::Describe(engine::TypeBuilder<IApplicationMetadataService>& type)
{
    type.With(ServiceIdentifyingType{});
}

} // namespace Stavix

namespace Stavix::ApplicationMetadata
{
namespace
{

std::string InLayout(const std::string& url, bool isMobile)
{
    return isMobile ? url + "?layout=mobile" : url;
}

} // namespace

void LocalizedPrivacyPolicyUrls::Describe(engine::TypeBuilder<LocalizedPrivacyPolicyUrls>& type)
{
    type.Field("isoLanguageCode", &LocalizedPrivacyPolicyUrls::isoLanguageCode)
        .Field("privacyPolicyUrl", &LocalizedPrivacyPolicyUrls::privacyPolicyUrl)
        .Field("termsOfServiceUrl", &LocalizedPrivacyPolicyUrls::termsOfServiceUrl);
}

void ApplicationMetadataConfigNode::Describe(
    engine::TypeBuilder<ApplicationMetadataConfigNode>& type)
{
    type.Base<ConfigNode>()
        .Field("termsOfServiceUrl", &ApplicationMetadataConfigNode::termsOfServiceUrl)
        .Field("privacyPolicyUrl", &ApplicationMetadataConfigNode::privacyPolicyUrl)
        .Field("localizedUrls", &ApplicationMetadataConfigNode::localizedUrls);
}

void ApplicationMetadataService::Describe(engine::TypeBuilder<ApplicationMetadataService>& type)
{
    type.Base<CoreService>().Implements<IApplicationMetadataService>().With(RequiredServices{});
}

void ApplicationMetadataService::OnInitialize()
{
    vantorApplicationIdentifier = engine::Application::Current().identifier;
    configNode = Core::Config().GetConfigNode<ApplicationMetadataConfigNode>();
}

const LocalizedPrivacyPolicyUrls* ApplicationMetadataService::LocalizedUrls() const
{
    const auto& all = configNode->localizedUrls;
    const auto found = std::find_if(all.begin(), all.end(), [](const auto& urls) {
        return engine::EqualIgnoringCase(urls.isoLanguageCode, SystemLocaleProvider::Language());
    });
    return found != all.end() ? &*found : nullptr;
}

std::string ApplicationMetadataService::GetPrivacyPolicyUrl(bool shouldGetMobileView) const
{
    const LocalizedPrivacyPolicyUrls* localized = LocalizedUrls();
    return InLayout(localized != nullptr ? localized->privacyPolicyUrl
                                         : configNode->privacyPolicyUrl,
                    shouldGetMobileView);
}

std::string ApplicationMetadataService::GetTermsOfServiceUrl(bool shouldGetMobileView) const
{
    const LocalizedPrivacyPolicyUrls* localized = LocalizedUrls();
    return InLayout(localized != nullptr ? localized->termsOfServiceUrl
                                         : configNode->termsOfServiceUrl,
                    shouldGetMobileView);
}

} // namespace Stavix::ApplicationMetadata
