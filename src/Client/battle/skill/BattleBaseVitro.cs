namespace Client;

/// <summary>A projectile that delivers a skill's results in one or several hits. It arrives after a fixed number of frames.</summary>
public sealed class BattleBaseVitro
{
    static readonly vitro_display_protoItem emptyRow = new();

    readonly BattleCore core;
    readonly List<SpellFrameResult> p_spellResults;
    readonly int m_affectTimePoint, m_affectInterval, m_affectTimes, m_DestoryTimePoint;
    readonly int m_startMovingTime;
    readonly BattleVitroShow? show;
    int m_hadaffectTimes;

    /// <param name="affectTime">The duration of the flight, in frames.</param>
    /// <param name="vitroId">The ID in vitro_display_proto.</param>
    /// <param name="delay">The number of frames until the projectile starts.</param>
    public BattleBaseVitro(BattleCore core, int affectTime, int vitroId, int delay, List<SpellFrameResult> results)
    {
        (this.core, p_spellResults) = (core, [.. results]);
        var row = vitro_display_proto.Instance.FindById(vitroId) ?? emptyRow;
        if (row == emptyRow) LoggerHelper.Error($"vitro_display_proto has no row {vitroId} for the projectile of skill {results[0].p_skillData.m_skillId}");
        var stay = row.affect_time * BattleDefine.FRAME_TIME;
        m_affectTimePoint = core.BattleTime + (delay + affectTime) * BattleDefine.FRAME_TIME;
        m_affectInterval = row.damage_interval * BattleDefine.FRAME_TIME;
        m_affectTimes = m_affectInterval == 0 ? 1 : Math.Max(1, stay / m_affectInterval);
        m_DestoryTimePoint = m_affectTimePoint + stay;
        var back = row.vitro_type == VitroDefine.VITRO_TYPE_GO_AND_BACK ? (row.vitro_params[2] == -1 ? affectTime : row.vitro_params[2]) * BattleDefine.FRAME_TIME : 0;
        m_DestoryTimePoint += back;
        m_startMovingTime = core.BattleTime + delay * BattleDefine.FRAME_TIME;
        if (core.p_screen is not null && results.Find(static result => result.p_ownSpellResult.getIsNeedShowAction(result.p_skillFrameData)) is { } shown)
            show = new BattleVitroShow(row, shown, affectTime * BattleDefine.FRAME_TIME, stay, back);
    }

    public bool IsDispose { get; private set; }

    public void onUpdate(int FrameTime)
    {
        if (IsDispose || core.BattleTime < m_startMovingTime) return;
        show?.onUpdate(core.BattleTime - m_startMovingTime);
        if (core.BattleTime < m_affectTimePoint) return;
        // Calculates the time of each hit from the projectile's arrival and not from the previous hit. Otherwise, small delays would add up, since a
        // hit can only happen in a step of the battle.
        if (m_hadaffectTimes < m_affectTimes && core.BattleTime >= m_affectTimePoint + m_hadaffectTimes * m_affectInterval) Hit();
        IsDispose = core.BattleTime >= m_DestoryTimePoint;
        if (IsDispose) dispose(false);
    }

    public void dispose(bool isimmidilaty) => show?.dispose(isimmidilaty);

    void Hit()
    {
        m_hadaffectTimes++;
        BaseCaster.dispatchSpellResults(m_affectTimes == 1 ? p_spellResults : [.. p_spellResults.Select(PartOf)]);
    }

    /// <summary>
    /// Returns the part of a result that a single hit of the projectile delivers. The damage is divided by the number of hits, and the remainder is
    /// lost.
    /// </summary>
    SpellFrameResult PartOf(SpellFrameResult whole)
    {
        var piece = new SpellFrameResult(whole.p_ownSpellResult, whole.p_skillFrameData) { p_damageType = whole.p_damageType, p_vitroLastDispatch = m_hadaffectTimes == m_affectTimes };
        piece.initDamage(whole.p_damage / m_affectTimes);
        if (m_hadaffectTimes == 1) (piece.p_buffAdd, piece.p_buffType) = (whole.p_buffAdd, whole.p_buffType);
        return piece;
    }
}
