#pragma once

#include "engine/core/Event.h"
#include "framework/web/WebRequestPayload.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
class HttpTransfer;
}

namespace Stavix::Web
{

struct WebResponse
{
    std::string text;    ///< the body, also of an answer that tells of an error
    std::string message; ///< what went wrong
    int code = 0;        ///< the HTTP status; 0 when no server answered
    bool success = false;
};

/// One question to a server, and its answer as text. It lives until it has ended, whoever lets go
/// of it before:
///
///     const auto request = std::make_shared<WebRequest>(url);
///     request->Send([](const WebResponse& response) { … });
class WebRequest : public engine::Referable, public std::enable_shared_from_this<WebRequest>
{
public:
    using Callback = std::function<void(const WebResponse& response)>;

    explicit WebRequest(std::string newUrl);
    WebRequest(std::string newUrl, std::shared_ptr<const IWebRequestPayload> newPayload);

    /// The address with the payload, where that belongs there.
    std::string FullUrl() const;

    /// A header given twice has the later value.
    void SetRequestHeader(std::string name, std::string value);

    /// Addresses other than http and https, and headers whose value makes no sense, are errors.
    /// @param callback called last, after the events; may be empty
    void Send(Callback callback = {});

    /// Ends it at once, as a failure.
    void Abort();

    /// None until it has ended.
    const std::optional<WebResponse>& Response() const { return response; }
    std::optional<std::string> GetResponseHeader(std::string_view name) const;

    std::string contentType;
    std::string method;
    std::string authorization; ///< the header of that name; left out when empty
    int timeout = 10000;       ///< without any data, ms
    bool automaticDecompression = false;

    engine::Event<> Succeeded;
    engine::Event<> Failed;
    engine::Event<> Executed; ///< after either of them

private:
    void OnDone(const Callback& callback);

    std::string url;
    std::shared_ptr<const IWebRequestPayload> payload;
    engine::Dictionary<std::string, std::string> customHeaders;
    std::shared_ptr<engine::HttpTransfer> transfer; ///< null until it is sent
    std::optional<WebResponse> response;
};

} // namespace Stavix::Web
