namespace Client;

/// <summary>A hero whom the game lends to the player for one floor of a tower. p_id is the ID of this floor.</summary>
public sealed class AdventureAssistVo(adventure_assist assist)
{
    public int p_id => assist.id;
    /// <summary>The hero's ID in dummy_hero_proto and adventure_assist_proto.</summary>
    public int p_assist_id => assist.assist_id;
    public byte p_fight_times { get; private set; } = assist.fight_times;
    public List<AdventureAssistTargetVo> p_targets { get; } = [.. assist.targets.Select(static target => new AdventureAssistTargetVo(target))];
    /// <summary>The size of the reward that the player would get now: 0 for no reward, 4 if all goals are reached.</summary>
    public byte p_max_count { get; private set; } = assist.max_count;
    public byte p_is_new { get; private set; } = assist.is_new;

    public bool GetIsNew() => p_is_new == 1;
    public bool GetIsFin() => p_max_count == AdventureDefine.ADVENTURE_ASSISTANT_FIN_NUM;
    public bool GetIsHadCanGetReward() => p_max_count != 0;

    public void UpdateIsNew(byte isnew) => p_is_new = isnew;
    public void UpdateAssistantMaxCount(byte count) => p_max_count = count;
    public void UpdateAssistantFightTimes(byte times) => p_fight_times = times;

    public void UpdateAssistantTargets(adventure_assist_target[] targets)
    {
        foreach (var target in targets)
            foreach (var own in p_targets.Where(own => own.p_id == target.id)) own.UpdateTarget(target);
    }

    public BaseData? ToHero()
    {
        if (dummy_hero_proto.Instance.FindById(p_assist_id) is not { } row || adventure_assist_proto.Instance.FindById(p_assist_id) is not { } help)
            return null;
        var hero = new BaseData(row);
        hero.init(ATTR_ID, p_assist_id);
        hero.init(ATTR_HP, help.init_hp);
        hero.init(ATTR_HPMAX, help.total_hp);
        hero.init(ATTR_HERO_TYPE, CreatureDefine.HEROTYPE_ASSIST);
        return hero;
    }
}

/// <summary>A goal for a hero whom the player has borrowed. If p_index is All, the object represents all of the hero's goals together.</summary>
public sealed class AdventureAssistTargetVo
{
    const byte All = 4;

    public AdventureAssistTargetVo(adventure_assist_target target) => UpdateTarget(target);

    /// <summary>Combines all goals of a hero into a single one.</summary>
    public AdventureAssistTargetVo(List<AdventureAssistTargetVo> targets) => (p_index, p_alltargets) = (All, targets);

    public byte p_index { get; private set; }
    /// <summary>The ID of the goal's row in quest_proto.</summary>
    public int p_id { get; private set; }
    public int p_value { get; private set; }
    public List<AdventureAssistTargetVo> p_alltargets { get; } = [];

    quest_protoItem? Row => quest_proto.Instance.FindById(p_id);

    public bool GetIsFin() => p_index == All ? p_alltargets.TrueForAll(static target => target.GetIsFin()) : Row is { } row && p_value >= row.maxval;

    public string GetDesStr() => Text(p_index == All ? "ADVENTURE_ASSISTANT_ALL_TARGET_STR" : Row?.word_description ?? "");

    public void UpdateTarget(adventure_assist_target target)
    {
        p_index = target.index;
        p_id = target.id;
        p_value = target.value;
    }
}
