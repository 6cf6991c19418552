/*
 * Shows the seven-day check-in as a line of cells, one for each row of seven_checkin_proto.
 * SevenCheckInWnd creates the cells in initWnd and forwards events: a received reward goes to the
 * cell of its day, and a change of day refreshes them all. Each SevenCheckInCell asks
 * SevenCheckinManager for its state and sends its own claim. SetItemTemplateCell must run before
 * SetData, which fills the reward cell created there.
 */
using static Shared.ActivityDefine;

namespace Client;

public sealed partial class SevenCheckInWnd : BaseWnd
{
    const int Step = 138;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("contentnode/content")] Node m_cellpos;
    [Node("contentnode/content/SevenCheckInCell")] Node m_cell;

    readonly List<SevenCheckInCell> m_checkInCells = [];

    protected override void registEvent()
    {
        // If no cell has the received day, Find returns null and the event has no effect here.
        Subscribe(Event.SEVEN_CHECKIN_ADD_RECVE, msg => m_checkInCells.Find(cell => cell.Day == msg.recved_day)?.OnAddRecve());
        Subscribe(() => m_checkInCells.ForEach(static cell => cell.UpdateRewardState()), Event.LOGIN_DAY_CHANGE);
    }

    protected override void initWnd()
    {
        // Removes the cells of an earlier run, so that they do not pile up. The template m_cell is
        // not in the list and stays.
        foreach (var cell in m_checkInCells) cell.Node.Destroy();
        m_checkInCells.Clear();
        foreach (var (index, row) in seven_checkin_proto.Instance._table.OrderBy(static row => row.Number).Index())
        {
            var node = m_cell.Clone();
            // Places the cells from left to right in the order of Number: the third has index 2
            // and stands at x = 276.
            node.LocalPosition = new(index * Step, 0, 0);
            node.Active = true;
            var cell = node.Add<SevenCheckInCell>();
            cell.SetItemTemplateCell(itemCell);
            cell.SetData(row);
            m_checkInCells.Add(cell);
        }
    }
}

/// <summary>A day of the seven-day check-in. A click claims the day's reward.</summary>
[Template("Activity/SevenCheckInCell")]
public sealed partial class SevenCheckInCell : QorBaseCell
{
    const float EffectSeconds = 0.3f;

    [Node("choosewd")] Node m_choosewd;
    [Node("choosewd/effect")] Node m_effect;
    [Node("choosewd/effect1")] UIEffect m_highlight;
    [Node("choosewd/bg")] UISprite m_bgSp;
    [Node("choosewd/indexbgsp")] UISprite m_indexbgSp;
    [Node("choosewd/indexbgsp/indexsp")] UISprite m_indexSp;
    [Node("choosewd/rewardpos")] Node m_rewardpos;
    [Node("choosewd/cangetnode")] Node m_cangetnode;
    [Node("choosewd/cangetnode/cangetLb")] UILabel m_cangetLb;
    [Node("choosewd/hadgetnode")] Node m_hadgetnode;
    [Node("choosewd/hadgetnode/hadgetLb")] UILabel m_hadgetLb;

    seven_checkin_protoItem m_data = null!;
    BaseItemCell m_rewardcell = null!;

    static SevenCheckinManager CheckIns => SevenCheckinManager.Instance;

    /// <summary>
    /// The row's id has to be a number from 0 to 255, or the parse throws.
    /// </summary>
    public byte Day => byte.Parse(m_data.id);

    /// <summary>
    /// Asked from the manager at each read and not stored, so a redraw uses the manager's current
    /// state.
    /// </summary>
    RewardState State => (RewardState)CheckIns.GetRewardStateByDay(Day);
    bool IsReady => State == RewardState.CanAndNotGet;

    public void SetItemTemplateCell(Template itemCell)
    {
        m_rewardcell = itemCell.Create(m_rewardpos).Add<BaseItemCell>();
        // A click claims the reward. If the reward cannot be claimed, the click shows the item's details.
        m_rewardcell.onPriorityClick = _ =>
        {
            if (!IsReady) return true;
            Claim();
            return false;
        };
    }

    public override void SetData(object data)
    {
        m_data = (seven_checkin_protoItem)data;
        m_bgSp.SpriteName = $"qiandao_{Day}";
        // Only the first reward of the row is shown. Its list holds the item first and then the
        // count.
        var reward = m_data.rewards[0].list;
        m_rewardcell.SetData(ItemRow.Item(reward[0], reward[1]));
        UpdateRewardState();
    }

    public override object GetData() => m_data;

    public override object GetDataId() => (int)Day;

    /// <summary>Plays a short visual effect, and then shows the claimed reward.</summary>
    public void OnAddRecve()
    {
        m_effect.Active = true;
        CheckIns.Reward.ShowAfter(EffectSeconds);
        // Waits as long as the reward does, so the cell turns to its claimed look when the effect
        // ends and not before.
        DelayCall(EffectSeconds, () =>
        {
            m_effect.Active = false;
            UpdateRewardState();
        });
    }

    /// <summary>
    /// Draws one of three looks: ready, taken, or plain if the day is neither. The number sprite
    /// differs too: day 3 uses shuzi_03 when ready and shuzi_3 otherwise.
    /// </summary>
    public void UpdateRewardState()
    {
        var (isReady, isTaken) = (IsReady, State == RewardState.HadGet);
        foreach (var sprite in (ReadOnlySpan<UISprite>)[m_bgSp, m_indexbgSp, m_indexSp])
        {
            UIUtils.SetEnabledColor(sprite, !isTaken);
        }
        m_rewardcell.setIsGray(isTaken);
        (m_indexbgSp.SpriteName, m_indexSp.SpriteName) = isReady ? ("xuanzhong_shuzidi", $"shuzi_0{Day}") : ("zhengchang_shuzidi", $"shuzi_{Day}");
        m_cangetnode.Active = isReady;
        m_hadgetnode.Active = isTaken;
        m_highlight.Node.Active = isReady;
        if (isReady) m_highlight.play();
    }

    protected override void onCreated()
    {
        (m_cangetLb.Text, m_hadgetLb.Text) = (Text("COMMON_CAN_GET_STR"), Text("COMMON_HAD_GET_STR"));
        m_choosewd.OnClick(Claim);
    }

    /// <summary>
    /// Only sends the request. The cell changes later, when SEVEN_CHECKIN_ADD_RECVE arrives and the
    /// window calls OnAddRecve.
    /// </summary>
    void Claim() => CheckIns.send_seven_checkin_recv_c2s(Day);
}
