/*
 * Ties each side and special place of the outside camera to a name.
 */
#include "game/cameras/RelativeCameraPosition.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Cameras
{

void Describe(engine::TypeBuilder<RelativeCameraPosition>& type)
{
    // Only single values get names; a combination such as Back with Right, 1 + 4 = 5, has none.
    type.Value("Back", RelativeCameraPosition::Back)
        .Value("Front", RelativeCameraPosition::Front)
        .Value("Right", RelativeCameraPosition::Right)
        .Value("Left", RelativeCameraPosition::Left)
        .Value("Center", RelativeCameraPosition::Center)
        .Value("Free", RelativeCameraPosition::Free)
        .Value("Bonnet", RelativeCameraPosition::Bonnet);
}

} // namespace VorurazIvoz::Cameras
