using System.IO.Enumeration;

namespace Engine;

/// <summary>
/// All sounds of the game by path, synthesized from the recipes in content/sound. The last recipe matches every name, so each name has a sound.
/// content/sound/songs.txt assigns songs to names.
/// </summary>
public static class SoundBook
{
    const string Folder = "content/sound/";
    /// <summary>
    /// The number of cached clips, more than a battle needs. It is limited because each spoken line is a separate clip, whose samples stay in memory.
    /// </summary>
    const int Max = 150;

    static readonly Dictionary<string, Instrument> instruments =
        EmbeddedContent.Read(Folder + "instruments.txt", file => file.Lines.ToDictionary(l => l.Name, Instrument.Read));

    static readonly (string[] Patterns, NodeLine Recipe)[] sounds = ReadPatterns("sounds.txt");
    static readonly (string[] Patterns, NodeLine Song)[] songs = ReadPatterns("songs.txt");
    static readonly RecentCache<string, SoundClip> clips = new(Max);

    /// <param name="path">The path of the sound, such as "Sound/UIEffect/click.mp3". The folder only matters for voices. The file extension is ignored.</param>
    public static SoundClip Get(string path) => clips.Get(path, () => CreateClip(path));

    static SoundClip CreateClip(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        if (FindMatch(songs, name) is { } song) return CreateSongClip(name, song.Text(1, "song"), song.Text("play", ""));
        if (path.Contains("RoleSound", StringComparison.Ordinal)) return VoiceSynth.Make(name, path);
        var recipe = FindMatch(sounds, name)!;
        return FromNotes(name, [.. recipe.Children.Select(ReadNote)], recipe.Number("v", 0.5f));
    }

    static NodeLine? FindMatch((string[] Patterns, NodeLine Line)[] all, string name) => all.FirstOrDefault(e =>
        e.Patterns.Any(p => FileSystemName.MatchesSimpleExpression(p, name, ignoreCase: true))).Line;

    static (string[], NodeLine)[] ReadPatterns(string file) =>
        EmbeddedContent.Read(Folder + file, f => f.Lines.Select(l => (l.Name.Split(','), l)).ToArray());

    /// <param name="order">The order in which to play the song's parts, separated by commas. Empty for the order in the song's own file.</param>
    static SoundClip CreateSongClip(string name, string song, string order)
    {
        // Several sound names can have the same song. They share one clip, so that the song is rendered only once.
        var shared = clips.Get($"{Folder}{song} {order}", () =>
        {
            var read = EmbeddedContent.Read($"{Folder}{song}.song", file => new Song(file, instruments, order));
            return new SoundClip(song, read.Length + read.LoopOverlap, 2, read.Render, read.IsLoop ? read.LoopStart + read.LoopOverlap : 0);
        });
        return new SoundClip(name, shared);
    }

    /// <param name="peak">The highest volume in the clip.</param>
    internal static SoundClip FromNotes(string name, Note[] notes, float peak)
    {
        var length = notes.Max(static note => note.End);
        return new SoundClip(name, length, 1, () =>
        {
            var synth = new Synth(length);
            foreach (var note in notes) synth.Add(note);
            return synth.Finish(channels: 1, peak);
        });
    }

    static Note ReadNote(NodeLine line)
    {
        if (!instruments.TryGetValue(line.Name, out var instrument)) line.AddError($"there is no instrument \"{line.Name}\"");
        var ends = line.Text(1, "pitch").Split('>');
        if (!Pitch.TryParse(ends[0], out var from) | !Pitch.TryParse(ends[^1], out var to))
        {
            line.AddError($"expected a pitch such as 440, A4 or 440>220, not \"{line.Text(1, "pitch")}\"");
            from = to = 440;
        }
        return new Note(instrument ?? new Instrument(), from, to, line.Number("at"), line.Number(2, "length"), line.Number("v", 1));
    }
}
