namespace Client;

/// <summary>An active skill. It takes effect at certain frames of its animation.</summary>
public sealed partial class ActiveSkillData : BaseSkillData
{
    const int MillisecondsPerSecond = 1000, FramesPerSecond = 30;

    static readonly active_skill_protoItem emptyRow = new()
    {
        auto_rule = [], target_type = [], target_choose_priority = [], skill_replace = [], skilleffects = [], buff_effect_frame = [],
        frame_list = [], frameid_list = [], sing_fx = [], sing_sound = "", cast_cameras = [], skilladdlists = [],
    };

    active_skill_protoItem row = emptyRow;

    // Values from the skill's row in active_skill_proto
    public int m_skilltype => row.type;
    public int m_special_type => row.special_type;
    public int m_effect_type => row.effect_type;
    public int m_need_assign => row.need_assign;
    /// <summary>The number of beads that the skill costs a hero. For monsters, the number of rounds until the skill is ready again.</summary>
    public int m_cost_magic => row.cost_magic;
    public int m_skillindex => row.skillindex;
    public List<int> m_auto_rule => row.auto_rule;
    public int m_choose_type => row.choose_type;
    public List<int> m_target_type_condition => row.target_type;
    public List<int> m_target_choose_priority => row.target_choose_priority;
    public int m_target_priority => row.target_priority;
    /// <summary>
    /// The number of targets. 0 means all targets, and 1 to 99 mean exactly this number. From 101 on, the number is random, up to this value minus
    /// 100.
    /// </summary>
    public int m_target_effect_num => row.target_effect_num;
    public List<IntegerList> m_skillreplace => row.skill_replace;
    public bool m_needmove => row.needmove != 0;
    public int m_moverangle => row.moverangle;
    public int m_movefx => row.movefx;
    public int m_bufftype => row.bufftype;
    public int m_buffid => row.buffid;
    public int m_buffLevel => row.bufflevel;
    public List<int> m_buff_effectframe => row.buff_effect_frame;
    public List<int> m_sing_fx => row.sing_fx;
    public string m_sing_sound => row.sing_sound;
    public int m_sing_fx_scale => row.sing_fx_scale;
    public int m_full_frame => row.full_frame;
    public int m_camerafov => row.camerafov;
    public List<int> m_cast_camers => row.cast_cameras;
    public int m_blackcameratype => row.blackcameratype;

    // Rows of skilladd_proto (upgrades of a skill) can change these values.
    public int m_trigger_rate { get; private set; }
    public int m_base_damage { get; private set; }
    /// <summary>The damage of the skill, in thousandths of the caster's attack value.</summary>
    public int m_damage_rate { get; private set; }
    public int m_buff_rate { get; private set; }
    public List<SkillEffectData> m_effectlist { get; private set; } = [];
    public SkillBuffData m_skillbuffData { get; } = new();

    // The times at which something happens during the skill, such as a hit, in frames of the battle.
    public List<int> m_frameTimes { get; } = [];
    public List<ActiveSkillFrameData> m_frames { get; } = [];
    /// <summary>The sum of the damage_percent values of all frames. Each frame deals its part of this sum.</summary>
    public int m_total_damagepercent { get; private set; }
    int m_lastcal_frame;
    int m_lastcal_index;

    /// <summary>The number of beads beyond three that this cast uses.</summary>
    public int m_overmaxnum { get; set; }

    public int LastCalFrameTime => m_lastcal_frame;
    public int LastCalFrameIndex => m_lastcal_index;

