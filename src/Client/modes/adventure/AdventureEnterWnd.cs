using System.Numerics;
using static Client.Event;

namespace Client;

/// <summary>Which tower: they stand side by side.</summary>
public sealed partial class AdventureEnterWnd : BaseWnd
{
    const int EXPLOREINSTANCE_WIDTH = 322, Adventure = 2;

    [Node("top")] Node m_topform;
    [Node("host/talkLb")] UILabel talkLb;
    [Node("startpos")] Node m_startPos;
    [Node("ExploreInstanceCell")] Node m_instanceCellGo;

    /// <summary>The servers have told everything anew.</summary>
    public void TakeRecords()
    {
        if (GetIsBaseWndTriggerComplete()) initInstanceCells();
    }

    protected override void init()
    {
        AddTitleBar(m_topform).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL, 0, 0);
        base.init();
    }

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text(challenge_type_proto.Instance.FindById(Adventure)?.name ?? ""));

    protected override void initWnd()
    {
        initInstanceCells();
        BrindleSDK.show_placement("boss");
    }

    void initInstanceCells()
    {
        foreach (var old in m_startPos.Children.ToArray()) old.Destroy();
        foreach (var (i, entrance) in AdventureManager.Instance.GetAllEntranceDatas().Index())
        {
            var node = m_instanceCellGo.Clone(m_startPos);
            node.Active = true;
            node.LocalPosition = new Vector3(i * EXPLOREINSTANCE_WIDTH, 0, 0);
            node.Add<ExploreInstanceCell>().SetData(entrance);
        }
    }
}

/// <summary>The poster of a tower, with the time for which it is open or closed.</summary>
[Template("Adventure/ExploreInstanceCell")]
public sealed partial class ExploreInstanceCell : QorBaseCell
{
    [Node("iconsp")] UISprite iconsp;
    [Node("iconsp/namebgsp/nameLb")] UILabel nameLb;
    [Node("iconsp/opennode")] Node opennode;
    [Node("iconsp/opennode/timeLb")] UILabel timeLb;
    [Node("iconsp/assistant")] Node assistant;
    [Node("iconsp/assistant/chooseBtn")] Node chooseBtn;
    [Node("iconsp/assistant/chooseBtn/btnLb")] UILabel assistantLb;

    readonly Pulse second = new();
    AdventureEntranceVo m_data = null!;

    public override object GetData() => m_data;
    public override object GetDataId() => m_data.p_id;

    public override void SetData(object data)
    {
        m_data = (AdventureEntranceVo)data;
        var row = instance_explore_proto.Instance.FindById(m_data.p_id);
        (iconsp.SpriteName, nameLb.Text) = (row?.icon ?? "", Text(row?.name ?? ""));
        InitLeftTime();
        Follow(InitAssistantUI, ADVENTURE_ASSIST_DELETE, ADVENTURE_ASSIST_ISNEW);
    }

    protected override void onCreated()
    {
        base.onCreated();
        iconsp.Node.GetOrAdd<QorDragScrollView>();
        iconsp.Node.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.ADVENTURE_WND, [m_data]));
        chooseBtn.OnClick(() => AdventureManager.Instance.DoShowAssistInfoWnd(m_data.p_id, 0));
        assistantLb.Text = Text("ADVENTURE_ASSISTANT_STR");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (second.Beats(World.Clock.Delta)) InitLeftTime();
    }

    void InitLeftTime()
    {
        UIUtils.SetLit(iconsp, m_data.GetIsRealOpen());
        opennode.Active = !m_data.GetIsOftenOpen();
        timeLb.Text = Text(m_data.GetIsOpen() ? "ADVENTURE_CLOSE_LEFT_TIME_STR" : "ADVENTURE_OPEN_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(m_data.GetLeftTime()));
    }

    void InitAssistantUI() => assistant.Active = AdventureManager.Instance.GetHadAssistInAdventureOwnId(m_data.p_id);
}
