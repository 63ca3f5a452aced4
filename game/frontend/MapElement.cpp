/*
 * Keeps elements in place while the map is zoomed, computing position and sprite size from the
 * values recorded by OnCreate or Init rather than from the present ones, so that repeated scaling
 * does not add up.
 */
#include "game/frontend/MapElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"

void MapElement::Describe(engine::TypeBuilder<MapElement>&) {}

void MapElement::AssignLocalVariables()
{
    startLocalPosition = Transform().LocalPosition();
}

void MapElement::ApplyNewScale(float scale)
{
    // Depth is not scaled: (10, 4, -1) at scale 2 becomes (20, 8, -1).
    Transform().SetLocalPosition(
        {startLocalPosition.x * scale, startLocalPosition.y * scale, startLocalPosition.z});
}

void MapTile::Describe(engine::TypeBuilder<MapTile>& type)
{
    type.Base<MapElement>();
}

void MapTile::AssignLocalVariables()
{
    MapElement::AssignLocalVariables();
    sprite = GetComponent<engine::Sprite>();
    // Calling Init again while zoomed would make the enlarged size the new base.
    startSpriteScale = {sprite->Width(), sprite->Height()};
}

void MapTile::ApplyNewScale(float scale)
{
    MapElement::ApplyNewScale(scale);
    sprite->SetWidth(startSpriteScale.x * scale);
    sprite->SetHeight(startSpriteScale.y * scale);
}
