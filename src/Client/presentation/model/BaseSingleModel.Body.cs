/*
 * Collects the meshes of a loaded model and manages the effects it carries, such as those for
 * battle, running or a relaxed pose. FindRenderers sorts the meshes into a body and its
 * attachments, on which materials, visibility, dyes and ghosts then work. AddCarriedEffects
 * creates the first effects and calls onCreateAllFin once all of them play; others are added
 * later, when an action or the breakfull state calls for them. Whether an effect is displayed is
 * decided in IsShown from shared flags, so code that changes a flag must call ShowEffects
 * afterwards.
 */
using EffectType = Client.BaseSingleModelEffect.SingleModelEffectType;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

// The visible meshes of a model. The first skinned mesh is the body, and all other meshes are attached to it.
public sealed partial class BaseSingleModel
{
    const int RunningEffectsMode = 2;

    SkinView? m_mainbodyRender;
    SkinView[] m_attachRenders = [];
    MeshView[] m_attachMeshRenders = [];
    DyedMesh? dyedMesh;

    readonly List<BaseSingleModelEffect> m_modelEfects = [];
    bool m_isshowEffect = true;
    bool m_isinrunningeffect;
    /// <summary>Whether the figure is relaxed, as opposed to ready for battle. Some effects are only visible on relaxed figures.</summary>
    bool m_isinidlenormaleffect;
    /// <summary>
    /// This flag and the next one prevent the same group of effects from being created twice.
    /// </summary>
    bool m_hadloadnormaleffect;
    bool m_hadloadbreakfulleffect;

    /// <summary>All visible meshes, in the order that <see cref="setAllMatrials"/> expects.</summary>
    IEnumerable<MeshView> Renderers
    {
        get
        {
            if (m_mainbodyRender.Exists()) yield return m_mainbodyRender;
            foreach (var view in m_attachMeshRenders) yield return view;
            foreach (var view in m_attachRenders) yield return view;
        }
    }

    public SkinView? getBodyRender() => m_mainbodyRender;

    /// <summary>
    /// Meshes without a material are given a new one, so the list has one entry per mesh and can be
    /// matched by position in setAllMatrials.
    /// </summary>
    public List<Material> getAllMatrials() => [.. Renderers.Select(view => view.Material ??= new Material(CreatureDefine.SHADER_CHARACTER_COMMON_NAME2))];

    public void setAllMatrials(IReadOnlyList<Material> materials)
    {
        // Pairs by position and stops at the shorter sequence, so surplus meshes keep their
        // material.
        foreach (var (view, material) in Renderers.Zip(materials)) view.Material = material;
    }

    public void setVisble(bool v)
    {
        foreach (var view in Renderers) view.Enabled = v;
        p_BoneRoot?.Active = v;
        // Must be set before ShowEffects, which reads it through IsShown.
        m_isvisible = v;
        ShowEffects();
    }

    /// <summary>Adds the model's current pose to a ghost, a fading afterimage.</summary>
    public bool backGhostMesh(FlyGhostMesh.GhostMeshInstance ghost)
    {
        if (!m_mainbodyRender.Exists() || IsDestroyed) return false;
        // The body is baked first, then the other skinned meshes into the same ghost mesh. Plain
        // meshes in m_attachMeshRenders are not part of the ghost.
        m_mainbodyRender.Bake(ghost._bodyMesh, ghost.position, ghost.rotation);
        foreach (var attached in m_attachRenders) attached.Bake(ghost._bodyMesh, ghost.position, ghost.rotation);
        return true;
    }

    /// <summary>Dyes a part of the clothes, or removes its dye if mix is null.</summary>
    public void Dye(int index, Vector4[]? mix)
    {
        // The dyed mesh is created with the first real dye. Removing a dye from a figure that was
        // never dyed therefore does nothing.
        if (mix is not null && m_mainbodyRender is { Mesh: not null }) dyedMesh ??= new DyedMesh(m_mainbodyRender);
        dyedMesh?.Dye(index, mix);
    }

    void FindRenderers()
    {
        var skins = new List<SkinView>();
        foreach (var skin in p_Node!.GetAll<SkinView>(includeInactive: true))
        {
            // Despite the name of the list, skins named in it are switched off and left out of all
            // later changes to materials and visibility.
            if (row.showskin.Contains(skin.Node.Name)) skin.Node.Active = false;
            else skins.Add(skin);
        }
        m_mainbodyRender = skins.FirstOrDefault();
        m_attachRenders = [.. skins.Skip(1)];
        var shadow = UtilsGame.GetChild(p_Node, CreatureDefine.SHADOW_NAME)?.GetAll<MeshView>(includeInactive: true).FirstOrDefault();
        // The shadow's mesh is left out, so that setVisble and setAllMatrials do not touch it;
        // BaseModel switches the shadow separately. Skinned meshes are already in the lists above.
        m_attachMeshRenders = [.. p_Node.GetAll<MeshView>(includeInactive: true).Where(view => view is not SkinView && view != shadow)];
    }

