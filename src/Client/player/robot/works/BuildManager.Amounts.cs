namespace Client;

// The amounts of materials for a robot, and the price for finishing it immediately.
public sealed partial class BuildManager
{
    const int GoldRow = 6;

    readonly Dictionary<int, int> m_resonList = [];

    public int getMinResource() => BuildRules.MIN_NUM;
    public int getMaxResource() => BuildRules.MAX_NUM;

    /// <summary>Returns how much of a material the player used for the last robot. Returns the minimum if there was no robot yet.</summary>
    public int getResource(int resourceType)
    {
        m_resonList.TryAdd(resourceType, BuildRules.MIN_NUM);
        return m_resonList[resourceType];
    }

    public void UpdateResourceData(int resourceType, int amount) => m_resonList[resourceType] = amount;

    /// <summary>A robot gets either one to three or three to five stars. Returns the chance, in percent, of the higher range.</summary>
    public static int HighStarsChance(int units) => 100 * (units - BuildRules.MinMaterialSum) / (BuildRules.MaxMaterialSum - BuildRules.MinMaterialSum);

    /// <summary>Returns the price, in gold, of skipping the remaining seconds.</summary>
    public int getquickGold(int seconds) => BuildRules.GoldFor(seconds, robot_common_proto.Instance.FindById(GoldRow)?.defaultvalue[0] ?? 0);

    /// <summary>Offers to finish the robot for gold. The price in the dialog is updated as the remaining time falls.</summary>
    public void DoSpeedUp(RobotMaker maker) => DialogManager.Instance.AskBeforePaying(getquickGold(maker.getNeedtime()), new DialogArgs
    {
        info = SpeedUpQuestion(maker),
        showInfoType = DialogInfoType.UPDATEINFO,
        getInfoFunc = data => SpeedUpQuestion((RobotMaker)data!),
        getInfoFuncParam = maker,
        btnLeftFunc = _ => SpeedUp(maker),
    });

    string SpeedUpQuestion(RobotMaker maker) => Text("BUILD_QUICKCOMP_STR", getquickGold(maker.getNeedtime()));

    void SpeedUp(RobotMaker maker)
    {
        var price = getquickGold(maker.getNeedtime());
        if (MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) < price) ChargeManager.Instance.OpenNormalBuyResource(price);
        else if (price > 0) send_robot_make_speedup_c2s((byte)maker.m_index);
    }
}
