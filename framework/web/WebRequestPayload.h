#pragma once

#include "engine/core/Dictionary.h"
#include "framework/json/Json.h"

#include <optional>
#include <string>

namespace Stavix::Web
{

/// What a request sends along.
class IWebRequestPayload
{
public:
    virtual ~IWebRequestPayload() = default;

    virtual std::string Payload() const = 0;
    virtual std::string ContentType() const = 0;
    virtual std::string DefaultMethod() const = 0;

    /// Whether the payload is the end of the address.
    virtual bool AttachToUri() const = 0;

    /// The body of the request; none when it has none.
    virtual std::optional<std::string> BinaryData() const = 0;
};

/// Parameters in the address: "?name=value&other=value".
class UrlEncodedPayload final : public IWebRequestPayload
{
public:
    /// Values are escaped, names are taken as they are.
    static UrlEncodedPayload CreateFromDictionary(
        const engine::Dictionary<std::string, std::string>& parameters);

    std::string Payload() const override { return query; }
    std::string ContentType() const override { return "application/x-www-form-urlencoded"; }
    std::string DefaultMethod() const override { return "GET"; }
    bool AttachToUri() const override { return true; }
    std::optional<std::string> BinaryData() const override { return std::nullopt; }

private:
    std::string query;
};

/// A JSON document.
class JsonPayload final : public IWebRequestPayload
{
public:
    explicit JsonPayload(std::string newJson) : json(std::move(newJson)) {}

    template <class T>
    static JsonPayload CreatePostFromObject(const T& object)
    {
        return JsonPayload(Json::SerializeToString(object));
    }

    std::string Payload() const override { return json; }
    std::string ContentType() const override { return "application/json"; }
    std::string DefaultMethod() const override { return "POST"; }
    bool AttachToUri() const override { return false; }
    std::optional<std::string> BinaryData() const override { return json; }

private:
    std::string json;
};

} // namespace Stavix::Web
