namespace Client;

/// <summary>
/// A battle in the arena. Copies of the heroes fight, so heroes who are busy elsewhere can take part. If the player has selected fewer heroes than
/// possible, the other slots of the team stay empty.
/// </summary>
sealed class MirrorBattle(MirrorManager arena) : BattleMode
{
    public override IEnumerable<long> LastTeam => arena.GetBattleArray();
    public override bool FillsTeam => false;
    public override bool HasCopies => true;
    public override string Health => "MIRROR_HEALTH_STR";

    public override void Leave(BattleReturn result)
    {
        if (BattleRules.Of(result.Type).IsRanked) arena.BackFormBattle(result is { IsWon: true, IsOwn: true });
        else arena.BackTestFormBattle();
    }
}