    public bool IsAttackSkill => m_skilltype == SkillDefine.SKILL_TYPE_SKILL;
    public bool IsBuffSkill => m_skilltype == SkillDefine.SKILL_TYPE_BUFFSKILL;
    public bool IsCureSkill => m_skilltype == SkillDefine.SKILL_TYPE_CURESKILL;
    public bool IsDeBuffSkill => m_effect_type == SkillDefine.SKILL_EFFECT_TYPE_DEBUFF;
    public bool IsNormalSkill => m_cost_magic == SkillDefine.SKILL_TYPE_NORMAL;
    public bool IsSecondSkill => m_cost_magic == SkillDefine.SKILL_TYPE_SECOND;
    public bool IsThirdSkill => m_cost_magic == SkillDefine.SKILL_TYPE_THIRD;
    public bool IsAcitveSkill => !IsNormalSkill;
    public bool IsNeedAssign => m_need_assign == 1;
    public bool IsSpecialSkill => m_special_type == 1;
    public bool IsAllAttack => m_target_effect_num == SkillDefine.SKILL_TARGET_EFFECT_TYPE_ALL;
    public bool IsSingleAttack => m_target_effect_num == SkillDefine.SKILL_TARGET_EFFECT_TYPE_ONE;
    public bool IsAOEAttack => !IsSingleAttack;

    public bool IsRandomSkill => !IsAllAttack
        && (m_target_priority is SkillDefine.SKILL_TARGET_TYPE_RANDOM or SkillDefine.SKILL_TARGET_TYPE_HPPERCENT_RANDOM
            || m_target_effect_num >= SkillDefine.SKILL_TARGET_EFFECT_TYPE_RANDOMINDEX);

    /// <summary>The side that the skill affects, one of the SIDE constants of <see cref="SkillDefine"/>.</summary>
    public int TargetEffectUnit => m_target_type_condition
        .Select(rule => active_skill_choose_proto.Instance.FindById(rule))
        .FirstOrDefault(rule => rule?.type == SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_TYPE)?.args[0] ?? SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_ALL;

    /// <summary>Whether the skill chooses new targets for each of its hits.</summary>
    public bool getIsRomdomChoose() => m_choose_type != SkillDefine.SKILL_EFFECT_CHOOSE_TYPE_NORMAL;

    /// <summary>Whether all hits prefer the target that the player has chosen. If false, only the first hit does.</summary>
    public bool getIsRomdomChooseFix() => m_choose_type == SkillDefine.SKILL_EFFECT_CHOOSE_TYPE_RANDOM_FIX;

    [ForScripts] public bool isHasEffect(int effectType) => m_skillbuffData.m_skilleffectData.checkType(effectType);

    /// <summary>Returns the duration of the cast, in milliseconds.</summary>
    public int getCastTime() => m_full_frame * MillisecondsPerSecond / FramesPerSecond;

    public int getFirstDmgFrameIndex() => m_frames.Find(frame => frame.IsShowDamageFrame)?.frameindex ?? 0;

    [ForScripts] public int getLastDmgFrameIndex() => m_frames.FindLast(frame => frame.IsShowDamageFrame)?.frameindex ?? 0;

    public bool GetIsHasAssistantAttack() => m_frames.Exists(frame => frame.IsAssistantShowDamageFrame);

    public override string ToString() => $"SkillId:{m_skillId}m_base_damage:{m_base_damage}m_damage_rate{m_damage_rate}{m_skillbuffData}";

    /// <summary>Creates a skill at its first level, without upgrades from skilladd_proto.</summary>
    public static ActiveSkillData Of(int skillId)
    {
        var skill = new ActiveSkillData();
        skill.initDataByServer(skillId, 1, null);
        return skill;
    }

    public ActiveSkillData Copy()
    {
        var copy = new ActiveSkillData { m_overmaxnum = m_overmaxnum };
        copy.initDataByServer(m_skillId, m_skilllevel, [.. m_skilladdtion]);
        return copy;
    }

    /// <summary>Whether beads beyond three make the skill stronger.</summary>
    public bool HasExtraUnitBonus => row.skilladdlists.Count > 0;

    public ActiveSkillData WithExtraUnits(int over)
    {
        var stronger = Copy();
        stronger.m_overmaxnum = over;
        if (over > 0 && HasExtraUnitBonus) stronger.addSkillAdd(row.skilladdlists[Math.Min(over, row.skilladdlists.Count) - 1]);
        return stronger;
    }

