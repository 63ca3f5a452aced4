/*
 * Parses the whole text into a tree at construction, then walks it with two pieces of state: the
 * element that the coming Begin takes, and a stack of those begun but not ended. Begin only
 * pushes; BeginProperties and BeginItems step down into a part of the innermost element, and End
 * steps on to the sibling behind it. So each Begin needs its End.
 */
#include "engine/serialise/XmlReader.h"

#include "engine/core/Text.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/SimpleText.h"
#include "engine/serialise/StoredTypes.h"
#include "engine/serialise/XmlForm.h"

namespace engine
{

namespace
{

/// The node itself when it is an element, else the first element after it.
pugi::xml_node ElementFrom(pugi::xml_node node)
{
    // Text between elements is a node of its own, so it is stepped over; a null node comes back as
    // null and marks the end of a list.
    while (node && node.type() != pugi::node_element)
    {
        node = node.next_sibling();
    }
    return node;
}

std::vector<int> NumbersOf(pugi::xml_node node, const char* attribute)
{
    std::vector<int> numbers;
    for (const std::string& piece : Split(node.attribute(attribute).value(), ","))
    {
        const std::optional<int> number = ParseInt(piece);
        if (!number)
        {
            throw SerialiseError("\"" + piece + "\" is no length or index of an array");
        }
        numbers.push_back(*number);
    }
    return numbers;
}

} // namespace

XmlReader::XmlReader(ByteView text)
{
    // load_buffer parses a copy, so the caller's bytes need not outlive this call.
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result)
    {
        throw SerialiseError("the document is no XML: " + std::string(result.description()) +
                             " at byte " + ToText(result.offset));
    }
    next = ElementFrom(document.first_child());
}

ElementHeader XmlReader::Begin()
{
    // The position in kindTags is the kind's number, so that table must keep the order of
    // ElementKind. Past the last element the name is empty, which also ends in the throw below.
    const auto* const tag = std::find(std::begin(xml::kindTags), std::end(xml::kindTags),
                                      std::string_view(next.name()));
    if (tag == std::end(xml::kindTags))
    {
        throw SerialiseError("the document holds an unknown element: " + std::string(next.name()));
    }
    ElementHeader header;
    header.kind = static_cast<ElementKind>(tag - std::begin(xml::kindTags));
    header.name = next.attribute(xml::nameAttribute).value();
    if (const pugi::xml_attribute type = next.attribute(xml::typeAttribute))
    {
        header.type = FindStoredType(type.value());
        if (header.type == nullptr)
        {
            throw SerialiseError("the document names an unknown type: " +
                                 std::string(type.value()));
        }
    }
    if (const pugi::xml_attribute id = next.attribute(xml::idAttribute))
    {
        header.id = id.as_int();
    }
    open.push_back(next);
    return header;
}

bool XmlReader::ReadSimple(const Type& type, void* value)
{
    const pugi::xml_attribute text = open.back().attribute(xml::valueAttribute);
    if (text)
    {
        SimpleFromText(type, text.value(), value);
    }
    // Asks whether the attribute is absent, not whether its text is empty: without one the value
    // stays untouched and the result is false.
    return !text.empty();
}

std::vector<int> XmlReader::ReadLengths()
{
    return NumbersOf(open.back(), xml::lengthsAttribute);
}

std::size_t XmlReader::BeginProperties()
{
    return Enter(xml::propertiesTag);
}

std::size_t XmlReader::BeginItems()
{
    return Enter(xml::itemsTag);
}

void XmlReader::BeginItem(std::span<int> indexes)
{
    // An item may stand there without a wrapper; then nothing is opened and the caller's indexes
    // keep their values.
    if (next.name() != std::string_view(xml::itemTag))
    {
        return;
    }
    open.push_back(next);
    if (!indexes.empty())
    {
        const std::vector<int> numbers = NumbersOf(next, xml::indexesAttribute);
        if (numbers.size() != indexes.size())
        {
            throw SerialiseError("an item has too many or too few indexes");
        }
        std::copy(numbers.begin(), numbers.end(), indexes.begin());
    }
    next = ElementFrom(next.first_child());
}

void XmlReader::EndItem()
{
    // The item's value has ended by now, so the innermost element is either the wrapper or the
    // container, which must stay open.
    if (open.back().name() == std::string_view(xml::itemTag))
    {
        End();
    }
}

void XmlReader::End()
{
    // Goes on from the element that ends, not from the last place read, so parts that nobody
    // entered are passed by.
    next = ElementFrom(open.back().next_sibling());
    open.pop_back();
}

std::size_t XmlReader::Enter(const char* tag)
{
    // A missing part gives null nodes all the way down, and so a count of 0.
    next = ElementFrom(open.back().child(tag).first_child());
    std::size_t count = 0;
    for (pugi::xml_node node = next; node; node = ElementFrom(node.next_sibling()))
    {
        ++count;
    }
    return count;
}

} // namespace engine
