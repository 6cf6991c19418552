namespace Client;

// Continues training while the button is held.
public sealed partial class HeroUpLevelWnd
{
    const int None = -1;

    /// <summary>The level from which the held button last requested the next one.</summary>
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

    /// <summary>Requests the next level if the player can pay for it. Breakthroughs need a separate tap.</summary>
    void TrainOn()
    {
        if (m_data is null || m_opentype != OpenHeroUpType.BREAK) return;
        // While the bar fills up, "levels" still has the price of the previous level.
        var now = HeroLevels.Of(m_data);
        if (!now.CanLevel || now.Level >= m_buildmaxlevel || now.Level == askedFrom || ItemUtil.getItemNum(ResourceTypeDefine.ESSENCE) < now.Missing) return;
        askedFrom = now.Level;
        IfAtHome(LevelOrBreak);
    }

    /// <summary>Ends the training by holding. Returns whether there was any, because the button's release also counts as a click.</summary>
    bool EndsHolding()
    {
        var wasHeld = askedFrom != None;
        askedFrom = None;
        return wasHeld;
    }
}
