#pragma once

#include "engine/render/GlObject.h"
#include "engine/render/Shader.h"

#include <map>

namespace engine
{

/// What a program can do. Things that need less get a quicker one.
struct ProgramFeatures
{
    enum Purpose
    {
        Surface,
        ShadowMap,
        Sky,
        Overlay,
        Smoothing
    };

    Purpose purpose = Surface;
    Lighting lighting = Lighting::Lit;
    bool hasTexture = false;
    bool hasOpacityTexture = false;
    bool hasLightmap = false;
    bool hasShadow = false;
    int lampCount = 0;
    bool hasFog = false;
    bool isClipped = false;
    bool fadesNearby = false;
    bool isCutout = false;
    bool isTransparent = false;
    bool isAdditive = false;
    bool hasLetters = false;

    auto operator<=>(const ProgramFeatures&) const = default;
};

/// A program with the places of its settings.
struct GlProgram
{
    GlObject object;
    int texturePlacement = -1;
    int clip = -1;
    int fadeDistance = -1;
    int screenSize = -1;
};

/// The programs for all kinds of surfaces, each compiled when it is first needed.
class GlPrograms
{
public:
    enum TextureUnit
    {
        MainTexture,
        OpacityTexture,
        Lightmap,
        ShadowMap
    };

    /// Where all programs find what is the same for the whole picture.
    static constexpr unsigned pictureBlock = 0;

    const GlProgram& Get(const ProgramFeatures& features);

private:
    std::map<ProgramFeatures, GlProgram> programs;
};

} // namespace engine
