#include "sdk/ui/tween/Equations.h"

#include "engine/core/Maths.h"

#include <array>
#include <cmath>

using engine::pi;

namespace
{

using Equation = float (*)(float t, float b, float c, float d);

/// Slows down to the middle, and speeds up from there.
float OutIn(Equation out, Equation in, float t, float b, float c, float d)
{
    return t < d / 2.0f ? out(t * 2.0f, b, c / 2.0f, d)
                        : in(t * 2.0f - d, b + c / 2.0f, c / 2.0f, d);
}

// The families that differ only in the power of the time.

float InPower(float power, float t, float b, float c, float d)
{
    return c * std::pow(t / d, power) + b;
}

float OutPower(float power, float t, float b, float c, float d)
{
    return c * (1.0f - std::pow(1.0f - t / d, power)) + b;
}

float InOutPower(float power, float t, float b, float c, float d)
{
    const float u = t / (d / 2.0f);
    return u < 1.0f ? c / 2.0f * std::pow(u, power) + b
                    : c / 2.0f * (2.0f - std::pow(2.0f - u, power)) + b;
}

constexpr float overshoot = 1.70158f;              ///< of the Back family
constexpr float longOvershoot = 1.70158f * 1.525f; ///< of its InOut curve

} // namespace

float Equations::EaseNone(float t, float b, float c, float d)
{
    return c * t / d + b;
}

float Equations::EaseInQuad(float t, float b, float c, float d)
{
    const float u = t / d;
    return c * u * u + b;
}

float Equations::EaseOutQuad(float t, float b, float c, float d)
{
    const float u = t / d;
    return -c * u * (u - 2.0f) + b;
}

float Equations::EaseInOutQuad(float t, float b, float c, float d)
{
    const float u = t / (d / 2.0f);
    return u < 1.0f ? c / 2.0f * u * u + b : -c / 2.0f * ((u - 1.0f) * (u - 3.0f) - 1.0f) + b;
}

float Equations::EaseOutInQuad(float t, float b, float c, float d)
{
    return OutIn(&EaseOutQuad, &EaseInQuad, t, b, c, d);
}

float Equations::EaseInCubic(float t, float b, float c, float d)
{
    return InPower(3.0f, t, b, c, d);
}

float Equations::EaseOutCubic(float t, float b, float c, float d)
{
    return OutPower(3.0f, t, b, c, d);
}

float Equations::EaseInOutCubic(float t, float b, float c, float d)
{
    return InOutPower(3.0f, t, b, c, d);
}

float Equations::EaseOutInCubic(float t, float b, float c, float d)
{
    return OutIn(&EaseOutCubic, &EaseInCubic, t, b, c, d);
}

float Equations::EaseInQuart(float t, float b, float c, float d)
{
    return InPower(4.0f, t, b, c, d);
}

float Equations::EaseOutQuart(float t, float b, float c, float d)
{
    return OutPower(4.0f, t, b, c, d);
}

float Equations::EaseInOutQuart(float t, float b, float c, float d)
{
    return InOutPower(4.0f, t, b, c, d);
}

float Equations::EaseOutInQuart(float t, float b, float c, float d)
{
    return OutIn(&EaseOutQuart, &EaseInQuart, t, b, c, d);
}

float Equations::EaseInQuint(float t, float b, float c, float d)
{
    return InPower(5.0f, t, b, c, d);
}

float Equations::EaseOutQuint(float t, float b, float c, float d)
{
    return OutPower(5.0f, t, b, c, d);
}

float Equations::EaseInOutQuint(float t, float b, float c, float d)
{
    return InOutPower(5.0f, t, b, c, d);
}

float Equations::EaseOutInQuint(float t, float b, float c, float d)
{
    return OutIn(&EaseOutQuint, &EaseInQuint, t, b, c, d);
}

float Equations::EaseInSine(float t, float b, float c, float d)
{
    return -c * std::cos(t / d * (pi / 2.0f)) + c + b;
}

float Equations::EaseOutSine(float t, float b, float c, float d)
{
    return c * std::sin(t / d * (pi / 2.0f)) + b;
}

float Equations::EaseInOutSine(float t, float b, float c, float d)
{
    return -c / 2.0f * (std::cos(pi * t / d) - 1.0f) + b;
}

