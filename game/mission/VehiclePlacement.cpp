/*
 * Turns the measured size of a vehicle into strips on the ground that border the cab and, behind
 * it, the trailers. DrawOutline works out the centre, width and length of a strip from the two
 * bounds, and CreateOutlineTile stretches a copy of the template to fit and hangs it under a
 * parent. The parents come from CabOutline and TrailerOutlines and have to exist before the
 * drawing starts.
 */
#include "game/mission/VehiclePlacement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/level/VehicleSize.h"

#include <array>

using engine::Bounds;
using engine::Vector3;
using VorurazIvoz::Util;

void VehiclePlacement::Describe(engine::TypeBuilder<VehiclePlacement>& type)
{
    type.Base<VehicleFootprint>()
        .Field("outlineTile", &VehiclePlacement::outlineTile)
        .Field("trailerCabSpacing", &VehiclePlacement::trailerCabSpacing)
        .Field("axisForward", &VehiclePlacement::axisForward)
        .Field("axisSideways", &VehiclePlacement::axisSideways);
}

void VehiclePlacement::DrawOutline(const VorurazIvoz::Gameplay::VehicleSize& size)
{
    // Without a template the bay simply gets no outline.
    if (outlineTile == nullptr)
    {
        return;
    }
    // Picks one number of a size by its axis. An axis other than 0, 1 or 2 makes at() throw, a
    // negative one too, as it turns into a huge index.
    const auto along = [](const Vector3& vector, int axis) {
        return std::array{vector.x, vector.y, vector.z}.at(static_cast<std::size_t>(axis));
    };
    const Bounds& total = size.totalBounds;
    const Bounds& cab = size.cabBounds;
    const float line = defaultOutlineWidth;
    const float totalLength = along(total.size, axisForward);
    const float totalWidth = along(total.size, axisSideways);
    const float cabLength = along(cab.size, axisForward);
    const float cabWidth = along(cab.size, axisSideways);

    // Half a line is added so that the strip lies outside the bounds: with a width of 3 and a line
    // of 0.2 its centre is 1.6 from the middle, and it covers 1.5 to 1.7.
    const Vector3 toSide = Vector3::Right() * ((totalWidth + line) * 0.5f);
    const Vector3 toCabEnd = Vector3::Forward() * ((cabLength + line) * 0.5f);
    engine::SceneObject& cabParent = *CabOutline();
    // Two line widths more than the cab, to fill the corners beside the strips on the left and
    // right.
    CreateOutlineTile(cab.centre + toCabEnd, cabWidth + 2.0f * line, line, cabParent, "CabinFront");
    CreateOutlineTile(cab.centre - toSide, line, cabLength, cabParent, "CabinLeft");
    CreateOutlineTile(cab.centre + toSide, line, cabLength, cabParent, "CabinRight");
    // A vehicle without trailers gets its outline closed behind the cab. Otherwise the cab's part
    // stays open at the back and the trailer's part at the front.
    if (TrailerOutlines().empty())
    {
        CreateOutlineTile(cab.centre - toCabEnd, totalWidth + 2.0f * line, line, cabParent,
                          "CabinBack");
        return;
    }

    const float sideLength = totalLength - cabLength - trailerCabSpacing * 0.5f;
    const Vector3 toSideCentre =
        Vector3::Forward() * ((totalLength - sideLength) * 0.5f + trailerCabSpacing);
    const Vector3 toEnd = Vector3::Forward() * ((totalLength + line) * 0.5f);
    // One pair of sides and one back serve all trailers together, so they hang under the first
    // trailer outline.
    engine::SceneObject& trailerParent = *TrailerOutlines().front();
    CreateOutlineTile(total.centre - toSideCentre - toSide, line, sideLength, trailerParent,
                      "TrailerLeft");
    CreateOutlineTile(total.centre - toSideCentre + toSide, line, sideLength, trailerParent,
                      "TrailerRight");
    CreateOutlineTile(total.centre - toEnd, totalWidth + 2.0f * line, line, trailerParent,
                      "TrailerBack");
}

void VehiclePlacement::CreateOutlineTile(const Vector3& position, float width, float length,
                                         engine::SceneObject& outlineParent, const char* name) const
{
    engine::SceneObject& tile = engine::Instantiate(*outlineTile);
    tile.SetName(name);
    // The copy is measured to find the scale: a tile 0.5 wide that has to be 3 wide gets 6. The
    // new scale replaces the template's own, so the template should have scale 1, and its x and z
    // sizes must not be zero.
    const Vector3 own = Util::CalculateObjectBounds(tile).size;
    tile.Transform().SetLocalScale({width / own.x, 1.0f, length / own.z});
    // The height of the bounds is dropped; the strips lie at height 0 of the world.
    tile.Transform().SetPosition({position.x, 0.0f, position.z});
    tile.Transform().SetParent(&outlineParent.Transform());
}
