namespace Client;

// The visual effects and sounds of the fighter's casts, and of the hits that the fighter takes. They do not affect the rules.
public sealed partial class BattleBaseController
{
    const string None = "0";
    /// <summary>The display type of effects that fly to another fighter.</summary>
    const int HomingDisplayType = 2;

    readonly List<BaseEffect> m_castEffects = [];

    void ShowCast(ActiveSkillData skill)
    {
        if (Figure is null) return;
        ShowOnFigure(figure =>
        {
            if (skill.m_sing_sound is not (None or "")) figure.playSkillSound(skill.m_sing_sound, false);
        });
        ShowCastEffects(skill.m_sing_fx, skill.m_sing_fx_scale != 0);
    }

    protected override void onSpellFrameData(ActiveSkillFrameData frame)
    {
        if (frame.m_vitro_type != SkillDefine.SKILL_VITRO_TYPE_NULL)
            ShowOnFigure(figure => figure.playHurtSound(IsShell(frame) ? FigureSoundDefine.CannonShot : FigureSoundDefine.Shot));
        ShowCastEffects(frame.m_frame_fx, frame.m_frame_fx_scale != 0);
        if (m_skill is { } skill && TimeToNext(skill.p_skillProto, frame) is > 0 and var time) ShowOnFigure(figure => SwingAgain(figure, time));
    }

    static bool IsShell(ActiveSkillFrameData frame) =>
        effect_display_proto.Instance.FindById(vitro_display_proto.Instance.FindById(frame.m_vitro_id)?.effect_id ?? 0)?.model_res.StartsWith("shell", StringComparison.Ordinal) == true;

    /// <summary>The time at which the weapon hits in an attack's animation.</summary>
    const float ContactSeconds = 0.39f;

    /// <summary>
    /// Lengthens or shortens a monster's movement, so that its weapon touches the target. Monsters have weapons of different lengths.
    /// </summary>
    void AdjustMovement(ActiveSkillData skill)
    {
        var target = P_IsPlayer || !skill.m_needmove || !skill.IsSingleAttack || !skill.IsAttackSkill ? null : m_curSkillTargets[0].RealTarget.Figure;
        ShowOnFigure(figure =>
        {
            if (figure.p_Model is not { IsLoadingModel: false, p_mainanimator: { } animator } model) return;
            animator.StrideFactor = target is null ? 1
                : AttackReach.MovementFactor(model, animator, ContactSeconds, Vector3.Distance(figure.getLocation() with { Y = 0 }, target.getLocation() with { Y = 0 }));
        });
    }

    /// <summary>Restarts the swing for each further hit, so that the weapon arrives together with the damage.</summary>
    static void SwingAgain(GOBaseCreature figure, int time) => SwingTo(figure, Math.Max(0, ContactSeconds - time / 1000f), isLate: false);

    /// <summary>
    /// Skips to the point in the attack animation at which the weapon touches the target. Each hit freezes both fighters for a moment. Without the
    /// skip, this would happen before the weapon has arrived.
    /// </summary>
    static void SkipToContact(GOBaseCreature figure) => SwingTo(figure, ContactSeconds, isLate: true);

    /// <param name="isLate">If true, an animation that has already passed the given time does not change.</param>
    static void SwingTo(GOBaseCreature figure, float time, bool isLate)
    {
        if (figure is not { p_Model.p_mainanimator: { } animator } || figure.getCurSetAction() is not { } action || !action.StartsWith(ActionNameDefine.ACTION_SKILL_INDEX, StringComparison.Ordinal))
            return;
        if (animator.LengthOf(action) is not (> ContactSeconds and var length) || isLate && animator.Current.NormalizedTime * length >= time) return;
        figure.p_Model.SetActionInTime(action, time / length);
        if (isLate) animator.Step(0);
    }

    /// <summary>Returns the time until the next hit in milliseconds, or 0 after the last one.</summary>
    static int TimeToNext(ActiveSkillData skill, ActiveSkillFrameData frame) =>
        frame.frameindex + 1 < skill.m_frameTimes.Count ? (skill.m_frameTimes[frame.frameindex + 1] - frame.frameTime) * BattleDefine.FRAME_TIME : 0;

