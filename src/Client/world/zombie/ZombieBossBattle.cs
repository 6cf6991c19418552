namespace Client;

sealed class ZombieBossBattle(ZombieBossManager bosses) : BattleMode
{
    public override IEnumerable<long> LastTeam => bosses.GetBattleArray();
}
