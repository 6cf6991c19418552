namespace Client;

/// <summary>A window with news of the city, which waits until the player has nothing else before him. Newer news takes the place of older.</summary>
sealed class CityNews
{
    const int LookInterval = 500;

    string window = "";
    Func<bool> isNews = static () => false;
    Action? told;
    int lookout;

    /// <param name="isStillNews">Asked until the player can hear of it.</param>
    /// <param name="told">He has.</param>
    public void Tell(string wndName, Func<bool> isStillNews, Action? told = null)
    {
        (window, isNews, this.told) = (wndName, isStillNews, told);
        if (lookout == 0) lookout = Global.schedulerMgr.register((_, _) => Look(), LookInterval, false);
        Look();
    }

    void Look()
    {
        if (isNews() && !FunctionOpenManager.IsPlayerFree) return;
        Global.schedulerMgr.unregister(lookout);
        lookout = 0;
        if (!isNews()) return;
        told?.Invoke();
        PopWindowManager.Instance.open(window);
    }
}
