namespace Client;

// The animations of the fighter's figure. The logic of the battle starts animations, but never waits for them.
public sealed partial class BattleBaseController
{
    /// <summary>Animations that play until a different one starts.</summary>
    static readonly string[] continuousActions = [ActionNameDefine.ACTION_IDLE, ActionNameDefine.ACTION_MOVE,
        ActionNameDefine.ACTION_FORWARD, ActionNameDefine.ACTION_BACKWARD, ActionNameDefine.ACTION_DEAD];

    readonly List<int> m_actionchange = [];
    string m_curAction = "";

    public void setAction(string action)
    {
        if (isDead && action != ActionNameDefine.ACTION_DEAD) return;
        m_curAction = action;
        if (Figure is not null) Play(action);
    }

    /// <summary>The fighter's figure. Null if the battle runs without a screen, or if the figure has been destroyed.</summary>
    internal GOBaseCreature? Figure => p_creature is { isDesTroyed: false } ? p_creature : null;

    /// <summary>Changes the figure's look. If the battle is waiting for animations, the change happens after them.</summary>
    internal void ShowOnFigure(Action<GOBaseCreature> show)
    {
        if (Figure is not { } figure) return;
        p_core.ShowAfterHold(() =>
        {
            if (!figure.isDesTroyed) show(figure);
        });
    }

    void Play(string action) => ShowOnFigure(figure =>
    {
        var isLasting = Array.IndexOf(continuousActions, action) >= 0;
        var clip = getRealAction(figure, action);
        if (isLasting && figure.getCurSetAction() == clip && !figure.isPause()) return;
        figure.setAction(clip, isLasting ? null : ended => ReturnToIdle(figure, ended));
    });

    /// <summary>Returns the figure to idle after an animation, even if the battle logic has already moved the fighter on to another action.</summary>
    void ReturnToIdle(GOBaseCreature figure, string ended)
    {
        if (!isDead && figure.getCurSetAction() == ended) figure.setAction(getRealAction(figure, ActionNameDefine.ACTION_IDLE));
    }

    /// <summary>
    /// Returns the variant of an animation that the fighter's buffs require, or the animation itself if the figure has no such variant.
    /// </summary>
    string getRealAction(GOBaseCreature figure, string action) =>
        m_actionchange.Count > 0 && $"{action}_{m_actionchange[^1]}" is var changed && figure.hasAction(changed) ? changed : action;

    public string getCurSetAction() => m_curAction;
    public bool isAction(string action) => m_curAction == action;

    public void setActionIdle()
    {
        if (!isAction(ActionNameDefine.ACTION_IDLE)) setAction(ActionNameDefine.ACTION_IDLE);
    }

    /// <summary>Makes the figure play variants of its animations while a buff lasts. The names of these variants end with the given index.</summary>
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

    /// <summary>
    /// Replaces the current animation with the variant that the fighter's buffs now require. Checks which animation the figure is playing, and not
    /// which one the battle logic has started, since the figure returns to idle automatically.
    /// </summary>
    void OnCurActionChange() => ShowOnFigure(figure =>
    {
        if (!isDead && Array.Find(ActionNameDefine.ACTION_CHANGE_IMMEDIATE, action => figure.getCurSetAction().StartsWith(action, StringComparison.Ordinal)) is { } current)
            figure.setAction(getRealAction(figure, current));
    });

    // Hidden fighters, who are only visible as outlines

    const int OutlineMaterial = 2;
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
        if (isHide) figure.SetMaterialEffect(OutlineMaterial, float.PositiveInfinity, null, HideKey, [MaterRenderJob.makeArgFloat("_HideWidth", 0.5f)], null);
        else figure.UnSetMaterialEffect(HideKey);
    }
}
