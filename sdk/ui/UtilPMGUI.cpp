/*
 * Gathers helpers for the SDK's interface: waiting, screen and system queries, time stamps and
 * ids, colour and text conversion, bounds, debug lines, colliders, meshes and textures. Most stand
 * alone, but some build on others: IsScreenHD on IsScreenLarger, CreateUniqueId on TimeStamp,
 * DrawBounds on DrawRect, and the bounds of an object on those of a renderer list. ColorToString
 * and ColorFromString share one text format and have to change together. Meshes and textures made
 * here belong to the caller.
 */
#include "sdk/ui/UtilPMGUI.h"

#include "engine/core/Application.h"
#include "engine/core/DateTime.h"
#include "engine/core/Device.h"
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLine.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "engine/sprites/FlatRenderer.h"

using engine::Vector3;

namespace
{

// A control character, which the text of a number does not contain, so ColorFromString splits just
// where ColorToString joined.
constexpr const char* separator = "\x1E";

} // namespace

engine::Routine UtilPMGUI::WaitForFrames(int waitFrames)
{
    // A count of zero or less ends the routine without waiting.
    for (int rest = waitFrames; rest > 0; --rest)
    {
        co_await engine::EndOfFrame();
    }
}

engine::Routine UtilPMGUI::WaitForSecondsRealTime(float waitSeconds)
{
    const double start = engine::Time::Real();
    // Checked once a frame, so the wait can run over: for 1 second with frames 0.4 seconds apart
    // it ends after 1.2.
    while (engine::Time::Real() - start < waitSeconds)
    {
        co_await engine::NextFrame();
    }
}

bool UtilPMGUI::IsInEditor()
{
    // Worked out at the first call and kept from then on. Linux counts as the editor here.
    static const bool isEditor = [] {
        const engine::Application& application = engine::Application::Current();
        return application.isEditor || application.system == engine::OperatingSystem::Linux;
    }();
    return isEditor;
}

bool UtilPMGUI::IsScreenLarger(int longerSide, int shorterSide)
{
    const int width = engine::Screen::Width();
    const int height = engine::Screen::Height();
    // Both comparisons are strict, and turning the device changes nothing. With the limits of
    // IsScreenHD, 1280 by 720 and 720 by 1280 pass, while 1000 by 800 does not.
    return std::max(width, height) > longerSide && std::min(width, height) > shorterSide;
}

bool UtilPMGUI::IsScreenHD()
{
    return IsScreenLarger(1000, 700);
}

float UtilPMGUI::GetiOSVersion()
{
    const std::string version =
        engine::Replace(engine::Device::Current().operatingSystem, "iPhone OS ", "");
    // A name without the prefix, such as one that begins with "Android", does not start with a
    // digit and gives -1.
    return engine::ParseFloat(version.substr(0, 1)).value_or(-1.0f);
}

void UtilPMGUI::SwitchAutorotationState(bool state)
{
    engine::Screen::SetAutoRotation(state);
    if (!state)
    {
        // Without rotation the screen is put into this one orientation, however it was held
        // before. Switching rotation on sets no orientation.
        engine::Screen::SetOrientation(engine::ScreenOrientation::LandscapeLeft);
    }
}

float UtilPMGUI::Sign(float value, float defaultWhenZero)
{
    // The caller decides what zero means. NaN fails both comparisons and gives the default too.
    return value > 0.0f ? 1.0f : value < 0.0f ? -1.0f : defaultWhenZero;
}

int UtilPMGUI::TimeStamp()
{
    const engine::TimeSpan since = engine::DateTime::Now() - engine::DateTime::Of(1970, 1, 1);
    // The fraction of a second is cut off, so calls within one second can return the same number.
    return engine::TruncateToInt(since.TotalSeconds());
}

int UtilPMGUI::CreateUniqueId()
{
    engine::Random& random = *engine::World::Current().Outside().random;
    // The random part tells apart ids made within the same second, though a repeated draw could
    // still give equal ones. The sum may wrap to a negative number, so ids should not be used for
    // ordering.
    return engine::WrappingAdd(TimeStamp(), random.Int(0, 1'000'000));
}

