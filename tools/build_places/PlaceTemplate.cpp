/*
 * Furnishes a place and writes it out as a template. Furnish needs ground, country, water and the
 * network complete, and leaves its result in `objects`; Template dereferences that and `lanes`, so
 * both have to be set before it is called. Template itself changes nothing: it points to the
 * meshes that Parts names and adds colliders, layers and materials around them.
 */
#include "tools/build_places/Furniture.h"
#include "tools/build_places/Place.h"

#include <algorithm>

using namespace engine;

void Place::Furnish()
{
    // Finds what a thing stands on and how deep the water is there: water at -1.5 over land at -4
    // gives {-1.5, 2.5}, while land at 0.2 above the same water gives {0.2, 0}.
    const auto floorAt = [this](const Vector2& place) {
        const std::optional<float> dry = std::max(ground.HeightAt(place), country.HeightAt(place));
        const std::optional<float> wet = water.HeightAt(place);
        // An empty optional compares below any number, so this branch also takes places without
        // water, and those with nothing at all, which get height 0.
        if (wet <= dry) // none is lowest
        {
            return Furniture::Floor{dry.value_or(0.0f), 0.0f};
        }
        constexpr float openSea = 10.0f; // m
        return Furniture::Floor{*wet, dry ? *wet - *dry : openSea};
    };
    Furniture things(ground, floorAt);
    things.AddLamps(*network, entrances);

    // What has a place of its own comes first: woods leave room for it.
    const auto hasOwnPlace = [](const Statement& statement) {
        return statement.Keyword() == "put" || statement.Keyword() == "row";
    };
    // Stable, so the page's order holds within both groups.
    std::ranges::stable_partition(furniture, hasOwnPlace);
    for (Statement& statement : furniture)
    {
        const std::string& keyword = statement.Keyword();
        if (keyword == "put")
        {
            things.Put(statement);
        }
        else if (keyword == "row")
        {
            things.Row(statement, *network);
        }
        else if (keyword == "woods")
        {
            things.Woods(statement);
        }
        else
        {
            // Bays also gets the markings, so Furnish has to come before Parts and Template read
            // them.
            things.Bays(statement, markings);
        }
        statement.Finish();
    }
    objects = std::make_unique<SceneText>(things.Objects());
}

std::string Place::Template(const std::string& name) const
{
    SceneText root(name);
    const auto add = [&](const std::string& part, const Surface& surface, bool isSolid,
                         const JsonObject& look) {
        // Parts makes no mesh for an empty surface, so a child would point to one that does not
        // exist.
        if (surface.IsEmpty())
        {
            return;
        }
        JsonObject mesh;
        mesh.Set("mesh", "Places/" + name + "/" + part);
        SceneText object(part);
        object.AddComponent("MeshFilter", mesh).AddComponent("MeshRenderer", look);
        if (isSolid)
        {
            object.OnLayer("Road").AddComponent("MeshCollider", mesh);
        }
        root.AddChild(object);
    };
    const JsonObject noShadow = JsonObject().Set("castsShadow", false);

    // Wheels tell by the material what they roll on.
    const auto addGround = [&](const std::string& part, const Surface& surface) {
        for (std::size_t kind = 0; kind < GroundKinds().size(); ++kind)
        {
            const std::string& kindName = GroundKinds()[kind].name;
            const std::vector<std::string> material{"Materials/Ground/" + kindName};
            add(part + kindName, surface.Only(kind), true,
                JsonObject(noShadow).Set("materials", material));
        }
    };
    addGround("Ground", ground);
    add("Markings", markings, false, noShadow);
    // A collider without a renderer: the lines can be touched but are not drawn.
    if (!doubleLines.IsEmpty())
    {
        root.AddChild(
            SceneText("DoubleLines")
                .OnLayer("LinesPassingNotAllowed")
                .AddComponent("MeshCollider",
                              JsonObject().Set("mesh", "Places/" + name + "/DoubleLines")));
    }
    isLandSolid ? addGround("Land", country) : add("Land", country, false, noShadow);
    add("Water", water, false,
        JsonObject(noShadow).Set("materials", std::vector<std::string>{"Materials/Water"}));
    // As a trigger the box lets things sink into it instead of carrying them like a floor.
    for (const Pool& pool : pools)
    {
        root.AddChild(SceneText("Pool")
                          .At(pool.middle, 0.0f)
                          .OnLayer("WaterSurface")
                          .AddComponent("BoxCollider",
                                        JsonObject().Set("size", pool.size).Set("isTrigger", true))
                          .AddComponent("WaterSurface", {}));
    }
    for (const auto& [middle, size] : waters)
    {
        SceneText deepWater("DeepWater", "Places/DeepWater");
        for (const char* part : {"Warning", "End"})
        {
            constexpr float thickness = 20.0f; // m
            // Both boxes take their size from this rectangle, so one template serves waters of
            // different sizes.
            deepWater.AddChild(SceneText(part).AddComponent(
                "BoxCollider", JsonObject().Set("size", Vector3{size.x, thickness, size.y})));
        }
        // At has to come before AddChild, which turns the child into text at once.
        root.AddChild(deepWater.At(middle));
    }
    if (!map.IsEmpty())
    {
        constexpr float mapHeight = 10000.0f; // where only the maps' cameras look, m
        root.AddChild(
            SceneText("Map")
                .At({0.0f, mapHeight, 0.0f})
                .AddComponent("MeshFilter", JsonObject().Set("mesh", "Places/" + name + "/Map"))
                .AddComponent("MeshRenderer",
                              JsonObject(noShadow).Set("materials",
                                                       std::vector<std::string>{"Materials/Map"})));
    }
    root.AddChild(*objects);
    if (!borders.empty())
    {
        root.AddChild(BorderObject());
    }
    root.AddChild(lanes->Objects(name));
    return root.ToText() + "\n";
}
