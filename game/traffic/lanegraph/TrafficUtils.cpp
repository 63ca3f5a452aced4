#include "game/traffic/lanegraph/TrafficUtils.h"

#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <limits>

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

float TrafficUtils::Range(float baseMin, float baseMax, float targetMin, float targetMax, float t)
{
    if (std::abs(baseMin - baseMax) <= std::numeric_limits<float>::denorm_min())
    {
        baseMax += 0.001f;
    }
    const float clamped = std::max(baseMin, std::min(t, baseMax));
    const float progress = (clamped - baseMin) / (baseMax - baseMin);
    return engine::Lerp(targetMin, targetMax, progress);
}

Vector3 TrafficUtils::Bezier3(const Vector3& start, const Vector3& end, const Vector3& control1,
                              const Vector3& control2, float time)
{
    return start + (control1 - start) * (3.0f * time) +
           (start - control1 * 2.0f + control2) * (3.0f * time * time) +
           (end - control2 * 3.0f + control1 * 3.0f - start) * (time * time * time);
}

float TrafficUtils::Bezier2Length(const Vector3& start, const Vector3& end, const Vector3& control,
                                  float step)
{
    if (step > 1.0f)
    {
        return 0.0f;
    }
    float length = 0.0f;
    float time = 0.0f;
    do
    {
        length +=
            Distance(Bezier2(start, end, control, time + step), Bezier2(start, end, control, time));
        time += step;
    } while (time <= 1.0f - step);
    return length;
}

Vector3 TrafficUtils::ClosestPointOnLine(const Vector3& p1, const Vector3& p2, const Vector3& p3)
{
    const Vector3 direction = (p2 - p1).Normalised();
    return p1 + direction * Dot(p3 - p1, direction);
}

bool TrafficUtils::IsNeighbor(const engine::Ref<TrafficLineGroup>& toCheck,
                              const engine::Ref<TrafficLineGroup>& neighbor)
{
    if (toCheck == nullptr || neighbor == nullptr)
    {
        return false;
    }
    const auto& lanes = neighbor->SideLines();
    return std::find(lanes.begin(), lanes.end(), toCheck) != lanes.end();
}

} // namespace VorurazIvoz::Traffic_v2
