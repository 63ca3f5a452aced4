/*
 * Holds the table of quality levels and the values in force. Choosing a level copies its row into
 * the state that Current hands out, so single changes never touch the table and are lost at the
 * next choice.
 */
#include "engine/render/QualitySettings.h"

#include "engine/core/OnePerWorld.h"

#include <algorithm>

namespace engine
{

namespace
{

struct State
{
    // Both members start from row 4, "Beautiful", and must name the same row.
    int level = 4;
    QualitySettings::Level values = QualitySettings::Levels()[4];
};

State& Chosen()
{
    return OnePerWorld([] { return new State; });
}

} // namespace

// Stands apart from the levels, so choosing one leaves it as it is.
int QualitySettings::frameRateTarget = 60;

const std::vector<QualitySettings::Level>& QualitySettings::Levels()
{
    // A level's number is its place here; a row put in earlier shifts those after it, and the
    // starting level with them.
    static const std::vector<Level> levels = {
        {"Fastest", 0.0f, 512, 1, false, 0, 0.4f},     {"Fast", 15.0f, 512, 1, false, 0, 0.7f},
        {"Simple", 25.0f, 512, 1, false, 1, 0.8f},     {"Good", 35.0f, 768, 1, true, 1, 1.0f},
        {"Beautiful", 45.0f, 896, 1, true, 1, 1.0f},   {"Shadowless", 0.0f, 512, 1, true, 1, 1.0f},
        {"Fantastic", 80.0f, 1536, 4, true, 1, 1.25f},
    };
    return levels;
}

std::vector<std::string> QualitySettings::Names()
{
    std::vector<std::string> names;
    for (const Level& level : Levels())
    {
        names.push_back(level.name);
    }
    return names;
}

int QualitySettings::CurrentLevel()
{
    return Chosen().level;
}

void QualitySettings::SetLevel(int index)
{
    const int last = static_cast<int>(Levels().size()) - 1;
    // An index out of range takes the nearest level: -1 gives 0 and 9 gives 6.
    Chosen().level = std::clamp(index, 0, last);
    Chosen().values = Levels()[static_cast<std::size_t>(Chosen().level)];
}

bool QualitySettings::SetLevel(std::string_view name)
{
    const auto found = std::find_if(Levels().begin(), Levels().end(),
                                    [name](const Level& level) { return level.name == name; });
    if (found == Levels().end())
    {
        return false;
    }
    SetLevel(static_cast<int>(found - Levels().begin()));
    return true;
}

QualitySettings::Level& QualitySettings::Current()
{
    return Chosen().values;
}

} // namespace engine
