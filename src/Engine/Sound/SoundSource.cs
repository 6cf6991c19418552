namespace Engine;

/// <summary>
/// Plays a clip. Its time runs with the world, heard or not; what it plays can be heard through a <see cref="Mixer"/>.
/// </summary>
public sealed class SoundSource : Component
{
    SoundClip? clip;

    [Authored] public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
        }
    }

    [Authored] public bool Loop { get; set; }
    [Authored] public float Volume { get; set; } = 1;
    [Authored] public float Pitch { get; set; } = 1;
    /// <summary>0 is heard before all others, 256 last.</summary>
    [Authored] public int Priority { get; set; } = 128;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public double Time { get; private set; }

    long startFrame = -1;

    /// <summary>Counts the starts, so that a mixer notices one that follows the last at once.</summary>
    internal int Starts { get; private set; }

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        if (clip is null || !IsLive) return;
        Time = 0;
        Starts++;
        startFrame = World.Clock.Frame;
        IsPlaying = true;
    }

    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Goes on after a pause.</summary>
    public void UnPause() => IsPlaying = clip is not null && IsLive && Time > 0;

    protected internal override void OnEnable() => World.Service<SoundStage>().Sources.Add(this);

    protected internal override void OnDisable()
    {
        Stop();
        World.Service<SoundStage>().Sources.Remove(this);
    }

    protected internal override void OnUpdate()
    {
        // What a touch began in this very frame is heard from its first sample on.
        if (!IsPlaying || startFrame == World.Clock.Frame) return;
        Time += World.Clock.UnscaledDelta * Pitch;
        if (Time < clip!.Length) return;
        if (Loop) Time = clip.LoopStart + (Time - clip.LoopStart) % (clip.Length - clip.LoopStart);
        else Stop();
    }
}

/// <summary>All sources of a world that can be heard.</summary>
public sealed class SoundStage
{
    public List<SoundSource> Sources { get; } = [];

    /// <summary>There are loudspeakers, so that samples are worth making.</summary>
    public bool IsHeard { get; set; }
}
