/*
 * Presents one rival as a tappable mirror and plays its entry, exit and victory animations on
 * request. SetRoleCellGo supplies the figure once, then initCell fills in the rival's data. A tap
 * opens the fight window, unless the rival belongs to the list from before a promotion.
 */
namespace Client;

/// <summary>Shows a rival of the arena in a mirror. The mirror is cracked if the player has beaten the rival.</summary>
[Template("Mirror/MirrorRoleCell")]
public sealed partial class MirrorRoleCell : NewQorBaseCell<MirrorRivalVo>
{
    [Node("guidewd")] UIWidget m_guidewd;
    [Node("bgtex")] Node m_bgform;
    [Node("bgtex")] HitBox m_collider;
    [Node("bgtex/heropos")] Node m_heropos;
    [Node("bgtex/nameLb")] UILabel m_nameLb;
    [Node("bgtex/levelLb")] UILabel m_levelLb;
    [Node("bgtex/fightnode/fightLb")] UILabel m_fightLb;
    [Node("bgtex/winnode")] Node m_winform;

    BaseRoleCell? m_rolecell;

    public override object? GetDataId() => m_data?.p_index;

    public bool IsBeaten => m_data?.GetIsWin() == true;
    /// <summary>
    /// Hidden cells, cells without data, beaten rivals and rivals of the previous list are all
    /// ruled out.
    /// </summary>
    public bool CanBeFought => Node.Active && m_data is { } rival && !rival.GetIsWin() && !rival.GetIsLast();

    public UIWidget GetGuildArea() => m_guidewd;

    public void SetRoleCellGo(Template template)
    {
        // Keeps a reused cell from getting a second figure on top of the first.
        if (m_rolecell is not null) return;
        m_rolecell = template.Create(m_heropos).Add<BaseRoleCell>();
        m_rolecell.OnChooseCellCall = _ => OnChoose();
    }

    /// <summary>
    /// Redraws without new data, because MirrorRivalVo is updated in place and m_data still refers
    /// to it.
    /// </summary>
    public void OnRivalRefresh() => initCell();

    public void PlayInAction(float delay, Action? end) => ShowAfterDelay(m_bgform, delay, () => Play(Node, "MirrorCell", end));

    public void PlayOutAction(Action? end) => Play(Node, "MirrorCell_chu", end);

    /// <summary>
    /// The idle state starts before the callback runs, so the mirror stays cracked while the caller
    /// goes on to a reward box or the next animation.
    /// </summary>
    public void PlayWinAction(Action? end) => Play(m_winform, "winnode", () =>
    {
        Play(m_winform, "winnode_idle", null);
        end?.Invoke();
    });

    protected override void registEvent() => m_bgform.OnClick(OnChoose);

    protected override void initCell()
    {
        m_rolecell?.SetData(new BaseData(m_data.p_role));
        m_rolecell?.SetTouchEnable(false);
        (m_nameLb.Text, m_levelLb.Text) = (m_data.p_role.rolename, Text("MIRROR_RANK_LAST_WIN_STR", m_data.p_acc_defense_win_times));
        m_fightLb.Text = NumberTexts.Of(m_data.p_fightforce);
        (m_winform.Active, m_collider.Enabled) = (IsBeaten, !IsBeaten);
        if (IsBeaten) Play(m_winform, "winnode_idle", null);
    }

    void OnChoose()
    {
        // Rivals from before a promotion are on show only for the celebration and can't be
        // challenged.
        if (!m_data.GetIsLast()) PopWindowManager.Instance.open(WndNameDefine.MIRROR_FIGHT_WND, [m_data]);
    }

    static void Play(Node node, string state, Action? end) => node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(state, end);
}
