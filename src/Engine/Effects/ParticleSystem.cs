namespace Engine;

/// <summary>
/// One layer of an effect. Particles are calculated from the seed and the time, not simulated step by step. Any moment can be drawn directly, and
/// runs with the same seed look the same.
/// </summary>
public sealed class ParticleSystem : EffectView
{
    const int TrailLength = 64;
    /// <summary>When the effect stops, particles with <see cref="EffectLayer.Still"/> shrink to nothing within this time, in seconds.</summary>
    const float ShrinkTime = 0.4f;

    double time;
    double stoppedAt = double.PositiveInfinity;
    Vector3[]? trail;
    int trailEnd;

    [Authored] public EffectRecipe? Effect { get; set; }
    [Authored] public EffectLayer? Layer { get; set; }
    /// <summary>The four colours of the effect, from its bright core to its dark smoke.</summary>
    [Authored] public Color[] Ramp { get; set; } = [Color.White, Color.White, Color.White, Color.White];
    [Authored] public int Seed { get; set; }

    /// <summary>Multiplies the colours of all particles, including existing ones.</summary>
    [Authored] public Color StartColor { get; set; } = Color.White;
    [Authored] public float StartSpeed { get; set; } = 1;
    [Authored] public float StartSize { get; set; } = 1;
    [Authored] public float Gravity { get; set; } = 1;
    /// <summary>
    /// The height of the creature that has the effect, relative to the height for which the effect was designed. Layers above or around the creature
    /// are adjusted to match.
    /// </summary>
    public float HeightScale { get; set; } = 1;
    [Authored] public int MaxParticles { get; set; } = 1000;
    [Authored] public float SimulationSpeed { get; set; } = 1;

    /// <summary>The time since the effect's start, in seconds.</summary>
    public float Time => (float)time;

    /// <summary>The interpolated time that is being drawn, in seconds.</summary>
    double DrawnTime => time - World.Clock.Lag * SimulationSpeed;

    public bool IsPlaying => double.IsPositiveInfinity(stoppedAt);

    /// <summary>Whether any particles are visible now or will appear later.</summary>
    public bool IsAlive => Layer is { } layer && time < LastBirthTime + MaxLifetimeOf(layer);

    double LastBirthTime => Math.Min(stoppedAt, Effect is { Loop: true } ? double.PositiveInfinity : Layer!.Window.Y);

    public void Play()
    {
        if (!IsPlaying) Restart();
    }

    /// <summary>Stops creating particles. Existing particles remain until the end of their lifetime.</summary>
    public void Stop() => stoppedAt = Math.Min(stoppedAt, time);

    public void Restart()
    {
        time = 0;
        stoppedAt = double.PositiveInfinity;
        trail?.AsSpan().Fill(Node.Position);
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Restart();
    }

    protected internal override void OnAnimate()
    {
        time += World.Clock.Delta * SimulationSpeed;
        if (Effect is not { Trail: true }) return;
        if (trail is null) (trail = new Vector3[TrailLength]).AsSpan().Fill(Node.Position);
        trail[trailEnd = (trailEnd + 1) % TrailLength] = Node.Position;
    }

    public override void Draw(EffectBatch batch)
    {
        if (Layer is not { } layer || Effect is null) return;
        var pass = Effect.Loop && Effect.Length > 0 ? (int)(DrawnTime / Effect.Length) : 0;
        // Also draws earlier passes of a loop, since their particles may still be alive.
        var first = Effect.Loop ? Math.Max(0, pass - (int)MathF.Ceiling((layer.Window.Y + MaxLifetimeOf(layer)) / Effect.Length)) : 0;
        var room = MaxParticles;
        var (sparks, solid) = (batch.Sparks.VertexCount, batch.Solid.VertexCount);
        for (; pass >= first && room > 0; pass--) room -= DrawPass(batch, layer, pass, room);
        if (Effect.Front > 0 && layer.Layer is not LayerKind.Ring) BringForward(batch, sparks, solid);
    }

    /// <summary>
    /// Moves vertices towards the camera, so that the target does not hide the effect. They never move more than half the way to the camera.
    /// </summary>
    void BringForward(EffectBatch batch, int sparks, int solid)
    {
        var sight = batch.ViewDirectionTo(Node.Position);
        var forward = -sight * Math.Min(Effect!.Front / Math.Max(sight.Length(), 0.001f), 0.5f);
        foreach (ref var corner in batch.Sparks.Vertices.AsSpan(sparks, batch.Sparks.VertexCount - sparks)) corner.Position += forward;
        foreach (ref var corner in batch.Solid.Vertices.AsSpan(solid, batch.Solid.VertexCount - solid)) corner.Position += forward;
    }

    int DrawPass(EffectBatch batch, EffectLayer layer, int pass, int room)
    {
        var start = pass * (double)Effect!.Length;
        var age = (float)(DrawnTime - start);
        if (layer.Layer is not (LayerKind.Sprites or LayerKind.Chunks))
        {
            var share = (age - layer.Life.X) / (layer.Life.Y - layer.Life.X);
            if (share is >= 0 and < 1 && start + layer.Life.X <= stoppedAt) SurfacePainter.Draw(batch, this, layer, share);
            return 0;
        }
        var drawn = 0;
        var left = layer.Still ? Math.Clamp(1 - (float)((DrawnTime - stoppedAt) / ShrinkTime), 0, 1) : 1;
        if (left <= 0) return 0;
        for (var i = 0; i < layer.Count && drawn < room; i++)
        {
            var particle = new Particle(layer, i, new Dice(layer.Still ? Seed : Seed + pass * 7919, i), age, this);
            if (!particle.IsAlive || !layer.Still && start + particle.BirthTime > stoppedAt) continue;
            particle.Size *= left;
            if (!layer.Still) particle.Origin = OriginAt(particle.Age);
            if (layer.Layer == LayerKind.Sprites) SpritePainter.Draw(batch, this, layer, particle);
            else ChunkPainter.Draw(batch, this, layer, particle);
            drawn++;
        }
        return drawn;
    }

    /// <summary>Returns where the effect was when a particle was born, relative to its current position.</summary>
    Vector3 OriginAt(float age)
    {
        if (trail is null || SimulationSpeed <= 0) return Vector3.Zero;
        var frames = Math.Clamp((age / SimulationSpeed + World.Clock.Lag) * Clock.FramesPerSecond, 0, TrailLength - 2);
        var (whole, fraction) = ((int)frames, frames - MathF.Floor(frames));
        return Vector3.Lerp(TrailPoint(whole), TrailPoint(whole + 1), fraction) - Node.Position;
    }

    Vector3 TrailPoint(int frames) => trail![(trailEnd - frames + TrailLength) % TrailLength];

    static float MaxLifetimeOf(EffectLayer layer) => Math.Max(layer.Life.X, layer.Life.Y);

    internal Vector4 ColorAt(float tint)
    {
        tint = Math.Clamp(tint, 0, Ramp.Length - 1);
        var step = Math.Min((int)tint, Ramp.Length - 2);
        return Vector4.Lerp(Ramp[step].ToVector(), Ramp[step + 1].ToVector(), tint - step) * StartColor.ToVector();
    }
}
