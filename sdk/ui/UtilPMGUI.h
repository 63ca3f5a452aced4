#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <memory>
#include <string>

namespace engine
{
class Camera;
class Collider;
class Texture;
} // namespace engine

/// Small functions for whoever builds an interface.
class UtilPMGUI
{
public:
    using Renderers = std::vector<engine::Ref<engine::Renderer>>;

    // --- Waiting

    /// Until so many frames have ended.
    static engine::Routine WaitForFrames(int waitFrames);

    /// On the wall clock, so also while the game is paused.
    static engine::Routine WaitForSecondsRealTime(float waitSeconds);

    // --- Device and screen

    /// Whether a mouse stands in for fingers: in authoring tools and on desktops.
    static bool IsInEditor();

    static bool IsScreenHD();

    /// The first digit of the version on such a device; -1 on all others.
    static float GetiOSVersion();

    /// Lets the picture turn with the device, or keeps it in landscape.
    static void SwitchAutorotationState(bool state);

    // --- Numbers, texts, colours

    /// -1 or 1; 1 for 0, unless told otherwise.
    static float Sign(float value) { return Sign(value, 1.0f); }
    static float Sign(float value, float defaultWhenZero);

    static int BoolToInt(bool val) { return val ? 1 : 0; }
    static bool IntToBool(int val) { return val != 0; }

    /// Seconds since 1970, in local time.
    static int TimeStamp();
    static int CreateUniqueId();

    /// Red, green and blue; the opacity is not kept.
    static std::string ColorToString(const engine::Colour& color);

    /// White for a text that is no colour.
    static engine::Colour ColorFromString(const std::string& serial);

    /// Texts come without a byte order mark on this platform.
    static std::string StripBOM(std::string input) { return input; }

    /// Breaks a text that is longer than a line before its blanks, where it has some.
    static std::string Wrap(const std::string& text, int textWidth);

    // --- Places and sizes

    /// Edges count as inside. An axis on which the rectangle has a negative size lets everything
    /// in.
    static bool Contains(const engine::Rect& rect, const engine::Vector2& position);

    /// Where in the world a point of the screen lies, 1 m in front of the camera.
    static engine::Vector3 TranslatePointerPosition(const engine::Camera& camera,
                                                    const engine::Vector3& pointer);

    /// Metres across the picture; -1 when that depends on the distance.
    static float ScreenWorldWidth(engine::Ref<engine::Camera> camera);

    /// The box in the world around the meshes and sprites of an object and all below it.
    static engine::Bounds CalculateObjectBounds(const engine::SceneObject& object);
    static engine::Bounds CalculateObjectBounds(const Renderers& renderers);

    static void DrawBounds(const engine::Bounds& bounds, const engine::Colour& col);
    static void DrawRect(const engine::Rect& rect, const engine::Colour& col, float depth);

    // --- Objects and components

    static void ResetTransform(engine::Transform& transform);
    static void MoveToLayer(engine::Transform& root, int layer);

    /// Null when no camera that is switched on has the tag.
    static engine::Ref<engine::Camera> GetCameraWithTag(const std::string& tag);

    template <class T>
    static engine::Ref<T> GetOrAddComponent(engine::SceneObject& object)
    {
        const engine::Ref<T> present = object.GetComponent<T>();
        return present != nullptr ? present : engine::Ref<T>(&object.AddComponent<T>());
    }

    template <class T>
    static bool HasComponentInChildren(const engine::SceneObject& object)
    {
        return object.GetComponentInChildren<T>() != nullptr;
    }

    /// The transform's own component first, each one once.
    template <class T>
    static std::vector<engine::Ref<T>> GetComponentsInChildrenAndParent(engine::Transform& t)
    {
        // The object's own come first there anyway.
        return t.GetComponentsInChildren<T>();
    }

    /// Every component as often as it has ancestors up to the transform, itself included.
    template <class T>
    static std::vector<engine::Ref<T>> GetComponentsInChildrenRecursively(engine::Transform& t)
    {
        std::vector<engine::Ref<T>> found = t.GetComponentsInChildren<T>();
        for (engine::Transform* const child : t.Children())
        {
            const std::vector<engine::Ref<T>> below = GetComponentsInChildrenRecursively<T>(*child);
            found.insert(found.end(), below.begin(), below.end());
        }
        return found;
    }

    /// Gives another object a collider of the same kind and size.
    static void CopyColliderToObject(engine::Ref<engine::Collider> source,
                                     engine::SceneObject& dst);

    // --- Meshes and textures

    static std::unique_ptr<engine::Mesh> CreateMeshCopy(const engine::Mesh& sourceMesh);
    static void SetMeshColors(engine::Mesh& mesh, const engine::Colour& col);

    /// A rectangle in the xy plane around the origin, a tenth as large as the numbers say.
    static std::unique_ptr<engine::Mesh> PrepareMesh(float meshWidth, float meshHeight);

    /// The same picture in another size, without its opacity.
    static std::unique_ptr<engine::Texture> ResizeTexture(const engine::Texture& tex, int width,
                                                          int height);

protected:
    static bool IsScreenLarger(int longerSide, int shorterSide);
};
