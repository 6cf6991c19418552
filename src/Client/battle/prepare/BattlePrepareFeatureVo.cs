namespace Client;

/// <summary>An enemy of the next battle: a monster, or another player's hero.</summary>
public sealed class BattlePrepareFeatureVo
{
    public BattlePrepareFeatureVo(int battletype, battle_feature enemy) : this(battletype, enemy.protoid, [.. enemy.features]) =>
        (p_heroid, p_level, p_fightforce, p_hp_max, p_hp) = (enemy.heroid, enemy.level, enemy.fightforce, enemy.hp_max, enemy.hp);

    /// <param name="features">The list is kept and sorted.</param>
    public BattlePrepareFeatureVo(int battletype, int protoid, List<int> features)
    {
        (p_battletype, p_protoid, p_features) = (battletype, protoid, features);
        features.Sort(CompareFeature);
    }

    public int p_battletype { get; }
    /// <summary>The ID of the monster's or the hero's row.</summary>
    public int p_protoid { get; }
    public long p_heroid { get; }
    public int p_level { get; }
    public int p_fightforce { get; }
    /// <summary>The skills that are the enemy's traits, with the highest ID first.</summary>
    public List<int> p_features { get; }
    /// <summary>The maximum health, or 0 if the health is not shown.</summary>
    public long p_hp_max { get; }
    public long p_hp { get; }

    bool IsMonster => BattleManager.GetIsPveBattle((BattleManager.BattleType)p_battletype);

    public static int CompareFeature(int a, int b) => b.CompareTo(a);

    /// <summary>Returns the model whose portrait is shown.</summary>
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
