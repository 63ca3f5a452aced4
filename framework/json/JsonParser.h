#pragma once

#include "framework/data/PropertyTree.h"

#include <cstdint>
#include <stdexcept>

namespace Stavix
{

enum class JsonObjectType : std::int32_t
{
    String,
    Object,
    Number,
    Boolean,
    Array,
    Null
};

/// A value that was read from JSON, as text, with its kind.
class JsonProperty final : public TextProperty
{
public:
    explicit JsonProperty(std::string value, JsonObjectType newType = JsonObjectType::String)
        : TextProperty(std::move(value)),
          type(newType)
    {
    }

    JsonObjectType ObjectType() const { return type; }

private:
    JsonObjectType type;
};

/// Text that cannot be read as JSON.
struct InvalidJsonFormatException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// JSON text to trees and back.
///
/// The parser forgives: a text that ends too early gives what was complete by then, a comma may
/// follow the last item, words need no quotes. It refuses what is nested too deeply to be meant.
class JsonParser
{
public:
    static constexpr int deepestLevel = 256;

    /// Throws an InvalidJsonFormatException.
    static PropertyTreePtr ParseJsonToPropertyTree(std::string_view json);

    /// Without white space; the values of each level first, then its lists and objects.
    static std::string GetJsonFromPropertyTree(const PropertyTree& tree);
    static void AppendPropertyTree(std::string& json, const PropertyTree& tree);
};

} // namespace Stavix
