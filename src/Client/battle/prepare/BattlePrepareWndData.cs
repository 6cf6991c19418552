namespace Client;

/// <summary>The server's information about the next battle, combined with the rules of the battle's game mode.</summary>
public sealed class BattlePrepareWndData
{
    public BattlePrepareWndData(battle_before_info_s2c info)
    {
        p_battle_type = info.battle_type;
        p_outpost_id = info.outpost_id;
        p_roleid = info.roleid;
        p_defenses = [.. info.defense_array.Select(enemy => new BattlePrepareFeatureVo(info.battle_type, enemy))];
    }

    public byte p_battle_type { get; }
    /// <summary>The stage's ID in battle_outpost_proto.</summary>
    public int p_outpost_id { get; }
    public List<BattlePrepareFeatureVo> p_defenses { get; }
    /// <summary>The ID of the opposing player, or 0 against monsters.</summary>
    public long p_roleid { get; }

    public BattleType Type => (BattleType)p_battle_type;

    public BattleMode Mode => BattleManager.Instance.ModeOf(Type);

    public bool GetIsPveBattle() => BattleManager.GetIsPveBattle(Type);

    public bool GetIsShowMoodBattle() => Mode.HasMoods;

    /// <summary>Whether the player can choose wounded heroes for the battle, and can have them healed first.</summary>
    public bool GetIsCantreateBattle() => !GetIsShowMoodBattle();

    /// <summary>
    /// Whether the heroes themselves fight, and not copies of them. If copies fight, the heroes' own injuries and treatments do not matter.
    /// </summary>
    public bool GetIsNeedConsiderState() => !Mode.HasCopies;

    public bool GetIsNeedShowMonsterNum() => !GetIsNeedShowMonsterHp();
    public bool GetIsNeedShowMonsterHp() => BattleRules.Of(Type).EnemiesStayWounded;
    public bool GetIsShowCostPhy() => Mode.Price is not null;

    /// <summary>Returns the heroes to choose from, including those who are busy.</summary>
    public List<BattleheroStatusVo> GetAllHeroDatas() => Mode.Heroes;

    public BattlePrepareFeatureVo? GetBossFeatureData() => p_defenses.Find(static enemy => enemy.GetIsBoss());

    public List<BattlePrepareFeatureVo> GetAllFeatureDataWithoutBoss()
    {
        var boss = GetBossFeatureData();
        return [.. p_defenses.Where(enemy => enemy != boss)];
    }

    /// <summary>Returns the other player's heroes. Empty for battles against monsters.</summary>
    public List<BaseData> GetAllPvpHeroData() => GetIsPveBattle() ? [] : [.. p_defenses.Select(static enemy => enemy.ToHero())];

    public int GetDifficultyType() => battle_outpost_proto.Instance.FindById(p_outpost_id)?.difficulty ?? 0;

    public int GetCostPhyValue() => Mode.Price ?? 0;

    public int GetTotalEnemyFightValue() => p_defenses.Sum(static enemy => enemy.p_fightforce);
}
