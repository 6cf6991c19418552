namespace Client;

/// <summary>Contains only empty methods, which scripts can replace with their own.</summary>
public sealed class DebugManager
{
    static DebugManager? _instance;

    public static DebugManager getInstance() => _instance ??= new DebugManager();

    public void init() { }

    public void open() { }

    /// <summary>Whether the chat must reject a text. Scripts can replace this method.</summary>
    public bool onWordFilter(string word) => false;
}
