/*
 * Holds the shader sources and turns a set of features into a linked program. Get() searches its
 * cache and calls Link() on a miss. Link() picks two sources by purpose, writes the features as
 * #define lines and compiles both stages with the same lines, then ties samplers and the Picture
 * block to fixed places. A failure to compile or link is logged, and the program is cached all the
 * same, so the work and the message are not repeated at the next Get(). Linking needs a current
 * context.
 */
#include "engine/render/GlPrograms.h"

#include "engine/core/Log.h"

#include <epoxy/gl.h>

#include <array>
#include <string>

namespace engine
{

namespace
{

/// What is the same for the whole picture; GlDevice.cpp fills it in.
constexpr const char* pictureBlock = R"(#version 300 es
precision highp float;
precision highp int;
precision mediump sampler2D;
precision highp sampler2DShadow;

layout(std140) uniform Picture
{
    mat4 projection;      // world to picture
    mat4 shadow;          // world to the near shadow map, 0 to 1
    vec4 farShadowScale;  // from there to the far one
    vec4 farShadowOffset;
    vec4 eye;             // w: time, s
    vec4 sunDirection;    // towards the sun; w: length of a shadow pixel, m
    vec4 sunColour;       // w: strength of the shadow
    vec4 skyLight;
    vec4 sideLight;
    vec4 groundLight;
    vec4 fogColour;
    vec4 fog;             // x: start, y: 1 / length
    vec4 lampPlaces[4];   // w: 1 / range
    vec4 lampColours[4];
    vec4 skyColour;       // w: how rough the water is
    mat4 toDirection;     // picture to the way in which one looks
};
)";

// The pose comes as three rows, so each world coordinate is one dot product. Normals go through
// the cross products of those rows: a pose that stretches x by 2 multiplies a normal by (1, 2, 2),
// which keeps it upright on the stretched surface. The sign corrects mirrored poses, and 1e-20
// avoids a division by zero for flattened ones. Ambient light goes from the side light to that of
// sky or ground with the height of the normal: at y = 0.5, half of each. With a shadow, sunlight
// travels apart, because the fragment stage has to scale it alone.
constexpr const char* surfaceVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 coordinate;
layout(location = 3) in vec2 secondCoordinate;
layout(location = 4) in vec4 colour;
layout(location = 5) in vec4 poseX;
layout(location = 6) in vec4 poseY;
layout(location = 7) in vec4 poseZ;
layout(location = 8) in vec4 instanceColour;
layout(location = 9) in vec4 lightmapPlacement;

uniform vec4 texturePlacement;

#ifdef NEEDS_OWN_COLOUR
out vec4 ownColour;
#endif
#ifdef LIT
out vec3 ambient;
#endif
#ifdef HAS_SHADOW
out vec3 sunlight;
out vec3 inShadowMap;
#endif
#ifdef HAS_TEXTURE
out vec2 inTexture;
#endif
#ifdef HAS_LIGHTMAP
out vec2 inLightmap;
#endif
#ifdef HAS_LETTERS
out vec2 ink;
#endif
#ifdef NEEDS_PLACE
out vec3 place;
#endif
#ifdef LAMP_COUNT
out vec3 facing;
#endif
#ifdef HAS_FOG
out float depth;
#endif

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 world = vec3(dot(poseX, local), dot(poseY, local), dot(poseZ, local));

#ifdef WATER
    float time = eye.w;
    world.y += 0.05 * (sin(world.x * 0.9 + time * 1.1) + sin(world.z * 1.3 + time * 0.8) +
                       0.6 * sin((world.x + world.z) * 2.1 - time * 1.7));
#endif

