/*
 * Lists the fields of the small value types for a TypeBuilder. Each Describe receives the builder
 * for its own type and gives it pairs of a name and a member pointer in one chain of calls. No
 * values are read here, as a member pointer says where a field lies and not what it holds.
 */
#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/core/TypeBuilder.h"

namespace engine
{

void Vector2::Describe(TypeBuilder<Vector2>& type)
{
    type.Field("x", &Vector2::x).Field("y", &Vector2::y);
}

void Vector3::Describe(TypeBuilder<Vector3>& type)
{
    type.Field("x", &Vector3::x).Field("y", &Vector3::y).Field("z", &Vector3::z);
}

void Vector4::Describe(TypeBuilder<Vector4>& type)
{
    type.Field("x", &Vector4::x)
        .Field("y", &Vector4::y)
        .Field("z", &Vector4::z)
        .Field("w", &Vector4::w);
}

void Quaternion::Describe(TypeBuilder<Quaternion>& type)
{
    type.Field("x", &Quaternion::x)
        .Field("y", &Quaternion::y)
        .Field("z", &Quaternion::z)
        .Field("w", &Quaternion::w);
}

void Colour::Describe(TypeBuilder<Colour>& type)
{
    type.Field("r", &Colour::r)
        .Field("g", &Colour::g)
        .Field("b", &Colour::b)
        .Field("a", &Colour::a);
}

void Bounds::Describe(TypeBuilder<Bounds>& type)
{
    // Only the stored centre and size are listed; the corners are computed from them on request.
    type.Field("centre", &Bounds::centre).Field("size", &Bounds::size);
}

void Rect::Describe(TypeBuilder<Rect>& type)
{
    type.Field("x", &Rect::x)
        .Field("y", &Rect::y)
        .Field("width", &Rect::width)
        .Field("height", &Rect::height);
}

} // namespace engine
