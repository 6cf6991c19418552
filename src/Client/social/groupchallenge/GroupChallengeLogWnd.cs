/*
 * Shows the stored group records one at a time, with the members of the record and the heroes and
 * rewards of the chosen member. The window reads the records from GroupChallengeManager, sorts
 * them and keeps a position in the list. UpdatePanel draws the record at this position and then
 * selects a member through clickAction, which hands first the record and then the member to
 * GroupChallengeLogCon. Clicks on a member cell reach the same clickAction through the cell's
 * callback. When the manager publishes a change to the records, the window reads and sorts the
 * list again.
 */
namespace Client;

/// <summary>Shows the results of the player's groups in Undertown, one group at a time. The player can claim the rewards here.</summary>
public sealed partial class GroupChallengeLogWnd : BaseWnd
{
    const float HelpGap = 20;

    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template m_BaseHeroGo;
    [Node("NoneGo")] Node m_none;
    [Node("bg/helpBtn")] Node m_helpBtn;
    [Node("bg/LeftBtn")] Node m_leftBtn;
    [Node("bg/rightBtn")] Node m_rightBtn;
    [Node("LogInfoPanel")] Node m_panel;
    [Node("LogInfoPanel/TopNode/nameLb")] UILabel m_nameLb;
    [Node("LogInfoPanel/TopNode/timeLb")] UILabel m_timeLb;
    [Node("LogInfoPanel/LeftNode/{0..2}")] Node[] m_places;
    [Node("LogInfoPanel/LogCon")] Node m_conform;

    UILabel m_titleLb = null!;
    GroupChallengeLogCell[] m_cells = [];
    GroupChallengeLogCon m_con = null!;
    List<GCRecordVo> m_data = [];
    /// <summary>
    /// Position in the sorted m_data, not the ID of a record, so a new sort can put another record
    /// here. UpdatePanel brings it back into range.
    /// </summary>
    int m_index;

    public override void SetFrame(Template frame)
    {
        var node = AddFrame(frame, "GROUP_RECORD_BTN_STR");
        node.SiblingIndex = 0;
        // The title label is looked up at two paths, the second only if the first is missing. init
        // places the help button by this label, so SetFrame has to run before it.
        m_titleLb = (node.Find("shownode/titlenode/titleLb") ?? node.Child("shownode/titleLb")).Get<UILabel>()!;
    }

    protected override void OnArguments()
    {
        resetData();
        m_index = 0;
    }

    protected override void init()
    {
        // Converts the title's position into the space of the button's parent, since LocalPosition
        // is relative to that parent. With x = 100 and a title width of 80, the button lands at
        // 100 + 80 + 20 = 200.
        var position = m_helpBtn.Parent!.ToLocal(m_titleLb.Node.Position);
        m_helpBtn.LocalPosition = new Vector3(position.X + m_titleLb.Width + HelpGap, position.Y, 0);
        m_cells = [.. m_places.Select(static node => node.GetOrAdd<GroupChallengeLogCell>())];
        foreach (var cell in m_cells) cell.p_clickAction = clickAction;
    }

