/*
 * Builds the query string of a UrlEncodedPayload.
 */
#include "framework/web/WebRequestPayload.h"

#include "engine/core/Encoding.h"

namespace Stavix::Web
{

UrlEncodedPayload UrlEncodedPayload::CreateFromDictionary(
    const engine::Dictionary<std::string, std::string>& parameters)
{
    UrlEncodedPayload payload;
    for (const auto& [name, value] : parameters)
    {
        // An empty query marks the first pair, which gets "?"; later ones get "&". Without
        // parameters the query stays empty.
        payload.query += payload.query.empty() ? "?" : "&";
        payload.query += name + "=" + engine::EscapeUrl(value);
    }
    return payload;
}

} // namespace Stavix::Web
