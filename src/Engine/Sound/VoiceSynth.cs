using System.IO.Enumeration;

namespace Engine;

/// <summary>
/// Synthesizes the voices of heroes: a few syllables without words, always the same for the same line. The last folder in the path is the speaker,
/// and the file name decides the mood.
/// </summary>
static class VoiceSynth
{
    const string File = "content/sound/voices.txt";
    const float PerfectFourth = 4 / 3f;
    const float MaxPartialFrequency = 4000;

    /// <summary>A speaker's voice.</summary>
    /// <param name="ResonanceFactor">A factor for the resonance frequencies of the throat. Smaller throats have higher values.</param>
    /// <param name="PitchRange">The maximum distance of syllables from the speaker's pitch, in semitones.</param>
    readonly record struct Speaker(float Pitch, float ResonanceFactor, float Pace, float PitchRange, float Breath);

    /// <summary>A syllable. Its pitches are multiples of the speaker's pitch.</summary>
    /// <param name="Length">In seconds, at a pace of 1.</param>
    readonly record struct Syllable(float StartPitch, float EndPitch, float Length);

    /// <summary>The first and the second resonance frequency of the vowels a, e, i, o and u, in hertz.</summary>
    static readonly (float First, float Second)[] vowels = [(750, 1250), (500, 1800), (320, 2300), (480, 900), (340, 750)];

    /// <summary>The syllables of spoken lines with a special mood. A pattern such as "hurt*" matches the names of these lines.</summary>
    static readonly (string Pattern, Syllable[] Syllables)[] moods =
    [
        ("hurt*", [new(1.35f, 0.85f, 0.2f)]),
        ("say*", [new(0.95f, 1.05f, 0.13f)]),
        ("ask*", [new(1, 1.4f, 0.17f)]),
        ("miss*", [new(1, 1.5f, 0.16f)]),
        ("dead*", [new(1.1f, 0.95f, 0.3f), new(0.9f, 0.6f, 0.6f)]),
        ("fail*", [new(1, 0.9f, 0.28f), new(0.88f, 0.8f, 0.28f), new(0.78f, 0.62f, 0.5f)]),
        ("skill*", [new(1, 1.05f, 0.08f), new(1.1f, 1.15f, 0.08f), new(1.5f, 1.6f, 0.16f)]),
    ];

    /// <summary>
    /// The names of cheerful lines, as patterns. The last syllable of such a line is a musical fourth higher than the speaker's pitch.
    /// </summary>
    static readonly string[] cheerfulLines = ["win*", "levelup*", "breakup*", "obtain*", "gift*"];

    static readonly Dictionary<string, Speaker> speakers = EmbeddedContent.Read(File, file => file.Lines.ToDictionary(line => line.Name, line =>
        new Speaker(line.Number("pitch", 200), line.Number("size", 1), line.Number("pace", 1), line.Number("wander", 2), line.Number("breath", 0.15f))));

    /// <summary>The highest volume of a voice with the usual pitch. Deeper voices seem quieter, so they get a higher peak.</summary>
    const float Peak = 0.4f;
    /// <summary>In hertz.</summary>
    const float UsualPitch = 220;

    public static SoundClip Make(string name, string path)
    {
        var folder = Path.GetFileName(Path.GetDirectoryName(path)) ?? "";
        var speaker = speakers.TryGetValue(folder, out var known) ? known : RandomSpeaker(folder);
        var dice = new Dice(State.HashOf(path));
        var notes = new List<Note>();
        var at = 0f;
        foreach (var syllable in ChooseSyllables(name, speaker, ref dice))
        {
            var length = syllable.Length / speaker.Pace;
            var (from, to) = (speaker.Pitch * syllable.StartPitch, speaker.Pitch * syllable.EndPitch);
            notes.Add(new Note(VowelInstrument(dice.Pick(vowels), from, speaker), from, to, at, length, 1));
            at += length + dice.Within(0.01f, 0.05f) / speaker.Pace;
        }
        return SoundBook.FromNotes(name, [.. notes], Peak * MathF.Sqrt(UsualPitch / speaker.Pitch));
    }

    static Syllable[] ChooseSyllables(string name, Speaker speaker, ref Dice dice)
    {
        foreach (var (pattern, syllables) in moods)
        {
            if (FileSystemName.MatchesSimpleExpression(pattern, name)) return syllables;
        }
        var line = new Syllable[3 + dice.Below(4)];
        for (var i = 0; i < line.Length; i++)
        {
            var from = MathF.Pow(2, dice.Within(-speaker.PitchRange, speaker.PitchRange) / 12);
            line[i] = new Syllable(from, from * dice.Within(0.92f, 1.1f), dice.Within(0.09f, 0.17f));
        }
        if (Array.Exists(cheerfulLines, pattern => FileSystemName.MatchesSimpleExpression(pattern, name)))
            line[^1] = new Syllable(PerfectFourth, PerfectFourth, 0.3f);
        return line;
    }

    static Speaker RandomSpeaker(string name)
    {
        var dice = new Dice(State.HashOf(name));
        var pitch = dice.Within(110, 320);
        return new Speaker(pitch, 0.75f + pitch / 700, dice.Within(0.75f, 1.4f), dice.Within(1, 4), dice.Within(0.1f, 0.4f));
    }

    /// <summary>The resonances of the throat decide the level of each partial.</summary>
    static Instrument VowelInstrument((float First, float Second) vowel, float pitch, Speaker speaker)
    {
        var count = Math.Max((int)(MaxPartialFrequency / pitch), 1);
        return new()
        {
            Partials = [.. Enumerable.Range(1, count).Select(n => (float)n)],
            Levels = [.. Enumerable.Range(1, count).Select(n => Resonance(vowel.First, 130, n) + 0.4f * Resonance(vowel.Second, 180, n) + 0.25f / n)],
            Attack = 0.015f, Decay = 0.3f, Sustain = 0.6f, Release = 0.025f, Vibrato = 0.2f,
            Noise = speaker.Breath, NoiseDecay = 0.06f, NoiseHighPass = 1500,
        };

        float Resonance(float resonance, float width, int partial)
        {
            var off = (partial * pitch - resonance * speaker.ResonanceFactor) / width;
            return 1 / (1 + off * off);
        }
    }
}
