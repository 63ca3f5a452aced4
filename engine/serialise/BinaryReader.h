#pragma once

#include "engine/core/Bytes.h"
#include "engine/serialise/Document.h"

#include <string_view>
#include <vector>

namespace engine
{

/// Trusts nothing: whatever the bytes are, it never reads beyond them, and no count is larger than
/// what follows can hold.
class BinaryReader final : public DocumentReader
{
public:
    explicit BinaryReader(ByteView document);

    ElementHeader Begin() override;
    bool ReadSimple(const Type& type, void* value) override;
    ItemTypes ReadItemTypes(ElementKind kind) override;
    std::vector<int> ReadLengths() override;
    std::size_t BeginProperties() override;
    void EndProperties() override {}
    std::size_t BeginItems() override;
    void BeginItem(std::span<int> indexes) override;
    void EndItem() override {}
    void EndItems() override {}
    void End() override {}

private:
    ByteView Take(std::size_t size);
    std::uint8_t TakeByte();
    template <class Raw>
    Raw TakeRaw();
    int TakeNumber();

    /// A count of things that need at least so many bytes each.
    std::size_t TakeCount(std::size_t smallest);

    std::string_view TakeText();
    std::string_view TakeTableEntry();

    template <class Entry>
    const Entry& TakeIndexed(const std::vector<Entry>& table);

    void TakeCharacter(char16_t& value);

    ByteView rest;
    std::vector<std::string_view> names;
    std::vector<const Type*> types; ///< null for "no type"
};

} // namespace engine
