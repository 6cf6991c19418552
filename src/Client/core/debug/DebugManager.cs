namespace Client;

/// <summary>Empty methods that scripts can replace.</summary>
public sealed class DebugManager
{
    static DebugManager? _instance;

    public static DebugManager getInstance() => _instance ??= new DebugManager();

    public void init() { }

    public void open() { }

    /// <summary>Returning true makes the chat reject the text.</summary>
    public bool onWordFilter(string word) => false;
}