    protected override void registEvent()
    {
        m_con = m_conform.GetOrAdd<GroupChallengeLogCon>();
        // The registEvent of m_con passes this template on to its hero cells, so it has to be set
        // before that runs.
        m_con.SetHeroCellGo(m_BaseHeroGo);
        m_helpBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.GROUP_LOG]));
        m_leftBtn.OnClick(() => Browse(-1));
        m_rightBtn.OnClick(() => Browse(1));
        Subscribe(UpdateRecords, Event.GROUP_RECORD_ADD, Event.GROUP_RECORD_UPDATE, Event.GROUP_LOGRECORDCHANEG, Event.GROUP_CHALLENGE_REINIT);
        Subscribe(Event.GROUP_RECORD_DELETE, () =>
        {
            // The record on display may be the deleted one, so the window goes back to the first
            // record.
            m_index = 0;
            UpdateRecords();
        });
    }

    protected override void initWnd() => UpdatePanel();

    void UpdateRecords()
    {
        resetData();
        UpdatePanel();
    }

    /// <summary>
    /// Sorts the records: first those with unclaimed rewards (oldest first), then the active group's, then all others (latest first).
    /// </summary>
    void resetData()
    {
        // No copy is made here: the sort reorders the very list that GetRecordList returns.
        m_data = GroupChallengeManager.Instance.GetRecordList();
        m_data.Sort(static (one, other) => one.HasReward != other.HasReward ? other.HasReward.CompareTo(one.HasReward)
            : one.HasReward ? one.p_timestamp.CompareTo(other.p_timestamp) : Age(one).CompareTo(Age(other)));

        // Turns a timestamp into an ascending sort key. The timestamps 0, 100 and 200 give
        // int.MinValue, -100 and -200, so the order becomes 0, 200, 100.
        static int Age(GCRecordVo record) => record.p_timestamp == 0 ? int.MinValue : -record.p_timestamp;
    }

    void Browse(int by)
    {
        // May step outside the list for a moment; UpdatePanel clamps the index before using it.
        m_index += by;
        UpdatePanel();
    }

    void UpdatePanel()
    {
        // With three records, an index of 3 becomes 2. With no records the upper bound would be
        // -1, below the lower one, and Math.Clamp would throw; the inner Max keeps it at 0.
        m_index = Math.Clamp(m_index, 0, Math.Max(0, m_data.Count - 1));
        (m_none.Active, m_panel.Active) = (m_data.Count == 0, m_data.Count > 0);
        (m_leftBtn.Active, m_rightBtn.Active) = (m_index > 0, m_index < m_data.Count - 1);
        if (m_data.Count == 0) return;
        var record = m_data[m_index];
        m_nameLb.Text = GroupChallengeManager.Instance.getEntracneStr(record.p_entrance);
        // A timestamp of 0 means that the group is still going, so there is no date to format.
        m_timeLb.Text = record.p_timestamp == 0 ? Text("GROUP_LOGGOING_STR") : ServerDataTimeManager.Instance.formatTime("MM/dd HH:mm", record.p_timestamp);
        UpdateCells(record);
    }

    void UpdateCells(GCRecordVo record)
    {
        m_cells.Show(record.p_members);
        // Has to follow Show, because ShowReward checks the member that the cell holds by then.
        foreach (var cell in m_cells) cell.ShowReward(record.HasReward && record.p_timestamp != 0);
        // Prefers the player's own entry, because only that one offers the rewards. Falls back to
        // the first member, and selects nobody if the record has no members.
        if ((record.p_members.Find(static member => member.IsSelf) ?? record.p_members.FirstOrDefault()) is { } chosen) clickAction(chosen);
    }

    void clickAction(GCRecordMemberVo member)
    {
        foreach (var cell in m_cells) cell.SetChoose(cell.GetData() == member);
        // The record goes first, because the initCell of m_con combines the member with the record
        // set here.
        m_con.setAllData(m_data[m_index]);
        m_con.SetData(member);
    }
}

[Template("GroupChallenge/GroupChallengeLogCell")]
public sealed partial class GroupChallengeLogCell : NewQorBaseCell<GCRecordMemberVo>
{
    public Action<GCRecordMemberVo>? p_clickAction;

    [Node("bg")] Node m_bg;
    [Node("bg/type{0..2}")] UISprite[] m_types;
    [Node("bg/friendSp")] Node m_friend;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/Tips")] Node m_tips;
    [Node("bg/chooseBg")] Node m_choose;

    /// <summary>Shows a badge for an unclaimed reward, but only on the player's own entry.</summary>
    public void ShowReward(bool hasReward) => m_tips.Active = hasReward && m_data?.IsSelf == true;

    public void SetChoose(bool chosen) => m_choose.Active = chosen;

    /// <summary>
    /// Reads m_data at the time of the click, so a cell that now shows another record reports its
    /// current member.
    /// </summary>
    protected override void registEvent() => m_bg.OnClick(() => p_clickAction?.Invoke(m_data));

    protected override void initCell()
    {
        (m_nameLb.Text, m_friend.Active) = (m_data.p_role.rolename, m_data.IsFriend);
        // A missing result counts as 0, which is None. The results [1, 2] give shengli, shibai
        // and, for the third sprite, weishengli.
        foreach (var (outpost, sprite) in m_types.Index()) sprite.SpriteName = GroupResult.Sprite(m_data.p_battle_result.ElementAtOrDefault(outpost));
    }
}

static class GroupResult
{
    public const byte None = 0, Won = 1;

