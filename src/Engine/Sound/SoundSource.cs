namespace Engine;

/// <summary>
/// Plays a clip. The position in the clip advances with the world's time, even without a listener. A <see cref="Mixer"/> makes the clip audible.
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
    /// <summary>The importance of the sound if too many play at the same time: 0 is the most important, 256 the least.</summary>
    [Authored] public int Priority { get; set; } = 128;

    public bool IsPlaying { get; private set; }

    public double Time { get; private set; }

    long startFrame = -1;

    /// <summary>Lets a mixer notice when the same clip starts again.</summary>
    internal int StartCount { get; private set; }

    public void Play()
    {
        if (clip is null || !IsLive) return;
        Time = 0;
        StartCount++;
        startFrame = World.Clock.Frame;
        IsPlaying = true;
    }

    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
    }

    public void Pause() => IsPlaying = false;

    public void UnPause() => IsPlaying = clip is not null && IsLive && Time > 0;

    protected internal override void OnEnable() => World.Service<SoundStage>().Sources.Add(this);

    protected internal override void OnDisable()
    {
        Stop();
        World.Service<SoundStage>().Sources.Remove(this);
    }

    protected internal override void OnUpdate()
    {
        // Does not advance a sound in the frame of its start, so that it is played from its first sample.
        if (!IsPlaying || startFrame == World.Clock.Frame) return;
        Time += World.Clock.UnscaledDelta * Pitch;
        if (Time < clip!.Length) return;
        if (Loop) Time = clip.LoopStart + (Time - clip.LoopStart) % (clip.Length - clip.LoopStart);
        else Stop();
    }
}

public sealed class SoundStage
{
    public List<SoundSource> Sources { get; } = [];

    /// <summary>Whether there is an audio device. Without one, no samples are needed.</summary>
    public bool HasAudioDevice { get; set; }
}
