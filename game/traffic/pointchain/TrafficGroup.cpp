/*
 * Carries the settings of traffic chains and of their points between the scene, the scenery's data
 * and the level's data. A group registers with the manager as soon as there is one, and saves and
 * loads its settings through a parameter map. The level element gathers the settings of all points
 * under their identifiers when it saves, and hands them back point by point through
 * ApplyTrafficPointData after loading.
 */
#include "game/traffic/pointchain/TrafficGroup.h"

#include "engine/core/Encoding.h"
#include "engine/core/Guid.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/serialise/Serialiser.h"
#include "game/traffic/pointchain/TrafficManager.h"

namespace VorurazIvoz::Traffic
{

void Describe(engine::TypeBuilder<DrivingDirection>& type)
{
    type.Value("Ordered", DrivingDirection::Ordered).Value("Inversed", DrivingDirection::Inversed);
}

void Describe(engine::TypeBuilder<TrafficGroup::TrafficGroupType>& type)
{
    type.Value("RegularStart", TrafficGroup::TrafficGroupType::RegularStart)
        .Value("TriggeredStart", TrafficGroup::TrafficGroupType::TriggeredStart);
}

void Describe(engine::TypeBuilder<TrafficGroup::RespawnMode>& type)
{
    type.Value("OneShotStay", TrafficGroup::RespawnMode::OneShotStay)
        .Value("OneShotDespawn", TrafficGroup::RespawnMode::OneShotDespawn)
        .Value("Continuous", TrafficGroup::RespawnMode::Continuous);
}

void TrafficGroup::Describe(engine::TypeBuilder<TrafficGroup>& type)
{
    type.Base<NestedLevelElement>()
        .Field("id", &TrafficGroup::id)
        .Field("isClosed", &TrafficGroup::isClosed)
        .Field("drivingDirection", &TrafficGroup::drivingDirection)
        .Field("groupType", &TrafficGroup::groupType)
        .Field("respawnMode", &TrafficGroup::respawnMode)
        .Field("elementGuid", &TrafficGroup::elementGuid);
}

const std::string& TrafficGroup::ElementGUID()
{
    // Made once and then kept, so data stored under it still finds the group later.
    if (elementGuid.empty())
    {
        elementGuid = ToText(engine::Guid::New());
    }
    return elementGuid;
}

engine::Ref<TrafficPoint> TrafficGroup::FindPoint(int index) const
{
    // Compares the index of each point rather than using it as a position; of several equal ones
    // the first wins.
    const auto found = std::find_if(points.begin(), points.end(),
                                    [index](const auto& point) { return point->index == index; });
    return found != points.end() ? *found : nullptr;
}

void TrafficGroup::OnFirstFrame()
{
    // The manager may appear later than the group, so registration then waits for its event.
    if (TrafficManager::Instance() != nullptr)
    {
        Register();
    }
    else
    {
        TrafficManager::InstanceLoaded.Add(this, &TrafficGroup::Register);
    }
}

void TrafficGroup::Register()
{
    // Taken off first, so that another manager loading later does not register the group again.
    // This is also reached directly from OnFirstFrame, when nothing was added.
    TrafficManager::InstanceLoaded.Remove(this, &TrafficGroup::Register);
    TrafficManager::Instance()->RegisterGroup(*this);
}

std::shared_ptr<TrafficGroup::ParameterMap> TrafficGroup::SaveCoreParameters()
{
    // A new map for every save, so one handed out earlier is not changed by this one.
    elementParameters = std::make_shared<ParameterMap>();
    ElementParametersSaving();
    return elementParameters;
}

void TrafficGroup::LoadCoreParameters(std::shared_ptr<ParameterMap> parameters)
{
    // Without data the group keeps its present settings.
    if (parameters != nullptr)
    {
        elementParameters = std::move(parameters);
        ElementParametersLoaded();
    }
}

void TrafficGroup::ElementParametersSaving()
{
    // These keys must match those in ElementParametersLoaded. Two of them, groupID and GUID,
    // differ from the field names used in Describe.
    elementParameters->Set("groupID", id);
    elementParameters->Set("isClosed", isClosed);
    elementParameters->Set("drivingDirection", drivingDirection);
    elementParameters->Set("groupType", groupType);
    elementParameters->Set("respawnMode", respawnMode);
    // Goes through the getter, so a group without an identifier gets one before it is saved.
    elementParameters->Set("GUID", ElementGUID());
}

void TrafficGroup::ElementParametersLoaded()
{
    id = Parameter<int>("groupID");
    isClosed = Parameter<bool>("isClosed");
    ReadParameter("drivingDirection", drivingDirection);
    ReadParameter("groupType", groupType);
    ReadParameter("respawnMode", respawnMode);
    ReadParameter("GUID", elementGuid);
}

// --- What the level adds

void TrafficPointsData::Describe(engine::TypeBuilder<TrafficPointsData>& type)
{
    type.Property("PointParams", &TrafficPointsData::PointParams);
}

void TrafficGroupsDataElement::Describe(engine::TypeBuilder<TrafficGroupsDataElement>& type)
{
    type.Base<LevelElement>().Field("lastSerializedData",
                                    &TrafficGroupsDataElement::lastSerializedData);
}

void TrafficGroupsDataElement::OnFirstFrame()
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->RegisterData(*this);
    }
}

void TrafficGroupsDataElement::OnDestroy()
{
    // The manager may already be gone when the level is torn down.
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->RemoveData(*this);
    }
    LevelElement::OnDestroy();
}

void TrafficGroupsDataElement::ApplyTrafficPointData(TrafficPoint& point) const
{
    // There may be no data, no entry for this point, or an empty entry; in each case the point
    // keeps its settings.
    const auto* parameters =
        currentData != nullptr ? currentData->PointParams.Find(point.elementGuid) : nullptr;
    if (parameters != nullptr && *parameters != nullptr)
    {
        point.SetLevelParameters(**parameters);
    }
}

void TrafficGroupsDataElement::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    const auto points = engine::FindAll<TrafficPoint>();
    // No points means that the scenery is not loaded. Saving an empty set would lose the starts,
    // so the data stored last is decoded and passed on. If it is unreadable or empty, the
    // parameter is not set at all.
    if (points.empty())
    {
        if (const auto document = engine::FromBase64(lastSerializedData);
            document && !document->empty())
        {
            elementParameters->Set("trafficGroupData",
                                   engine::Deserialise<TrafficPointsData>(*document));
        }
        return;
    }
    auto data = std::make_shared<TrafficPointsData>();
    for (const engine::Ref<TrafficPoint>& point : points)
    {
        // Each point is stored by its identifier, the same key that ApplyTrafficPointData looks
        // up, so the order of the points does not matter.
        data->PointParams.Set(point->elementGuid, point->GetLevelParameters());
    }
    elementParameters->Set("trafficGroupData", data);
}

void TrafficGroupsDataElement::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // Wraps the value read in an object of its own, which replaces the data of an earlier load as
    // a whole.
    currentData =
        std::make_shared<TrafficPointsData>(Parameter<TrafficPointsData>("trafficGroupData"));
}

} // namespace VorurazIvoz::Traffic
