/*
 * Links a mission's pin on the map to its entry in the MapManager's model and draws the route from
 * it to the next pin. OnCreate and OnFirstFrame subscribe to the map's events, and Attach, which
 * runs once the model exists, registers the pin and looks up the next level. From then on
 * selection events switch the marker, refresh events redraw the route at once, and an unlock event
 * starts a routine that draws it gradually and then opens the next mission. The route helpers
 * dereference Level() and mostly the next pin too, so the event handlers check for these first.
 */
#include "game/frontend/MapButton.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/frontend/FreeRoamButton.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionButton.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"

using engine::Vector3;

namespace
{

constexpr float lineDepth = -0.1f;           ///< lies above the map
constexpr float completedLineDepth = -0.15f; ///< and above the other line

} // namespace

void Describe(engine::TypeBuilder<MapButton::MissionType>& type)
{
    type.Value("Boat", MapButton::MissionType::Boat)
        .Value("Emergency", MapButton::MissionType::Emergency)
        .Value("Patrol", MapButton::MissionType::Patrol)
        .Value("RoutineMission", MapButton::MissionType::RoutineMission)
        .Value("Search", MapButton::MissionType::Search);
}

void MapButton::Describe(engine::TypeBuilder<MapButton>& type)
{
    type.Field("highlight", &MapButton::highlight)
        .Field("selected", &MapButton::selected)
        .Field("completedLineRenderer", &MapButton::completedLineRenderer)
        .Field("notCompletedLineRenderer", &MapButton::notCompletedLineRenderer)
        .Field("rendererTarget", &MapButton::rendererTarget)
        .Field("rendererStartPos", &MapButton::rendererStartPos)
        .Field("lineRenderers", &MapButton::lineRenderers)
        .Field("missionType", &MapButton::missionType)
        .Field("missionTypeIcons", &MapButton::missionTypeIcons)
        .Field("animateRouteSpeed", &MapButton::animateRouteSpeed);
}

engine::Ref<MissionButton> MapButton::Mission() const
{
    return GetComponent<MissionButton>();
}

MapLevel* MapButton::Level() const
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    // GetMapLevel logs an error for a name it does not find, so the model is asked only once it
    // has been built.
    return map != nullptr && map->Initialized() ? map->GetMapLevel(Name()) : nullptr;
}

void MapButton::SetSelected(bool isSelected)
{
    if (selected != nullptr)
    {
        selected->SetActive(isSelected);
    }
}

void MapButton::SetHighlight(bool isHighlighted)
{
    if (highlight != nullptr)
    {
        highlight->SetActive(isHighlighted);
    }
}

void MapButton::OnCreate()
{
    MapManager::ButtonSelected.Add(this, &MapButton::HandleSelection);
    SetHighlight(false);
    SetSelected(false);
}

void MapButton::OnFirstFrame()
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    if (map == nullptr)
    {
        return;
    }
    map->FireLevelUnlockedAnimation.Add(this, &MapButton::HandleLevelUnlocked);
    map->RefreshVisuals.Add(this, &MapButton::HandleRefreshVisuals);
    map->LockedLevel.Add(this, &MapButton::HandleSelection);
    // A negative value turns into a huge index here, so the size check below rejects it as well.
    const auto icon = static_cast<std::size_t>(missionType);
    if (icon < missionTypeIcons.size())
    {
        missionTypeIcons[icon]->SetActive(true);
    }
    // Attach runs at once if the levels are there, otherwise when the map has built them.
    MapManager::WhenInitialized(this, &MapButton::Attach);
}

void MapButton::Attach()
{
    MapManager& map = *MapManager::Instance();
    map.AddButton(Name(), *this);
    // The map sets its initial selection without raising ButtonSelected, so the pin has to read it
    // here.
    SetSelected(MapManager::SelectedLevel() == Name());
    // The map owns this level. It is null after the campaign's final mission, and for the last pin
    // of a chapter it is the first mission of the next chapter.
    nextLevel = map.GetNextLevel(Name());
}

void MapButton::OnDestroy()
{
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->RemoveButton(Name());
    }
}

// Also receives LockedLevel, so pressing a locked mission moves the marker and counts as the
// player's choice too.
void MapButton::HandleSelection(const std::string& levelName)
{
    SetSelected(levelName == Name());
    hasPlayerChosen = true;
}

// Places count from 0, so with five levels on a map the last pin has IndexOnMap 4. Level() must
// not be null here.
bool MapButton::IsLastOfChapter() const
{
    return Level()->IndexOnMap == MapManager::Instance()->levelsOnMap - 1;
}

engine::Ref<MapButton> MapButton::NextButton() const
{
    return nextLevel != nullptr ? nextLevel->MapButton : nullptr;
}

// Only pins of the refreshed chapter react. A pin that is not the last also needs the next pin to
// be there, because PlaceTarget reads its position.
void MapButton::HandleRefreshVisuals(int mapIndex)
{
    const MapLevel* level = Level();
    if (level != nullptr && level->Map->MapIndex() == mapIndex &&
        (NextButton() != nullptr || IsLastOfChapter()))
    {
        RefreshRoutes();
    }
}

