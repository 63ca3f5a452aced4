#pragma once

#include "engine/core/Component.h"

/// Base of components that stand beside a T while a level is edited.
template <class T>
class EditModeBehaviour : public engine::Component
{
};
