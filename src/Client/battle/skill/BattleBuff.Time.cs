namespace Client;

public abstract partial class BattleBuff
{
    public int p_reallevel => m_buffLevels.Sum(static each => each.p_level);

    public int p_maxdurationRound
    {
        get
        {
            // Every step of a battle reads this for each buff. With LINQ, it would take a third of the battle's time.
            var max = 0;
            foreach (var each in m_buffLevels) max = Math.Max(max, each.p_durationRound);
            return max;
        }
    }

    // The duration and the level of a new buff. All levels of a new buff were added at the same time, so m_buffLevels has only one entry.
    public int p_origionRound { get => m_buffLevels[0].p_durationRound; set => m_buffLevels[0].p_durationRound = value; }
    public int p_origionLevel { set => m_buffLevels[0].p_level = p_combintype == BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD ? Math.Min(value, p_Maxlevel) : value; }
    public int p_origionProtoRound => m_buffdata.m_duration_time;

    public int getLevel() => p_reallevel;
    public int getLeftRound() => Math.Max(0, p_maxdurationRound - m_accDurationRound);
    public long getDecDurationValue() => m_decDurationValue;

    public void setDurationValue(long value)
    {
        m_decDurationValue = value;
        OnBuffDurationChange();
    }

    public void setDurationAddValue(long value) => setDurationValue(m_decDurationValue + value);

    /// <summary>
    /// Reduces the buff's value, such as the remaining strength of a shield, but not below 0. Returns the amount by which it was reduced.
    /// </summary>
    public long resumeDurationValue(long value)
    {
        var used = Math.Min(value, m_decDurationValue);
        setDurationValue(m_decDurationValue - used);
        return used;
    }

    public void addBuffDuration(int addround, long content)
    {
        if (IsRubbish)
        {
            LoggerHelper.Error($"Battle Buff AddBuffDuration but is rubbish Buff:{p_key}");
            return;
        }
        foreach (var each in m_buffLevels) each.p_durationRound += addround;
        m_decDurationValue += content;
        OnBuffDurationChange();
        OnBuffRoundChange();
    }

    /// <summary>
    /// Adds levels to the buff, up to its maximum level. The new levels last for the given number of rounds. Returns how many levels were added.
    /// </summary>
    public int addLevel(int addlevel, int duration)
    {
        var added = Math.Min(p_Maxlevel - p_reallevel, addlevel);
        if (p_reallevel >= p_Maxlevel) return 0;
        m_buffLevels.Add(new(duration + m_accDurationRound, added));
        UpdateDisplayEffect();
        if (p_combintype == BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD) OnBuffRoundChange();
        return added;
    }

    /// <summary>Removes levels of the buff, the oldest first.</summary>
    public void delLevel(int dellevel)
    {
        var left = dellevel;
        while (left > 0 && m_buffLevels is [var oldest, ..])
        {
            var taken = Math.Min(left, oldest.p_level);
            oldest.p_level -= taken;
            left -= taken;
            if (oldest.p_level == 0) m_buffLevels.RemoveAt(0);
        }
        (p_carrier as BattleBaseController)?.OnResumeAssignBuff(p_buffid, dellevel - left);
    }

    public bool isDurationout() => p_durationType switch
    {
        BuffDefine.BUFF_DURATION_TYPE_CONTENT => m_decDurationValue < 1,
        BuffDefine.BUFF_DURATION_TYPE_TIME => m_accDurationRound >= p_maxdurationRound,
        _ => m_decDurationValue < 1 || m_accDurationRound >= p_maxdurationRound,
    };

    public bool isTimeout() => IsRubbish || isDurationout();

    /// <summary>Shortens the buff's remaining time by a round. Does so at most once in each full round (in which both teams act).</summary>
    public void updateRound()
    {
        if (p_carrier.p_core.p_roundNum == m_lastUpdateRound) return;
        m_lastUpdateRound = p_carrier.p_core.p_roundNum;
        m_accDurationRound++;
        OnBuffRoundChange();
    }

    /// <summary>Lets the buff act if its interval has passed, and returns whether it did.</summary>
    public bool onUpdateInterval()
    {
        if (IsRubbish || p_interval == 0 || ++m_accInterval < p_interval) return false;
        m_accInterval = 0;
        DoBuffApply();
        addInterDisplayEffect();
        return true;
    }

    /// <summary>Immediately applies the effects of all remaining rounds.</summary>
    public void ImmeditilyReduceAddEffectRound()
    {
        for (var round = m_accDurationRound; round < p_maxdurationRound; round++) onUpdateInterval();
        m_accDurationRound = p_maxdurationRound;
        OnBuffRoundChange();
    }

    /// <summary>Removes expired levels, and returns whether there were any.</summary>
    public bool isHadBuffLevelRoundEnd() =>
        !IsRubbish && p_combintype == BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD && m_buffLevels.RemoveAll(each => each.p_durationRound <= m_accDurationRound) > 0;

    protected void initApply()
    {
        m_lastUpdateRound = -1;
        if (p_interval == 0) DoBuffApply();
        addDisplayEffect();
    }
}