    gl_Position = projection * vec4(world, 1.0);
    vec4 painted = colour * instanceColour;
#ifdef NEEDS_OWN_COLOUR
    ownColour = painted;
#endif

#ifdef LIT
    // Stretched objects turn their normals the other way: hence the cross products.
    vec3 x = poseX.xyz;
    vec3 y = poseY.xyz;
    vec3 z = poseZ.xyz;
    vec3 turned = vec3(dot(cross(y, z), normal.xyz), dot(cross(z, x), normal.xyz),
                       dot(cross(x, y), normal.xyz));
    turned *= sign(dot(cross(x, y), z)) * inversesqrt(max(dot(turned, turned), 1e-20));
#ifdef WATER
    turned = normalize(turned + vec3(0.0, 1.0, 0.0)); // light shines through a wave
#endif

    ambient = painted.rgb * mix(sideLight.rgb, turned.y > 0.0 ? skyLight.rgb : groundLight.rgb,
                                  abs(turned.y));
    vec3 sunny = painted.rgb * sunColour.rgb * max(dot(turned, sunDirection.xyz), 0.0);
#ifdef HAS_SHADOW
    sunlight = sunny;
    // A little off the surface, which must not shade itself.
    inShadowMap = (shadow * vec4(world + turned * sunDirection.w * 1.5, 1.0)).xyz;
#else
    ambient += sunny;
#endif
#ifdef LAMP_COUNT
    facing = turned;
#endif
#endif

#ifdef NEEDS_PLACE
    place = world;
#endif
#ifdef HAS_TEXTURE
    inTexture = coordinate * texturePlacement.xy + texturePlacement.zw;
#endif
#ifdef HAS_LETTERS
    ink = secondCoordinate;
#endif
#ifdef HAS_LIGHTMAP
    inLightmap = secondCoordinate * lightmapPlacement.xy + lightmapPlacement.zw;
#endif
#ifdef HAS_FOG
    depth = gl_Position.w;
#endif
}
)";

// Works in the order clip, opacity, light, texture colour, fog, nearby fade. The limit on
// brightness comes before the texture, so it tames the light and not the picture. One factor for
// all three channels keeps the hue: above 0.9 the brightest becomes 1 - 0.01 / (brightest - 0.8),
// which gives 0.9 at 0.9 and 0.99 at 1.8. It therefore sets in without a step and stays below 1.
constexpr const char* surfaceFragment = R"(
#ifdef NEEDS_OWN_COLOUR
in vec4 ownColour;
#endif
#ifdef LIT
in vec3 ambient;
#endif
#ifdef HAS_SHADOW
in vec3 sunlight;
in vec3 inShadowMap;
uniform sampler2DShadow shadowMap;
#endif
#ifdef HAS_TEXTURE
in vec2 inTexture;
uniform sampler2D mainTexture;
#endif
#ifdef HAS_OPACITY_TEXTURE
uniform sampler2D opacityTexture;
#endif
#ifdef HAS_LIGHTMAP
in vec2 inLightmap;
uniform sampler2D lightmap;
#endif
#ifdef HAS_LETTERS
in vec2 ink;
const float letterSlope = 16.0 / 255.0; // of a letter's texture, a texel; see Font.cpp
#endif
#ifdef NEEDS_PLACE
in vec3 place;
#endif
#ifdef LAMP_COUNT
in vec3 facing;
#endif
#ifdef HAS_FOG
in float depth;
#endif
uniform vec4 clip; // middle x and y, width, height in the world
uniform float fadeDistance; // from the eye, m

out vec4 result;

