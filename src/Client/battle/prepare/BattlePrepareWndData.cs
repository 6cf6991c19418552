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

    public bool GetIsExploreBattle() => Type == BattleType.EXPLORE;
    public bool GetIsExpedition() => Type == BattleType.EXPEDITION;
    public bool GetIsAdventure() => Type is BattleType.INSTANCE_EXPLORE or BattleType.ADVENTURE_ASSIST;
    public bool GetIsFlexible() => Type == BattleType.FLEXIBLE;
    public bool GetIsLimitAdventure() => Type == BattleType.LIMIT_ADVENTURE;
    public bool GetIsPveBattle() => BattleManager.GetIsPveBattle(Type);

    /// <summary>The heroes' moods count.</summary>
    public bool GetIsShowMoodBattle() => GetIsExploreBattle() || GetIsExpedition();

    /// <summary>The player may line up wounded heroes and have them cured first.</summary>
    public bool GetIsCantreateBattle() => !GetIsShowMoodBattle();

    /// <summary>What keeps heroes busy at home counts.</summary>
    public bool GetIsNeedConsiderState() => GetIsPveBattle() && !GetIsExpedition();

    public bool GetIsNeedShowMonsterNum() => !GetIsNeedShowMonsterHp();
    public bool GetIsNeedShowMonsterHp() => Type is BattleType.EXPEDITION or BattleType.ZOMBIEBOSS;
    public bool GetIsShowCostPhy() => GetIsAdventure() || GetIsFlexible() || GetIsLimitAdventure();

    /// <summary>The heroes to choose from. Those who are busy elsewhere are among them.</summary>
    public List<BattleheroStatusVo> GetAllHeroDatas() => Type switch
    {
        BattleType.EXPLORE => ExploreManager.Instance.GetAllHeroStatusData(),
        BattleType.EXPEDITION => [.. ExpeditionManager.Instance.GetAllHeroStatusData().Select(static hero => Traveller(hero.p_herodata))],
        _ => [.. HeroListManager.Instance.getAllHeroData().Select(static hero => new BattleheroStatusVo(hero))],
    };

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
    public int GetCostPhyValue()
    {
        if (GetIsAdventure()) return instance_explore_level_proto.Instance.FindById(AdventureManager.Instance.GetLastFloorId())?.cost_res ?? 0;
        if (GetIsFlexible()) return flexible_ins_site_proto.Instance.FindById(FlexibleManager.Instance.GetLastLevelId())?.cost_phy ?? 0;
        if (GetIsLimitAdventure()) return limit_explore_level_proto.Instance.FindById(LimitAdventureManager.Instance.GetLastLevelId())?.cost_res ?? 0;
        return 0;
    }

    public int GetTotalEnemyFightValue() => p_defenses.Sum(static enemy => enemy.p_fightforce);

    static BattleheroStatusVo Traveller(BaseData hero)
    {
        var entry = new BattleheroStatusVo();
        entry.InitWithHeroData(hero);
        entry.p_mood = (byte)ExpeditionManager.Instance.GetMoodFunc(entry);
        return entry;
    }
}
