/*
 * Draws views and the overlay with OpenGL ES. A view first fills its shadow maps; then its target
 * is bound and cleared, the Picture block is sent to the programs, and its batches are built and
 * drawn. Cameras without a texture as target share screenTarget until Resolve brings it to the
 * window's buffer, at most once a frame. After that, they draw into the window directly. The flags
 * isScreenDrawn and isScreenResolved carry this state from call to call, and EndFrame must close
 * each frame to start it anew.
 */
#include "engine/render/GlDevice.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Batches.h"
#include "engine/render/Camera.h"
#include "engine/render/Frustum.h"
#include "engine/render/GlAssets.h"
#include "engine/render/GlPrograms.h"
#include "engine/render/GlTarget.h"
#include "engine/render/Material.h"
#include "engine/render/QualitySettings.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/View.h"
#include "engine/scene/Transform.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace engine
{

namespace
{

/// The block that all programs read, laid out as they expect it.
struct Picture
{
    // The members are whole groups of four floats, so they follow each other without padding in a
    // uniform block. A lone float between them would shift what comes after it.
    Matrix projection;
    Matrix shadow;
    // With the offset below, takes a place in the near shadow map to the same place in the far
    // one.
    Vector4 farShadowScale;
    Vector4 farShadowOffset;
    // The camera's position, with the time in w.
    Vector4 eye;
    // Points towards the sun. Its w is the width of one shadow map texel in the world.
    Vector4 sunDirection;
    // The w holds the strength of the shadow.
    Vector4 sunColour;
    Vector4 skyLight;
    Vector4 sideLight;
    Vector4 groundLight;
    Vector4 fogColour;
    // Where the fog starts, then one divided by its length.
    Vector4 fog;
    // Positions, with one divided by the light's range in w.
    Vector4 lampPlaces[View::mostPointLights];
    Vector4 lampColours[View::mostPointLights];
    Vector4 skyColour;
    // From a place in the picture to the direction in which the camera looks there.
    Matrix toDirection;
};

Vector4 ToVector(const Colour& colour, float fourth = 1.0f)
{
    return {colour.r, colour.g, colour.b, fourth};
}

/// What the time of day makes of the sky, and of all that fades into it.
Colour SkyTint(const RenderSettings& settings)
{
    const Material* sky = settings.skybox.Get();
    // White leaves the colours that are multiplied by it as they are.
    return sky != nullptr ? sky->Colour("_Tint") * sky->Float("_Exposure") : Colour::White();
}

Vector4 ToVector(const Vector3& vector, float fourth)
{
    return {vector.x, vector.y, vector.z, fourth};
}

/// From -1..1, as drawn, to 0..1, as looked up.
const Matrix toLookup = {{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1}};

Picture Describe(const View& view)
{
    const RenderSettings& settings = RenderSettings::Current();
    const engine::Transform& eye = view.camera.Transform();
    Picture picture;
    picture.projection = view.camera.ProjectionMatrix() * view.camera.ViewMatrix();
    picture.eye = ToVector(eye.Position(), static_cast<float>(Time::Now()));
    if (view.sun)
    {
        picture.sunDirection = ToVector(-view.sun->direction, 0.0f);
        picture.sunColour = ToVector(view.sun->colour, view.sun->shadowStrength);
    }
    if (!view.shadowMaps.empty())
    {
        const Matrix& nearMap = view.shadowMaps.front().fromWorld;
        picture.shadow = toLookup * nearMap;

        // Both maps look the same way: from one to the other it takes no turning.
        const Matrix farMap =
            toLookup * view.shadowMaps.back().fromWorld * picture.shadow.Inverse();
        // The product goes from the near map's lookup back to the world and on to the far map's,
        // so its diagonal and last column say it all. If the far map is four times as wide around
        // the same centre, the scale is 0.25 and the offset 0.375: the near map's edge at 1 lands
        // at 0.625. With a single map, front and back are the same, which gives scale 1 and offset
        // 0.
        picture.farShadowScale = {farMap.At(0, 0), farMap.At(1, 1), farMap.At(2, 2), 0.0f};
        picture.farShadowOffset = {farMap.At(0, 3), farMap.At(1, 3), farMap.At(2, 3), 0.0f};

        const Vector3 across{nearMap.At(0, 0), nearMap.At(0, 1), nearMap.At(0, 2)};
        const auto mapSize = static_cast<float>(QualitySettings::Current().shadowMapSize);
        // The row's length says how much of the range -1..1 one metre takes. A map 40 m wide has
        // 0.05, so with 1000 texels one of them covers 2 / (0.05 * 1000) = 0.04 m. The lower limit
        // prevents a division by zero.
        picture.sunDirection.w = 2.0f / (std::max(across.Length(), 1e-6f) * mapSize);
    }
    picture.skyLight = ToVector(settings.ambientSky);
    picture.sideLight = ToVector(settings.ambientEquator);
    picture.groundLight = ToVector(settings.ambientGround);
    picture.fogColour = ToVector(settings.fogColour * SkyTint(settings));

    // A camera that doesn't see that far has its fog nearer: nothing appears out of clear air.
    const float fogEnd = std::min(settings.fogEnd, view.camera.farDistance);
    // The start moves in proportion to the end. With fog from 100 to 400 and a camera that sees
    // 200 far, it runs from 50 to 200. The small limits here and below keep the divisions finite.
    const float fogStart = settings.fogStart * fogEnd / std::max(settings.fogEnd, 0.01f);
    picture.fog = {fogStart, 1.0f / std::max(fogEnd - fogStart, 0.01f), 0.0f, 0.0f};
    picture.skyColour = ToVector(settings.skyColour * SkyTint(settings), settings.waves);
    // The view must hold no more than mostPointLights, which is the size of both arrays.
    for (std::size_t index = 0; index < view.pointLights.size(); ++index)
    {
        const View::PointLight& light = view.pointLights[index];
        picture.lampPlaces[index] = ToVector(light.position, 1.0f / light.range);
        picture.lampColours[index] = ToVector(light.colour);
    }
    // The camera's position is left out on purpose: the result is used as a direction, which must
    // not depend on where the camera stands.
    const Matrix turn = Matrix::Pose({}, eye.Rotation(), Vector3::One());
    picture.toDirection = turn * view.camera.ProjectionMatrix().Inverse();
    return picture;
}

// Replaces the buffer's whole contents, so one buffer can serve several passes: draws already
// issued keep the data they were given. For GL_ELEMENT_ARRAY_BUFFER the right vertex array must be
// bound before, because the binding is stored in it.
void Upload(GLenum target, const GlObject& buffer, const auto& list)
{
    glBindBuffer(target, buffer.Name());
    glBufferData(target, static_cast<GLsizeiptr>(list.size() * sizeof(list[0])), list.data(),
                 GL_STREAM_DRAW);
}

/// Tells the vertex array in use where the instances of the next call are.
void DescribeInstances(int first)
{
    constexpr GLsizei size = sizeof(Instance);
    // The draw call takes no number for the first instance, so the pointers themselves start
    // there: with first at 3, they skip three whole instances. The buffer of instances must be
    // bound.
    const std::size_t start = static_cast<std::size_t>(first) * size;
    for (GLuint index = 0; index < size / sizeof(Vector4); ++index)
    {
        // Packed vertices take attributes 0 to 4.
        constexpr GLuint firstAttribute = 5;
        const GLuint attribute = firstAttribute + index;
        glVertexAttribPointer(attribute, 4, GL_FLOAT, GL_FALSE, size,
                              reinterpret_cast<const void*>(start + index * sizeof(Vector4)));
        // Moves on once per instance instead of once per vertex.
        glVertexAttribDivisor(attribute, 1);
        glEnableVertexAttribArray(attribute);
    }
}

/// Whether a camera only lays pictures and texts over the others' work. They are sharp already, and
/// come after the smoothing of edges.
bool IsInterface(const View& view)
{
    const bool isOnTop = view.camera.clearMode == ClearMode::DepthOnly ||
                         view.camera.clearMode == ClearMode::Nothing;
    // A camera with lights may show a world even if it keeps the picture below, so it still gets
    // its edges smoothed.
    return isOnTop && view.camera.target == nullptr && !view.sun && view.pointLights.empty();
}

/// Whether the processor draws, not a graphics card.
bool IsSoftwareRenderer()
{
    // Needs a current context, without which glGetString returns null.
    const std::string name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name.find("llvmpipe") != std::string::npos || name.find("softpipe") != std::string::npos;
}

void SetState(GLenum capability, bool on)
{
    on ? glEnable(capability) : glDisable(capability);
}

void SetBlending(Blending blending)
{
    SetState(GL_BLEND, blending == Blending::Alpha || blending == Blending::Add);
    // Alpha has factors of its own so that coverage adds up: 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 =
    // 0.75. The colour's factors would leave it at 0.5.
    glBlendFuncSeparate(GL_SRC_ALPHA, blending == Blending::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA,
                        GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// Null leaves the unit as it was, so the program in use must be one chosen without that texture.
void BindTexture(GlPrograms::TextureUnit unit, const Texture* texture)
{
    if (texture != nullptr)
    {
        // The unit is chosen before GlTexture::Of, which binds the texture when it uploads. The
        // other way round, an upload would replace the texture of whichever unit was active.
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, GlTexture::Of(*texture).Name());
    }
}

} // namespace

// Holds the device's GL objects and what has to last between calls. It is made once the window's
// context is there, since its members ask the driver at once.
class GlDevice::Implementation
{
public:
    Implementation()
    {
        // The stream's vertex array never changes, only what is in its buffers.
        glBindVertexArray(streamArray.Name());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, streamIndices.Name());
        glBindBuffer(GL_ARRAY_BUFFER, streamVertices.Name());
        DescribePackedVertices();

        // Overlay vertices are flat and have a layout of their own, so they get a second vertex
        // array.
        glBindVertexArray(overlayArray.Name());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, overlayIndices.Name());
        glBindBuffer(GL_ARRAY_BUFFER, overlayVertices.Name());
        using Vertex = OverlayDrawing::Vertex;
        const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                              at(offsetof(Vertex, position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                              at(offsetof(Vertex, textureCoordinate)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                              at(offsetof(Vertex, colour)));
        for (GLuint attribute = 0; attribute < 3; ++attribute)
        {
            glEnableVertexAttribArray(attribute);
        }
        glFrontFace(GL_CW); // as seen in a left-handed world
    }

    void Draw(const View& view, RenderStatistics& newStatistics)
    {
        statistics = &newStatistics;
        GlObject::Sweep();
        if (!view.shadowMaps.empty())
        {
            // Comes first because it uses the same picture buffer, batches and frustum, all of
            // which are set anew below for the camera.
            DrawShadowMaps(view);
        }
        if (IsInterface(view))
        {
            // Ends the smoothing of the world before the interface is drawn. BindTarget then finds
            // the screen resolved and chooses the window's buffer.
            Resolve();
        }
        BindTarget(view.camera);
        Clear(view);
        const Picture picture = Describe(view);
        SetPicture(picture);
        // Must belong to the picture just sent: Draw tests the sections of large meshes against
        // it.
        seen = Frustum(picture.projection);
        lampCount = static_cast<int>(view.pointLights.size());
        batches.Build(view.shown, view);
        DrawBatches(view);
    }

    void Draw(const OverlayDrawing& drawing, RenderStatistics& newStatistics)
    {
        // The overlay goes straight into the window's buffer, so the cameras' picture must be
        // there before it. Resolving later would cover it.
        Resolve();
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, Screen::Width(), Screen::Height());
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glEnable(GL_SCISSOR_TEST);
        SetBlending(Blending::Alpha);
        // Bound before the uploads, as the index buffer belongs to the array.
        glBindVertexArray(overlayArray.Name());
        Upload(GL_ARRAY_BUFFER, overlayVertices, drawing.vertices);
        Upload(GL_ELEMENT_ARRAY_BUFFER, overlayIndices, drawing.indices);
        for (const OverlayDrawing::Command& command : drawing.commands)
        {
            ProgramFeatures features;
            features.purpose = ProgramFeatures::Overlay;
            features.hasTexture = command.texture != nullptr;
            const GlProgram& program = programs.Get(features);
            glUseProgram(program.object.Name());
            glUniform4f(program.screenSize, static_cast<float>(Screen::Width()),
                        static_cast<float>(Screen::Height()), 0.0f, 0.0f);
            BindTexture(GlPrograms::MainTexture, command.texture);
            const Rect& clip = command.clip;
            // Clips count from the top, the scissor from the bottom. On a screen 600 high, a clip
            // at y 100 with a height of 50 starts at 450. Negative sizes become 0, because the
            // driver would refuse them and keep the last command's clip.
            glScissor(static_cast<GLint>(clip.x),
                      Screen::Height() - static_cast<GLint>(clip.y + clip.height),
                      std::max(static_cast<GLsizei>(clip.width), 0),
                      std::max(static_cast<GLsizei>(clip.height), 0));
            DrawTriangles(command.firstIndex, command.indexCount, 1, newStatistics);
        }
        // Left on, it would also cut the next clears and blits.
        glDisable(GL_SCISSOR_TEST);
    }

    std::unique_ptr<Texture> ReadScreen()
    {
        Resolve();
        return Read(0, Screen::Width(), Screen::Height());
    }

    void ReadBack(RenderTexture& texture)
    {
        // The texture's own framebuffer is read, so the screen need not be resolved.
        const std::unique_ptr<Texture> read =
            Read(GlTexture::TargetOf(texture).Framebuffer(), texture.Width(), texture.Height());
        texture.SetPixels(read->Width(), read->Height(), read->Pixels());
        // These pixels came from the device, whose copy already has them. A set flag would send
        // them all back at the next use.
        texture.Gpu().isOutdated = false;
    }

    void EndFrame()
    {
        // Covers frames without overlay, and those in which no camera drew: their window turns
        // black.
        Resolve();
        isScreenResolved = false;
        if (const GLenum error = glGetError(); error != GL_NO_ERROR && !hasReportedError)
        {
            hasReportedError = true; // it would come back in every frame
            LogError("the graphics driver reports error " + std::to_string(error));
        }
    }

private:
    void BindTarget(const Camera& camera)
    {
        const QualitySettings::Level& quality = QualitySettings::Current();
        // Several samples take a processor half as long again; smoothing looks nearly as good.
        const int samples = isSoftwareRenderer && quality.smoothsEdges ? 1 : quality.samples;
        // This works while no camera has drawn to the screen yet. Resolve then just clears the
        // window's buffer and marks it as resolved, so the branch below picks framebuffer 0.
        if (!isScreenDrawn && samples == 1 && !quality.smoothsEdges)
        {
            Resolve(); // nothing is left to do afterwards: draw into the window's buffer at once
        }
        if (RenderTexture* texture = camera.target.Get())
        {
            glBindFramebuffer(GL_FRAMEBUFFER, GlTexture::TargetOf(*texture).Framebuffer());
        }
        else if (isScreenResolved)
        {
            glBindFramebuffer(GL_FRAMEBUFFER, 0);
        }
        else
        {
            screenTarget.Resize(Screen::Width(), Screen::Height(), samples);
            glBindFramebuffer(GL_FRAMEBUFFER, screenTarget.Framebuffer());
            isScreenDrawn = true;
        }
        const Rect rect = camera.PixelRect();
        const auto x = static_cast<GLint>(rect.x);
        const auto y = static_cast<GLint>(rect.y);
        const auto width = static_cast<GLsizei>(rect.width);
        const auto height = static_cast<GLsizei>(rect.height);
        glViewport(x, y, width, height);
        // Takes effect in Clear, which switches the scissor test on.
        glScissor(x, y, width, height);
    }

    static void Clear(const View& view)
    {
        const ClearMode mode = view.camera.clearMode;
        if (mode == ClearMode::Nothing)
        {
            return;
        }
        const Colour& colour = view.camera.background;
        // Clearing ignores the viewport. The scissor keeps it to the camera's part of the target,
        // so that other cameras' pictures beside it remain.
        glEnable(GL_SCISSOR_TEST);
        // The last surface may have switched depth writing off, and the depth would then not be
        // cleared.
        glDepthMask(GL_TRUE);
        glClearColor(colour.r, colour.g, colour.b, colour.a);
        // For a sky the colour is left alone, since the sky is drawn over what remains uncovered.
        // For DepthOnly the picture below is meant to stay.
        glClear(GL_DEPTH_BUFFER_BIT | (mode == ClearMode::Colour ? GL_COLOR_BUFFER_BIT : 0u));
        glDisable(GL_SCISSOR_TEST);
    }

    void SetPicture(const Picture& picture)
    {
        glBindBuffer(GL_UNIFORM_BUFFER, pictureBuffer.Name());
        // Draws issued before still see the former data, so shadow maps and camera can share the
        // buffer.
        glBufferData(GL_UNIFORM_BUFFER, sizeof(Picture), &picture, GL_STREAM_DRAW);
        glBindBufferBase(GL_UNIFORM_BUFFER, GlPrograms::pictureBlock, pictureBuffer.Name());
    }

    // Needed after each build of the batches and before their first Draw, which reads these
    // buffers.
    void UploadBatches()
    {
        Upload(GL_ARRAY_BUFFER, instances, batches.Instances());
        // Must be bound before the stream's indices are sent, or they would end up in another
        // mesh's array.
        glBindVertexArray(streamArray.Name());
        Upload(GL_ARRAY_BUFFER, streamVertices, batches.StreamVertices());
        Upload(GL_ELEMENT_ARRAY_BUFFER, streamIndices, batches.StreamIndices());
    }

    void DrawShadowMaps(const View& view)
    {
        const int size = QualitySettings::Current().shadowMapSize;
        // The maps lie side by side in one texture: two of 1024 make it 2048 wide and 1024 high.
        shadowMaps.ResizeShadowMaps(size * static_cast<int>(view.shadowMaps.size()), size);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowMaps.Framebuffer());
        glDepthMask(GL_TRUE);
        // The scissor test is off here, so one clear covers all the maps.
        glClear(GL_DEPTH_BUFFER_BIT);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LESS);
        glDisable(GL_BLEND);
        glEnable(GL_POLYGON_OFFSET_FILL);
        // Pushes the stored depth a little away from the light, more on steep slopes. Otherwise
        // rounding would let lit surfaces cast specks of shadow on themselves.
        glPolygonOffset(1.5f, 2.0f);
        int left = 0;
        for (const View::ShadowMap& map : view.shadowMaps)
        {
            // Triangles are clipped at the edge of the map's range, so casters do not spill into
            // the neighbouring map.
            glViewport(left, 0, size, size);
            left += size;
            DrawShadowMap(map);
        }
        glDisable(GL_POLYGON_OFFSET_FILL);
    }

    void DrawShadowMap(const View::ShadowMap& map)
    {
        Picture picture;
        picture.projection = map.fromWorld;
        SetPicture(picture);
        seen = Frustum(map.fromWorld);
        // Replaces the batches of the map before, which have been drawn by then.
        batches.BuildShadow(map.casters);
        UploadBatches();
        ProgramFeatures features;
        features.purpose = ProgramFeatures::ShadowMap;
        glUseProgram(programs.Get(features).object.Name());
        for (const Batches::Batch& batch : batches.All())
        {
            // Shadow batches may come without a shader, and then lose their back faces. Those with
            // one are drawn from both sides.
            SetState(GL_CULL_FACE, batch.surface.shader == nullptr);
            // A mirrored pose reverses the order of the corners, so front and back change places.
            glCullFace(batch.surface.isMirrored ? GL_FRONT : GL_BACK);
            Draw(batch);
        }
    }

    void DrawBatches(const View& view)
    {
        UploadBatches();
        glActiveTexture(GL_TEXTURE0 + GlPrograms::ShadowMap);
        // Bound once for all batches.
        glBindTexture(GL_TEXTURE_2D, shadowMaps.DepthTexture());
        bool isSkyDue = view.camera.clearMode == ClearMode::Sky;
        for (const Batches::Batch& batch : batches.All())
        {
            // What is solid hides most of the sky, what is not needs it behind.
            const bool isSolid =
                batch.surface.shader->writesDepth && batch.surface.fadeDistance == 0.0f;
            // Relies on solid batches coming first in the list. The sky is drawn once, before the
            // first batch that lets it shine through.
            if (isSkyDue && !isSolid)
            {
                DrawSky();
                isSkyDue = false;
            }
            SetSurface(batch.surface, view.camera);
            Draw(batch);
        }
        // Reached with the sky still due if all batches were solid, or if there were none.
        if (isSkyDue)
        {
            DrawSky();
        }
    }

    void DrawSky()
    {
        ProgramFeatures features;
        features.purpose = ProgramFeatures::Sky;
        const GlProgram& program = programs.Get(features);
        glUseProgram(program.object.Name());
        glEnable(GL_DEPTH_TEST);
        // Lets a sky at the farthest depth pass where the depth is still as cleared; GL_LESS would
        // reject it there.
        glDepthFunc(GL_LEQUAL);
        // The sky leaves the depth as it is, so what comes later is tested against the solid
        // things alone.
        glDepthMask(GL_FALSE);
        glDisable(GL_BLEND);
        glDisable(GL_CULL_FACE);
        // The array has no attributes: the program has to make the three corners from their
        // numbers.
        glBindVertexArray(emptyArray.Name());
        glDrawArrays(GL_TRIANGLES, 0, 3);
        ++statistics->drawCalls;
        ++statistics->triangles;
    }

    void SetSurface(const Surface& surface, const Camera& camera)
    {
        // Batches for cameras must have a shader, unlike those for shadow maps.
        const Shader& shader = *surface.shader;
        ProgramFeatures features;
        features.lighting = shader.lighting;
        features.hasTexture = surface.texture != nullptr;
        // Opacity counts only together with a main texture.
        features.hasOpacityTexture = features.hasTexture && surface.opacityTexture != nullptr;
        features.hasLightmap = surface.lightmap != nullptr;
        // A lightmap rules out the shadow map, even on a surface marked as shadowed.
        features.hasShadow = surface.isShadowed && !features.hasLightmap;
        // The number of lamps is part of what selects the program, so surfaces away from lamps get
        // one that computes none.
        features.lampCount = surface.isNearLamp ? lampCount : 0;
        // What lies over all else stands in no mist either.
        features.hasFog =
            RenderSettings::Current().hasFog && !camera.isOrthographic && shader.testsDepth;
        features.isClipped = surface.isClipped;
        features.fadesNearby = surface.fadeDistance > 0.0f;
        features.isCutout = shader.blending == Blending::Cutout;
        features.isAdditive = shader.blending == Blending::Add;
        features.isTransparent = features.isAdditive || shader.blending == Blending::Alpha;
        features.hasLetters = shader.hasLetters;
        const GlProgram& program = programs.Get(features);
        glUseProgram(program.object.Name());

        const Vector4& placement = surface.texturePlacement;
        // Uniforms go to the program in use, so they follow glUseProgram. A location of -1, for
        // one that a program does not have, is ignored.
        glUniform4f(program.texturePlacement, placement.x, placement.y, placement.z, placement.w);
        glUniform4f(program.clip, surface.clip.x, surface.clip.y, surface.clip.z, surface.clip.w);
        glUniform1f(program.fadeDistance, surface.fadeDistance);
        BindTexture(GlPrograms::MainTexture, surface.texture);
        BindTexture(GlPrograms::OpacityTexture, surface.opacityTexture);
        BindTexture(GlPrograms::Lightmap, surface.lightmap);

        // A solid surface that fades has to blend while it does so. DrawBatches counts it as not
        // solid for the same reason and draws the sky before it.
        const bool isSolidFromAfar = features.fadesNearby && !features.isTransparent;
        SetBlending(isSolidFromAfar ? Blending::Alpha : shader.blending);
        glDepthMask(shader.writesDepth ? GL_TRUE : GL_FALSE);
        // Without the depth test, OpenGL writes no depth either. A shader that writes but does not
        // test therefore keeps it on, with GL_ALWAYS to let everything pass.
        SetState(GL_DEPTH_TEST, shader.testsDepth || shader.writesDepth);
        glDepthFunc(shader.testsDepth ? GL_LEQUAL : GL_ALWAYS);
        SetState(GL_CULL_FACE, !shader.isTwoSided);
        // Mirroring and inverted culling each swap the sides, so both together cancel out.
        glCullFace(surface.isMirrored != camera.hasInvertedCulling ? GL_FRONT : GL_BACK);
    }

    void Draw(const Batches::Batch& batch)
    {
        // Batches without a mesh have their vertices in the stream that UploadBatches has sent.
        if (batch.mesh == nullptr)
        {
            glBindVertexArray(streamArray.Name());
            DrawInstances(batch, {batch.firstIndex, batch.indexCount});
            return;
        }
        // May upload the mesh and change the bound vertex array, so the array is bound after it.
        const GlMesh& mesh = GlMesh::Of(*batch.mesh);
        const GlMesh::Part& part = mesh.GetPart(batch.part);
        glBindVertexArray(mesh.VertexArray());
        // Sections are tested with a single pose. Several instances would each see different ones,
        // so they are drawn whole.
        if (batch.instanceCount > 1 || part.sections.empty())
        {
            DrawInstances(batch, part.range);
            return;
        }

        // Sections in view that follow each other take one call.
        const Instance& instance =
            batches.Instances()[static_cast<std::size_t>(batch.firstInstance)];
        const Matrix pose = instance.Pose();
        GlMesh::Range range;
        for (const GlMesh::Section& section : part.sections)
        {
            // The frustum is in world space, so the section's box is moved there first.
            if (!seen.Sees(section.bounds.Moved(pose)))
            {
                continue;
            }
            // A gap ends the run. If the sections at 0 and 300 are in view, the one at 600 is not
            // and the next starts at 900, each with 300 indices, then {0, 600} is drawn and a new
            // run begins at 900. If the first section in view starts beyond 0, the run so far is
            // empty and DrawInstances skips it.
            if (range.firstIndex + range.indexCount != section.range.firstIndex)
            {
                DrawInstances(batch, range);
                range = {section.range.firstIndex, 0};
            }
            range.indexCount += section.range.indexCount;
        }
        // The last run has no gap behind it to draw it. It is empty if nothing was in view.
        DrawInstances(batch, range);
    }

    void DrawInstances(const Batches::Batch& batch, const GlMesh::Range& range)
    {
        if (range.indexCount == 0)
        {
            return;
        }
        glBindBuffer(GL_ARRAY_BUFFER, instances.Name());
        // Set for each call, because the pointers live in the mesh's vertex array and the first
        // instance differs from batch to batch.
        DescribeInstances(batch.firstInstance);
        DrawTriangles(range.firstIndex, range.indexCount, batch.instanceCount, *statistics);

        constexpr int worthHandingOver = 30000;
        // Counts all copies: 100 instances of 200 triangles add 20000, and a second such batch
        // passes the limit.
        waitingTriangles += range.indexCount / 3 * batch.instanceCount;
        if (waitingTriangles > worthHandingOver)
        {
            HandOver();
        }
    }

    /// Lets a software renderer begin with what it has, while the rest is still being prepared.
    void HandOver()
    {
        // Starts the work without waiting for its end.
        glFlush();
        waitingTriangles = 0;
    }

    static void DrawTriangles(int firstIndex, int indexCount, int copies,
                              RenderStatistics& statistics)
    {
        // With an index buffer bound, the pointer means an offset in bytes: index 300 starts at
        // 1200.
        const std::size_t start = static_cast<std::size_t>(firstIndex) * sizeof(GLuint);
        glDrawElementsInstanced(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT,
                                reinterpret_cast<const void*>(start), copies);
        ++statistics.drawCalls;
        statistics.triangles += indexCount / 3 * copies;
    }

    /// Brings what the cameras have drawn into the window's buffer.
    void Resolve()
    {
        if (isScreenResolved)
        {
            return;
        }
        // Later calls in this frame return at once, so they cannot cover what has been drawn into
        // the window since.
        isScreenResolved = true;
        if (!isScreenDrawn)
        {
            glBindFramebuffer(GL_FRAMEBUFFER, 0);
            glClearColor(0.0f, 0.0f, 0.0f, 1.0f);
            glClear(GL_COLOR_BUFFER_BIT);
            return;
        }
        isScreenDrawn = false;
        // The settings and the screen may have changed since the cameras drew.
        const int width = screenTarget.Width();
        const int height = screenTarget.Height();
        // Asks the target itself for its samples, since it may have been made under other
        // settings. Smoothing reads the picture as a plain texture, so several samples take the
        // blit below, which merges them.
        if (!screenTarget.HasSeveralSamples() && QualitySettings::Current().smoothsEdges)
        {
            SmoothEdges();
            return;
        }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, screenTarget.Framebuffer());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        // OpenGL ES wants the same rectangle on both sides when it merges samples, so the target's
        // own size is used twice.
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                          GL_NEAREST);
    }

    /// Brings the picture over, with its edges smoothed by looking at them.
    void SmoothEdges()
    {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        // The last camera may have left a viewport that covers a part of the window.
        glViewport(0, 0, Screen::Width(), Screen::Height());
        ProgramFeatures features;
        features.purpose = ProgramFeatures::Smoothing;
        glUseProgram(programs.Get(features).object.Name());
        glActiveTexture(GL_TEXTURE0 + GlPrograms::MainTexture);
        glBindTexture(GL_TEXTURE_2D, screenTarget.ColourTexture());
        // Whatever state the last surface left could drop or blend parts of the picture.
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_BLEND);
        glDisable(GL_CULL_FACE);
        glBindVertexArray(emptyArray.Name());
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }

    static std::unique_ptr<Texture> Read(GLuint framebuffer, int width, int height)
    {
        Bytes pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        // Rows follow each other without gaps, as the size of the buffer assumes.
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        // Rows arrive from the bottom up, the order in which glTexImage2D takes them again.
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        // The size given here is a placeholder that SetPixels replaces.
        auto texture = std::make_unique<Texture>(1, 1);
        texture->SetPixels(width, height, std::move(pixels));
        return texture;
    }

    const bool isSoftwareRenderer = IsSoftwareRenderer();
    GlPrograms programs;
    GlTarget screenTarget;
    GlTarget shadowMaps;
    GlObject pictureBuffer{GlObject::Kind::Buffer};
    GlObject instances{GlObject::Kind::Buffer};
    GlObject streamArray{GlObject::Kind::VertexArray};
    GlObject streamVertices{GlObject::Kind::Buffer};
    GlObject streamIndices{GlObject::Kind::Buffer};
    GlObject overlayArray{GlObject::Kind::VertexArray};
    GlObject overlayVertices{GlObject::Kind::Buffer};
    GlObject overlayIndices{GlObject::Kind::Buffer};
    GlObject emptyArray{GlObject::Kind::VertexArray}; ///< for what covers the whole picture

    Batches batches;          ///< of the camera that draws; its memory serves all
    Frustum seen{Matrix()};   ///< what the picture or the shadow map shows
    int waitingTriangles = 0; ///< since the last hand-over
    int lampCount = 0;        ///< in the present picture
    RenderStatistics* statistics = nullptr;
    bool hasReportedError = false;
    bool isScreenDrawn = false;    ///< a camera has drawn to the screen in this frame
    bool isScreenResolved = false; ///< the window's buffer has what the cameras have drawn
};

