#include "engine/render/DrawList.h"

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{

void DrawList::Add(const Renderer& renderer, const Mesh& mesh, const Matrix& pose,
                   std::span<const Matrix> bones)
{
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        // A mesh with more parts than materials repeats the last one.
        const int last = static_cast<int>(renderer.SharedMaterials().size()) - 1;
        const Material* material = renderer.SharedMaterial(std::min(part, std::max(last, 0))).Get();
        items.push_back({&renderer, &mesh, material, part, pose, 0.0f, bones});
    }
}

} // namespace engine
