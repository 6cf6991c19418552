namespace Engine;

/// <summary>Voices of heroes: a few bright syllables without words, the same for the same line.</summary>
static class Babble
{
    /// <summary>Vowels as the partials that a throat lets through.</summary>
    static readonly float[][] vowels =
    [
        [1, 0.9f, 0.7f, 0.5f, 0.2f, 0.1f], [1, 0.5f, 0.2f, 0.15f, 0.3f, 0.2f], [1, 0.25f, 0.1f, 0.05f, 0.15f, 0.25f], [1, 0.8f, 0.3f, 0.1f, 0.05f, 0],
    ];

    public static SoundClip Make(string name, string path)
    {
        // The folder is the speaker, the file the line.
        var speaker = new Dice(State.HashOf(Path.GetDirectoryName(path) ?? ""));
        var line = new Dice(State.HashOf(path));
        var pitch = speaker.Within(190, 420);
        var notes = new List<Note>();
        var at = 0f;
        for (var syllables = 2 + line.Below(4); syllables > 0; syllables--)
        {
            var length = line.Within(0.07f, 0.16f);
            var from = pitch * line.Within(0.9f, 1.25f);
            var to = syllables == 1 ? from * line.Within(0.75f, 1.3f) : from * line.Within(0.92f, 1.1f);
            notes.Add(new Note(Vowel(line.Pick(vowels)), from, to, at, length, 1));
            at += length + line.Within(0.01f, 0.05f);
        }
        var whole = notes.Max(n => n.End);
        return new SoundClip(name, whole, 1, () =>
        {
            var synth = new Synth(whole);
            foreach (var note in notes) synth.Add(note);
            return synth.Finish(channels: 1, peak: 0.4f);
        });
    }

    static Instrument Vowel(float[] levels) => new()
    {
        Partials = [1, 2, 3, 4, 5, 6], Levels = levels,
        Attack = 0.015f, Decay = 0.3f, Sustain = 0.6f, Release = 0.025f, Vibrato = 0.2f,
        Noise = 0.15f, NoiseDecay = 0.02f, NoiseHigh = 1500,
    };
}
