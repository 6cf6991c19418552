namespace Client;

// What his figure plays. The rules only say so and never wait for it.
public sealed partial class BattleBaseController
{
    static readonly string[] ACTION_CHANGE_IMMEDIATE = [ActionNameDefine.ACTION_DISPLAY_IDLE, ActionNameDefine.ACTION_IDLE, ActionNameDefine.ACTION_MOVE];

    /// <summary>These go on until the next one.</summary>
    static readonly string[] lasting = [ActionNameDefine.ACTION_IDLE, ActionNameDefine.ACTION_MOVE, ActionNameDefine.ACTION_FORWARD, ActionNameDefine.ACTION_BACKWARD, ActionNameDefine.ACTION_DEAD];

    readonly List<int> m_actionchange = [];
    string m_curAction = "";

    public void setAction(string action)
    {
        if (isDead && action != ActionNameDefine.ACTION_DEAD) return;
        m_curAction = action;
        if (Figure is not null) Play(action);
    }

    /// <summary>None when nobody watches, and after his end.</summary>
    GOBaseCreature? Figure => p_creature is { isDesTroyed: false } ? p_creature : null;

    /// <summary>What his figure does when it can be seen.</summary>
    void See(Action<GOBaseCreature> show)
    {
        if (Figure is not { } figure) return;
        p_core.See(() =>
        {
            if (!figure.isDesTroyed) show(figure);
        });
    }

    void Play(string action) => See(figure =>
    {
        var isLasting = Array.IndexOf(lasting, action) >= 0;
        var clip = getRealAction(figure, action);
        if (isLasting && figure.getCurSetAction() == clip && !figure.isPause()) return;
        figure.setAction(clip, isLasting ? null : ended => Rest(figure, ended));
    });

    /// <summary>A clip that has ended leads back to rest, whatever the rules are doing by then.</summary>
    void Rest(GOBaseCreature figure, string ended)
    {
        if (!isDead && figure.getCurSetAction() == ended) figure.setAction(getRealAction(figure, ActionNameDefine.ACTION_IDLE));
    }

    /// <summary>A state may bring another way of doing it, where the figure has one.</summary>
    string getRealAction(GOBaseCreature figure, string action) =>
        m_actionchange.Count > 0 && $"{action}_{m_actionchange[^1]}" is var changed && figure.hasAction(changed) ? changed : action;

    public string getCurSetAction() => m_curAction;
    public bool isAction(string action) => m_curAction == action;

    public void setActionIdle()
    {
        if (!isAction(ActionNameDefine.ACTION_IDLE)) setAction(ActionNameDefine.ACTION_IDLE);
    }

    /// <summary>A state has him move in another way.</summary>
    public void AddChangeAction(int actionindex)
    {
        m_actionchange.Add(actionindex);
        OnCurActionChange();
    }

    public void RemoveChangeAction(int actionindex)
    {
        if (m_actionchange.Count == 0) return;
        var last = m_actionchange[^1];
        m_actionchange.Remove(actionindex);
        if (m_actionchange.Count == 0 || m_actionchange[^1] != last) OnCurActionChange();
    }

    /// <summary>What his figure does counts: after a blow it rests by itself.</summary>
    void OnCurActionChange() => See(figure =>
    {
        if (!isDead && Array.Find(ACTION_CHANGE_IMMEDIATE, action => figure.getCurSetAction().StartsWith(action, StringComparison.Ordinal)) is { } current)
            figure.setAction(getRealAction(figure, current));
    });

    // In hiding he is only an outline.

    const int FadeLook = 2;
    const string HideKey = "hide";
    BaseEffect? m_hideEffect;

    public void setHideOrShow(bool isHide)
    {
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.BraveShow, isHide ? 0 : 1);
        if (p_creature is not { isDesTroyed: false, p_Model: { } model } figure) return;
        if (model_single_config.Instance.FindById(model.p_mainModel?.p_modelId ?? 0)?.hideshow_effects is { Count: > 0 } effects)
        {
            m_hideEffect?.endAndDispose(false);
            m_hideEffect = isHide ? EffectManager.Instance.createEffectByModel(effects[0], model) : null;
            m_hideEffect?.play();
        }
        if (isHide) figure.SetMaterialEffect(FadeLook, float.PositiveInfinity, null, HideKey, [MaterRenderJob.makeArgFloat("_HideWidth", 0.5f)], null);
        else figure.UnSetMaterialEffect(HideKey);
    }
}
