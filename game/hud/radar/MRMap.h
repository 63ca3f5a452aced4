#pragma once

#include "game/hud/radar/MRRadarPointer.h"

/// A flat map high above the level, with a pointer over each marked object. A camera of its own
/// looks at it.
class MRMap final : public engine::Component
{
public:
    struct MapHelperClass
    {
        static void Describe(engine::TypeBuilder<MapHelperClass>& type);

        Radar3DObjectType objectType = Radar3DObjectType::NONE;
        engine::Ref<MRRadarPointer> pointerMoldin;
    };

    static void Describe(engine::TypeBuilder<MRMap>& type);

    /// Null, and said in the log, in a scene without a map.
    static engine::Ref<MRMap> Instance();

    void RegisterObject(MRObjectDetectedOnRadar& object);
    void UnregisterObject(const MRObjectDetectedOnRadar& object);

    void OnLateFrame() override;

    engine::Ref<engine::Transform> mapTransform; ///< holds the pointers, at the height of the map
    std::vector<MapHelperClass> pointersMoldins;

private:
    RadarPointers onMap;
};

/// Keeps the map's camera over the player's vehicle, without turning it.
class MRCameraFollowAfterTarget final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MRCameraFollowAfterTarget>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void Initialize();
    void HandleVehicleLoaded();
    void HandleGameRestart() { canFollow = false; }

    engine::Ref<engine::Transform> target;
    bool canFollow = false;
};