    public static string Sprite(byte result) => result switch { Won => "shengli", None => "weishengli", _ => "shibai" };
}

/// <summary>Shows the heroes of a group member, and below them the rewards or a button to return to the active group.</summary>
[Template("GroupChallenge/GroupChallengeLogCon")]
public sealed partial class GroupChallengeLogCon : NewQorBaseCell<GCRecordMemberVo>
{
    const float LowRowY = -40;

    [Node("RightNode")] Node m_right;
    [Node("RightNode/{0..2}")] Node[] m_places;
    [Node("BottomNode")] Node m_bottom;
    [Node("BottomNode/RewardNode")] Node m_reward;
    [Node("BottomNode/RewardNode/BtnNode")] Node m_rewardBtn;
    [Node("BottomNode/RewardNode/TeamPoint/teamLabel")] UILabel m_teamLb;
    [Node("BottomNode/RewardNode/FriendPoint/friendLabel")] UILabel m_friendLb;
    [Node] UILabel paidLb;
    [Node("BottomNode/LookNode")] Node m_look;
    [Node("BottomNode/LookNode/BtnNode")] Node m_lookBtn;

    GroupChallengeLogCoCell[] m_cells = [];
    Template m_BaseHeroGo = null!;
    /// <summary>
    /// The record that the shown member belongs to. setAllData has to set it before SetData, since
    /// initCell reads it without a null check.
    /// </summary>
    GCRecordVo m_LogData = null!;

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public void SetHeroCellGo(Template hero) => m_BaseHeroGo = hero;

    public void setAllData(GCRecordVo record) => m_LogData = record;

    protected override void registEvent()
    {
        m_cells = [.. m_places.Select(static node => node.GetOrAdd<GroupChallengeLogCoCell>())];
        foreach (var cell in m_cells) cell.SetHeroCellGo(m_BaseHeroGo);
        // Sends only the request, for the record shown at the time of the click. The window
        // redraws when the record events arrive.
        m_rewardBtn.OnClick(() => Groups.send_group_challenge_recv_reward_c2s(m_LogData.p_groupid));
        m_lookBtn.OnClick(static () =>
        {
            Groups.OnGoEnterGroupChallenge(false, 0);
            PopWindowManager.Instance.hide(WndNameDefine.GROUP_CHALLENGE_LOG_WND, false);
        });
    }

    protected override void initCell()
    {
        // Without the test for 0, a record with group ID 0 would match whenever GetGroupId returns
        // 0.
        var isActive = m_LogData.p_timestamp == 0 && m_LogData.p_groupid != 0 && m_LogData.p_groupid == Groups.GetGroupId();
        // Needs a timestamp other than 0 while isActive needs 0, so the reward and the return
        // button never show together.
        var waits = m_LogData.p_timestamp != 0 && m_data.IsSelf && m_LogData.HasReward;
        m_bottom.Active = isActive || waits;
        m_look.Active = isActive;
        m_reward.Active = waits;
        // Without the bottom row, the heroes move to LowRowY.
        m_right.LocalPosition = new Vector3(0, isActive || waits ? 0 : LowRowY, 0);
        (m_teamLb.Text, m_friendLb.Text) = ($"{m_LogData.p_group_point}", $"{m_LogData.p_goodwill}");
        paidLb.Node.Active = m_LogData.p_timestamp != 0 && m_data.IsSelf && m_LogData.HasUnpaidVictories;
        m_cells.Show(m_data.p_heros);
    }
}

[Template("GroupChallenge/GroupChallengeLogCoCell")]
public sealed partial class GroupChallengeLogCoCell : QorBaseCell
{
    [Node("HeroNode")] Node m_heroform;
    [Node("FriendNode/Label")] UILabel m_pointLb;

    BaseHeroCell m_hero = null!;

    /// <summary>
    /// Creates the hero cell that SetData fills, so it has to run first, and only once, as each
    /// call creates another cell.
    /// </summary>
    public void SetHeroCellGo(Template hero) => m_hero = hero.Create(m_heroform).Add<BaseHeroCell>();

    public override void SetData(object data)
    {
        var hero = (GCRecordHeroVo)data;
        m_hero.SetData(new BaseData(hero.p_ori_hero, null));
        m_pointLb.Text = $"{hero.p_group_point}";
    }
}
