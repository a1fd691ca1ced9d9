namespace Hedgerow;

/// <summary>Plays a sequence of sprites on its node.</summary>
public sealed class SpriteRenderAnimation : Component
{
    int _currentFrame;
    float _timer;
    bool _isPlaying;

    /// <summary>Sprites per second.</summary>
    public float FPS { get; set; } = 5;

    /// <summary>Without <see cref="Loop"/>, playback freezes if a single sprite is shown for this many seconds.</summary>
    public float LimitTime { get; set; } = 1;

    public List<Sprite> SpriteFrames { get; set; } = [];

    /// <summary>The names of the sprites, separated by spaces, as written in templates.</summary>
    public string Frames
    {
        set => SpriteFrames = [.. value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => World.Current.FindSprite(name)).OfType<Sprite>()];
    }

    public bool DoOnstart { get; set; }
    public bool DoOnEnable { get; set; }
    public bool Loop { get; set; }

    /// <summary>Whether the sprites are played in order. If not, they are played in reverse.</summary>
    public bool Foward { get; set; } = true;

    public bool HideOnComplete { get; set; }
    public Action? OnComplete { get; set; }
    public Action? OnStepComplete { get; set; }

    public int FrameCount
    {
        get
        {
            if (SpriteFrames.Count == 0) LogUtil.LogWarning($"'{Node.Path}' has no pictures to play");
            return SpriteFrames.Count;
        }
    }

    public bool CheckIsPlaying() => _isPlaying;

    public void PlayFromZeroFrame()
    {
        _currentFrame = 0;
        PlayFromOldFrame();
        SetSprite(0);
    }

    public void PlayFromOldFrame()
    {
        _isPlaying = true;
        _timer = 0;
    }

    public void Stop() => _isPlaying = false;

    public void SetSprite(int idx)
    {
        if (idx >= 0 && idx < SpriteFrames.Count && Node.Get<SpriteVisual>() is { } target) target.Sprite = SpriteFrames[idx];
    }

    protected override void Started()
    {
        if (DoOnstart) PlayFromZeroFrame();
    }

    protected override void Enabled()
    {
        if (DoOnEnable) PlayFromZeroFrame();
    }

    protected override void Update()
    {
        if (!_isPlaying || SpriteFrames.Count == 0 || (!Loop && _timer >= LimitTime)) return;
        _timer += Node.World.Delta;
        if (_timer < 1 / FPS) return;
        _timer = 0;
        _currentFrame += Foward ? 1 : -1;
        if (_currentFrame >= 0 && _currentFrame < SpriteFrames.Count) SetSprite(_currentFrame);
        else if (Loop) Restart();
        else End();
    }

    void Restart()
    {
        _currentFrame = Foward ? 0 : SpriteFrames.Count - 1;
        OnStepComplete?.Invoke();
        SetSprite(_currentFrame);
    }

    void End()
    {
        _isPlaying = false;
        OnComplete?.Invoke();
        if (HideOnComplete) Node.IsActive = false;
    }
}
