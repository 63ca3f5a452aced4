/*
 * Turns the particles of a system into one mesh that faces the camera. Draw brings the camera into
 * the space in which the particles are stored, adds a puff or a rectangle for each to a Drawing,
 * and then moves the lists into the mesh. Vertices, coordinates and colours grow together through
 * Add, so one index fits all three.
 */
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Transform.h"

namespace engine
{

/// The triangles of one picture.
struct ParticleSystem::Drawing
{
    Vector3 eye; ///< the camera, in the space of the particles
    Vector3 right;
    Vector3 up;
    Vector3 forward;
    std::vector<Vector3> vertices;
    std::vector<Vector2> coordinates;
    std::vector<Colour> colours;
    std::vector<int> triangles;

    int Add(const Vector3& vertex, const Vector2& coordinate, const Colour& colour)
    {
        vertices.push_back(vertex);
        coordinates.push_back(coordinate);
        colours.push_back(colour);
        return static_cast<int>(vertices.size()) - 1;
    }
};

Colour ParticleSystem::ColourOf(const Drawing& drawing, const Particle& particle) const
{
    // What flies right before the lens would cover the view.
    const float extent = SizeOf(particle) + particle.velocity.Length() * streak;
    const float distance = Distance(particle.position, drawing.eye);
    Colour colour = startColour * colourOverLife.Evaluate(particle.age / particle.lifetime);
    // Fades out what is near: invisible within one extent of the eye, full from four. With an
    // extent of 0.5, a distance of 1.25 gives (2.5 - 1) / 3 = 0.5. The lower limit of 0.001
    // prevents a division by zero.
    colour.a *= Clamp01((distance / std::max(extent, 0.001f) - 1.0f) / 3.0f);
    return colour;
}

void ParticleSystem::DrawPuff(Drawing& drawing, const Particle& particle) const
{
    // Dense in the middle, thinner at the rim.
    constexpr int corners = 7;
    const float radius = SizeOf(particle) * 0.5f;
    const Colour colour = ColourOf(drawing, particle);
    Colour rim = colour;
    rim.a *= 0.45f;
    const int centre = drawing.Add(particle.position, {0.5f, 0.5f}, colour);
    for (int corner = 0; corner < corners; ++corner)
    {
        const float turn = 2.0f * pi * static_cast<float>(corner) / corners;
        const Vector2 way{std::sin(turn), std::cos(turn)};
        // Corner 0 points straight up. The shift and the half bring the texture coordinates from
        // -1..1 to 0..1.
        drawing.Add(particle.position + (drawing.right * way.x + drawing.up * way.y) * radius,
                    (way + Vector2{1.0f, 1.0f}) * 0.5f, rim);
        // A fan round the centre; the remainder closes it, as corner 6 joins centre + 7 to centre
        // + 1.
        drawing.triangles.insert(drawing.triangles.end(), {centre, centre + 1 + corner,
                                                           centre + 1 + (corner + 1) % corners});
    }
}

void ParticleSystem::DrawRectangle(Drawing& drawing, const Particle& particle) const
{
    const float half = SizeOf(particle) * 0.5f;
    const Colour colour = ColourOf(drawing, particle);
    Vector3 right = drawing.right * half;
    Vector3 up = drawing.up * half;
    // A particle at rest has no direction to stretch along, so it keeps the square that faces the
    // camera.
    if (streak > 0.0f && particle.velocity.Length() > 0.0f)
    {
        const Vector3 way = particle.velocity.Normalised();
        right = Cross(way, drawing.forward).Normalised() * half;
        // The full length is size plus speed times streak, the same extent as in ColourOf and
        // Measure. Size 0.2, speed 10 and streak 0.1 give a half length of 0.1 + 0.5 = 0.6.
        up = way * (half + particle.velocity.Length() * streak * 0.5f);
    }
    const int first = drawing.Add(particle.position - right - up, {0.0f, 0.0f}, colour);
    drawing.Add(particle.position - right + up, {0.0f, 1.0f}, colour);
    drawing.Add(particle.position + right + up, {1.0f, 1.0f}, colour);
    drawing.Add(particle.position + right - up, {1.0f, 0.0f}, colour);
    drawing.triangles.insert(drawing.triangles.end(),
                             {first, first + 1, first + 2, first, first + 2, first + 3});
}

void ParticleSystem::Draw(DrawList& list)
{
    if (particles.empty())
    {
        return;
    }
    // Has to come before isRound, which reads the texture through the material.
    if (SharedMaterial() == nullptr)
    {
        SetSharedMaterial(Material::Plain());
    }
    const engine::Transform& camera = list.Camera().Transform();
    const auto toOwnSpace = [this](const Vector3& direction) {
        return followsObject ? Transform().ToLocalDirection(direction) : direction;
    };
    const Vector3 eye =
        followsObject ? Transform().ToLocalPoint(camera.Position()) : camera.Position();
    Drawing drawing{eye, toOwnSpace(camera.Right()), toOwnSpace(camera.Up()),
                    toOwnSpace(camera.Forward())};
    const bool isRound = streak <= 0.0f && SharedMaterial()->MainTexture() == nullptr;
    for (const Particle& particle : particles)
    {
        isRound ? DrawPuff(drawing, particle) : DrawRectangle(drawing, particle);
    }
    mesh.SetVertices(std::move(drawing.vertices));
    mesh.SetTextureCoordinates(std::move(drawing.coordinates));
    mesh.SetColours(std::move(drawing.colours));
    mesh.SetTriangles(std::move(drawing.triangles));
    // Particles that follow the object are stored in its space and need its matrix; the others are
    // already in the world.
    list.Add(*this, mesh, followsObject ? Transform().LocalToWorld() : Matrix());
}

} // namespace engine
