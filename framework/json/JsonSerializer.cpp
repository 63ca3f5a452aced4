#include "framework/json/JsonSerializer.h"

#include "engine/core/DateTime.h"
#include "engine/core/Guid.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/json/JsonFields.h"
#include "framework/json/JsonMarkers.h"
#include "framework/json/JsonParser.h"
#include "framework/json/JsonText.h"
#include "framework/log/Log.h"
#include "framework/utility/ReflectionUtility.h"

namespace Stavix
{
namespace
{

using engine::Type;
using engine::TypeKind;

template <class T>
const T& As(const void* value)
{
    return *static_cast<const T*>(value);
}

/// The interface I of an object, or null.
template <class I>
const I* Find(const Type& type, const void* value)
{
    return static_cast<const I*>(type.Upcast(const_cast<void*>(value), engine::TypeOf<I>()));
}

class Writer
{
public:
    /// @param field what the description says of the field that holds the value
    void Write(const Type& type, const void* value, const engine::Attributes& field)
    {
        switch (type.kind)
        {
        case TypeKind::Text:
            return JsonText::AppendQuoted(json, As<std::string>(value));
        case TypeKind::DateTime:
        case TypeKind::TimeSpan:
        case TypeKind::Guid:
        case TypeKind::TypeName:
            return JsonText::AppendQuoted(json, TextOf(type, value));
        case TypeKind::Enumeration:
            return WriteEnumeration(type, value, field);
        case TypeKind::Optional:
            return WriteOptional(type, value, field);
        case TypeKind::Shared:
            return WriteShared(type, value, field);
        case TypeKind::Boxed:
            return WriteBoxed(As<engine::Value>(value), field);
        case TypeKind::List:
            return WriteList(type, value, field);
        case TypeKind::Array:
            return WriteArray(type, value, field);
        case TypeKind::Dictionary:
            return WriteDictionary(type, value, field);
        case TypeKind::Object:
            return WriteObject(type, value, field.Has<EncodeInstanceTypeToJson>());
        case TypeKind::Reference:
            Log::ErrorFormat("Unable to parse object of type {0}", type.FullName());
            json += "null";
            return;
        default:
            return WriteNumber(type, value, field);
        }
    }

    std::string json;

private:
    static std::string TextOf(const Type& type, const void* value)
    {
        switch (type.kind)
        {
        case TypeKind::Boolean:
            return As<bool>(value) ? "true" : "false";
        case TypeKind::Int8:
            return std::to_string(As<std::int8_t>(value));
        case TypeKind::UInt8:
            return std::to_string(As<std::uint8_t>(value));
        case TypeKind::Int16:
            return std::to_string(As<std::int16_t>(value));
        case TypeKind::UInt16:
            return std::to_string(As<std::uint16_t>(value));
        case TypeKind::Int32:
            return std::to_string(As<std::int32_t>(value));
        case TypeKind::UInt32:
            return std::to_string(As<std::uint32_t>(value));
        case TypeKind::Int64:
            return std::to_string(As<std::int64_t>(value));
        case TypeKind::UInt64:
            return std::to_string(As<std::uint64_t>(value));
        case TypeKind::Character:
            return std::to_string(static_cast<std::uint16_t>(As<char16_t>(value)));
        case TypeKind::Float:
            return engine::ToText(As<float>(value));
        case TypeKind::Double:
            return engine::ToText(As<double>(value));
        case TypeKind::Text:
            return As<std::string>(value);
        case TypeKind::DateTime:
            return engine::ToText(As<engine::DateTime>(value), engine::sortableDate);
        case TypeKind::TimeSpan:
            return engine::ToText(As<engine::TimeSpan>(value));
        case TypeKind::Guid:
            return engine::ToText(As<engine::Guid>(value));
        case TypeKind::TypeName:
            return As<const Type*>(value) != nullptr ? As<const Type*>(value)->FullName() : "";
        case TypeKind::Enumeration:
            return type.ValueName(type.ReadEnumeration(value));
        default:
            throw std::logic_error(type.FullName() + " has no text form");
        }
    }

    void WriteNumber(const Type& type, const void* value, const engine::Attributes& field)
    {
        const std::string text = TextOf(type, value);
        // Infinity and not-a-number have no form of their own in JSON.
        const bool isLiteral = type.kind == TypeKind::Boolean || JsonText::IsValidNumber(text);
        if (isLiteral && !field.Has<SerializeToJsonAsString>())
        {
            json += text;
        }
        else
        {
            JsonText::AppendQuoted(json, text);
        }
    }

