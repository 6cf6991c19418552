using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>The player's own record: level, name, resources and what else the servers tell of it.</summary>
public sealed partial class MainCharManager : BaseManager<MainCharManager>, IHomeNews
{
    readonly BaseData mainCharData = new();

    /// <summary>The level from which the player has risen without being told; 0 when there is nothing to tell. Whoever leaves before hears of it the next time.</summary>
    int untoldSince;

    PerPlayerPreference untoldLevel = new("untoldlevel");

    public MainCharManager()
    {
        registerPropertyFunc(ATTR_LEVEL, LevelUpFunc);
    }

    public BaseData getMainCharData() => mainCharData;

    public object? getAttrValue(int key) => mainCharData.get(key);

    public int getAttrValueInt32(int key) => mainCharData.getValueInt32(key);

    public long getAttrValueInt64(int key) => mainCharData.getValueInt64(key);

    public bool getIsSelf(long roleId) => roleId == getAttrValueInt64(ATTR_ID);

    public void registerPropertyFunc(int key, AttrListener listener) => mainCharData.addUpdateListener(key, listener);

    public void unregisterPropertyFunc(int key, AttrListener listener) => mainCharData.removeUpdateListener(key, listener);

    /// <summary>Shows an attribute again whenever it changes, until the action that it returns is called.</summary>
    public Action Follow(int key, Action show)
    {
        AttrListener listener = (_, _, _, _) => show();
        mainCharData.addUpdateListener(key, listener);
        return () => mainCharData.removeUpdateListener(key, listener);
    }

    public void initBaseData(o attr)
    {
        mainCharData.init(ATTR_ID, attr.objectid);
        foreach (var each in attr.attrs) mainCharData.init((int)each.key, each.value);
        if (untoldLevel.Number is var since && since < getAttrValueInt32(ATTR_LEVEL)) untoldSince = since;
        OwnedManager.Instance.Changed();
    }

    /// <summary>The player has had time for the news of his level. Whoever leaves the game before hears them again.</summary>
    internal void OnLevelsRead() => untoldLevel.Number = untoldSince;

    public void UpdateBaseData(kvobject[] attrs)
    {
        foreach (var attr in attrs) mainCharData.update((int)attr.key, attr.value);
        OwnedManager.Instance.Changed();
    }

    /// <summary>
    /// Every level on the way may begin a lesson; the first that does is the last to be told. Begun any sooner, in the window that has
    /// brought the level, it would end unread with the next one that opens.
    /// </summary>
    static void flyRes(int before, int now)
    {
        for (var level = before + 1; level <= now; level++)
            if (GuideManager.Instance.TriggerEvent(GuideTriggerType.RoleLevelUp, level)) return;
    }

    void LevelUpFunc(int key, object? oldValue, object? newValue, object?[] args)
    {
        var (before, now) = (Number(oldValue), Number(newValue));
        // It is told with those that wait already.
        if (before < now && untoldSince == 0)
        {
            untoldSince = before;
            if (untoldLevel.Number == 0) untoldLevel.Number = before;
        }
        PlatformManager.Instance.CurPlatform?.levelup(before, now);
    }

    bool IHomeNews.IsNews => untoldSince != 0;

    void IHomeNews.Tell()
    {
        var (before, now) = (untoldSince, getAttrValueInt32(ATTR_LEVEL));
        untoldSince = 0;
        TipsManager.Instance.DirecOpenRoleUplevelTips(before, now);
        flyRes(before, now);
    }

    static int Number(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