#ifdef HAS_LETTERS
/// What a picture shows at this pixel, or how much of it a letter covers. A letter's texture tells how
/// far the outline is; four looks inside of the pixel keep small letters whole. A picture takes one
/// look: it must not pay for those of the letters, and software renderers skip no branches.
vec4 PictureOrLetter()
{
    bool isLetter = ink.x > 0.0;
    vec2 right = dFdx(inTexture);
    vec2 up = dFdy(inTexture);
    vec2 size = vec2(textureSize(mainTexture, 0));
    float pixel = max(max(length(right * size), length(up * size)), 0.01); // texels
    // Never so soft that the rest of a letter's box would shimmer through.
    float softness = max(min(pixel * 0.5 * letterSlope, 2.0 * ink.x), 0.004);
    vec4 texel = vec4(0.0);
    float covered = 0.0;
    int looks = isLetter ? 4 : 1;
    for (int look = 0; look < looks; ++look)
    {
        vec2 place = isLetter ? vec2(look & 1, look >> 1) * 0.5 - 0.25 : vec2(0.0);
        texel = texture(mainTexture, inTexture + right * place.x + up * place.y,
                        isLetter ? -1.5 : 0.0);
        covered += clamp((texel.a - ink.x) / softness + 0.5, 0.0, 1.0);
    }
    return isLetter ? vec4(1.0, 1.0, 1.0, covered * 0.25) : texel;
}
#endif

#ifdef HAS_SHADOW
/// How much of the sun arrives: two soft looks, across each other's pixels, make a soft edge. The two
/// maps stand side by side.
float Sunshine()
{
    bool isNear = all(lessThan(abs(inShadowMap.xy - 0.5), vec2(0.49)));
    vec3 inMap = isNear ? inShadowMap : inShadowMap * farShadowScale.xyz + farShadowOffset.xyz;
    vec3 place = vec3(clamp(inMap.xy, 0.002, 0.998), inMap.z);
    place.x = place.x * 0.5 + (isNear ? 0.0 : 0.5);
    vec3 aside = vec3(vec2(0.5, 0.5) / vec2(textureSize(shadowMap, 0)), 0.0);
    float seen = 0.5 * (texture(shadowMap, place - aside) + texture(shadowMap, place + aside));

    // Beyond the far map the sun shines everywhere.
    vec2 edge = abs(inMap.xy - 0.5) * 2.0;
    float outside = isNear ? 0.0 : clamp((max(edge.x, edge.y) - 0.9) * 10.0, 0.0, 1.0);
    return 1.0 - sunColour.w * (1.0 - seen) * (1.0 - outside);
}
#endif

#ifdef WATER
/// Nearly sines of a period of 1, and cheaper.
vec3 Swing(vec3 phase)
{
    phase = fract(phase) - 0.5;
    return phase * (8.0 - 16.0 * abs(phase));
}

/// How far three waves tilt the flat triangle here. The water consists of them, as the land does.
vec2 Tilt(vec3 right, vec3 up)
{
    const float size = 2.6; // m
    vec2 cell = (place.xz + abs(fract(place.zx * 0.07) - 0.5) * 5.0) / size; // in crooked rows
    cell += 0.366 * (cell.x + cell.y); // makes all sides equal
    vec2 inCell = fract(cell);
    vec2 middle = floor(cell) + (inCell.x > inCell.y ? vec2(0.667, 0.333) : vec2(0.333, 0.667));
    middle = (middle - 0.211 * (middle.x + middle.y)) * size;

    // From the air straight waves would be a lattice: two bend, and the long one comes and goes.
    vec3 bend = Swing(middle.x * vec3(0.009, 0.031, 0.0) + middle.y * vec3(0.023, -0.011, 0.0));
    vec3 wave = Swing(middle.x * vec3(0.072, -0.156, 0.366) + middle.y * vec3(0.029, 0.239, -0.462) +
                      eye.w * vec3(0.19, 0.25, 0.33) + bend * 0.5);
    wave.x *= 0.6 + 0.6 * bend.y;
    vec2 tilt = vec2(0.45, 0.18) * wave.x + vec2(-0.35, 0.62) * wave.y + vec2(0.50, -0.60) * wave.z;

    // Triangles that are smaller than a pixel are not seen.
    vec2 pixel = abs(right.xz) + abs(up.xz);
    return tilt * skyColour.w * 0.12 * clamp(1.5 - max(pixel.x, pixel.y) / size, 0.0, 1.0);
}

