/*
 * Implements smoothing, vector and quaternion operations, matrices and axis-aligned boxes. Angles
 * go in and out in degrees and are turned into radians just for the trigonometric calls.
 * Quaternions carry half the angle of their turn, which explains the halving and doubling
 * throughout, and a quaternion and its negative mean the same rotation. Matrices hold their values
 * column by column, so the last four of the sixteen are the translation. Degenerate input, such as
 * a zero axis or a singular matrix, mostly gets a fixed result in place of a division by zero.
 */
#include "engine/core/Maths.h"

#include "engine/core/Geometry.h"

#include <array>

namespace engine
{

float SmoothDamp(float value, float target, float& velocity, float smoothTime, float deltaTime)
{
    if (deltaTime <= 0.0f)
    {
        return value;
    }
    // A critically damped spring; the decay is a cheap, stable approximation of exp(-x).
    const float frequency = 2.0f / std::max(0.0001f, smoothTime);
    // With smoothTime 0.5 and deltaTime 0.25 the frequency is 4, x is 1 and the decay is 1 /
    // 2.715, about 0.368. Going from 0 to 10 at rest, gap and push are both -10, so the result is
    // 10 - 20 * 0.368, about 2.6, and the velocity becomes about 14.7.
    const float x = frequency * deltaTime;
    const float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    const float gap = value - target;
    const float push = (velocity + frequency * gap) * deltaTime;
    velocity = (velocity - frequency * push) * decay;
    const float result = target + (gap + push) * decay;

    // Never pass the target.
    if ((target - value > 0.0f) == (result > target))
    {
        // The speed is dropped too, or the next call would start with one that leads past the
        // target.
        velocity = 0.0f;
        return target;
    }
    return result;
}

float SmoothDampAngle(float value, float target, float& velocity, float smoothTime, float deltaTime)
{
    // The target is restated relative to the value: from 350 to 10 it becomes 370. The result is
    // not wrapped, so it can leave the range 0 to 360.
    return SmoothDamp(value, value + DeltaAngle(value, target), velocity, smoothTime, deltaTime);
}

float Angle(const Vector3& a, const Vector3& b)
{
    const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    if (lengths < 1e-15f)
    {
        return 0.0f;
    }
    // Rounding can push the quotient slightly beyond 1, for which acos would return NaN; hence the
    // clamp.
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * radiansToDegrees;
}

Vector3 Project(const Vector3& vector, const Vector3& axis)
{
    const float squared = axis.SquaredLength();
    // Dividing by the squared length lets the axis have any length: (3, 4, 0) on (2, 0, 0) gives a
    // factor of 6 / 4 and so (3, 0, 0). A near-zero axis gives zero, which makes ProjectOnPlane
    // return its vector unchanged.
    return squared < 1e-15f ? Vector3() : axis * (Dot(vector, axis) / squared);
}

Vector3 ProjectOnPlane(const Vector3& vector, const Vector3& normal)
{
    return vector - Project(vector, normal);
}

Vector3 MoveTowards(const Vector3& value, const Vector3& target, float maxStep)
{
    const Vector3 way = target - value;
    const float length = way.Length();
    // The test for zero length matters when maxStep is negative, where the first test fails even
    // at the target. A negative step otherwise moves away from the target.
    return length <= maxStep || length == 0.0f ? target : value + way * (maxStep / length);
}

Vector3 SmoothDamp(const Vector3& value, const Vector3& target, Vector3& velocity, float smoothTime,
                   float deltaTime)
{
    // Each axis is smoothed and stopped on its own, so one can arrive while the others still move.
    return {SmoothDamp(value.x, target.x, velocity.x, smoothTime, deltaTime),
            SmoothDamp(value.y, target.y, velocity.y, smoothTime, deltaTime),
            SmoothDamp(value.z, target.z, velocity.z, smoothTime, deltaTime)};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis)
{
    const float half = degrees * degreesToRadians * 0.5f;
    const Vector3 part = axis.Normalised() * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::Euler(const Vector3& degrees)
{
    // The product of the three turns, without the many terms that are zero.
    const Vector3 half = degrees * degreesToRadians * 0.5f;
    const float sineX = std::sin(half.x);
    const float cosineX = std::cos(half.x);
    const float sineY = std::sin(half.y);
    const float cosineY = std::cos(half.y);
    // The turn about y times the turn about x. The turn about z is multiplied on the right below,
    // so the whole is y * x * z, the order that EulerAngles takes apart.
    const Quaternion yx{cosineY * sineX, sineY * cosineX, -(sineY * sineX), cosineY * cosineX};
    if (half.z == 0.0f)
    {
        return yx;
    }
    const float sineZ = std::sin(half.z);
    const float cosineZ = std::cos(half.z);
    return {yx.x * cosineZ + yx.y * sineZ, yx.y * cosineZ - yx.x * sineZ,
            yx.w * sineZ + yx.z * cosineZ, yx.w * cosineZ - yx.z * sineZ};
}

// Builds three perpendicular axes, the columns of a rotation matrix, and reads the quaternion from
// them. Forward is met exactly; up only settles the roll around it.
Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up)
{
    const Vector3 z = forward.Normalised();
    if (z.SquaredLength() == 0.0f)
    {
        return Identity();
    }
    Vector3 x = Cross(up, z).Normalised();
    if (x.SquaredLength() == 0.0f)
    {
        // Looking along the up axis: any right-hand side will do.
        return FromTo(Vector3::Forward(), z);
    }
    // Needs no normalising, as z and x are perpendicular and of unit length.
    const Vector3 y = Cross(z, x);

    const float trace = x.x + y.y + z.z;
    if (trace > 0.0f)
    {
        // Here s is four times w. The other branches do the same with x, y or z, whichever is
        // largest, so that the divisor never comes near zero. For a half turn about y the trace is
        // -1 and y.y is largest: s is 4 and the result is (0, 1, 0, 0).
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, 0.25f * s};
    }
    if (x.x > y.y && x.x > z.z)
    {
        const float s = std::sqrt(1.0f + x.x - y.y - z.z) * 2.0f;
        return {0.25f * s, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z)
    {
        const float s = std::sqrt(1.0f + y.y - x.x - z.z) * 2.0f;
        return {(y.x + x.y) / s, 0.25f * s, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1.0f + z.z - x.x - y.y) * 2.0f;
    return {(z.x + x.z) / s, (z.y + y.z) / s, 0.25f * s, (x.y - y.x) / s};
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to)
{
    const Vector3 a = from.Normalised();
    const Vector3 b = to.Normalised();
    const float cosine = Dot(a, b);
    if (cosine < -0.99999f)
    {
        // For opposite directions the cross product vanishes and gives no axis, so any axis
        // perpendicular to a serves for the half turn. The choice avoids a helper that is nearly
        // parallel to a.
        const Vector3 across = std::abs(a.x) < 0.9f ? Vector3::Right() : Vector3::Up();
        return AngleAxis(180.0f, Cross(a, across));
    }
    const Vector3 axis = Cross(a, b);
    // Normalising the cross product together with 1 + cosine yields the half angle without
    // trigonometry. At 90 degrees both parts have length 1 and become 0.7071, the sine and cosine
    // of 45 degrees.
    return Quaternion{axis.x, axis.y, axis.z, 1.0f + cosine}.Normalised();
}

Vector3 Quaternion::EulerAngles() const
{
    const Quaternion q = Normalised();
    const auto toDegrees = [](float radians) {
        const float degrees = Repeat(radians * radiansToDegrees, 360.0f);
        // Repeat can return 360 itself when a tiny negative angle is rounded; this keeps the
        // result below 360. An angle of -90 comes out as 270.
        return degrees >= 360.0f ? 0.0f : degrees;
    };

    const float sineX = 2.0f * (q.w * q.x - q.y * q.z);
    // The limit is about 89.9 degrees. Beyond it the arguments of atan2 for y and z come close to
    // zero, and asin could be given a value above 1.
    if (std::abs(sineX) > 0.999999f)
    {
        // Looking straight up or down: the turn about z is counted as one about y.
        return {toDegrees(std::copysign(pi * 0.5f, sineX)), toDegrees(2.0f * std::atan2(q.y, q.w)),
                0.0f};
    }
    return {toDegrees(std::asin(sineX)),
            toDegrees(
                std::atan2(2.0f * (q.w * q.y + q.x * q.z), 1.0f - 2.0f * (q.x * q.x + q.y * q.y))),
            toDegrees(
                std::atan2(2.0f * (q.w * q.z + q.x * q.y), 1.0f - 2.0f * (q.x * q.x + q.z * q.z)))};
}

Quaternion Quaternion::Normalised() const
{
    const float length = std::sqrt(Dot(*this, *this));
    // Too short to give a direction, so the result is no rotation at all.
    if (length < shortestNormalisable)
    {
        return Identity();
    }
    return {x / length, y / length, z / length, w / length};
}

float Angle(const Quaternion& a, const Quaternion& b)
{
    // The absolute value makes a quaternion and its negative count as equal, and the upper limit
    // keeps acos in its range.
    const float cosine = std::min(std::abs(Dot(a, b)), 1.0f);
    // Nearly equal rotations give exactly 0, which RotateTowards tests for before it divides.
    return cosine > equalRotationDot ? 0.0f : 2.0f * std::acos(cosine) * radiansToDegrees;
}

Quaternion Lerp(const Quaternion& from, const Quaternion& to, float factor)
{
    const float t = Clamp01(factor);
    // Flipping the sign of the target makes the blend take the shorter way round.
    const float sign = Dot(from, to) < 0.0f ? -1.0f : 1.0f;
    return Quaternion{from.x + (to.x * sign - from.x) * t, from.y + (to.y * sign - from.y) * t,
                      from.z + (to.z * sign - from.z) * t, from.w + (to.w * sign - from.w) * t}
        .Normalised();
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor)
{
    const float t = Clamp01(factor);
    const float dot = Dot(from, to);
    const float sign = dot < 0.0f ? -1.0f : 1.0f;
    const float cosine = std::abs(dot);
    // Below about 1.8 degrees of half angle the sine is too small to divide by well, and a
    // straight blend differs little.
    if (cosine > 0.9995f)
    {
        return Lerp(from, to, t);
    }
    const float angle = std::acos(cosine);
    const float sine = std::sin(angle);
    // The weights keep the turning speed even. For rotations 90 degrees apart the half angle is 45
    // degrees, and halfway both weights are 0.541. Nothing is normalised afterwards, so both
    // inputs must have unit length.
    const float a = std::sin((1.0f - t) * angle) / sine;
    const float b = std::sin(t * angle) / sine * sign;
    return {from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b,
            from.w * a + to.w * b};
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees)
{
    const float angle = Angle(from, to);
    // Slerp clamps the factor, so a large step ends at the target. With 90 degrees to go and a
    // step of 30 the factor is a third.
    return angle == 0.0f ? to : Slerp(from, to, maxDegrees / angle);
}

Matrix Matrix::Pose(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    // The columns are the scaled axes after rotation, so a point is scaled first, then rotated,
    // then moved.
    const Vector3 x = rotation * Vector3{scale.x, 0.0f, 0.0f};
    const Vector3 y = rotation * Vector3{0.0f, scale.y, 0.0f};
    const Vector3 z = rotation * Vector3{0.0f, 0.0f, scale.z};
    return {{x.x, x.y, x.z, 0.0f, y.x, y.y, y.z, 0.0f, z.x, z.y, z.z, 0.0f, position.x, position.y,
             position.z, 1.0f}};
}

Matrix Matrix::Perspective(float verticalFieldOfView, float aspect, float near, float far)
{
    const float zoom = 1.0f / std::tan(verticalFieldOfView * degreesToRadians * 0.5f);
    // The single 1 copies z into w, by which Project divides. With near 1 and far 3 the depth
    // terms are 2 and -3: z = 1 gives -1 / 1 = -1 and z = 3 gives 3 / 3 = 1.
    return {{zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0,
             -2.0f * far * near / (far - near), 0}};
}

Matrix Matrix::Orthographic(float halfHeight, float aspect, float near, float far)
{
    // Here w stays 1, so depth is linear: near 1 and far 3 give z - 2, which runs from -1 to 1.
    return {{1.0f / (halfHeight * aspect), 0, 0, 0, 0, 1.0f / halfHeight, 0, 0, 0, 0,
             2.0f / (far - near), 0, 0, 0, -(far + near) / (far - near), 1}};
}

Matrix Matrix::operator*(const Matrix& other) const
{
    Matrix result;
    for (int column = 0; column < 4; ++column)
    {
        for (int row = 0; row < 4; ++row)
        {
            // The product applies the other matrix to a point first and this one second.
            result.At(row, column) =
                At(row, 0) * other.At(0, column) + At(row, 1) * other.At(1, column) +
                At(row, 2) * other.At(2, column) + At(row, 3) * other.At(3, column);
        }
    }
    return result;
}

Vector3 Matrix::Project(const Vector3& point) const
{
    const float w = At(3, 0) * point.x + At(3, 1) * point.y + At(3, 2) * point.z + At(3, 3);
    // Point leaves out the bottom row, so w is computed here. A point with w = 0 has no finite
    // image and gives zero.
    return w == 0.0f ? Vector3() : Point(point) / w;
}

Matrix Matrix::Inverse() const
{
    const std::array<float, 16> m = std::to_array(values);
    // The 2 by 2 determinants of the upper and the lower half.
    const float a0 = m[0] * m[5] - m[1] * m[4];
    const float a1 = m[0] * m[6] - m[2] * m[4];
    const float a2 = m[0] * m[7] - m[3] * m[4];
    const float a3 = m[1] * m[6] - m[2] * m[5];
    const float a4 = m[1] * m[7] - m[3] * m[5];
    const float a5 = m[2] * m[7] - m[3] * m[6];
    const float b0 = m[8] * m[13] - m[9] * m[12];
    const float b1 = m[8] * m[14] - m[10] * m[12];
    const float b2 = m[8] * m[15] - m[11] * m[12];
    const float b3 = m[9] * m[14] - m[10] * m[13];
    const float b4 = m[9] * m[15] - m[11] * m[13];
    const float b5 = m[10] * m[15] - m[11] * m[14];

    // Only an exact zero counts as singular below; a matrix close to singular gives very large
    // values instead.
    const float determinant = a0 * b5 - a1 * b4 + a2 * b3 + a3 * b2 - a4 * b1 + a5 * b0;
    if (determinant == 0.0f)
    {
        return {{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}};
    }
    const float d = 1.0f / determinant;
    // These are the cofactors over the determinant. For scales 2, 4 and 5, a0 is 8, b5 is 5 and
    // the determinant 40, so the first value is 4 * 5 / 40 = 0.5.
    return {{(m[5] * b5 - m[6] * b4 + m[7] * b3) * d, (-m[1] * b5 + m[2] * b4 - m[3] * b3) * d,
             (m[13] * a5 - m[14] * a4 + m[15] * a3) * d, (-m[9] * a5 + m[10] * a4 - m[11] * a3) * d,
             (-m[4] * b5 + m[6] * b2 - m[7] * b1) * d, (m[0] * b5 - m[2] * b2 + m[3] * b1) * d,
             (-m[12] * a5 + m[14] * a2 - m[15] * a1) * d, (m[8] * a5 - m[10] * a2 + m[11] * a1) * d,
             (m[4] * b4 - m[5] * b2 + m[7] * b0) * d, (-m[0] * b4 + m[1] * b2 - m[3] * b0) * d,
             (m[12] * a4 - m[13] * a2 + m[15] * a0) * d, (-m[8] * a4 + m[9] * a2 - m[11] * a0) * d,
             (-m[4] * b3 + m[5] * b1 - m[6] * b0) * d, (m[0] * b3 - m[1] * b1 + m[2] * b0) * d,
             (-m[12] * a3 + m[13] * a1 - m[14] * a0) * d,
             (m[8] * a3 - m[9] * a1 + m[10] * a0) * d}};
}

void Bounds::Encapsulate(const Vector3& point)
{
    // An empty box takes part as the point at the origin: adding (2, 0, 0) to it gives centre (1,
    // 0, 0) and size (2, 0, 0).
    const Vector3 min = Min();
    const Vector3 max = Max();
    *this =
        FromMinMax({std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)},
                   {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)});
}

