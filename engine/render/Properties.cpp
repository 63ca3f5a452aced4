/*
 * Gives property names numbers and stores shader values under them. A name is registered when the
 * first PropertyId is made from it and keeps its number while the program runs, in one table that
 * all ids share. Properties keeps one entry for each id in a plain list; colours and floats are
 * stored as vectors, and a texture's scale and offset have an entry of their own under its
 * placement id.
 */
#include "engine/render/Properties.h"

#include "engine/render/Texture.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace engine
{

namespace
{

struct Names
{
    // A deque leaves its strings in place when it grows at the end, so the views used as keys
    // below stay valid.
    std::deque<std::string> all;
    std::unordered_map<std::string_view, int> numbers;
    std::unordered_map<int, int> placements; ///< filled when first asked for
};

Names& KnownNames()
{
    static auto* names = new Names;
    return *names;
}

constexpr Vector4 wholeTexture{1.0f, 1.0f, 0.0f, 0.0f};

} // namespace

PropertyId::PropertyId(std::string_view name)
{
    Names& names = KnownNames();
    const auto known = names.numbers.find(name);
    if (known != names.numbers.end())
    {
        number = known->second;
        return;
    }
    number = static_cast<int>(names.all.size());
    // The key views the stored string, not the caller's text, which may be gone later.
    names.numbers.emplace(names.all.emplace_back(name), number);
}

const std::string& PropertyId::Name() const
{
    return KnownNames().all[static_cast<std::size_t>(number)];
}

PropertyId PropertyId::Placement() const
{
    PropertyId placement;
    std::unordered_map<int, int>& known = KnownNames().placements;
    // Remembering the result saves joining the name again on each call.
    if (const auto found = known.find(number); found != known.end())
    {
        placement.number = found->second;
        return placement;
    }
    placement = PropertyId(Name() + "_ST");
    known.emplace(number, placement.number);
    return placement;
}

void Properties::SetColour(PropertyId id, const Colour& colour)
{
    SetVector(id, {colour.r, colour.g, colour.b, colour.a});
}

void Properties::SetFloat(PropertyId id, float number)
{
    SetVector(id, {number, 0.0f, 0.0f, 0.0f});
}

void Properties::SetVector(PropertyId id, const Vector4& vector)
{
    Change(id).value = vector;
}

void Properties::SetTexture(PropertyId id, Ref<Texture> texture)
{
    Change(id).texture = texture;
}

void Properties::SetTextureOffset(PropertyId id, const Vector2& offset)
{
    // The old scale is read back so that it survives. Where none was set, an offset of (0.5, 0)
    // gives (1, 1, 0.5, 0).
    const Entry* old = Find(id.Placement());
    const Vector4 scale = old != nullptr ? old->value : wholeTexture;
    SetVector(id.Placement(), {scale.x, scale.y, offset.x, offset.y});
}

void Properties::SetTextureScale(PropertyId id, const Vector2& scale)
{
    const Entry* old = Find(id.Placement());
    const Vector4 offset = old != nullptr ? old->value : wholeTexture;
    SetVector(id.Placement(), {scale.x, scale.y, offset.z, offset.w});
}

void Properties::Clear()
{
    entries.clear();
}

const Properties::Entry* Properties::Find(PropertyId id) const
{
    const auto found = std::find_if(entries.begin(), entries.end(),
                                    [id](const Entry& entry) { return entry.id == id; });
    return found != entries.end() ? &*found : nullptr;
}

Properties::Entry& Properties::Change(PropertyId id)
{
    const auto found = std::find_if(entries.begin(), entries.end(),
                                    [id](const Entry& entry) { return entry.id == id; });
    // Adding can move the entries, so references and pointers to them hold only until the next new
    // property.
    return found != entries.end() ? *found : entries.emplace_back(Entry{id, {}, {}});
}

} // namespace engine
