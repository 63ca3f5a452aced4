/*
 * Shows a texture as the main texture of its renderer's own material, on one square mesh that the
 * quads share. A picture given as a shared pointer is also kept alive here until the next
 * SetPicture.
 */
#include "sdk/crosspromo/display/PictureQuad.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "sdk/ui/UtilPMGUI.h"

using namespace engine;

void PictureQuad::Describe(TypeBuilder<PictureQuad>& type)
{
    type.Needs<MeshFilter>().Needs<MeshRenderer>();
}

void PictureQuad::OnCreate()
{
    static Mesh* const unitSquare = UtilPMGUI::PrepareMesh(10, 10).release(); // as assets live
    GetComponent<MeshFilter>()->SetSharedMesh(unitSquare);
}

void PictureQuad::SetPicture(std::shared_ptr<Texture> newPicture)
{
    SetPicture(Ref<Texture>(newPicture.get()));
    // Stored last, because the other overload clears this member.
    picture = std::move(newPicture);
}

void PictureQuad::SetPicture(Ref<Texture> newPicture)
{
    Material().SetMainTexture(newPicture);
    picture = nullptr;
}

Ref<Texture> PictureQuad::Picture() const
{
    return GetComponent<MeshRenderer>()->OwnMaterial().MainTexture();
}

Material& PictureQuad::Material()
{
    return GetComponent<MeshRenderer>()->OwnMaterial();
}
