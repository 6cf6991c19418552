using BattleType = Client.BattleManager.BattleType;

namespace Client;

/// <summary>What the servers say of a coming battle, and how its mode wants it to be prepared.</summary>
public sealed class BattlePrepareWndData
{
    public BattlePrepareWndData(battle_before_info_s2c info)
    {
        (p_battle_type, p_outpost_id, p_roleid) = (info.battle_type, info.outpost_id, info.roleid);
        p_defenses = [.. info.defense_array.Select(enemy => new BattlePrepareFeatureVo(info.battle_type, enemy))];
    }

    public byte p_battle_type { get; }
    /// <summary>The row of the stage.</summary>
    public int p_outpost_id { get; }
    public List<BattlePrepareFeatureVo> p_defenses { get; }
    /// <summary>The other player, if the enemy is one.</summary>
    public long p_roleid { get; }

    public BattleType Type => (BattleType)p_battle_type;

    public BattleMode Mode => BattleManager.Instance.ModeOf(Type);

    public bool GetIsPveBattle() => BattleManager.GetIsPveBattle(Type);

    public bool GetIsShowMoodBattle() => Mode.HasMoods;

    /// <summary>The player may line up wounded heroes and have them cured first.</summary>
    public bool GetIsCantreateBattle() => !GetIsShowMoodBattle();

    /// <summary>What keeps heroes busy at home counts.</summary>
    public bool GetIsNeedConsiderState() => !Mode.HasCopies;

    public bool GetIsNeedShowMonsterNum() => !GetIsNeedShowMonsterHp();
    public bool GetIsNeedShowMonsterHp() => BattleRules.Of(Type).FoesStayHurt;
    public bool GetIsShowCostPhy() => Mode.Price is not null;

    /// <summary>The heroes to choose from. Those who are busy elsewhere are among them.</summary>
    public List<BattleheroStatusVo> GetAllHeroDatas() => Mode.Heroes;

    /// <summary>The first boss among the enemies.</summary>
    public BattlePrepareFeatureVo? GetBossFeatureData() => p_defenses.Find(static enemy => enemy.GetIsBoss());

    public List<BattlePrepareFeatureVo> GetAllFeatureDataWithoutBoss()
    {
        var boss = GetBossFeatureData();
        return [.. p_defenses.Where(enemy => enemy != boss)];
    }

    /// <summary>The heroes of the other player.</summary>
    public List<BaseData> GetAllPvpHeroData() => GetIsPveBattle() ? [] : [.. p_defenses.Select(static enemy => enemy.ToHero())];

    public int GetDifficultyType() => battle_outpost_proto.Instance.FindById(p_outpost_id)?.difficulty ?? 0;

    /// <summary>The stamina that the battle costs.</summary>
    public int GetCostPhyValue() => Mode.Price ?? 0;

    public int GetTotalEnemyFightValue() => p_defenses.Sum(static enemy => enemy.p_fightforce);
}
