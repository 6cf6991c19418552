namespace Client;

// A finger that stays on the button trains on, from level to level.
public sealed partial class HeroUpLevelWnd
{
    const int None = -1;

    /// <summary>From which level the held button has asked for the next one.</summary>
    int askedFrom = None;

    void TrainWhileHeld()
    {
        var button = clickBtn.GetOrAdd<QorLongPressButton>();
        button.p_startAction = (_, _) => askedFrom = None;
        button.p_pressAction = (_, isHeld) =>
        {
            if (isHeld) TrainOn();
        };
    }

    /// <summary>It never breaks through, nor asks for what the player lacks: that takes a tap.</summary>
    void TrainOn()
    {
        if (m_data is null || m_opentype != OpenHeroUpType.BREAK) return;
        // While the bar fills up, "levels" still has the price of the previous level.
        var now = HeroLevels.Of(m_data);
        if (!now.CanLevel || now.Level >= m_buildmaxlevel || now.Level == askedFrom || ItemUtil.getItemNum(ResourceTypeDefine.ESSENCE) < now.Missing) return;
        askedFrom = now.Level;
        IfAtHome(LevelOrBreak);
    }

    /// <summary>The release of a held button is a click, too.</summary>
    bool EndsHolding()
    {
        var wasHeld = askedFrom != None;
        askedFrom = None;
        return wasHeld;
    }
}
