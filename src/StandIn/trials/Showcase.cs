namespace StandIn;

/// <summary>Windows that need nothing but their arguments to show something. They open with sample data, unless other arguments are given.</summary>
public abstract class Showcase(Dictionary<string, Func<object?[]>> windows) : IWindowSetup
{
    public bool Leads(string window) => windows.ContainsKey(window);

    public virtual void Prepare(Role role) { }

    public virtual void Open(StandInHost host, string window, string arguments)
    {
        if (arguments.Length == 0) PopWindowManager.Instance.open(window, windows[window]());
        else WindowSetups.Open(window, arguments);
    }
}
