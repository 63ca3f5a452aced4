#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/TypeBuilder.h"

#include <memory>
#include <stdexcept>

/// Object graphs as documents. What is stored of an object are its described properties, in their
/// order; an object that several hold is stored once. Properties that a class has lost since are
/// passed by, those that it has gained keep their defaults.
namespace engine
{

/// A graph that cannot be stored, or a document that cannot be read.
struct SerialiseError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

enum class DocumentForm
{
    Binary, ///< small and quick: saved games, levels
    Xml     ///< readable: vehicle settings, hints
};

/// Stores what stands at an address, which may be a pointer to the root. Null is refused.
Bytes SerialiseValue(const Type& type, const void* value, DocumentForm form);

/// Sets a shared pointer to the root of a document; one of another kind is refused.
void DeserialiseInto(const Type& pointerType, void* pointer, ByteView document, DocumentForm form);

template <class T>
Bytes Serialise(const T& root, DocumentForm form = DocumentForm::Binary)
{
    return SerialiseValue(TypeOf<T>(), &root, form);
}

/// Reads a document from any source, however damaged: it builds registered types only, and takes no
/// more memory than the document's length allows. Throws a SerialiseError.
template <class T>
std::shared_ptr<T> Deserialise(ByteView document, DocumentForm form = DocumentForm::Binary)
{
    std::shared_ptr<T> root;
    DeserialiseInto(TypeOf<std::shared_ptr<T>>(), &root, document, form);
    return root;
}

} // namespace engine
