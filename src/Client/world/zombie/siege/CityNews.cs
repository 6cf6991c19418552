namespace Client;

/// <summary>A window with news of the city, for when the player is free at home. Newer news takes the place of older.</summary>
sealed class CityNews : IHomeNews
{
    string window = "";
    Func<bool>? isNews;
    Action? told;
    object?[] arguments = [];

    public bool IsNews => isNews?.Invoke() == true;

    /// <param name="isStillNews">Asked until the player can hear of it.</param>
    /// <param name="told">He has.</param>
    /// <param name="list">What the window is opened with.</param>
    public void Add(string wndName, Func<bool> isStillNews, Action? told = null, params object?[] list) =>
        (window, isNews, this.told, arguments) = (wndName, isStillNews, told, list);

    public void Tell()
    {
        isNews = null;
        told?.Invoke();
        PopWindowManager.Instance.open(window, arguments);
    }
}
