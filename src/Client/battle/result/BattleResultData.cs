namespace Client;

/// <param name="p_laseroundherodata">The player's hero who acted last, whose portrait is shown.</param>
public sealed record BattleResultData(BattleType p_battletype, battle_result p_result, BaseData? p_laseroundherodata, bool p_isboss)
{
    /// <summary>
    /// Whether an enemy has survived in a game mode where damage to enemies carries over to the next battle. Always false in all other game modes.
    /// </summary>
    public bool IsEnemyAlive { get; init; }

    /// <summary>Advice on how to counter these enemies, which is shown after a defeat. Empty if there is none.</summary>
    public string Advice { get; init; } = "";

    const int MaxStars = 3;

    /// <summary>
    /// The number of stars for a victory. Each fallen hero costs a star, but at least one star remains. Fallen heroes cost no stars in battles
    /// between players, or if an enemy has survived.
    /// </summary>
    public int Stars => IsEnemyAlive || !BattleManager.GetIsPveBattle(p_battletype) ? MaxStars
        : Math.Max(1, MaxStars - p_result.hero_infos_after_battle.Count(static hero => hero.left_hp <= 0));

    public model_configItem? Look => p_laseroundherodata is { } hero ? model_config.Instance.FindById(HeroUtil.getHeroResId(hero)) : null;

    public bool GetIsWin() => p_result.result == BattleManager.WON;

    public List<ItemVo> GetRewards() => [.. p_result.rewards.Select(static reward =>
    {
        var item = new ItemVo();
        item.initDataByProtoId(reward.protoid, reward.count, 0);
        return item;
    })];

    /// <summary>Returns the path of the hero's portrait, which depends on the result. Empty if the hero has none.</summary>
    public string GetShowHeroTexMatPath() => Look is not { } model ? ""
        : GetIsWin() ? PathManager.Instance.getHeroMat(model.role_path) : PathManager.Instance.getHeroDaPoMat(model.role_path);
}
