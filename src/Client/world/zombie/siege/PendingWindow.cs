namespace Client;

/// <summary>
/// A window with news about the town. It opens when the player is at home and not busy. If two windows are waiting, only the newer one opens.
/// </summary>
sealed class PendingWindow : IHomeNews
{
    string window = "";
    Func<bool>? isStillWanted;
    Action? onOpened;
    object?[] arguments = [];

    public bool CanShow => isStillWanted?.Invoke() == true;

    /// <param name="isStillWanted">Whether the window is still worth showing. Checked until it opens.</param>
    /// <param name="opened">Called when the window opens.</param>
    /// <param name="list">The window's arguments.</param>
    public void Add(string wndName, Func<bool> isStillWanted, Action? opened = null, params object?[] list)
    {
        window = wndName;
        this.isStillWanted = isStillWanted;
        this.onOpened = opened;
        arguments = list;
    }

    public void Show()
    {
        isStillWanted = null;
        onOpened?.Invoke();
        PopWindowManager.Instance.open(window, arguments);
    }
}
