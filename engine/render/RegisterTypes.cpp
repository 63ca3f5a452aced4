#include "engine/render/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/render/Texture.h"

namespace engine
{

void RegisterRenderTypes(TypeRegistry& types)
{
    types.Add<Lighting>("Engine");
    types.Add<Blending>("Engine");
    types.Add<ClearMode>("Engine");
    types.Add<LightKind>("Engine");
    types.Add<ScreenOrientation>("Engine");
    types.Add<Camera>("Engine");
    types.Add<Light>("Engine");
    types.Add<MeshFilter>("Engine");
    types.Add<MeshRenderer>("Engine");
    types.Add<SkinnedRenderer>("Engine");
    types.Add<LineRenderer>("Engine");
    types.Add<SceneLighting>("Engine");

    Resources::AddReader<Texture>({".png", ".jpg", ".jpeg"}, [](const std::string& file) {
        return Texture::FromBytes(ReadFile(file));
    });
}

} // namespace engine
