/*
 * Answers two questions for things that float: how high the water stands, and how far its waves
 * have shifted at this moment. Both answers are worked out afresh on each call, from the collider
 * and from game time. Besides that it keeps its collider a trigger, from the first frame on and
 * after each change of the performance class.
 */
#include "game/boats/WaterSurface.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/performance/DevicePerformance.h"

void WaterSurface::Describe(engine::TypeBuilder<WaterSurface>& type)
{
    type.Field("waveFreq1", &WaterSurface::waveFreq1)
        .Field("waveXMotion1", &WaterSurface::waveXMotion1)
        .Field("waveYMotion1", &WaterSurface::waveYMotion1)
        .Field("waveFreq2", &WaterSurface::waveFreq2)
        .Field("waveXMotion2", &WaterSurface::waveXMotion2)
        .Field("waveYMotion2", &WaterSurface::waveYMotion2)
        .Field("waveFreq3", &WaterSurface::waveFreq3)
        .Field("waveXMotion3", &WaterSurface::waveXMotion3)
        .Field("waveYMotion3", &WaterSurface::waveYMotion3)
        .Field("waterDragFactor", &WaterSurface::waterDragFactor);
}

void WaterSurface::OnFirstFrame()
{
    MakeTrigger();
    Performance::DevicePerformance::Instance().PerformanceClassChanged.Add(
        this, &WaterSurface::MakeTrigger);
}

void WaterSurface::MakeTrigger()
{
    // A trigger reports contact but doesn't push back. With a solid collider, bodies would rest on
    // the water instead of sinking in.
    if (const engine::Ref<engine::Collider> collider = GetComponent<engine::Collider>())
    {
        collider->SetTrigger(true);
    }
}

float WaterSurface::Level() const
{
    const engine::Ref<engine::Collider> collider = GetComponent<engine::Collider>();
    // The bounds are in world space, so their top already includes the object's position and
    // scale. Without a collider the object's own height counts as the level.
    return collider != nullptr ? collider->Bounds().Max().y : Transform().Position().y;
}

engine::Vector3 WaterSurface::WaveMotion() const
{
    const float now = static_cast<float>(engine::Time::Now());
    engine::Vector3 motion;
    for (const Wave& wave :
         {Wave{waveFreq1, waveXMotion1, waveYMotion1}, Wave{waveFreq2, waveXMotion2, waveYMotion2},
          Wave{waveFreq3, waveXMotion3, waveYMotion3}})
    {
        // One sine drives both directions, so each wave swings to and fro along a straight line.
        // At 1.3 rad/s a swing takes about 4.8 s. A frequency of 0, the default of the first wave,
        // gives no motion at all.
        const float swing = std::sin(wave.frequency * now);
        motion += engine::Vector3{wave.xMotion * swing, 0.0f, wave.zMotion * swing};
    }
    // The height stays 0, and the position of a body plays no part: all get the same shift. By
    // default it reaches at most 0.15 m in x and 0.13 m in z.
    return motion;
}