GlDevice::GlDevice()
{
    // Comes before Implementation, whose constructor already binds objects of this window.
    GlObject::BeginWindow();
    implementation = std::make_unique<Implementation>();

    const auto text = [](GLenum name) {
        return std::string(reinterpret_cast<const char*>(glGetString(name)));
    };
    Device& device = Device::Current();
    device.graphicsName = text(GL_RENDERER);
    device.graphicsVendor = text(GL_VENDOR);
    GLint version[2] = {};
    glGetIntegerv(GL_MAJOR_VERSION, &version[0]);
    glGetIntegerv(GL_MINOR_VERSION, &version[1]);
    device.graphicsVersion =
        "OpenGL ES " + std::to_string(version[0]) + "." + std::to_string(version[1]);
}

// Defined here because deleting Implementation needs its full definition.
GlDevice::~GlDevice() = default;

void GlDevice::Draw(const View& view, RenderStatistics& statistics)
{
    const bool isKept = view.camera.target != nullptr; // later frames show it, too
    // Without an isWatched function, all views are drawn.
    if (isKept || !isWatched || isWatched())
    {
        implementation->Draw(view, statistics);
    }
}

void GlDevice::Draw(const OverlayDrawing& drawing, RenderStatistics& statistics)
{
    // The overlay ends up in the window alone, so it has no exception for texture targets.
    if (!isWatched || isWatched())
    {
        implementation->Draw(drawing, statistics);
    }
}

std::unique_ptr<Texture> GlDevice::ReadScreen()
{
    return implementation->ReadScreen();
}

void GlDevice::ReadBack(RenderTexture& texture)
{
    implementation->ReadBack(texture);
}

void GlDevice::EndFrame()
{
    // Runs for unwatched frames, too, so that the state of the screen starts afresh.
    implementation->EndFrame();
}

} // namespace engine