float Equations::EaseOutInSine(float t, float b, float c, float d)
{
    return OutIn(&EaseOutSine, &EaseInSine, t, b, c, d);
}

float Equations::EaseInExpo(float t, float b, float c, float d)
{
    return t == 0.0f ? b : c * std::pow(2.0f, 10.0f * (t / d - 1.0f)) + b - c * 0.001f;
}

float Equations::EaseOutExpo(float t, float b, float c, float d)
{
    return t == d ? b + c : c * 1.001f * (1.0f - std::pow(2.0f, -10.0f * t / d)) + b;
}

float Equations::EaseInOutExpo(float t, float b, float c, float d)
{
    if (t == 0.0f)
    {
        return b;
    }
    if (t == d)
    {
        return b + c;
    }
    const float u = t / (d / 2.0f);
    return u < 1.0f ? c / 2.0f * std::pow(2.0f, 10.0f * (u - 1.0f)) + b - c * 0.0005f
                    : c / 2.0f * 1.0005f * (2.0f - std::pow(2.0f, -10.0f * (u - 1.0f))) + b;
}

float Equations::EaseOutInExpo(float t, float b, float c, float d)
{
    return OutIn(&EaseOutExpo, &EaseInExpo, t, b, c, d);
}

float Equations::EaseInCirc(float t, float b, float c, float d)
{
    const float u = t / d;
    return -c * (std::sqrt(1.0f - u * u) - 1.0f) + b;
}

float Equations::EaseOutCirc(float t, float b, float c, float d)
{
    const float u = t / d - 1.0f;
    return c * std::sqrt(1.0f - u * u) + b;
}

float Equations::EaseInOutCirc(float t, float b, float c, float d)
{
    const float u = t / (d / 2.0f);
    return u < 1.0f ? -c / 2.0f * (std::sqrt(1.0f - u * u) - 1.0f) + b
                    : c / 2.0f * (std::sqrt(1.0f - (u - 2.0f) * (u - 2.0f)) + 1.0f) + b;
}

float Equations::EaseOutInCirc(float t, float b, float c, float d)
{
    return OutIn(&EaseOutCirc, &EaseInCirc, t, b, c, d);
}

float Equations::EaseInElastic(float t, float b, float c, float d)
{
    const float u = t / d;
    if (t == 0.0f || u == 1.0f)
    {
        return t == 0.0f ? b : b + c;
    }
    const float period = d * 0.3f;
    const float wave = std::sin(((u - 1.0f) * d - period / 4.0f) * (2.0f * pi) / period);
    return -c * std::pow(2.0f, 10.0f * (u - 1.0f)) * wave + b;
}

float Equations::EaseOutElastic(float t, float b, float c, float d)
{
    const float u = t / d;
    if (t == 0.0f || u == 1.0f)
    {
        return t == 0.0f ? b : b + c;
    }
    const float period = d * 0.3f;
    const float wave = std::sin((t - period / 4.0f) * (2.0f * pi) / period);
    return c * std::pow(2.0f, -10.0f * u) * wave + c + b;
}

float Equations::EaseInOutElastic(float t, float b, float c, float d)
{
    const float u = t / (d / 2.0f);
    if (t == 0.0f || u == 2.0f)
    {
        return t == 0.0f ? b : b + c;
    }
    const float period = d * 0.45f;
    const float wave = std::sin(((u - 1.0f) * d - period / 4.0f) * (2.0f * pi) / period);
    return u < 1.0f ? -c / 2.0f * std::pow(2.0f, 10.0f * (u - 1.0f)) * wave + b
                    : c / 2.0f * std::pow(2.0f, -10.0f * (u - 1.0f)) * wave + c + b;
}

float Equations::EaseOutInElastic(float t, float b, float c, float d)
{
    return OutIn(&EaseOutElastic, &EaseInElastic, t, b, c, d);
}

float Equations::EaseInBack(float t, float b, float c, float d)
{
    const float u = t / d;
    return c * u * u * ((overshoot + 1.0f) * u - overshoot) + b;
}

float Equations::EaseOutBack(float t, float b, float c, float d)
{
    const float u = t / d - 1.0f;
    return c * (u * u * ((overshoot + 1.0f) * u + overshoot) + 1.0f) + b;
}

