namespace Client;

// The visual effects of a buff, on its carrier or at the centre of the team.
public abstract partial class BattleBuff
{
    const string Silent = "0";

    readonly List<BattleDisPlayEffect> p_displayEffectList = [];

    /// <summary>The fighters on whom the buff is visible.</summary>
    List<BattleBaseController> Bearers => p_carrier is BattleBaseController fighter ? [fighter] : p_carrier.p_core.getTeamAllController(p_carrier.p_teamIndex);

    bool IsSeen => p_carrier.p_core.p_screen is not null;

    void addDisplayEffect()
    {
        if (m_buffdata.m_displaytype != 0 && !m_isMain) return;
        Display(m_buffdata.m_displayid);
        if (IsSeen) Bearers.ForEach(bearer => bearer.ShowStateComing(EffectRows.BuffStartOf(m_buffdata.m_displayid, !GetIsDeBuff())));
    }

    /// <summary>Shows that the buff has acted again.</summary>
    void addInterDisplayEffect()
    {
        Display(m_buffdata.m_interdisplayid);
        if (IsSeen && m_buffdata.m_intersound is not (Silent or "")) Bearers.ForEach(bearer => bearer.p_creature?.playHurtSound(m_buffdata.m_intersound));
    }

    void Display(int id)
    {
        if (id == 0 || !IsSeen) return;
        if (m_buffdata.m_displaytype != 0) Add(p_carrier);
        else Bearers.ForEach(Add);

        void Add(BaseCaster bearer)
        {
            if (bearer.p_displayEffectMgr.addDisPlayEffect(id, m_buffdata.m_displaytype, p_caster) is not { } shown) return;
            shown.UpdateShowLevel(p_reallevel);
            p_displayEffectList.Add(shown);
        }
    }

    void UpdateDisplayEffect() => p_displayEffectList.ForEach(shown => shown.UpdateShowLevel(p_reallevel));

    public void disposeEffect(bool immediatelyendshow)
    {
        p_displayEffectList.ForEach(shown => shown.Release(immediatelyendshow));
        p_displayEffectList.Clear();
    }
}
