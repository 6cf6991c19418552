namespace Client;

/// <summary>
/// Base class for skills, which are built from their own rows and from rows of skilladd_proto that change them. Active skills are cast, and passive
/// skills always apply. If a row of skilladd_proto is added, the same object is updated, so that all references to the skill stay valid.
/// </summary>
public abstract class BaseSkillData
{
    const int Active = 1;

    /// <summary>The skill's own ID, even if the skill uses the rows of a different skill.</summary>
    public int m_skillId { get; private set; }
    public int m_skilllevel { get; private set; }
    // Looks up the name when it is needed, and not in advance, since battles also run where no texts are loaded.
    public string m_skillname => TextOf(nameKey);
    /// <summary>The description of the skill, with its values.</summary>
    public string m_skillEffectDesc => description ??= Expand(m_skillEffectDescProto);
    /// <summary>The description of the skill, with tags instead of values.</summary>
    public string m_skillEffectDescProto => TextOf(descriptionKey);
    public string m_skill_icon { get; private set; } = "";
    /// <summary>1 for active skills. All other values mean passive.</summary>
    public int m_skill_releasetype { get; private set; }
    /// <summary>The IDs of the rows of skilladd_proto that change this skill, in the order in which they were added.</summary>
    public List<int> m_skilladdtion { get; private set; } = [];

    string nameKey = "", descriptionKey = "";
    string? description;

    static string TextOf(string key) => key.Length == 0 ? "" : Text(key);

    public static BaseSkillData createSkillProtoData(int skillid, int level)
    {
        BaseSkillData skill = skill_proto.Instance.FindById(skillid)?.type == Active ? new ActiveSkillData() : new BeActiveSkillData();
        skill.initDataByServer(skillid, level, null);
        return skill;
    }

    public void initDataByServer(int skillId, int skilllevel, int[]? skilladd)
    {
        m_skillId = skillId;
        m_skilllevel = skilllevel;
        m_skilladdtion = [.. skilladd ?? []];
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

    /// <summary>Loads the skill's own rows, or those of a different skill that replaces this one.</summary>
    public virtual void initProtoData(int skillId)
    {
        if (skill_proto.Instance.FindById(skillId) is not { } row)
        {
            LoggerHelper.Error("Don not have this skill: " + skillId);
            return;
        }
        nameKey = row.name;
        descriptionKey = row.desc;
        description = null;
        (m_skill_icon, m_skill_releasetype) = (row.icon, row.type);
    }

    public abstract string getDescStr(string tag);

    /// <summary>Applies the rows of skilladd_proto that change this skill.</summary>
    protected abstract void addtionAttrbute(IEnumerable<skilladd_protoItem> additions);

    protected virtual string Expand(string text) => SkillTexts.Expand(text, getDescStr);

    public void resetSkillDesc() => description = null;

    [ForScripts] public string getEffectDescByType(int type, List<int> args, int argIndex) => BattleEffectManager.getEffectArgDesc(type, args, argIndex);

    /// <summary>
    /// Adds the values in a row of skilladd_proto to the values of an effect. An effect can combine up to four effect types, each with its own
    /// values.
    /// </summary>
    protected static void Add(SkillEffectData effect, params ReadOnlySpan<List<int>> additions)
    {
        for (var pair = 1; pair <= additions.Length; pair++)
            if (effect.args(pair) is { Count: > 0 } args && additions[pair - 1].Count > 0)
                BattleEffectManager.effect_values_add(effect.type(pair), args, additions[pair - 1]);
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
