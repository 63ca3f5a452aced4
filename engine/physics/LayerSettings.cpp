/*
 * Reads the resource "Layers" and passes its contents on to Layers and Physics. The names are set
 * first, because the second part refers to layers by name. A missing file, a number out of range
 * or an unknown name ends the loading with an exception, and what was set before it stays set.
 */
#include "engine/physics/LayerSettings.h"

#include "engine/core/Text.h"
#include "engine/files/Json.h"
#include "engine/files/Resources.h"
#include "engine/physics/Physics.h"

namespace engine
{

namespace
{

int LayerNamedBy(const JsonValue& name)
{
    const int number = Layers::Number(name.Text());
    if (number < 0)
    {
        throw name.Error("there is no layer \"" + name.Text() + "\"");
    }
    return number;
}

} // namespace

void LoadLayerSettings()
{
    const std::optional<std::string> file = Resources::FindFile("Layers", {".json"});
    if (!file)
    {
        throw std::runtime_error("there is no resource \"Layers\" in " +
                                 Join(Resources::Folders(), " or "));
    }
    const JsonValue settings = ReadJsonFile(*file);
    for (const JsonMember& layer : settings.At("layers").Object())
    {
        const std::int64_t number = layer.value.Integer();
        // Checked while the number still has 64 bits, since narrowing a large one to int could
        // make it look valid.
        if (number < 0 || number >= Layers::count)
        {
            throw layer.value.Error("layers have numbers from 0 to 31");
        }
        Layers::SetName(static_cast<int>(number), layer.name);
    }
    for (const JsonMember& layer : settings.At("passThrough").Object())
    {
        const int one = Layers::Number(layer.name);
        if (one < 0)
        {
            throw layer.value.Error("there is no layer \"" + layer.name + "\"");
        }
        for (const JsonValue& other : layer.value.Array())
        {
            // This works in both directions, so a pair needs to be listed under only one of its
            // layers.
            Physics::SetLayersTouch(one, LayerNamedBy(other), false);
        }
    }
}

} // namespace engine
