using System.Globalization;

namespace Engine;

/// <summary>
/// A piece of music that is written as text. <c>lead</c> names the parts that are played once, at the start. <c>play</c> names the parts that are
/// then repeated endlessly. Without <c>play</c>, the piece ends. Each part consists of chords, one for each bar, and of tracks. Each track starts
/// with the name of its instrument. docs/music.md explains the format.
/// </summary>
public sealed class Song
{
    const float SoftVolume = 0.6f;
    const float DrumNoteLength = 0.08f;
    /// <summary>After this time, a note can no longer be heard.</summary>
    const float FadeOutSeconds = 6;
    /// <summary>Lengths are rounded to milliseconds, so that equal notes are only synthesized once.</summary>
    const int MillisecondsPerSecond = 1000;

    readonly Dictionary<string, SongPart> parts = [];
    readonly IReadOnlyDictionary<string, Instrument> instruments;
    readonly NodeFile file;
    float step = 0.3f;
    float room;
    float swing = 0.5f;
    float peakVolume = 0.7f;
    int bar = 8;

    /// <param name="otherOrder">The parts to repeat, separated by commas. They replace all parts that the file plays, including its introduction (lead).</param>
    public Song(NodeFile file, IReadOnlyDictionary<string, Instrument> instruments, string otherOrder = "")
    {
        this.file = file;
        this.instruments = instruments;
        string[] lead = [], order = [];
        foreach (var line in file.Lines)
        {
            switch (line.Name)
            {
                case "tempo": step = 30 / Math.Max(line.Number(1, "quarters a minute"), 1); break;
                case "room": room = line.Number(1, "strength"); break;
                case "swing": swing = Math.Clamp(line.Number(1, "share of the first step"), 0.1f, 0.9f); break;
                case "peak": peakVolume = line.Number(1, "loudest sample"); break;
                case "bar": bar = Math.Max((int)line.Number(1, "steps"), 1); break;
                case "lead": lead = ReadNames(line); break;
                case "play": order = ReadNames(line); break;
                case "part": parts[line.Text(1, "name")] = new SongPart(line, parts.GetValueOrDefault(line.Text("like"))); break;
                default: line.AddError($"expected tempo, bar, swing, room, peak, lead, part or play, not \"{line.Name}\""); break;
            }
        }
        if (otherOrder.Length > 0) (lead, order) = ([], otherOrder.Split(','));
        LoopStart = AddParts(lead, 0);
        Length = AddParts(order, LoopStart);
        IsLoop = order.Length > 0;
        if (!IsLoop) Length = Notes.Count == 0 ? 0 : Notes.Max(note => note.End);
    }

    /// <summary>The length of the piece, in seconds. If the piece does not loop, the length includes the fading of the last notes.</summary>
    public float Length { get; }

    /// <summary>The position from which the piece is repeated after its end, in seconds.</summary>
    public float LoopStart { get; }

    public bool IsLoop { get; }

    /// <summary>
    /// After the loop's end, the song continues with a copy of the loop's first seconds. This is the length of the copy, in seconds. At the end of
    /// the copy, playback jumps back to the same point of the loop. By this time, all notes from before the copy have faded, so the jump cannot be
    /// heard.
    /// </summary>
    public float LoopOverlap => IsLoop ? MathF.Min(FadeOutSeconds, Length - LoopStart) : 0;

    public List<Note> Notes { get; } = [];

    public short[] Render()
    {
        var synth = new Synth(Length + LoopOverlap);
        foreach (var note in Notes) synth.Add(note);
        foreach (var note in Notes)
        {
            if (note.Start >= LoopStart && note.Start < LoopStart + LoopOverlap) synth.Add(note with { Start = note.Start + Length - LoopStart });
        }
        synth.AddReverb(room);
        return synth.Finish(channels: 2, peakVolume, IsLoop);
    }

    static string[] ReadNames(NodeLine line) => [.. line.Words.Skip(1).Select(w => w.Text)];

