/*
 * Turns a bike's settings into text and back: sections in square brackets, key=value lines, and
 * comments behind a #. AllSections builds a table of keys whose functions reach straight into the
 * live components; loading and saving both walk it, so a key added there works in both directions.
 * LoadSetup first turns the values into Changes, then runs them in table order and ends with
 * TakeUp. SaveSetup edits the kept text through SaveValue, which leaves comments and unknown keys
 * standing. Torque rows and gear ratios vary in number and are handled outside the table.
 */
#include "game/motorbike/BikeSetup.h"

#include "engine/carphysics/ForceFeedback.h"
#include "engine/carphysics/FuelTank.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/AxisBikeController.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeWheel.h"
#include "game/motorbike/MobileBikeController.h"

using engine::Vector3;

namespace
{

// --- Values as they stand in the text

void Parse(const std::string& text, float& value)
{
    // Failing by exception is what ends a load: LoadSetup catches it while it is still collecting
    // Changes, so one bad number keeps all the other values from being set too.
    const std::optional<float> number = engine::ParseFloat(text, engine::NumberForm::Grouped);
    if (!number)
    {
        throw std::runtime_error("\"" + text + "\" is no number");
    }
    value = *number;
}

void Parse(const std::string& text, int& value)
{
    const std::optional<int> number = engine::ParseInt(text);
    if (!number)
    {
        throw std::runtime_error("\"" + text + "\" is no whole number");
    }
    value = *number;
}

void Parse(const std::string& text, bool& value)
{
    const std::optional<bool> flag = engine::ParseBool(text);
    if (!flag)
    {
        throw std::runtime_error("\"" + text + "\" is neither True nor False");
    }
    value = *flag;
}

void Parse(const std::string& text, Vector3& value)
{
    // The brackets may be missing, since they are only trimmed off. Parts after the third are
    // ignored.
    const std::vector<std::string> parts = engine::Split(engine::Trim(text, "() \t\r"), ",");
    if (parts.size() < 3)
    {
        throw std::runtime_error("\"" + text + "\" has fewer than three numbers");
    }
    Parse(parts[0], value.x);
    Parse(parts[1], value.y);
    Parse(parts[2], value.z);
}

std::string Write(float value)
{
    return engine::ToExactText(value);
}

std::string Write(int value)
{
    return std::to_string(value);
}

std::string Write(bool value)
{
    return value ? "True" : "False";
}

std::string Write(const Vector3& value)
{
    // Keeps to the form that Parse takes apart: brackets outside, commas between.
    return "(" + Write(value.x) + ", " + Write(value.y) + ", " + Write(value.z) + ")";
}

// --- Keys, and what they stand for

using Change = std::function<void()>;

// The functions hold references into components, so a Key can be used only as long as these live.
// AllSections makes new ones for each load and each save.
struct Key
{
    std::string name;

