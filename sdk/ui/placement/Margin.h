#pragma once

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Room around a thing, in units of the world. Left means towards +x, as the things of the
/// interface were once built by its back.
struct Margin
{
    float marginTop = 0.0f;
    float marginBottom = 0.0f;
    float marginLeft = 0.0f;
    float marginRight = 0.0f;

    static void Describe(engine::TypeBuilder<Margin>& type);
};
