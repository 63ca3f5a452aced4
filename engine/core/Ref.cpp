#include "engine/core/Ref.h"

#include <string>
#include <vector>

namespace engine
{

namespace
{

constexpr std::uint32_t neverAlive = 0xFFFFFFFF;

/// The slots of all lives. Kept for the whole process, since statics hold references until its end.
struct LifeTable
{
    std::vector<std::uint32_t> generations{neverAlive};
    std::vector<std::uint32_t> freeSlots;
};

LifeTable& Table()
{
    static LifeTable* table = new LifeTable;
    return *table;
}

std::uint32_t noSlots[1] = {neverAlive};

} // namespace

std::uint32_t* Referable::generations = noSlots;

LifeId Referable::BeginLife()
{
    LifeTable& table = Table();
    if (table.freeSlots.empty())
    {
        table.generations.push_back(1);
        generations = table.generations.data();
        return {static_cast<std::uint32_t>(table.generations.size() - 1), 1};
    }
    const std::uint32_t index = table.freeSlots.back();
    table.freeSlots.pop_back();
    return {index, table.generations[index]};
}

void Referable::EndLife()
{
    if (!IsAlive(life))
    {
        return;
    }
    // A slot that has used up its generations is retired, so that no old reference revives.
    if (++generations[life.index] != neverAlive)
    {
        Table().freeSlots.push_back(life.index);
    }
}

Referable::~Referable()
{
    EndLife();
}

void ThrowMissingReference(std::string_view type)
{
    constexpr std::string_view parameter = "T = ";
    if (const std::size_t start = type.find(parameter); start != std::string_view::npos)
    {
        type = type.substr(start + parameter.size());
        type = type.substr(0, type.find_last_of(']'));
    }
    throw MissingReference("a reference to " + std::string(type) +
                           " was followed whose target is absent or destroyed");
}

} // namespace engine
