namespace Client;

/// <summary>Short notices to the player.</summary>
public sealed class FlyWordManager : BaseManager<FlyWordManager>
{
    /// <summary>The notices of this session, oldest first.</summary>
    public List<string> SystemTips { get; } = [];

    public void start() => SystemTips.Clear();

    public void showSystemTips(string tipsTxt) => SystemTips.Add(tipsTxt);

    public void showSystemTipsWithLanguageKey(string key) => showSystemTips(LanguageManager.Instance.getLanStr(key));
}
