namespace Client;

/// <summary>A fight on a floor of a tower.</summary>
class AdventureBattle(AdventureManager adventures) : BattleMode
{
    protected AdventureManager Adventures => adventures;
    protected virtual int Floor => adventures.GetLastFloorId();

    public override string Title => "BATTLE_PREPARE_ADVENTURE_TITLE_CHOOSE";
    public override int? Price => instance_explore_level_proto.Instance.FindById(Floor)?.cost_res ?? 0;
    public override IEnumerable<long> LastTeam => adventures.GetLastBattleArray();

    public override void Leave(BattleReturn result) => adventures.BackFormBattle(result.LevelId, result.IsOwn);
}

/// <summary>A fight together with a hero whom the player has borrowed. The player chooses the rest of the team.</summary>
sealed class AssistedBattle(AdventureManager adventures) : AdventureBattle(adventures)
{
    protected override int Floor => Adventures.GetLastAssistFloorId();

    public override IEnumerable<BattleheroStatusVo> Guests => Adventures.GetAssistDataById(Floor) is { } helper ? [new BattleheroStatusVo(helper)] : [];
    public override IEnumerable<long> LastTeam => [];
    public override bool FillsTeam => false;

    public override IReadOnlyList<AdventureAssistTargetVo> GoalsOf(int level) => Adventures.GetAssistDataById(level)?.p_targets ?? [];

    public override void Leave(BattleReturn result) => Adventures.BackFormAssistBattle(result.LevelId, result.IsOwn);
}
