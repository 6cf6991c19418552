/*
 * Creates the effects listed in a model's row, plays them, and shows or hides them as the model's
 * state changes. AddCarriedEffects runs as the last step of loading and ends the load once the
 * effects are ready. Later, FollowAction and SetBreakFull add or remove effects as needed. IsShown
 * makes the decision from the shared flags, so a changed flag becomes visible only through
 * ShowEffects or the callback in Play.
 */
using EffectType = Client.BaseSingleModelEffect.SingleModelEffectType;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

// The effects that belong to a model. Its current action determines which of them are visible.
public sealed partial class BaseSingleModel
{
    const int WithRunningEffects = 2;

    readonly List<BaseSingleModelEffect> m_modelEfects = [];
    bool m_isshowEffect = true;
    bool m_isinrunningeffect;
    /// <summary>Whether the figure stands relaxed, rather than ready for battle. Some effects are only visible then.</summary>
    bool m_isinidlenormaleffect;
    /// <summary>
    /// Stays false for a BATTLE model after loading, since that model starts with battle_effects
    /// instead.
    /// </summary>
    bool m_hadloadnormaleffect;
    bool m_hadloadbreakfulleffect;

    public void setEffectsShow(bool show)
    {
        m_isshowEffect = show;
        ShowEffects();
    }

    public void SetBreakFull(bool breakfull)
    {
        if (p_breakfull == breakfull) return;
        p_breakfull = breakfull;
        // Does nothing while the model is loading, since it adds its effects afterwards.
        if (!p_Node.Exists()) return;
        // A CAMP model takes the second branch even if breakfull is true, and then has nothing to
        // remove.
        if (GetIsNeedShowFullEffect()) AddBreakFullEffects();
        else RemoveBreakFullEffects();
    }

    bool GetIsNeedShowFullEffect() => p_breakfull && m_modelactionType != ModelType.CAMP;

    void AddCarriedEffects()
    {
        if (m_modelactionType == ModelType.BATTLE)
        {
            Create(row.battle_effects, EffectType.BATTLE);
        }
        else
        {
            m_hadloadnormaleffect = true;
            Create(row.effects, EffectType.NORMAL);
        }
        if (GetIsNeedShowFullEffect())
        {
            m_hadloadbreakfulleffect = true;
            Create(row.breakfull_effects, EffectType.BREAK_FULL);
        }
        if (row.effect_show == WithRunningEffects) Create(row.run_effects, EffectType.RUNNING);
        // Without effects no callback would ever arrive, so the load has to be ended here.
        if (m_modelEfects.Count == 0)
        {
            onCreateAllFin();
            return;
        }
        // Counted before the first Play, because a callback may run within the call. With three
        // effects the count goes 2, 1, 0, and the third callback ends the load.
        var waiting = m_modelEfects.Count;
        // Copies the list first, since effects that are ready immediately may change it within the call.
        foreach (var carried in m_modelEfects.ToArray())
        {
            Play(carried, () =>
            {
                if (--waiting == 0) onCreateAllFin();
            });
        }
    }

    /// <summary>Creates effects, and leaves out those that cannot be created.</summary>
    List<BaseSingleModelEffect> Create(List<int> effectIds, EffectType type)
    {
        var made = new List<BaseSingleModelEffect>();
        foreach (var id in effectIds)
        {
            if (EffectManager.Instance.createEffectBySingleModel(id, this) is not { } effect) continue;
            // The model ends its effects itself, in onDestroy and RemoveBreakFullEffects.
            effect.p_autoClearOnSceneLoad = false;
            made.Add(new BaseSingleModelEffect(effect, type));
        }
        m_modelEfects.AddRange(made);
        return made;
    }

    /// <summary>
    /// Visibility is decided when the effect is ready, not when it is requested, since the flags
    /// may have changed in between.
    /// </summary>
    void Play(BaseSingleModelEffect carried, Action? shown = null) => carried.p_effect.play(() =>
    {
        carried.p_effect.setDisplay(IsShown(carried.p_type));
        shown?.Invoke();
    }, m_scale.X);

    void FollowAction(string action)
    {
        // Moving leaves m_isinidlenormaleffect alone, so a relaxed model shows its NORMAL effects
        // together with the RUNNING ones.
        if (action == ActionNameDefine.ACTION_MOVE)
        {
            if (m_isinrunningeffect) return;
            m_isinrunningeffect = true;
            ShowEffects();
            return;
        }
        var (wasRunning, wasAtEase) = (m_isinrunningeffect, m_isinidlenormaleffect);
        m_isinrunningeffect = false;
        // Actions other than these two keep the previous stance.
        if (action == ActionNameDefine.ACTION_DISPLAY_IDLE) m_isinidlenormaleffect = true;
        else if (action == ActionNameDefine.ACTION_IDLE) m_isinidlenormaleffect = false;
        if (m_isinidlenormaleffect) AddNormalEffects();
        if (wasRunning || wasAtEase != m_isinidlenormaleffect) ShowEffects();
    }

    /// <summary>Adds the model's normal effects, once. A model for a battle only gets them when it stands relaxed.</summary>
    void AddNormalEffects()
    {
        // Without a node the flag stays false, so a later action can still add the effects.
        if (m_hadloadnormaleffect || !p_Node.Exists()) return;
        m_hadloadnormaleffect = true;
        foreach (var carried in Create(row.effects, EffectType.NORMAL)) Play(carried);
    }

    void AddBreakFullEffects()
    {
        if (m_hadloadbreakfulleffect) return;
        m_hadloadbreakfulleffect = true;
        foreach (var carried in Create(row.breakfull_effects, EffectType.BREAK_FULL)) Play(carried);
    }

    void RemoveBreakFullEffects()
    {
        m_hadloadbreakfulleffect = false;
        // FindAll returns a separate list, so the loop is not disturbed if ending an effect
        // changes m_modelEfects.
        foreach (var carried in m_modelEfects.FindAll(e => e.p_type == EffectType.BREAK_FULL)) carried.p_effect.endAndDispose();
        m_modelEfects.RemoveAll(e => e.p_type == EffectType.BREAK_FULL);
    }

    void ShowEffects()
    {
        foreach (var carried in m_modelEfects) carried.p_effect.setDisplay(IsShown(carried.p_type));
    }

    /// <summary>
    /// Both general switches must be on before the type matters. BATTLE effects fall to the last
    /// case and are the opposite of NORMAL ones: display idle hides them, idle brings them back.
    /// </summary>
    bool IsShown(EffectType type) => m_isshowEffect && m_isvisible && type switch
    {
        EffectType.RUNNING => m_isinrunningeffect,
        EffectType.NORMAL => m_isinidlenormaleffect,
        EffectType.BREAK_FULL => GetIsNeedShowFullEffect(),
        _ => !m_isinidlenormaleffect,
    };
}
