#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Texture;

/// The name of a shader's property as a number, which is quicker where it is used in every frame.
class PropertyId
{
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

    const std::string& Name() const;

    /// The property that holds a texture's scale and offset: "_MainTex_ST" for "_MainTex".
    PropertyId Placement() const;

    int Number() const { return number; }
    bool operator==(const PropertyId&) const = default;

private:
    PropertyId() = default;

    int number = 0;
};

/// Values for a shader, by name or id: colours, numbers and textures. A renderer can have some of
/// its own, which hold before its material's.
class Properties
{
public:
    void SetColour(PropertyId id, const Colour& colour);
    void SetFloat(PropertyId id, float number);
    void SetInt(PropertyId id, int number) { SetFloat(id, static_cast<float>(number)); }
    void SetVector(PropertyId id, const Vector4& vector);
    void SetTexture(PropertyId id, Ref<Texture> texture);

    /// Moves and stretches a texture on its surface; 1 is the whole picture.
    void SetTextureOffset(PropertyId id, const Vector2& offset);
    void SetTextureScale(PropertyId id, const Vector2& scale);

    void Clear();
    bool IsEmpty() const { return entries.empty(); }

    struct Entry
    {
        PropertyId id;
        Vector4 value; ///< a number stands in x
        Ref<Texture> texture;
    };

    /// The entry of a property, or null when it was never set.
    const Entry* Find(PropertyId id) const;
    const std::vector<Entry>& Entries() const { return entries; }

private:
    /// The entry of a property, added when it is missing.
    Entry& Change(PropertyId id);

    std::vector<Entry> entries;
};

} // namespace engine
