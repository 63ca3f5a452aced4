/*
 * Replaces groups of unmoving, similar meshes by one mesh each. It first walks the tree below the
 * root and sorts the renderers into groups by everything that must agree, then builds for each
 * group of two or more a new object with the merged mesh and two simpler versions of it. The old
 * renderers are switched off only after their meshes have been read. Their objects and colliders
 * stay.
 */
#include "engine/render/StaticBatching.h"

#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <cmath>
#include <map>
#include <tuple>

namespace engine
{

namespace
{

/// Things are merged with those in the same square only: what is behind the camera stays out of the
/// picture, m.
constexpr float neighbourhood = 40.0f;

/// What has to be the same.
using CommonTraits = std::tuple<std::vector<const Material*>, int, bool, bool, int, int, int, int>;

// One component of another kind is enough to rule the object out, since it might move it.
bool StandsStill(SceneObject& object)
{
    bool stands = true;
    object.ForEachComponent([&stands](Component& component) {
        stands = stands && (dynamic_cast<Collider*>(&component) != nullptr ||
                            dynamic_cast<MeshFilter*>(&component) != nullptr ||
                            dynamic_cast<MeshRenderer*>(&component) != nullptr ||
                            dynamic_cast<Transform*>(&component) != nullptr);
    });
    return stands;
}

// Each condition excludes something that the merged mesh could not carry: several parts, bone
// weights, or properties set on one renderer alone. Mirrored things are left out because mirroring
// reverses the winding of triangles, and the merge copies their corners in unchanged order.
bool CanBeMerged(const MeshRenderer& renderer, const Mesh& mesh)
{
    return renderer.IsActiveAndEnabled() && mesh.PartCount() == 1 && mesh.Weights().empty() &&
           !mesh.isOwnCopy && renderer.OwnProperties().IsEmpty() && renderer.lightmapIndex < 0 &&
           !IsMirrored(renderer.Transform().LocalToWorld());
}

// The key that decides who is merged with whom. Materials are compared by address and in order, so
// two equal but separate materials keep their renderers apart.
CommonTraits TraitsOf(const MeshRenderer& renderer)
{
    std::vector<const Material*> materials;
    for (const Ref<Material>& material : renderer.SharedMaterials())
    {
        materials.push_back(material.Get());
    }
    const Vector3 middle = renderer.Bounds().centre;
    // Rounds down rather than towards zero, or the square around the origin would be twice as
    // wide. With 40 m, a place of 50 gives 1, 5 gives 0 and -5 gives -1.
    const auto square = [](float place) {
        return static_cast<int>(std::floor(place / neighbourhood));
    };
    return {materials,
            renderer.Object().Layer(),
            renderer.castsShadow,
            renderer.receivesShadow,
            renderer.sortingLayer,
            renderer.sortingOrder,
            square(middle.x),
            square(middle.z)};
}

void CollectWhatStands(SceneObject& object,
                       std::map<CommonTraits, std::vector<MeshRenderer*>>& groups)
{
    // Leaves out everything below the object too, because children move with their parent.
    if (!object.IsActive() || !StandsStill(object))
    {
        return;
    }
    const Ref<MeshFilter> filter = object.GetComponent<MeshFilter>();
    const Ref<MeshRenderer> renderer = object.GetComponent<MeshRenderer>();
    if (filter != nullptr && renderer != nullptr && filter->SharedMesh() != nullptr &&
        CanBeMerged(*renderer, *filter->SharedMesh()))
    {
        groups[TraitsOf(*renderer)].push_back(renderer.Get());
    }
    for (Transform* child : object.Transform().Children())
    {
        CollectWhatStands(child->Object(), groups);
    }
}

/// All of them in one mesh, in the space of an object.
/// @param simplicity by how many steps simpler than they are
void Merge(const std::vector<MeshRenderer*>& renderers, const Transform& space, int simplicity,
           Mesh& merged)
{
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<Colour> colours;
    std::vector<int> triangles;
    for (const MeshRenderer* renderer : renderers)
    {
        const Mesh& mesh = renderer->GetComponent<MeshFilter>()->SharedMesh()->Simpler(simplicity);
        const Matrix pose = space.WorldToLocal() * renderer->Transform().LocalToWorld();
        // Taking the dot products of a normal with the images of the three axes under this inverse
        // is the same as multiplying by the transposed inverse.
        const Matrix turned = pose.Inverse();
        // Corners count from the start of their own mesh. If 24 vertices are already there, corner
        // 3 of this mesh becomes 27.
        const int first = static_cast<int>(vertices.size());
        for (const Vector3& vertex : mesh.Vertices())
        {
            vertices.push_back(pose.Point(vertex));
        }
        for (const Vector3& normal : mesh.Normals())
        {
            // By the inverse, so that they stay upright on stretched things.
            normals.push_back(Vector3{Dot(normal, turned.Direction(Vector3{1, 0, 0})),
                                      Dot(normal, turned.Direction(Vector3{0, 1, 0})),
                                      Dot(normal, turned.Direction(Vector3{0, 0, 1}))}
                                  .Normalised());
        }
        const std::size_t count = vertices.size();
        // Fills up for a mesh that has fewer normals than vertices, or none. The lists must stay
        // equally long after every mesh, or the next one's values would land on the wrong
        // vertices. The same holds for coordinates and colours below.
        normals.resize(count);
        coordinates.insert(coordinates.end(), mesh.TextureCoordinates().begin(),
                           mesh.TextureCoordinates().end());
        coordinates.resize(count);
        colours.insert(colours.end(), mesh.Colours().begin(), mesh.Colours().end());
        colours.resize(count, Colour{});
        for (const int corner : mesh.Triangles())
        {
            triangles.push_back(first + corner);
        }
    }
    merged.SetVertices(std::move(vertices));
    merged.SetNormals(std::move(normals));
    merged.SetTextureCoordinates(std::move(coordinates));
    merged.SetColours(std::move(colours));
    merged.SetTriangles(std::move(triangles));
}

} // namespace

int CombineStaticMeshes(SceneObject& root)
{
    std::map<CommonTraits, std::vector<MeshRenderer*>> groups;
    // The groups are complete before the first merged object is created, because each of those
    // becomes a new child of the root and would change the list walked here. The root's own mesh
    // is not considered.
    for (Transform* child : root.Transform().Children())
    {
        CollectWhatStands(child->Object(), groups);
    }
    int count = 0;
    for (const auto& [look, renderers] : groups)
    {
        // A renderer alone in its group gains nothing, so it stays switched on and is not counted.
        if (renderers.size() < 2)
        {
            continue;
        }
        const MeshRenderer& first = *renderers.front();
        SceneObject& object = SceneObject::Create("Merged", &root.Transform());
        object.SetLayer(first.Object().Layer());
        Mesh& merged = object.AddComponent<MeshFilter>().OwnMesh();
        Merge(renderers, object.Transform(), 0, merged);
        // The versions form a chain: the merged mesh leads to the one a step simpler, and that to
        // the one two steps simpler. They are therefore built from the far end.
        auto simplest = std::make_shared<Mesh>();
        Merge(renderers, object.Transform(), 2, *simplest);
        auto simpler = std::make_shared<Mesh>();
        Merge(renderers, object.Transform(), 1, *simpler);
        simpler->SetSimpler(simplest);
        merged.SetSimpler(simpler);

        MeshRenderer& drawn = object.AddComponent<MeshRenderer>();
        drawn.SetSharedMaterials(first.SharedMaterials());
        drawn.castsShadow = first.castsShadow;
        drawn.receivesShadow = first.receivesShadow;
        drawn.sortingLayer = first.sortingLayer;
        drawn.sortingOrder = first.sortingOrder;
        for (MeshRenderer* renderer : renderers)
        {
            // Disabled renderers fail the test in CanBeMerged, so a second call does not merge
            // them again.
            renderer->SetEnabled(false);
        }
        // Counts the meshes that went in, not the merged ones: groups of 5, 3 and 1 give 8.
        count += static_cast<int>(renderers.size());
    }
    return count;
}

} // namespace engine
