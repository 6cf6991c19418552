using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>The player's own attributes, such as level, name and resources.</summary>
public sealed partial class MainCharManager : BaseManager<MainCharManager>, IHomeNews
{
    readonly BaseData mainCharData = new();

    /// <summary>
    /// The level before the first rise that the player has not seen a tip about, or 0. It is also saved for the next login, in case the player leaves
    /// before seeing the tip.
    /// </summary>
    int levelBeforeTip;

    PerPlayerPreference savedLevelBeforeTip = new("untoldlevel");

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

    /// <summary>Calls an action whenever an attribute changes, until the returned action is called.</summary>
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
        if (savedLevelBeforeTip.Number is var since && since < getAttrValueInt32(ATTR_LEVEL)) levelBeforeTip = since;
        OwnedManager.Instance.Changed();
    }

    /// <summary>Saves that the player has read the tip about the new level. Otherwise it appears again after the next login.</summary>
    internal void OnLevelsRead() => savedLevelBeforeTip.Number = levelBeforeTip;

    public void UpdateBaseData(kvobject[] attrs)
    {
        foreach (var attr in attrs) mainCharData.update((int)attr.key, attr.value);
        OwnedManager.Instance.Changed();
    }

    /// <summary>
    /// Starts the first tutorial that one of the new levels triggers. This must wait until the tip about the level, because the next window to open
    /// would end the tutorial unread.
    /// </summary>
    static void flyRes(int before, int now)
    {
        for (var level = before + 1; level <= now; level++)
            if (GuideManager.Instance.TriggerEvent(GuideTriggerType.RoleLevelUp, level)) return;
    }

    void LevelUpFunc(int key, object? oldValue, object? newValue, object?[] args)
    {
        var (before, now) = (Number(oldValue), Number(newValue));
        // Further rises are added to the tip that is still waiting.
        if (before < now && levelBeforeTip == 0)
        {
            levelBeforeTip = before;
            if (savedLevelBeforeTip.Number == 0) savedLevelBeforeTip.Number = before;
        }
        PlatformManager.Instance.CurPlatform?.levelup(before, now);
    }

    bool IHomeNews.IsNews => levelBeforeTip != 0;

    void IHomeNews.Tell()
    {
        var (before, now) = (levelBeforeTip, getAttrValueInt32(ATTR_LEVEL));
        levelBeforeTip = 0;
        TipsManager.Instance.DirecOpenRoleUplevelTips(before, now);
        flyRes(before, now);
    }

    static int Number(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
