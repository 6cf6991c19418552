namespace Client;

/// <summary>A tip that explains an amulet's skill, and names the grade at which the skill reaches its next level.</summary>
[Template("Tips/AmuletSkillTips")]
public sealed class AmuletSkillTips : GrowingSkillTips
{
    /// <param name="list">Three values: the skill, its highest level, and its index among the additional skills. The index is -1 for the main skill.</param>
    public void setData(object?[] list)
    {
        var skill = (BaseSkillData)list[0]!;
        var max = (int)list[1]!;
        var index = (int)list[2]!;
        var level = skill.m_skilllevel;
        var isHighest = level == max && max > 0;
        Show(skill, Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", level, max),
            isHighest ? null : (Text("SKILL_NEXTLEVEL_STR"), SpecialitySkills.EffectAt(skill.m_skillId, level + 1)),
            !isHighest ? Text("SKILL_AMULETTIPS_STR", AmuletManager.Instance.getgoldTime(index, level)) : max > 1 ? Text("SKILL_AMULETMAXTIPS_STR") : null);
    }

    protected override void Close() => TipsManager.Instance.DirectCloseAmuletSkillTips();
}
