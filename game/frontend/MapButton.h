#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class LineRenderer;
}
class MissionButton;
struct MapLevel;

/// The pin of a mission on the map, with the way to the next one. Its object has the level's name.
class MapButton final : public engine::Component
{
public:
    enum class MissionType : std::int32_t
    {
        Boat = 0,
        Emergency = 1,
        Patrol = 2,
        RoutineMission = 3,
        Search = 4
    };

    static void Describe(engine::TypeBuilder<MapButton>& type);

    /// The mission's button, on the same object.
    engine::Ref<MissionButton> Mission() const;

    /// Null until the map knows the mission.
    MapLevel* Level() const;

    void SetSelected(bool isSelected);
    void SetHighlight(bool isHighlighted);

    /// Draws the way to the mission that has been unlocked.
    void AnimateRoute();
    void RefreshRoutes();

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

    engine::Ref<engine::SceneObject> highlight; ///< marks the mission unlocked last
    engine::Ref<engine::SceneObject> selected;
    engine::Ref<engine::LineRenderer> completedLineRenderer;
    engine::Ref<engine::LineRenderer> notCompletedLineRenderer;
    engine::Ref<engine::Transform> rendererTarget;
    engine::Ref<engine::Transform> rendererStartPos;
    engine::Ref<engine::SceneObject> lineRenderers; ///< carries both lines
    MissionType missionType = MissionType::RoutineMission;
    std::vector<engine::Ref<engine::SceneObject>> missionTypeIcons; ///< by mission type
    float animateRouteSpeed = 0.25f;

private:
    void Attach();
    void HandleSelection(const std::string& levelName);
    void HandleRefreshVisuals(int mapIndex);
    void HandleLevelUnlocked(const std::string& levelName);
    engine::Routine DrawRoute();
    void OpenNextMission();

    /// The last pin of a chapter leads to free roam.
    bool IsLastOfChapter() const;
    void PlaceTarget();
    engine::Ref<MapButton> NextButton() const;

    MapLevel* nextLevel = nullptr;
    bool hasPlayerChosen = false; ///< a mission, while the way to the next one is being drawn
};
void Describe(engine::TypeBuilder<MapButton::MissionType>& type);