std::string UtilPMGUI::ColorToString(const engine::Colour& color)
{
    // Alpha is not written; ColorFromString sets it to 1.
    return engine::Join({engine::ToText(color.r), engine::ToText(color.g), engine::ToText(color.b)},
                        separator);
}

engine::Colour UtilPMGUI::ColorFromString(const std::string& serial)
{
    const std::vector<std::string> parts = engine::Split(serial, separator);
    // Too few parts give white, as does a part that is no number further down. Parts past the
    // third are ignored.
    if (parts.size() < 3)
    {
        return engine::Colour::White();
    }
    const std::optional<float> red = engine::ParseFloat(parts[0]);
    const std::optional<float> green = engine::ParseFloat(parts[1]);
    const std::optional<float> blue = engine::ParseFloat(parts[2]);
    return red && green && blue ? engine::Colour{*red, *green, *blue, 1.0f}
                                : engine::Colour::White();
}

std::string UtilPMGUI::Wrap(const std::string& text, int textWidth)
{
    // At least 1, as a width of 0 would cut off nothing and the loop would not end.
    const auto width = static_cast<std::size_t>(std::max(textWidth, 1));
    // Widths count code points, so a cut cannot fall between the bytes of one UTF-8 character.
    std::u32string rest = engine::ToUtf32(text);
    if (rest.size() <= width)
    {
        return text;
    }
    std::u32string lines;
    while (!rest.empty())
    {
        std::size_t length = rest.size();
        if (length >= width)
        {
            // A line without a blank, but for the one that it begins with, is cut where it is full.
            const std::size_t blank = rest.rfind(U' ', width - 1);
            length = blank == std::u32string::npos || blank == 0 ? width : blank;
        }
        lines += rest.substr(0, length) + U'\n';
        // The blank stays at the head of the next line. With width 5, "abc def ghi" becomes "abc",
        // " def" and " ghi", each followed by a line break, whereas a text that fits at once is
        // returned without one.
        rest.erase(0, length);
    }
    return engine::ToUtf8(lines);
}

bool UtilPMGUI::Contains(const engine::Rect& rect, const engine::Vector2& position)
{
    const auto lets = [](float from, float size, float value) {
        // A negative size leaves its axis unbounded: with width -1 every x passes. Both edges
        // belong to the rectangle.
        return size < 0.0f || (value >= from && value <= from + size);
    };
    return lets(rect.x, rect.width, position.x) && lets(rect.y, rect.height, position.y);
}

Vector3 UtilPMGUI::TranslatePointerPosition(const engine::Camera& camera, const Vector3& pointer)
{
    const Vector3 point = camera.ScreenToWorld(pointer);
    // The depth of the converted point is replaced by one unit above the camera's own z, whatever
    // depth the pointer had.
    return {point.x, point.y, camera.Transform().Position().z + 1.0f};
}

float UtilPMGUI::ScreenWorldWidth(engine::Ref<engine::Camera> camera)
{
    if (camera == nullptr)
    {
        engine::LogWarning("Camera is null");
        return -1.0f;
    }
    const float aspect =
        static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
    // With size 5 on a screen of 1920 by 1080 this gives 2 * 5 * 1.78, or about 17.8 units. A
    // perspective camera has no single width, as it grows with distance, so it gives -1 like a
    // null camera.
    return camera->isOrthographic ? 2.0f * camera->orthographicSize * aspect : -1.0f;
}

engine::Bounds UtilPMGUI::CalculateObjectBounds(const engine::SceneObject& object)
{
    Renderers renderers = object.GetComponentsInChildren<engine::Renderer>();
    // Renderers of other kinds are dropped so that they do not enlarge the result.
    std::erase_if(renderers, [](const engine::Ref<engine::Renderer>& renderer) {
        return dynamic_cast<engine::MeshRenderer*>(renderer.Get()) == nullptr &&
               dynamic_cast<engine::FlatRenderer*>(renderer.Get()) == nullptr;
    });
    return CalculateObjectBounds(renderers);
}