void Bounds::Encapsulate(const Bounds& other)
{
    // Read before this box changes, since the other box may be this very one.
    const Vector3 otherMax = other.Max();
    Encapsulate(other.Min());
    Encapsulate(otherMax);
}

bool Bounds::Contains(const Vector3& point) const
{
    const Vector3 min = Min();
    const Vector3 max = Max();
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y &&
           point.z >= min.z && point.z <= max.z;
}

bool Bounds::Intersects(const Bounds& other) const
{
    // Boxes meet only if their ranges overlap on all three axes; a gap on one is enough to part
    // them.
    const Vector3 min = Min();
    const Vector3 max = Max();
    const Vector3 otherMin = other.Min();
    const Vector3 otherMax = other.Max();
    return min.x <= otherMax.x && max.x >= otherMin.x && min.y <= otherMax.y &&
           max.y >= otherMin.y && min.z <= otherMax.z && max.z >= otherMin.z;
}

Bounds Bounds::Moved(const Matrix& matrix) const
{
    const Vector3 half = Extents();
    // Absolute values add up the furthest reach along each axis without visiting eight corners,
    // and keep sizes positive under mirroring. A cube of half size 1 turned 45 degrees about z
    // reaches 1.414 along x and y. Repeated moves can therefore make a box grow.
    const auto reach = [&](int row) {
        return std::abs(matrix.At(row, 0)) * half.x + std::abs(matrix.At(row, 1)) * half.y +
               std::abs(matrix.At(row, 2)) * half.z;
    };
    return {matrix.Point(centre), Vector3{reach(0), reach(1), reach(2)} * 2.0f};
}

} // namespace engine
