using static Shared.BattleDefine;

namespace Client;

// Casting a skill. All results are calculated at the start, but each result only takes effect at the time of its hit.
public abstract partial class BaseCaster
{
    /// <summary>Calculates the results of a cast, and loads its visual effects. Returns false if there are no targets.</summary>
    protected bool setCastSkillStatu()
    {
        if (!caclAllResultAtFirstKeyFrame()) return false;
        if (m_curSkillTargets.Exists(static slot => slot.RealTarget.p_creature is not null)) FillEffectPools();
        return true;
    }

    bool caclAllResultAtFirstKeyFrame()
    {
        beforeCaclSpellResult();
        if (!CalculateAll()) return false;
        var blows = GetAllDamageResult();
        var hits = blows.Count(result => !result.getIsMiss);
        foreach (var result in blows) result.p_hitNums = hits;
        OnResultsCalculated(blows);
        afterCaclSpellResult();
        return true;
    }

    bool CalculateAll()
    {
        var skill = m_skill!.p_skillProto;
        if (m_skillIsfromtype == DAMAGE_FROM_TYPE.BEMOCK && m_skillChooseTarget is { isDeadHp: false } provoker)
        {
            m_curSkillTargets.Add(new BaseSkillTarget(provoker));
            ReSetSkillData();
            CalculateSlots();
            return true;
        }
        if (m_skillIsfromtype != DAMAGE_FROM_TYPE.TEAM_SKILL && skill.getIsRomdomChoose()) return CalculateByFrames();
        var targets = getCasterSkillTargets(skill, m_skillChooseTarget);
        if (!getIsHaveTarget(targets)) return false;
        foreach (var target in targets) m_curSkillTargets.Add(new BaseSkillTarget(target));
        if (m_skillIsfromtype == DAMAGE_FROM_TYPE.TEAM_SKILL)
        {
            CalculateTeamSkill();
            return true;
        }
        ReSetSkillData();
        CalculateSlots();
        return true;
    }

    void CalculateSlots()
    {
        for (var i = 0; i < m_curSkillTargets.Count; i++) m_skillIntervalResult.Add(caclSpellResult(m_curSkillTargets[i], i == 0, m_curSkillTargets));
    }

    /// <summary>Calculates the results of a skill with several hits, which the code calls frames. Each hit chooses its own targets.</summary>
    bool CalculateByFrames()
    {
        ReSetSkillData();
        var skill = m_skill!.p_skillProto;
        var made = 0;
        List<BattleBaseController> all = [];
        foreach (var frame in skill.m_frames)
        {
            if (frame.IsAssistantShowDamageFrame) continue;
            var isBlow = frame.IsSelfShowDamageFrame;
            var preferred = isBlow && (made == 0 || skill.getIsRomdomChooseFix()) ? m_skillChooseTarget : null;
            var targets = getCasterSkillTargets(skill, preferred);
            List<BaseSkillTarget> slots = [.. targets.Select(target => new BaseSkillTarget(target))];
            for (var i = 0; i < targets.Count; i++)
            {
                var result = caclSpellResult(isBlow ? SlotOf(targets[i]) : slots[i], isBlow && made + i == 0, slots);
                result.setSpecialFrameEffect(frame.frameTime, false, 0);
                result.SetIsDamageResult(isBlow);
                m_skillIntervalResult.Add(result);
            }
            if (!isBlow) continue;
            all.AddRange(targets);
            made += targets.Count;
        }
        if (!getIsHaveTarget(all)) return false;
        CalculateAssistants(skill);
        return true;
    }

    protected BaseSkillTarget SlotOf(BattleBaseController target)
    {
        if (getSkillTargetByOrigionTargets(target) is { } slot) return slot;
        slot = new BaseSkillTarget(target);
        m_curSkillTargets.Add(slot);
        return slot;
    }

    protected SpellResult caclSpellResult(BaseSkillTarget slot, bool isMain, List<BaseSkillTarget> allslots)
    {
        var skill = m_skill!;
        // If the skill is an attack, a guard can take the target's place. Helpful skills always reach the original target.
        if (skill.p_skillProto.IsDeBuffSkill && !slot.getIsHaveGuardTarget() && p_core.getGuardControllerByEffect(slot.OrigionTarget, this, m_curSkillTargets) is { } guard)
            slot.setGuardTarget(guard);
        var target = skill.p_skillProto.IsDeBuffSkill ? slot.RealTarget : slot.OrigionTarget;
        var result = new SpellResult(this, slot, skill, isMain, m_skillIsfromtype, allslots);
        caclSkillBuff(target, skill, result, isMain);
        caclSkillDamage(this, target, skill.p_skillProto, result, true);
        if (result.p_buffAdd is { } buff) caclSpecialBuff(this, target, skill.p_skillProto, buff);
        return result;
    }

    /// <summary>Called for each buff that a skill is about to give. Does nothing by itself. Scripts can replace this method.</summary>
    public void caclSpecialBuff(BaseCaster caster, BattleBaseController target, ActiveSkillData skill, BattleBuff buff) { }