/// What waves make of the light on flat water: some face the sun, all mirror the sky and here and
/// there the sun, and the steepest ones foam.
vec3 Waves(vec3 lit)
{
    vec3 right = dFdx(place);
    vec3 up = dFdy(place);
    vec3 facet = normalize(cross(up, right));
    facet *= sign(facet.y);
    float level = clamp(facet.y * 5.0 - 4.0, 0.0, 1.0); // a flood's front has no waves
    vec2 tilt = Tilt(right, up) * level;
    facet = normalize(mix(facet, vec3(0.0, 1.0, 0.0), level) + vec3(tilt.x, 0.0, tilt.y));
    float sunny = clamp(dot(tilt, sunDirection.xz) * 4.0, -0.35, 0.35);
    float foam = clamp(dot(tilt, tilt) * 10.0 - 1.0, 0.0, 0.6);

    vec3 look = normalize(place - eye.xyz);
    vec3 mirrored = reflect(look, facet);
    vec3 sky = mix(fogColour.rgb, skyColour.rgb, clamp(mirrored.y * 1.6 + 0.5, 0.0, 1.0));
    float grazing = 1.0 - clamp(dot(-look, facet), 0.0, 1.0);
    float mirror = level * (0.3 + 0.4 * grazing * grazing * grazing); // and mirrors land
    float glint = max(dot(mirrored, sunDirection.xyz), 0.0);
    for (int step = 0; step < 6; ++step) // to the power of 64
    {
        glint *= glint;
    }
    return mix(lit * (1.0 + sunny), sky, mirror) + sunColour.rgb * glint * 0.25 + skyLight.rgb * foam * 0.5;
}
#endif

#ifdef LAMP_COUNT
vec3 Lamplight(vec3 direction)
{
    vec3 light = vec3(0.0);
    for (int index = 0; index < LAMP_COUNT; ++index)
    {
        vec3 way = lampPlaces[index].xyz - place;
        float near = clamp(1.0 - dot(way, way) * lampPlaces[index].w * lampPlaces[index].w, 0.0, 1.0);
        light += lampColours[index].rgb * near * near *
                 max(dot(normalize(way), direction) * 0.8 + 0.2, 0.0);
    }
    return light;
}
#endif

void main()
{
#ifdef IS_CLIPPED
    if (any(greaterThan(abs(place.xy - clip.xy), clip.zw * 0.5)))
    {
        discard;
    }
#endif

#ifdef NEEDS_OWN_COLOUR
    float opacity = ownColour.a;
#else
    float opacity = 1.0;
#endif
#ifdef HAS_TEXTURE
#ifdef HAS_LETTERS
    vec4 texel = PictureOrLetter();
#else
    vec4 texel = texture(mainTexture, inTexture);
#endif
    opacity *= texel.a;
#ifdef HAS_OPACITY_TEXTURE
    opacity *= texture(opacityTexture, inTexture).r;
#endif
#ifdef IS_CUTOUT
    if (opacity < 0.5)
    {
        discard;
    }
#endif
#endif

#ifdef LIT
#ifdef HAS_LIGHTMAP
    vec3 colour = ownColour.rgb * texture(lightmap, inLightmap).rgb * 2.0;
#else
    vec3 colour = ambient;
#endif
#ifdef HAS_SHADOW
    colour += sunlight * Sunshine();
#endif
#ifdef WATER
    colour = Waves(colour);
#endif
#ifdef LAMP_COUNT
    colour += ownColour.rgb * Lamplight(facing);
#endif
    // More light than a screen can show leaves pale ground its colour.
    float brightest = max(max(colour.r, colour.g), colour.b);
    colour *= brightest > 0.9 ? (1.0 - 0.01 / (brightest - 0.8)) / brightest : 1.0;
#else
    vec3 colour = ownColour.rgb;
#endif

#ifdef HAS_TEXTURE
    colour *= texel.rgb;
#endif
#ifdef HAS_FOG
    float far = clamp((depth - fog.x) * fog.y, 0.0, 1.0);
#ifdef IS_ADDITIVE
    colour *= 1.0 - far * (2.0 - far);
#else
    colour = mix(colour, fogColour.rgb, far * (2.0 - far));
#endif
#endif
#ifdef FADES_NEARBY
    opacity *= clamp(2.0 * distance(place, eye.xyz) / fadeDistance - 1.0, 0.0, 1.0);
    if (opacity == 0.0)
    {
        discard; // or it would still hide what is drawn later
    }
#endif
    result = vec4(colour, opacity);
}
)";

