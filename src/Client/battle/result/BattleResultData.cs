namespace Client;

/// <summary>How a battle ended.</summary>
/// <param name="p_laseroundherodata">Whoever acted last for the player: the hero in the picture.</param>
public sealed record BattleResultData(BattleManager.BattleType p_battletype, battle_result p_result, BaseData? p_laseroundherodata, bool p_isboss)
{
    /// <summary>Some foe has outlived the battle: it was meant to be hurt, and waits for the next one.</summary>
    public bool IsEnemyAlive { get; init; }

    const int AllStars = 3;

    /// <summary>Every hero who has fallen costs one, but a victory keeps the last. Only fights that go until the foes lie are judged, and no duels.</summary>
    public int Stars => IsEnemyAlive || !BattleManager.GetIsPveBattle(p_battletype) ? AllStars
        : Math.Max(1, AllStars - p_result.hero_infos_after_battle.Count(static hero => hero.left_hp <= 0));

    /// <summary>The hero's looks.</summary>
    public model_configItem? Look => p_laseroundherodata is { } hero ? model_config.Instance.FindById(HeroUtil.getHeroResId(hero)) : null;

    public bool GetIsWin() => p_result.result == BattleManager.WON;

    public List<ItemVo> GetRewards() => [.. p_result.rewards.Select(static reward =>
    {
        var item = new ItemVo();
        item.initDataByProtoId(reward.protoid, reward.count, 0);
        return item;
    })];

    /// <summary>Empty for a hero without a picture.</summary>
    public string GetShowHeroTexMatPath() => Look is not { } look ? ""
        : GetIsWin() ? PathManager.Instance.getHeroMat(look.role_path) : PathManager.Instance.getHeroDaPoMat(look.role_path);
}
