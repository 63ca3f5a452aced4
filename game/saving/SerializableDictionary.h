/*
 * Extends the engine's dictionary with two ways to store it and read it back. GetObjectData and
 * the constructor from named values pass the entries on as objects, numbered behind a count;
 * WriteXml and ReadXml turn each key and value into nested XML through the engine's serialiser.
 * Both readers throw the same SerialiseError when the outer form is wrong.
 */
#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Text.h"
#include "engine/core/Value.h"
#include "engine/serialise/Serialiser.h"

#include <pugixml.hpp>

#include <sstream>
#include <string>

/// A dictionary that can write itself as XML, entry by entry, and as a list of named values.
template <class TKey, class TVal>
class SerializableDictionary : public engine::Dictionary<TKey, TVal>
{
public:
    using Base = engine::Dictionary<TKey, TVal>;
    using NamedValues = engine::Dictionary<std::string, engine::Value>;
    using Base::Base;

    /// From what GetObjectData gave.
    explicit SerializableDictionary(const NamedValues& information)
    {
        // Falls back to 0, which gives an empty dictionary and no error; a count of 2 requires
        // Item0 and Item1.
        const int count = information.At(countName).template Or<int>(0);
        for (int index = 0; index < count; ++index)
        {
            // Null when the value is no Pair of this very dictionary type; the whole construction
            // then fails rather than skip an entry.
            const auto* entry = information.At(EntryName(index)).template As<Pair>();
            if (entry == nullptr)
            {
                throw engine::SerialiseError(readingError);
            }
            this->Set(entry->key, entry->value);
        }
    }

    /// The number of entries, then each of them.
    NamedValues GetObjectData() const
    {
        NamedValues information;
        information.Set(countName, static_cast<int>(this->Size()));
        int index = 0;
        for (const auto& [key, value] : *this)
        {
            // Numbered from 0 in the order of iteration, as the constructor expects.
            information.Set(EntryName(index++), Pair{key, value});
        }
        return information;
    }

    std::string WriteXml() const
    {
        pugi::xml_document document;
        pugi::xml_node root = document.append_child("Dictionary");
        for (const auto& [key, value] : *this)
        {
            pugi::xml_node item = root.append_child("Item");
            Write(item.append_child("Key"), key);
            Write(item.append_child("Value"), value);
        }
        std::ostringstream text;
        document.save(text);
        return text.str();
    }

    /// Adds the entries of what WriteXml gave.
    void ReadXml(const std::string& xml)
    {
        pugi::xml_document document;
        // Checked before the first Set, so text that is no XML or has another root leaves the
        // dictionary as it was.
        if (!document.load_string(xml.c_str()) || !document.child("Dictionary"))
        {
            throw engine::SerialiseError(readingError);
        }
        for (const pugi::xml_node item : document.child("Dictionary").children("Item"))
        {
            // The value is moved out of the object that Read has just made, which nobody else
            // holds.
            this->Set(*Read<TKey>(item.child("Key")), std::move(*Read<TVal>(item.child("Value"))));
        }
    }

private:
    struct Pair
    {
        TKey key;
        TVal value;
    };

    static constexpr const char* countName = "ItemCount";
    static constexpr const char* readingError = "Error in Deserialization of Dictionary";

    static std::string EntryName(int index) { return engine::Format("Item{0}", index); }

    template <class T>
    static void Write(pugi::xml_node place, const T& part)
    {
        const engine::Bytes bytes = engine::Serialise(part, engine::DocumentForm::Xml);
        // Parses the part's XML and hangs its nodes below the place, so that it nests as elements
        // and not as escaped text.
        place.append_buffer(bytes.data(), bytes.size());
    }

    template <class T>
    static std::shared_ptr<T> Read(pugi::xml_node place)
    {
        std::ostringstream text;
        // Prints only the element that Write hung below the place, without the Key or Value around
        // it, so the serialiser gets the part as its own document.
        place.first_child().print(text);
        return engine::Deserialise<T>(engine::AsBytes(text.str()), engine::DocumentForm::Xml);
    }
};
