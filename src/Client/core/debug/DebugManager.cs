namespace Client;

/// <summary>For scripts to fill.</summary>
public sealed class DebugManager
{
    static DebugManager? _instance;

    public static DebugManager getInstance() => _instance ??= new DebugManager();

    public void init() { }

    public void open() { }

    /// <summary>True lets the chat refuse a text.</summary>
    public bool onWordFilter(string word) => false;
}
