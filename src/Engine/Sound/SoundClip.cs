namespace Engine;

/// <summary>
/// A sound with a name. Its length is known immediately, but its samples are only made when they are first needed. A song's samples need 18 MB of
/// memory, so only the last few songs keep theirs. Making them again takes seconds.
/// </summary>
/// <param name="loopStart">The position from which the clip is repeated after its end, in seconds.</param>
public sealed class SoundClip(string name, float length, int channels, Func<short[]> render, float loopStart = 0)
{
    public const int SampleRate = 44100;

    /// <summary>The length in seconds above which a clip counts as music.</summary>
    const float MaxSoundLength = 10;

    const int MaxRenderedSongs = 4;

    /// <summary>The most recently used song is last.</summary>
    static readonly List<SoundClip> renderedSongs = [];

    readonly SoundClip? source;
    Task<short[]>? rendering;

    public SoundClip(string name, SoundClip source) : this(name, source.Length, source.Channels, () => source.Samples, source.LoopStart) =>
        this.source = source;

    public string Name { get; } = name;
    public float Length { get; } = length;
    public float LoopStart { get; } = loopStart;
    public int Channels { get; } = channels;
    public bool IsMusic => Length > MaxSoundLength;

    /// <summary>The interleaved samples of all channels. Blocks until the samples have been generated.</summary>
    public short[] Samples => Start().GetAwaiter().GetResult();

    /// <summary>
    /// The samples, or null if they are not made yet. Code that plays them must keep its own reference to the array, since the clip can drop its
    /// reference at any time.
    /// </summary>
    public short[]? Ready => source is not null ? source.Ready : rendering is { IsCompletedSuccessfully: true } done ? done.Result : null;

    public bool IsRendering => (source ?? this).rendering is { IsCompleted: false };

    public void Prepare() => Start();

    public bool HasSameSamples(SoundClip other) => (source ?? this) == (other.source ?? other);

    Task<short[]> Start()
    {
        if (source is not null) return source.Start();
        if (IsMusic) FreeOldestSong();
        lock (this) return rendering ??= Task.Run(render);
    }

    void FreeOldestSong()
    {
        lock (renderedSongs)
        {
            renderedSongs.Remove(this);
            renderedSongs.Add(this);
            if (renderedSongs.Count <= MaxRenderedSongs) return;
            renderedSongs[0].rendering = null;
            renderedSongs.RemoveAt(0);
        }
    }
}
