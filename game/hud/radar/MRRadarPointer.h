#pragma once

#include "engine/core/Component.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Renderer;
}

enum class Radar3DObjectType : std::int32_t
{
    NONE = 0,
    PLAYER = 1,
    ENEMY = 2,
    TARGET = 3
};
void Describe(engine::TypeBuilder<Radar3DObjectType>& type);

/// Marks an object of the level, so that the radar and the map show where it is. Switched off, it
/// hides the object from them.
class MRObjectDetectedOnRadar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MRObjectDetectedOnRadar>& type);

    void OnFirstFrame() override;
    void OnDestroy() override;

    Radar3DObjectType objectType = Radar3DObjectType::NONE;
    bool alwaysShowOnRadar = false;   ///< on the map it is shown in any case
    bool updateRadarPosition = false; ///< the map follows its movements
};

/// A dot of the radar, or a pointer on the map.
class MRRadarPointer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MRRadarPointer>& type);

    engine::Ref<MRObjectDetectedOnRadar> ObjectPointed() const { return objectPointed; }
    void SetObjectPointed(engine::Ref<MRObjectDetectedOnRadar> object);

    /// Whether it keeps above its object by itself.
    void AllowUpdatePosition(bool allow) { updatePosition = allow; }

    /// Only while its object is not hidden.
    void Show(bool isShown);

    void OnLateFrame() override;

    std::vector<engine::Ref<engine::Renderer>> pointerRenderers;

private:
    engine::Ref<MRObjectDetectedOnRadar> objectPointed;
    bool updatePosition = false;
};

/// The pointers of a display, each for one of the objects that it has been told of.
struct RadarPointers
{
    /// Gives the pointer of an object, and forgets it; null when it has none.
    engine::Ref<MRRadarPointer> Take(const MRObjectDetectedOnRadar& object);

    std::vector<engine::Ref<MRObjectDetectedOnRadar>> objectsToDetect;
    std::vector<engine::Ref<MRRadarPointer>> pointers;
};
