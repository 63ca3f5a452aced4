#pragma once

#include <memory>
#include <string>

namespace engine
{

class Material;
class Shader;

/// Read materials (PATH.material.json) and shaders (Shaders/NAME.shader.json):
///
///     {"shader": "Transparent/Diffuse", "renderQueue": 3000,
///      "colours": {"_Color": "glass"}, "numbers": {"_Exposure": 1.2},
///      "textures": {"_MainTex": "Textures/Bricks"}}
///
///     {"lighting": "Lit", "blending": "Alpha", "isTwoSided": true,
///      "colours": {"_Color": "glass"}}
///
/// A shader's colours, numbers and textures are the properties it knows, with their defaults. The
/// engine brings these shaders, all with "_Color" and "_MainTex":
/// - "Standard", "Cutout" with holes where its texture has them, "Transparent/Diffuse";
/// - "Unlit", and "Unlit/Transparent" and "Unlit/Additive" with "_TintColor";
/// - "Lamp", glass with a bulb behind it: "_Intensity" is 0 when it is off and 1 when it shines;
/// - "Water", and "Sky" with "_Tint" and "_Exposure", for the skybox of SceneLighting;
/// - "Sprite" with "_AlphaTex", "2D/UnlitAlpha Opacity" and "Hidden/Internal-Colored", which lies
///   over everything.
/// Whatever the shader, the red of an "_AlphaTex" counts as opacity, and nothing shows outside of a
/// "_ClipRect": its middle's x and y, width and height in the world. With a "_FadeDistance" it fades
/// where the camera is nearer than that, in metres, and is gone at half of it.
/// They throw what is wrong, and where.
std::unique_ptr<Material> ReadMaterial(const std::string& file);
std::unique_ptr<Shader> ReadShader(const std::string& file);

} // namespace engine
