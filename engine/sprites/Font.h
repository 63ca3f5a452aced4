#pragma once

#include "engine/core/Bytes.h"
#include "engine/files/Resources.h"
#include "engine/sprites/SpriteSheet.h"

#include <memory>
#include <string>
#include <unordered_map>

struct stbtt_fontinfo;

namespace engine
{

/// The picture of a letter: not its colours but, in the opacity, how far each point lies from the
/// outline. So one picture is crisp at every size.
struct Letter
{
    TextureArea picture; ///< no texture for letters without ink
    Rect box;            ///< where it stands, from the pen on the line of writing; in letter sizes
};

/// A TrueType or OpenType font. All measures are in letter sizes: for a text of 20 pixels they
/// count 20 times.
class Font final : public Asset
{
public:
    /// Throws when the bytes are no font.
    explicit Font(Bytes newFile);
    ~Font() override;

    /// The font of texts that name none. Always there: when the file is missing one that shows
    /// empty boxes.
    static Font& Default();

    /// The font file; empty for the stand-in of a missing one.
    const Bytes& File() const { return file; }

    bool HasCharacter(char32_t character) const;

    /// From the line of writing up to the highest letters, and down to the lowest (above 0 too).
    float Ascent() const { return ascent; }
    float Descent() const { return descent; }

    /// From one line of writing to the next.
    float LineHeight() const { return lineHeight; }

    /// How far the pen moves on after a character.
    /// @param next the character that follows, which may stand closer; 0 for none
    float Advance(char32_t character, char32_t next = 0) const;

    /// The letter's picture, drawn when it is first asked for. A character that the font lacks
    /// gives an empty box.
    const Letter& Draw(char32_t character);

    /// The opacity of a letter's picture on the outline itself, and how much it changes over one
    /// letter size.
    static constexpr float outlineOpacity = 0.5f;
    static const float opacitySlope;

    /// How far from the outline pictures reach, in letter sizes: the widest border a text can have.
    static const float reach;

private:
    /// A font without a file, all of whose letters are boxes.
    Font();

    int GlyphOf(char32_t character) const;
    void DrawCommonLetters();
    Letter MakeLetter(int glyph) const;

    Bytes file;
    std::unique_ptr<stbtt_fontinfo> info;
    float unit = 0.0f; ///< the font's own unit in letter sizes
    float ascent = 0.8f;
    float descent = 0.2f;
    float lineHeight = 1.2f;
    std::unordered_map<int, Letter> letters; ///< by glyph
};

} // namespace engine
