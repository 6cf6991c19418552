using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>A small value that this device keeps for the captain who plays. Two captains never share it, be they on one server or on two.</summary>
public readonly struct PerPlayerPreference(string name)
{
    string Key => $"{name}_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(ATTR_ID)}";

    /// <summary>Empty when nothing is kept. What is set reaches the disk at once, since it is to outlive a crash.</summary>
    public string Words
    {
        get => Preferences.GetString(Key);
        set
        {
            if (value != Words) Preferences.Store(Key, value.Length > 0 ? value : null);
        }
    }

    /// <summary>0 when nothing is kept.</summary>
    public int Number
    {
        get => int.TryParse(Words, CultureInfo.InvariantCulture, out var number) ? number : 0;
        set => Words = value == 0 ? "" : value.ToString(CultureInfo.InvariantCulture);
    }
}
