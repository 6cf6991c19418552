using System.Collections.Concurrent;

namespace Engine;

/// <summary>The state sets in content/motion, by file name: battle, normal, camp, building, interface, cameras.</summary>
public static class StateSets
{
    static readonly ConcurrentDictionary<string, StateSet?> cache = new();

    public static StateSet Interface => Get("interface");

    public static StateSet Get(string name) => Find(name) ?? throw new ArtException($"there is no state set \"{name}\"");

    public static StateSet? Find(string name) => cache.GetOrAdd(name, static n =>
    {
        var path = $"content/motion/{n}";
        var clips = EmbeddedContent.Below($"{path}.clips").Length > 0 ? EmbeddedContent.Read($"{path}.clips", file => new ClipFile(file, Parts(path))) : null;
        if (EmbeddedContent.Below($"{path}.states").Length > 0) return EmbeddedContent.Read($"{path}.states", file => Read(n, file, clips));
        return clips is null ? null : new ClipStates(n, clips);
    });

    /// <summary>Returns the clips that individual features add to a state set. Their files are in a folder with the set's name.</summary>
    static IEnumerable<ClipFile> Parts(string path) =>
        EmbeddedContent.Below(path + "/").Select(part => EmbeddedContent.Read(part, static file => new ClipFile(file)));

    /// <param name="clips">The clips for nodes that have none of their own. Null if the set has no clip file.</param>
    public static StateSet Read(string name, NodeFile file, ClipBook? clips = null)
    {
        var states = new Dictionary<string, State>();
        foreach (var line in file.Lines)
        {
            var state = ReadState(line);
            if (!states.TryAdd(state.Name, state)) line.AddError($"the state \"{state.Name}\" is defined twice");
        }
        return new StateSet(name, states.Values, clips);
    }

    static State ReadState(NodeLine line) => new(line.Name, line.Text(1, "motion, or - for none"))
    {
        Speed = line.Number("speed", 1),
        Next = line.Text("next", ""),
        Events = [.. line.Children.Select(ReadEvent)],
    };

    static ActionEvent ReadEvent(NodeLine line)
    {
        if (!line.Words[0].TryParseNumber(out var start)) line.AddError(line.Words[0], $"an event begins with its start time, not \"{line.Name}\"");
        var end = line.Number(1, "end");
        if (end < start) line.AddError(line.Words[1], "an event cannot end before it starts");
        var args = line.Words.Skip(3).ToLookup(w => w.TryParseNumber(out _));
        return new ActionEvent(start, end, line.Text(2, "kind"))
        {
            Args = [.. args[true].Select(w => { w.TryParseNumber(out var number); return (int)number; })],
            Text = string.Join(' ', args[false].Select(w => w.Text)),
        };
    }

    /// <summary>
    /// A state set that is derived from a clip file. It has a state for every name that matches one of the file's patterns. The file's first state
    /// plays by default.
    /// </summary>
    sealed class ClipStates(string name, ClipFile clips) : StateSet(name, clips.Names.Select(n => new State(n, n)), clips)
    {
        readonly ConcurrentDictionary<string, State?> matchedStates = new();

        public override State? Find(string state) =>
            base.Find(state) ?? matchedStates.GetOrAdd(state, s => s.Length > 0 && clips.Find(s) is not null ? new State(s, s) : null);
    }
}
