namespace Client;

/// <summary>A request for the templates of a part of a window.</summary>
public sealed class PanelStruct(string name, string ownername, AsynPanelManager.OpenPanel? fincall, object?[] parames)
{
    public string name = name;
    /// <summary>The window that requested the part.</summary>
    public string ownername = ownername;
    public object?[] parames = parames;
    /// <summary>Whether the request was cancelled while it was loading. Its templates are then released when they arrive.</summary>
    public bool isDispose;
    public AsynPanelManager.OpenPanel? fincall = fincall;
}
