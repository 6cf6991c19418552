namespace Client;

/// <summary>An enemy of the next battle: a monster, or another player's hero.</summary>
public sealed class BattlePrepareFeatureVo(int battletype, int protoid, List<int> features) : BaseEnemyCellVo(protoid, features)
{
    public BattlePrepareFeatureVo(int battletype, battle_feature enemy) : this(battletype, enemy.protoid, [.. enemy.features])
    {
        p_heroid = enemy.heroid;
        p_level = enemy.level;
        p_fightforce = enemy.fightforce;
        p_hp_max = enemy.hp_max;
        p_hp = enemy.hp;
    }

    public int p_battletype { get; } = battletype;
    public long p_heroid { get; }
    public int p_level { get; }
    public int p_fightforce { get; }
    /// <summary>The enemy's maximum health, or 0 if the health is not shown.</summary>
    public long p_hp_max { get; }
    public long p_hp { get; }

    bool IsMonster => BattleManager.GetIsPveBattle((BattleType)p_battletype);

    public override int GetModelResId() => IsMonster ? base.GetModelResId() : servant_hero_proto.Instance.FindById(p_protoid)?.resId ?? 0;
    public override bool GetIsBoss() => IsMonster && base.GetIsBoss();
    public bool GetIsNeedShowLevel() => !IsMonster;
    public bool GetIsNeedShowHp() => p_hp_max != 0;

    public BaseData ToHero()
    {
        var hero = BaseData.OfHero(p_protoid, p_level);
        hero.init(AttrKeyDefine.ATTR_ID, p_heroid);
        return hero;
    }
}
