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
///     {"lighting": "Unlit", "blending": "Alpha", "isTwoSided": true, "colours": {"_Color":
///     "#fff"}}
///
/// A shader's colours, numbers and textures are the properties it knows, with their defaults.
/// They throw what is wrong, and where.
std::unique_ptr<Material> ReadMaterial(const std::string& file);
std::unique_ptr<Shader> ReadShader(const std::string& file);

} // namespace engine
