#include "engine/carphysics/TyreTables.h"

#include "engine/core/TypeBuilder.h"

namespace carphysics
{

namespace
{

/// How a tyre differs from the plain one.
struct Character
{
    float grip;      ///< greatest force
    float stiffness; ///< how soon it comes, by slip
};

/// By the number of the type.
constexpr Character characters[] = {
    {1.15f, 1.25f}, {1.18f, 1.25f}, // competition
    {1.08f, 1.15f}, {1.1f, 1.15f},  // supersport
    {1.0f, 1.05f},  {1.02f, 1.05f}, // sport
    {0.9f, 0.95f},  {0.92f, 0.95f}, // touring
    {0.8f, 0.75f},  {0.82f, 0.75f}, // offroad
    {0.72f, 0.8f},  {0.74f, 0.8f},  // truck
    {1.12f, 1.2f},  {1.15f, 1.2f},  // superbike
    {0.82f, 0.85f}, {0.86f, 0.85f}, // dirtbike
};

} // namespace

void Describe(engine::TypeBuilder<TyreType>& type)
{
    type.Value("competition_front", TyreType::competition_front)
        .Value("competition_rear", TyreType::competition_rear)
        .Value("supersport_front", TyreType::supersport_front)
        .Value("supersport_rear", TyreType::supersport_rear)
        .Value("sport_front", TyreType::sport_front)
        .Value("sport_rear", TyreType::sport_rear)
        .Value("touring_front", TyreType::touring_front)
        .Value("touring_rear", TyreType::touring_rear)
        .Value("offroad_front", TyreType::offroad_front)
        .Value("offroad_rear", TyreType::offroad_rear)
        .Value("truck_front", TyreType::truck_front)
        .Value("truck_rear", TyreType::truck_rear)
        .Value("superbike_front", TyreType::superbike_front)
        .Value("superbike_rear", TyreType::superbike_rear)
        .Value("dirtbike_front", TyreType::dirtbike_front)
        .Value("dirtbike_rear", TyreType::dirtbike_rear);
}

TyreTables TablesOf(TyreType type)
{
    const Character& character = characters[static_cast<std::size_t>(type)];
    TyreTables tables;
    for (const std::size_t peak : {1u, 2u})
    {
        tables.lateral[peak] *= character.grip;
        tables.longitudinal[peak] *= character.grip;
    }
    tables.lateral[3] *= character.stiffness;
    tables.longitudinal[3] *= character.stiffness;
    tables.longitudinal[4] *= character.stiffness;

    // Both shoulders are alike: rolling straight the tyre pulls to neither side.
    for (const std::size_t shift : {11u, 12u, 13u})
    {
        tables.lateral[shift] = 0.0f;
    }
    return tables;
}

} // namespace carphysics
