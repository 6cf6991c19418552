/*
 * Turns the tags of a description into text from the skill's current values, with getDescStr as
 * the lookup that Expand hands to SkillTexts.
 */
namespace Client;

// The values in a skill's description.
public sealed partial class ActiveSkillData
{
    /// <summary>
    /// Rates are in thousandths, and the integer division drops the rest: 1255 shows as 125
    /// percent. With a = 3, b = 2 and two extra beads, unitnum gives 7 and unitnumf 0.7. Other
    /// names are looked up in the buff's effect.
    /// </summary>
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
            _ => SkillTexts.OfEffect(name, m_skillbuffData.m_skilleffectData, a),
        };
    }

    /// <summary>Highlights the values if additional beads have increased them.</summary>
    protected override string Expand(string text) =>
        m_overmaxnum > 0 ? SkillTexts.Expand(text, tag => HtmlUtils.getUIColorText(getDescStr(tag), ColorDefine.SKILL_GREEN_STR)) : base.Expand(text);
}
