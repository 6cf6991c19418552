namespace Client;

/// <summary>A condition of an errand, and its effect if the team meets it.</summary>
public sealed class SallyInfoVo(sally_info info)
{
    public byte p_grade { get; } = info.grade;

    /// <summary>The IDs of the skills that meet the condition. The team only needs one hero with one of these skills.</summary>
    public List<int> p_ids { get; } = [.. info.ids];
    public int p_level { get; } = info.level;

    /// <summary>The type of the effect, a <see cref="SallyDefine.SallyEffectType"/>.</summary>
    public int p_type { get; } = info.type;

    /// <summary>
    /// The size of the effect, in thousandths: the share of the errand's time or price that the team saves, or the increase of the chance of success.
    /// </summary>
    public int p_value { get; } = info.value;

    public bool IsHidden => p_grade == (byte)SallyDefine.SallyGrade.UnImportant;

    /// <summary>The ID of the skill whose icon represents the condition.</summary>
    public int GetShowId() => p_ids.FirstOrDefault();

    public bool IsMetBy(IEnumerable<BaseData> heroes) => heroes.Any(hero =>
        HeroUtil.Row(hero)?.specialids.Exists(id => p_ids.Contains(id) && SkillManager.Instance.GetSkillByHeroId(hero.getValueInt64(ATTR_ID), id)?.m_skilllevel >= p_level) == true);

    public string EffectName => sally_info_type_proto.Instance.FindById(p_type) is { } row ? Text(row.des) : "";
    public string EffectText => SallyManager.GetSallyEffectValueStr(p_type, p_value);
    internal BaseSkillData? Skill => SkillManager.Instance.createSkillData(GetShowId(), p_level, null);
}
