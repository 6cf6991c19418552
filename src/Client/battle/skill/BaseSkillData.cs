namespace Client;

/// <summary>
/// A skill as its rows and its additions make it: an active one, which is cast, or a passive one, which is simply there.
/// Any addition builds it anew in place, so whoever holds it sees the change.
/// </summary>
public abstract class BaseSkillData
{
    const int Active = 1;

    /// <summary>The skill's own id, whatever replaces its rows.</summary>
    public int m_skillId { get; private set; }
    public int m_skilllevel { get; private set; }
    // Texts are looked up for whoever reads them: battles are also fought where there are none.
    public string m_skillname => TextOf(nameKey);
    /// <summary>What the skill does, with its numbers.</summary>
    public string m_skillEffectDesc => description ??= Expand(m_skillEffectDescProto);
    /// <summary>The same with places for the numbers.</summary>
    public string m_skillEffectDescProto => TextOf(descriptionKey);
    public string m_skill_icon { get; private set; } = "";
    /// <summary>1 active, else passive.</summary>
    public int m_skill_releasetype { get; private set; }
    /// <summary>The additions (skilladd_proto) in the order in which they came.</summary>
    public List<int> m_skilladdtion { get; private set; } = [];

    string nameKey = "", descriptionKey = "";
    string? description;

    static string TextOf(string key) => key.Length == 0 ? "" : Text(key);

    /// <summary>A skill of its kind, active or passive.</summary>
    public static BaseSkillData createSkillProtoData(int skillid, int level)
    {
        BaseSkillData skill = skill_proto.Instance.FindById(skillid)?.type == Active ? new ActiveSkillData() : new BeActiveSkillData();
        skill.initDataByServer(skillid, level, null);
        return skill;
    }

    public void initDataByServer(int skillId, int skilllevel, int[]? skilladd)
    {
        (m_skillId, m_skilllevel, m_skilladdtion) = (skillId, skilllevel, [.. skilladd ?? []]);
        resetSkill();
    }

    [ForScripts] public void onSkillLevelUpdate(int skillLevel) => m_skilllevel = skillLevel;

    public void addSkillAdd(int skillAddId)
    {
        if (skillAddId != 0) addSkillAdds([skillAddId]);
    }

    public void addSkillAdds(List<int> skillAddIds)
    {
        if (skillAddIds.Count == 0) return;
        m_skilladdtion.AddRange(skillAddIds);
        resetSkill();
    }

    /// <summary>Takes over the rows of a skill, which may be another than this one.</summary>
    public virtual void initProtoData(int skillId)
    {
        if (skill_proto.Instance.FindById(skillId) is not { } row)
        {
            LoggerHelper.Error("Don not have this skill: " + skillId);
            return;
        }
        (nameKey, descriptionKey, description) = (row.name, row.desc, null);
        (m_skill_icon, m_skill_releasetype) = (row.icon, row.type);
    }

    /// <summary>What stands in the place of a tag in the description.</summary>
    public abstract string getDescStr(string tag);

    /// <summary>Applies the additions that are for this skill.</summary>
    protected abstract void addtionAttrbute(IEnumerable<skilladd_protoItem> additions);

    protected virtual string Expand(string text) => SkillTexts.Expand(text, getDescStr);

    /// <summary>Writes the description anew.</summary>
    public void resetSkillDesc() => description = null;

    [ForScripts] public string getEffectDescByType(int type, List<int> args, int argIndex) => BattleEffectManager.getEffectArgDesc(type, args, argIndex);

    /// <summary>Adds the values of an addition to the four pairs of an effect.</summary>
    protected static void Add(SkillEffectData effect, params ReadOnlySpan<List<int>> additions)
    {
        for (var pair = 1; pair <= additions.Length; pair++)
            if (effect.args(pair) is { Count: > 0 } args && additions[pair - 1].Count > 0) BattleEffectManager.effect_values_add(effect.type(pair), args, additions[pair - 1]);
    }

    void resetSkill()
    {
        var additions = m_skilladdtion.Select(id => skilladd_proto.Instance.FindById(id)).OfType<skilladd_protoItem>().Where(row => row.skillid == m_skillId).ToArray();
        var replacement = additions.Where(row => row.replace_index != 0).MaxBy(row => row.replace_index)?.replace_skillid ?? 0;
        initProtoData(replacement == 0 ? m_skillId : replacement);
        addtionAttrbute(additions);
        resetSkillDesc();
    }
}
