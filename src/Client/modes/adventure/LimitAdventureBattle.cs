/*
 * Prices a temporary-tower fight by the last floor started, or 0 without a table row, and passes
 * the finished battle's floor back to the manager.
 */
namespace Client;

sealed class LimitAdventureBattle(LimitAdventureManager adventure) : BattleMode
{
    public override int? Price => limit_explore_level_proto.Instance.FindById(adventure.GetLastLevelId())?.cost_res ?? 0;

    public override void Leave(BattleReturn result) => adventure.BackFormBattle(result.LevelId, result.IsOwn);
}
