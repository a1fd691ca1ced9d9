using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One corner of a quad, in the memory layout that the graphics card reads.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    /// <summary>The position in the world.</summary>
    public Vector2 Position;

    public Vector2 Uv;

    /// <summary>The position within the whole picture, from 0 to 1, for effects that run across it.</summary>
    public Vector2 Local;

    /// <summary>The tint, premultiplied by alpha.</summary>
    public uint Color;

    /// <summary>Grey, flash, shine and the angle of the shine in degrees, one byte each.</summary>
    public uint Effects;
}

/// <summary>Consecutive quads that share a texture and a clip area.</summary>
public struct DrawCall
{
    public uint Texture;
    public int FirstQuad;
    public int Quads;

    /// <summary>The index of its clip area in the frame's list. 0 means none.</summary>
    public int Clip;
}

/// <summary>A rectangle in the world outside which nothing is drawn, with the width over which its edges fade out.</summary>
public readonly record struct ClipArea(Vector2 Min, Vector2 Max, Vector2 Softness);

/// <summary>All data that a backend needs to show one frame.</summary>
public readonly ref struct FrameData
{
    public required ReadOnlySpan<Vertex> Vertices { get; init; }
    public required ReadOnlySpan<DrawCall> Calls { get; init; }
    public required ReadOnlySpan<ClipArea> Clips { get; init; }

    /// <summary>The centre of the camera's view.</summary>
    public required Vector2 Center { get; init; }

    /// <summary>Half the width and height of the camera's view, in world units.</summary>
    public required Vector2 HalfSize { get; init; }

    public required Viewport Viewport { get; init; }
    public required Color Background { get; init; }
    public required Letterbox Letterbox { get; init; }
}