// Uses projection from the Picture block, which must hold the light's matrix during this pass.
// Position and pose have the same locations as in surfaceVertex, so one vertex array can serve
// both.
constexpr const char* shadowVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 5) in vec4 poseX;
layout(location = 6) in vec4 poseY;
layout(location = 7) in vec4 poseZ;

void main()
{
    vec4 local = vec4(position, 1.0);
    gl_Position = projection * vec4(dot(poseX, local), dot(poseY, local), dot(poseZ, local), 1.0);
}
)";

// Depth is written without any colour output. No texture is read and nothing is discarded, so a
// cutout casts the shadow of its whole triangles.
constexpr const char* shadowFragment = R"(
void main() {}
)";

/// One triangle over the whole picture, behind everything.
constexpr const char* skyVertex = R"(
out vec3 way;

void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    way = (toDirection * vec4(corner, 1.0, 1.0)).xyz;
    gl_Position = vec4(corner, 1.0, 1.0);
}
)";

// Looking level or down gives the fog colour, so fully fogged land meets the sky without a seam;
// from look.y = 0.625 upwards it is the pure sky colour. The glow is the eighth power of the
// cosine to the sun. The sun's edge fades between about 2.3 and 3.1 degrees from its middle.
constexpr const char* skyFragment = R"(
in vec3 way;
out vec4 result;

void main()
{
    vec3 look = normalize(way);
    float height = clamp(look.y * 1.6, 0.0, 1.0);
    vec3 colour = mix(fogColour.rgb, skyColour.rgb, height * (2.0 - height));

    // A warm glow around the sun, and the sun itself.
    float toSun = max(dot(look, sunDirection.xyz), 0.0);
    float glow = toSun * toSun;
    glow *= glow;
    colour += sunColour.rgb * (0.12 * glow * glow + smoothstep(0.9985, 0.9992, toSun));
    result = vec4(colour, 1.0);
}
)";

// Positions count from the top left corner, y downwards, in the unit of screenSize: on 800 by 600,
// (0, 0) becomes (-1, 1) and (800, 600) becomes (1, -1). Locations 1 and 2 mean something else
// than in surfaceVertex, so the two cannot share a vertex array.
constexpr const char* overlayVertex = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
uniform vec4 screenSize;
out vec2 inTexture;
out vec4 ownColour;

void main()
{
    inTexture = coordinate;
    ownColour = colour;
    gl_Position = vec4(position.x / screenSize.x * 2.0 - 1.0, 1.0 - position.y / screenSize.y * 2.0,
                       0.0, 1.0);
}
)";

constexpr const char* overlayFragment = R"(
in vec2 inTexture;
in vec4 ownColour;
#ifdef HAS_TEXTURE
uniform sampler2D mainTexture;
#endif
out vec4 result;

void main()
{
    result = ownColour;
#ifdef HAS_TEXTURE
    result *= texture(mainTexture, inTexture);
#endif
}
)";

// Needs no vertex buffer: three vertices give the corners (-1, -1), (3, -1) and (-1, 3), a
// triangle that covers the whole picture without a diagonal seam.
constexpr const char* smoothingVertex = R"(
void main()
{
    gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0);
}
)";

/// Finds the steps that slanted edges make, measures how long each one is, and mixes the colours on
/// both sides so that it becomes a slope. What is no edge stays as it is.
constexpr const char* smoothingFragment = R"(
uniform sampler2D mainTexture;
out vec4 result;

