/*
 * Joins the graph walkers to the two document forms; a generic lambda runs the same steps with
 * whichever reader or writer the form selects.
 */
#include "engine/serialise/Serialiser.h"

#include "engine/serialise/BinaryReader.h"
#include "engine/serialise/BinaryWriter.h"
#include "engine/serialise/GraphReader.h"
#include "engine/serialise/GraphWriter.h"
#include "engine/serialise/StoredTypes.h"
#include "engine/serialise/XmlReader.h"
#include "engine/serialise/XmlWriter.h"

namespace engine
{

Bytes SerialiseValue(const Type& type, const void* value, DocumentForm form)
{
    const auto write = [&]<class Writer>(Writer&& writer) {
        GraphWriter(writer).WriteRoot(type, value);
        return writer.Finish();
    };
    return form == DocumentForm::Binary ? write(BinaryWriter()) : write(XmlWriter());
}

void DeserialiseInto(const Type& pointerType, void* pointer, ByteView document, DocumentForm form)
{
    // Must come before reading: a root that is a container may occur in no registered type, and
    // its name in the document would then not be found.
    RememberStoredType(pointerType);
    const auto read = [&]<class Reader>(Reader&& reader) {
        GraphReader(reader).ReadRoot(pointerType, pointer);
    };
    form == DocumentForm::Binary ? read(BinaryReader(document)) : read(XmlReader(document));
}

} // namespace engine
