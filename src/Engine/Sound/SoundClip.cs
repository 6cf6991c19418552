namespace Engine;

/// <summary>
/// A sound by name. Its length is known at once; the samples are made when somebody first wants to hear them. Those of
/// the last few songs stay, since each takes seconds to make and 18 MB to keep.
/// </summary>
/// <param name="loopStart">Where repeats begin, in seconds.</param>
public sealed class SoundClip(string name, float length, int channels, Func<short[]> render, float loopStart = 0)
{
    public const int Rate = 44100;

    /// <summary>Seconds; what is longer is music.</summary>
    const float LongestSound = 10;

    const int SongsKept = 4;

    /// <summary>Songs that have samples, the one that was wanted last at the end.</summary>
    static readonly List<SoundClip> songs = [];

    readonly SoundClip? source;
    Task<short[]>? rendering;

    /// <summary>The same sound under another name.</summary>
    public SoundClip(string name, SoundClip source) : this(name, source.Length, source.Channels, () => source.Samples, source.LoopStart) => this.source = source;

    public string Name { get; } = name;
    /// <summary>Seconds.</summary>
    public float Length { get; } = length;
    public float LoopStart { get; } = loopStart;
    public int Channels { get; } = channels;
    public bool IsMusic => Length > LongestSound;

    /// <summary>The samples, channel by channel in turn.</summary>
    public short[] Samples => Start().GetAwaiter().GetResult();

    /// <summary>The samples, if they are made. Whoever plays them holds them: they may not stay here.</summary>
    public short[]? Ready => source is not null ? source.Ready : rendering is { IsCompletedSuccessfully: true } done ? done.Result : null;

    public bool IsBeingMade => (source ?? this).rendering is { IsCompleted: false };

    /// <summary>Has the samples made beside the game: soon somebody will want to hear them.</summary>
    public void Prepare() => Start();

    public bool SoundsLike(SoundClip other) => (source ?? this) == (other.source ?? other);

    Task<short[]> Start()
    {
        if (source is not null) return source.Start();
        if (IsMusic) KeepLast();
        lock (this) return rendering ??= Task.Run(render);
    }

    void KeepLast()
    {
        lock (songs)
        {
            songs.Remove(this);
            songs.Add(this);
            if (songs.Count <= SongsKept) return;
            songs[0].rendering = null;
            songs.RemoveAt(0);
        }
    }
}
