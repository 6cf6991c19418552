namespace Client;

public sealed partial class AdventureCell : FloorCell
{
    protected override string? NameOf(int level) => instance_explore_level_proto.Instance.FindById(level)?.name;
    protected override bool IsOpen(int level) => AdventureManager.Instance.GetLevelIsOpen(level);
    protected override bool HasPrize(int level) => AdventureManager.Instance.GetLevelPassRewardIsCanGetAndNotGet(level);
}
