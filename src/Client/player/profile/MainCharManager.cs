using System.Globalization;

namespace Client;

/// <summary>The player's own record.</summary>
public sealed class MainCharManager : BaseManager<MainCharManager>
{
    /// <summary>The key of the role's id.</summary>
    public const int RoleId = 1_000_001;

    /// <summary>The values by their keys.</summary>
    public Dictionary<int, object> Attributes { get; } = [];

    public object? getAttrValue(int key) => Attributes.GetValueOrDefault(key);

    public int getAttrValueInt32(int key) => (int)getAttrValueInt64(key);

    public long getAttrValueInt64(int key) => getAttrValue(key) is { } value ? Convert.ToInt64(value, CultureInfo.InvariantCulture) : 0;

    public void initBaseData(o record)
    {
        Attributes.Clear();
        Attributes[RoleId] = record.objectid;
        UpdateBaseData(record.attrs);
    }

    public void UpdateBaseData(kvobject[] attrs)
    {
        foreach (var attribute in attrs)
            if (attribute.value is { } value) Attributes[(int)attribute.key] = value;
    }
}