    float AddParts(string[] names, float start)
    {
        foreach (var name in names)
        {
            // Reads a transposed part: "A+2" is part A, two semitones higher.
            var sign = name.LastIndexOfAny(['+', '-']);
            var isMoved = sign > 0;
            var higher = isMoved && int.TryParse(name.AsSpan(sign), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var tones) ? tones : 0;
            if (parts.TryGetValue(isMoved ? name[..sign] : name, out var part)) start = AddPart(part, start, higher);
            else file.Lines[^1].AddError($"there is no part \"{name}\"");
        }
        return start;
    }

    float AddPart(SongPart part, float start, int higher)
    {
        foreach (var track in part.Tracks) AddTrack(part, track, start, higher);
        return start + TimeAt(part.Bars * bar);
    }

    float TimeAt(float position)
    {
        var pair = MathF.Floor(position / 2) * 2;
        var rest = position - pair;
        return step * (pair + (rest < 1 ? rest * 2 * swing : 2 * swing + (rest - 1) * 2 * (1 - swing)));
    }

    void AddTrack(SongPart part, NodeLine track, float start, int higher)
    {
        var isDrums = track.Name == "drums";
        if (!isDrums && !instruments.ContainsKey(track.Name))
        {
            track.AddError($"there is no instrument \"{track.Name}\"");
            return;
        }
        var steps = SongPart.Steps(track, part.Bars * bar);
        if (steps.Count == 0) track.AddError($"{track.Name} has no steps");
        var (from, to) = (track.Number("v", 0.5f), track.Number("to", track.Number("v", 0.5f)));
        for (var i = 0; i < steps.Count; i++)
        {
            var (word, text, position) = steps[i];
            if (text is "-" or ".") continue;
            var isSoft = text.EndsWith('?');
            var end = i + 1;
            while (end < steps.Count && steps[end].Text == "-") end++;
            var length = TimeAt(end < steps.Count ? steps[end].Place : part.Bars * bar) - TimeAt(position);
            var note = new Note(instruments.GetValueOrDefault(track.Name)!, 0, 0, start + TimeAt(position), MathF.Round(length * MillisecondsPerSecond) / MillisecondsPerSecond,
                float.Lerp(from, to, position / (part.Bars * bar)) * (isSoft ? SoftVolume : 1), track.Number("pan"));
            var tones = isSoft ? text[..^1] : text;
            if (isDrums) AddDrums(track, word, tones, note);
            else AddTones(track, word, tones, part.ChordAt(position / bar), note, higher);
        }
    }

    void AddTones(NodeLine track, NodeToken word, string tones, int[] chord, Note note, int higher)
    {
        var low = Pitch.ToneOf(track.Text("low", "C4")) ?? 0;
        foreach (var name in tones.Split('/'))
        {
            if (name == "*") for (var i = 0; i < chord.Length; i++) Add(ChordTone(chord, low, i));
            else if (name is [>= '1' and <= '9']) Add(ChordTone(chord, low, name[0] - '1'));
            else if (Pitch.ToneOf(name) is { } tone) Add(tone);
            else track.AddError(word, $"\"{name}\" is not a tone");
        }

        void Add(int tone)
        {
            var hertz = Pitch.FrequencyOf(tone + higher);
            Notes.Add(note with { Pitch = hertz, PitchEnd = hertz });
        }
    }

    /// <summary>
    /// Returns the chord's note with the given index. The notes of all octaves are counted upwards, starting at the lowest allowed pitch.
    /// </summary>
    static int ChordTone(int[] chord, int low, int index)
    {
        for (var tone = low; ; tone++)
        {
            if (Array.Exists(chord, chordTone => (tone - chordTone) % 12 == 0) && index-- == 0) return tone;
        }
    }

    void AddDrums(NodeLine track, NodeToken word, string letters, Note note)
    {
        foreach (var letter in letters)
        {
            if (instruments.TryGetValue($"drum_{letter}", out var drum))
                Notes.Add(note with { Instrument = drum, Pitch = drum.Pitch, PitchEnd = drum.PitchEnd, Length = DrumNoteLength });
            else track.AddError(word, $"there is no instrument \"drum_{letter}\"");
        }
    }
}