    /// Reads a value, and gives what sets it. Throws when it cannot be read.
    std::function<Change(const std::string&)> read;
    std::function<std::string()> write; ///< none for what is only read
};

/// A value that is reached by functions.
template <class T, class Getter, class Setter>
Key Property(std::string name, Getter get, Setter set)
{
    // Parsing happens in read, setting only in the Change it returns. A fault in the text
    // therefore shows before the setter has run. The getter and setter are copied into the
    // functions, because the Key outlives this call.
    return {std::move(name),
            [set](const std::string& text) -> Change {
                T value{};
                Parse(text, value);
                return [set, value] { set(value); };
            },
            [get] { return Write(T(get())); }};
}

template <class T>
Key Field(std::string name, T& field)
{
    // The field is held by reference and must be the component's own member; a local copy would be
    // gone by the time the key is used.
    return Property<T>(
        std::move(name), [&field] { return field; }, [&field](const T& value) { field = value; });
}

/// A value that is written by its name. Unknown names go to the last function.
template <class E, class Unknown>
Key Named(std::string name, E& field, Unknown handleUnknown)
{
    return {std::move(name),
            [&field, handleUnknown](const std::string& text) -> Change {
                const auto number = engine::TypeOf<E>().ValueNumber(text, true);
                if (!number)
                {
                    // Unlike an unreadable number, an unknown name does not end the load: the
                    // handler is told, the empty Change keeps the old value, and the other keys go
                    // on. The handler runs during reading, so its message appears even if the load
                    // fails later.
                    handleUnknown(engine::ToLower(text));
                    return [] {};
                }
                return [&field, number] { field = static_cast<E>(*number); };
            },
            [&field] { return engine::NameOf(field); }};
}

struct Section
{
    std::string name;
    std::vector<Key> keys;
};
using Sections = std::vector<Section>;

// --- All sections, in the order in which they are applied

void AddBody(Sections& sections, BikeDynamics& bike)
{
    engine::Rigidbody& body = *bike.GetComponent<engine::Rigidbody>();
    sections.push_back(
        {"body",
         {Property<float>(
              "weight", [&] { return body.Mass(); }, [&](float value) { body.SetMass(value); }),
          Property<float>(
              "drag", [&] { return body.Drag(); }, [&](float value) { body.SetDrag(value); }),
          Property<float>(
              "angularDrag", [&] { return body.AngularDrag(); },
              [&](float value) { body.SetAngularDrag(value); }),
          Field("weightRepartition", bike.frontRearWeightRepartition),
          Property<Vector3>(
              "centerOfMass", [&] { return bike.centerOfMass->LocalPosition(); },
              [&](const Vector3& value) { bike.SetCenterOfMass(&value); }),
          Field("inertiaFactor", bike.inertiaFactor), Field("useWheelie", bike.useWheelie),
          Field("disableOnSteer", bike.disableOnSteer), Field("useOnAllGears", bike.useOnAllGears),
          Field("wheelieStopForce", bike.wheelieStopForce),
          Field("maxWheelieAngle", bike.maxWheelieAngle),
          Field("wheelieCenterOfMass", bike.wheelieCenterOfMass),
          Field("chassisVerticalLean", bike.chassisVerticalLean),
          Field("chassisForwardHorizontalLean", bike.chassisForwardHorizontalLean),
          Field("chassisReverseHorizontalLean", bike.chassisReverseHorizontalLean)}});
}

void AddEngine(Sections& sections, BikeDrivetrain& engine)
{
    // The four figures for power and torque are passed over on loading when the text has torque
    // rows, but saving writes them in either case.
    sections.push_back(
        {"engine",
         {Field("minRPM", engine.minRPM), Field("maxRPM", engine.maxRPM),
          Field("maxPower", engine.maxPower), Field("maxPowerRPM", engine.maxPowerRPM),
          Field("maxTorque", engine.maxTorque), Field("maxTorqueRPM", engine.maxTorqueRPM),
          Field("canStall", engine.canStall), Field("revLimiter", engine.revLimiter),
          Field("revLimiterTime", engine.revLimiterTime),
          Field("engineInertia", engine.engineInertia),
          Field("engineFrictionFactor", engine.engineFrictionFactor),
          Field("engineOrientation", engine.engineOrientation),
          Field("fuelConsumptionAtCostantSpeed", engine.fuelConsumptionAtCostantSpeed),
          Field("fuelConsumptionSpeed", engine.fuelConsumptionSpeed)}});
}

void AddTransmission(Sections& sections, BikeDrivetrain& gearbox)
{
    // The gear ratios are not listed here because their number differs from gearbox to gearbox:
    // ReadGears loads them, and SaveSetup writes them. An unknown transmission type is passed over
    // without a message.
    Section section{
        "transmission",
        {Named("transmissionType", gearbox.transmission, [](const std::string&) {}),
         Field("finalDriveRatio", gearbox.finalDriveRatio),
         Field("drivetrainInertia", gearbox.drivetrainInertia),
         Field("shiftDownRPM", gearbox.shiftDownRPM), Field("shiftTime", gearbox.shiftTime),
         Field("engageRPM", gearbox.engageRPM), Field("disengageRPM", gearbox.disengageRPM),
         Field("clutchMaxTorque", gearbox.clutchMaxTorque), Field("shifter", gearbox.shifter),
         Field("automatic", gearbox.automatic), Field("autoReverse", gearbox.autoReverse),
         Field("autoClutch", gearbox.autoClutch)}};
    Key shiftUp = Field("shiftUpRPM", gearbox.shiftUpRPM);
    // The text "0" leaves the present shift speed as it is. The former read function is copied
    // into the new one first; calling shiftUp.read from inside would make it call itself.
    shiftUp.read = [read = shiftUp.read](const std::string& text) {
        return text == "0" ? Change([] {}) : read(text);
    };
    section.keys.push_back(std::move(shiftUp));
    sections.push_back(std::move(section));
}

void AddAxles(Sections& sections, BikeAxles& axles, const std::string& filePath)
{
    // The names become the ends of the section names, as in "brakes-frontAxle". SaveSetup spells
    // out the two wheel sections by itself, so a change here has to be made there as well.
    const std::pair<std::string, BikeAxle*> both[] = {{"frontAxle", &axles.frontAxle},
                                                      {"rearAxle", &axles.rearAxle}};
    for (const auto& [name, axle] : both)
    {
        sections.push_back(
            {"suspensions-" + name,
             {Field("suspensionTravel", axle->suspensionTravel),
              Field("suspensionRate", axle->suspensionRate), Field("bumpRate", axle->bumpRate),
              Field("reboundRate", axle->reboundRate),
              Field("fastBumpFactor", axle->fastBumpFactor),
              Field("fastReboundFactor", axle->fastReboundFactor),
              Field("maxSteeringAngle", axle->maxSteeringAngle)}});
        sections.push_back({"brakes-" + name,
                            {Field("brakeFrictionTorque", axle->brakeFrictionTorque),
                             Field("handbrakeFrictionTorque", axle->handbrakeFrictionTorque)}});
        // Takes a copy of the path, as the function lives on in the key after this call has ended.
        const auto warn = [filePath](const std::string& tyre) {
            engine::LogWarning("VantorBike: tire type \"" + tyre + "\" in setup file \"" +
                               filePath + "\" doesn't exist");
        };
        sections.push_back({"tires-" + name,
                            {Named("tireType", axle->tires, warn),
                             Field("forwardGripFactor", axle->forwardGripFactor),
                             Field("sidewaysGripFactor", axle->sidewaysGripFactor),
                             Field("tiresPressure", axle->tiresPressure),
                             Field("optimalTiresPressure", axle->optimalTiresPressure)}});
        // Without a wheel there is nothing for the keys to refer to, and a wheel section in the
        // text is not read. This has to stay the last section of the loop, since whatever followed
        // would be skipped too.
        if (axle->wheel == nullptr)
        {
            continue;
        }
        BikeWheel& wheel = *axle->wheel;
        engine::Transform& place = wheel.Transform();
        sections.push_back(
            {"wheels-" + name + "-wheel",
             {Property<Vector3>(
                  "position", [&place] { return place.LocalPosition(); },
                  [&place](const Vector3& value) { place.SetLocalPosition(value); }),
              Property<Vector3>(
                  "rotation", [&place] { return place.LocalEulerAngles(); },
                  [&place](const Vector3& value) { place.SetLocalEulerAngles(value); }),
              Field("useSphereCast", wheel.useSphereCast),
              Field("staticFenderModel", wheel.staticFenderModel),
              Field("RearFenderRotation", wheel.rearFenderRotation),
              Field("RearFenderRotationPosition", wheel.rearFenderRotationPosition),
              Field("mass", wheel.mass), Field("width", wheel.width),
              Field("bumpStopForceFactor", wheel.bumpStopForceFactor)}});
    }
}

void AddController(Sections& sections, const std::string& name, BikeController* rider)
{
    // A bike without this controller gets no such section: on loading its lines in the text are
    // passed over, on saving they stay as they are.
    if (rider == nullptr)
    {
        return;
    }
    sections.push_back({name + "Controller",
                        {Field("smoothInput", rider->smoothInput),
                         Field("throttleTime", rider->throttleTime),
                         Field("throttleReleaseTime", rider->throttleReleaseTime),
                         Field("maxThrottleInReverse", rider->maxThrottleInReverse),
                         Field("brakesTime", rider->brakesTime),
                         Field("brakesReleaseTime", rider->brakesReleaseTime),
                         Field("steerTime", rider->steerTime),
                         Field("steerReleaseTime", rider->steerReleaseTime),
                         Field("veloSteerTime", rider->veloSteerTime),
                         Field("veloSteerReleaseTime", rider->veloSteerReleaseTime),
                         Field("steerCorrectionFactor", rider->steerCorrectionFactor),
                         Field("steerAssistance", rider->steerAssistance),
                         Field("SteerAssistanceMinVelocity", rider->SteerAssistanceMinVelocity),
                         Field("TCS", rider->TCS),
                         Field("TCSThreshold", rider->TCSThreshold),
                         Field("TCSMinVelocity", rider->TCSMinVelocity),
                         Field("ABS", rider->ABS),
                         Field("ABSThreshold", rider->ABSThreshold),
                         Field("ABSMinVelocity", rider->ABSMinVelocity),
                         Field("ESP", rider->ESP),
                         Field("ESPStrength", rider->ESPStrength),
                         Field("ESPMinVelocity", rider->ESPMinVelocity)}});
}

void AddSurfaces(Sections& sections, BikeDynamics& bike)
{
    // The keys refer to the entries of the list itself, so it must not grow or shrink while the
    // sections are in use. Two entries of the same surface type would share one section: loading
    // sets both, and in saving the later one wins.
    for (carphysics::GroundSurface& surface : bike.physicMaterials)
    {
        sections.push_back(
            {"physicMaterials-" + engine::NameOf(surface.surfaceType),
             {Field("grip", surface.grip), Field("rollingFriction", surface.rollingFriction),
              Field("staticFriction", surface.staticFriction),
              Field("isSkidSmoke", surface.isSkidSmoke), Field("isSkidMark", surface.isSkidMark),
              Field("isDirty", surface.isDirty)}});
    }
}

void AddTanks(Sections& sections, BikeDynamics& bike)
{
    int number = 0;
    for (const auto& found : bike.GetComponentsInChildren<carphysics::FuelTank>())
    {
        // The keys capture the tank and not the loop's handle, which is gone after the loop. Tanks
        // are numbered from 1 in the order in which they are found, so a new order of the children
        // matches the text to other tanks.
        carphysics::FuelTank& tank = *found;
        sections.push_back(
            {"fuelTank-" + std::to_string(++number),
             {Property<float>(
                  "tankCapacity", [&tank] { return tank.TankCapacity(); },
                  [&tank](float value) { tank.SetTankCapacity(value); }),
              Property<float>(
                  "currentFuel", [&tank] { return tank.CurrentFuel(); },
                  [&tank](float value) { tank.SetCurrentFuel(value); }),
              Field("tankWeight", tank.tankWeight), Field("fuelDensity", tank.fuelDensity)}});
    }
}

void AddForceFeedback(Sections& sections, BikeDynamics& bike)
{
    // The switch "enabled" belongs to the bike, yet without a device it is neither read nor
    // written.
    if (const auto device = bike.GetComponent<carphysics::ForceFeedback>())
    {
        sections.push_back(
            {"forcefeedback",
             {Field("enabled", bike.enableForceFeedback), Field("factor", device->factor),
              Field("multiplier", device->multiplier),
              Field("smoothingFactor", device->smoothingFactor),
              Field("clampValue", device->clampValue),
              Field("invertForcefeedback", device->invertForceFeedback)}});
    }
}

void AddLimit(Section& section, const std::string& name, engine::JointLimit& limit)
{
    // The endings are added to names that may already end alike: "lowTwistLimit" gives the keys
    // "lowTwistLimitLimit", "lowTwistLimitBounciness" and "lowTwistLimitContactDistance". Saved
    // texts hold these names, so they cannot be tidied up without losing the values.
    section.keys.push_back(Field(name + "Limit", limit.limit));
    section.keys.push_back(Field(name + "Bounciness", limit.bounciness));
    section.keys.push_back(Field(name + "ContactDistance", limit.contactDistance));
}

void AddSpring(Section& section, const std::string& name, engine::JointSpring& spring)
{
    section.keys.push_back(Field(name + "Spring", spring.spring));
    section.keys.push_back(Field(name + "Damper", spring.damper));
}

void AddJoint(Sections& sections, engine::CharacterJoint& joint)
{
    // The order of the keys matters here. "autoConfigureConnectedAnchor" has to be applied before
    // the two keys that ask for it.
    Section section{
        "joint",
        {Property<Vector3>(
             "anchor", [&] { return joint.Anchor(); },
             [&](const Vector3& value) { joint.SetAnchor(value); }),
         Field("axis", joint.axis),
         Property<bool>(
             "autoConfigureConnectedAnchor", [&] { return joint.FindsConnectedAnchor(); },
             [&](bool value) { joint.SetFindsConnectedAnchor(value); }),
         // The joint finds both of these by itself, unless the key above says no.
         Property<Vector3>(
             "connectedAnchor", [&] { return joint.ConnectedAnchor(); },
             [&](const Vector3& value) {
                 // Asked when the Change runs, not when the text is read. If the text says False
                 // and gives an anchor, the False is already in force here and the anchor is
                 // taken; with the keys the other way round it could be dropped.
                 if (!joint.FindsConnectedAnchor())
                 {
                     joint.SetConnectedAnchor(value);
                 }
             }),
         Property<Vector3>(
             "swingAxis", [&] { return joint.swingAxis; },
             [&](const Vector3& value) {
                 joint.swingAxis = joint.FindsConnectedAnchor() ? joint.swingAxis : value;
             })}};
    AddSpring(section, "twistLimitSpring", joint.twistLimitSpring);
    AddLimit(section, "lowTwistLimit", joint.lowTwistLimit);
    AddLimit(section, "highTwistLimit", joint.highTwistLimit);
    AddSpring(section, "swingLimitSpring", joint.swingLimitSpring);
    AddLimit(section, "swing1Limit", joint.swing1Limit);
    AddLimit(section, "swing2Limit", joint.swing2Limit);
    section.keys.push_back(Field("enableProjection", joint.enableProjection));
    section.keys.push_back(Field("projectionDistance", joint.projectionDistance));
    section.keys.push_back(Field("projectionAngle", joint.projectionAngle));
    section.keys.push_back(Property<bool>(
        "enableCollision", [&] { return joint.LetsBodiesCollide(); },
        [&](bool value) { joint.SetLetsBodiesCollide(value); }));
    section.keys.push_back(Field("enablePreprocessing", joint.enablePreprocessing));
    sections.push_back(std::move(section));
}

Sections AllSections(BikeDynamics& bike, const std::string& filePath)
{
    // Which sections there are depends on the components the bike has at this moment. Drivetrain
    // and axles are taken for granted, while controllers, force feedback and joint may be missing.
    Sections sections;
    AddBody(sections, bike);
    AddEngine(sections, *bike.Drivetrain());
    AddTransmission(sections, *bike.Drivetrain());
    AddAxles(sections, *bike.Axles(), filePath);
    // Shared by both axles, and not to be mixed up with "brakes-frontAxle": FindSection looks for
    // the name with its closing bracket.
    sections.push_back({"brakes",
                        {Field("frontRearBrakeBalance", bike.frontRearBrakeBalance),
                         Field("frontRearHandBrakeBalance", bike.frontRearHandBrakeBalance)}});
    AddController(sections, "axis", bike.GetComponent<AxisBikeController>().Get());
    AddController(sections, "mobile", bike.GetComponent<MobileBikeController>().Get());
    AddController(sections, "external", bike.GetComponent<BikeController>().Get());
    AddSurfaces(sections, bike);
    AddTanks(sections, bike);
    AddForceFeedback(sections, bike);
    if (const auto joint = bike.GetComponent<engine::CharacterJoint>())
    {
        AddJoint(sections, *joint);
    }
    return sections;
}

// --- Values that need more than one line

constexpr const char* torqueCurve = "torque-curve";

/// The engine's figures, which hold without a torque table only.
bool IsInTorqueTable(const std::string& key)
{
    return key == "maxPower" || key == "maxPowerRPM" || key == "maxTorque" || key == "maxTorqueRPM";
}

/// Rows "torque-curve=rpm,torque" from anywhere in the text.
std::vector<engine::Vector2> ReadTorqueTable(const std::string& text)
{
    std::vector<engine::Vector2> rows;
    for (const std::string& line : engine::Split(text, "\n"))
    {
        // Cuts off the comment first, so "torque-curve=1000,80 # idle" becomes the row (1000, 80),
        // and a row behind a # is none at all.
        const std::string content = engine::Trim(line.substr(0, line.find('#')));
        if (!content.starts_with(torqueCurve))
        {
            continue;
        }
        const std::size_t equals = content.find('=');
        const std::size_t comma = content.find(',');
        if (equals == std::string::npos || comma == std::string::npos || comma < equals)
        {
            throw std::runtime_error("\"" + content + "\" is no torque-curve=rpm,torque");
        }
        engine::Vector2 row;
        Parse(content.substr(equals + 1, comma - equals - 1), row.x);
        Parse(content.substr(comma + 1), row.y);
        // Rows stay in the order of the text and are not sorted, so the text has to give them by
        // rising rpm.
        rows.push_back(row);
    }
    return rows;
}

Change TakeTorqueTable(std::vector<engine::Vector2> rows, BikeDrivetrain& engine)
{
    return [&engine, rows = std::move(rows)] {
        // No rows is a valid answer too: it turns the table off, and the engine goes back to its
        // figures.
        engine.engineTorqueFromFile = !rows.empty();
        engine.torqueRPMValues = rows;
        const auto strong = std::find_if(rows.rbegin(), rows.rend(),
                                         [](const engine::Vector2& row) { return row.y > 0.0f; });
        // A limit of 0 is replaced by the rpm of the last row that still has torque: (1000, 80),
        // (6000, 90), (7000, 0) give 6000. LoadSetup adds this Change behind those of the keys, so
        // a maxRPM from the text is already set here.
        if (engine.maxRPM == 0.0f && strong != rows.rend())
        {
            engine.maxRPM = strong->x;
        }
    };
}

/// "gears" makes a new gearbox, whose gears all need a ratio; without it single ratios change.
Change ReadGears(const BikeSetup& text, BikeDrivetrain& gearbox)
{
    // Works on a copy, so that a ratio which fails further down leaves the gearbox untouched.
    std::vector<float> ratios = gearbox.gearRatios;
    const std::string count = text.LoadValue("gears", "transmission");
    if (!count.empty())
    {
        constexpr int mostGears = 20;
        int gears = 0;
        Parse(count, gears);
        if (gears < 1 || gears > mostGears)
        {
            throw std::runtime_error("no gearbox has " + count + " gears");
        }
        // Two places more than gears, for reverse at 0 and neutral at 1: "gears=5" makes seven,
        // with first gear at 2. The zeros mark what the text still has to fill in.
        ratios.assign(static_cast<std::size_t>(gears) + 2, 0.0f);
    }
    for (std::size_t gear = 0; gear < ratios.size(); ++gear)
    {
        constexpr std::size_t neutral = 1;
        if (gear == neutral)
        {
            continue;
        }
        // Gear names count without reverse and neutral: place 0 is "gear-ratio-r", place 2 is
        // "gear-ratio-1".
        const std::string name =
            "gear-ratio-" + (gear == 0 ? std::string("r") : std::to_string(gear - neutral));
        const std::string value = text.LoadValue(name, "transmission");
        if (!value.empty())
        {
            Parse(value, ratios[gear]);
        }
        // Catches a ratio that was left out of a new gearbox, and likewise one that is written as
        // 0.
        if (ratios[gear] == 0.0f)
        {
            throw std::runtime_error("the gearbox needs " + name);
        }
    }
    return [&gearbox, ratios] { gearbox.gearRatios = ratios; };
}

/// Finds a text with nothing but blanks before it in its line: brackets in comments are no headers.
std::size_t FindAtLineStart(const std::string& text, const std::string& wanted, std::size_t from)
{
    // For each hit, the first character of its line that is no blank must be the hit itself. In "#
    // see [body]" that is the #, so the search goes on one character later.
    std::size_t place = text.find(wanted, from);
    while (place != std::string::npos)
    {
        const std::size_t line = text.rfind('\n', place) + 1; // 0 in the first one
        if (text.find_first_not_of(" \t", line) == place)
        {
            break;
        }
        place = text.find(wanted, place + 1);
    }
    return place;
}

/// Wheels and engine work with values that follow from the settings.
void TakeUp(BikeDynamics& bike)
{
    // Has to run after all Changes, because it works from the settings they have just written.
    bike.SetWheelsParams();
    bike.SetBrakes();
    bike.SetTiresType();
    bike.Drivetrain()->clutch.maxTorque = 0.0f; // found anew from the engine's torque
    bike.Drivetrain()->StartRoutine("Start");
}

} // namespace

