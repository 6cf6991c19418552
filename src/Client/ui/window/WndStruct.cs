namespace Client;

/// <summary>A request to open a window, until the window is created.</summary>
public sealed class WndStruct(string name, object?[] parames)
{
    public string name = name;

    /// <summary>The arguments of the window. A second request replaces them if the window has not been created yet.</summary>
    public object?[] parames = parames;

    /// <summary>Whether the window was closed while it was loading. Its templates are then released when they arrive.</summary>
    public bool isDispose;

    public int order;

    public bool isLoading;
}
