namespace Client;

/// <summary>A tip about a hero's speciality and its next level.</summary>
[Template("Tips/SpecialTips")]
public sealed class SpecialTips : GrowingSkillTips
{
    /// <param name="list">The speciality, the hero's proto ID (or 0 if there is no hero), and whether to show the level.</param>
    public void setData(object?[] list)
    {
        var (skill, protoid) = ((BaseSkillData)list[0]!, (int)list[1]!);
        var (level, max) = (skill.m_skilllevel, HeroUtil.getmaxskillbyHeroid(protoid, skill.m_skillId));
        Show(skill, protoid == 0 ? Text("COMMON_LEVEL_DIAN_NUM_LB", level) : Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", level, max),
            level > 0 && level >= max ? (Text("SKILL_MAXLEVEL_STR"), "") : (Text("SKILL_NEXTLEVEL_STR"), SpecialitySkills.EffectAt(skill.m_skillId, level + 1)),
            Text("SKILL_SPECIALTIPS_STR"));
        levelLb.Node.Active = (bool)list[2]!;
    }

    protected override void Close() => TipsManager.Instance.DirectCloseSpecialTips();
}
