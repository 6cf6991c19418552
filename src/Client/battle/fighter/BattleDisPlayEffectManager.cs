namespace Client;

/// <summary>A visual effect that lasts as long as a buff or a passive skill. It starts when the carrier's model has loaded.</summary>
public sealed class BattleDisPlayEffect(BattleDisPlayEffectManager owner, int id, int showorder)
{
    BaseEffect? effect;
    bool m_isshow = true, m_display = true;
    int m_refrencecount = 1, m_level;

    public int p_displayEffectId => id;
    public int p_showorder => showorder;
    // Whether the visual effect loops. While the effect is still waiting for the model, this and getIsRunning return true, so that other buffs can
    // already share the effect.
    public bool getIsLoop() => effect?.p_isLoop ?? true;
    public bool getIsRunning() => effect?.getIsRunning() ?? true;
    public bool getIsNullRefrence() => m_refrencecount < 1;
    public void addRefrence() => m_refrencecount++;
    public void playAction() => effect?.playAction();

    internal void Begin(BaseEffect? begun)
    {
        effect = begun;
        if (m_level > 0) UpdateShowLevel(m_level);
        if (!m_isshow || !m_display) setDisplay(m_display);
    }

    public void UpdateShowLevel(int level)
    {
        m_level = level;
        effect?.UpdateShowLevel(level);
    }

    /// <summary>
    /// Shows or hides the visual effect temporarily. If the visual effect is hidden because there are too many at the same time, it stays hidden.
    /// </summary>
    public void setDisplay(bool display)
    {
        m_display = display;
        effect?.setDisplay(display && m_isshow);
    }

    public void setDisplayShow(bool isshow)
    {
        if (m_isshow == isshow) return;
        m_isshow = isshow;
        effect?.setDisplay(isshow);
    }

    public void removeRefrence(bool immediatelyendshow)
    {
        if (m_refrencecount-- == 1) effect?.endAndDispose(immediatelyendshow);
    }

    public void Release(bool immediatelyendshow) => owner.disposeDisplayEffect(this, immediatelyendshow);
}

/// <summary>
/// The visual effects for the buffs of a fighter, or for those of a whole team, which appear in the middle of the team. Buffs that look alike share a
/// visual effect while it is running. Battles without a screen have no visual effects.
/// </summary>
public sealed class BattleDisPlayEffectManager(BaseCaster carrier)
{
    /// <summary>
    /// The maximum number of visual effects that are visible at the same time. If there are more, only those with the lowest order are shown. Effects
    /// with the order 0 are always shown, even above the maximum, but they leave less room for the others.
    /// </summary>
    const int MaxShown = 2;

    readonly List<BattleDisPlayEffect> m_displayEffects = [];

    /// <param name="displaytype">0 for a visual effect on the carrier. Any other value for one in the middle of the carrier's team.</param>
    /// <param name="caster">The fighter to whom the visual effect leads if it is a ray.</param>
    /// <param name="showorder">0 if the visual effect is always visible. Of all others, only those with the lowest values are visible.</param>
    public BattleDisPlayEffect? addDisPlayEffect(int displayId, int displaytype, BaseCaster? caster, int showorder = 0)
    {
        if (displayId == 0 || carrier.p_core.p_screen is null) return null;
        if (displaytype != 0 && carrier is BattleBaseController fighter)
            return fighter.p_teaminfo.p_summoner.p_displayEffectMgr.addDisPlayEffect(displayId, displaytype, null);
        if (carrier is BattleBaseController && getDisplayEffect(displayId) is { } shared)
        {
            shared.addRefrence();
            return shared;
        }
        var figure = (carrier as BattleBaseController)?.p_creature;
        if (carrier is BattleBaseController && figure is not { isDesTroyed: false }) return null;
        var added = new BattleDisPlayEffect(this, displayId, showorder);
        m_displayEffects.Add(added);
        resetDisplayShow();
        if (figure is null) Begin();
        else figure.RunWhenModelLoaded(Begin);
        return added;

        void Begin()
        {
            if (!added.getIsNullRefrence()) added.Begin(Make(displayId, figure, (caster as BattleBaseController)?.p_creature?.p_Model?.p_DmgPos));
        }
    }

    BaseEffect? Make(int id, GOBaseCreature? figure, Node? aim)
    {
        var effect = figure is null
            ? EffectManager.Instance.createWorldEffect(id, carrier.p_teaminfo.location.toVector3(), new Vector3(0, BattleFormation.FacingOf(carrier.p_teamIndex), 0), true)
            : EffectManager.Instance.createEffectByModel(id, figure.p_Model!);
        if (effect is null) return null;
        effect.setTargetPos(aim);
        if (figure is not null) effect.setWearer(figure.p_Model!);
        effect.play(scale: figure is null ? 1 : effect.GetConsiderModelSize() ? figure.getModelFxScale() : figure.getFxScale(), ignoreinnerscale: true);
        return effect;
    }

    /// <summary>
    /// Returns the visual effect with this ID if it loops and is running, or else null. Releases looping effects with this ID that have stopped.
    /// </summary>
    BattleDisPlayEffect? getDisplayEffect(int displayId)
    {
        foreach (var each in m_displayEffects.FindAll(each => each.p_displayEffectId == displayId && each.getIsLoop()))
        {
            if (each.getIsRunning()) return each;
            disposeDisplayEffect(each, false);
        }
        return null;
    }

    public void disposeDisplayEffect(BattleDisPlayEffect displayeffect, bool immediatelyendshow)
    {
        displayeffect.removeRefrence(immediatelyendshow);
        if (displayeffect.getIsNullRefrence()) m_displayEffects.Remove(displayeffect);
    }

    void resetDisplayShow()
    {
        foreach (var (index, each) in m_displayEffects.OrderBy(static each => each.p_showorder).Index()) each.setDisplayShow(each.p_showorder == 0 || index < MaxShown);
    }

    public void setDisplay(bool display) => m_displayEffects.ForEach(each => each.setDisplay(display));
}
