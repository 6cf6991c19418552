namespace Client;

// What a robot may be made of, and what it costs to have it at once.
public sealed partial class BuildManager
{
    /// <summary>The least and the most of a material.</summary>
    public const int MIN_NUM = 100, MAX_NUM = 999;

    /// <summary>All that goes into the plainest mix, and into the richest.</summary>
    public const int Plainest = 3 * MIN_NUM, Richest = 3 * MAX_NUM;

    const int GoldRow = 6, SecondsOfUnit = 4;

    readonly Dictionary<int, int> m_resonList = [];

    public int getMinResource() => MIN_NUM;
    public int getMaxResource() => MAX_NUM;

    /// <summary>What the player last put into a robot of a material.</summary>
    public int getResource(int resourceType)
    {
        m_resonList.TryAdd(resourceType, MIN_NUM);
        return m_resonList[resourceType];
    }

    public void UpdateResourceData(int resourceType, int amount) => m_resonList[resourceType] = amount;

    /// <summary>In how many of a hundred cases a mix brings three to five stars; else one to three.</summary>
    public static int ChanceOfStars(int units) => 100 * (units - Plainest) / (Richest - Plainest);

    /// <summary>How long a mix takes.</summary>
    /// <param name="speed">What the works add, in thousandths.</param>
    public static int SecondsOf(int units, int speed) => SecondsOfUnit * units * Units.PerMille / (Units.PerMille + speed);

    /// <summary>Gold for the seconds that are left.</summary>
    public int getquickGold(int seconds) => GoldFor(seconds, robot_common_proto.Instance.FindById(GoldRow)?.defaultvalue[0] ?? 0);

    /// <param name="secondsOfOne">What a piece of gold saves.</param>
    public static int GoldFor(int seconds, int secondsOfOne) => secondsOfOne == 0 ? 0 : (seconds + secondsOfOne - 1) / secondsOfOne;

    /// <summary>Asks whether the player pays for the rest of the time. The price falls while he thinks.</summary>
    public void DoSpeedUp(RobotMaker maker) => DialogManager.Instance.AskBeforePaying(getquickGold(maker.getNeedtime()), new DialogArgs
    {
        info = Question(maker),
        showInfoType = DialogInfoType.UPDATEINFO,
        getInfoFunc = asked => Question((RobotMaker)asked!),
        getInfoFuncParam = maker,
        btnLeftFunc = _ => Hurry(maker),
    });

    string Question(RobotMaker maker) => Text("BUILD_QUICKCOMP_STR", getquickGold(maker.getNeedtime()));

    void Hurry(RobotMaker maker)
    {
        var price = getquickGold(maker.getNeedtime());
        if (MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) < price) ChargeManager.Instance.OpenNormalBuyResource(price);
        else if (price > 0) send_robot_make_speedup_c2s((byte)maker.m_index);
    }
}
