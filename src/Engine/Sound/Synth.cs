namespace Engine;

public sealed class Synth
{
    const int SampleRate = SoundClip.SampleRate;
    /// <summary>The number of samples between two updates of pitch and volume.</summary>
    const int BlockLength = 32;
    /// <summary>The number of samples in which the end of the buffer fades, in case a note is cut off there.</summary>
    const int EndFadeLength = 220;

    readonly float[] left;
    readonly float[] right;
    readonly int length;
    /// <summary>The notes that have been synthesized, so that equal notes are only made once.</summary>
    readonly Dictionary<(Instrument, float, float, float), float[]> cache = [];

    public Synth(float seconds)
    {
        length = (int)(seconds * SampleRate);
        (left, right) = (new float[length], new float[length]);
    }

    public void Add(in Note note)
    {
        var first = (int)(note.Start * SampleRate);
        var sound = Synthesize(note);
        var count = Math.Min(sound.Length, left.Length - first);
        var (leftPart, rightPart) = (note.Volume * MathF.Min(1, 1 - note.Pan), note.Volume * MathF.Min(1, 1 + note.Pan));
        for (var i = 0; i < count; i++)
        {
            left[first + i] += sound[i] * leftPart;
            right[first + i] += sound[i] * rightPart;
        }
    }

    float[] Synthesize(in Note note)
    {
        var key = (note.Instrument, note.Pitch, note.PitchEnd, note.Length);
        if (cache.TryGetValue(key, out var known)) return known;
        var sound = cache[key] = new float[Math.Max((int)((note.End - note.Start) * SampleRate), 0)];
        for (var i = 0; i < note.Instrument.Partials.Length; i++) AddPartial(sound, note, i);
        if (note.Instrument.Noise > 0) AddNoise(sound, note);
        return sound;
    }

    static void AddPartial(float[] sound, in Note note, int partial)
    {
        var instrument = note.Instrument;
        var ratio = instrument.Partials[partial];
        var decay = instrument.Decay / (1 + 0.35f * Math.Max(ratio - 1, 0));
        // Rotates a point instead of calculating a sine for every sample, which would be slower.
        var (x, y) = (1f, 0f);
        var strength = 0f;
        for (var block = 0; block < sound.Length; block += BlockLength)
        {
            var time = block / (float)SampleRate;
            var pitch = PitchAt(note, time) * ratio;
            if (pitch >= SampleRate / 2) return;
            var (sin, cos) = MathF.SinCos(MathF.Tau * pitch / SampleRate);
            var target = instrument.Levels[partial] * StrengthAt(note, time + BlockLength / (float)SampleRate, decay);
            var end = Math.Min(block + BlockLength, sound.Length);
            var step = (target - strength) / BlockLength;
            for (var i = block; i < end; i++)
            {
                (x, y) = (x * cos - y * sin, x * sin + y * cos);
                sound[i] += y * strength;
                strength += step;
            }
        }
    }

    static float PitchAt(in Note note, float time)
    {
        var share = note.Length > 0 ? MathF.Min(time / note.Length, 1) : 1;
        var pitch = note.Pitch * MathF.Pow(note.PitchEnd / note.Pitch, share);
        var vibrato = note.Instrument.Vibrato;
        // The vibrato gets stronger during the first part of a note, as when a musician plays it.
        return vibrato == 0 ? pitch : pitch * MathF.Pow(2, vibrato / 12 * MathF.Min(time * 3, 1) * MathF.Sin(time * MathF.Tau * 5.2f));
    }

    static float StrengthAt(in Note note, float time, float decay)
    {
        var instrument = note.Instrument;
        if (time < instrument.Attack) return time / instrument.Attack;
        var held = MathF.Min(time, MathF.Max(note.Length, instrument.Attack)) - instrument.Attack;
        var strength = instrument.Sustain + (1 - instrument.Sustain) * MathF.Exp(-held / decay);
        return time <= note.Length ? strength : strength * MathF.Exp(-(time - note.Length) / instrument.Release);
    }

