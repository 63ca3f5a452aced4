/*
 * Drives a mission without a player and notes which pictures are due. Read waits for the menu to
 * open, makes the driver, and from then on either lets it play or takes its hands off while the
 * camera settles for a picture. The driver writes into the same input object whose report Read
 * returns. File names gather in a list until TakePictures empties it.
 */
#include "game/campaign/MissionShow.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <iostream>

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

bool IsOpen(const char* window)
{
    const engine::Ref<MenuWindow> menu = MenuManager::Instance().GetMenu(window);
    return menu != nullptr && menu->CurrentMenuState() == MenuWindow::MenuState::Open;
}

} // namespace

MissionShow::MissionShow(std::string newMission, std::string newPictures,
                         const std::string& ghostFile)
    : mission(std::move(newMission)),
      pictures(std::move(newPictures))
{
    // The parameter has been moved from by now, so the test has to read the member.
    if (!pictures.empty())
    {
        engine::CreateFolder(pictures);
    }
    if (!ghostFile.empty())
    {
        ghost.emplace(ghostFile);
    }
}

engine::InputReport MissionShow::Read()
{
    constexpr int timeToRead = 120; // frames
    if (driver == nullptr && IsOpen("Play"))
    {
        const Mission written = Mission::Load(mission);
        const float steps = static_cast<float>(written.steps.size());
        for (float step = 0.0f; step < steps; step += 1.0f)
        {
            // Two moments for each step, its start and its middle: two steps give 0, 0.25, 0.5,
            // 0.75 and then 1 for the finish. TakeNextPicture relies on this order when it takes
            // an even index for a start.
            moments.insert(moments.end(), {step / steps, (step + 0.5f) / steps});
        }
        moments.push_back(1.0f);
        driver = std::make_unique<MissionDriver>(input, written);
        driver->Begin();
    }
    else if (driver != nullptr && TakeNextPicture())
    {
        driver->LetGo();
    }
    else if (driver != nullptr)
    {
        driver->Play();
        if (ghost)
        {
            ghost->Note();
        }
    }
    constexpr int filmInterval = 180;   // frames
    constexpr int reportInterval = 600; // frames
    if (driver != nullptr && !pictures.empty() && frames % filmInterval == 0)
    {
        const std::string number = std::to_string(1000 + frames / filmInterval).substr(1);
        due.push_back(pictures + "/" + mission + "-" + number + ".png");
    }
    // Counts only once there is a driver. The film above tests the count first, so its picture 000
    // falls on the frame that makes the driver.
    if (driver != nullptr && ++frames % reportInterval == 0 && !driver->Result().isOver)
    {
        std::cout << mission << ": " << driver->Whereabouts() << std::endl;
    }
    // The equality lets the report and the ghost be written once, although the count goes on.
    if (driver != nullptr && driver->Result().isOver && ++framesAtEnd == timeToRead)
    {
        std::cout << mission << ": " << driver->Result().ToText() << std::endl;
        hasEnded = true;
        if (ghost)
        {
            ghost->Write(mission);
        }
    }
    return input.Read();
}

bool MissionShow::TakeNextPicture()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (pictures.empty() || level == nullptr || taken == moments.size())
    {
        return false;
    }
    const GameState state = level->GameState();
    const bool isDriving =
        (state == GameState::WaitingForPlayer || state == GameState::Playing) && !IsOpen("Comic");
    const bool isLast = taken + 1 == moments.size();
    const bool isStart = taken % 2 == 0 && !isLast; // of a step
    if (isLast ? state != GameState::EndGameAnimation
               : !isDriving || driver->Progress() < moments[taken])
    {
        return false;
    }
    const std::string file = pictures + "/" + mission + "-" + static_cast<char>('a' + taken);
    const int settled = isStart ? 90 : 1; // frames, until the camera stands behind the vehicle
    // For a vehicle with a cabin, a start has its view from behind at pose 90, changes the camera
    // at 91, has the cabin at 94 and changes back at 95. In the middle of a step these are 1, 2, 5
    // and 6.
    ++pose;
    if (pose == settled)
    {
        due.push_back(file + "-behind.png");
    }
    else if (GameSettings::Instance().levelSettings.VehicleType() == VehicleType::Binoculars)
    {
        pose = 0; // they have one view
        ++taken;
    }
    else if (pose == settled + 1)
    {
        CameraSettingsManager::Instance().ChangeCameraType(CameraType::Cabin);
    }
    else if (pose == settled + 4)
    {
        due.push_back(file + "-cabin.png");
    }
    else if (pose == settled + 5)
    {
        CameraSettingsManager::Instance().ChangeCameraType(CameraType::Outside);
        pose = 0;
        ++taken;
    }
    return isStart; // the driver waits only there
}
