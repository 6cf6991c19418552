namespace Client;

/// <summary>What the player has chosen and seen, kept on this device.</summary>
public sealed partial class SettingManager : BaseManager<SettingManager>
{
    const string ScenarioOverKey = "newguidescenarioover";

    public SettingManager() => RegistTerms();

    /// <summary>The days on which the player has logged in. Nobody counts them here yet.</summary>
    public int getLogingDays() => 0;

    /// <summary>The role has seen the opening story.</summary>
    public void SetNewGuideScenarioOver()
    {
        var key = ScenarioOverKey + MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_ID);
        if (Preferences.Has(key)) return;
        Preferences.SetInt(key, 1);
        Preferences.Save();
    }
}
