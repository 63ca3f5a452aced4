/*
 * Computes places on the way from one traffic point to the next, either straight or along a Bezier
 * curve, and keeps the point known to the TrafficManager. A point registers on its first frame, or
 * once the manager reports itself loaded, and is taken off again when destroyed. GetPathPoint is
 * the base of the rest: the lists of places and the measured length both come from it, so the next
 * point has to be set before InitPointParameters runs. What is stored falls into two sets: shape
 * and place in the chain as element parameters, spawning as level parameters.
 */
#include "game/traffic/pointchain/TrafficPoint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/traffic/pointchain/TrafficManager.h"

using engine::Vector3;

namespace VorurazIvoz::Traffic
{

void Describe(engine::TypeBuilder<VehicleSpawningMode>& type)
{
    type.Value("RandomVehicle", VehicleSpawningMode::RandomVehicle)
        .Value("SpecificVehicle", VehicleSpawningMode::SpecificVehicle);
}

void Describe(engine::TypeBuilder<HandlesLock>& type)
{
    type.Value("AxisX", HandlesLock::AxisX)
        .Value("AxisY", HandlesLock::AxisY)
        .Value("AxisZ", HandlesLock::AxisZ)
        .Value("None", HandlesLock::None)
        .Value("RecommendedPosition", HandlesLock::RecommendedPosition);
}

void Describe(engine::TypeBuilder<TrafficPoint::TrafficPointType>& type)
{
    using Type = TrafficPoint::TrafficPointType;
    type.Value("RegularPoint", Type::RegularPoint)
        .Value("OptionalSpawnPoint", Type::OptionalSpawnPoint)
        .Value("CertainSpawnPoint", Type::CertainSpawnPoint);
}

void Describe(engine::TypeBuilder<TrafficPoint::PathType>& type)
{
    type.Value("Line", TrafficPoint::PathType::Line).Value("Curve", TrafficPoint::PathType::Curve);
}

void CurveData::Describe(engine::TypeBuilder<CurveData>& type)
{
    type.Field("p1", &CurveData::p1).Field("p2", &CurveData::p2);
}

CurveData::Serializable CurveData::GetSerializable() const
{
    return {engine::Array<float>{p1.x, p1.y, p1.z}, engine::Array<float>{p2.x, p2.y, p2.z}};
}

void CurveData::SetFromSerializable(const Serializable& points)
{
    // Points must hold two arrays of at least three floats, in the order that GetSerializable
    // writes them: p1, then p2.
    const auto point = [&](int number) {
        const engine::Array<float>& place = points[number];
        return Vector3{place[0], place[1], place[2]};
    };
    p1 = point(0);
    p2 = point(1);
}

void TrafficPoint::Describe(engine::TypeBuilder<TrafficPoint>& type)
{
    type.Base<NestedLevelElement>()
        .Field("index", &TrafficPoint::index)
        .Field("group", &TrafficPoint::group)
        .Field("pathType", &TrafficPoint::pathType)
        .Field("curveData", &TrafficPoint::curveData)
        .Field("symetricCurve", &TrafficPoint::symetricCurve)
        .Field("handlesLock", &TrafficPoint::handlesLock)
        .Field("elementGuid", &TrafficPoint::elementGuid)
        .Field("pointType", &TrafficPoint::pointType)
        .Field("vehicleSpawningMode", &TrafficPoint::vehicleSpawningMode)
        .Field("trafficVehicleType", &TrafficPoint::trafficVehicleType);
}

void TrafficPoint::OnFirstFrame()
{
    if (TrafficManager::Instance() != nullptr)
    {
        Register();
    }
    else
    {
        TrafficManager::InstanceLoaded.Add(this, &TrafficPoint::Register);
    }
}

void TrafficPoint::Register()
{
    // Comes first, so that a manager loaded later does not register the point a second time
    // through the event.
    TrafficManager::InstanceLoaded.Remove(this, &TrafficPoint::Register);
    TrafficManager::Instance()->RegisterPoint(*this);
}

void TrafficPoint::OnDestroy()
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->RemovePoint(*this);
    }
    NestedLevelElement::OnDestroy();
}

// --- The way to the next point

