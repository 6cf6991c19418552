using static Shared.CollectDefine;

namespace Client;

/// <summary>
/// The window where the player claims the goods that boats have delivered. Each of the latest deliveries is a parcel on a shelf. All older deliveries
/// form a pile.
/// </summary>
public sealed partial class CollectWnd : RiverWnd
{
    const int REWARD_CELL_WIDTH = 98;
    const float SlideTime = 0.6f, ShrinkTime = 0.3f, ShrunkScale = 0.1f;

    [Node("leftbottom/reward/mergerewardBtn")] Node m_bigrewardBtn;
    [Node("leftbottom/reward/clippanel/rewardpos")] Node m_rewardpos;
    [Node("leftbottom/reward/clippanel/rewardpos/flystartpos")] Node m_flyinstartpos;
    [Node("leftbottom/reward/clippanel/rewardpos/singleRewardCell")] Node m_rewardtemplateGo;
    [Node("rightbottom/rightbottompos/getRewardBtn")] Node m_rewardBtn;

    readonly List<CollectRewardCell> m_rewards = [];
    CollectTimenodeVo? m_flyoutTimeVo;
    CollectRecordUI m_recordUI = null!;

    static CollectManager Manager => CollectManager.Instance;

    protected override RecordUI Log => m_recordUI;
    protected override IEnumerable<Arrival> Arrivals => Manager.GetAllCollectTimeNodes();
    protected override Arrival? NextArrival => Manager.GetNextCollectTimeNode();

    protected override void init()
    {
        AddTitleBar(m_topform, "AUTO_BENEFIT_TITLE_STR", ExplainDefine.ExplainType.COLLECT).setResType(ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA);
        m_recordUI = m_recordform.Add<CollectRecordUI>();
        m_recordUI.Init();
        m_rewardtemplateGo.Active = false;
        base.init();
    }

    protected override void registEvent()
    {
        m_rewardBtn.OnClick(Manager.send_collect_recv_all_rewards_c2s);
        m_bigrewardBtn.OnClick(Manager.send_collect_recv_all_rewards_c2s);
        Subscribe(Event.COLLECT_RECENT_REWARD_CHANGE, ShowChange);
        // Removes the boats that are on their way to the landing. Boats that have landed or are leaving stay on the river.
        Subscribe(Event.COLLECT_TIME_CHANGE, () => ResetArrivals(static boat => boat.GetIsMovingIn()));
    }

    protected override void initWnd()
    {
        if (m_rewards.Count == 0)
        {
            foreach (var (i, node) in Manager.GetAllRecentReward().Index()) AddBox(node, new Vector3(i * REWARD_CELL_WIDTH, 0, 0));
        }
        base.initWnd();
    }

    protected override RiverBoat MakeBoat(Node node) => node.Add<CollectCarCell>();

    protected override void Sail(RiverBoat boat, Arrival arrival) => ((CollectCarCell)boat).SetFlyData((CollectTimenodeVo)arrival);

    /// <summary>Launches the boats that are due. If the river is still empty when the window opens, launches an empty boat as decoration.</summary>
    protected override void Dispatch(bool isOpening)
    {
        CheckAndAddFly();
        if (!isOpening || BoatsOnRiver.Count > 0 || m_flyoutTimeVo is not null) return;
        m_flyoutTimeVo = new CollectTimenodeVo(ServerDataTimeManager.Instance.getCurrentTimeStamp());
        Launch(m_flyoutTimeVo);
    }

    void ShowChange(COLLECT_RECENT_REWARD_UPDATE_TYPE reason)
    {
        var (recent, before) = (Manager.GetAllRecentReward(), m_rewards.Count);
        foreach (var box in m_rewards.FindAll(box => IndexOf(recent, box) < 0))
        {
            m_rewards.Remove(box);
            RemoveBox(box.Node, reason);
        }
        var first = m_rewards.Count == 0 ? 0 : IndexOf(recent, m_rewards[^1]) + 1;
        for (var i = first; i < recent.Count; i++) AddBox(recent[i], m_flyinstartpos.LocalPosition + new Vector3((i - before) * REWARD_CELL_WIDTH, 0, 0));
        foreach (var (i, box) in m_rewards.Index()) Slide(box.Node, new Vector3(i * REWARD_CELL_WIDTH, 0, 0));
    }

