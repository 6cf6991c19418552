namespace Engine;

/// <summary>The sound of a note: a few sine waves (partials) that fade, and some noise.</summary>
public sealed record Instrument
{
    /// <summary>The frequencies of the partials, as multiples of the note's frequency. <see cref="Levels"/> contains their volumes.</summary>
    public float[] Partials { get; init; } = [1];
    public float[] Levels { get; init; } = [1];
    /// <summary>The time until a note reaches its full volume, in seconds.</summary>
    public float Attack { get; init; } = 0.002f;
    /// <summary>The volume falls to a third within this time, in seconds. Higher partials fade faster.</summary>
    public float Decay { get; init; } = 0.2f;
    /// <summary>The volume at which a held note stays after the decay, relative to its full volume.</summary>
    public float Sustain { get; init; }
    /// <summary>After the end of a note, the remaining volume falls to a third within this time, in seconds.</summary>
    public float Release { get; init; } = 0.05f;
    /// <summary>The volume of the noise. It falls to a third in <see cref="NoiseDecay"/> seconds.</summary>
    public float Noise { get; init; }
    public float NoiseDecay { get; init; } = 0.03f;
    /// <summary>
    /// The cut-off frequency of the noise's low-pass filter, in hertz: only lower frequencies remain. <see cref="NoiseHighPass"/> is the cut-off
    /// frequency of the high-pass filter.
    /// </summary>
    public float NoiseLowPass { get; init; } = 8000;
    public float NoiseHighPass { get; init; }
    /// <summary>The depth of the vibrato, in semitones.</summary>
    public float Vibrato { get; init; }
    /// <summary>For drums: the frequency at the start of a beat, in hertz. During the beat, it changes to <see cref="PitchEnd"/>.</summary>
    public float Pitch { get; init; } = 100;
    public float PitchEnd { get; init; } = 100;

    /// <summary>Reads <c>name key=value …</c>. Lists are written as 1,2,3.</summary>
    public static Instrument Read(NodeLine line)
    {
        var plain = new Instrument();
        var partials = ReadNumbers(line, "partials", plain.Partials);
        var levels = ReadNumbers(line, "levels", [.. partials.Select((_, i) => 1f / (i + 1))]);
        if (levels.Length != partials.Length) line.AddError($"{line.Name} has {partials.Length} partials, but {levels.Length} levels");
        return new Instrument
        {
            Partials = partials,
            Levels = levels.Length == partials.Length ? levels : [.. partials.Select(_ => 1f)],
            Attack = line.Number("attack", plain.Attack),
            Decay = line.Number("decay", plain.Decay),
            Sustain = line.Number("sustain", plain.Sustain),
            Release = line.Number("release", plain.Release),
            Noise = line.Number("noise", plain.Noise),
            NoiseDecay = line.Number("noisedecay", plain.NoiseDecay),
            NoiseLowPass = line.Number("low", plain.NoiseLowPass),
            NoiseHighPass = line.Number("high", plain.NoiseHighPass),
            Vibrato = line.Number("vibrato", plain.Vibrato),
            Pitch = line.Number("pitch", plain.Pitch),
            PitchEnd = line.Number("pitchend", line.Number("pitch", plain.PitchEnd)),
        };
    }

    static float[] ReadNumbers(NodeLine line, string key, float[] fallback)
    {
        if (line.Find(key) is not { } word) return fallback;
        var numbers = new List<float>();
        foreach (var part in word.Value.Split(','))
        {
            if (float.TryParse(part, System.Globalization.CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
            else line.AddError(word, $"{key} must be a list of numbers, not \"{word.Value}\"");
        }
        return numbers.Count > 0 ? [.. numbers] : fallback;
    }
}

/// <summary>One note of an instrument.</summary>
/// <param name="Pitch">The frequency at the start, in hertz. It changes to PitchEnd.</param>
/// <param name="Start">Seconds from the start of the clip.</param>
/// <param name="Pan">-1 is left, 1 is right.</param>
public readonly record struct Note(Instrument Instrument, float Pitch, float PitchEnd, float Start, float Length, float Volume, float Pan = 0)
{
    public float End
    {
        get
        {
            var (i, quiet) = (Instrument, 5f);
            var ring = i.Sustain > 0 ? Length + i.Release * quiet : MathF.Min(i.Decay * quiet, Length + i.Release * quiet);
            return Start + i.Attack + MathF.Max(ring, i.Noise > 0 ? i.NoiseDecay * quiet : 0);
        }
    }
}
