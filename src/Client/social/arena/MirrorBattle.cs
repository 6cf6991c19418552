namespace Client;

/// <summary>
/// A battle in the arena. Copies of the heroes fight. Free places in the team stay empty: the game adds no heroes that the player did not choose.
/// </summary>
sealed class MirrorBattle(MirrorManager arena) : BattleMode
{
    public override IEnumerable<long> LastTeam => arena.GetBattleArray();
    public override bool FillsUp => false;
    public override bool HasCopies => true;
    public override string Health => "MIRROR_HEALTH_STR";

    public override void Home(BattleReturn way)
    {
        if (BattleRules.Of(way.Type).IsRanked) arena.BackFormBattle(way is { IsWon: true, IsOwn: true });
        else arena.BackTestFormBattle();
    }
}
