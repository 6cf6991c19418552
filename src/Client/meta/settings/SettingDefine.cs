namespace Client;

/// <summary>The values of the settings.</summary>
public static partial class SettingDefine
{
    /// <summary>1 once the player has agreed to the terms on this device.</summary>
    public const string TERMTITLE = "TERMTITLE_PREFABS";

    public enum SettingOpenTag { OPEN = 1, CLOSE = 2 }
}
