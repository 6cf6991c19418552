namespace Client;

/// <summary>Fills a window anew, or as soon as nothing covers it any more: except in lists, what is made out of sight has no parts yet.</summary>
sealed class Redraw(BaseWnd window, Action fill)
{
    bool isDue;

    public void Now()
    {
        isDue = !window.Node.ActiveInHierarchy;
        if (!isDue && window.GetIsBaseWndTriggerComplete()) fill();
    }

    /// <summary>The window is back in sight.</summary>
    public void Shown()
    {
        if (isDue) Now();
    }
}
