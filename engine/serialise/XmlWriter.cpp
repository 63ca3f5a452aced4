/*
 * Builds an XML tree in memory and turns it into UTF-8 bytes at the end. One cursor marks the
 * current element: Enter appends a child and moves there, Leave returns to the parent, so every
 * begin must be matched by its end before the next sibling is written. Attributes go to the
 * element at the cursor, except ids, which can be set later by number.
 */
#include "engine/serialise/XmlWriter.h"

#include "engine/core/Text.h"
#include "engine/serialise/SimpleText.h"
#include "engine/serialise/StoredTypes.h"
#include "engine/serialise/XmlForm.h"

#include <sstream>

namespace engine
{

namespace
{

void SetAttribute(pugi::xml_node node, const char* name, const std::string& text)
{
    node.append_attribute(name).set_value(text.c_str());
}

// Lengths of 2 and 3 become "2, 3", which the reader splits at the commas.
void SetNumbers(pugi::xml_node node, const char* name, std::span<const int> numbers)
{
    std::vector<std::string> texts;
    for (const int number : numbers)
    {
        texts.push_back(ToText(number));
    }
    SetAttribute(node, name, Join(texts, ", "));
}

} // namespace

std::size_t XmlWriter::Begin(ElementKind kind, std::string_view name, const Type* type)
{
    Enter(xml::kindTags[static_cast<std::size_t>(kind)]);
    if (!name.empty())
    {
        SetAttribute(place, xml::nameAttribute, std::string(name));
    }
    if (type != nullptr)
    {
        SetAttribute(place, xml::typeAttribute, TypeIdentifier(*type));
    }
    // Kept after End too, so that the returned number, 0 for the first element, stays good for
    // SetId.
    elements.push_back(place);
    return elements.size() - 1;
}

void XmlWriter::SetId(std::size_t element, int id)
{
    elements[element].append_attribute(xml::idAttribute).set_value(id);
}

void XmlWriter::WriteReference(int id)
{
    place.append_attribute(xml::idAttribute).set_value(id);
}

void XmlWriter::WriteSimple(const Type& type, const void* value)
{
    SetAttribute(place, xml::valueAttribute, SimpleToText(type, value));
}

void XmlWriter::WriteLengths(std::span<const int> lengths)
{
    SetNumbers(place, xml::lengthsAttribute, lengths);
}

void XmlWriter::BeginProperties(std::size_t)
{
    Enter(xml::propertiesTag);
}

void XmlWriter::EndProperties()
{
    Leave();
}

void XmlWriter::BeginItems(std::size_t)
{
    Enter(xml::itemsTag);
}

void XmlWriter::BeginItem(std::span<const int> indexes)
{
    // The cursor stands on the items part here, so its parent is the container. A dictionary's
    // entry needs a wrapper to hold key and value together, an item with indexes needs one to
    // carry them; others are written bare.
    const std::string_view container = place.parent().name();
    if (container == xml::kindTags[static_cast<std::size_t>(ElementKind::Dictionary)])
    {
        Enter(xml::itemTag);
    }
    else if (!indexes.empty())
    {
        Enter(xml::itemTag);
        SetNumbers(place, xml::indexesAttribute, indexes);
    }
}

void XmlWriter::EndItem()
{
    // Without a wrapper the cursor is still on the items part, which EndItems has to leave.
    if (place.name() == std::string_view(xml::itemTag))
    {
        Leave();
    }
}

void XmlWriter::EndItems()
{
    Leave();
}

void XmlWriter::End()
{
    Leave();
}

Bytes XmlWriter::Finish()
{
    std::ostringstream text;
    document.save(text, "  ", pugi::format_default, pugi::encoding_utf8);
    const std::string written = text.str();
    return Bytes(written.begin(), written.end());
}

void XmlWriter::Enter(const char* tag)
{
    place = place.append_child(tag);
}

void XmlWriter::Leave()
{
    place = place.parent();
}

} // namespace engine
