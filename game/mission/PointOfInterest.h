#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace engine
{
class Renderer;
}

/// A place to drive into, in any order, for more time.
class PointOfInterest final : public LevelElement
{
public:
    /// What stands in the place.
    enum class POIModel : std::int32_t
    {
        None = 0,
        Bicycle = 1,
        Box_Crate = 2,
        Box_Small = 3,
        SiliconTrash = 4,
        Buoy = 5,
        Swimmer = 6,
        Castaway = 7, ///< somebody who waves for help
        Raft = 8,     ///< the same at sea
        FullRaft = 9  ///< with two people
    };

    struct POIModelMoldin
    {
        engine::Ref<engine::SceneObject> moldin; ///< a template
        POIModel model = POIModel::None;

        static void Describe(engine::TypeBuilder<POIModelMoldin>& type);
    };

    static void Describe(engine::TypeBuilder<PointOfInterest>& type);

    /// Taking a visit back also takes its time back.
    bool IsVisited() const { return isVisited; }
    void SetIsVisited(bool visited);

    float TimeBonus() const { return timeBonus; } ///< s

    void ResetObjectState() override;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void CreateModel();
    void SetVisuals();
    engine::Routine FadeTo(float alpha);

    // Settings
    float timeBonus = 30.0f; ///< s
    float drift = 0.0f;      ///< it moves ahead like that while the level is played, m/s
    int hintID = -1;         ///< of the hint for the first visit; below 0: none
    POIModel model = POIModel::None;
    engine::Ref<engine::SceneObject> visualScenode; ///< the box that marks the place
    engine::Ref<engine::Renderer> visualRenderer;
    engine::Colour visualsColor;
    std::string materialColorPropertyName = "_Color";
    float colorChangeSpeed = 2.0f;           ///< of the box as it fades, per second
    float visualToCollidrScaleFactor = 1.0f; ///< size of the box by that of the place
    std::vector<POIModelMoldin> moldins;

    /// Where it was when it began to drift, and when that was in the level's time, s.
    struct DriftStart
    {
        engine::Vector3 place;
        float time = 0.0f;
    };
    std::optional<DriftStart> driftStart;

    bool isVisited = false;
    bool hintShown = false;
    engine::Ref<engine::SceneObject> modelInstance;
    engine::RoutineHandle fade;
};
void Describe(engine::TypeBuilder<PointOfInterest::POIModel>& type);
