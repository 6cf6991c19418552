namespace Client;

/// <summary>A duel, fought by copies: whom the player does not choose stays out.</summary>
sealed class MirrorBattle(MirrorManager arena) : BattleMode
{
    public override IEnumerable<long> LastTeam => arena.GetBattleArray();
    public override bool FillsUp => false;
    public override bool HasCopies => true;
    public override string Health => "MIRROR_HEALTH_STR";

    public override void Home(BattleReturn way)
    {
        if (BattleRules.Of(way.Type).IsForHonour) arena.BackFormBattle(way is { IsWon: true, IsOwn: true });
        else arena.BackTestFormBattle();
    }
}
