namespace StandIn;

/// <summary>Opens windows that need no preparation, only arguments. The windows show sample data, unless other arguments are given.</summary>
public abstract class Showcase(Dictionary<string, Func<object?[]>> windows) : IWindowSetup
{
    public bool CanOpen(string window) => windows.ContainsKey(window);

    public virtual void Prepare(Role role) { }

    public virtual void Open(StandInHost host, string window, string arguments)
    {
        if (arguments.Length == 0) PopWindowManager.Instance.open(window, windows[window]());
        else WindowSetups.Open(window, arguments);
    }
}
