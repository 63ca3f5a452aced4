#pragma once

#include "engine/core/Type.h"
#include "engine/serialise/Serialiser.h"

#include <span>
#include <string_view>

/// One kind of document that people write as JSON. "Levels/Quarnel/level01.level.json" becomes the
/// resource "Levels/Quarnel/level01".
struct DocumentKind
{
    std::string_view suffix; ///< of the written files
    engine::TypeGetter type; ///< what stands in them
    engine::DocumentForm form;

    /// Where the templates of its elements are; empty for what has none.
    std::string_view templates;
};

std::span<const DocumentKind> DocumentKinds();

/// The kind of a written file; null when it is no document.
const DocumentKind* FindDocumentKind(std::string_view file);