    static int IndexOf(List<CollectTimenodeVo> nodes, CollectRewardCell box) => nodes.FindIndex(node => node.p_second == box.GetData()!.p_second);

    void AddBox(CollectTimenodeVo node, Vector3 position)
    {
        var box = m_rewardtemplateGo.Clone(m_rewardpos).Add<CollectRewardCell>();
        box.Node.Active = true;
        box.Node.LocalPosition = position;
        box.SetData(node);
        m_rewards.Add(box);
    }

    /// <summary>Removes a parcel from the shelf. An old parcel slides to the pile, and a claimed one shrinks.</summary>
    void RemoveBox(Node box, COLLECT_RECENT_REWARD_UPDATE_TYPE reason)
    {
        UITween tween = reason == COLLECT_RECENT_REWARD_UPDATE_TYPE.REFRESH_TIME
            ? Slide(box, m_rewardpos.ToLocal(m_bigrewardBtn.Position))
            : UIUtils.addScaleTween(box, 0, ShrinkTime, 0, 1, ShrunkScale, TweenMethod.Linear, false);
        tween.SetFinished(box.Destroy);
    }

    static UITweenPosition Slide(Node box, Vector3 to) => UIUtils.addpositionTween(box, 0, 0, TweenMethod.Linear, SlideTime, box.LocalPosition, to, false);
}

/// <summary>A delivered reward that the player can claim, shown as a parcel on the shelf.</summary>
[Template("Collect/CollectWnd", "leftbottom/reward/clippanel/rewardpos/singleRewardCell")]
public sealed partial class CollectRewardCell : BaseComponent
{
    [Node("rewardBtn")] Node m_rewardBtn;
    CollectTimenodeVo? m_data;

    public CollectTimenodeVo? GetData() => m_data;

    public void SetData(CollectTimenodeVo node)
    {
        m_data = node;
        m_rewardBtn.OnClick(() => CollectManager.Instance.send_collect_recv_recent_reward_c2s(node.p_second));
    }
}

[Template("Collect/CollectWnd", "lefttop/arrivalrecord")]
public sealed partial class CollectRecordUI : RecordUI
{
    protected override RecordCell MakeCell(Node node) => node.Add<CollectRecordCell>();
}

[Template("Collect/CollectWnd", "lefttop/arrivalrecord/recordcontent/RecordContentCell")]
public sealed partial class CollectRecordCell : RecordCell
{
    protected override string WaitingText(Arrival arrival, int left) =>
        Text("COLLECT_RECORD_WILL_ARRIVE_STR", left, ServerDataTimeManager.Instance.getDateTimeStr(left));

    protected override string Come(Arrival arrival) => Text(arrival.IsFirstGoOut ? "COLLECT_RECORD_HADSETOUT_STR" : "COLLECT_HAD_ARRIVED_STR");
}

/// <summary>A boat without a hero's portrait. The goods on it are visible until it has landed.</summary>
[Template("Collect/CollectWnd", "infonode/flynode/FlyCell")]
public sealed partial class CollectCarCell : RiverBoat
{
    [Node("flysp/goods")] Node m_goodsform;

    protected override int Drop => 100;
    protected override float LandedScale => 1;

    static CollectManager Manager => CollectManager.Instance;

    public CollectTimenodeVo? GetFlyData() => Trip as CollectTimenodeVo;

    public void SetFlyData(CollectTimenodeVo node) => Begin(node);

    protected override void OnPhase(Phase course) => m_goodsform.Active = course == Phase.FLY_IN;

    protected override Times ReadTimes() => new(Manager.GetAutoFlyInTime(), Manager.GetAutoFlyTurnTime(), 0, Manager.GetAutoFlyStayTime());
}
