namespace Client;

// What robots are worth once they are taken apart.
public sealed partial class RobotManage
{
    /// <summary>The energy that all these robots give back.</summary>
    public int getDecRewards(List<ItemVo> robots) => robots.Sum(getDecReward);

    /// <summary>What its kind holds, and a share of what went into its levels.</summary>
    public int getDecReward(ItemVo robot) =>
        (robot_proto.Instance.FindById(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO))?.energy ?? 0)
        + (int)(BuildManager.Instance.getDecRecate() * BuildManager.Instance.getAllexpwithLevel(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL)));
}
