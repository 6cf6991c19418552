namespace Client;

/// <summary>An enemy of a coming battle: a monster, or a hero of another player.</summary>
public sealed class BattlePrepareFeatureVo
{
    public BattlePrepareFeatureVo(int battletype, battle_feature enemy) : this(battletype, enemy.protoid, [.. enemy.features]) =>
        (p_heroid, p_level, p_fightforce, p_hp_max, p_hp) = (enemy.heroid, enemy.level, enemy.fightforce, enemy.hp_max, enemy.hp);

    /// <param name="features">Is sorted and kept.</param>
    public BattlePrepareFeatureVo(int battletype, int protoid, List<int> features)
    {
        (p_battletype, p_protoid, p_features) = (battletype, protoid, features);
        features.Sort(CompareFeature);
    }

    public int p_battletype { get; }
    /// <summary>The row of the monster or of the hero.</summary>
    public int p_protoid { get; }
    public long p_heroid { get; }
    public int p_level { get; }
    public int p_fightforce { get; }
    /// <summary>The skills that belong to its nature, the largest id first.</summary>
    public List<int> p_features { get; }
    /// <summary>0 when its health is not to be shown.</summary>
    public long p_hp_max { get; }
    public long p_hp { get; }

    bool IsMonster => BattleManager.GetIsPveBattle((BattleManager.BattleType)p_battletype);

    public static int CompareFeature(int a, int b) => b.CompareTo(a);

    /// <summary>The model whose head stands for it.</summary>
    public int GetModelResId() => IsMonster ? creature_proto.Instance.FindById(p_protoid)?.modelid ?? 0 : servant_hero_proto.Instance.FindById(p_protoid)?.resId ?? 0;

    public bool GetIsNeedShowLevel() => !IsMonster;
    public bool GetIsBoss() => IsMonster && creature_proto.Instance.FindById(p_protoid)?.type == CreatureDefine.TYPE_BOSS;
    public bool GetIsNeedShowHp() => p_hp_max != 0;

    public BaseData ToHero()
    {
        var hero = new BaseData(p_protoid, CreatureDefine.TYPE_PLAYER, p_level);
        hero.init(AttrKeyDefine.ATTR_ID, p_heroid);
        return hero;
    }
}
