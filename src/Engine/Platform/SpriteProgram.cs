using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>A shader program, with the vertex layout in which it reads quads.</summary>
sealed unsafe class SpriteProgram : IDisposable
{
    readonly uint shader, vertexArray;
    readonly int view, clip, softness;

    /// <param name="pixels">The source of the fragment shader, which runs for every pixel.</param>
    public SpriteProgram(ReadOnlySpan<byte> pixels, uint vertexBuffer, int quads)
    {
        fixed (byte* vertex = SpriteShader.Vertex, fragment = pixels) shader = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        view = Uniform("view"u8);
        clip = Uniform("clip"u8);
        softness = Uniform("softness"u8);
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.EnableVertexBuffer(vertexBuffer);
        Attribute("position"u8, 2, Rlgl.FLOAT, 0);
        Attribute("uv"u8, 2, Rlgl.FLOAT, 8);
        Attribute("local"u8, 2, Rlgl.FLOAT, 16);
        Attribute("color"u8, 4, Rlgl.UNSIGNED_BYTE, 24);
        Attribute("effects"u8, 4, Rlgl.UNSIGNED_BYTE, 28);
        LoadIndices(quads);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Uses this shader for everything that is drawn from now on.</summary>
    public void Use()
    {
        Rlgl.EnableShader(shader);
        Rlgl.EnableVertexArray(vertexArray);
    }

    /// <summary>Sets the view of the camera.</summary>
    public void SetView(Vector2 center, Vector2 halfSize)
    {
        var camera = new Vector4(center, 1 / halfSize.X, 1 / halfSize.Y);
        Use();
        Rlgl.SetUniform(view, &camera, (int)ShaderUniformDataType.Vec4, 1);
    }

    /// <summary>Clips everything that is drawn from now on to an area.</summary>
    public void SetClip(ClipArea area)
    {
        Use();
        var edges = new Vector4(area.Min, area.Max.X, area.Max.Y);
        Vector2 soft = area.Softness;
        Rlgl.SetUniform(clip, &edges, (int)ShaderUniformDataType.Vec4, 1);
        Rlgl.SetUniform(softness, &soft, (int)ShaderUniformDataType.Vec2, 1);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadShaderProgram(shader);
    }

    int Uniform(ReadOnlySpan<byte> name)
    {
        fixed (byte* text = name) return Rlgl.GetLocationUniform(shader, (sbyte*)text);
    }

    void Attribute(ReadOnlySpan<byte> name, int parts, int type, int offset)
    {
        int index;
        fixed (byte* text = name) index = Rlgl.GetLocationAttrib(shader, (sbyte*)text);
        // The driver removes attributes that the shader doesn't use.
        if (index < 0) return;
        Rlgl.SetVertexAttribute((uint)index, parts, type, type == Rlgl.UNSIGNED_BYTE, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute((uint)index);
    }

    static void LoadIndices(int quads)
    {
        var indices = new ushort[quads * 6];
        ReadOnlySpan<ushort> corners = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
    }
}