void BikeSetup::Describe(engine::TypeBuilder<BikeSetup>&) {}

void BikeSetup::LoadSetup(const std::string& data)
{
    const engine::Ref<BikeDynamics> bike = GetComponent<BikeDynamics>();
    engine::Ref<engine::CharacterJoint> newJoint;
    try
    {
        if (data.empty())
        {
            throw std::runtime_error("(file data empty)");
        }
        // Kept before anything else, as FindSection and LoadValue search this member and not the
        // parameter.
        setupFileText = data;
        if (FindSection("joint") && GetComponent<engine::CharacterJoint>() == nullptr)
        {
            // The joint has to exist before AllSections is called, or its section would not be in
            // the table and the values in the text would be passed over.
            newJoint = &Object().AddComponent<engine::CharacterJoint>();
        }

        // Everything is read before anything changes.
        std::vector<Change> changes;
        std::vector<engine::Vector2> torque = ReadTorqueTable(setupFileText);
        for (const Section& section : AllSections(*bike, filePath))
        {
            for (const Key& key : section.keys)
            {
                const std::string value = LoadValue(key.name, section.name);
                // With a torque table these keys are not even parsed, so a bad number in one of
                // them does no harm then.
                const bool isReplaced = !torque.empty() && IsInTorqueTable(key.name);
                // A missing section, a missing key and a key without a value all come back empty,
                // and the field keeps what it has. A setup may thus hold only a few values.
                if (!value.empty() && !isReplaced)
                {
                    changes.push_back(key.read(value));
                }
            }
        }
        if (FindSection("engine"))
        {
            // Only with an engine section, even though the rows are gathered from the whole text.
            // A text without that section leaves the present torque source alone. The rows are
            // moved away here, so the loop above, which asks whether there are any, must come
            // first.
            changes.push_back(TakeTorqueTable(std::move(torque), *bike->Drivetrain()));
        }
        if (FindSection("transmission"))
        {
            changes.push_back(ReadGears(*this, *bike->Drivetrain()));
        }
        // In the order of collecting: first the keys section by section, then the torque table,
        // then the gears.
        for (const Change& change : changes)
        {
            change();
        }
        TakeUp(*bike);
    }
    catch (const std::runtime_error& error)
    {
        engine::LogError(std::string("VantorBike: error during setup loading ") + error.what());
        if (newJoint != nullptr)
        {
            // Takes back the one thing that was done to the bike before the reading was over.
            engine::DestroyNow(*newJoint);
        }
    }
}

