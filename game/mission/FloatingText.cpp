#include "game/mission/FloatingText.h"

#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/hud/TranslatePosition.h"

using engine::Vector3;

engine::SceneObject& CreateFloatingText(const engine::SceneObject& original,
                                        const std::string& text, engine::Transform& place,
                                        float ahead, const Vector3& offset)
{
    engine::SceneObject& instance = engine::Instantiate(original);
    if (const auto letters = instance.Transform().Child(0).GetComponent<engine::SpriteFont>())
    {
        letters->SetText(text);
    }

    constexpr float heightOutside = 6.0f; // m, like the other one
    constexpr float heightFromCabin = 5.0f;
    const Vector3 up = place.Up();

    TranslatePosition& follower = instance.AddComponent<TranslatePosition>();
    follower.worldTarget = &place;
    follower.targetOffsetCabCam = offset + place.Forward() * ahead + up * heightFromCabin;
    follower.targetOffsetOutsideCam = offset + up * heightOutside;
    follower.scaleWithDistance = true;
    follower.leastDistance = 24.0f;      // it would else fill the picture
    follower.highest = 0.7f;             // above are the clock, hints and messages
    follower.guiCamDepthOffset = 155.0f; // behind the windows, and behind the driving controls
    return instance;
}