Vector3 TrafficPoint::GetPathPoint(float factor) const
{
    const Vector3 from = Transform().Position();
    // The last point of a chain has no way to measure, so every factor gives its own place.
    if (trafficPointNext == nullptr)
    {
        return from;
    }
    const Vector3 to = trafficPointNext->Transform().Position();
    // The handles are stored as offsets from their own ends and become places only here. With ends
    // at x = 0 and x = 10, a p1 of x = 2 and a p2 of x = -2 give control points at x = 2 and x =
    // 8. The offsets are added as they are, so turning a point does not turn its handle.
    return pathType == PathType::Line
               ? LerpUnclamped(from, to, factor)
               : Traffic_v2::TrafficUtils::Bezier3(from, to, from + curveData.p1, to + curveData.p2,
                                                   factor);
}

std::vector<Vector3> TrafficPoint::GetPathPoints(float interval) const
{
    // The interval must be above 0 and at most 1, since the count is divided by below. The cast
    // drops the fraction: 0.033 gives 30 steps and 31 places. Dividing by the count instead of
    // adding up intervals makes the last factor exactly 1, so the list ends at the next point.
    const int count = static_cast<int>(1.0f / interval);
    std::vector<Vector3> places;
    for (int number = 0; number <= count; ++number)
    {
        places.push_back(GetPathPoint(static_cast<float>(number) / static_cast<float>(count)));
    }
    return places;
}

std::vector<Vector3> TrafficPoint::GetPathPoints() const
{
    return GetPathPoints(pathType == PathType::Line ? 1.0f : 0.05f);
}

void TrafficPoint::InitPointParameters()
{
    // Starts from zero so that measuring again does not add to the old length; a point without a
    // next one keeps 0.
    PathLength = 0.0f;
    if (trafficPointNext == nullptr)
    {
        return;
    }
    // A straight way needs only its two ends. A curve is summed up as 30 chords, which can fall
    // slightly short of its true length.
    const std::vector<Vector3> places = GetPathPoints(pathType == PathType::Line ? 1.0f : 0.033f);
    for (std::size_t number = 1; number < places.size(); ++number)
    {
        PathLength += Distance(places[number - 1], places[number]);
    }
}

// --- Data

void TrafficPoint::SetLevelParameters(const ParameterMap& parameters)
{
    const auto read = [&]<class T>(const char* key, T& field) {
        const engine::Value* value = parameters.Find(std::string(key));
        // A key that is absent or holds another type leaves the field as it was, and the result
        // tells whether it was set.
        const T* content = value != nullptr ? value->As<T>() : nullptr;
        if (content != nullptr)
        {
            field = *content;
        }
        return content != nullptr;
    };
    bool isSpawnPoint = false;
    // The flag isSpawnPoint counts only where no pointType is given, and only if it is true;
    // GetLevelParameters writes pointType alone.
    if (!read("pointType", pointType) && read("isSpawnPoint", isSpawnPoint) && isSpawnPoint)
    {
        pointType = TrafficPointType::OptionalSpawnPoint;
    }
    read("vehicleSpawningMode", vehicleSpawningMode);
    read("trafficVehicleType", trafficVehicleType);
}

std::shared_ptr<TrafficPoint::ParameterMap> TrafficPoint::GetLevelParameters() const
{
    auto parameters = std::make_shared<ParameterMap>();
    parameters->Set(std::string("pointType"), pointType);
    parameters->Set(std::string("vehicleSpawningMode"), vehicleSpawningMode);
    parameters->Set(std::string("trafficVehicleType"), trafficVehicleType);
    return parameters;
}

void TrafficPoint::ElementParametersSaving()
{
    // The keys have to match those in ElementParametersLoaded; note that pathType goes under
    // "path" and elementGuid under "GUID".
    elementParameters->Set("index", index);
    elementParameters->Set("group", group);
    elementParameters->Set("path", pathType);
    elementParameters->Set("curveData", curveData.GetSerializable());
    elementParameters->Set("symetricCurve", symetricCurve);
    elementParameters->Set("GUID", elementGuid);
    elementParameters->Set("handlesLock", handlesLock);
}

void TrafficPoint::ElementParametersLoaded()
{
    index = Parameter<int>("index");
    group = Parameter<int>("group");
    pathType = Parameter<PathType>("path");
    curveData.SetFromSerializable(Parameter<CurveData::Serializable>("curveData"));
    symetricCurve = Parameter<bool>("symetricCurve");
    ReadParameter("GUID", elementGuid);
    ReadParameter("handlesLock", handlesLock);
}

} // namespace VorurazIvoz::Traffic
