#pragma once

#include "engine/render/Camera.h"
#include "game/ui/touch/DragObserver.h"
#include "tests/support/GameScene.h"

/// Something of the interface, 40 units wide, that does what the components say.
inline std::string Control(const std::string& name, float x, const std::string& components)
{
    return R"({"name": ")" + name + R"(", "position": [)" + std::to_string(x) +
           R"(, 0, 0], "components": [{"type": "BoxCollider", "size": [40, 40, 1]},
               {"type": "ObserverCollider"}, )" +
           components + "]}";
}

/// A game scene with an interface that fingers can touch: 200 units high, its middle at the origin.
class InterfaceScene : public GameScene
{
public:
    explicit InterfaceScene(const std::string& objects = "")
        : GameScene(R"({"name": "Touches", "position": [0, 0, -50], "components": [
              {"type": "Camera", "isOrthographic": true, "orthographicSize": 100},
              {"type": "DragObserver", "Cam": "."}]})" +
                    AndMore(objects))
    {
    }

    // Each takes a frame; places are those in the world.
    void Down(engine::Vector2 place, int finger = 0)
    {
        input->TouchDown(PixelAt(place), finger);
        Step();
    }
    void Move(engine::Vector2 place, int finger = 0)
    {
        input->TouchMove(PixelAt(place), finger);
        Step();
    }
    void Up(engine::Vector2 place, int finger = 0)
    {
        input->TouchUp(PixelAt(place), finger);
        Step();
    }
    void Tap(engine::Vector2 place)
    {
        Down(place);
        Up(place);
    }

    engine::Vector2 PixelAt(engine::Vector2 place) const
    {
        const engine::Vector3 pixel =
            DragObserver::Instance()->Cam->WorldToScreen({place.x, place.y, 0.0f});
        return {pixel.x, pixel.y};
    }
};
