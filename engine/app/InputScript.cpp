/*
 * Turns a text file into timed steps and plays them into a ScriptedInput, which the game reads
 * like a device. The constructor parses the whole file and sorts the steps by time; each Read then
 * runs the steps that have come due and returns the resulting report. nextStep points at the first
 * step that has not run, which works only while the steps stay sorted. Pictures are merely queued
 * here, until the caller fetches their names with TakePictures and saves them.
 */
#include "engine/app/InputScript.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace engine
{

namespace
{

constexpr double tapLength = 0.1; ///< s

// The table goes first, then words that begin with Pad, then single characters as themselves:
// "Pad3" gives PadButton(3), "P" the key of that character. Where ParseInt finds no number after
// Pad, the button is 0. An empty name throws like an unknown one.
Key KeyNamed(const std::string& name)
{
    static const std::map<std::string, Key> keys = {
        {"Up", Key::Up},           {"Down", Key::Down},   {"Left", Key::Left},
        {"Right", Key::Right},     {"Space", Key::Space}, {"Return", Key::Return},
        {"Escape", Key::Escape},   {"Menu", Key::Menu},   {"Tab", Key::Tab},
        {"Shift", Key::LeftShift}, {"F1", Key::F1}};
    if (const auto known = keys.find(name); known != keys.end())
    {
        return known->second;
    }
    if (name.starts_with("Pad"))
    {
        return PadButton(ParseInt<int>(name.substr(3)).value_or(0));
    }
    if (name.size() != 1)
    {
        throw std::invalid_argument("there is no key \"" + name + "\"");
    }
    return KeyOf(name.front());
}

} // namespace

InputScript::InputScript(const std::string& file)
{
    std::istringstream lines(ReadTextFile(file));
    std::string line;
    // Blank lines and comment lines count too, so that the number in a message matches the file.
    for (int number = 1; std::getline(lines, line); ++number)
    {
        try
        {
            // Without a # find gives npos, and substr then keeps the whole line.
            ParseLine(line.substr(0, line.find('#')));
        }
        catch (const std::invalid_argument& error)
        {
            throw std::invalid_argument(file + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    // Stable, so that steps of the same time run in the order of the file. Sorting is needed even
    // for a tidy file, because a tap at 1.0 also adds a step at 1.1, which may belong behind the
    // lines that follow.
    std::stable_sort(steps.begin(), steps.end(),
                     [](const Step& a, const Step& b) { return a.time < b.time; });
}

void InputScript::ParseLine(const std::string& line)
{
    std::istringstream words(line);
    Step step;
    std::string action;
    if (!(words >> step.time >> action))
    {
        // A line of nothing but blanks, or one emptied by cutting its comment, is skipped. The \r
        // allows for files with Windows line ends.
        if (line.find_first_not_of(" \t\r") != std::string::npos)
        {
            throw std::invalid_argument("a line begins with a time and an action");
        }
        return;
    }
    static const std::map<std::string, Action> actions = {
        {"tap", Action::Down},      {"down", Action::Down},       {"move", Action::Move},
        {"up", Action::Up},         {"hold", Action::Hold},       {"release", Action::Release},
        {"tilt", Action::Tilt},     {"picture", Action::Picture}, {"plug", Action::Plug},
        {"unplug", Action::Unplug}, {"stick", Action::Stick},     {"size", Action::Size}};
    const auto known = actions.find(action);
    if (known == actions.end())
    {
        throw std::invalid_argument("there is no action \"" + action + "\"");
    }
    step.action = known->second;
    if (step.action == Action::Picture)
    {
        words >> step.file;
    }
    else if (step.action == Action::Tilt)
    {
        words >> step.tilt;
    }
    else if (step.action == Action::Stick || step.action == Action::Size)
    {
        words >> step.position.x >> step.position.y;
    }
    else if (step.action == Action::Hold || step.action == Action::Release)
    {
        std::string name;
        words >> name;
        step.key = KeyNamed(name);
    }
    else if (step.action != Action::Plug && step.action != Action::Unplug)
    {
        // A tap names no finger and keeps finger 0.
        if (action != "tap")
        {
            words >> step.finger;
        }
        if (step.action != Action::Up)
        {
            words >> step.position.x >> step.position.y;
        }
    }
    // A failed read leaves the stream failed, so this one check covers the reads of all branches
    // above.
    if (!words)
    {
        throw std::invalid_argument("\"" + action + "\" needs more words, or others");
    }
    steps.push_back(step);
    if (action == "tap")
    {
        // "1.0 tap 0.5 0.5" thus becomes Down at 1.0 and Up at 1.1, at the same place.
        step.time += tapLength;
        step.action = Action::Up;
        steps.push_back(step);
    }
}

void InputScript::Run(const Step& step)
{
    // Worked out when the step runs, not when it is parsed, so that it follows a change of size:
    // 0.5 is pixel 640 on a screen 1280 wide, and 512 after "size 1024 768".
    const Vector2 pixel{step.position.x * static_cast<float>(Screen::Width()),
                        step.position.y * static_cast<float>(Screen::Height())};
    switch (step.action)
    {
    case Action::Down:
        input.TouchDown(pixel, step.finger);
        break;
    case Action::Move:
        input.TouchMove(pixel, step.finger);
        break;
    case Action::Up:
        input.TouchUp(pixel, step.finger);
        break;
    case Action::Hold:
        input.Hold(step.key);
        break;
    case Action::Release:
        input.Release(step.key);
        break;
    case Action::Tilt:
        input.next.acceleration.x = step.tilt;
        break;
    case Action::Plug:
        input.next.pads.push_back({.id = 1, .name = "Pad"});
        break;
    case Action::Unplug:
        input.next.pads.clear();
        break;
    case Action::Stick:
        // Without a pad plugged in, the stick step does nothing.
        if (!input.next.pads.empty())
        {
            input.next.pads.front().leftStick = step.position;
        }
        break;
    case Action::Size:
        Screen::SetResolution(static_cast<int>(step.position.x), static_cast<int>(step.position.y),
                              false);
        break;
    case Action::Picture:
        pictures.push_back(step.file);
        break;
    }
}

InputReport InputScript::Read()
{
    // A long frame may make several steps due, and all of them run before the report is read.
    // HasEnded is asked first because it keeps the index in range.
    while (!HasEnded() && steps[nextStep].time <= Time::Real())
    {
        Run(steps[nextStep]);
        ++nextStep;
    }
    return input.Read();
}

bool InputScript::HasPictures() const
{
    return std::any_of(steps.begin(), steps.end(),
                       [](const Step& step) { return step.action == Action::Picture; });
}

std::vector<std::string> InputScript::TakePictures()
{
    // Leaves the list empty, which also makes IsPictureDue false again.
    return std::exchange(pictures, {});
}

} // namespace engine
