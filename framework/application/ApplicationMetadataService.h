#pragma once

#include "framework/config/ConfigNode.h"
#include "framework/core/CoreService.h"

#include <memory>
#include <string>
#include <vector>

namespace Stavix
{

/// What the application says about itself to stores and players.
class IApplicationMetadataService
{
public:
    static void Describe(engine::TypeBuilder<IApplicationMetadataService>& type);
    virtual ~IApplicationMetadataService() = default;

    virtual const std::string& StoreApplicationIdentifier() const = 0;

    /// Pages in the device's language, where there are any.
    virtual std::string GetPrivacyPolicyUrl(bool shouldGetMobileView = false) const = 0;
    virtual std::string GetTermsOfServiceUrl(bool shouldGetMobileView = false) const = 0;
};

} // namespace Stavix

namespace Stavix::ApplicationMetadata
{

struct LocalizedPrivacyPolicyUrls
{
    static void Describe(engine::TypeBuilder<LocalizedPrivacyPolicyUrls>& type);

    std::string isoLanguageCode; ///< two letters
    std::string privacyPolicyUrl;
    std::string termsOfServiceUrl;
};

class ApplicationMetadataConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "core_applicationMetadata";
    static void Describe(engine::TypeBuilder<ApplicationMetadataConfigNode>& type);

    std::string termsOfServiceUrl;
    std::string privacyPolicyUrl;
    std::vector<LocalizedPrivacyPolicyUrls> localizedUrls;
};

class ApplicationMetadataService final : public CoreService, public IApplicationMetadataService
{
public:
    static void Describe(engine::TypeBuilder<ApplicationMetadataService>& type);

    const std::string& StoreApplicationIdentifier() const override
    {
        return vantorApplicationIdentifier;
    }
    std::string GetPrivacyPolicyUrl(bool shouldGetMobileView) const override;
    std::string GetTermsOfServiceUrl(bool shouldGetMobileView) const override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    /// The entry for the device's language; null when there is none.
    const LocalizedPrivacyPolicyUrls* LocalizedUrls() const;

    std::shared_ptr<ApplicationMetadataConfigNode> configNode;
    std::string vantorApplicationIdentifier;
};

} // namespace Stavix::ApplicationMetadata
