#pragma once

#include "openfl/display/GraphicsShader.h"

namespace flixel::graphics::tile {

// Draws sprites. Every text of one begins with the standard declarations, among them flixel_texture2D(). In
// them stand the markers "#pragma version" and "#pragma precision",
// which are replaced when the program is built.
class FlxGraphicsShader : public openfl::display::GraphicsShader {
  public:
    FlxGraphicsShader(); // draws normally

    SHADER_PROPERTY(alpha)
    SHADER_PROPERTY(colorMultiplier)
    SHADER_PROPERTY(colorOffset)
    SHADER_PROPERTY(hasTransform)
    SHADER_PROPERTY(hasColorTransform)

  protected:
    // The whole text, as withHeader() puts it together. Effects do that once for all their shaders.
    explicit FlxGraphicsShader(const String& fragment);
    static String withHeader(const char* fragment);
    String completed(const String& source) const override;
    String precisionLines() const;
    // The version has to stand first, whatever the text begins with.
    static String withVersion(const String& source, const String& marker, int version);
};

} // namespace flixel::graphics::tile
