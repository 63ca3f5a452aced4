#pragma once

#include "engine/core/Bytes.h"
#include "engine/serialise/Document.h"

#include <pugixml.hpp>

#include <vector>

namespace engine
{

/// Each value is an element named after its kind, with its name, type and value as attributes.
class XmlWriter final : public DocumentWriter
{
public:
    std::size_t Begin(ElementKind kind, std::string_view name, const Type* type) override;
    void SetId(std::size_t element, int id) override;
    void WriteReference(int id) override;
    void WriteSimple(const Type& type, const void* value) override;
    void WriteItemTypes(ElementKind, const Type*, const Type&) override {} // the type tells them
    void WriteLengths(std::span<const int> lengths) override;
    void BeginProperties(std::size_t count) override;
    void EndProperties() override;
    void BeginItems(std::size_t count) override;
    void BeginItem(std::span<const int> indexes) override;
    void EndItem() override;
    void EndItems() override;
    void End() override;

    /// The whole document.
    Bytes Finish();

private:
    void Enter(const char* tag);
    void Leave();

    pugi::xml_document document;
    pugi::xml_node place = document;
    std::vector<pugi::xml_node> elements; ///< by the number that Begin gave
};

} // namespace engine
