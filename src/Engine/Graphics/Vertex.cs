using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One corner of a quad as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    /// <summary>Place in the world.</summary>
    public Vector2 Position;

    public Vector2 Uv;

    /// <summary>Place within the whole picture, 0 to 1, for effects that run across it.</summary>
    public Vector2 Local;

    /// <summary>Tint, premultiplied by its alpha.</summary>
    public uint Color;

    /// <summary>Grey, flash and shine, a byte each.</summary>
    public uint Effects;
}

/// <summary>A run of quads that share a texture and a clip.</summary>
public struct DrawCall
{
    public uint Texture;
    public int FirstQuad;
    public int Quads;

    /// <summary>Number of its clip in the frame's list; 0 is none.</summary>
    public int Clip;
}

/// <summary>A rectangle of the world outside which nothing shows, with the width over which its edges fade.</summary>
public readonly record struct ClipArea(Vector2 Min, Vector2 Max, Vector2 Softness);

/// <summary>All that a backend needs to show one frame.</summary>
public readonly ref struct FrameData
{
    public required ReadOnlySpan<Vertex> Vertices { get; init; }
    public required ReadOnlySpan<DrawCall> Calls { get; init; }
    public required ReadOnlySpan<ClipArea> Clips { get; init; }

    /// <summary>Middle of what the camera shows.</summary>
    public required Vector2 Center { get; init; }

    /// <summary>Half the width and height of what the camera shows, in world units.</summary>
    public required Vector2 HalfSize { get; init; }

    public required Viewport Viewport { get; init; }
    public required Color Background { get; init; }
    public required Surround Surround { get; init; }
}