    /// <summary>
    /// Determines whether the target gets the skill's buff. If the buff's chance is negative, this generates two random numbers instead of one. This
    /// must not change, since all later random numbers of the battle depend on it.
    /// </summary>
    void caclSkillBuff(BattleBaseController target, BattleActiveSkillData skill, SpellResult result, bool isMain)
    {
        var proto = skill.p_skillProto;
        if (proto.m_bufftype != BuffDefine.BUFF_TYPE_ADD_SIGLE)
        {
            if (isMain) AddTeamBuff(target, proto, result);
            return;
        }
        result.p_effects = getSkillDataEffects(target, skill);
        if (proto.m_buffid == 0) return;
        var resist = target.p_battleEffectMgr.getEffectsAccValueWithSelf(SpellEffectDefine.SPELL_EFFECT_RESISTANT_DEBUFF_RATE, result.p_effects, proto.m_skillbuffData.m_type, proto.m_buffid);
        var threshold = proto.m_buff_rate * (1000 - resist) / 1000;
        var isAdded = proto.m_buff_rate < 0 && BattleRandom.uniform(1000) <= threshold;
        if (!isAdded) isAdded = BattleRandom.uniform(1000) <= threshold;
        if (isAdded) result.p_buffAdd = new BattleBaseControllerBuff(target, this, proto.m_skillbuffData, isMain, result);
        result.p_buffType = isAdded ? SpellBuffedType.ADDED : resist != 0 ? SpellBuffedType.RESIST : SpellBuffedType.NULL;
    }

    void AddTeamBuff(BattleBaseController target, ActiveSkillData skill, SpellResult result)
    {
        if (skill.m_buffid == 0) return;
        result.p_buffAdd = new BattleSummonerBuff(target.p_teaminfo.p_summoner, this, skill.m_skillbuffData, true, result);
        result.p_buffType = SpellBuffedType.ADDED;
    }

    /// <summary>Calculates the effects of a commander's skill. This skill cannot miss, and its buff is always added.</summary>
    void CalculateTeamSkill()
    {
        var skill = m_skill!;
        var proto = skill.p_skillProto;
        for (var i = 0; i < m_curSkillTargets.Count; i++)
        {
            var slot = m_curSkillTargets[i];
            var result = new SpellResult(this, slot, skill, i == 0, DAMAGE_FROM_TYPE.TEAM_SKILL, m_curSkillTargets) { p_effects = getSkillDataEffects(slot.RealTarget, skill) };
            if (proto.m_buffid != 0 && proto.m_bufftype == BuffDefine.BUFF_TYPE_ADD_SIGLE)
            {
                result.p_buffAdd = new BattleBaseControllerBuff(slot.RealTarget, this, proto.m_skillbuffData, i == 0, result);
                result.p_buffType = SpellBuffedType.ADDED;
            }
            else if (i == 0)
            {
                AddTeamBuff(slot.RealTarget, proto, result);
            }
            m_skillIntervalResult.Add(result);
        }
    }

    List<BattleBaseEffect> getSkillDataEffects(BattleBaseController target, BattleActiveSkillData skill)
    {
        List<BattleBaseEffect> effects = [];
        foreach (var effect in skill.p_skillProto.m_effectlist) effects.AddRange(BattleEffectManager.get_effects(skill, effect, this, target));
        return effects;
    }

    protected virtual void skillPlayGo()
    {
        onSpelledSkill(m_skill!);
        m_curSkillTime = 0;
        m_fullSkillTime = m_skill!.p_skillProto.m_full_frame * FRAME_TIME;
    }

    /// <summary>
    /// Runs at most one frame of the skill per step of the battle. If several frames are due, the others run in the following steps.
    /// </summary>
    protected virtual void skillingUpdate(int step)
    {
        m_curSkillTime += step;
        var next = m_lastSkillFrame + 1;
        var times = m_skill!.p_skillProto.m_frameTimes;
        while (next < times.Count && m_curSkillTime < times[next] * FRAME_TIME) next++;
        if (next < times.Count) spellFrameGo(next);
    }

    void spellFrameGo(int index)
    {
        m_lastSkillFrame = index;
        var frame = m_skill!.p_skillProto.m_frames[index];
        List<SpellFrameResult> shares = [.. m_skillIntervalResult.Where(result => result.getIsNeedShowAction(frame)).Select(result => caclFrameResult(result, frame))];
        if (shares.Count == 0) return;
        apply_skill(shares, frame);
        onSpellFrameData(frame);
    }

    static SpellFrameResult caclFrameResult(SpellResult result, ActiveSkillFrameData frame)
    {
        var share = new SpellFrameResult(result, frame) { p_damageType = result.p_damageType };
        var skill = result.p_skillData.p_skillProto;
        if (frame.IsShowDamageFrame && !result.getIsMiss) share.initDamage(ShareOf(result, frame, skill));
        if (skill.m_buff_effectframe.Contains(frame.frameTime)) (share.p_buffAdd, share.p_buffType) = (result.p_buffAdd, result.p_buffType);
        return share;
    }

