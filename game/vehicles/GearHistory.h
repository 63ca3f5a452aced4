/*
 * Keeps a timeline of gear values for the rewind. Follow ties three trackers to a drivetrain and a
 * controller through pairs of callbacks, one to read the present value and one to put an old one
 * back; Record, Show and Cut then reach them through a single list. The player's choice is split
 * in two: the last gear asked for outright, and whether the gearbox was choosing. Follow has to
 * come first, since the list is empty until then.
 */
#pragma once

#include "engine/core/Ref.h"
#include "game/rewind/TrackedValues.h"

#include <optional>

/// The past of a vehicle's gears: which was in, and which the player had chosen. Cars and
/// motorbikes have classes of their own for both, with the same members.
class GearHistory
{
public:
    GearHistory() = default;
    // Copying is barred because the callbacks hold this, and a copy's would still work on the
    // first object.
    GearHistory(const GearHistory&) = delete;
    GearHistory& operator=(const GearHistory&) = delete;

    /// Either may be null.
    template <class Drivetrain, class Controller>
    void Follow(engine::Ref<Drivetrain> drivetrain, engine::Ref<Controller> controller);

    void Clear() { values.Clear(); }
    void Record(float time) { values.Record(time); }
    void Show(float time) { values.Show(time); }
    void Cut(float time) { values.Cut(time); }

private:
    /// Puts the stick on the screen into the gear that was chosen.
    static void MoveGearStick(int target, int forward, int reverse);

    ValueChangeTracker<int> gearChanges;
    ValueChangeTracker<int> targetControllerGearChanges;
    ValueChangeTracker<bool> targetGearAutomaticChanges;
    TrackedValues values;
};

template <class Drivetrain, class Controller>
void GearHistory::Follow(engine::Ref<Drivetrain> drivetrain, engine::Ref<Controller> controller)
{
    static constexpr int forward = Controller::targetForwardValue;
    static constexpr int reverse = Controller::targetReverseValue;
    static constexpr int automatic = Controller::targetAutomaticValue;

    // Starting from an empty list lets Follow be called again without listing a tracker twice.
    values = {};
    if (drivetrain != nullptr)
    {
        values.Add(
            gearChanges,
            [this, drivetrain]() -> std::optional<int> {
                // Neutral is only passed through between two gears.
                const bool isBetween = drivetrain->gear == drivetrain->neutral;
                // Neutral does count while the history is empty, so that there is a first value.
                // Shifting from 2 through neutral to 3 yields 2, nothing, 3.
                return isBetween && !gearChanges.IsEmpty() ? std::nullopt
                                                           : std::optional(drivetrain->gear);
            },
            [drivetrain](int gear) {
                drivetrain->changingGear = false;
                drivetrain->gear = gear;
            });
    }
    if (controller != nullptr)
    {
        values.Add(
            targetControllerGearChanges,
            [this, controller]() -> std::optional<int> {
                if (controller->inputTargetGear != automatic)
                {
                    return controller->inputTargetGear;
                }
                // The marker for automatic is no gear to go back to, so a history that would begin
                // with it begins with forward instead.
                return targetControllerGearChanges.IsEmpty() ? std::optional(forward)
                                                             : std::nullopt;
            },
            [controller](int target) {
                controller->inputTargetGear = target;
                MoveGearStick(target, forward, reverse);
            });
        values.Add(
            targetGearAutomaticChanges,
            [controller] { return controller->inputTargetGear == automatic; },
            [drivetrain, controller](bool isAutomatic) {
                if (isAutomatic)
                {
                    controller->inputTargetGear = automatic;
                }
                // The reverse flag follows from the drivetrain's gear, so it is worked out anew
                // here and not recorded.
                if (drivetrain != nullptr)
                {
                    controller->reverse = drivetrain->automatic && drivetrain->autoReverse &&
                                          drivetrain->gear <= drivetrain->firstReverse;
                }
            });
    }
    values.Clear();
}
