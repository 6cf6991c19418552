namespace Client;

sealed class ZombieBossBattle(ZombieBossManager bosses) : BattleMode
{
    public override IEnumerable<long> LastTeam => bosses.GetBattleArray();
    public override void Leave(BattleReturn result) => bosses.BackFormBattle(result.IsWon);
}
