/*
 * Builds a skill in two steps that initDataByServer and addSkillAdd both trigger through
 * resetSkill: initProtoData loads the base values, effects, frames and buff from the rows, then
 * addtionAttrbute adds the upgrades on top. Copy and WithOverUnits repeat this build on a new
 * object, so the skill they are called on stays unchanged.
 */
namespace Client;

// Builds the skill from its rows and additions.
public sealed partial class ActiveSkillData
{
    /// <summary>Creates a skill at its first level, without additions.</summary>
    public static ActiveSkillData Of(int skillId)
    {
        var skill = new ActiveSkillData();
        skill.initDataByServer(skillId, 1, null);
        return skill;
    }

    /// <summary>
    /// Rebuilds from ID, level and additions, not from the current values, so effects from
    /// AddEffect and rows from replaceSkillAvatar are not carried over.
    /// </summary>
    public ActiveSkillData Copy()
    {
        var copy = new ActiveSkillData { m_overmaxnum = m_overmaxnum };
        copy.initDataByServer(m_skillId, m_skilllevel, [.. m_skilladdtion]);
        return copy;
    }

    /// <summary>Whether beads beyond three make the skill stronger.</summary>
    public bool HasOverUnits => row.skilladdlists.Count > 0;

    /// <summary>
    /// Adds one row, not one per bead, and the last entry serves for higher counts: with 3 entries,
    /// over = 2 takes index 1 and over = 5 takes index 2. m_overmaxnum still keeps the full 5 for
    /// the description.
    /// </summary>
    public ActiveSkillData WithOverUnits(int over)
    {
        var stronger = Copy();
        stronger.m_overmaxnum = over;
        if (over > 0 && HasOverUnits) stronger.addSkillAdd(row.skilladdlists[Math.Min(over, row.skilladdlists.Count) - 1]);
        return stronger;
    }

    /// <summary>Adds effects. The next addition removes them.</summary>
    public void AddEffect(List<int> addeffectIds) => m_effectlist.AddRange(addeffectIds.Select(SkillEffectData.Of));

    /// <summary>Uses the rows of another skill until the next addition.</summary>
    [ForScripts] public void replaceSkillAvatar(int AvatarSkillId) => initProtoData(AvatarSkillId);

    /// <summary>
    /// An unknown ID is logged and leaves the previous row, effects and frames in place.
    /// </summary>
    public override void initProtoData(int skillId)
    {
        base.initProtoData(skillId);
        if (active_skill_proto.Instance.FindById(skillId) is not { } found)
        {
            LoggerHelper.Error($"there is no active skill {skillId}");
            return;
        }
        row = found;
        (m_base_damage, m_damage_rate, m_buff_rate) = (row.base_damage, row.damage_rate, row.buff_rate);
        // A new list drops effects that were added to the old one.
        m_effectlist = [.. row.skilleffects.Select(SkillEffectData.Of)];
        BuildFrames();
        // Must follow the assignment of row, from which m_buffid and m_buffLevel are read. A buff
        // ID of 0 means no buff.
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
            // Comes before the main effect is picked: in an empty list, the new effect becomes the
            // first one and receives this row's main effect values too.
            if (addition.addneweffect != 0) m_effectlist.Add(SkillEffectData.Of(addition.addneweffect));
            if (m_buffid != 0) m_skillbuffData.Add(addition);
            if (m_buffid != 0 && m_skillbuffData.m_effectid != 0) Add(m_skillbuffData.m_skilleffectData, addition.effect_add1, addition.effect_add2, addition.effect_add3, addition.effect_add4);
            if (m_effectlist is [var main, ..])
                Add(main, addition.skill_main_effect_add1, addition.skill_main_effect_add2, addition.skill_main_effect_add3, addition.skill_main_effect_add4);
        }
    }

    /// <summary>
    /// Pairs times with frame IDs up to the end of the shorter list. Later damage frames overwrite
    /// the last index and time: for times 10, 20 and 30, with damage of 40 and 60 percent in the
    /// first two, the total is 100, the last index 1 and the last time 20.
    /// </summary>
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
}