    static void AddNoise(float[] sound, in Note note)
    {
        var instrument = note.Instrument;
        var dice = new Dice((int)(note.Length * SampleRate), (int)note.Pitch);
        var (soft, deep) = (1 - MathF.Exp(-MathF.Tau * instrument.NoiseLowPass / SampleRate), 1 - MathF.Exp(-MathF.Tau * instrument.NoiseHighPass / SampleRate));
        var (low, floor) = (0f, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            low += soft * (dice.Next() * 2 - 1 - low);
            floor += deep * (low - floor);
            var time = i / (float)SampleRate;
            var strength = MathF.Min(time / instrument.Attack, 1) * MathF.Exp(-time / instrument.NoiseDecay);
            sound[i] += (low - floor) * strength * instrument.Noise;
        }
    }

    /// <summary>Each echo is quieter and duller than the previous one. Low frequencies have no echoes.</summary>
    public void AddReverb(float strength)
    {
        Span<int> delays = [1557, 1617, 2111, 2693];
        AddEchoes(left, delays, strength);
        for (var i = 0; i < delays.Length; i++) delays[i] += 37;
        AddEchoes(right, delays, strength);
    }

    static void AddEchoes(float[] sound, ReadOnlySpan<int> delays, float strength)
    {
        const float feedback = 0.78f, damping = 0.45f;
        var filtered = RemoveLowFrequencies(sound);
        var wet = new float[sound.Length];
        foreach (var delay in delays)
        {
            var line = new float[delay];
            var (index, dull) = (0, 0f);
            for (var i = 0; i < sound.Length; i++)
            {
                dull += (line[index] - dull) * (1 - damping);
                wet[i] += line[index];
                line[index] = filtered[i] + dull * feedback;
                if (++index == delay) index = 0;
            }
        }
        Diffuse(wet, 225);
        Diffuse(wet, 556);
        for (var i = 0; i < sound.Length; i++) sound[i] += wet[i] * strength / delays.Length;
    }

    static float[] RemoveLowFrequencies(float[] sound)
    {
        var follow = 1 - MathF.Exp(-MathF.Tau * 250 / SampleRate);
        var deep = 0f;
        return Array.ConvertAll(sound, sample => sample - (deep += (sample - deep) * follow));
    }

    /// <summary>Blurs echoes in time without changing their tone.</summary>
    static void Diffuse(float[] sound, int delay)
    {
        const float share = 0.5f;
        var line = new float[delay];
        var index = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var late = line[index];
            line[index] = sound[i] + late * share;
            sound[i] = late - line[index] * share;
            if (++index == delay) index = 0;
        }
    }

    /// <summary>
    /// Returns the samples, scaled to a peak volume. With two channels, left and right samples alternate. With one channel, both are mixed.
    /// </summary>
    /// <param name="isLoop">Whether the sound is a loop, whose end must not fade because a repetition follows.</param>
    public short[] Finish(int channels, float peak, bool isLoop = false)
    {
        if (!isLoop) Fade();
        var loudest = 1e-6f;
        for (var i = 0; i < length; i++) loudest = MathF.Max(loudest, MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));
        var scale = peak / loudest * short.MaxValue;
        var samples = new short[length * channels];
        for (var i = 0; i < length; i++)
        {
            samples[i * channels] = (short)((channels == 2 ? left[i] : (left[i] + right[i]) / 2) * scale);
            if (channels == 2) samples[i * 2 + 1] = (short)(right[i] * scale);
        }
        return samples;
    }

    void Fade()
    {
        for (var i = Math.Max(0, length - EndFadeLength); i < length; i++)
        {
            var fraction = (length - 1 - i) / (float)EndFadeLength;
            left[i] *= fraction;
            right[i] *= fraction;
        }
    }
}