    /// <summary>Adds effects to the skill. They last until the skill is rebuilt with another row of skilladd_proto.</summary>
    public void AddEffect(List<int> addeffectIds) => m_effectlist.AddRange(addeffectIds.Select(SkillEffectData.Of));

    /// <summary>
    /// Replaces the data of this skill with that of a different skill. <see cref="BaseSkillData.addSkillAdds"/> ends the replacement, because this
    /// method loads the original data again.
    /// </summary>
    [ForScripts] public void replaceSkillAvatar(int AvatarSkillId) => initProtoData(AvatarSkillId);

    public override void initProtoData(int skillId)
    {
        base.initProtoData(skillId);
        if (active_skill_proto.Instance.FindById(skillId) is not { } found)
        {
            LoggerHelper.Error($"there is no active skill {skillId}");
            return;
        }
        row = found;
        m_base_damage = row.base_damage;
        m_damage_rate = row.damage_rate;
        m_buff_rate = row.buff_rate;
        m_effectlist = [.. row.skilleffects.Select(SkillEffectData.Of)];
        BuildFrames();
        if (m_buffid != 0) m_skillbuffData.initSkillBuffData(m_buffid, m_buffLevel);
    }

    protected override void addtionAttrbute(IEnumerable<skilladd_protoItem> additions)
    {
        foreach (var addition in additions)
        {
            m_trigger_rate += addition.trigger_add;
            m_base_damage += addition.basedamage_add;
            m_damage_rate += addition.damagerate_add;
            m_buff_rate += addition.buffrate_add;
            if (addition.addneweffect != 0) m_effectlist.Add(SkillEffectData.Of(addition.addneweffect));
            if (m_buffid != 0) m_skillbuffData.Add(addition);
            if (m_buffid != 0 && m_skillbuffData.m_effectid != 0)
                Add(m_skillbuffData.m_skilleffectData, addition.effect_add1, addition.effect_add2, addition.effect_add3, addition.effect_add4);
            if (m_effectlist is [var main, ..])
                Add(main, addition.skill_main_effect_add1, addition.skill_main_effect_add2, addition.skill_main_effect_add3, addition.skill_main_effect_add4);
        }
    }

    void BuildFrames()
    {
        m_frames.Clear();
        m_frameTimes.Clear();
        m_total_damagepercent = 0;
        foreach (var (i, (time, id)) in row.frame_list.Zip(row.frameid_list).Index())
        {
            var frame = new ActiveSkillFrameData(m_skillId, id, i, time);
            m_frameTimes.Add(time);
            m_frames.Add(frame);
            if (!frame.IsShowDamageFrame) continue;
            m_total_damagepercent += frame.m_damage_percent;
            (m_lastcal_index, m_lastcal_frame) = (i, time);
        }
    }

    public override string getDescStr(string tag)
    {
        var (name, a, b) = SkillTexts.Read(tag);
        return name switch
        {
            "shjcz" => $"{m_base_damage}",
            "shxs" => Text("COMMON_PERCENT_STR", m_damage_rate / 10),
            "bfjl" => Text("COMMON_PERCENT_STR", m_buff_rate / 10),
            "bfrl" => $"{m_skillbuffData.m_duration_value}",
            "bfcxsj" => $"{m_skillbuffData.m_duration_time}",
            "bfcfjg" => $"{m_skillbuffData.m_interval}",
            "sfcxsj" => $"{getCastTime()}",
            "unitnum" => $"{a + b * m_overmaxnum}",
            "unitnumf" => (a / 10f + b * m_overmaxnum / 10f).ToString("0.0", Locale.Numbers),
            _ => SkillTexts.EffectValueText(name, m_skillbuffData.m_skilleffectData, a),
        };
    }

    /// <summary>Highlights the values in the description if additional beads have increased them.</summary>
    protected override string Expand(string text) =>
        m_overmaxnum > 0 ? SkillTexts.Expand(text, tag => HtmlUtils.getUIColorText(getDescStr(tag), ColorDefine.SKILL_GREEN_STR)) : base.Expand(text);
}
