/*
 * Lists the chests of the current level and shows for each whether it is locked, ready or opened.
 * The window holds the data, and its cells query it through two callbacks. A click only sends a
 * request; the cell changes when the event for the received chest arrives. A change of the guild's
 * score makes all cells check their state again.
 */
namespace Client;

/// <summary>The chests of a Storm Hunt. The guild's total score unlocks them, and each participant can open every chest once.</summary>
public sealed partial class GuildMysterBoxWnd : BaseWnd
{
    [Argument] GuildMysteryEnterData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("infonode/contentview/content")] QorGridList m_grid;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILDMYSTERSY_TITLE_STR").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node =>
        {
            // A node that already has its cell is left alone, so it never gets a second one.
            if (node.Get<GuildMysterBoxCell>() is not null) return;
            var cell = node.Add<GuildMysterBoxCell>();
            (cell.p_isArrived, cell.p_hadGet) = (m_data.GetIsArriveCanGetProgress, m_data.GetIsHadGetBox);
            // The template and both callbacks must be set before SetData, which creates the
            // rewards and shows the state.
            cell.SetBaseItemCellTemplate(itemCell);
        };
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(Event.GUILDMYSTERY_ADD_RECV_BOX, message =>
        {
            // The data must change first, because OnBoxRecved asks it through p_hadGet. If the
            // grid has no cell for the chest, only the data changes.
            m_data.OnAddRecvBox(message);
            (m_grid.GetCellById(message.receive_boxid) as GuildMysterBoxCell)?.OnBoxRecved();
        });
        // This only redraws; GuildMysterWnd writes the new score into the data on the same event.
        Subscribe(Event.GUILDMYSTERY_GUILDSCORE_UPDATE, () => m_grid.GetAllCells().OfType<GuildMysterBoxCell>().ToList().ForEach(static cell => cell.OnBoxRecved()));
    }

    protected override void initWnd() =>
        m_grid.SetData([.. guild_mystery_box_proto.Instance._table.Where(row => row.own_levelId == m_data.p_cur_levelId).Select(static row => row.Number).Order().Cast<object>()]);
}

public sealed partial class GuildMysterBoxCell : QorBaseCell
{
    /// <summary>
    /// Rewards run to the left: indexes 0, 1 and 2 stand at 0, -126 and -252.
    /// </summary>
    const int RewardStep = 126;

    public Func<int, bool>? p_isArrived;
    public Func<int, bool>? p_hadGet;

    [Node("rewardpos")] Node m_rewardpos;
    [Node("progressLb")] UILabel m_progressLb;
    [Node("getBtn")] Node m_getBtn;
    [Node("uncomplete")] Node m_uncomplete;
    [Node("CompleteSp")] Node m_completeSp;

    readonly List<BaseItemCell> rewards = [];
    Template itemCell = null!;
    int m_boxId;

    public override object GetData() => m_boxId;
    public override object GetDataId() => m_boxId;

    public void SetBaseItemCellTemplate(Template template) => itemCell = template;

    public override void SetData(object data)
    {
        // The grid passes boxed row numbers, and each needs a row in the table.
        m_boxId = (int)data;
        var row = guild_mystery_box_proto.Instance.FindById(m_boxId)!;
        m_progressLb.Text = Text("GUILDMYSTERY_BOX_SCORE_STR", row.progress);
        rewards.Show(ItemRow.Items(row.rewards), i =>
        {
            var cell = itemCell.Create(m_rewardpos).Add<BaseItemCell>();
            cell.Node.LocalPosition = new Vector3(-RewardStep * i, 0, 0);
            return cell;
        });
        OnBoxRecved();
    }

    public void OnBoxRecved()
    {
        // A missing callback counts as false. Opened wins over arrived, so exactly one of the
        // three nodes is active.
        var (isOpened, isArrived) = (p_hadGet?.Invoke(m_boxId) == true, p_isArrived?.Invoke(m_boxId) == true);
        m_completeSp.Active = isOpened;
        m_getBtn.Active = !isOpened && isArrived;
        m_uncomplete.Active = !isOpened && !isArrived;
    }

    protected override void onCreated() => m_getBtn.OnClick(() => GuildMysteryManager.Instance.send_guild_myster_recv_box_c2s(m_boxId));
}
