#pragma once

#include "engine/core/Matrix.h"

namespace engine
{

class Camera;

/// Takes world points to a shadow map that covers what a camera sees up to a distance.
/// @param distance how far from the camera shadows reach, m
/// @param mapSize pixels along each side of the map
Matrix FitShadow(const Camera& camera, const Vector3& lightDirection, float distance, int mapSize);

} // namespace engine
