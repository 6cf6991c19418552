namespace Client;

// Shows a tip when the player reaches a new level.
public sealed partial class MainCharManager : IHomeNews
{
    /// <summary>
    /// The player's level before the first level-up that has not been announced yet. The next tip announces all level-ups since then. 0 if there is
    /// nothing to announce. This value is also saved, in case the player leaves the game before seeing the tip.
    /// </summary>
    int levelBeforeTip;

    PerPlayerPreference savedLevelBeforeTip = new("untoldlevel");

    public MainCharManager()
    {
        registerPropertyFunc(ATTR_LEVEL, LevelUpFunc);
    }

    void RestoreLevelTip()
    {
        if (savedLevelBeforeTip.Number is var since && since < getAttrValueInt32(ATTR_LEVEL)) levelBeforeTip = since;
    }

    /// <summary>Records that the player has read the tip about the new level. Otherwise, the tip would appear again after the next login.</summary>
    internal void OnLevelsRead() => savedLevelBeforeTip.Number = levelBeforeTip;

    /// <summary>
    /// Starts the first tutorial that one of the new levels triggers. Must be called when the tip about the new levels appears. If the tip opened
    /// after the tutorial had started, it would end the tutorial before the player has read it.
    /// </summary>
    static void flyRes(int before, int now)
    {
        for (var level = before + 1; level <= now; level++)
            if (GuideManager.Instance.TriggerEvent(GuideTriggerType.RoleLevelUp, level)) return;
    }

    void LevelUpFunc(int key, object? oldValue, object? newValue, object?[] args)
    {
        var (before, now) = (Number(oldValue), Number(newValue));
        // If earlier level-ups have not been announced yet, keeps the stored level, so that the next tip covers all of them.
        if (before < now && levelBeforeTip == 0)
        {
            levelBeforeTip = before;
            if (savedLevelBeforeTip.Number == 0) savedLevelBeforeTip.Number = before;
        }
        PlatformManager.Instance.CurPlatform?.levelup(before, now);
    }

    bool IHomeNews.CanShow => levelBeforeTip != 0;

    void IHomeNews.Show()
    {
        var (before, now) = (levelBeforeTip, getAttrValueInt32(ATTR_LEVEL));
        levelBeforeTip = 0;
        TipsManager.Instance.DirecOpenRoleUplevelTips(before, now);
        flyRes(before, now);
    }

    static int Number(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
