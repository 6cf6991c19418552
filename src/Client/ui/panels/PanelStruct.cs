namespace Client;

/// <summary>A request for the templates of a part of a window.</summary>
public sealed class PanelStruct(string name, string ownername, AsynPanelManager.OpenPanel? fincall, object?[] parames)
{
    public string name = name;
    /// <summary>The window that wants it.</summary>
    public string ownername = ownername;
    public object?[] parames = parames;
    /// <summary>Nobody wants it any more: what is loaded for it goes back.</summary>
    public bool isDispose;
    public AsynPanelManager.OpenPanel? fincall = fincall;
}
