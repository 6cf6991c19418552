using System.Globalization;

namespace Client;

/// <summary>What a skill is called, and what it does.</summary>
public class BaseSkillData
{
    public int m_skillId { get; private set; }
    public int m_skilllevel { get; private set; }
    public string m_skillname { get; private set; } = "";
    public string m_skillEffectDesc { get; private set; } = "";
    public string m_skill_icon { get; private set; } = "";

    public static BaseSkillData createSkillProtoData(int skillid, int level)
    {
        var skill = new BaseSkillData { m_skillId = skillid, m_skilllevel = level };
        if (skill_proto.Instance.Find(skillid.ToString(CultureInfo.InvariantCulture)) is not { } row) return skill;
        skill.m_skillname = LanguageManager.Instance.getLanStr(row.name);
        skill.m_skillEffectDesc = LanguageManager.Instance.getLanStr(row.desc);
        skill.m_skill_icon = row.icon;
        return skill;
    }
}
