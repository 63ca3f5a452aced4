#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "game/ui/touch/TouchSurface.h"

#include <vector>

class BoundsObject;
class MapElement;
class ScenodeAnimation;

/// A map that one finger moves and two make larger and smaller. It always covers the screen. What
/// is put on it stands in numbered places.
class MapTouchSurface final : public TouchSurface
{
public:
    static void Describe(engine::TypeBuilder<MapTouchSurface>& type);

    /// Puts something into a place.
    void ParentElement(engine::Transform& element, std::size_t place);

    /// Brings a place into the middle of the screen, as far as the map reaches.
    void SetActiveElement(std::size_t place, bool animate);
    void SetActiveElement(const engine::Component& button, bool animate);
    void SetActiveElement(const engine::Vector3& target, bool animate);

    void ApplyNewScale(float scale);

    /// Where the map must stand so that it covers the screen.
    engine::Vector3 ClampPosition(const engine::Vector3& position) const;

    /// Measures the screen anew.
    void GetCameraBounds();

    bool IsInitialized() const { return isInitialized; }
    float CurrentScale() const { return currentScale; }
    const std::vector<engine::Ref<engine::Transform>>& Positions() const { return positions; }
    const std::vector<engine::Ref<MapElement>>& MapElements() const { return mapElements; }

    /// Calls a handler once: now when the map is ready, else as soon as it is.
    template <class Receiver, class Owner>
    void WhenInitialized(Receiver* receiver, void (Owner::*handler)())
    {
        if (isInitialized)
        {
            (receiver->*handler)();
        }
        else
        {
            Initialized.Add(receiver, handler);
        }
    }

    engine::Event<> Initialized;
    engine::Event<MapElement&> ElementAdded; ///< until it is ready; later ones are not told
    engine::Event<> BeginMove;
    engine::Event<> EndMove;

    void OnCreate() override;
    void OnFirstFrame() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderBeginMove(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

    engine::Ref<engine::Transform> mapParent;       ///< is moved, with the map below it
    engine::Ref<engine::Transform> positionsParent; ///< its children are the places, by their names
    float minScale = 1.0f;
    float maxScale = 2.0f;

private:
    void HandleMoveFinished(ScenodeAnimation& animation);
    void StopMove();
    void Forget(ObserverTouch& touch);

    /// Between the first two fingers, in pixels.
    float SquaredSpread() const;

    engine::Ref<BoundsObject> mapParentBoundsObject;
    engine::Ref<ScenodeAnimation> mapParentScenodeAnimation; ///< moves it slowly; may be absent
    std::vector<engine::Ref<engine::Transform>> positions;
    std::vector<engine::Ref<MapElement>> mapElements;
    std::vector<ObserverTouch*> touches; ///< that move, in the order in which they began
    engine::Bounds cameraBounds;
    float currentScale = 1.0f;
    engine::Vector3 focusedPosition; ///< stays in the middle when the scale changes
    float lastSqrMagnitude = 0.0f;
    bool isInitialized = false;
};
