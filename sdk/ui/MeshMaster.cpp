/*
 * Maps a whole picture onto a rectangle and scales the object to the picture's size in pixels,
 * while running in the editor. OnFrame drives both: SetMesh runs on the first editor frame, and
 * again, followed by makePixelPerfect, when pixelPerfect is switched on. Two private flags
 * remember what was done, so the work is not repeated on every frame.
 */
#include "sdk/ui/MeshMaster.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <array>

void MeshMaster::Describe(engine::TypeBuilder<MeshMaster>& type)
{
    type.Field("SizeForPixelPerfect", &MeshMaster::SizeForPixelPerfect)
        .Field("mainCamera", &MeshMaster::mainCamera)
        .Field("pixelPerfect", &MeshMaster::pixelPerfect);
}

void MeshMaster::OnFrame()
{
    if (!engine::Application::Current().isEditor)
    {
        return;
    }
    if (!std::exchange(isSetUVMapping, true))
    {
        SetMesh();
    }
    // The exchange returns the setting of the frame before, so the block runs on the change from
    // false to true; switching off and on again repeats it.
    if (std::exchange(isSetPixelPerfect, pixelPerfect) != pixelPerfect && pixelPerfect)
    {
        SetMesh();
        makePixelPerfect();
    }
}

void MeshMaster::SetMesh()
{
    constexpr std::array<engine::Vector2, 6> corners{
        {{1.0f, 0.0f}, {0.0f, 0.0f}, {0.0f, 1.0f}, {1.0f, 0.0f}, {0.0f, 1.0f}, {1.0f, 1.0f}}};
    engine::Mesh& mesh = GetComponent<engine::MeshFilter>()->OwnMesh();
    engine::LogInfo("Vertcies Count=" + std::to_string(mesh.Vertices().size()));
    // Six corners, because the two triangles share no vertices. A smaller mesh is left as it is.
    if (mesh.Vertices().size() >= corners.size())
    {
        std::vector<engine::Vector2> coordinates = mesh.TextureCoordinates();
        coordinates.resize(mesh.Vertices().size());
        std::copy(corners.begin(), corners.end(), coordinates.begin());
        mesh.SetTextureCoordinates(std::move(coordinates));
    }
}

void MeshMaster::makePixelPerfect()
{
    const engine::Ref<engine::Texture> picture =
        GetComponent<engine::Renderer>()->OwnMaterial().MainTexture();
    // An orthographic camera sees twice its orthographicSize in height. With size 5 and 768 pixels
    // a pixel is 10 / 768 units, so a picture 256 wide gets the scale 3.33.
    const float unitsPerPixel = 2.0f * mainCamera->orthographicSize / SizeForPixelPerfect.y;
    Transform().SetLocalScale({static_cast<float>(picture->Width()) * unitsPerPixel,
                               static_cast<float>(picture->Height()) * unitsPerPixel, 1.0f});
}