const int longest = 8; // pixels of a step that are looked at, on each side

vec4 Look(ivec2 pixel)
{
    return texelFetch(mainTexture, pixel, 0);
}

float Brightness(vec4 colour)
{
    return colour.g * 0.7 + colour.r * 0.3;
}

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 own = Look(pixel);
    float centre = Brightness(own);
    float above = Brightness(Look(pixel + ivec2(0, 1)));
    float below = Brightness(Look(pixel - ivec2(0, 1)));
    float right = Brightness(Look(pixel + ivec2(1, 0)));
    float left = Brightness(Look(pixel - ivec2(1, 0)));
    float brightest = max(centre, max(max(above, below), max(left, right)));
    float darkest = min(centre, min(min(above, below), min(left, right)));
    ivec2 last = textureSize(mainTexture, 0) - 1;
    bool isInside = all(greaterThan(pixel, ivec2(0))) && all(lessThan(pixel, last));
    bool isEdge = isInside && brightest - darkest > max(0.03, brightest * 0.08);

    // Which way the edge runs, and on which side of this pixel it lies.
    bool isLevel = abs(above + below - 2.0 * centre) >= abs(left + right - 2.0 * centre);
    float low = isLevel ? below : left;
    float high = isLevel ? above : right;
    bool isHigh = abs(high - centre) >= abs(low - centre);
    ivec2 across = (isLevel ? ivec2(0, 1) : ivec2(1, 0)) * (isHigh ? 1 : -1);
    ivec2 along = isLevel ? ivec2(1, 0) : ivec2(0, 1);
    float beyond = isHigh ? high : low;
    float middle = 0.5 * (centre + beyond);
    float limit = 0.25 * abs(beyond - centre);

    // Where the step ends: there the mean of both sides changes.
    int backward = longest;
    int forward = longest;
    float backwardChange = 0.0;
    float forwardChange = 0.0;
    for (int way = isEdge ? 1 : longest; way < longest; ++way)
    {
        ivec2 behind = pixel - along * way;
        ivec2 ahead = pixel + along * way;
        float change = 0.5 * (Brightness(Look(behind)) + Brightness(Look(behind + across))) - middle;
        if (backward == longest && abs(change) >= limit)
        {
            backward = way;
            backwardChange = change;
        }
        change = 0.5 * (Brightness(Look(ahead)) + Brightness(Look(ahead + across))) - middle;
        if (forward == longest && abs(change) >= limit)
        {
            forward = way;
            forwardChange = change;
        }
        if (backward < longest && forward < longest)
        {
            break;
        }
    }

    // The nearer to the step's end, the more of the other side; only on the end that gives way.
    bool isBackwardNearer = backward < forward;
    float change = isBackwardNearer ? backwardChange : forwardChange;
    bool givesWay = (centre < middle) != (change < 0.0);
    float nearer = float(min(backward, forward));
    float share = 0.5 - nearer / float(backward + forward);
    result = isEdge && givesWay ? mix(own, Look(pixel + across), share) : own;
}
)";

// Points to the string literals above; nothing here is owned or freed.
struct Sources
{
    const char* vertex;
    const char* fragment;
};

Sources SourcesFor(ProgramFeatures::Purpose purpose)
{
    switch (purpose)
    {
    case ProgramFeatures::ShadowMap:
        return {shadowVertex, shadowFragment};
    case ProgramFeatures::Sky:
        return {skyVertex, skyFragment};
    case ProgramFeatures::Overlay:
        return {overlayVertex, overlayFragment};
    // The shader fetches texels by gl_FragCoord, so its texture must be as large as the target. If
    // a step ends 1 pixel behind and 3 ahead, the other side's share is 0.5 - 1 / 4 = 0.25. If no
    // end is found on either side, both distances stay at 8 and the share is 0.5 - 8 / 16 = 0:
    // long straight edges are left alone.
    case ProgramFeatures::Smoothing:
        return {smoothingVertex, smoothingFragment};
    case ProgramFeatures::Surface:
        // Leaves the switch instead of returning, so that the function returns something for any
        // value. Without a default label the compiler can still warn about a purpose that has no
        // case.
        break;
    }
    return {surfaceVertex, surfaceFragment};
}

