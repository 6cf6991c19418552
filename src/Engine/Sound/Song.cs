namespace Engine;

/// <summary>
/// A piece of music as text. <c>tempo</c> gives quarters a minute, <c>room</c> the echo, <c>play</c> the order of the
/// parts. A part has its chords, one for each bar of eight steps, and lines that begin with an instrument; lines below go
/// on with its steps. A step is a tone (F+4), several (C4/E4), a tone of the chord counted from its root (1, 2, 3 …), the
/// whole chord (*), "-" to hold or "." to rest; drums take letters. Short lines repeat until the part is full.
/// </summary>
public sealed class Song
{
    const int StepsPerBar = 8;

    readonly Dictionary<string, NodeLine> parts = [];
    readonly IReadOnlyDictionary<string, Instrument> instruments;
    readonly float step;
    readonly float room;

    public Song(NodeFile file, IReadOnlyDictionary<string, Instrument> instruments)
    {
        this.instruments = instruments;
        var tempo = 100f;
        string[] order = [];
        foreach (var line in file.Lines)
        {
            switch (line.Name)
            {
                case "tempo": tempo = line.Number(1, "quarters a minute"); break;
                case "room": room = line.Number(1, "strength"); break;
                case "play": order = [.. line.Words.Skip(1).Select(w => w.Text)]; break;
                case "part": parts[line.Text(1, "name")] = line; break;
                default: line.Fail($"tempo, room, part or play, not \"{line.Name}\""); break;
            }
        }
        step = 30 / Math.Max(tempo, 1);
        var start = 0f;
        foreach (var name in order)
        {
            if (parts.TryGetValue(name, out var part)) start = AddPart(part, start);
            else file.Lines[^1].Fail($"there is no part \"{name}\"");
        }
        Length = start;
    }

    public float Length { get; }
    public List<Note> Notes { get; } = [];

    public short[] Render()
    {
        var synth = new Synth(Length, around: true);
        foreach (var note in Notes) synth.Add(note);
        synth.AddRoom(room);
        return synth.Finish(channels: 2, peak: 0.7f);
    }

    float AddPart(NodeLine part, float start)
    {
        var chords = part.Below.FirstOrDefault(l => l.Name == "chords") is { } line ? ReadChords(line) : [];
        if (chords.Count == 0)
        {
            part.Fail("a part needs its chords, one for each bar");
            return start;
        }
        foreach (var track in part.Below)
        {
            if (track.Name != "chords") AddTrack(track, chords, start);
        }
        return start + chords.Count * StepsPerBar * step;
    }

    static List<int[]> ReadChords(NodeLine line)
    {
        var chords = new List<int[]>();
        foreach (var word in line.Words.Skip(1))
        {
            if (Pitch.ReadChord(word.Text) is { } chord) chords.Add(chord);
            else line.Fail(word, $"\"{word.Text}\" is no chord");
        }
        return chords;
    }

    void AddTrack(NodeLine track, List<int[]> chords, float start)
    {
        var drums = track.Name == "drums";
        if (!drums && !instruments.ContainsKey(track.Name))
        {
            track.Fail($"there is no instrument \"{track.Name}\"");
            return;
        }
        NodeWord[] steps = [.. track.Below.SelectMany(l => l.Words)];
        if (steps.Length == 0) track.Fail($"{track.Name} has no steps");
        for (var i = 0; steps.Length > 0 && i < chords.Count * StepsPerBar; i++)
        {
            var word = steps[i % steps.Length];
            if (word.Text is "-" or ".") continue;
            var held = 1;
            while (i + held < chords.Count * StepsPerBar && steps[(i + held) % steps.Length].Text == "-") held++;
            var at = start + i * step;
            if (drums) Beat(track, word, at);
            else Sound(track, word, chords[i / StepsPerBar], at, held * step);
        }
    }

    void Sound(NodeLine track, NodeWord word, int[] chord, float at, float length)
    {
        var octave = (int)track.Number("octave", 4);
        var instrument = instruments[track.Name];
        foreach (var name in word.Text.Split('/'))
        {
            if (name == "*") foreach (var tone in chord) Add(Pitch.OfTone(tone + 12 * octave));
            else if (name is [>= '1' and <= '9']) Add(Pitch.OfTone(ToneOf(chord, name[0] - '1') + 12 * octave));
            else if (Pitch.TryRead(name, out var hertz)) Add(hertz);
            else track.Fail(word, $"\"{name}\" is no tone");
        }

        void Add(float hertz) => Notes.Add(new Note(instrument, hertz, hertz, at, length, track.Number("v", 0.5f), track.Number("pan")));
    }

    /// <summary>Tones of a chord go on in the next octave.</summary>
    static int ToneOf(int[] chord, int index) => chord[index % 3] + 12 * (index / 3);

    void Beat(NodeLine track, NodeWord word, float at)
    {
        foreach (var letter in word.Text)
        {
            if (instruments.TryGetValue($"drum_{letter}", out var drum))
                Notes.Add(new Note(drum, drum.Pitch, drum.PitchEnd, at, 0.08f, track.Number("v", 0.5f), track.Number("pan")));
            else track.Fail(word, $"there is no instrument \"drum_{letter}\"");
        }
    }
}
