namespace Client;

/// <summary>Fills a window again. Waits while the window is hidden, since new nodes in a hidden window are not initialized.</summary>
sealed class Redraw(BaseWnd window, Action fill)
{
    bool isDue;

    public void Now()
    {
        isDue = !window.Node.ActiveInHierarchy;
        if (!isDue && window.GetIsBaseWndTriggerComplete()) fill();
    }

    /// <summary>Fills the window if this was postponed while the window was hidden. Must be called when the window becomes visible again.</summary>
    public void Shown()
    {
        if (isDue) Now();
    }
}
