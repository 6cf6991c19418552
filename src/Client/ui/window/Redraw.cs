namespace Client;

/// <summary>
/// Refills a window. Waits while the window is hidden, since the components of nodes that are cloned in it are not initialized then, except for
/// lists.
/// </summary>
sealed class Redraw(BaseWnd window, Action fill)
{
    bool isDue;

    public void Now()
    {
        isDue = !window.Node.ActiveInHierarchy;
        if (!isDue && window.GetIsBaseWndTriggerComplete()) fill();
    }

    /// <summary>Must be called when the window is visible again.</summary>
    public void Shown()
    {
        if (isDue) Now();
    }
}
