namespace Client;

sealed class ZombieBossBattle(ZombieBossManager bosses) : BattleMode
{
    public override IEnumerable<long> LastTeam => bosses.GetBattleArray();
    public override void Home(BattleReturn way) => bosses.BackFormBattle(way.IsWon);
}
