/*
 * Runs the arena screen around m_data, the latest rival list. initWnd fills the labels, the rivals
 * and the reward boxes, and a tick every second keeps the countdown and the remaining attempts up
 * to date. After a victory the steps form a chain: ShowRivals plays the win animation, OnWinShown
 * may open a reward box, and OnBoxClosed or OnWinShown then calls PlayListAction. That last step
 * brings in the rivals, after a promotion by swapping the old list for the new one.
 */
namespace Client;

/// <summary>The arena: the current rivals, the player's progress towards the next grade, and buttons for the shop and the leaderboard.</summary>
public sealed partial class MirrorWnd : BaseWnd, IGuideWindow
{
    const float CellDelay = 0.1f, Gap = 18;

    [Argument] MirrorRivalListData m_data;
    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template m_baseRolePrefabGo;
    [Node("top")] Node m_topform;
    [Node("lefttop/lefttimenode/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("lefttop/lefttimenode/preaddtimesLb")] UILabel m_preaddtimesLb;
    [Node] UILabel ownLb;
    [Node("righttop/refreshnode/refreshtimeLb")] UILabel m_refreshtimeLb;
    [Node("infonode/contentview/content")] QorGridList m_grid;
    [Node("bottom/shopBtn")] Node m_shopBtn;
    [Node("bottom/rewardBtn")] Node m_rewardBtn;
    [Node("bottom/selfgrade")] Node m_selfgrade;
    [Node("bottom/selfgrade/gradesp")] UISprite m_gradeSp;
    [Node("bottom/reward")] Node m_rewardform;
    [Node("bottom/reward/winsLb")] UILabel winsLb;
    [Node("bottom/reward/progressbar")] UIProgressBar m_progressbar;
    [Node("bottom/reward/progressbar/pos_start")] Node m_startpos;
    [Node("bottom/reward/progressbar/pos_end")] Node m_endpos;
    [Node("bottom/reward/rewardbox")] Node m_rewardboxGo;

    readonly List<MirrorRewardBoxCell> m_rewardboxcells = [];
    /// <summary>
    /// Set once new rivals have been requested, so that the tick doesn't repeat the request every
    /// second while the countdown stays at zero.
    /// </summary>
    bool m_hadsendrefresh;
    /// <summary>Whether a reward box is being shown. The rivals appear when the player closes it.</summary>
    bool isBoxOpen;

    static MirrorManager Arena => MirrorManager.Instance;

    public int GetWinNum() => m_data.GetWinNum();

    /// <summary>Returns the area of the first rival whom the player can still fight, so that the tutorial can point at it.</summary>
    public UIWidget? GetGuildArea() => Cells.FirstOrDefault(static cell => cell.CanBeFought)?.GetGuildArea();

    IEnumerable<MirrorRoleCell> Cells => m_grid.GetAllCells().OfType<MirrorRoleCell>();

    /// <summary>
    /// New arguments bring a new list with its own countdown, so a request is allowed again.
    /// </summary>
    protected override void OnArguments() => m_hadsendrefresh = false;

    protected override void init()
    {
        AddTitleBar(m_topform, "MIRROR_TITLE_STR", ExplainDefine.ExplainType.MIRROR).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.HONOR);
        // The grid's own entry movement is on only for OTHER. For FIRST_OPEN and GRADE_UP,
        // PlayListAction animates the cells itself.
        m_grid.IsNeedFirstInMove = m_data.p_type == (byte)MirrorListOpenType.OTHER;
        m_grid.OnCreateCell += cell => cell.GetOrAdd<MirrorRoleCell>().SetRoleCellGo(m_baseRolePrefabGo);
        m_grid.init();
        // Stays hidden until initWnd has set the grade's sprite.
        m_selfgrade.Active = false;
    }

    protected override void registEvent()
    {
        m_shopBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.COMMON_SHOP_WND, [MallType.HONOR]));
        m_rewardBtn.OnClick(static () => RankManager.Instance.send_rank_infos_c2s((byte)RankDefine.RankType.MIRROR));
        m_gradeSp.Node.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.MIRROR_GRADE_WND));
        Subscribe(Event.MIRROR_FIGHT_TIMES_UPDATE, UpdateLeftTimes);
        Subscribe(Event.MIRROR_RIVAL_REFRESH, OnRivalRefresh);
        Subscribe(Event.MIRROR_CLOSE_REWARD, OnBoxClosed);
        EverySecond(() =>
        {
            UpdateCountdown();
            UpdateLeftTimes();
        });
    }

    protected override void initWnd()
    {
        m_selfgrade.Active = true;
        RoleUtil.SetRoleSmallGradeById(m_gradeSp, Arena.GetGrade());
        ownLb.Text = Text("MIRROR_OWN_STRENGTH_STR", MirrorFightWnd.OwnStrength);
        UpdateLeftTimes();
        UpdateCountdown();
        ShowRivals();
        ShowBoxes();
        BrindleSDK.show_placement("pvp");
    }

    protected override void realCloseWndSelfAll() => Arena.BackFromMirror();

    void UpdateLeftTimes()
    {
        m_lefttimeLb.Text = Text("MIRROR_LEFTTIMES_STR", Arena.GetLeftAttackTimes());
        // Has to follow the text change, because the second label is placed right after the first.
        // With the first at x = 40 and 120 wide, the second goes to 40 + 120 + 18 = 178.
        var x = m_lefttimeLb.Node.LocalPosition.X + m_lefttimeLb.Width + Gap;
        m_preaddtimesLb.Node.LocalPosition = m_preaddtimesLb.Node.LocalPosition with { X = x };
        var added = Arena.GetAddTimesLeftTime();
        m_preaddtimesLb.Node.Active = added > 0;
        if (added > 0) m_preaddtimesLb.Text = Text("MIRROR_ADD_CHALLENGE_TIMES", ServerDataTimeManager.Instance.getformatTimeLeftToChangeDay(), added);
    }

    /// <summary>
    /// Shows the time until the server provides new rivals, and requests them when this time is over. While another window covers this one, the
    /// request is postponed.
    /// </summary>
    void UpdateCountdown()
    {
        var left = m_data.GetLeftTime();
        m_refreshtimeLb.Text = ServerDataTimeManager.Instance.getOverDayInfoTime(left);
        // If another window is on top, the flag stays unset, so a later tick tries again and the
        // request goes out once this window is current.
        if (left > 0 || m_hadsendrefresh || PopWindowManager.Instance.getCurrentWnd() != MyWndname) return;
        m_hadsendrefresh = true;
        Arena.send_mirror_rival_list_c2s();
    }

    /// <summary>Shows the rivals. After a promotion, first shows the previous rivals once more, to celebrate the victory over one of them.</summary>
    void ShowRivals()
    {
        var shown = m_data;
        // Without a stored previous list, the new rivals are shown straight away.
        if (m_data.p_type == (byte)MirrorListOpenType.GRADE_UP && Arena.GetLastRivalList() is { } last)
        {
            shown = new MirrorRivalListData(last, true);
            // The rival fought last is marked as beaten here, so that IsBeaten holds for its cell
            // below and the win animation can play.
            shown.p_rival_list.Find(static rival => rival.p_index == Arena.GetLastFightIndex())?.SetIsWin();
        }
        m_grid.SetData([.. shown.p_rival_list]);
        // Looked up only after SetData, since the cell must already show the list that contains
        // the beaten rival.
        var won = m_data.IsVictory ? CellOf(Arena.GetLastFightIndex()) : null;
        // Cleared at once, so that filling the window again with the same data doesn't celebrate
        // the same victory twice.
        m_data.IsVictory = false;
        if (won?.IsBeaten == true) won.PlayWinAction(OnWinShown);
        else PlayListAction();
    }

    MirrorRoleCell? CellOf(byte index) => m_grid.GetCellById(index) as MirrorRoleCell;

    void OnWinShown()
    {
        // If a box opens, the chain pauses here and OnBoxClosed resumes it. Otherwise the rivals
        // follow immediately.
        isBoxOpen = Arena.DoOnOpenMirrorRewardWnd();
        if (!isBoxOpen) PlayListAction();
    }

    void OnBoxClosed()
    {
        // The event is ignored unless this window is waiting for a box, so other closings don't
        // restart the animations.
        if (isBoxOpen) PlayListAction();
        isBoxOpen = false;
    }

    void PlayListAction()
    {
        if (m_data.p_type == (byte)MirrorListOpenType.FIRST_OPEN) PlayEntry();
        if (m_data.p_type != (byte)MirrorListOpenType.GRADE_UP) return;
        // Only the first cell carries the callback. If each cell had it, ShowNewRivals would run
        // once per cell and restart the entry animation each time.
        var first = true;
        foreach (var cell in Cells)
        {
            cell.PlayOutAction(first ? ShowNewRivals : null);
            first = false;
        }
        // With no cells there is no exit animation to wait for, so the new list is shown directly.
        if (first) ShowNewRivals();
    }

    void ShowNewRivals()
    {
        m_grid.SetData([.. m_data.p_rival_list]);
        PlayEntry();
    }

    void PlayEntry()
    {
        // Cells enter one after another: index 0 with no delay, index 3 with a delay of 3 * 0.1 =
        // 0.3.
        foreach (var (index, cell) in Cells.Index()) cell.PlayInAction(index * CellDelay, null);
    }

    void OnRivalRefresh(mirror_rival rival)
    {
        // The data comes first, because the cell redraws from the rival object that this call
        // changes. An index that is not in the list or the grid is skipped.
        m_data.RivalRefresh(rival);
        CellOf(rival.index)?.OnRivalRefresh();
    }

    void ShowBoxes()
    {
        // Boxes are rebuilt from scratch, as their number and positions depend on the current
        // grade. Without this, each refill would add another set on top.
        m_rewardboxcells.ForEach(static cell => cell.Node.Destroy());
        m_rewardboxcells.Clear();
        // The maximum is at least 1, because it divides both the bar's value and the box spacing
        // below.
        var (wins, max) = (m_data.GetWinNum(), Math.Max(1, Arena.GetCurGradeMaxWinNum()));
        m_progressbar.Value = (float)wins / max;
        winsLb.Text = Text("COMMON_FENHAO_STR", wins, max);
        var (start, end) = (m_startpos.LocalPosition, m_endpos.LocalPosition);
        foreach (var box in Arena.GetBoxRewards())
        {
            var cell = m_rewardboxGo.Clone(m_rewardform).GetOrAdd<MirrorRewardBoxCell>();
            // Must be set before SetData, since the box calls it while filling itself to choose
            // between its two sprites. The default answers false for every number.
            cell.p_getHadMeetWin = needed => wins >= needed;
            cell.Node.Active = true;
            // Places the box in proportion to its victories. If the bar runs from x = 0 to 400 and
            // the maximum is 20, a box for 5 victories stands 400 / 20 * 5 = 100 to the right of
            // the start.
            cell.Node.LocalPosition = m_progressbar.Node.LocalPosition + start + new Vector3((end.X - start.X) / max * box.p_winnum, 0, 0);
            cell.SetData(box);
            m_rewardboxcells.Add(cell);
        }
    }
}
