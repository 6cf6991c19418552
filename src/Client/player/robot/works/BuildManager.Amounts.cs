namespace Client;

// The amounts of materials for a robot, and the price for finishing it immediately.
public sealed partial class BuildManager
{
    public const int MIN_NUM = 100, MAX_NUM = 999;

    public const int MinMaterialSum = 3 * MIN_NUM, MaxMaterialSum = 3 * MAX_NUM;

    const int GoldRow = 6, SecondsPerUnit = 4;

    readonly Dictionary<int, int> m_resonList = [];

    public int getMinResource() => MIN_NUM;
    public int getMaxResource() => MAX_NUM;

    /// <summary>Returns how much of a material the player used for the last robot. Returns the minimum if there was no robot yet.</summary>
    public int getResource(int resourceType)
    {
        m_resonList.TryAdd(resourceType, MIN_NUM);
        return m_resonList[resourceType];
    }

    public void UpdateResourceData(int resourceType, int amount) => m_resonList[resourceType] = amount;

    /// <summary>A robot gets either one to three or three to five stars. Returns the chance, in percent, of the higher range.</summary>
    public static int HighStarsChance(int units) => 100 * (units - MinMaterialSum) / (MaxMaterialSum - MinMaterialSum);

    /// <param name="speed">By how much the building speeds up the production, in thousandths.</param>
    public static int ProductionSeconds(int units, int speed) => SecondsPerUnit * units * Units.PerMille / (Units.PerMille + speed);

    /// <summary>Returns the price, in gold, of skipping the remaining seconds.</summary>
    public int getquickGold(int seconds) => GoldFor(seconds, robot_common_proto.Instance.FindById(GoldRow)?.defaultvalue[0] ?? 0);

    /// <param name="secondsOfOne">The number of seconds that can be skipped for one gold.</param>
    public static int GoldFor(int seconds, int secondsOfOne) => secondsOfOne == 0 ? 0 : (seconds + secondsOfOne - 1) / secondsOfOne;

    /// <summary>Offers to finish the robot for gold. The price in the dialog is updated as the remaining time falls.</summary>
    public void DoSpeedUp(RobotMaker maker) => DialogManager.Instance.AskBeforePaying(getquickGold(maker.getNeedtime()), new DialogArgs
    {
        info = SpeedUpQuestion(maker),
        showInfoType = DialogInfoType.UPDATEINFO,
        getInfoFunc = asked => SpeedUpQuestion((RobotMaker)asked!),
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
