#pragma once

#include "engine/core/Bytes.h"
#include "engine/serialise/Document.h"

#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine
{

class BinaryWriter final : public DocumentWriter
{
public:
    BinaryWriter();

    std::size_t Begin(ElementKind kind, std::string_view name, const Type* type) override;
    void SetId(std::size_t element, int id) override;
    void WriteReference(int id) override;
    void WriteSimple(const Type& type, const void* value) override;
    void WriteItemTypes(ElementKind kind, const Type* keyType, const Type& itemType) override;
    void WriteLengths(std::span<const int> lengths) override;
    void BeginProperties(std::size_t count) override;
    void EndProperties() override {}
    void BeginItems(std::size_t count) override;
    void BeginItem(std::span<const int> indexes) override;
    void EndItem() override {}
    void EndItems() override {}
    void End() override {}

    /// The whole document.
    Bytes Finish();

private:
    /// An id that was given to an element after it was written.
    struct LateId
    {
        std::size_t place = 0;
        int id = 0;
    };

    int NameIndex(std::string_view name);
    int TypeIndex(const Type* type);

    /// Names must outlive the writer: they are those of described members.
    std::unordered_map<std::string_view, int> nameIndexes;
    std::vector<std::string_view> names;
    std::unordered_map<const Type*, int> typeIndexes;
    std::vector<std::string> types;
    std::vector<LateId> lateIds;
    Bytes body;
};

} // namespace engine
