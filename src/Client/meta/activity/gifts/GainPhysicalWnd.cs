namespace Client;

/// <summary>Shows the three free meals of a day. Meals that are ready can be claimed, and the others show when they are served.</summary>
public sealed partial class GainPhysicalWnd : BaseWnd
{
    const float SlideTime = 0.5f;

    static readonly Vector3 slideOffset = new(256, 0, 0);

    [Node("contentnode/TitleNode/TitleLb")] UILabel m_titleLb;
    [Node("contentnode/desTitle")] UILabel m_desLb;
    [Node("contentnode/DoubleTitleLb")] UILabel m_doubleLb;
    [Node("contentnode/content/ThreeCheckInCell")] Node m_cellGo;
    [Node("contentnode/content/{0..2}")] Node[] slots;

    GainPhysicalCell[] CheckInlist = [];
    int clickindex;

    static BuyResonManager Meals => BuyResonManager.Instance;

    protected override void init() => m_cellGo.Active = false;

    protected override void registEvent()
    {
        Subscribe(Event.UPDATE_GAINPHYSICAL, changeAction);
        Subscribe(Event.TIMECHANGEEVENT, initWnd);
    }

    protected override void initWnd()
    {
        var isDouble = Meals.getGainPhysicalDouble(ServerDataTimeManager.Instance.getCurrentTimeStamp());
        (m_titleLb.Text, m_desLb.Text) = isDouble ? (Text("REWARD_TIMETITLEDOUBLE_STR"), Text("REWARD_TIMETIPSDOUBLE_STR")) : (Text("ACTIVITY_10_NAME"), Text("REWARD_TIMETIPS_STR"));
        m_doubleLb.Node.Active = isDouble;
        if (isDouble) m_doubleLb.Text = Meals.getTimeDetail();
        if (CheckInlist.Length == 0) CheckInlist = [.. slots.Select(MakeCell)];
        UpdateData();
    }

    GainPhysicalCell MakeCell(Node slot, int index)
    {
        var node = m_cellGo.Clone(slot);
        (node.Active, node.LocalPosition) = (true, Vector3.Zero);
        var cell = node.Add<GainPhysicalCell>();
        cell.setFunc(index, ClickFunc);
        return cell;
    }

    void ClickFunc(int index)
    {
        clickindex = index;
        Meals.send_gas_recv_c2s((byte)(index + 1));
    }

    void UpdateData()
    {
        var ready = Meals.getGainPhysicalCount();
        foreach (var (i, cell) in CheckInlist.Index())
        {
            var wait = i - ready;
            cell.UpdateInfoData(wait < 0, wait < 0 ? Meals.getGainPhysicalIsDouble(i) : Meals.testGainPhysicalValue(wait));
            cell.SetData(wait < 0 ? Text("PHYSICAL_TIMEARRIVE_STR") : Meals.getPhysicalStr(wait + 1));
        }
    }

    /// <summary>Slides the remaining meals forward after one has been claimed.</summary>
    void changeAction()
    {
        UpdateData();
        foreach (var cell in CheckInlist.Skip(clickindex)) addPostionTween(cell.Node, SlideTime, 0, slideOffset, Vector3.Zero, null, TweenMethod.EaseOut);
    }
}

[Template("Activity/GainPhysicalCell")]
public sealed partial class GainPhysicalCell : NewQorBaseCell<string>
{
    [Node("bg/Label")] UILabel m_timeLb;
    [Node("bg/BtnNode")] UISprite m_btnSp;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;
    [Node("bg/rewardpos/EffectNode")] UIEffect m_effect;
    [Node("bg/rewardpos/ItemNode/countLb")] UILabel m_countLb;
    [Node("bg/rewardpos/DoubleNode")] Node m_doubleNode;

    Action<int>? clickfunc;
    bool m_canreward, m_isdouble;
    int m_index;

    static int REWARDCOUNT => common_data_proto.Instance.Find(CommonValueDefine.COMMON_GAINPHYSICALCOUNT)?.value[0] ?? 0;

    public void setFunc(int i, Action<int> clickFunc) => (m_index, clickfunc) = (i, clickFunc);
    public void UpdateInfoData(bool reward, bool isdouble) => (m_canreward, m_isdouble) = (reward, isdouble);

    protected override void registEvent() => m_btnSp.Node.OnClick(ClickRewards);

    protected override void initCell()
    {
        m_timeLb.Text = m_data;
        m_effect.Node.Active = m_canreward;
        if (m_canreward) m_effect.play();
        (m_btnSp.SpriteName, m_btnLb.Text) = m_canreward ? ("anniu_3", Text("TASK_COMPLETE_STR")) : ("anniu_2", Text("REWARD_TIMENONARRIVAL"));
        m_doubleNode.Active = m_isdouble;
        m_countLb.Text = NumberTexts.Of(REWARDCOUNT);
    }

    void ClickRewards()
    {
        if (m_canreward) clickfunc?.Invoke(m_index);
        else FlyWordManager.Instance.showSystemTips(m_data);
    }
}

/// <summary>The meals that can be claimed, and the period in which meals give double stamina.</summary>
public sealed class GainPhySicalData
{
    const byte DoubleState = 2;

    byte[] m_pending_list = [];
    int m_startTime, m_endTime;

    public byte[] pending_list
    {
        get => m_pending_list;
        set
        {
            m_pending_list = value;
            Event.UPDATE_GAINPHYSICAL.Publish();
            ActivityManager.Instance.UpdateActivityTips((int)ActivityDefine.ActivityId.GAINPHYSICAL);
        }
    }

    public void initData(byte[] pending, int act_start_timestamp, int act_end_timestamp)
    {
        (m_startTime, m_endTime) = (act_start_timestamp, act_end_timestamp);
        pending_list = pending;
    }

    public void UpdatePendList(byte[] pending) => pending_list = pending;
    public void UpdateDateTime(gas_update_act_start_end_timestamp_s2c msg) => (m_startTime, m_endTime) = (msg.act_start_timestamp, msg.act_end_timestamp);

    public bool getHadGainPhysical() => getGainPhysicalCount() > 0;
    public int getGainPhysicalCount() => m_pending_list.Length;
    public int getGainPhysicalValue(int index) => m_pending_list[index];
    public bool IsDouble(int index) => getGainPhysicalValue(index) == DoubleState;

    /// <summary>Whether a meal at the given time gives double stamina. Always false if the period for double stamina is not running now.</summary>
    public bool getGainPhysicalDouble(int timestamp) => IsWithin(ServerDataTimeManager.Instance.getCurrentTimeStamp()) && IsWithin(timestamp);

    bool IsWithin(int time) => time >= m_startTime && time <= m_endTime;

    public string getTimeDetail() => Text("GAINPHYSICAL_DURATIONTIME_STR", ServerDataTimeManager.Instance.formatTime("yyyy.MM.dd", m_startTime),
        ServerDataTimeManager.Instance.formatTime("yyyy.MM.dd", m_endTime));
}
