using static Client.Event;

namespace Client;

/// <summary>Lets the player choose a tower.</summary>
public sealed partial class AdventureEnterWnd : BaseWnd
{
    const int EXPLOREINSTANCE_WIDTH = 322, AdventureChallengeId = 2;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("top")] Node m_topform;
    [Node("host/talkLb")] UILabel talkLb;
    [Node("startpos")] Node m_startPos;
    [Node("ExploreInstanceCell")] Node m_instanceCellGo;

    public void OnDataReplaced()
    {
        if (GetIsBaseWndTriggerComplete()) initInstanceCells();
    }

    protected override void init() => AddTitleBar(m_topform).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text(challenge_type_proto.Instance.FindById(AdventureChallengeId)?.name));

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
            var cell = node.Add<ExploreInstanceCell>();
            cell.ItemCell = itemCell;
            cell.SetData(entrance);
        }
    }
}

/// <summary>The poster of a tower. Shows the next floor with its special rewards, and the time until the tower opens or closes.</summary>
[Template("Adventure/ExploreInstanceCell")]
public sealed partial class ExploreInstanceCell : NewQorBaseCell<AdventureEntranceVo>
{
    const int ItemSpacing = 50;
    const float ItemScale = 0.42f;

    [Node("iconsp")] UISprite iconsp;
    [Node("iconsp/namebgsp/nameLb")] UILabel nameLb;
    [Node("iconsp/facts/floorLb")] UILabel floorLb;
    [Node("iconsp/facts/foesLb")] UILabel foesLb;
    [Node("iconsp/facts/finds")] Node finds;
    [Node("iconsp/facts/first")] Node first;
    [Node("iconsp/facts/first/prizes")] Node prizes;
    [Node("iconsp/opennode")] Node opennode;
    [Node("iconsp/opennode/timeLb")] UILabel timeLb;
    [Node("iconsp/assistant")] Node assistant;
    [Node("iconsp/assistant/chooseBtn")] Node chooseBtn;
    [Node("iconsp/assistant/chooseBtn/btnLb")] UILabel assistantLb;

    readonly IntervalTimer second = new();

    /// <summary>The template for items. Must be set before SetData is called.</summary>
    public Template? ItemCell { get; set; }

    public override object GetDataId() => m_data.p_id;

    protected override void initCell()
    {
        var row = instance_explore_proto.Instance.FindById(m_data.p_id);
        (iconsp.SpriteName, nameLb.Text) = (row?.icon ?? "", Text(row?.name));
        ShowFloor();
        InitLeftTime();
        RunNowAndOn(InitAssistantUI, ADVENTURE_ASSIST_DELETE, ADVENTURE_ASSIST_ISNEW);
    }

    protected override void registEvent()
    {
        iconsp.Node.GetOrAdd<QorDragScrollView>();
        iconsp.Node.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.ADVENTURE_WND, [m_data]));
        chooseBtn.OnClick(() => AdventureManager.Instance.DoShowAssistInfoWnd(m_data.p_id, 0));
        assistantLb.Text = Text("ADVENTURE_ASSISTANT_STR");
    }

    protected override void OnUpdate()
    {
        if (second.Tick(World.Clock.Delta)) InitLeftTime();
    }

    /// <summary>Shows the next floor to win, or the last floor if the player has won all of them.</summary>
    void ShowFloor()
    {
        var floors = instance_explore_level_proto.Instance._table.FindAll(row => row.own_id == m_data.p_id);
        var next = floors.Find(static floor => !AdventureManager.Instance.GetLevelPassRewardIsCanGet(floor.Number));
        first.Active = next is not null;
        if ((next ?? floors.LastOrDefault()) is not { } floor) return;
        floorLb.Text = $"{floor.index}/{floors.Count}";
        foesLb.Text = StageLeader.LevelText(ModeStages.IdOf(BattleType.INSTANCE_EXPLORE, floor.Number));
        ShowItems(floor.rewards.FindAll(static find => !IsOnEveryFloor(find.list[0])), finds);
        ShowItems(floor.first_rewards, prizes);
    }

    void ShowItems(List<IntegerList> things, Node row) => ItemRow.Show(ItemRow.Items(things), ItemCell, row, (0, ItemSpacing), ItemScale, hasCounts: false);

    /// <summary>
    /// Posters do not show items that every floor of every tower has as a reward, since they are no reason to choose one tower over another.
    /// </summary>
    static bool IsOnEveryFloor(int item) =>
        instance_explore_level_proto.Instance._table.TrueForAll(floor => floor.rewards.Exists(find => find.list[0] == item));

    void InitLeftTime()
    {
        UIUtils.SetEnabledColor(iconsp, m_data.GetIsRealOpen());
        opennode.Active = !m_data.GetIsOftenOpen();
        timeLb.Text = Text(m_data.GetIsOpen() ? "ADVENTURE_CLOSE_LEFT_TIME_STR" : "ADVENTURE_OPEN_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(m_data.GetLeftTime()));
    }

    void InitAssistantUI() => assistant.Active = AdventureManager.Instance.GetHadAssistInAdventureOwnId(m_data.p_id);
}
