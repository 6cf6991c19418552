namespace Client;

/// <summary>The values of the settings.</summary>
public static partial class SettingDefine
{
    public enum SettingOpenTag { OPEN = 1, CLOSE = 2 }
}
