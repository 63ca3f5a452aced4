#include "sdk/ui/TextureOperations.h"

#include "engine/render/Mesh.h"

using engine::Vector2;

TextureOperations::Coordinates& TextureOperations::MoveUvByOffset(Coordinates& actUv,
                                                                  const Vector2& uvOffset)
{
    for (Vector2& coordinate : actUv)
    {
        coordinate += uvOffset;
    }
    return actUv;
}

TextureOperations::Coordinates& TextureOperations::ScaleUv(Coordinates& actUv, float scale)
{
    for (Vector2& coordinate : actUv)
    {
        coordinate = coordinate * scale;
    }
    return actUv;
}

Vector2 TextureOperations::TilingToAtlasElementOfType(int type)
{
    return type == 0 ? Vector2{1.0f, 0.325f} : Vector2();
}

std::unique_ptr<engine::Mesh> TextureOperations::CreateMeshOfType(int type)
{
    auto mesh = std::make_unique<engine::Mesh>();
    if (type == 0)
    {
        const Coordinates corners{{0.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, 0.375f}, {0.0f, 0.375f}};
        std::vector<engine::Vector3> vertices;
        for (const Vector2& corner : corners)
        {
            vertices.push_back({corner.x, corner.y, 0.0f});
        }
        mesh->SetVertices(std::move(vertices));
        mesh->SetTextureCoordinates(corners);
        mesh->SetSecondTextureCoordinates(corners);
        mesh->SetTriangles({0, 1, 2, 2, 3, 0});
    }
    return mesh;
}
