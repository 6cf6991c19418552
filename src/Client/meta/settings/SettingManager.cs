namespace Client;

/// <summary>What the player has chosen and seen, kept on this device.</summary>
public sealed partial class SettingManager : BaseManager<SettingManager>
{
    const string ScenarioOverKey = "newguidescenarioover";

    public SettingManager() => RegistTerms();

    /// <summary>The days on which the player has logged in. Nobody counts them here yet.</summary>
    public int getLogingDays() => 0;

    // 1 shows only the heroes who matter for an awakening, 2 all.
    public int getWeakState() => Choice("heroweakstate");
    public void SaveWeakState(int state) => Preferences.SetInt("heroweakstate", state);

    // 1 shows only untouched copies, 2 all.
    public int getWeakChooseState() => Choice("heroweakchoosestate");
    public void SaveWeakChooseState(int state) => Preferences.SetInt("heroweakchoosestate", state);

    /// <summary>The role has seen the opening story.</summary>
    public void SetNewGuideScenarioOver()
    {
        var key = ScenarioOverKey + MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_ID);
        if (Preferences.Has(key)) return;
        Preferences.SetInt(key, 1);
        Preferences.Save();
    }

    static int Choice(string name) => Preferences.Has(name) ? Preferences.GetInt(name) : 2;
}
