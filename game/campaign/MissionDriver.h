#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "engine/input/InputSource.h"
#include "game/campaign/Mission.h"
#include "game/rewind/ValueChangeTracker.h"

#include <string>
#include <tuple>
#include <vector>

namespace engine
{
class Transform;
}

class Vehicle;

/// Plays a mission with the ordinary keys and touches, along the road that its file describes, as a
/// player does who knows the way. The tests win every mission with it, and the game can show it.
class MissionDriver
{
public:
    enum class Style
    {
        Good,
        Careful, ///< slow, as somebody who plays for the first time
        Careless ///< too fast, and blind to all others
    };

    /// What became of the mission so far.
    struct Report
    {
        bool isOver = false;
        int stars = 0;
        float seconds = 0.0f;
        int crashes = 0;
        float precision = 0.0f; ///< in the last bay, 0..1
        std::string end;        ///< where it was lost

        std::string ToText() const;
    };

    MissionDriver(engine::ScriptedInput& newInput, Mission newMission,
                  Style newStyle = Style::Good);

    /// Selects the mission and loads it; the menu has to be there.
    void Begin() const;

    /// Call before each frame.
    void Play();

    /// Takes hands and finger off, for whoever does something else now.
    void LetGo();

    const Report& Result() const { return report; }

    /// How much of the road is behind the vehicle, 0..1.
    float Progress() const;

    /// Where it is, for messages.
    std::string Whereabouts() const;

private:
    /// Looks after steps, windows and the end. False while nobody can drive.
    bool IsDriving();
    void BeginStep(std::size_t number);
    bool PressOpenWindows();
    void Press(const std::string& button);

    void Look();
    void FollowRoad();

    /// After a rewind it goes on from where it was at that time.
    void RememberWay();
    bool HasPassed(const engine::Vector2& place) const;
    bool MustStop() const;
    engine::Vector2 PointAhead(const engine::Vector2& place) const;
    bool Slide();
    float WayToOthers();
    void DriveTo(float distance, const engine::Vector2& way);
    void SlideTo(const engine::Vector2& way);
    bool MustTryAgain(const engine::Vector2& place);
    void LeaveBay();
    engine::Vector2 OutOfBay() const;
    void Reverse();
    void PushTrailer(const engine::Transform& trailer, float angle);
    void Fly();
    void UseDoors();
    void UseSiren();

    void Steer(float share);
    void Tap(float share, float& due, engine::Key less, engine::Key more);
    void Brake(bool isBraking);
    void Hold(engine::Key key, bool isHeld);
    void Touch(const engine::Vector2& place);
    void Lift();

    engine::ScriptedInput& input;
    const Mission mission;
    const Style style;
    Report report;
    std::string lastPlace; ///< while it was driving

    std::size_t stepNumber = 0;
    const Mission::Step* step = nullptr; ///< null until it has begun
    engine::Ref<Vehicle> vehicle;
    std::vector<int> waypointsBefore; ///< for each point of the road, those to visit up to it
    std::size_t next = 1;             ///< point of the road
    float steering = 0.0f;            ///< not tapped yet
    float pitching = 0.0f;            ///< the same, with an aeroplane's nose
    bool wasBack = false;             ///< at the last ring, after a crash
    float waited = 0.0f;              ///< for others, s
    bool isSqueezing = false;
    bool isReversing = false;
    bool isInReverse = false;
    bool isTryingAgain = false;                                  ///< to stand well in a bay
    ValueChangeTracker<std::tuple<std::size_t, bool, bool>> way; ///< the last point and manoeuvre
    float lastTime = 0.0f;                                       ///< on the level's clock, s
    float timeInBay = 0.0f;                                      ///< s
    float slideTime = 0.0f; ///< for which the hand brake is still pulled, s
    int touchFrames = 0;    ///< until the finger leaves the button
    float patience = 0.0f;  ///< before the next button, s
    engine::Vector2 finger;
    bool isTouching = false;
};
