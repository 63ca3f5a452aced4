/*
 * Turns a moment of a tween into a value. ChangeFloat picks the curve by its Ease value, and
 * ChangeVector and ChangeColor do the same for values of several parts. The curves share one
 * signature, so one can stand in for another, and the class declares no data to carry over from
 * call to call. Apart from EaseNone they come in fours: In starts gently, Out ends gently, InOut
 * does both, and OutIn is slowest in the middle.
 */
#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"
#include "sdk/ui/tween/Ease.h"

/// The curves behind Ease. Each gives the value at a time t, from 0 to d, of something that starts
/// at b and changes by c. Nothing is clamped.
class Equations
{
public:
    /// The curve of an Ease value; 0 for a value that is none.
    static float ChangeFloat(float t, float b, float c, float d, Ease ease);

    /// The same for each part by itself.
    static engine::Vector3 ChangeVector(float t, const engine::Vector3& b, const engine::Vector3& c,
                                        float d, Ease ease);
    static engine::Colour ChangeColor(float t, const engine::Colour& c1, const engine::Colour& c2,
                                      float d, Ease ease);

    // A straight line: with b = 10, c = 20 and d = 4, t = 1 gives 15. c is the change and not the
    // end, so going from 10 down to 4 takes c = -6.
    static float EaseNone(float t, float b, float c, float d);

    // Follows the square of t / d: halfway in time, In has done a quarter of c and Out three
    // quarters.
    static float EaseInQuad(float t, float b, float c, float d);
    static float EaseOutQuad(float t, float b, float c, float d);
    static float EaseInOutQuad(float t, float b, float c, float d);
    static float EaseOutInQuad(float t, float b, float c, float d);

    // The third power: In has done an eighth of c at half time.
    static float EaseInCubic(float t, float b, float c, float d);
    static float EaseOutCubic(float t, float b, float c, float d);
    static float EaseInOutCubic(float t, float b, float c, float d);
    static float EaseOutInCubic(float t, float b, float c, float d);

    // The fourth power, a sixteenth at half time.
    static float EaseInQuart(float t, float b, float c, float d);
    static float EaseOutQuart(float t, float b, float c, float d);
    static float EaseInOutQuart(float t, float b, float c, float d);
    static float EaseOutInQuart(float t, float b, float c, float d);

    // The fifth power, 1/32 at half time.
    static float EaseInQuint(float t, float b, float c, float d);
    static float EaseOutQuint(float t, float b, float c, float d);
    static float EaseInOutQuint(float t, float b, float c, float d);
    static float EaseOutInQuint(float t, float b, float c, float d);

    static float EaseInSine(float t, float b, float c, float d);
    static float EaseOutSine(float t, float b, float c, float d);
    static float EaseInOutSine(float t, float b, float c, float d);
    static float EaseOutInSine(float t, float b, float c, float d);

    static float EaseInExpo(float t, float b, float c, float d);
    static float EaseOutExpo(float t, float b, float c, float d);
    static float EaseInOutExpo(float t, float b, float c, float d);
    static float EaseOutInExpo(float t, float b, float c, float d);

    // A quarter of a circle, got from a square root, so t has to stay within 0 to d to give a
    // number.
    static float EaseInCirc(float t, float b, float c, float d);
    static float EaseOutCirc(float t, float b, float c, float d);
    static float EaseInOutCirc(float t, float b, float c, float d);
    static float EaseOutInCirc(float t, float b, float c, float d);

    // Swings past the ends, so the receiver must bear values outside b to b + c.
    static float EaseInElastic(float t, float b, float c, float d);
    static float EaseOutElastic(float t, float b, float c, float d);
    static float EaseInOutElastic(float t, float b, float c, float d);
    static float EaseOutInElastic(float t, float b, float c, float d);

    // In first backs away behind b, and Out runs past b + c before it settles. A size that grows
    // from 0 can thus turn negative for a moment.
    static float EaseInBack(float t, float b, float c, float d);
    static float EaseOutBack(float t, float b, float c, float d);
    static float EaseInOutBack(float t, float b, float c, float d);
    static float EaseOutInBack(float t, float b, float c, float d);

    // Touches the end value several times on the way, so reaching it does not mean that the time
    // is up.
    static float EaseInBounce(float t, float b, float c, float d);
    static float EaseOutBounce(float t, float b, float c, float d);
    static float EaseInOutBounce(float t, float b, float c, float d);
    static float EaseOutInBounce(float t, float b, float c, float d);
};

/// Its name in the SDK.
using EquationsPMGUI = Equations;
