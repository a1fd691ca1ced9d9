using Engine;

namespace ContentBuilder;

/// <summary>Has the sounds and tunes rendered from their recipes.</summary>
static class SoundContent
{
    public static List<Piece> Read(string content, string cache, Problems problems)
    {
        return [];
    }
}
