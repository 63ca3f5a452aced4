/*
 * Fits sound and flames to the size stored with the level. That is done once, on the first frame,
 * so a size changed later reaches neither of them.
 */
#include "game/mission/Fire.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void Fire::Describe(engine::TypeBuilder<Fire>& type)
{
    type.Base<LevelElement>()
        .Field("smallFireSund", &Fire::smallFireSund)
        .Field("mediumFireSund", &Fire::mediumFireSund)
        .Field("bigFireSund", &Fire::bigFireSund);
}

void Fire::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    size = VectorParameter("Size");
}

void Fire::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    SaveVector("Size", size);
}

void Fire::OnFirstFrame()
{
    if (const engine::Ref<engine::AudioSource> source = GetComponent<engine::AudioSource>())
    {
        source->SetClip(SoundOfSize());
        // Both distances grow by the length of the size vector, not by its width: a size of 1, 1,
        // 1 already gives a factor of about 1.73.
        source->minDistance *= size.Length();
        source->maxDistance *= size.Length();
        source->PlayFromAnywhere();
    }
    for (engine::Transform* flames : Transform().Children())
    {
        // Only the children are scaled; the object itself keeps its own scale.
        flames->SetLocalScale(size);
    }
}

engine::Ref<engine::AudioClip> Fire::SoundOfSize() const
{
    constexpr float smallWidth = 2.0f;
    constexpr float mediumWidth = 4.0f;
    // The width alone decides, and the limits belong to the smaller class: 2 is small, 4 is
    // medium, 4.1 is big.
    return size.x <= smallWidth    ? smallFireSund
           : size.x <= mediumWidth ? mediumFireSund
                                   : bigFireSund;
}
