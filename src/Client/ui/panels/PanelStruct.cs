namespace Client;

/// <summary>A request to load a part of a window.</summary>
public sealed class PanelStruct(string name, string ownername, AsynPanelManager.OpenPanel? fincall, object?[] parames)
{
    public string name = name;
    /// <summary>The name of the window that needs the part.</summary>
    public string ownername = ownername;
    public object?[] parames = parames;
    /// <summary>
    /// Whether the request was cancelled while this part of the window was loading. If so, the part is released as soon as it has loaded.
    /// </summary>
    public bool isDispose;
    public AsynPanelManager.OpenPanel? fincall = fincall;
}
