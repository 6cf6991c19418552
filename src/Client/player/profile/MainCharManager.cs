using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>The player's own record: level, name, resources and what else the servers tell of it.</summary>
public sealed partial class MainCharManager : BaseManager<MainCharManager>
{
    const int LookInterval = 200;

    readonly BaseData mainCharData = new();

    /// <summary>The level from which the player has risen without being told; 0 when there is nothing to tell.</summary>
    int untoldSince;
    /// <summary>Looks for a moment to tell it.</summary>
    int lookout;
    /// <summary>It was won elsewhere, whose end comes first.</summary>
    bool isFromAway;

    public MainCharManager()
    {
        registerPropertyFunc(ATTR_LEVEL, flyRes);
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
        OwnedManager.Instance.Changed();
    }

    public void UpdateBaseData(kvobject[] attrs)
    {
        foreach (var attr in attrs) mainCharData.update((int)attr.key, attr.value);
        OwnedManager.Instance.Changed();
    }

    /// <summary>Every level on the way may begin a lesson; the first that does is the last to be told.</summary>
    void flyRes(int key, object? oldValue, object? newValue, object?[] args)
    {
        if (!SceneManager.Instance.P_IsInMainCity) return;
        for (var level = Number(oldValue) + 1; level <= Number(newValue); level++)
            if (GuideManager.Instance.TriggerEvent(GuideTriggerType.RoleLevelUp, level)) return;
    }

    void LevelUpFunc(int key, object? oldValue, object? newValue, object?[] args)
    {
        var (before, now) = (Number(oldValue), Number(newValue));
        if (before < now) TellLevel(before);
        PlatformManager.Instance.CurPlatform?.levelup(before, now);
    }

    /// <summary>What was won on the road or in a battle is told at home, before anything else begins there.</summary>
    void TellLevel(int before)
    {
        if (untoldSince == 0) untoldSince = before;
        isFromAway |= IsAway;
        // It is told with those that wait already.
        if (lookout != 0) return;
        if (!IsAway && !IsBusy) TellLevel();
        else lookout = Global.schedulerMgr.register((_, _) => TellLevelAtHome(), LookInterval, false);
    }

    void TellLevelAtHome()
    {
        if (IsAway || IsBusy || TipsManager.Instance.GetIsHadTip()) return;
        if (isFromAway && (UICenterManager.Instance.p_mainWnd is not { Node.ActiveInHierarchy: true } || PopWindowManager.Instance.IsSceneCovered)) return;
        Global.schedulerMgr.unregister(lookout);
        lookout = 0;
        TellLevel();
    }

    void TellLevel()
    {
        TipsManager.Instance.DirecOpenRoleUplevelTips(untoldSince, getAttrValueInt32(ATTR_LEVEL));
        (untoldSince, isFromAway) = (0, false);
    }

    static bool IsAway => BattleManager.Instance.IsInbattleScene || ExploreManager.Instance.GetIsExploreScene();

    /// <summary>What brought the levels is shown first.</summary>
    static bool IsBusy => LoadingManager.Instance.Jobs.Any() || ItemManager.Instance.AreRewardsAhead || PopWindowManager.Instance.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND);

    static int Number(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
