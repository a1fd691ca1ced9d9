/*
 * Holds GLSL source as UTF-8 text, which SpriteProgram compiles by joining Vertex with one of the
 * two fragment sources. It passes only a pointer, so the text must stay u8 literals, which the
 * compiler ends with a zero byte. Uniforms and attributes are found by name, so a rename here must
 * be repeated there. Colours carry premultiplied alpha: Effects therefore flashes towards the
 * texel's alpha rather than 1, and scales the band of light by alpha. Effect bytes arrive divided
 * by 255, so an angle byte of 60 is multiplied back to 60 degrees, which gives a lean of 0.25.
 */
namespace Engine;

/// <summary>The vertex and fragment shaders for quads. As everything is flat, "noperspective" saves a division per pixel.</summary>
static class SpriteShader
{
    /// <summary>
    /// Subtracting the centre and multiplying by the inverse half size maps the visible area to -1
    /// to 1: with centre 10 and half width 5, x = 15 gives 5 * 0.2 = 1, the right edge. The half
    /// size must not be zero. The position is also passed on unmapped, as Effects compares it with
    /// clip edges in the same units.
    /// </summary>
    public static ReadOnlySpan<byte> Vertex => """
        #version 330
        in vec2 position;
        in vec2 uv;
        in vec2 local;
        in vec4 color;
        in vec4 effects;
        uniform vec4 view; // centre, 1 / half size
        noperspective out vec2 fragUv;
        noperspective out vec2 fragLocal;
        noperspective out vec2 fragPlace;
        noperspective out vec4 fragColor;
        noperspective out vec4 fragEffects;

        void main()
        {
            fragUv = uv;
            fragLocal = local;
            fragPlace = position;
            fragColor = color;
            fragEffects = effects;
            gl_Position = vec4((position - view.xy) * view.zw, 0.0, 1.0);
        }
        """u8;

    /// <summary>The fragment shader for nearly all quads.</summary>
    public static ReadOnlySpan<byte> Plain => """
        #version 330
        noperspective in vec2 fragUv;
        noperspective in vec4 fragColor;
        uniform sampler2D picture;
        out vec4 result;

        void main()
        {
            // A smaller version of a picture is taken only where it is nearly as sharp.
            result = texture(picture, fragUv, -0.4) * fragColor;
        }
        """u8;

    /// <summary>The fragment shader for tint, grey, flash, a moving band of light and soft clipping.</summary>
    public static ReadOnlySpan<byte> Effects => """
        #version 330
        noperspective in vec2 fragUv;
        noperspective in vec2 fragLocal;
        noperspective in vec2 fragPlace;
        noperspective in vec4 fragColor;
        noperspective in vec4 fragEffects; // grey, flash, shine, its angle
        uniform sampler2D picture;
        uniform vec4 clip; // lower left, upper right
        uniform vec2 softness;
        out vec4 result;

        void main()
        {
            vec4 texel = texture(picture, fragUv, -0.4);
            texel.rgb = mix(texel.rgb, vec3(texel.a), fragEffects.y);
            vec4 color = texel * fragColor;
            color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.30, 0.59, 0.11))), fragEffects.x);
            if (fragEffects.z > 0.0)
            {
                // The band crosses the picture from left to right. At 60 degrees, it leans by a quarter of the picture's width.
                float lean = 0.433 / tan(radians(fragEffects.w * 255.0));
                float place = fragEffects.z * (1.35 + abs(lean)) - 0.2 + min(lean, 0.0);
                float distance = abs(fragLocal.x + fragLocal.y * lean - place);
                color.rgb += color.a * 0.6 * (1.0 - smoothstep(0.03, 0.15, distance));
            }
            vec2 inside = min(fragPlace - clip.xy, clip.zw - fragPlace);
            vec2 shown = clamp(inside / max(softness, vec2(0.0001)), 0.0, 1.0);
            result = color * shown.x * shown.y;
        }
        """u8;
}
