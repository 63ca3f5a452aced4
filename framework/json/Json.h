#pragma once

#include "engine/core/TypeBuilder.h"
#include "framework/json/JsonDeserializer.h"
#include "framework/json/JsonMarkers.h"
#include "framework/json/JsonParser.h"
#include "framework/json/JsonSerializer.h"

#include <memory>
#include <string>
#include <string_view>

namespace Stavix
{

/// Objects, trees and JSON text, each made into the others. Classes take part by their description;
/// JsonMarkers.h has what that can say about their JSON form.
class Json
{
public:
    template <class T>
    static std::string SerializeToString(const T& value, bool prettyPrint = false)
    {
        const engine::ObjectView view = engine::describing::ViewOf(const_cast<T*>(&value));
        return Layout(JsonSerializer::Serialize(*view.type, view.address), prettyPrint);
    }

    template <class T>
    static PropertyTreePtr SerializeToPropertyTree(const T& value)
    {
        return GetPropertyTreeFromJson(SerializeToString(value));
    }

    /// Throws an InvalidJsonFormatException.
    static PropertyTreePtr GetPropertyTreeFromJson(std::string_view input)
    {
        return JsonParser::ParseJsonToPropertyTree(input);
    }

    static std::string GetJsonFromPropertyTree(const PropertyTree& tree, bool prettyPrint = false)
    {
        return Layout(JsonParser::GetJsonFromPropertyTree(tree), prettyPrint);
    }

    /// A new object of class T or of the class that the text names; null when there is no such
    /// class. Throws an InvalidJsonFormatException.
    template <class T>
    static std::shared_ptr<T> DeserializeFromString(std::string_view input)
    {
        return DeserializeFromPropertyTree<T>(GetPropertyTreeFromJson(input));
    }

    template <class T>
    static std::shared_ptr<T> DeserializeFromPropertyTree(const PropertyTreePtr& tree)
    {
        return JsonDeserializer::DeserializeFromPropertyTree(engine::TypeOf<T>(), tree)
            .template Object<T>();
    }

    /// A text as it stands in JSON, without its quotes.
    static std::string Escape(std::string_view value);

    /// A text between quotes, as it is: escape it before.
    static std::string Enquote(std::string_view value);

private:
    static std::string Layout(std::string json, bool prettyPrint);
};

} // namespace Stavix
