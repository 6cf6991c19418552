namespace Engine;

/// <summary>A part of a song: its chords and tracks. It can take some of them from another part.</summary>
sealed class SongPart
{
    const string ChordLine = "chords";

    readonly List<(float Start, int[] Tones)> chords = [];

    /// <param name="like">The part that provides everything that the new part leaves out.</param>
    public SongPart(NodeLine line, SongPart? like)
    {
        if (line.Find("like") is { } word && like is null) line.AddError(word, $"there is no part \"{word.Value}\" before this one");
        var ownTracks = line.Children.Where(track => track.Name != ChordLine).ToLookup(track => track.Name);
        Tracks = like is null
            ? [.. line.Children.Where(track => track.Name != ChordLine)]
            : [.. like.Tracks.Select(track => track.Name).Distinct().SelectMany(name => ownTracks.Contains(name) ? ownTracks[name] : like.Tracks.Where(track => track.Name == name)),
                .. ownTracks.Where(tracks => !like.Tracks.Exists(track => track.Name == tracks.Key)).SelectMany(tracks => tracks)];
        if (line.Children.Find(below => below.Name == ChordLine) is { } written) ReadChords(written);
        else if (like is not null) (chords, Bars) = (like.chords, like.Bars);
        if (Bars == 0) line.AddError("a part needs its chords, one for each bar");
    }

    public List<NodeLine> Tracks { get; }
    public int Bars { get; private set; }

    public int[] ChordAt(float bar) => chords.FindLast(chord => chord.Start <= bar).Tones;

    /// <summary>Returns the given number of steps of a track, with their positions. If the track has fewer steps, they are repeated.</summary>
    public static List<(NodeToken Word, string Text, float Place)> Steps(NodeLine track, int count)
    {
        NodeToken[] words = [.. track.Children.SelectMany(line => line.Words)];
        var steps = new List<(NodeToken, string, float)>();
        for (var i = 0; words.Length > 0 && i < count; i++)
        {
            var word = words[i % words.Length];
            var pieces = word.Text.Split(',');
            foreach (var (index, piece) in pieces.Index()) steps.Add((word, piece, i + index / (float)pieces.Length));
        }
        return steps;
    }

    void ReadChords(NodeLine line)
    {
        foreach (var word in line.Words.Skip(1))
        {
            var names = word.Text.Split(',');
            foreach (var (index, name) in names.Index())
            {
                if (Pitch.ParseChord(name) is { } chord) chords.Add((Bars + index / (float)names.Length, chord));
                else line.AddError(word, $"\"{name}\" is not a chord");
            }
            Bars++;
        }
        // Adds a default chord, so that the other notes can still be played. The error has already been reported.
        if (chords.Count == 0 || chords[0].Start > 0) chords.Insert(0, (0, [0, 4, 7]));
    }
}
