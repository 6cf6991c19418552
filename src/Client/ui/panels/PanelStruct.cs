namespace Client;

/// <summary>A request to load a part of a window.</summary>
public sealed class PanelStruct(string name, string ownername, AsynPanelManager.OpenPanel? fincall, object?[] parames)
{
    public string name = name;
    /// <summary>The name of the window that needs the part.</summary>
    public string ownername = ownername;
    public object?[] parames = parames;
    /// <summary>Whether the request was cancelled while the part was loading. The part is then released when it arrives.</summary>
    public bool isDispose;
    public AsynPanelManager.OpenPanel? fincall = fincall;
}
