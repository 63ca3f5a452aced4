#include "game/campaign/GhostWriter.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/Boat.h"
#include "game/level/GameManager.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

namespace
{

/// The driver of the tests is careful; a rival is not, and one who is followed must not hurry.
float Pace()
{
    const auto finish = VorurazIvoz::Gameplay::GameManager::Instance()->FinishMonitor();
    const bool isFollowed =
        finish != nullptr &&
        finish->GetComponent<VorurazIvoz::Levels::FollowVehicleFinish>() != nullptr;
    return isFollowed ? 1.06f : 0.9f; // of the driver's time
}

std::string Record(const engine::Vector3& place, const engine::Quaternion& turn, float time)
{
    std::ostringstream text;
    text << std::fixed << std::setprecision(2) << "    {\"BodyPosition_x\": " << place.x
         << ", \"BodyPosition_y\": " << place.y << ", \"BodyPosition_z\": " << place.z
         << std::setprecision(3) << ", \"BodyRotation_x\": " << turn.x
         << ", \"BodyRotation_y\": " << turn.y << ", \"BodyRotation_z\": " << turn.z
         << ", \"BodyRotation_w\": " << turn.w << std::setprecision(2)
         << ", \"FrameTime\": " << time * Pace() << "}";
    return text.str();
}

} // namespace

void GhostWriter::Note()
{
    constexpr float interval = 0.5f; // s
    const auto level = VorurazIvoz::Gameplay::GameManager::Instance();
    if (level == nullptr || level->Vehicle() == nullptr || !level->IsGameStarted() ||
        (!records.empty() && level->ElapsedTime() < lastTime + interval))
    {
        return;
    }
    lastTime = level->ElapsedTime();
    // It starts beside the player, and soon takes the same road. At sea there is room for both.
    constexpr float room = 3.0f;         // m
    constexpr float roomAtSea = 10.0f;   // m
    constexpr float timeToMerge = 10.0f; // s
    const engine::Transform& vehicle = level->Vehicle()->Transform();
    const bool isAtSea = vehicle.GetComponent<Boat>() != nullptr;
    const float aside = isAtSea ? roomAtSea : room * std::max(1.0f - lastTime / timeToMerge, 0.0f);

    // The ground beside a car slopes as the car does. The sea is level, however a boat heels.
    const engine::Quaternion slope =
        isAtSea ? engine::Quaternion::Euler(0.0f, vehicle.EulerAngles().y, 0.0f)
                : vehicle.Rotation();
    const auto beside = [&](const engine::Vector3& offset) {
        return vehicle.Position() + slope * (offset + engine::Vector3::Right() * aside);
    };
    records.push_back(Record(beside({}), vehicle.Rotation(), lastTime));

    // After the finish it makes room, and waits there to be seen.
    constexpr engine::Vector3 waitingPlace{3.5f, 0.0f, 8.0f}; // m
    constexpr float timeToGetThere = 1.2f;                    // s
    end = Record(beside(waitingPlace), vehicle.Rotation(), lastTime + timeToGetThere);
}

void GhostWriter::Write(const std::string& mission) const
{
    std::ostringstream text;
    text << std::fixed << std::setprecision(2) << "// Whom the player races in " << mission
         << ".\n{\"Count\": " << records.size() + 1 << ", \"Time\": " << lastTime * Pace()
         << ", \"Data\": [\n"
         << engine::Join(records, ",\n") << ",\n"
         << end << "]}\n";
    engine::WriteFile(file, text.str());
}
