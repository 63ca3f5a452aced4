/*
 * Makes the sprite components and their helper types known to the given registry, and tells
 * Resources which reader handles which file ending. The readers do not go into the registry.
 */
#include "engine/sprites/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/sprites/Font.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteAnimation.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteClipping.h"
#include "engine/sprites/SpriteFont.h"

namespace engine
{

void RegisterSpriteTypes(TypeRegistry& types)
{
    types.Add<SpriteAnchor>("Engine");
    types.Add<TextAlign>("Engine");
    types.Add<Sprite>("Engine");
    types.Add<SpriteBorder>("Engine");
    types.Add<SpriteFont>("Engine");
    types.Add<SpriteClip>("Engine");
    types.Add<SpriteAnimation>("Engine");
    types.Add<SpriteClipping>("Engine");

    // SpriteAtlas::Read needs the file name itself, because it derives the name of the picture
    // from it; a font is made from the file's bytes alone.
    Resources::AddReader<SpriteAtlas>({".atlas.json"}, &SpriteAtlas::Read);
    Resources::AddReader<Font>({".ttf", ".otf"}, [](const std::string& file) {
        return std::make_unique<Font>(ReadFile(file));
    });
}

} // namespace engine
