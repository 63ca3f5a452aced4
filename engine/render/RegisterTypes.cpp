#include "engine/render/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MaterialReader.h"
#include "engine/render/MeshBuilder.h"
#include "engine/render/MeshFile.h"
#include "engine/render/MeshReader.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/render/Texture.h"

namespace engine
{

namespace
{

/// What damaged or missing things look like: nobody overlooks it.
constexpr Colour alarm{1.0f, 0.0f, 1.0f, 1.0f};

// The name is set first because the asset is then moved away to Resources.
template <class T>
void SetStandIn(std::unique_ptr<T> asset)
{
    asset->SetName("missing");
    Resources::SetStandIn<T>(std::move(asset));
}

void AddReaders()
{
    Resources::AddReader<Texture>({".png", ".jpg", ".jpeg"}, [](const std::string& file) {
        return Texture::FromBytes(ReadFile(file));
    });
    SetStandIn(std::make_unique<Texture>(2, 2, alarm));

    // One reader serves both forms of a mesh: "tree.mesh.json" ends with ".json" and goes to
    // ReadMesh, "tree.mesh" goes to ReadPackedMesh.
    Resources::AddReader<Mesh>({".mesh", ".mesh.json"}, [](const std::string& file) {
        return file.ends_with(".json") ? ReadMesh(file) : ReadPackedMesh(file);
    });
    MeshBuilder builder;
    builder.colour = alarm;
    builder.AddBox(Vector3::One());
    SetStandIn(builder.Build());

    Resources::AddReader<Material>({".material.json"}, &ReadMaterial);
    auto material = std::make_unique<Material>("Unlit");
    material->SetColour(alarm);
    SetStandIn(std::move(material));

    Resources::AddReader<Shader>({".shader.json"}, &ReadShader);
    auto shader = std::make_unique<Shader>();
    // Unlit, so that the colour does not depend on the lights of a scene.
    shader->lighting = Lighting::Unlit;
    shader->properties.SetColour("_Color", alarm);
    SetStandIn(std::move(shader));
}

} // namespace

void RegisterRenderTypes(TypeRegistry& types)
{
    types.Add<Lighting>("Engine");
    types.Add<Blending>("Engine");
    types.Add<ClearMode>("Engine");
    types.Add<LightKind>("Engine");
    types.Add<ScreenOrientation>("Engine");
    types.Add<LightmapMode>("Engine");
    types.Add<Camera>("Engine");
    types.Add<Light>("Engine");
    types.Add<LensFlare>("Engine");
    types.Add<MeshFilter>("Engine");
    types.Add<MeshRenderer>("Engine");
    types.Add<SkinnedRenderer>("Engine");
    types.Add<LineRenderer>("Engine");
    types.Add<SceneLighting>("Engine");

    AddReaders();
}

} // namespace engine
