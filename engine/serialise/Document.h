#pragma once

#include "engine/core/Type.h"

#include <cstddef>
#include <optional>
#include <span>
#include <string_view>

/// What lies between an object graph and the bytes of a document: elements, one for each value. The
/// binary and the XML form each have a writer and a reader of them.
namespace engine
{

enum class ElementKind : std::uint8_t
{
    Collection,
    Complex, ///< an object with properties
    Dictionary,
    MultiArray, ///< an array of several dimensions
    Null,
    Simple,
    SingleArray,
    Reference ///< to an object that stands further up
};

/// Containers deeper in each other than this are neither written nor read.
inline constexpr int maximumDepth = 200;

/// The kind of element that values of a type become.
ElementKind ElementKindOf(const Type& type);

/// Takes elements in their order. After Begin come the parts that the element's kind has, in the
/// order in which they are declared here, then End.
class DocumentWriter
{
public:
    virtual ~DocumentWriter() = default;

    /// The type is null where the reader expects that very type. The result names the element in
    /// SetId.
    virtual std::size_t Begin(ElementKind kind, std::string_view name, const Type* type) = 0;

    /// Later elements refer to this one.
    virtual void SetId(std::size_t element, int id) = 0;

    virtual void WriteReference(int id) = 0;
    virtual void WriteSimple(const Type& type, const void* value) = 0;

    /// Of a container; the key type is null for all but dictionaries.
    virtual void WriteItemTypes(ElementKind kind, const Type* keyType, const Type& itemType) = 0;

    /// Of an array of several dimensions.
    virtual void WriteLengths(std::span<const int> lengths) = 0;

    virtual void BeginProperties(std::size_t count) = 0;
    virtual void EndProperties() = 0;

    virtual void BeginItems(std::size_t count) = 0;

    /// Before each item; the indexes are those of an array of several dimensions.
    virtual void BeginItem(std::span<const int> indexes) = 0;
    virtual void EndItem() = 0;
    virtual void EndItems() = 0;

    virtual void End() = 0;
};

struct ElementHeader
{
    ElementKind kind = ElementKind::Null;
    std::string_view name;
    const Type* type = nullptr; ///< null where it is the expected one
    std::optional<int> id;      ///< of an element that others refer to, or of the one referred to
};

/// Gives elements as a DocumentWriter took them. All counts are checked against what is left of the
/// document. Throws a SerialiseError.
class DocumentReader
{
public:
    virtual ~DocumentReader() = default;

    virtual ElementHeader Begin() = 0;

    /// Whether End may follow at once, with the element's parts unread.
    virtual bool CanPassBy() const { return false; }

    /// False for null.
    virtual bool ReadSimple(const Type& type, void* value) = 0;

    struct ItemTypes
    {
        const Type* key = nullptr;
        const Type* item = nullptr; ///< null where the form leaves it to the container's type
    };
    virtual ItemTypes ReadItemTypes(ElementKind kind) = 0;

    virtual std::vector<int> ReadLengths() = 0;

    virtual std::size_t BeginProperties() = 0;
    virtual void EndProperties() = 0;

    virtual std::size_t BeginItems() = 0;

    /// Sets as many indexes as are asked for.
    virtual void BeginItem(std::span<int> indexes) = 0;
    virtual void EndItem() = 0;
    virtual void EndItems() = 0;

    virtual void End() = 0;
};

} // namespace engine
