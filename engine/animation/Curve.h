#pragma once

#include <initializer_list>
#include <optional>
#include <vector>

namespace engine
{

template <class T>
class TypeBuilder;

/// A point that a curve passes through. Without slopes the curve runs smoothly through it and
/// never overshoots its neighbours.
struct CurveKey
{
    float time = 0.0f;
    float value = 0.0f;
    std::optional<float> slopeBefore; ///< value per unit of time on the way to this key
    std::optional<float> slopeAfter;  ///< and on the way from it

    static void Describe(TypeBuilder<CurveKey>& type);
};

/// What a curve does before its first key and after its last.
enum class CurveEnd
{
    Hold,    ///< stays at the value of that key
    Repeat,  ///< starts again
    PingPong ///< runs back and forth
};

void Describe(TypeBuilder<CurveEnd>& type);

/// A value that changes over time or over any other quantity, drawn by an author through a few
/// keys: [[0, 0], [0.3, 1], [1, 0]]. To say what comes outside them as well:
/// {"keys": [[0, 0], [2, 1]], "after": "Repeat"}.
class Curve
{
public:
    Curve() = default;
    Curve(std::initializer_list<CurveKey> newKeys) { SetKeys(newKeys); }

    static Curve Constant(float value) { return {{0.0f, value}}; }

    /// 0 for a curve without keys.
    float Evaluate(float time) const;

    /// In the order of their times.
    const std::vector<CurveKey>& Keys() const { return keys; }
    void SetKeys(std::vector<CurveKey> newKeys);

    CurveEnd Before() const { return before; }
    CurveEnd After() const { return after; }
    void SetBefore(CurveEnd end);
    void SetAfter(CurveEnd end);

    static void Describe(TypeBuilder<Curve>& type);

private:
    /// Works out the slopes that the author left open.
    void FindSlopes();

    /// Brings a time outside the keys to the one inside that it stands for.
    float Inside(float time) const;

    std::vector<CurveKey> keys; ///< with their slopes as authored
    CurveEnd before = CurveEnd::Hold;
    CurveEnd after = CurveEnd::Hold;

    struct Slopes
    {
        float before = 0.0f;
        float after = 0.0f;
    };
    std::vector<Slopes> slopes; ///< one for each key
};

} // namespace engine
