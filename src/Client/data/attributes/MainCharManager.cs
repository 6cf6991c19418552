/*
 * Keeps the player's attributes in one BaseData, which callers read, subscribe to or fetch whole.
 * initBaseData must add the attributes first, without notifying listeners; UpdateBaseData then
 * changes them and notifies the listeners of each key.
 */
namespace Client;

/// <summary>The player's own attributes, such as level, name and resources.</summary>
public sealed partial class MainCharManager : BaseManager<MainCharManager>
{
    readonly BaseData mainCharData = new();

    public BaseData getMainCharData() => mainCharData;

    public object? getAttrValue(int key) => mainCharData.get(key);

    /// <summary>
    /// A missing attribute gives 0. A stored long outside the int range throws an
    /// OverflowException.
    /// </summary>
    public int getAttrValueInt32(int key) => mainCharData.getValueInt32(key);

    public long getAttrValueInt64(int key) => mainCharData.getValueInt64(key);

    public bool getIsSelf(long roleId) => roleId == getAttrValueInt64(ATTR_ID);

    public void registerPropertyFunc(int key, AttrListener listener) => mainCharData.addUpdateListener(key, listener);

    public void unregisterPropertyFunc(int key, AttrListener listener) => mainCharData.removeUpdateListener(key, listener);

    /// <summary>Calls an action whenever an attribute of the player changes. To end this, call the returned action.</summary>
    public Action Follow(int key, Action show)
    {
        // The returned action must pass this same delegate, because removal finds a listener by
        // equality.
        AttrListener listener = (_, _, _, _) => show();
        mainCharData.addUpdateListener(key, listener);
        return () => mainCharData.removeUpdateListener(key, listener);
    }

    public void initBaseData(o attr)
    {
        mainCharData.init(ATTR_ID, attr.objectid);
        foreach (var each in attr.attrs) mainCharData.init((int)each.key, each.value);
        RestoreLevelTip();
        BelongingsManager.Instance.Changed();
    }

    public void UpdateBaseData(kvobject[] attrs)
    {
        // Listeners run after each assignment, so they still see the old values of attributes
        // later in the array. A key without an initial value is logged and skipped.
        foreach (var attr in attrs) mainCharData.update((int)attr.key, attr.value);
        BelongingsManager.Instance.Changed();
    }
}
