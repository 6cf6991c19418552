namespace Client;

/// <summary>One request to open a window, until the window is there.</summary>
public sealed class WndStruct(string name, object?[] parames)
{
    public string name = name;

    /// <summary>What the window will show. Asking again before it is there changes it.</summary>
    public object?[] parames = parames;

    /// <summary>The window was closed meanwhile: what is loaded for it goes back.</summary>
    public bool isDispose;

    public int order;

    /// <summary>The templates are on their way.</summary>
    public bool isLoading;
}