    void WriteEnumeration(const Type& type, const void* value, const engine::Attributes& field)
    {
        if (field.Has<SerializeToJsonAsString>() || type.attributes.Has<SerializeToJsonAsString>())
        {
            JsonText::AppendQuoted(json, TextOf(type, value));
        }
        else
        {
            json += std::to_string(type.ReadEnumeration(value));
        }
    }

    void WriteOptional(const Type& type, const void* value, const engine::Attributes& field)
    {
        const void* content = type.optional->get(const_cast<void*>(value));
        if (content != nullptr)
        {
            Write(type.element(), content, field);
        }
        else
        {
            json += "null";
        }
    }

    void WriteShared(const Type& type, const void* value, const engine::Attributes& field)
    {
        const engine::ObjectView object = type.shared->get(value);
        if (object.address == nullptr)
        {
            json += "null";
        }
        else if (object.type->kind == TypeKind::Object)
        {
            // Whoever reads this could not know the class of what is only declared as an interface.
            WriteObject(*object.type, object.address,
                        type.element().isAbstract || field.Has<EncodeInstanceTypeToJson>());
        }
        else
        {
            Write(*object.type, object.address, field);
        }
    }

    void WriteBoxed(const engine::Value& value, const engine::Attributes& field)
    {
        if (value.IsNull())
        {
            json += "null";
        }
        else
        {
            Write(*value.ContentType(), value.Address(), field);
        }
    }

    void WriteList(const Type& type, const void* list, const engine::Attributes& field)
    {
        json += '[';
        for (std::size_t index = 0; index < type.list->size(list); ++index)
        {
            json += index > 0 ? "," : "";
            Write(type.element(), type.list->at(const_cast<void*>(list), index), field);
        }
        json += ']';
    }

    /// Row after row, a list within a list for each dimension.
    void WriteArray(const Type& type, const void* array, const engine::Attributes& field)
    {
        if (type.array->size(array) == 0)
        {
            json += "[]";
            return;
        }
        std::size_t position = 0;
        WriteDimension(type, array, field, 0, position);
    }

    void WriteDimension(const Type& type, const void* array, const engine::Attributes& field,
                        int dimension, std::size_t& position)
    {
        if (dimension == type.array->rank)
        {
            Write(type.element(), type.array->at(const_cast<void*>(array), position++), field);
            return;
        }
        json += '[';
        for (int index = 0; index < type.array->length(array, dimension); ++index)
        {
            json += index > 0 ? "," : "";
            WriteDimension(type, array, field, dimension + 1, position);
        }
        json += ']';
    }

    void WriteDictionary(const Type& type, const void* dictionary, const engine::Attributes& field)
    {
        const Type& keyType = type.key();
        if (keyType.kind > TypeKind::Enumeration)
        {
            Log::ErrorFormat("Type {0} can't be used as a key in serialized dictionary!",
                             keyType.FullName());
            json += "null";
            return;
        }
        char separator = '{';
        type.dictionary->forEach(const_cast<void*>(dictionary), [&](const void* key, void* item) {
            json += std::exchange(separator, ',');
            JsonText::AppendQuoted(json, TextOf(keyType, key));
            json += ':';
            Write(type.element(), item, field);
        });
        json += separator == '{' ? "{}" : "}";
    }

    void WriteObject(const Type& type, const void* object, bool encodesType)
    {
        if (const auto* tree = Find<PropertyTree>(type, object))
        {
            return JsonParser::AppendPropertyTree(json, *tree);
        }
        if (const auto* custom = Find<ICustomJsonSerialization>(type, object))
        {
            const PropertyTreePtr tree = custom->Serialize();
            if (tree != nullptr)
            {
                JsonParser::AppendPropertyTree(json, *tree);
            }
            else
            {
                json += "null";
            }
            return;
        }

        char separator = '{';
        const auto begin = [&](std::string_view key) {
            json += std::exchange(separator, ',');
            JsonText::AppendQuoted(json, key);
            json += ':';
        };
        if (encodesType || type.attributes.Has<EncodeInstanceTypeToJson>())
        {
            begin(JsonSerializer::EncodedTypeKey);
            JsonText::AppendQuoted(json, ReflectionUtility::GetTypeName(type));
        }
        for (const engine::Member* field : GetSerializableFields(type))
        {
            begin(KeyOfField(*field));
            field->Read(object, [&](const void* value) {
                Write(field->ValueType(), value, field->attributes);
            });
        }
        json += separator == '{' ? "{}" : "}";
    }
};

} // namespace

std::string JsonSerializer::Serialize(const Type& type, const void* value)
{
    Writer writer;
    writer.Write(type, value, {});
    return std::move(writer.json);
}

} // namespace Stavix
