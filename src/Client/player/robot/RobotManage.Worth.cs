namespace Client;

// What levels bring, and what robots are worth once they are taken apart.
public sealed partial class RobotManage
{
    /// <summary>Each of so many levels brings one of a robot's attributes further.</summary>
    const int LevelsForGain = 2;

    public static bool IsGain(int level) => level % LevelsForGain == 0;

    /// <summary>The next level that does.</summary>
    public static int NextGain(int level) => level + LevelsForGain - level % LevelsForGain;

    /// <summary>The energy that all these robots give back.</summary>
    public int getDecRewards(List<ItemVo> robots) => robots.Sum(getDecReward);

    /// <summary>What its kind holds, and a share of what went into its levels.</summary>
    public int getDecReward(ItemVo robot) =>
        (robot_proto.Instance.FindById(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO))?.energy ?? 0)
        + (int)(BuildManager.Instance.getDecRecate() * BuildManager.Instance.getAllexpwithLevel(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL)));
}
