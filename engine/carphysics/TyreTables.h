#pragma once

#include <array>
#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace carphysics
{

/// The tyres that one can buy, for front and rear wheels. Stored set-ups hold the numbers.
enum class TyreType : std::int32_t
{
    competition_front = 0,
    competition_rear = 1,
    supersport_front = 2,
    supersport_rear = 3,
    sport_front = 4,
    sport_rear = 5,
    touring_front = 6,
    touring_rear = 7,
    offroad_front = 8,
    offroad_rear = 9,
    truck_front = 10,
    truck_rear = 11,
    superbike_front = 12,
    superbike_rear = 13,
    dirtbike_front = 14,
    dirtbike_rear = 15
};
void Describe(engine::TypeBuilder<TyreType>& type);

/// The coefficients of a tyre's force curves, in the layout of the Magic Formula of 1989. Loads are
/// kN, slip angles degrees and slip ratios percent. As it is at first it is a plain road tyre.
struct TyreTables
{
    std::array<float, 15> lateral{1.5f,   -40.0f,   1600.0f, 2600.0f, 8.7f,   0.014f, -0.24f, 1.0f,
                                  -0.03f, -0.0013f, -0.06f,  -8.5f,   -0.29f, 17.8f,  -2.4f};
    std::array<float, 11> longitudinal{1.5f, -80.0f, 1950.0f, 23.3f,  390.0f, 0.05f,
                                       0.0f, 0.055f, -0.024f, 0.014f, 0.26f};
    std::array<float, 18> aligning{2.2f,     -3.9f,  -3.9f,  -1.26f,  -8.2f,  0.025f,
                                   0.0f,     0.044f, -0.58f, 0.18f,   0.043f, 0.048f,
                                   -0.0035f, -0.18f, 0.14f,  -1.029f, 0.27f,  -1.1f};
};

/// The tables of a type of tyre.
TyreTables TablesOf(TyreType type);

} // namespace carphysics