    /// <summary>
    /// Returns the damage or healing of one of the skill's hits. If the target's defence is very high, the calculated damage can be negative. Such
    /// damage is raised to 0 or 1, since the attack would otherwise heal the target.
    /// </summary>
    static long ShareOf(SpellResult result, ActiveSkillFrameData frame, ActiveSkillData skill)
    {
        if (result.p_isSpecialFrameEffect) return Math.Max(0, result.p_damage);
        return Math.Max(1, skill.m_total_damagepercent == 0 ? 0 : result.p_damage * frame.m_damage_percent / skill.m_total_damagepercent);
    }

    /// <summary>
    /// Applies the results of one of the skill's hits: immediately or, if the hit has a projectile, when the projectile reaches the targets.
    /// </summary>
    void apply_skill(List<SpellFrameResult> shares, ActiveSkillFrameData frame)
    {
        if (p_core.p_screen is not null) ShowAssistants(shares);
        if (frame.m_vitro_type == SkillDefine.SKILL_VITRO_TYPE_NULL || frame.m_vitro_id == 0)
        {
            dispatchSpellResults(shares);
            return;
        }
        switch (frame.m_vitro_type)
        {
            case SkillDefine.SKILL_VITRO_TYPE_SINGLE:
                Throw(shares, 0);
                break;
            case SkillDefine.SKILL_VITRO_TYPE_TEAM_SINGLE:
                Throw(shares.FindAll(share => share.p_target.p_teamIndex == p_teamIndex), 0);
                Throw(shares.FindAll(share => share.p_target.p_teamIndex != p_teamIndex), 0);
                break;
            default:
                for (var i = 0; i < shares.Count; i++) Throw([shares[i]], i * frame.m_vitro_interval);
                break;
        }

        void Throw(List<SpellFrameResult> carried, int later)
        {
            if (carried.Count > 0) p_core.addVitro(new BattleBaseVitro(p_core, frame.m_vitro_time, frame.m_vitro_id, frame.m_vitro_starttime + later, carried));
        }
    }

    public static void dispatchSpellResults(List<SpellFrameResult> shares)
    {
        foreach (var share in shares) share.p_target.procSpellResult(share);
    }

    protected void clearBaseSkillStatu()
    {
        foreach (var slot in m_curSkillTargets.ToArray()) slot.onBeAttackEnd(this);
        m_lastSkillFrame = -1;
        m_fullSkillTime = m_curSkillTime = m_skillserisetimes = 0;
        m_skill = null;
        m_skillChooseTarget = m_guardTarget = null;
        m_skillIsfromtype = DAMAGE_FROM_TYPE.DIRECT_SELF;
        m_skillIntervalResult.Clear();
        m_curSkillTargets.Clear();
    }

    /// <summary>Whether the skill has no more hits for the target. A target without health only dies after the last hit.</summary>
    public virtual bool isSkillingStop(BattleBaseController target) =>
        m_skill is null || m_lastSkillFrame >= m_skill.p_skillProto.LastCalFrameIndex || !getIsHaveSkillRealTargets(target);

    public List<SpellResult> GetAllDamageResult() => m_skillIntervalResult.FindAll(result => result.IsDamageResult);
    public bool getIsMissToTarget(long targetId) => m_skillIntervalResult.Find(result => result.IsDamageResult && result.p_target.p_id == targetId) is { getIsMiss: true };
    public bool getResultIsAllMiss() => GetAllDamageResult().TrueForAll(result => result.getIsMiss);
    public bool gettResultIsHadCrit() => GetAllDamageResult().Exists(result => result.IsResultCritical);

    public void getResultCritAndTotalNum(out int critical, out int all)
    {
        var blows = GetAllDamageResult();
        (critical, all) = (blows.Count(result => result.IsResultCritical), blows.Count);
    }

    public bool GetIsNeedSkillCloseUp() => GetAllDamageResult().TrueForAll(result => result.p_damagefromType == DAMAGE_FROM_TYPE.DIRECT_SELF);
    public int getAllTargetNum() => m_curSkillTargets.Count;

    public int GetRandomHadHitNums(SpellFrameResult result) =>
        GetAllDamageResult().TakeWhile(each => each != result.p_ownSpellResult).Count(each => !each.getIsMiss && each.p_target == result.p_target);

    [ForScripts] public static bool getIsNeedGuard(SpellResult result) =>
        result.p_damageType is not (HP_EFFECT_TYPE_NULL or HP_EFFECT_TYPE_MISS) && result.p_damage != 0;
    [ForScripts] public bool getIsHaveSkillTargets(BattleBaseController target) => m_curSkillTargets.Exists(slot => slot.ContainsTarget(target));
    public bool getIsHaveSkillRealTargets(BattleBaseController target) => m_curSkillTargets.Exists(slot => slot.RealTarget == target);
    [ForScripts] public bool getIsHaveSkillOrigionTargets(BattleBaseController target) => getSkillTargetByOrigionTargets(target) is not null;
    public BaseSkillTarget? getSkillTargetByOrigionTargets(BattleBaseController target) => m_curSkillTargets.Find(slot => slot.OrigionTarget == target);
    protected static bool getIsHaveTarget(List<BattleBaseController> targets) => targets.Exists(target => !target.isDeadHp);
}
