/*
 * Makes the animation types known to the type registry and tells Resources how to read clips and
 * animator controllers.
 */
#include "engine/animation/RegisterTypes.h"

#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Curve.h"
#include "engine/animation/Gradient.h"
#include "engine/core/TypeBuilder.h"

namespace engine
{

void RegisterAnimationTypes(TypeRegistry& types)
{
    types.Add<Curve>("Engine");
    types.Add<CurveKey>("Engine");
    types.Add<CurveEnd>("Engine");
    types.Add<Gradient>("Engine");
    types.Add<GradientKey>("Engine");
    types.Add<Animation>("Engine");
    types.Add<Animator>("Engine");

    // Each reader is tied to a file ending of its own, parses the file as JSON and leaves the rest
    // to the type's Read.
    Resources::AddReader<AnimationClip>({".clip.json"}, [](const std::string& file) {
        return AnimationClip::Read(ReadJsonFile(file));
    });
    Resources::AddReader<AnimatorController>({".animator.json"}, [](const std::string& file) {
        return AnimatorController::Read(ReadJsonFile(file));
    });
}

} // namespace engine
