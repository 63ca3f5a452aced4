#pragma once

#include "engine/core/Type.h"
#include "engine/serialise/Document.h"

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine
{

/// Walks an object graph and hands its elements to a writer.
class GraphWriter
{
public:
    explicit GraphWriter(DocumentWriter& newWriter) : writer(newWriter) {}

    void WriteRoot(const Type& type, const void* value);

private:
    /// What a place holds behind pointers, optionals and boxes; no address for null.
    struct Content
    {
        const Type* type = nullptr;
        const void* address = nullptr;
        std::shared_ptr<void> owner; ///< set when others may hold the same object
    };

    struct Stored
    {
        std::size_t element = 0;
        int id = 0;
        bool isMarked = false;         ///< the document says its id
        std::shared_ptr<void> keepsIt; ///< its address must not be used again meanwhile
    };

    struct Identity
    {
        const void* address = nullptr;
        const Type* type = nullptr;

        bool operator==(const Identity&) const = default;
    };

    struct IdentityHash
    {
        std::size_t operator()(const Identity& identity) const
        {
            return std::hash<const void*>()(identity.address) ^
                   std::hash<const void*>()(identity.type) << 1;
        }
    };

    static Content ContentOf(const Type& placeType, const void* place);

    void WritePlace(std::string_view name, const Type& placeType, const void* place);
    void WriteContent(std::string_view name, const Type* expected, const Content& content);
    bool WriteKnown(std::string_view name, const Content& content);
    void WriteParts(ElementKind kind, const Type& type, const void* value);
    void WriteProperties(const Type& type, const void* owner);
    void WriteList(const Type& type, const void* list);
    void WriteDictionary(const Type& type, const void* dictionary);
    void WriteArray(ElementKind kind, const Type& type, const void* array);
    void WriteItem(const Type& type, const void* item, std::span<const int> indexes = {});

    const std::vector<const Member*>& StoredMembers(const Type& type);

    DocumentWriter& writer;
    std::unordered_map<Identity, Stored, IdentityHash> shared;
    std::unordered_map<const Type*, std::vector<const Member*>> storedMembers;
    int lastId = 0;
    int depth = 0;
};

} // namespace engine
