/*
 * Names the fields of what is sent to the consent screen and of what comes back, for
 * ConsentScreen.cpp to write and read as JSON. The names are strings of their own, so renaming a
 * member does not change them.
 */
#include "framework/privacy/ConsentRequest.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix::Privacy
{

void ConsentUrl::Describe(engine::TypeBuilder<ConsentUrl>& type)
{
    type.Field("label", &ConsentUrl::label).Field("url", &ConsentUrl::url);
}

void Consent::Describe(engine::TypeBuilder<Consent>& type)
{
    // Used both ways; of an answer, ConsentScreenBase reads only type and granted.
    type.Field("type", &Consent::type)
        .Field("required", &Consent::required)
        .Field("prompt", &Consent::prompt)
        .Field("consentUrls", &Consent::consentUrls)
        .Field("hidden", &Consent::hidden)
        .Field("granted", &Consent::granted);
}

void ConsentRequest::Describe(engine::TypeBuilder<ConsentRequest>& type)
{
    type.Field("body", &ConsentRequest::body)
        .Field("confirmButtonTitle", &ConsentRequest::confirmButtonTitle)
        .Field("consents", &ConsentRequest::consents)
        .Field("pauseVantor", &ConsentRequest::pauseVantor);
}

void ConsentResponse::Describe(engine::TypeBuilder<ConsentResponse>& type)
{
    type.Field("consents", &ConsentResponse::consents);
}

} // namespace Stavix::Privacy
