namespace Client;

public sealed partial class RobotManage
{
    /// <summary>The number of levels after which one of the robot's attributes rises.</summary>
    const int LevelsForGain = 2;

    public static bool IsGain(int level) => level % LevelsForGain == 0;

    /// <summary>Returns the next level that raises an attribute.</summary>
    public static int NextGain(int level) => level + LevelsForGain - level % LevelsForGain;

    /// <summary>Returns the energy from dismantling these robots.</summary>
    public int getDecRewards(List<ItemVo> robots) => robots.Sum(getDecReward);

    /// <summary>Returns the energy of the robot's kind, plus a share of what was spent on its levels.</summary>
    public int getDecReward(ItemVo robot) =>
        (robot_proto.Instance.FindById(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO))?.energy ?? 0)
        + (int)(BuildManager.Instance.getDecRecate() * BuildManager.Instance.getAllexpwithLevel(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL)));
}
