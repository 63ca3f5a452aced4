#pragma once

#include "engine/animation/Curve.h"
#include "engine/animation/Gradient.h"
#include "engine/core/Random.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

#include <vector>

namespace engine
{

/// Where particles begin and which way they fly. Cones and boxes send them along the object's z
/// axis.
enum class EmitterShape
{
    Point,  ///< in all directions
    Sphere, ///< from anywhere inside, outwards
    Cone,   ///< from a disc, within the cone's angle
    Box
};
void Describe(TypeBuilder<EmitterShape>& type);

/// So many particles at once.
struct ParticleBurst
{
    float time = 0.0f; ///< s since the start of each round
    int count = 10;

    static void Describe(TypeBuilder<ParticleBurst>& type);
};

/// Many small things that fly, fade and go: smoke, spray, sparks, rain. Without a texture each is a
/// round puff.
class ParticleSystem final : public Renderer
{
public:
    ParticleSystem() { castsShadow = false; }

    static void Describe(TypeBuilder<ParticleSystem>& type);

    // When particles come.
    float duration = 5.0f; ///< length of a round, s
    bool isLooping = true;
    bool playOnCreate = true;
    bool isEmitting = true; ///< off: it plays, but no new particles come
    float rate = 10.0f;     ///< per second
    float rateByWay = 0.0f; ///< besides, for each metre that the object moves
    std::vector<ParticleBurst> bursts;
    int maxCount = 1000;

    // Where they come from.
    EmitterShape shape = EmitterShape::Cone;
    float radius = 0.5f;            ///< of a sphere, or of a cone's disc, m
    float angle = 15.0f;            ///< between a cone's axis and its side, degrees
    Vector3 size{1.0f, 1.0f, 1.0f}; ///< of a box, m

    // What each is like at first. The variation says how much less than these they may get.
    float lifetime = 3.0f;   ///< s
    float startSpeed = 2.0f; ///< m/s
    float startSize = 0.5f;  ///< across, m
    Colour startColour;
    float variation = 0.0f; ///< 0 to 1

    // What becomes of it.
    float gravity = 0.0f; ///< how fast it gains speed downwards, m/s²; negative lets it rise
    float drag = 0.0f;    ///< share of its speed that it loses each second
    Curve sizeOverLife;   ///< factor, by the share of its life that has passed; none leaves it
    Gradient colourOverLife;
    float streak = 0.0f;           ///< drawn out along its way, by as much as it flies in so many s
    bool followsObject = false;    ///< particles move with the object, not only begin there
    bool scalesWithObject = false; ///< a larger object throws larger ones, and faster

    /// Starts anew, or goes on where it was emitting already; with all systems below the object.
    void Play(bool withChildren = true);

    /// No new particles; those that fly live on.
    void Stop(bool withChildren = true);

    /// Takes away all that fly. A playing system goes on.
    void Clear(bool withChildren = true);

    /// Moves all that fly, for what is everywhere and shown only round the camera.
    void Shift(const Vector3& way);

    /// From Play until nothing comes and nothing flies any more.
    bool IsPlaying() const { return isRunning || !particles.empty(); }

    /// How many fly now.
    int Count() const { return static_cast<int>(particles.size()); }

    void OnEnable() override;
    void OnDisable() override;
    void OnAnimate(float seconds) override;

    engine::Bounds LocalBounds() const override { return bounds; }
    bool IsInWorldSpace() const override { return !followsObject; }
    void Draw(DrawList& list) override;

private:
    struct Particle
    {
        Vector3 position;
        Vector3 velocity;
        float age = 0.0f;      ///< s
        float lifetime = 0.0f; ///< s
        float size = 0.0f;
    };

    template <class Action>
    void ForAll(bool withChildren, Action action);

    /// Lets come what is due in a stretch of time, then ends the round or begins the next.
    void Emit(float seconds);

    /// @param age how long ago in this frame it came, s
    /// @param wayBack from where the object is to where it was then
    void EmitOne(float age, const Vector3& wayBack);
    void Move(Particle& particle, float seconds) const;
    float Varied(float value) { return value * (1.0f - variation * random.Fraction()); }
    void Measure();

    float SizeOf(const Particle& particle) const;

    /// A puff, or with a texture or a streak a rectangle.
    struct Drawing;
    Colour ColourOf(const Drawing& drawing, const Particle& particle) const;
    void DrawPuff(Drawing& drawing, const Particle& particle) const;
    void DrawRectangle(Drawing& drawing, const Particle& particle) const;

    bool isRunning = false;
    float time = 0.0f; ///< s since the round began
    float due = 0.0f;  ///< share of the next particle that has built up
    std::vector<Particle> particles;
    Vector3 lastPosition; ///< of the object, so that fast ones leave no gaps
    engine::Bounds bounds;
    Random random{1};
    Mesh mesh;
};

} // namespace engine
