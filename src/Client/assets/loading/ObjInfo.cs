namespace Client;

/// <summary>A handed-out asset and how many of its hand-outs have not come back yet.</summary>
public sealed class ObjInfo(string name, bool isInstance, object asset)
{
    public string Name => name;

    /// <summary>Nodes made for the caller, which go with the last release.</summary>
    public bool IsInstance => isInstance;

    public object obj => asset;
    public int count { get; internal set; }
    public bool AutoReleaseOnLoad { get; internal set; }
}
