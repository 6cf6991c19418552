namespace Client;

/// <summary>A request to open a window. Exists until the window is created.</summary>
public sealed class WndStruct(string name, object?[] parames)
{
    public string name = name;

    /// <summary>The window's arguments. If the window is requested again before it is created, the new arguments replace them.</summary>
    public object?[] parames = parames;

    /// <summary>Whether the window was closed while it was loading. Its templates are released when they arrive.</summary>
    public bool isDispose;

    public int order;

    public bool isLoading;
}
