/*
 * Sends one HTTP request and tells of its end through events and a callback. Send turns the
 * payload, headers and timeout into an engine request and hands it to the http client; OnDone
 * later makes the response out of the transfer's answer. Address and headers are checked before
 * the old response and transfer are replaced, so a throw for either leaves those as they were.
 */
#include "framework/web/WebRequest.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/World.h"

#include <array>
#include <stdexcept>

namespace Stavix::Web
{
namespace
{

/// "Fri, 25 Dec 2026 02:15:00 GMT", whatever form the date was given in.
std::string HttpDate(engine::DateTime date)
{
    constexpr std::array weekdays{"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};
    constexpr std::array months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    // Day 0 picks "Mon" and day 8, with a remainder of 1, "Tue". HTTP wants these English names
    // whatever the player's language, hence the tables.
    const std::int64_t day = date.ticks / engine::TimeSpan::ticksPerDay; // the first was a Monday
    return std::string(weekdays[static_cast<std::size_t>(day % 7)]) + ", " +
           engine::ToText(date, "dd") + " " + months[static_cast<std::size_t>(date.Month() - 1)] +
           " " + engine::ToText(date, "yyyy HH:mm:ss") + " GMT";
}

template <class T>
T ValueOf(const std::optional<T>& parsed, const std::string& name, const std::string& value)
{
    if (!parsed)
    {
        throw std::invalid_argument("The header " + name + " cannot be \"" + value + "\"");
    }
    return *parsed;
}

/// A header as it is sent: some have values of their own kind.
std::pair<std::string, std::string> HeaderOf(const std::string& name, const std::string& value)
{
    using engine::EqualIgnoringCase;
    if (EqualIgnoringCase(name, "Date") || EqualIgnoringCase(name, "If-Modified-Since"))
    {
        return {name, HttpDate(ValueOf(engine::ParseDate(value), name, value).ToUtc())};
    }
    if (EqualIgnoringCase(name, "Keep-Alive"))
    {
        // The value is a boolean here and leaves under another name: true becomes "Connection:
        // keep-alive", false "Connection: close".
        const bool staysOpen = ValueOf(engine::ParseBool(value), name, value);
        return {"Connection", staysOpen ? "keep-alive" : "close"};
    }
    if (EqualIgnoringCase(name, "Content-Length"))
    {
        return {name, std::to_string(ValueOf(engine::ParseInt<std::int64_t>(value), name, value))};
    }
    return {name, value};
}

} // namespace

WebRequest::WebRequest(std::string newUrl)
    : WebRequest(std::move(newUrl), std::make_shared<UrlEncodedPayload>())
{
}

// Members are initialised in the order the class declares them, so contentType and method still
// read newPayload before it is moved into payload. Declaring payload above them would leave them a
// null pointer. The payload itself must not be null.
WebRequest::WebRequest(std::string newUrl, std::shared_ptr<const IWebRequestPayload> newPayload)
    : contentType(newPayload->ContentType()),
      method(newPayload->DefaultMethod()),
      url(std::move(newUrl)),
      payload(std::move(newPayload))
{
}

std::string WebRequest::FullUrl() const
{
    return payload->AttachToUri() ? url + payload->Payload() : url;
}

void WebRequest::SetRequestHeader(std::string name, std::string value)
{
    customHeaders.Set(std::move(name), std::move(value));
}

void WebRequest::Send(Callback callback)
{
    const std::string address = FullUrl();
    // Lower case lets "HTTPS" pass as well. Without "://" the whole address is taken for the
    // scheme.
    const std::string scheme = engine::ToLower(address.substr(0, address.find("://")));
    if (scheme != "http" && scheme != "https")
    {
        throw std::invalid_argument("No web address: " + url);
    }

    engine::HttpRequest request = engine::HttpRequest::Get(address);
    request.method = method;
    // The cast comes before the division, so 2500 ms become 2.5 s and not 2. Connecting and idling
    // each get the full time.
    request.connectTimeout = request.idleTimeout = static_cast<float>(timeout) / 1000; // s
    request.acceptsCompressed = automaticDecompression;
    const std::optional<std::string> body = payload->BinaryData();
    request.body = body.value_or("");

    bool hasContentType = false;
    for (const auto& [name, value] : customHeaders)
    {
        const bool isLength = engine::EqualIgnoringCase(name, "Content-Length");
        if (!(isLength && body)) // the body knows its length best
        {
            request.headers.push_back(HeaderOf(name, value));
        }
        // A Content-Type set by hand, in any case of letters, wins over the contentType field;
        // otherwise there would be two.
        hasContentType |= engine::EqualIgnoringCase(name, "Content-Type");
    }
    if (!hasContentType)
    {
        request.headers.emplace_back("Content-Type", contentType);
    }
    if (!authorization.empty())
    {
        request.headers.emplace_back("Authorization", authorization);
    }

    response.reset();
    transfer = engine::World::Current().Outside().http->Send(std::move(request));
    // The captured self keeps the request alive until the transfer has ended; shared_from_this
    // throws for a request that no shared_ptr owns. transfer is assigned first because OnDone
    // reads the answer from it.
    transfer->WhenDone(
        [self = shared_from_this(), callback = std::move(callback)] { self->OnDone(callback); });
}

void WebRequest::OnDone(const Callback& callback)
{
    const engine::HttpAnswer& answer = transfer->Answer();
    response = WebResponse{answer.body, answer.error, answer.status,
                           answer.failure == engine::HttpFailure::None};
    if (response->success)
    {
        Succeeded();
    }
    else
    {
        Failed();
    }
    Executed();
    // Calling an empty std::function would throw, and Send's default callback is empty.
    if (callback)
    {
        callback(*response);
    }
}

void WebRequest::Abort()
{
    if (transfer != nullptr)
    {
        transfer->Abort();
    }
}

std::optional<std::string> WebRequest::GetResponseHeader(std::string_view name) const
{
    return transfer != nullptr ? transfer->Header(name) : std::nullopt;
}

} // namespace Stavix::Web
