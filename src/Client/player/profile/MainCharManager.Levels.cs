namespace Client;

// The tip about a new level.
public sealed partial class MainCharManager : IHomeNews
{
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

    void RestoreLevelTip()
    {
        if (savedLevelBeforeTip.Number is var since && since < getAttrValueInt32(ATTR_LEVEL)) levelBeforeTip = since;
    }

    /// <summary>Saves that the player has read the tip about the new level. Otherwise it appears again after the next login.</summary>
    internal void OnLevelsRead() => savedLevelBeforeTip.Number = levelBeforeTip;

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
