#include "engine/render/Shadow.h"

#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"

#include <cmath>

namespace engine
{

namespace
{

/// How far towards the light things still throw their shadow into the picture, m.
constexpr float reachTowardsLight = 150.0f;

} // namespace

Matrix FitShadow(const Camera& camera, const Vector3& lightDirection, float distance, int mapSize)
{
    // The smallest ball, centred on the line of sight, that holds the seen part up to the distance.
    // A ball keeps its size when the camera turns, so that shadows do not flicker.
    const Matrix projection = camera.ProjectionMatrix();
    const float halfHeight = 1.0f / std::abs(projection.At(1, 1));
    const float halfWidth = 1.0f / std::abs(projection.At(0, 0));
    const float slope = std::hypot(halfHeight, halfWidth);
    float ahead = distance * (1.0f + slope * slope) * 0.5f;
    float radius = ahead;
    if (camera.isOrthographic)
    {
        ahead = distance * 0.5f;
        radius = std::hypot(ahead, slope);
    }
    else if (slope > 1.0f)
    {
        ahead = distance;
        radius = distance * slope;
    }
    const Vector3 centre = camera.Transform().Position() + camera.Transform().Forward() * ahead;

    // Move in whole pixels of the map only: edges then stay where they are while the camera drives.
    const Vector3 up = std::abs(lightDirection.y) > 0.99f ? Vector3::Forward() : Vector3::Up();
    const Quaternion rotation = Quaternion::LookRotation(lightDirection, up);
    const float pixel = 2.0f * radius / static_cast<float>(mapSize);
    Vector3 inLight = rotation.Inverse() * centre;
    inLight.x = std::floor(inLight.x / pixel) * pixel;
    inLight.y = std::floor(inLight.y / pixel) * pixel;

    const Matrix view = Matrix::Pose(rotation * inLight, rotation, Vector3::One()).Inverse();
    return Matrix::Orthographic(radius, 1.0f, -radius - reachTowardsLight, radius) * view;
}

} // namespace engine