    void ShowCastEffects(List<int> effects, bool isScaled)
    {
        if (effects.Count == 0 || Figure is null) return;
        GOBaseCreature[] others = [.. m_curSkillTargets.Select(static slot => slot.RealTarget.Figure).OfType<GOBaseCreature>().Where(other => other != Figure)];
        ShowOnFigure(figure =>
        {
            foreach (var id in effects)
            {
                // Creates a separate copy of a flying effect for each target.
                var isAimed = others.Length > 0 && effect_display_proto.Instance.FindById(id) is { displaytype: HomingDisplayType };
                IEnumerable<BaseEffect?> shown = isAimed ? others.Select(aim => ShowEffect(figure, id, isScaled, aim)) : [ShowEffect(figure, id, isScaled)];
                m_castEffects.AddRange(shown.OfType<BaseEffect>());
            }
        });
    }

    const int FollowUpTextId = 15, FollowUpEffectId = GameValueDefine.EFFECT_ID_SERSE_ATTACK;

    void ShowFollowUp()
    {
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, FollowUpTextId, 0);
        ShowOnFigure(static figure => ShowEffect(figure, FollowUpEffectId, isScaled: false));
    }

    void ShowCounterattack() => ShowOnFigure(static figure => ShowEffect(figure, EffectRows.IdOf("parried", "light"), isScaled: false));

    BaseEffect? m_moveEffect;

    void startMoveEffect(int movefx)
    {
        if (movefx != 0) ShowOnFigure(figure => m_moveEffect ??= isMoving ? ShowEffect(figure, movefx, isScaled: false) : null);
    }

    void stopMoveEffect()
    {
        m_moveEffect?.endAndDispose();
        m_moveEffect = null;
    }

    internal void ShowBuffStart(int effect) => ShowOnFigure(figure => ShowEffect(figure, effect, isScaled: false));

    static BaseEffect? ShowEffect(GOBaseCreature figure, int id, bool isScaled, GOBaseCreature? aim = null)
    {
        if (figure.p_Model is not { IsLoadingModel: false } model) return null;
        var effect = aim is null
            ? EffectManager.Instance.createEffectByModel(id, model)
            : EffectManager.Instance.createEffectByModel(id, model, new Vector3(0, UtilsGame.caclLookAtAngleY(figure.getLocation(), aim.getLocation()), 0));
        effect?.setWearer(model);
        effect?.setTargetPos(effect.IsOnGround ? aim?.p_Model?.p_ModelNode : aim?.p_Model?.p_DmgPos);
        effect?.play(scale: isScaled ? figure.getFxScale() : 1, ignoreinnerscale: true);
        return effect;
    }

    /// <summary>Ends the looping visual effects of a cast, or all of its visual effects if the cast was interrupted.</summary>
    void EndCastShow(ActiveSkillData? skill, bool isInterrupt)
    {
        foreach (var effect in m_castEffects)
        {
            if (effect.p_isLoop || isInterrupt) effect.endAndDispose();
        }
        m_castEffects.Clear();
        if (isInterrupt && skill?.m_sing_sound is not (null or None or "")) Figure?.stopSound();
    }

    /// <summary>
    /// Starts everything that announces a hit: the sound of the swing, the shake of the camera and the slow motion. The hit itself is applied later.
    /// </summary>
    void AnnounceHit(SpellFrameResult result)
    {
        if (Figure is null) return;
        var frame = result.p_skillFrameData;
        var caster = result.p_caster as BattleBaseController;
        if (frame.m_cast_sound != None && caster is { isDead: false }) caster.Figure?.playHurtSound(frame.m_cast_sound);
        if (!result.p_ownSpellResult.getIsNeedDoSpecialFrameEffect(frame)) return;
        if (AppliesTo(frame.m_shake_type, result))
        {
            var range = caster is not null && p_core.Casts?.GetIsShowSkillCloseUp(caster) == true ? frame.m_special_shake_range : frame.m_shake_range;
            CameraManager.Instance.ShakeScreen(CameraShakeEffect.ShakeType.UPANDDOWN, frame.m_shake_duration, range, frame.m_shake_interval);
        }
        if (AppliesTo(frame.m_pause_type, result)) BattleManager.Instance.setBattleSlow(frame.m_pause_time, HitSlowMotionDelay);
    }

    /// <summary>The delay between a hit and its slow motion, in frames. By then, the hit's white flash has reached its full size.</summary>
    const int HitSlowMotionDelay = 2;

    /// <param name="when">The hits to which a visual effect applies: 1 for critical hits, 2 for all, 3 for all except misses.</param>
    static bool AppliesTo(int when, SpellFrameResult result) => when switch
    {
        1 => result.IsResultCritical,
        2 => true,
        3 => !result.p_ownSpellResult.p_isAllMiss,
        _ => false,
    };

    /// <summary>
    /// After the last hit of a skill, both fighters freeze for a time that depends on the strength of the skill and on whether the hit is critical.
    /// After all other hits, they freeze for a single frame.
    /// </summary>
    static int FreezeMilliseconds(SpellFrameResult result) => TimeToNext(result.p_skillData, result.p_skillFrameData) > 0 ? BattleDefine.FRAME_TIME :
        (2 * Math.Clamp(result.p_skillData.m_skillindex, 1, SkillDefine.SKILL_MAX_UNITS) + (result.IsResultCritical ? 2 : 0)) * BattleDefine.FRAME_TIME;

    /// <param name="isHurt">Whether the hit caused damage.</param>
    void ShowHit(SpellFrameResult result, bool isHurt)
    {
        if (Figure is not { p_Model: { IsLoadingModel: false } model } figure) return;
        var frame = result.p_skillFrameData;
        if (isHurt && frame.m_hit_fx != None)
        {
            var yaw = frame.m_hit_fx_rot == 1 && result.p_caster is BattleBaseController caster ? UtilsGame.caclLookAtAngleY(m_location.toVector3(), caster.m_location.toVector3()) : 0;
            var effect = EffectManager.Instance.createEffectByModel(int.Parse(frame.m_hit_fx, CultureInfo.InvariantCulture), model, new Vector3(0, yaw, 0));
            effect?.setWearer(model);
            if (effect?.GetEffectDisplayType() == HomingDisplayType) effect.setTargetPos((result.p_caster as BattleBaseController)?.Figure?.p_Model?.p_DmgPos);
            effect?.play(scale: frame.m_hit_fx_scale != 0 ? figure.getFxScale() : 1, ignoreinnerscale: true);
        }
        if (isHurt) figure.FreezeAnimation(FreezeMilliseconds(result));
        if (!result.p_isMainTarget) return;
        // Freezes the attacker, too, except after attacks from a distance.
        if (isHurt && frame.m_vitro_type == SkillDefine.SKILL_VITRO_TYPE_NULL && result.p_caster is BattleBaseController { Figure: { } striker })
        {
            SkipToContact(striker);
            striker.FreezeAnimation(FreezeMilliseconds(result));
        }
        if (isHurt && result.IsResultCritical) figure.playHurtSound("hit_critical");
        if (isHurt && frame.m_hit_sound != None) figure.playHurtSound(frame.m_hit_sound);
        else if (!isHurt && result.IsShowDamageFrame) figure.playHurtSound("damage_absorb");
    }

    const float HurtFlash = 0.3f;
    const int LowHealthThreshold = 300;
    static readonly RenderArg[] red = [MaterRenderJob.makeArgInt("_Type", 0), MaterRenderJob.makeArgColor("_TinyColor", new Color(255, 0, 0, 130))];

    void FlashHurt()
    {
        if (Figure is { } figure && !figure.isRendering())
            figure.SetMaterialEffect(RendererMaterialSetter.MATER_HURT_INDEX, HurtFlash, null, "hurt", red, null);
    }

    model_sound_configItem? Voice => model_sound_config.Instance.FindById(p_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID));

    void PlayHurtSount()
    {
        if (Figure is not null) PlayVoice(p_data.getCurHpPrecnet() < LowHealthThreshold ? Voice?.hurt_heavy : Voice?.hurt_normal);
    }

    void PlayMissSound()
    {
        if (Figure is null) return;
        Figure.playHurtSound("miss");
        PlayVoice(Voice?.miss);
    }

    void PlayVoice(string? line)
    {
        if (line is not (null or None or "")) Figure?.playRoleSoundByModelId(line, null);
    }
}
