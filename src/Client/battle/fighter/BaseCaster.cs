using static Shared.BattleDefine;

namespace Client;

public enum BATTLE_CASTER { CREATURE = 1, TEAM_SUMMONER = 2 }

/// <summary>A caster of skills in a battle: a fighter, or the commander of a team.</summary>
public abstract partial class BaseCaster
{
    readonly BATTLE_CASTER m_type;

    protected BaseCaster(BattleCore core, BATTLE_CASTER type, long id, int teamIndex)
    {
        p_core = core;
        m_type = type;
        p_id = id;
        p_teamIndex = teamIndex;
        p_Key = $"{type}_{id}";
        p_buffMgr = new BattleBuffManager(this);
        p_displayEffectMgr = new BattleDisPlayEffectManager(this);
        p_teaminfo = core.getTeamInfo(teamIndex) ?? throw new InvalidOperationException($"the battle has no team {teamIndex} for {p_Key}");
    }

    public BattleCore p_core { get; }
    public long p_id { get; }
    public BATTLE_CASTER p_type => m_type;
    public string p_Key { get; }
    public int p_teamIndex { get; }
    public int p_enemyTeamIndex { get; private set; }
    public BattleTeamInfo p_teaminfo { get; }
    public BattleBuffManager p_buffMgr { get; }
    public BattleDisPlayEffectManager p_displayEffectMgr { get; }

    protected BattleBaseControllerCommand? m_skillSetCommand;
    protected readonly List<BattleBaseControllerCommand> m_seriserskillSetCommands = [];
    protected readonly List<SpellReflect> m_reflectList = [];

    // The values of the current cast
    protected BattleActiveSkillData? m_skill;
    protected BattleBaseController? m_skillChooseTarget;
    protected DAMAGE_FROM_TYPE m_skillIsfromtype = DAMAGE_FROM_TYPE.DIRECT_SELF;
    protected BattleBaseController? m_guardTarget;
    protected int m_skillserisetimes;
    protected int m_curSkillTime;
    protected int m_lastSkillFrame = -1;
    protected int m_fullSkillTime;
    protected int m_skilledDelayTime;
    protected readonly List<BaseSkillTarget> m_curSkillTargets = [];
    protected readonly List<SpellResult> m_skillIntervalResult = [];

    public void setEnemyTeamIndex(int index) => p_enemyTeamIndex = index;

    public void setPreSetSkillCommand(BattleBaseControllerCommand command) => m_skillSetCommand = command;

    public void setTeamPreSetSkillCommand(ActiveSkillData skill) =>
        m_skillSetCommand = new BattleBaseControllerCommand(skill, null, DAMAGE_FROM_TYPE.TEAM_SKILL, null, 0);

    /// <summary>Queues a change that an effect makes to this caster. The change is applied in the next step.</summary>
    public void addSpellReflectEffect(SpellReflectType type, long value, object? arg1 = null, object? arg2 = null, object? arg3 = null, object? arg4 = null, object? arg5 = null) =>
        m_reflectList.Add(new SpellReflect(type, value, arg1, arg2, arg3, arg4, arg5));

    public void clearReflect() => m_reflectList.Clear();

    protected virtual void clearSetSkillId() => m_skillSetCommand = null;
    protected virtual void onSpelledSkill(BattleActiveSkillData skill) { }
    protected virtual void onSpellFrameData(ActiveSkillFrameData frame) { }
    /// <summary>Calculates the attacks of the assistants, if the caster has any.</summary>
    protected virtual void CalculateAssistants(ActiveSkillData skill) { }
    protected virtual void ShowAssistants(List<SpellFrameResult> shares) { }
    /// <summary>Lets subclasses replace the skill that is about to be cast.</summary>
    protected virtual void ReSetSkillData() { }
    protected virtual void beforeCaclSpellResult() { }
    /// <param name="blows">The results for the targets of an attack, including those that the attack misses.</param>
    protected virtual void OnResultsCalculated(List<SpellResult> blows) { }
    protected virtual void afterCaclSpellResult() { }
    protected virtual void caclSkillDamage(BaseCaster caster, BattleBaseController target, ActiveSkillData skill, SpellResult result, bool iscalmiss) { }
    protected virtual List<BattleBaseController> getCasterSkillTargets(ActiveSkillData skill, BattleBaseController? chosen) => getSkillTargetsList(skill, chosen, true);
    /// <summary>Returns how many targets the caster's effects add to a skill with the given main target.</summary>
    protected virtual int ExtraTargetCount(BattleBaseController main) => 0;
    protected virtual bool IsInSamePosition(BattleBaseController target) => false;
    [ForScripts] public virtual bool getSkillIsEnd() => m_skill is null;

    protected static SkillBuffData BuffOf(int buffid)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(buffid, 1);
        return data;
    }

    /// <summary>
    /// If the requested change has a negative number of levels, removes this number of levels from the buff and returns true. Otherwise, does nothing
    /// and returns false.
    /// </summary>
    protected bool TryRemoveLevels(SpellReflect reflect)
    {
        if (reflect.p_arg2 is null || Convert.ToInt32(reflect.p_arg2) is not (< 0 and var levels)) return false;
        p_buffMgr.removeBuffLevel((int)reflect.p_value, -levels);
        return true;
    }

    protected void AddBuff(SpellReflect reflect, BattleBuff buff)
    {
        if (reflect.p_arg2 is not null) buff.p_origionLevel = Convert.ToInt32(reflect.p_arg2);
        if (reflect.p_arg3 is not null) buff.p_origionRound = Convert.ToInt32(reflect.p_arg3);
        if (reflect.p_arg4 is not null) buff.setDurationValue(Convert.ToInt64(reflect.p_arg4));
        if (reflect.p_arg5 is not null) buff.p_origionRound += Convert.ToInt32(reflect.p_arg5);
        p_buffMgr.addBuff(buff, buff.p_caster, false);
    }

    protected void useRemoveBuffReflect(SpellReflect reflect)
    {
        var id = (int)reflect.p_value;
        if (reflect.p_arg2 is null) p_buffMgr.removeBuffsByBuffIds([id]);
        else p_buffMgr.removeBuffLevel(id, Math.Abs(Convert.ToInt32(reflect.p_arg2)));
    }

    void FillEffectPools()
    {
        Dictionary<int, int> needed = [];
        var skill = m_skill!.p_skillProto;
        skill.m_sing_fx.ForEach(effect => Need(effect, 1));
        foreach (var frame in skill.m_frames)
        {
            var reached = m_skillIntervalResult.Count(result => result.getIsNeedShowAction(frame));
            frame.m_frame_fx.ForEach(effect => Need(effect, 1));
            Need(int.Parse(frame.m_hit_fx, CultureInfo.InvariantCulture), reached);
            Need(vitro_display_proto.Instance.FindById(frame.m_vitro_id)?.effect_id ?? 0, reached);
        }
        foreach (var (effect, count) in needed) EffectManager.Instance.FillPool(effect, count);

        void Need(int effect, int count) => needed[effect] = needed.GetValueOrDefault(effect) + count;
    }
}
