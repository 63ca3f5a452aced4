/*
 * Marks a place that counts as visited once a vehicle enters its box, and reports the time bonus
 * for it. The level's parameters set the box, bonus, drift, hint and model; the first frame then
 * fits the visual to the box and creates the model. Changes of state go through SetIsVisited,
 * which informs the manager and may show a hint, while SetVisuals brings the look into line with
 * isVisited. A reset sets the state directly.
 */
#include "game/mission/PointOfInterest.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/hud/radar/MRRadarPointer.h"
#include "game/level/GameManager.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/hints/HintsManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<PointOfInterest::POIModel>& type)
{
    using Model = PointOfInterest::POIModel;
    type.Name("PointOfInterest+POIModel")
        .Value("None", Model::None)
        .Value("Bicycle", Model::Bicycle)
        .Value("Box_Crate", Model::Box_Crate)
        .Value("Box_Small", Model::Box_Small)
        .Value("SiliconTrash", Model::SiliconTrash)
        .Value("Buoy", Model::Buoy)
        .Value("Swimmer", Model::Swimmer)
        .Value("Castaway", Model::Castaway)
        .Value("Raft", Model::Raft)
        .Value("FullRaft", Model::FullRaft);
}

void PointOfInterest::POIModelMoldin::Describe(engine::TypeBuilder<POIModelMoldin>& type)
{
    type.Name("PointOfInterest+POIModelMoldin")
        .Field("moldin", &POIModelMoldin::moldin)
        .Field("model", &POIModelMoldin::model);
}

void PointOfInterest::Describe(engine::TypeBuilder<PointOfInterest>& type)
{
    type.Base<LevelElement>()
        .Field("visualScenode", &PointOfInterest::visualScenode)
        .Field("visualRenderer", &PointOfInterest::visualRenderer)
        .Field("visualsColor", &PointOfInterest::visualsColor)
        .Field("materialColorPropertyName", &PointOfInterest::materialColorPropertyName)
        .Field("colorChangeSpeed", &PointOfInterest::colorChangeSpeed)
        .Field("visualToCollidrScaleFactor", &PointOfInterest::visualToCollidrScaleFactor)
        .Field("moldins", &PointOfInterest::moldins);
}

void PointOfInterest::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    engine::BoxCollider& box = *GetComponent<engine::BoxCollider>();
    box.SetCentre(VectorParameter("boxCenter"));
    box.SetSize(VectorParameter("boxSize"));
    timeBonus = Parameter<float>("timeBonus");
    ReadParameter("drift", drift);
    ReadParameter("HintID", hintID);
    if (const int* number = FindParameter<int>("Model"))
    {
        // A number that has no entry in moldins simply leads to no model, as CreateModel then
        // finds nothing.
        model = static_cast<POIModel>(*number);
    }
}

void PointOfInterest::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    const engine::BoxCollider& box = *GetComponent<engine::BoxCollider>();
    SaveVector("boxCenter", box.Centre());
    SaveVector("boxSize", box.Size());
    elementParameters->Set("timeBonus", timeBonus);
    elementParameters->Set("drift", drift);
    elementParameters->Set("HintID", hintID);
    // Stored as a number, so changing the enumerators' values would give points in saved levels
    // another model.
    elementParameters->Set("Model", static_cast<int>(model));
}

void PointOfInterest::OnCreate()
{
    LevelElement::OnCreate();
    // The manager may be absent, here as in OnDestroy; the point then works without being
    // registered.
    if (const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance())
    {
        points->RegisterPoint(*this);
    }
}

void PointOfInterest::OnDestroy()
{
    LevelElement::OnDestroy();
    if (const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance())
    {
        points->DeregisterPoint(*this);
    }
}

void PointOfInterest::OnFirstFrame()
{
    const engine::BoxCollider& box = *GetComponent<engine::BoxCollider>();
    engine::Transform& visual = visualScenode->Transform();
    visual.SetLocalPosition({box.Centre().x, 0.0f, box.Centre().z}); // round what it marks
    visual.SetLocalScale(box.Size() * visualToCollidrScaleFactor);
    // Written to the renderer's own material, so that other points keep their colour when this one
    // fades.
    visualRenderer->OwnMaterial().SetColour(materialColorPropertyName, visualsColor);
    CreateModel();
    // Comes last, as it switches the model created above and starts a fade from the colour just
    // set.
    SetVisuals();
}

