namespace Client;

/// <summary>
/// Fills a window again, or waits until nothing covers it any more. Apart from lists, the components of nodes that are cloned in a hidden window are
/// not initialized yet.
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
