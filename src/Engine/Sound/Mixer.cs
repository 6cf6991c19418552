namespace Engine;

/// <summary>
/// Mixes the sounds that a world plays. <see cref="Update"/> runs once per game frame. <see cref="Read"/> can run on the audio device's thread, so
/// that the sound continues when a frame is late.
/// </summary>
public sealed class Mixer
{
    const int MaxVoices = 32;
    /// <summary>
    /// The minimum number of frames between two starts of the same sound. Without this limit, many identical sounds would add up to one loud sound.
    /// </summary>
    const int MinFramesBetweenStarts = 3;
    /// <summary>The maximum change of a volume per sample. Faster changes would click.</summary>
    const float MaxVolumeStep = 1f / 400;
    /// <summary>The maximum change per sample for music that stops, so that it fades out within a second.</summary>
    const float MaxMusicVolumeStep = 1f / SoundClip.SampleRate;

    sealed class Voice(SoundSource source, long frame)
    {
        public readonly SoundSource Source = source;
        public readonly long StartFrame = frame;
        public int Start = source.StartCount;
        public readonly SoundClip Clip = source.Clip!;
        public double Position = source.Time * SoundClip.SampleRate;
        /// <summary>The current volume. If playback starts in the middle of the sound, the volume rises from 0, which prevents a click.</summary>
        public float Volume = source.Time > 0 ? 0 : source.Volume;
        public float Target;
        public float Pitch = 1;
        public bool Loop;
        /// <summary>The samples. Kept until the voice has faded, even if the clip has freed them.</summary>
        public short[]? Samples;
        public bool Done;

        public bool BelongsTo(SoundSource source) => Source == source && Start == source.StartCount;
    }

    readonly Lock guard = new();
    readonly List<Voice> voices = [];

    /// <summary>The volume at the end of the last buffer. Null before the first one.</summary>
    float? lastVolume;

    public float Volume { get; set; } = 1;

    public void Update(World world)
    {
        var sources = world.Service<SoundStage>().Sources;
        lock (guard)
        {
            foreach (var source in sources)
            {
                if (source.IsPlaying && !voices.Exists(v => v.BelongsTo(source))) Add(source, world.Clock.Frame);
            }
            foreach (var voice in voices) UpdateVoice(voice);
            // Keeps a finished voice until its source has stopped. Without the voice, the next update would play the sound again. This is only wanted
            // for loops that were silenced because there were too many voices, so their voices are removed as soon as there is room.
            var hasRoom = ActiveVoiceCount < MaxVoices;
            voices.RemoveAll(v => v.Done && (v.Loop && hasRoom || !v.Source.IsPlaying || !v.BelongsTo(v.Source)));
        }
    }

    int ActiveVoiceCount => voices.Count(static v => !v.Done);

    void Add(SoundSource source, long frame)
    {
        var voice = new Voice(source, frame);
        var twin = source.Loop ? null : voices.Find(v => !v.Done && v.Clip.HasSameSamples(voice.Clip) && frame - v.StartFrame < MinFramesBetweenStarts);
        if (twin?.Source == source)
        {
            // If a source restarts a sound that has only just begun, the sound continues instead of starting again.
            twin.Start = source.StartCount;
            return;
        }
        if (twin is null && !MakeRoom(source)) return;
        voice.Done = twin is not null;
        if (twin is null) voice.Clip.Prepare();
        voices.Add(voice);
    }

    /// <summary>Silences the least important voice if there are too many. Returns false if the new voice would be the least important.</summary>
    bool MakeRoom(SoundSource source)
    {
        if (ActiveVoiceCount < MaxVoices) return true;
        var least = voices.Where(static v => !v.Done).MaxBy(static v => v.Source.Priority)!;
        if (least.Source.Priority < source.Priority) return false;
        least.Done = true;
        return true;
    }

    static void UpdateVoice(Voice voice)
    {
        var source = voice.Source;
        var plays = source.IsPlaying && source.StartCount == voice.Start && source.Clip == voice.Clip;
        // Fades out a sound that was stopped. If the sound is already in its last tenth of a second, it plays to its end instead.
        if (!plays && voice.Clip.Length * SoundClip.SampleRate - voice.Position > SoundClip.SampleRate / 10.0) voice.Target = 0;
        if (!plays && voice.Target == 0 && (voice.Volume == 0 || voice.Samples is null)) voice.Done = true;
        if (!plays) return;
        voice.Target = source.Volume;
        voice.Pitch = source.Pitch;
        voice.Loop = source.Loop;
    }

    /// <summary>Fills a buffer with alternating left and right samples, from -1 to 1.</summary>
    public void Read(Span<float> stereo)
    {
        stereo.Clear();
        lock (guard)
        {
            foreach (var voice in voices) Mix(voice, stereo);
        }
        // Changes the volume gradually, since a sudden change would click.
        var (volume, target) = (lastVolume ?? Volume, Volume);
        var change = (target - volume) / stereo.Length;
        foreach (ref var sample in stereo) sample = Limit(sample * (volume += change));
        lastVolume = target;
    }

    static void Mix(Voice voice, Span<float> stereo)
    {
        if (voice.Done || (voice.Samples ??= voice.Clip.Ready) is not { } samples) return;
        var channels = voice.Clip.Channels;
        var count = samples.Length / channels;
        var first = (int)(voice.Clip.LoopStart * SoundClip.SampleRate);
        var fade = voice.Target == 0 && voice.Clip.IsMusic ? MaxMusicVolumeStep : MaxVolumeStep;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (voice.Position >= count)
            {
                voice.Done = !voice.Loop || count <= first;
                if (voice.Done) return;
                voice.Position = first + (voice.Position - first) % (count - first);
            }
            voice.Volume += Math.Clamp(voice.Target - voice.Volume, -fade, MaxVolumeStep);
            var at = (int)voice.Position;
            var next = at + 1 < count ? at + 1 : voice.Loop ? first : at;
            var fraction = (float)(voice.Position - at);
            var volume = voice.Volume / short.MaxValue;
            stereo[i] += float.Lerp(samples[at * channels], samples[next * channels], fraction) * volume;
            stereo[i + 1] += float.Lerp(samples[at * channels + channels - 1], samples[next * channels + channels - 1], fraction) * volume;
            voice.Position += voice.Pitch;
        }
    }

    static float Limit(float sample)
    {
        var size = MathF.Abs(sample);
        return size <= 0.7f ? sample : MathF.CopySign(0.7f + 0.3f * MathF.Tanh((size - 0.7f) / 0.3f), sample);
    }
}