    public void setEffectsShow(bool show)
    {
        m_isshowEffect = show;
        ShowEffects();
    }

    public void SetBreakFull(bool breakfull)
    {
        if (p_breakfull == breakfull) return;
        // Stored before the check for the node, because AddCarriedEffects reads it later.
        p_breakfull = breakfull;
        // Does nothing while the model is loading, since the effects are added after loading.
        if (!p_Node.Exists()) return;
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
            // A battle model leaves this false, which lets AddNormalEffects add the normal effects
            // later.
            m_hadloadnormaleffect = true;
            Create(row.effects, EffectType.NORMAL);
        }
        if (GetIsNeedShowFullEffect())
        {
            m_hadloadbreakfulleffect = true;
            Create(row.breakfull_effects, EffectType.BREAK_FULL);
        }
        if (row.effect_show == RunningEffectsMode) Create(row.run_effects, EffectType.RUNNING);
        // Without effects no callback would ever count down to zero, so loading is completed here.
        if (m_modelEfects.Count == 0)
        {
            onCreateAllFin();
            return;
        }
        // The full number is taken before anything plays. With three effects it goes 3, 2, 1, 0
        // and the third callback completes loading, even if the first one is ready immediately.
        var waiting = m_modelEfects.Count;
        // Copies the list of effects, since effects that are ready immediately may change it during the loop.
        foreach (var carried in m_modelEfects.ToArray())
        {
            Play(carried, () =>
            {
                if (--waiting == 0) onCreateAllFin();
            });
        }
    }

    List<BaseSingleModelEffect> Create(List<int> effectIds, EffectType type)
    {
        var made = new List<BaseSingleModelEffect>();
        foreach (var id in effectIds)
        {
            // Ids for which no effect can be created are skipped and so are not waited for.
            if (EffectManager.Instance.createEffectBySingleModel(id, this) is not { } effect) continue;
            effect.p_autoClearOnSceneLoad = false;
            made.Add(new BaseSingleModelEffect(effect, type));
        }
        m_modelEfects.AddRange(made);
        // Returns just the new effects, so that callers do not restart those already playing.
        return made;
    }

    void Play(BaseSingleModelEffect carried, Action? shown = null) => carried.p_effect.play(() =>
    {
        // Decided when the effect is ready rather than when it is requested, since the action or
        // visibility may have changed in between.
        carried.p_effect.setDisplay(IsShown(carried.p_type));
        shown?.Invoke();
    }, m_scale.X);

    void UpdateEffectsFor(string action)
    {
        if (action == ActionNameDefine.ACTION_MOVE)
        {
            // Running leaves the relaxed state as it is, so a relaxed figure keeps its normal
            // effects while it runs.
            if (m_isinrunningeffect) return;
            m_isinrunningeffect = true;
            ShowEffects();
            return;
        }
        var (wasRunning, wasAtEase) = (m_isinrunningeffect, m_isinidlenormaleffect);
        m_isinrunningeffect = false;
        // Only the two idle actions change the relaxed state; after any other action the previous
        // state still applies.
        if (action == ActionNameDefine.ACTION_DISPLAY_IDLE) m_isinidlenormaleffect = true;
        else if (action == ActionNameDefine.ACTION_IDLE) m_isinidlenormaleffect = false;
        if (m_isinidlenormaleffect) AddNormalEffects();
        // Skipped if neither state changed, as when one attack follows another.
        if (wasRunning || wasAtEase != m_isinidlenormaleffect) ShowEffects();
    }

    /// <summary>
    /// Adds the model's normal effects, unless they have already been added. A model for battles only gets them when the figure first plays its
    /// relaxed idle animation.
    /// </summary>
    void AddNormalEffects()
    {
        // The flag is set only once the node exists, so a call before loading does not block the
        // effects for good.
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
        // Reset so that the effects can be created again when the state returns.
        m_hadloadbreakfulleffect = false;
        foreach (var carried in m_modelEfects.FindAll(e => e.p_type == EffectType.BREAK_FULL)) carried.p_effect.endAndDispose();
        m_modelEfects.RemoveAll(e => e.p_type == EffectType.BREAK_FULL);
    }

    void ShowEffects()
    {
        foreach (var carried in m_modelEfects) carried.p_effect.setDisplay(IsShown(carried.p_type));
    }

    /// <summary>
    /// Both switches must be on before the type matters. A figure that runs after its battle idle
    /// shows running and battle effects but hides normal ones; after the relaxed idle, battle
    /// effects are hidden and normal ones shown.
    /// </summary>
    bool IsShown(EffectType type) => m_isshowEffect && m_isvisible && type switch
    {
        EffectType.RUNNING => m_isinrunningeffect,
        EffectType.NORMAL => m_isinidlenormaleffect,
        EffectType.BREAK_FULL => GetIsNeedShowFullEffect(),
        _ => !m_isinidlenormaleffect,
    };
}
