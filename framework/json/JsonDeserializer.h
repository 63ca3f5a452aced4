#pragma once

#include "engine/core/Value.h"
#include "framework/data/PropertyTree.h"

#include <string_view>

namespace Stavix
{

/// Makes described values out of trees. What does not fit is logged, and leaves a default.
///
/// A tree may name the class of its object; only registered classes of the declared kind are made.
class JsonDeserializer
{
public:
    /// The most items that a list may grow to, or a table have, beyond those that are written out.
    static constexpr std::size_t mostImpliedItems = 100'000;

    /// A new object; null when the class is abstract and the tree names none of its kind.
    static engine::Value DeserializeFromPropertyTree(const engine::Type& type,
                                                     const PropertyTreePtr& tree);

    /// Replaces a value with what a tree holds.
    static void ReadTree(const engine::Type& type, void* value, const PropertyTreePtr& tree);

    /// Replaces a value with what a text says; "null" stands for its default.
    /// @param name names the field in the log when the text does not fit
    static void ReadText(const engine::Type& type, void* value, std::string_view text,
                         std::string_view name);

    /// Reads a number, flag, name or date; false, and no change, when the text is none.
    static bool TryParseValueType(const engine::Type& type, void* value, std::string_view text);
};

} // namespace Stavix
