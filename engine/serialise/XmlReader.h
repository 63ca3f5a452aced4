#pragma once

#include "engine/core/Bytes.h"
#include "engine/serialise/Document.h"

#include <pugixml.hpp>

#include <vector>

namespace engine
{

/// Also reads what people write: comments, and elements without what they don't need.
class XmlReader final : public DocumentReader
{
public:
    explicit XmlReader(ByteView text);

    ElementHeader Begin() override;
    bool CanPassBy() const override { return true; }
    bool ReadSimple(const Type& type, void* value) override;
    ItemTypes ReadItemTypes(ElementKind) override { return {}; }
    std::vector<int> ReadLengths() override;
    std::size_t BeginProperties() override;
    void EndProperties() override {}
    std::size_t BeginItems() override;
    void BeginItem(std::span<int> indexes) override;
    void EndItem() override;
    void EndItems() override {}
    void End() override;

private:
    /// Goes to the first element in a part of the current one, and counts them all.
    std::size_t Enter(const char* tag);

    pugi::xml_document document;
    std::vector<pugi::xml_node> open; ///< the elements that have begun, the innermost last
    pugi::xml_node next;
};

} // namespace engine
