#pragma once

#include "framework/privacy/ConsentTypes.h"

#include <optional>
#include <string>
#include <vector>

/// What the Java layer's consent screen is told, and answers, as JSON.
namespace Stavix::Privacy
{

struct ConsentUrl
{
    static void Describe(engine::TypeBuilder<ConsentUrl>& type);

    std::optional<std::string> label;
    std::string url;
};

/// A switch, or only a text with links.
struct Consent
{
    static void Describe(engine::TypeBuilder<Consent>& type);

    ConsentType type = ConsentType::None;
    bool required = false; ///< the player cannot go on without it
    std::optional<std::string> prompt;
    std::vector<ConsentUrl> consentUrls;
    bool hidden = false; ///< not shown, and answered as it was asked
    bool granted = false;
};

struct ConsentRequest
{
    static void Describe(engine::TypeBuilder<ConsentRequest>& type);

    std::string body; ///< HTML
    std::string confirmButtonTitle;
    std::vector<Consent> consents;
    bool pauseVantor = false;
};

struct ConsentResponse
{
    static void Describe(engine::TypeBuilder<ConsentResponse>& type);

    std::vector<Consent> consents;
};

} // namespace Stavix::Privacy
