namespace Client;

/// <summary>A handed-out asset and its hand-outs that have not come back yet.</summary>
public sealed class ObjInfo(string name, bool isInstance, object asset)
{
    /// <summary>The path of each hand-out: some assets, such as sets of states, go by several.</summary>
    readonly List<string> paths = [];

    /// <summary>The path of the first hand-out.</summary>
    public string Name => name;

    /// <summary>Nodes made for the caller, which go with the last release.</summary>
    public bool IsInstance => isInstance;

    public object obj => asset;
    public int count => paths.Count;
    public bool AutoReleaseOnLoad { get; internal set; }

    internal bool Has(string path) => paths.Contains(path);
    internal void Add(string path) => paths.Add(path);

    /// <summary>Takes one hand-out back, the latest unless a path is given, and says under which path it went out.</summary>
    internal string Take(string? path)
    {
        var at = path is null ? paths.Count - 1 : paths.LastIndexOf(path);
        var taken = paths[at];
        paths.RemoveAt(at);
        return taken;
    }
}
