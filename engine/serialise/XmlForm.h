#pragma once

/// The tags and attributes of the XML form.
namespace engine::xml
{

/// By ElementKind.
inline constexpr const char* kindTags[] = {"Collection", "Complex", "Dictionary",  "MultiArray",
                                           "Null",       "Simple",  "SingleArray", "Reference"};

inline constexpr const char* propertiesTag = "Properties";
inline constexpr const char* itemsTag = "Items";

/// Around the key and value of a dictionary's entry, and around an item that has indexes.
inline constexpr const char* itemTag = "Item";

inline constexpr const char* nameAttribute = "name";
inline constexpr const char* typeAttribute = "type";
inline constexpr const char* valueAttribute = "value";
inline constexpr const char* idAttribute = "id";
inline constexpr const char* lengthsAttribute = "lengths";
inline constexpr const char* indexesAttribute = "indexes";

} // namespace engine::xml