void BikeSetup::SaveSetup()
{
    const BikeDrivetrain& gearbox = *GetComponent<BikeDrivetrain>();
    const BikeAxles& axles = *GetComponent<BikeAxles>();
    for (const Section& section : AllSections(*GetComponent<BikeDynamics>(), filePath))
    {
        for (const Key& key : section.keys)
        {
            SaveValue(key.name, key.write(), section.name);
        }
    }
    // Rows that the text already has are left as they stand; the table is written only where there
    // is none.
    if (gearbox.engineTorqueFromFile && ReadTorqueTable(setupFileText).empty())
    {
        std::string rows;
        for (const engine::Vector2& row : gearbox.torqueRPMValues)
        {
            rows += std::string("\n") + torqueCurve + "=" + Write(row.x) + "," + Write(row.y);
        }
        // The loop above has saved the engine's keys, so the section is sure to be there. Each row
        // begins with its own line break and can go directly behind the header.
        setupFileText.insert(FindSection("engine")->begin, rows);
    }
    for (const BikeAxle* axle : {&axles.frontAxle, &axles.rearAxle})
    {
        if (axle->wheel != nullptr) // for whoever reads the text: the wheel measures itself
        {
            const std::string section =
                axle == &axles.frontAxle ? "wheels-frontAxle-wheel" : "wheels-rearAxle-wheel";
            SaveValue("radius", Write(axle->wheel->radius), section);
            SaveValue("rimRadius", Write(axle->wheel->rimRadius), section);
        }
    }
    SaveValue("controller", "external", "controllerType");
    // Reverse and neutral are not counted, so seven ratios are written as 5 gears, to which
    // ReadGears adds the two again. The list must have at least two entries, or the unsigned
    // difference wraps around.
    SaveValue("gears", std::to_string(gearbox.gearRatios.size() - 2), "transmission");
    SaveValue("gear-ratio-r", Write(gearbox.gearRatios[0]), "transmission");
    // Starts at first gear. Neutral at place 1 has no line in the text, and ReadGears skips it as
    // well.
    for (std::size_t gear = 2; gear < gearbox.gearRatios.size(); ++gear)
    {
        SaveValue("gear-ratio-" + std::to_string(gear - 1), Write(gearbox.gearRatios[gear]),
                  "transmission");
    }
}

