#include "engine/RegisterTypes.h"

#include "engine/animation/RegisterTypes.h"
#include "engine/audio/RegisterTypes.h"
#include "engine/carphysics/RegisterTypes.h"
#include "engine/core/Type.h"
#include "engine/gui/RegisterTypes.h"
#include "engine/particles/RegisterTypes.h"
#include "engine/physics/RegisterTypes.h"
#include "engine/render/RegisterTypes.h"
#include "engine/sprites/RegisterTypes.h"

namespace engine
{

void RegisterEngineTypes()
{
    TypeRegistry& types = TypeRegistry::Instance();
    RegisterAnimationTypes(types);
    RegisterAudioTypes(types);
    RegisterParticleTypes(types);
    RegisterPhysicsTypes(types);
    RegisterRenderTypes(types);
    RegisterSpriteTypes(types);
    RegisterGuiTypes(types);
    carphysics::RegisterCarPhysicsTypes(types);
}

} // namespace engine
