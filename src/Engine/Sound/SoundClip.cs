namespace Engine;

/// <summary>
/// A sound by name. Its length is known at once; the samples are made when somebody first wants to hear them.
/// </summary>
/// <param name="loopStart">Where repeats begin, in seconds.</param>
public sealed class SoundClip(string name, float length, int channels, Func<short[]> render, float loopStart = 0)
{
    public const int Rate = 44100;

    readonly SoundClip? source;
    Task<short[]>? rendering;

    /// <summary>The same sound under another name.</summary>
    public SoundClip(string name, SoundClip source) : this(name, source.Length, source.Channels, () => source.Samples, source.LoopStart) => this.source = source;

    public string Name { get; } = name;
    /// <summary>Seconds.</summary>
    public float Length { get; } = length;
    public float LoopStart { get; } = loopStart;
    public int Channels { get; } = channels;

    /// <summary>The samples, channel by channel in turn.</summary>
    public short[] Samples => Start().GetAwaiter().GetResult();

    /// <summary>The samples once they are made; asking for them starts the work.</summary>
    public short[]? Ready => Start() is { IsCompletedSuccessfully: true } done ? done.Result : null;

    /// <summary>Lets the samples go. Whoever asks again has them made anew.</summary>
    public void Unload()
    {
        lock (this) rendering = null;
        source?.Unload();
    }

    Task<short[]> Start()
    {
        if (rendering is { } running) return running;
        lock (this) return rendering ??= Task.Run(render);
    }
}