std::optional<BikeSetup::Span> BikeSetup::FindSection(const std::string& section) const
{
    const std::string header = "[" + section + "]";
    const std::size_t begin = FindAtLineStart(setupFileText, header, 0);
    if (begin == std::string::npos)
    {
        return std::nullopt;
    }
    // Searches from behind the section's own bracket, or it would find itself. In
    // "[body]\nweight=200\n[engine]" the span for body is 6 to 18. In the last section nothing is
    // found, and the end of the text takes its place. If a header appears twice, the first one
    // counts.
    const std::size_t next = FindAtLineStart(setupFileText, "[", begin + 1);
    return Span{begin + header.size(), std::min(next, setupFileText.size())};
}

std::optional<BikeSetup::Span> BikeSetup::FindValue(const std::string& parameter,
                                                    const Span& section) const
{
    for (std::size_t line = section.begin; line < section.end;)
    {
        const std::size_t end = std::min(setupFileText.find('\n', line), section.end);
        // The part that counts ends at the # or at the line's end. For "#weight=1" it is empty,
        // which is how a key that is commented out gets skipped.
        const std::size_t content = std::min(setupFileText.find('#', line), end);
        const std::size_t equals = setupFileText.find('=', line);
        // The search for the equals sign may run on into later lines, and this comparison rules
        // such a hit out. In "weight=200" the span covers just "200". The first line with the key
        // wins, and names must match in upper and lower case.
        if (equals < content &&
            engine::Trim(setupFileText.substr(line, equals - line)) == parameter)
        {
            return Span{equals + 1, content};
        }
        line = end + 1;
    }
    return std::nullopt;
}

