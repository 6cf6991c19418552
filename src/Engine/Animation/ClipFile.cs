using System.Collections.Concurrent;
using System.Globalization;
using System.IO.Enumeration;

namespace Engine;

/// <summary>Clips from a file that maps name patterns to clips. If several patterns match, the first one counts.</summary>
public sealed class ClipFile : ClipBook
{
    readonly (string[] Patterns, Clip Clip)[] own, entries;
    readonly ConcurrentDictionary<string, Clip?> found = new();

    /// <param name="parts">Files whose clips take precedence over those of this file.</param>
    public ClipFile(NodeFile file, params IEnumerable<ClipFile> parts)
    {
        own = [.. file.Lines.Select(static line => (line.Name.Split(','), ReadClip(line)))];
        entries = [.. parts.SelectMany(static part => part.own), .. own];
    }

    /// <summary>All clip names in the file and its parts, without the patterns that contain wildcards.</summary>
    public IEnumerable<string> Names => own.Concat(entries).SelectMany(e => e.Patterns).Where(p => !p.Contains('*')).Distinct();

    public override bool FollowsNodes => true;

    public override Clip? Find(string motion) => found.GetOrAdd(motion, name =>
        entries.FirstOrDefault(e => e.Patterns.Any(p => FileSystemName.MatchesSimpleExpression(p, name, ignoreCase: false))).Clip);

    static Clip ReadClip(NodeLine line) => new(line.Name, line.Number(1, "length"), [.. line.Children.SelectMany(ReadTracks)])
    {
        Loop = line.Has("loop"),
        LoopFrom = line.Number("from"),
    };

    /// <summary>
    /// Reads the tracks of a line. If the line names several nodes, their animations can start one after the other. The value "later" is the delay
    /// between them, in seconds.
    /// </summary>
    static IEnumerable<Track> ReadTracks(NodeLine line)
    {
        var name = line.Text(1, "channel: move, turn, size or alpha");
        if (!Enum.TryParse<Channel>(name, ignoreCase: true, out var channel))
            line.AddError(line.Words[1], $"expected move, turn, size or alpha, not \"{name}\"");
        var keys = line.Words.Skip(2).Where(word => word.Key is null).Select(word => ReadKey(line, word, channel)).ToArray();
        if (keys.Length == 0)
        {
            line.AddError("a track needs keys, written as time:value:ease");
            return [];
        }
        var later = line.Number("later");
        return Targets(line).Select((target, i) => new Track(target, channel, Array.ConvertAll(keys, key => key with { Time = key.Time + i * later })));
    }

    static List<string> Targets(NodeLine line)
    {
        try
        {
            return NodePaths.Expand(line.Name == "." ? "" : line.Name);
        }
        catch (FormatException e)
        {
            line.AddError(line.Words[0], e.Message);
            return [];
        }
    }

    static ClipKey ReadKey(NodeLine line, NodeToken word, Channel channel)
    {
        var parts = word.Text.Split(':');
        var ease = Ease.Line;
        if (parts.Length is 2 or 3
            && float.TryParse(parts[0], CultureInfo.InvariantCulture, out var time)
            && TryReadValue(parts[1], channel, out var value)
            && (parts.Length == 2 || Enum.TryParse(parts[2], ignoreCase: true, out ease)))
            return new ClipKey(time, ease, value);
        line.AddError(word, $"expected time:value or time:value:ease, not \"{word.Text}\"");
        return default;
    }

    /// <summary>Reads up to three numbers, separated by commas. A single number scales all axes, or rotates around the z axis.</summary>
    static bool TryReadValue(string text, Channel channel, out Vector4 value)
    {
        value = default;
        var numbers = new List<float>();
        foreach (var part in text.Split(','))
        {
            if (!float.TryParse(part, CultureInfo.InvariantCulture, out var number)) return false;
            numbers.Add(number);
        }
        var (x, y, z) = (numbers[0], numbers.ElementAtOrDefault(1), numbers.ElementAtOrDefault(2));
        value = channel switch
        {
            Channel.Turn => Angles.ToRotation(numbers.Count == 1 ? new Vector3(0, 0, x) : new Vector3(x, y, z)).AsVector4(),
            Channel.Size => numbers.Count == 1 ? new Vector4(x) : new Vector4(x, y, numbers.Count > 2 ? z : 1, 0),
            _ => new Vector4(x, y, z, 0),
        };
        return true;
    }
}
