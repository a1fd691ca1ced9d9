/*
 * Simulates and draws short-lived sprites around a node, with one Stream for each emitter of the
 * current effect. Play rewinds the streams and may simulate ahead; after that Animate advances
 * them by the world's time step, and Draw paints what is left. In each step a stream first emits
 * and then moves its particles, which also drops those whose life is over. IsPlaying covers
 * emission only, so an effect stays alive after it until the particle counts reach zero, and then
 * the callback is called.
 */
using System.Numerics;

namespace Engine;

/// <summary>Plays a particle effect at its node.</summary>
public sealed class Particles : Visual
{
    const float AheadStep = 0.1f;

    static readonly Random Random = new();

    readonly List<Stream> streams = [];
    Effect? effect;
    Action? done;

    public Effect? Effect
    {
        get => effect;
        set
        {
            if (effect == value) return;
            effect = value;
            // Streams hold both the particles and the looked-up sprites of their emitters, so a
            // new effect discards whatever was still visible.
            streams.Clear();
            if (value is null) return;
            foreach (Emitter emitter in value.Emitters) streams.Add(new Stream(emitter));
        }
    }

    /// <summary>Whether to play whenever the node becomes active.</summary>
    public bool AutoPlay { get; set; }

    /// <summary>Seconds to simulate before the start, for permanent effects such as smoke.</summary>
    public float Ahead { get; set; }

    /// <summary>Whether new particles are being emitted.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Whether any particle is visible or still to be emitted.</summary>
    public bool IsAlive
    {
        get
        {
            if (IsPlaying) return true;
            foreach (Stream stream in streams)
                if (stream.Count > 0) return true;
            return false;
        }
    }

    /// <summary>Plays from the start. The callback is called when the last particle is gone.</summary>
    /// <param name="keep">Whether existing particles finish their life, for effects that repeat quickly.</param>
    public void Play(Action? done = null, bool keep = false)
    {
        // Replaces a callback that is still waiting, without calling it.
        this.done = done;
        IsPlaying = true;
        foreach (Stream stream in streams) stream.Restart(keep);
        // Ahead is rounded up to whole steps: 0.25 runs three steps and simulates 0.3 seconds.
        // IsPlaying and the restart must come first, since Advance emits only while playing.
        for (float left = Ahead; left > 0; left -= AheadStep) Advance(AheadStep);
    }

    /// <summary>Stops emitting particles. Existing ones finish their life, or vanish immediately if <paramref name="clear"/> is set.</summary>
    public void Stop(bool clear = false)
    {
        // Without clear, the callback still comes once the existing particles are gone. With
        // clear, IsAlive is false at once, so Animate returns before it reports.
        IsPlaying = false;
        if (!clear) return;
        foreach (Stream stream in streams) stream.Restart();
    }

    protected override void Enabled()
    {
        if (AutoPlay) Play();
    }

    protected override void Disabled() => Stop(clear: true);

    protected override void Animate()
    {
        if (!IsAlive) return;
        Advance(Node.World.Delta);
        if (IsAlive || done is null) return;
        Action report = done;
        // Cleared before the call, because the callback may call Play with a new callback, which
        // clearing afterwards would erase.
        done = null;
        report();
    }

    void Advance(float seconds)
    {
        // Within a canvas, a unit is a hundredth of a world unit.
        float unit = Node.WorldScale * (Node.Box is null ? 1 : 100);
        // Emission goes on while at least one stream expects more. The |= below doesn't
        // short-circuit, so each stream gets its step even when an earlier one returned true.
        bool more = false;
        foreach (Stream stream in streams)
        {
            if (IsPlaying) more |= stream.Emit(Node, unit, seconds);
            stream.Move(unit, seconds);
            // Short effects need the full frame rate. Looping ones only drift.
            if (stream is { Count: > 0, Loops: false }) Node.World.Renderer.LastFastMovement = Node.World.RealTime;
        }
        if (!more) IsPlaying = false;
    }