std::string BikeSetup::LoadValue(const std::string& parameter, const std::string& section) const
{
    const std::optional<Span> keys = FindSection(section);
    const std::optional<Span> value = keys ? FindValue(parameter, *keys) : std::nullopt;
    return value ? engine::Trim(setupFileText.substr(value->begin, value->end - value->begin)) : "";
}

void BikeSetup::SaveValue(const std::string& parameter, const std::string& value,
                          const std::string& section)
{
    const std::string line = "\n" + parameter + "=" + value;
    const std::optional<Span> keys = FindSection(section);
    if (!keys)
    {
        // The blank line in front only separates sections, so an empty text starts with the header
        // at once.
        setupFileText += (setupFileText.empty() ? "[" : "\n\n[") + section + "]" + line;
        return;
    }
    if (const std::optional<Span> old = FindValue(parameter, *keys))
    {
        // The old value reaches up to the #, including the blanks before it. One blank is put
        // back, so that "weight=200 # kg" becomes "weight=210 # kg" and not "weight=210# kg".
        const bool hasComment = old->end < setupFileText.size() && setupFileText[old->end] == '#';
        setupFileText.replace(old->begin, old->end - old->begin, value + (hasComment ? " " : ""));
        return;
    }
    // Behind the last line of the section, before the blank ones.
    const std::size_t last = setupFileText.find_last_not_of(" \t\r\n", keys->end - 1);
    // The search backwards meets the header's closing bracket at the latest, so there is a place
    // even in an empty section. Blank lines before the next header stay behind the new line.
    setupFileText.insert(last + 1, line);
}

void VantorBikeSettingsProcessor::LoadSetting(const std::string& data, BikeDynamics& bikeDynamics)
{
    // LoadSetup looks for the bike's parts on its own object, so the helper has to sit on the bike
    // itself. It is needed for this one load only and goes right afterwards; errors in the text
    // are logged by LoadSetup and do not reach the caller.
    BikeSetup& setup = bikeDynamics.Object().AddComponent<BikeSetup>();
    setup.LoadSetup(data);
    engine::DestroyNow(setup);
}
