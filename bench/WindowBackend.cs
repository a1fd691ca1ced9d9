using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>Forwards everything to a window. Benchmarks override what they need.</summary>
class WindowBackend(GameWindow window) : IBackend
{
    public Vector2 WindowSize => window.WindowSize;
    public IAudio Audio => window.Audio;
    public bool ShowsPixels => true;
    public string Clipboard { get => ""; set { } }
    public virtual void ReadInput(InputFrame into) => window.ReadInput(into);
    public uint LoadTexture(ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps) => window.LoadTexture(pixels, width, height, mipmaps);
    public void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) => window.UpdateTexture(id, x, y, width, height, pixels);
    public void FreeTexture(uint id) => window.FreeTexture(id);
    public virtual void Show(in FrameData frame) => window.Show(frame);

    /// <summary>Does nothing: the window is disposed by its owner.</summary>
    public void Dispose()
    {
    }
}
