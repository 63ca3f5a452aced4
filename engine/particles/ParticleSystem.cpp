/*
 * Emits particles, moves them and measures the space they take. While a system plays, OnAnimate
 * ages what is there, drops what has expired, lets Emit add new ones and then measures the bounds.
 * Stop ends the emission but leaves the particles to live out their time; Clear removes them. The
 * last position ties the frames together: Emit uses it to count particles by distance and to
 * spread them along the way.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine
{

void Describe(TypeBuilder<EmitterShape>& type)
{
    type.Value("Point", EmitterShape::Point)
        .Value("Sphere", EmitterShape::Sphere)
        .Value("Cone", EmitterShape::Cone)
        .Value("Box", EmitterShape::Box);
}

void ParticleBurst::Describe(TypeBuilder<ParticleBurst>& type)
{
    type.Field("time", &ParticleBurst::time).Field("count", &ParticleBurst::count);
}

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type)
{
    type.Base<Renderer>()
        .Field("duration", &ParticleSystem::duration)
        .Field("isLooping", &ParticleSystem::isLooping)
        .Field("playOnCreate", &ParticleSystem::playOnCreate)
        .Field("isEmitting", &ParticleSystem::isEmitting)
        .Field("rate", &ParticleSystem::rate)
        .Field("rateByWay", &ParticleSystem::rateByWay)
        .Field("bursts", &ParticleSystem::bursts)
        .Field("maxCount", &ParticleSystem::maxCount)
        .Field("shape", &ParticleSystem::shape)
        .Field("radius", &ParticleSystem::radius)
        .Field("angle", &ParticleSystem::angle)
        .Field("size", &ParticleSystem::size)
        .Field("lifetime", &ParticleSystem::lifetime)
        .Field("startSpeed", &ParticleSystem::startSpeed)
        .Field("startSize", &ParticleSystem::startSize)
        .Field("startColour", &ParticleSystem::startColour)
        .Field("variation", &ParticleSystem::variation)
        .Field("gravity", &ParticleSystem::gravity)
        .Field("drag", &ParticleSystem::drag)
        .Field("sizeOverLife", &ParticleSystem::sizeOverLife)
        .Field("colourOverLife", &ParticleSystem::colourOverLife)
        .Field("streak", &ParticleSystem::streak)
        .Field("followsObject", &ParticleSystem::followsObject)
        .Field("scalesWithObject", &ParticleSystem::scalesWithObject);
}

template <class Action>
void ParticleSystem::ForAll(bool withChildren, Action action)
{
    if (!withChildren)
    {
        action(*this);
        return;
    }
    for (const Ref<ParticleSystem>& system : GetComponentsInChildren<ParticleSystem>())
    {
        action(*system);
    }
}

void ParticleSystem::Play(bool withChildren)
{
    ForAll(withChildren, [](ParticleSystem& system) {
        // A system that is already running keeps its time and its share of the next particle. For
        // a new start, the last position is set here, so that movement while it was stopped does
        // not count as way.
        if (!system.isRunning)
        {
            system.isRunning = true;
            system.time = 0.0f;
            system.due = 0.0f;
            system.lastPosition = system.Transform().Position();
        }
    });
}

void ParticleSystem::Stop(bool withChildren)
{
    ForAll(withChildren, [](ParticleSystem& system) { system.isRunning = false; });
}

void ParticleSystem::Clear(bool withChildren)
{
    ForAll(withChildren, [](ParticleSystem& system) {
        system.particles.clear();
        system.bounds = {};
    });
}

void ParticleSystem::Shift(const Vector3& way)
{
    for (Particle& particle : particles)
    {
        particle.position += way;
    }
    // Moves along with the particles; otherwise the next Emit would take the shift for movement of
    // the object and emit for it.
    lastPosition += way;
    bounds.centre += way;
}

void ParticleSystem::OnEnable()
{
    random = Random(Life().index);
    if (playOnCreate)
    {
        Play(false);
    }
}

void ParticleSystem::OnDisable()
{
    Stop(false);
    Clear(false);
}

void ParticleSystem::OnAnimate(float seconds)
{
    // Emit divides by the seconds, so a step of zero must not get there.
    if (seconds <= 0.0f || !IsPlaying())
    {
        return;
    }
    // Existing particles are moved before Emit, because EmitOne already moves each new one by its
    // own age. Removing the expired ones first also frees their places below maxCount.
    for (Particle& particle : particles)
    {
        Move(particle, seconds);
    }
    std::erase_if(particles,
                  [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (isRunning)
    {
        Emit(seconds);
    }
    // Updated after Emit, which still needs the position of the frame before.
    lastPosition = Transform().Position();
    Measure();
}

void ParticleSystem::Emit(float seconds)
{
    const float roundBefore = time;
    time += seconds;
    if (isEmitting)
    {
        constexpr float furthest = 5.0f; // m in a frame; whoever is put elsewhere leaves no trail
        const float way = Distance(lastPosition, Transform().Position());
        const float coming =
            std::max(rate, 0.0f) * seconds + (way < furthest ? rateByWay * way : 0.0f);

        // Each begins at its own moment within the frame.
        due += coming;
        for (; due >= 1.0f; due -= 1.0f)
        {
            // What is left of due below 1 carries over to the next frame. With 0.5 left, a rate of
            // 20 and 0.1 s, due becomes 2.5: the two particles get ages of 0.075 and 0.025 s, and
            // 0.5 remains. The first is put three quarters of the way back to the last position.
            const float age = std::min((due - 1.0f) / coming, 1.0f) * seconds;
            EmitOne(age, (lastPosition - Transform().Position()) * (age / seconds));
        }
        for (const ParticleBurst& burst : bursts)
        {
            // The span leaves out its start and includes its end, so a burst at 0.5 fires in the
            // frame from 0.4 to 0.5 and not in the next. A burst at 0 would fall through, hence
            // the extra test.
            const bool isFirst = roundBefore == 0.0f && burst.time <= 0.0f;
            if (isFirst || (burst.time > roundBefore && burst.time <= time))
            {
                for (int number = 0; number < burst.count; ++number)
                {
                    EmitOne(0.0f, {});
                }
            }
        }
    }
    if (time >= duration)
    {
        isRunning = isLooping;
        // Back to exactly 0, which the test for the first frame of a round relies on.
        time = 0.0f;
    }
}

void ParticleSystem::EmitOne(float age, const Vector3& wayBack)
{
    // At the limit the new particle is dropped, not an old one, and Emit does not make up for it
    // later.
    if (Count() >= maxCount)
    {
        return;
    }
    const auto between = [this](float from, float to) {
        return from + (to - from) * random.Fraction();
    };
    const auto anyDirection = [&] {
        // An even height with an even turn spreads directions evenly over the sphere. At height
        // 0.6 the circle has a radius of 0.8.
        const float height = between(-1.0f, 1.0f);
        const float turn = between(0.0f, 2.0f * pi);
        const float across = std::sqrt(1.0f - height * height);
        return Vector3{across * std::cos(turn), height, across * std::sin(turn)};
    };

    // In the object's own space.
    Vector3 position;
    Vector3 direction = Vector3::Forward();
    switch (shape)
    {
    case EmitterShape::Point:
        direction = anyDirection();
        break;
    case EmitterShape::Sphere:
        direction = anyDirection();
        // The cube root fills the volume evenly: a fraction of 0.125 gives half the radius, within
        // which lies an eighth of the volume.
        position = direction * (radius * std::cbrt(random.Fraction()));
        break;
    case EmitterShape::Cone: {
        // Those from the rim lean outwards by the whole angle, those from the middle not at all.
        const float share = std::sqrt(random.Fraction());
        const float turn = between(0.0f, 2.0f * pi);
        // The same share sets place and lean: a fraction of 0.25 gives a share of 0.5, so with an
        // angle of 30 the particle starts at half the radius and leans by 15 degrees.
        const float lean = share * angle * degreesToRadians;
        const Vector3 outwards{std::cos(turn), std::sin(turn), 0.0f};
        position = outwards * (share * radius);
        direction = Vector3::Forward() * std::cos(lean) + outwards * std::sin(lean);
        break;
    }
    case EmitterShape::Box:
        position =
            Vector3{between(-0.5f, 0.5f), between(-0.5f, 0.5f), between(-0.5f, 0.5f)}.Scaled(size);
        break;
    }

    Particle particle;
    particle.lifetime = Varied(lifetime);
    const float scale = scalesWithObject ? Transform().LossyScale().y : 1.0f;
    particle.size = Varied(startSize) * scale;
    particle.velocity = direction * (Varied(startSpeed) * scale);
    particle.position = position;
    // Converted once, at birth, so later movement of the object does not carry these particles
    // along.
    if (!followsObject)
    {
        const engine::Transform& place = Transform();
        particle.position = place.ToWorldPoint(position) + wayBack;
        particle.velocity = place.ToWorldDirection(particle.velocity);
    }
    // Catches up on the part of the frame since its birth, with gravity and drag; bursts pass 0
    // and stay in place.
    Move(particle, age);
    particles.push_back(particle);
}

void ParticleSystem::Move(Particle& particle, float seconds) const
{
    const Vector3 down =
        followsObject ? Transform().ToLocalDirection(-Vector3::Up()) : -Vector3::Up();
    particle.velocity += down * (gravity * seconds);
    // Cut off at 0, so strong drag stops a particle instead of turning it round: a drag of 20 over
    // 0.1 s would give a factor of -1.
    particle.velocity *= std::max(1.0f - drag * seconds, 0.0f);
    particle.position += particle.velocity * seconds;
    particle.age += seconds;
}

float ParticleSystem::SizeOf(const Particle& particle) const
{
    // Without keys in the curve the size stays constant over the whole life.
    return sizeOverLife.Keys().empty()
               ? particle.size
               : particle.size * sizeOverLife.Evaluate(particle.age / particle.lifetime);
}

void ParticleSystem::Measure()
{
    bounds = {};
    if (particles.empty())
    {
        return;
    }
    // Starts from a real particle, so that the box does not stretch to the origin.
    Vector3 lowest = particles.front().position;
    Vector3 highest = lowest;
    float largest = 0.0f;
    for (const Particle& particle : particles)
    {
        const Vector3& position = particle.position;
        lowest = {std::min(lowest.x, position.x), std::min(lowest.y, position.y),
                  std::min(lowest.z, position.z)};
        highest = {std::max(highest.x, position.x), std::max(highest.y, position.y),
                   std::max(highest.z, position.z)};
        largest = std::max(largest, SizeOf(particle) + particle.velocity.Length() * streak);
    }
    bounds = engine::Bounds::FromMinMax(lowest, highest);
    // Adds half of the largest extent on each side: positions from 0 to 4 and an extent of 1 give
    // -0.5 to 4.5.
    bounds.size += Vector3{largest, largest, largest};
}

} // namespace engine
