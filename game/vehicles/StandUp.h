#pragma once

namespace engine
{
class Rigidbody;
}

/// Puts a vehicle that has fallen over on its wheels again, where it lies and facing the same way
/// along the ground.
void StandUp(engine::Rigidbody& body);