void MapButton::PlaceTarget()
{
    if (!IsLastOfChapter())
    {
        // The target is set in world space and read back later as a local position, which puts the
        // other pin's place into the same kind of coordinates as rendererStartPos.
        rendererTarget->SetPosition(NextButton()->rendererStartPos->Position());
    }
    else if (const auto freeRoam = Level()->Map->FreeRoam.FreeRoamButton)
    {
        rendererTarget->SetPosition(freeRoam->Transform().Position());
    }
}

void MapButton::RefreshRoutes()
{
    const MapGroup& chapter = *Level()->Map;
    // The last pin asks whether its whole chapter is completed and leaves nextLevel alone, which
    // may be null there.
    const bool isComplete =
        IsLastOfChapter() ? chapter.AllLevelsCompleted() : nextLevel->Unlocked();
    PlaceTarget();
    completedLineRenderer->Object().SetActive(isComplete);
    notCompletedLineRenderer->Object().SetActive(!isComplete);
    engine::LineRenderer& line = isComplete ? *completedLineRenderer : *notCompletedLineRenderer;
    // Only the line for an open route takes the chapter's colour; the completed one keeps the
    // colours it has.
    if (!isComplete)
    {
        line.startColour = chapter.MapColor;
        line.endColour = chapter.MapColor;
    }
    const Vector3 start = rendererStartPos->LocalPosition();
    const Vector3 end = rendererTarget->LocalPosition();
    line.points = {{start.x, start.y, lineDepth}, {end.x, end.y, lineDepth}};
}

void MapButton::HandleLevelUnlocked(const std::string& levelName)
{
    // The pin before the unlocked mission draws the route: when the second mission opens, the
    // first pin reacts. DrawRoute uses the next pin without a check, hence the last condition.
    if (nextLevel != nullptr && nextLevel->LevelName == levelName && NextButton() != nullptr)
    {
        AnimateRoute();
    }
}

void MapButton::AnimateRoute()
{
    // Cleared before drawing starts, so that only a choice made during the animation keeps
    // OpenNextMission from changing the selection.
    hasPlayerChosen = false;
    StartRoutine(DrawRoute());
}

// Lays the open route down in full and lets the completed line grow over it. Unless the route
// leads to free roam, the next mission stays blocked until the line has arrived.
engine::Routine MapButton::DrawRoute()
{
    PlaceTarget();
    const engine::Ref<MissionButton> nextMission = NextButton()->Mission();
    const bool leadsToFreeRoam = IsLastOfChapter();
    if (leadsToFreeRoam)
    {
        OpenNextMission(); // on another page, which waits for no route
    }
    else
    {
        nextMission->SetBlockingObjectOn(true);
    }

    const engine::Colour colour = Level()->Map->MapColor;
    Vector3 start = rendererStartPos->LocalPosition();
    Vector3 end = rendererTarget->LocalPosition();
    start.z = lineDepth;
    end.z += lineDepth;
    notCompletedLineRenderer->startColour = colour;
    notCompletedLineRenderer->endColour = colour;
    notCompletedLineRenderer->points = {start, end};
    notCompletedLineRenderer->Object().SetActive(true);
    completedLineRenderer->Object().SetActive(true);
    lineRenderers->SetActive(true);

    start.z = completedLineDepth;
    end.z = rendererTarget->LocalPosition().z + completedLineDepth;
    constexpr float step = 0.016f; // at 60 frames a second
    // With the default speed of 0.25 and FramesAt60() at 1, progress grows by 0.004 a pass, so the
    // line takes about 250 passes, or some four seconds.
    for (float progress = 0.0f; progress < 1.0f;
         progress += animateRouteSpeed * step * engine::Time::FramesAt60())
    {
        completedLineRenderer->points = {start, Lerp(start, end, progress)};
        do
        {
            // Waits at least one frame per pass. While the advert's object exists the loop stays
            // here and progress stands still, so the animation resumes where it stopped.
            co_await engine::NextFrame();
        } while (engine::Find<PMCrossPromoObject>() != nullptr); // an advert covers the map
    }
    if (!leadsToFreeRoam)
    {
        nextMission->SetBlockingObjectOn(false);
        OpenNextMission();
    }
}

void MapButton::OpenNextMission()
{
    // The next mission is selected only if its chapter is the one being shown and the player has
    // not picked something else in the meantime.
    const bool isShown = nextLevel->Map->MapIndex() == MapManager::LastSelectedMapIndex();
    if (isShown && !hasPlayerChosen)
    {
        MapManager::Instance()->SetSelectedLevel(nextLevel->LevelName);
    }
    // The map has already recorded the new mission as the last unlocked one, so this moves the
    // highlight from the old pin to the new.
    MapManager::Instance()->HighlightLastUnlockedLevel();
    NextButton()->Mission()->setProperStateDependOnStarsCount(); // it may have been driven before
}
