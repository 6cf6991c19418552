namespace Client;

public sealed class ObjInfo(string name, bool isInstance, object asset)
{
    /// <summary>
    /// The paths with which the object was requested, one for each reference. They can differ, since some assets, such as the state sets of
    /// animators, have several paths.
    /// </summary>
    readonly List<string> paths = [];

    public string Name => name;

    /// <summary>Whether the object is a node that was created for the caller. The last release destroys it.</summary>
    public bool IsInstance => isInstance;

    public object obj => asset;
    public int count => paths.Count;
    public bool AutoReleaseOnLoad { get; internal set; }

    internal bool Has(string path) => paths.Contains(path);
    internal void Add(string path) => paths.Add(path);

    /// <summary>
    /// Removes the latest reference with the given path, or the latest of all references if the path is null. Returns the path of the removed
    /// reference.
    /// </summary>
    internal string RemoveReference(string? path)
    {
        var at = path is null ? paths.Count - 1 : paths.LastIndexOf(path);
        var taken = paths[at];
        paths.RemoveAt(at);
        return taken;
    }
}
