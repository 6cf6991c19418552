/*
 * Draws a temporary-tower floor, with its name from the level table, or null without a row, and
 * its lock state from the manager.
 */
namespace Client;

[Template("Adventure/AdventureCell")]
public sealed partial class LimitAdventureCell : FloorCell
{
    protected override string? NameOf(int level) => limit_explore_level_proto.Instance.FindById(level)?.name;
    protected override bool IsOpen(int level) => LimitAdventureManager.Instance.GetLevelIsOpen(level);
}