engine::Bounds UtilPMGUI::CalculateObjectBounds(const Renderers& renderers)
{
    engine::Bounds bounds;
    for (const engine::Ref<engine::Renderer>& renderer : renderers)
    {
        if (renderer == nullptr)
        {
            continue;
        }
        // The first renderer's bounds replace the empty ones instead of extending them, so the
        // starting value does not count as part of the object. If the list holds no renderer, the
        // bounds are returned as constructed.
        if (bounds.IsEmpty())
        {
            bounds = renderer->Bounds();
        }
        else
        {
            bounds.Encapsulate(renderer->Bounds());
        }
    }
    return bounds;
}

void UtilPMGUI::DrawBounds(const engine::Bounds& bounds, const engine::Colour& col)
{
    const Vector3 min = bounds.Min();
    DrawRect({min.x, min.y, bounds.size.x, bounds.size.y}, col, bounds.centre.z);
    // The outline is flat, at the depth of the centre, but this diagonal runs through the box from
    // its lowest corner to its highest.
    engine::DrawDebugLine(min, bounds.Max(), col);
}

void UtilPMGUI::DrawRect(const engine::Rect& rect, const engine::Colour& col, float depth)
{
    const Vector3 topRight{rect.x + rect.width, rect.y + rect.height, depth};
    const Vector3 topLeft{rect.x, rect.y + rect.height, depth};
    const Vector3 bottomLeft{rect.x, rect.y, depth};
    const Vector3 bottomRight{rect.x + rect.width, rect.y, depth};
    engine::DrawDebugLine(topRight, topLeft, col);
    engine::DrawDebugLine(topRight, bottomRight, col);
    engine::DrawDebugLine(topLeft, bottomLeft, col);
    engine::DrawDebugLine(bottomLeft, bottomRight, col);
}

void UtilPMGUI::ResetTransform(engine::Transform& transform)
{
    // These are local values, so the object takes over the place, turn and size of its parent.
    transform.SetLocalPosition({});
    transform.SetLocalScale(Vector3::One());
    transform.SetLocalRotation(engine::Quaternion::Identity());
}

void UtilPMGUI::MoveToLayer(engine::Transform& root, int layer)
{
    root.Object().SetLayerWithChildren(layer);
}

engine::Ref<engine::Camera> UtilPMGUI::GetCameraWithTag(const std::string& tag)
{
    // Cameras that are not enabled are not found. Where several carry the tag, the first in the
    // engine's list is returned.
    for (const engine::Ref<engine::Camera>& camera : engine::Camera::AllEnabled())
    {
        if (camera->Object().Tag() == tag)
        {
            return camera;
        }
    }
    return nullptr;
}

void UtilPMGUI::CopyColliderToObject(engine::Ref<engine::Collider> source, engine::SceneObject& dst)
{
    // Copies the shape alone; other settings of the collider are not touched. A collider of the
    // same kind on the target is reused, and one of another kind stays there beside the new one.
    if (const auto* box = dynamic_cast<engine::BoxCollider*>(source.Get()))
    {
        const auto copy = GetOrAddComponent<engine::BoxCollider>(dst);
        copy->SetCentre(box->Centre());
        copy->SetSize(box->Size());
    }
    else if (const auto* sphere = dynamic_cast<engine::SphereCollider*>(source.Get()))
    {
        const auto copy = GetOrAddComponent<engine::SphereCollider>(dst);
        copy->SetCentre(sphere->Centre());
        copy->SetRadius(sphere->Radius());
    }
    else if (const auto* capsule = dynamic_cast<engine::CapsuleCollider*>(source.Get()))
    {
        const auto copy = GetOrAddComponent<engine::CapsuleCollider>(dst);
        copy->SetCentre(capsule->Centre());
        copy->SetRadius(capsule->Radius());
        copy->SetHeight(capsule->Height());
    }
    else
    {
        engine::LogError("Unsupported collider type");
    }
}

