namespace Client;

/// <summary>A small value that this device stores for the current player. Every player on every server has a separate value.</summary>
public readonly struct PerPlayerPreference(string name)
{
    string Key => $"{name}_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(ATTR_ID)}";

    /// <summary>The value as text. Empty if nothing is stored. Changes are written to disk immediately, so that they survive a crash.</summary>
    public string Text
    {
        get => Preferences.GetString(Key);
        set
        {
            if (value != Text) Preferences.Store(Key, value.Length > 0 ? value : null);
        }
    }

    /// <summary>The value as a number. 0 if nothing is stored.</summary>
    public int Number
    {
        get => int.TryParse(Text, CultureInfo.InvariantCulture, out var number) ? number : 0;
        set => Text = value == 0 ? "" : value.ToString(CultureInfo.InvariantCulture);
    }
}