    protected internal override void Draw(Batch batch)
    {
        // Kept before the loop, because streams overwrite the transform of the batch for each
        // particle they draw.
        Matrix3x2 node = batch.Transform;
        foreach (Stream stream in streams) stream.Draw(batch, node, Paint);
    }

    /// <summary>
    /// Place, Speed and Size are relative to the node if the emitter follows it, otherwise in world
    /// space. Angle and Spin are in degrees, and Sprite is an index into the sprites of the stream.
    /// </summary>
    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Angle, Spin;
        public int Sprite;
        public Color Color;
    }

    /// <summary>A running emitter.</summary>
    sealed class Stream(Emitter emitter)
    {
        readonly Sprite?[] sprites = new Sprite?[emitter.Sprites.Length];
        /// <summary>
        /// The first Count entries are in use. The minimum of 8 also keeps the doubling in Add
        /// working for emitters with a Count of 0.
        /// </summary>
        Particle[] particles = new Particle[Math.Max(8, emitter.Count)];
        /// <summary>
        /// The time since the restart includes the delay. The fraction of a particle that is due is
        /// carried over in owed: at a rate of 25 and steps of 0.1 seconds, 2.5 are due, two are
        /// added, and the next step starts with 0.5.
        /// </summary>
        float time, owed;
        bool burst, resolved;

        public int Count { get; private set; }
        public bool Loops => emitter.Loops;

        public void Restart(bool keep = false)
        {
            if (!keep) Count = 0;
            time = owed = 0;
            burst = false;
        }

        /// <summary>Adds the particles that are due. Returns whether more will follow.</summary>
        public bool Emit(Node node, float unit, float seconds)
        {
            time += seconds;
            // Returning true during the delay keeps the effect playing although nothing has been
            // emitted yet.
            if (time < emitter.Delay) return true;
            if (!burst)
            {
                burst = true;
                for (int i = 0; i < emitter.Count; i++) Add(node, unit, 0);
            }
            // Without a rate there is only the burst. A looping emitter still reports more, which
            // keeps the effect playing until it is stopped.
            if (emitter.Rate <= 0) return emitter.Loops;
            if (!emitter.Loops && time > emitter.Delay + emitter.Time) return false;
            // The particles of one step are spread along the path that the emitter has moved since the last step.
            for (owed += emitter.Rate * seconds; owed >= 1; owed--) Add(node, unit, time - emitter.Delay - (owed - 1) / emitter.Rate);
            return true;
        }

        public void Move(float unit, float seconds)
        {
            // The limit of 0 keeps a long step from reversing the speed: a drag of 20 over 0.1
            // seconds would give -1.
            float kept = MathF.Max(0, 1 - emitter.Drag * seconds);
            Vector2 pull = emitter.Gravity * (emitter.Follows ? 1 : unit) * seconds;
            for (int i = 0; i < Count; i++)
            {
                ref Particle particle = ref particles[i];
                particle.Age += seconds;
                if (particle.Age >= particle.Life)
                {
                    // Fills the gap with the last particle, which hasn't been moved in this step,
                    // so i steps back to visit it next. The order of particles therefore changes.
                    particles[i--] = particles[--Count];
                    continue;
                }
                particle.Speed = particle.Speed * kept + pull;
                particle.Place += particle.Speed * seconds;
                particle.Angle += particle.Spin * seconds;
            }
        }

        public void Draw(Batch batch, Matrix3x2 node, in Paint over)
        {
            if (Count == 0) return;
            if (!resolved)
            {
                // Names are looked up once, at the first draw with particles. A sprite that isn't
                // found stays null, and its particles are skipped below.
                resolved = true;
                for (int i = 0; i < sprites.Length; i++) sprites[i] = World.Current.FindSprite(emitter.Sprites[i]);
            }
            for (int i = 0; i < Count; i++)
            {
                ref Particle particle = ref particles[i];
                if (sprites[particle.Sprite] is not { } sprite) continue;
                // Stays below 1, because Move removes particles that reach their life. It runs
                // after each emission, so a life of 0 never gets here to divide by.
                float share = particle.Age / particle.Life;
                float size = particle.Size * Emitter.At(emitter.Grow, share) * 0.01f;
                // Pointing sprites turn with their current speed, so gravity bends their direction
                // too.
                float angle = emitter.Points ? MathF.Atan2(particle.Speed.Y, particle.Speed.X) : particle.Angle * MathF.PI / 180;
                var shape = new Vector2(size * At(emitter.Widen, share), size * At(emitter.Heighten, share));
                Matrix3x2 place = Matrix3x2.CreateScale(shape) * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(particle.Place);
                // Particles that don't follow are already in world space, so the matrix of the
                // node must not be applied again.
                batch.Transform = emitter.Follows ? place * node : place;
                Vector2 min = -sprite.Pivot * sprite.Size;
                var paint = new Paint(particle.Color.Faded(Emitter.At(emitter.Fade, share))) { Glow = emitter.Glow };
                batch.Sprite(sprite, min, min + sprite.Size, paint.Over(over));
            }
        }

        static float At(Vector2[]? curve, float share) => curve is null ? 1 : Emitter.At(curve, share);

        void Add(Node node, float unit, float since)
        {
            if (Count == particles.Length) Array.Resize(ref particles, Count * 2);
            Vector2 place = Spot(out Vector2 outwards) + emitter.Place + emitter.Travel * since;
            // A missing angle makes the whole product null, so the particle flies outwards from
            // the centre instead.
            float angle = emitter.Angle?.Pick(Random) * MathF.PI / 180 ?? MathF.Atan2(outwards.Y, outwards.X);
            (float sin, float cos) = MathF.SinCos(angle);
            Vector2 speed = new Vector2(cos, sin) * emitter.Speed.Pick(Random);
            float size = emitter.Size.Pick(Random);
            // The conversion to world space happens once, here, so a node that moves on leaves
            // these particles behind.
            if (!emitter.Follows)
            {
                Matrix3x2 world = node.WorldMatrix;
                // Use only the rotation of the matrix: the unit already contains the scale.
                float turn = MathF.Atan2(world.M12, world.M11);
                place = world.Translation + Vector2.Transform(place * unit, Matrix3x2.CreateRotation(turn));
                speed = Vector2.Transform(speed * unit, Matrix3x2.CreateRotation(turn));
                size *= unit;
            }
            else if (node.Box is not null)
            {
                (place, speed, size) = (place * 100, speed * 100, size * 100);
            }
            particles[Count++] = new Particle
            {
                Place = place,
                Speed = speed,
                Life = emitter.Life.Pick(Random),
                Size = size,
                Angle = emitter.Turn.Pick(Random),
                Spin = emitter.Spin.Pick(Random),
                Sprite = Random.Next(sprites.Length),
                Color = emitter.Colors[Random.Next(emitter.Colors.Length)],
            };
        }

        /// <summary>
        /// Picks a random place within the shape and a random unit direction, which is set for
        /// every shape since Add may need it. In a circle, the square root spreads places evenly
        /// over the area: a random 0.25 gives half the radius, which encloses a quarter of the
        /// area. For a box, Extent is the full size around the centre.
        /// </summary>
        Vector2 Spot(out Vector2 outwards)
        {
            (float sin, float cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
            outwards = new Vector2(cos, sin);
            return emitter.Shape switch
            {
                EmitterShape.Circle => outwards * emitter.Extent.X * MathF.Sqrt(Random.NextSingle()),
                EmitterShape.Ring => outwards * emitter.Extent.X,
                EmitterShape.Box => emitter.Extent * new Vector2(Random.NextSingle() - 0.5f, Random.NextSingle() - 0.5f),
                _ => Vector2.Zero,
            };
        }
    }
}