std::unique_ptr<engine::Mesh> UtilPMGUI::CreateMeshCopy(const engine::Mesh& sourceMesh)
{
    auto copy = std::make_unique<engine::Mesh>();
    // Normals and second texture coordinates are not carried over, so a caller that needs them has
    // to set them on the copy.
    copy->SetName(sourceMesh.Name());
    copy->SetVertices(sourceMesh.Vertices());
    copy->SetTextureCoordinates(sourceMesh.TextureCoordinates());
    copy->SetColours(sourceMesh.Colours());
    copy->SetTriangles(sourceMesh.Triangles());
    return copy;
}

void UtilPMGUI::SetMeshColors(engine::Mesh& mesh, const engine::Colour& col)
{
    // Colours belong to vertices, so the list is made exactly as long as the vertex list.
    mesh.SetColours(std::vector<engine::Colour>(mesh.Vertices().size(), col));
}

std::unique_ptr<engine::Mesh> UtilPMGUI::PrepareMesh(float meshWidth, float meshHeight)
{
    std::vector<Vector3> vertices;
    std::vector<engine::Vector2> coordinates;
    for (const float j : {0.0f, 1.0f})
    {
        for (const float i : {0.0f, 1.0f})
        {
            // A tenth of the given size, centred on the origin: a width of 10 runs from -0.5 to
            // 0.5. The order is bottom left, bottom right, top left, top right, on which the
            // triangles below rely.
            vertices.push_back({i * meshWidth * 0.1f - meshWidth / 20.0f,
                                j * meshHeight * 0.1f - meshHeight / 20.0f, 0.0f});
            coordinates.push_back({i, j});
        }
    }
    auto mesh = std::make_unique<engine::Mesh>();
    mesh->SetName("plane" + engine::ToText(meshWidth) + "x" + engine::ToText(meshHeight));
    mesh->SetVertices(std::move(vertices));
    // Copied here and moved away in the next call, so these two lines cannot change places.
    mesh->SetTextureCoordinates(coordinates);
    mesh->SetSecondTextureCoordinates(std::move(coordinates));
    // Both triangles run clockwise with x to the right and y up. Reversing them would turn round
    // the normals calculated next.
    mesh->SetTriangles({0, 2, 1, 2, 3, 1});
    mesh->RecalculateNormals();
    return mesh;
}

std::unique_ptr<engine::Texture> UtilPMGUI::ResizeTexture(const engine::Texture& tex, int width,
                                                          int height)
{
    auto resized = std::make_unique<engine::Texture>(width, height);
    // Source pixels per new pixel. Going from 4 columns to 8 the step is 0.5, so column 3 reads at
    // 1.5, halfway between source pixels 1 and 2.
    const float columnStep = static_cast<float>(tex.Width()) / static_cast<float>(width);
    const float rowStep = static_cast<float>(tex.Height()) / static_cast<float>(height);
    for (int row = 0; row < height; ++row)
    {
        const float y = rowStep * static_cast<float>(row);
        const int bottom = std::min(static_cast<int>(y), tex.Height() - 1);
        // On the last row the neighbour is the row itself, which keeps the reading inside the
        // picture; the columns do the same below.
        const int top = std::min(bottom + 1, tex.Height() - 1);
        for (int column = 0; column < width; ++column)
        {
            const float x = columnStep * static_cast<float>(column);
            const int left = std::min(static_cast<int>(x), tex.Width() - 1);
            const int right = std::min(left + 1, tex.Width() - 1);
            const float across = x - static_cast<float>(left);
            // Blends the two lower pixels and the two upper ones by the horizontal fraction, then
            // those results by the vertical one.
            engine::Colour colour = engine::Lerp(
                engine::Lerp(tex.Pixel(left, bottom), tex.Pixel(right, bottom), across),
                engine::Lerp(tex.Pixel(left, top), tex.Pixel(right, top), across),
                y - static_cast<float>(bottom));
            // The new picture is opaque, whatever the alpha of the source.
            colour.a = 1.0f;
            resized->SetPixel(column, row, colour);
        }
    }
    return resized;
}