void PointOfInterest::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (drift == 0.0f || level == nullptr || !level->IsGameStarted())
    {
        return;
    }
    // The start is noted on the first frame after the game has begun, so time spent waiting before
    // that doesn't move the point.
    if (!driftStart)
    {
        driftStart = {Transform().Position(), level->ElapsedTime()};
    }
    // By the level's clock, so that a rewind takes it back too.
    const float way = drift * (level->ElapsedTime() - driftStart->time);
    // Worked out from the start each time, not added up frame by frame. With a drift of 0.5, the
    // point is 10 ahead after 20 s, and back at 6 if the clock returns to 12 s.
    Transform().SetPosition(driftStart->place + Transform().Forward() * way);
}

void PointOfInterest::CreateModel()
{
    // If a model is listed twice, the first entry counts.
    const auto found = std::find_if(moldins.begin(), moldins.end(),
                                    [this](const auto& entry) { return entry.model == model; });
    if (found != moldins.end() && found->moldin != nullptr)
    {
        modelInstance = &engine::Instantiate(*found->moldin, &Transform());
        // Clears any offset or turn that the copy brings from its template, so it sits right on
        // the point.
        modelInstance->Transform().SetLocalPosition({});
        modelInstance->Transform().SetLocalRotation(engine::Quaternion::Identity());
    }
}

void PointOfInterest::SetVisuals()
{
    // An earlier fade must end first; otherwise two routines could pull the alpha towards
    // different targets and neither would finish.
    StopRoutine(fade);
    fade = StartRoutine(FadeTo(isVisited ? 0.0f : visualsColor.a));
    if (modelInstance != nullptr)
    {
        modelInstance->SetActive(!isVisited);
    }
    if (const auto mark = GetComponent<MRObjectDetectedOnRadar>())
    {
        mark->SetEnabled(!isVisited);
    }
}

engine::Routine PointOfInterest::FadeTo(float alpha)
{
    engine::Material& material = visualRenderer->OwnMaterial();
    engine::Colour colour = material.Colour(materialColorPropertyName);
    // The last step is cut to what is left, so the alpha settles on its target instead of swinging
    // around it. From 1 to 0 at speed 2, frames of 0.1 s take steps of 0.2, about five in all. The
    // speed must not be negative, as std::clamp needs its lower bound not to exceed the upper.
    while (colour.a != alpha)
    {
        co_await engine::EndOfFrame();
        // Also while a rewind shows it.
        const float step = engine::Time::UnscaledDelta() * colorChangeSpeed;
        colour.a += std::clamp(alpha - colour.a, -step, step);
        material.SetColour(materialColorPropertyName, colour);
    }
}

void PointOfInterest::SetIsVisited(bool visited)
{
    // Entering again while visited changes nothing, so the bonus is reported once for each change
    // of state.
    if (visited == isVisited)
    {
        return;
    }
    isVisited = visited;
    SetVisuals();
    if (const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance())
    {
        // Taking a visit back reports the bonus with its sign turned: a point worth 10 then
        // reports -10.
        points->PointVisited(*this, isVisited ? timeBonus : -timeBonus);
    }
    const engine::Ref<Hints::HintsManager> hints = Hints::HintsManager::Instance();
    // A negative number means no hint. The flag keeps the hint from returning when the point is
    // visited again after a visit was taken back; ResetObjectState clears it.
    if (hintID >= 0 && !hintShown && hints != nullptr)
    {
        hintShown = true;
        hints->ShowHint(hintID);
    }
}

void PointOfInterest::OnTriggerEnter(engine::Collider& other)
{
    if (other.Object().Layer() == engine::Layers::Number("Vehicle"))
    {
        SetIsVisited(true);
    }
}

void PointOfInterest::ResetObjectState()
{
    LevelElement::ResetObjectState();
    // The next frame with drift notes a new start from the place and time it finds then.
    driftStart.reset();
    // Set directly and not through SetIsVisited, which would report a negative bonus to the
    // manager and could show the hint. SetVisuals reads the flag, so it has to follow.
    isVisited = false;
    hintShown = false;
    SetVisuals();
}
