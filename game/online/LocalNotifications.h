#pragma once

#include "engine/core/Component.h"

/// Marks the object in the scene that local notifications were once sent from; scenes still have
/// it.
class LocalNotifications final : public engine::Component
{
};