// Both stages must get the same text, since it decides which outputs of the vertex shader meet
// which inputs of the fragment shader.
std::string Switches(const ProgramFeatures& features)
{
    std::string text;
    // A switch that is off must be absent: the shaders ask with #ifdef, for which a definition as
    // 0 would count as on.
    const auto add = [&text](bool isOn, const char* name) {
        text += isOn ? std::string("#define ") + name + "\n" : "";
    };
    add(features.lighting != Lighting::Unlit, "LIT");
    // Comes on top of LIT, as Waves() starts from the lit colour. Its Swing() is 0 at phases 0 and
    // 0.5, -1 at 0.25 and 1 at 0.75. Waves fade out as the surface tilts: full on level water,
    // none once the height of its normal is 0.8 or less.
    add(features.lighting == Lighting::Water, "WATER");
    add(features.hasTexture, "HAS_TEXTURE");
    // Has an effect only together with HAS_TEXTURE, as does IS_CUTOUT: the fragment shader asks
    // for both inside that block.
    add(features.hasOpacityTexture, "HAS_OPACITY_TEXTURE");
    // The lightmap replaces the ambient light and counts double, so a texel of 0.5 leaves the
    // surface's colour as it is.
    add(features.hasLightmap, "HAS_LIGHTMAP");
    // Both maps share one texture, the near one in the left half: x = 0.5 is read at 0.25 there
    // and at 0.75 in the far one. Clamping to 0.002 and 0.998 beforehand keeps a look from
    // straying into the neighbour.
    add(features.hasShadow, "HAS_SHADOW");
    if (features.lampCount > 0)
    {
        // Carries a number because it bounds the loop in Lamplight(). It must not exceed 4, the
        // length of lampPlaces and lampColours. A lamp's light falls to 0 at its range; at half of
        // it, 0.75 squared, about 0.56, is left.
        text += "#define LAMP_COUNT " + std::to_string(features.lampCount) + "\n";
    }
    // Lists each case in which the fragment shader needs the colour before lighting, or its
    // opacity. Other surfaces save the varying and start with an opacity of 1. A new use of
    // ownColour there needs its condition here, or that variant will not compile.
    add(features.lighting == Lighting::Unlit || features.isTransparent || features.hasLightmap ||
            features.lampCount > 0 || features.isCutout,
        "NEEDS_OWN_COLOUR");
    // Fog thickens as far * (2 - far): halfway along its length, 0.75 of the colour is already
    // fog.
    add(features.hasFog, "HAS_FOG");
    // Only x and y count. A clip of (10, 5, 4, 2) keeps x from 8 to 12 and y from 4 to 6.
    add(features.isClipped, "IS_CLIPPED");
    // With a fadeDistance of 2, opacity is 0 up to 1 m from the eye, half at 1.5 m and full from 2
    // m. The uniform must be set above 0 before drawing, since it divides and starts out as 0.
    add(features.fadesNearby, "FADES_NEARBY");
    // Must name each feature whose fragment code reads place: lamps and the fade measure distances
    // from it, clipping compares it, and water takes its derivatives.
    add(features.lampCount > 0 || features.isClipped || features.fadesNearby ||
            features.lighting == Lighting::Water,
        "NEEDS_PLACE");
    add(features.isCutout, "IS_CUTOUT");
    // Light that is added must fade to black in fog, as adding the fog colour would brighten what
    // lies behind. Halfway through the fog, a quarter of it is left.
    add(features.isAdditive, "IS_ADDITIVE");
    // Needs HAS_TEXTURE, whose inTexture and mainTexture PictureOrLetter() reads. Letters and
    // pictures can share a draw: ink.x above 0 marks a letter and is also the texture value at
    // which its outline lies.
    add(features.hasLetters, "HAS_LETTERS");
    return text;
}

