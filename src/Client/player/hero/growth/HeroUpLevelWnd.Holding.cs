namespace Client;

// Continues training while the button is held.
public sealed partial class HeroUpLevelWnd
{
    const int None = -1;

    /// <summary>The hero's level at the held button's last request, to request each level only once. None if the button is not held.</summary>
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
        // Calculates the current price, since "levels" keeps that of the previous level while the experience bar fills up.
        var now = HeroLevels.Of(m_data);
        if (!now.CanLevel || now.Level >= m_buildmaxlevel || now.Level == askedFrom || ItemUtil.getItemNum(ResourceTypeDefine.ESSENCE) < now.Missing) return;
        askedFrom = now.Level;
        IfAtHome(LevelOrBreak);
    }

    /// <summary>
    /// Ends the training by holding. Returns whether there was any: the release of the button also counts as a click, which must then be ignored.
    /// </summary>
    bool EndsHolding()
    {
        var wasHeld = askedFrom != None;
        askedFrom = None;
        return wasHeld;
    }
}