float Equations::EaseInOutBack(float t, float b, float c, float d)
{
    const float u = t / (d / 2.0f);
    if (u < 1.0f)
    {
        return c / 2.0f * u * u * ((longOvershoot + 1.0f) * u - longOvershoot) + b;
    }
    const float v = u - 2.0f;
    return c / 2.0f * (v * v * ((longOvershoot + 1.0f) * v + longOvershoot) + 2.0f) + b;
}

float Equations::EaseOutInBack(float t, float b, float c, float d)
{
    return OutIn(&EaseOutBack, &EaseInBack, t, b, c, d);
}

float Equations::EaseInBounce(float t, float b, float c, float d)
{
    return c - EaseOutBounce(d - t, 0.0f, c, d) + b;
}

float Equations::EaseOutBounce(float t, float b, float c, float d)
{
    constexpr float steepness = 7.5625f;
    constexpr float jumps = 2.75f;
    const float u = t / d;
    if (u < 1.0f / jumps)
    {
        return c * steepness * u * u + b;
    }
    const auto jump = [&](float middle, float height) {
        const float v = u - middle / jumps;
        return c * (steepness * v * v + height) + b;
    };
    if (u < 2.0f / jumps)
    {
        return jump(1.5f, 0.75f);
    }
    return u < 2.5f / jumps ? jump(2.25f, 0.9375f) : jump(2.625f, 0.984375f);
}

float Equations::EaseInOutBounce(float t, float b, float c, float d)
{
    return t < d / 2.0f ? EaseInBounce(t * 2.0f, 0.0f, c, d) * 0.5f + b
                        : EaseOutBounce(t * 2.0f - d, 0.0f, c, d) * 0.5f + c * 0.5f + b;
}

float Equations::EaseOutInBounce(float t, float b, float c, float d)
{
    return OutIn(&EaseOutBounce, &EaseInBounce, t, b, c, d);
}

float Equations::ChangeFloat(float t, float b, float c, float d, Ease ease)
{
    static constexpr std::array<Equation, 41> equations = {
        &EaseNone,        &EaseInQuad,       &EaseOutQuad,      &EaseInOutQuad,  &EaseOutInQuad,
        &EaseInCubic,     &EaseOutCubic,     &EaseInOutCubic,   &EaseOutInCubic, &EaseInQuart,
        &EaseOutQuart,    &EaseInOutQuart,   &EaseOutInQuart,   &EaseInQuint,    &EaseOutQuint,
        &EaseInOutQuint,  &EaseOutInQuint,   &EaseInSine,       &EaseOutSine,    &EaseInOutSine,
        &EaseOutInSine,   &EaseInExpo,       &EaseOutExpo,      &EaseInOutExpo,  &EaseOutInExpo,
        &EaseInCirc,      &EaseOutCirc,      &EaseInOutCirc,    &EaseOutInCirc,  &EaseInElastic,
        &EaseOutElastic,  &EaseInOutElastic, &EaseOutInElastic, &EaseInBack,     &EaseOutBack,
        &EaseInOutBack,   &EaseOutInBack,    &EaseInBounce,     &EaseOutBounce,  &EaseInOutBounce,
        &EaseOutInBounce,
    };
    const auto index = static_cast<std::size_t>(ease);
    return index < equations.size() ? equations[index](t, b, c, d) : 0.0f;
}

engine::Vector3 Equations::ChangeVector(float t, const engine::Vector3& b, const engine::Vector3& c,
                                        float d, Ease ease)
{
    return {ChangeFloat(t, b.x, c.x, d, ease), ChangeFloat(t, b.y, c.y, d, ease),
            ChangeFloat(t, b.z, c.z, d, ease)};
}

engine::Colour Equations::ChangeColor(float t, const engine::Colour& c1, const engine::Colour& c2,
                                      float d, Ease ease)
{
    return {ChangeFloat(t, c1.r, c2.r, d, ease), ChangeFloat(t, c1.g, c2.g, d, ease),
            ChangeFloat(t, c1.b, c2.b, d, ease), ChangeFloat(t, c1.a, c2.a, d, ease)};
}
