#pragma once

#include "engine/core/Value.h"
#include "engine/serialise/Document.h"

#include <unordered_map>

namespace engine
{

/// Builds an object graph from the elements that a reader gives.
class GraphReader
{
public:
    explicit GraphReader(DocumentReader& newReader) : reader(newReader) {}

    /// Sets a shared pointer to the root.
    void ReadRoot(const Type& pointerType, void* pointer);

private:
    /// Reads an element's content into a place; false, and no change, for null. The expected type
    /// is the one that the element has when it names none; null where only the document knows it.
    bool ReadPlace(const ElementHeader& header, const Type* expected, const Type& placeType,
                   void* place);

    bool ReadContent(const ElementHeader& header, const Type& type, const Type& placeType,
                     void* place);
    bool ReadObject(const ElementHeader& header, const Type& type, const Type& placeType,
                    void* place);
    void PlaceKnown(const ElementHeader& header, const Type& placeType, void* place) const;

    /// Sets an empty value from the parts of its element; false for null.
    bool Fill(ElementKind kind, const Type& type, void* value);

    void ReadProperties(const Type& type, void* owner);
    void ReadMember(const ElementHeader& header, const Member& member, void* owner);

    /// For a property that nobody takes: what is in it may still be referred to.
    void PassBy(const ElementHeader& header, const Type* expected);

    void ReadList(const Type& type, void* list);
    void ReadDictionary(const Type& type, void* dictionary);
    void ReadArray(ElementKind kind, const Type& type, void* array);

    /// Objects made so far lose their content, since those that hold each other would never go.
    void BreakCircles();

    DocumentReader& reader;
    std::unordered_map<int, Value> known; ///< by id
    int depth = 0;
};

} // namespace engine
