/*
 * Connects a battle to the event dungeon: FlexibleManager supplies the site and the last team, and
 * a site without a row costs 0.
 */
namespace Client;

sealed class FlexibleBattle(FlexibleManager dungeon) : BattleMode
{
    public override int? Price => flexible_ins_site_proto.Instance.FindById(dungeon.GetLastLevelId())?.cost_phy ?? 0;
    public override IEnumerable<long> LastTeam => dungeon.GetRecordBattleHeroData().Select(static member => member.heroid);
    public override void RememberTeam(battle_location[] team) => dungeon.RecordBattleHeroData(team);
    public override void Leave(BattleReturn result) => dungeon.BackFormBattle();
}