void Compile(GLuint program, GLenum stage, const std::string& switches, const char* source)
{
    // GL joins the parts in this order. The block must stay first, because #version has to open
    // the source, and the switches must precede the #ifdef lines that ask for them.
    const std::array<const char*, 3> parts = {pictureBlock, switches.c_str(), source};
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, static_cast<GLsizei>(parts.size()), parts.data(), nullptr);
    glCompileShader(shader);
    GLint isCompiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled == GL_FALSE)
    {
        // Zeroed, so the text ends properly even if the driver writes nothing. Longer messages are
        // cut off.
        std::array<char, 2048> message = {};
        glGetShaderInfoLog(shader, static_cast<GLsizei>(message.size()), nullptr, message.data());
        // The switches tell which variant of the source failed.
        LogError("the graphics driver rejects a shader: " + std::string(message.data()) + switches);
    }
    glAttachShader(program, shader);
    glDeleteShader(shader); // goes with the program
}

GlProgram Link(const ProgramFeatures& features)
{
    GlProgram program;
    program.object = GlObject(GlObject::Kind::Program);
    const GLuint name = program.object.Name();
    const Sources sources = SourcesFor(features.purpose);
    const std::string switches = Switches(features);
    Compile(name, GL_VERTEX_SHADER, switches, sources.vertex);
    Compile(name, GL_FRAGMENT_SHADER, switches, sources.fragment);
    glLinkProgram(name);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(name, GL_LINK_STATUS, &isLinked);
    if (isLinked == GL_FALSE)
    {
        std::array<char, 2048> message = {};
        glGetProgramInfoLog(name, static_cast<GLsizei>(message.size()), nullptr, message.data());
        LogError("the graphics driver cannot link a program: " + std::string(message.data()) +
                 switches);
    }

    // The index is invalid if the program has no such active block, for instance after a failed
    // link. GlPrograms::pictureBlock is the number of a binding point, not the source text of the
    // same name above.
    const GLuint block = glGetUniformBlockIndex(name, "Picture");
    if (block != GL_INVALID_INDEX)
    {
        glUniformBlockBinding(name, block, GlPrograms::pictureBlock);
    }
    // glUniform1i writes to the program in use, so this must come first. The new program stays in
    // use afterwards: a caller that draws with another one has to select it again.
    glUseProgram(name);
    const auto place = [name](const char* uniform) { return glGetUniformLocation(name, uniform); };
    // Uniforms that a variant lacks have the location -1, which GL ignores, so no feature needs to
    // be asked for here. The units must differ: left at 0, shadowMap and mainTexture would be
    // samplers of different types on one unit, and drawing would fail.
    glUniform1i(place("mainTexture"), GlPrograms::MainTexture);
    glUniform1i(place("opacityTexture"), GlPrograms::OpacityTexture);
    glUniform1i(place("lightmap"), GlPrograms::Lightmap);
    glUniform1i(place("shadowMap"), GlPrograms::ShadowMap);
    // These may be -1 too; setting them then has no effect.
    program.texturePlacement = place("texturePlacement");
    program.clip = place("clip");
    program.fadeDistance = place("fadeDistance");
    program.screenSize = place("screenSize");
    return program;
}

} // namespace

// The first call for a set of features compiles and may take long; later ones only search. The
// comparison of ProgramFeatures must tell apart any two sets that lead to different sources, or
// one would be given the other's program.
const GlProgram& GlPrograms::Get(const ProgramFeatures& features)
{
    const auto known = programs.find(features);
    return known != programs.end() ? known->second
                                   : programs.emplace(features, Link(features)).first->second;
}

} // namespace engine
