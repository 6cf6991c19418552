namespace Client;

/// <summary>A rival's mirror, which is cracked once the rival is beaten.</summary>
[Template("Mirror/MirrorRoleCell")]
public sealed partial class MirrorRoleCell : QorBaseCell
{
    [Node("guidewd")] UIWidget m_guidewd;
    [Node("bgtex")] Node m_bgform;
    [Node("bgtex")] HitBox m_collider;
    [Node("bgtex/heropos")] Node m_heropos;
    [Node("bgtex/nameLb")] UILabel m_nameLb;
    [Node("bgtex/levelLb")] UILabel m_levelLb;
    [Node("bgtex/fightnode/fightLb")] UILabel m_fightLb;
    [Node("bgtex/winnode")] Node m_winform;
    [Node("bgtex/winnode/win/Label")] UILabel m_winLb;

    MirrorRivalVo? m_data;
    BaseRoleCell? m_rolecell;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_index;

    public bool IsBeaten => m_data?.GetIsWin() == true;
    public bool CanBeFought => Node.Active && m_data is { } rival && !rival.GetIsWin() && !rival.GetIsLast();

    public UIWidget GetGuildArea() => m_guidewd;

    public void SetRoleCellGo(Template template)
    {
        if (m_rolecell is not null) return;
        m_rolecell = template.Create(m_heropos).Add<BaseRoleCell>();
        m_rolecell.OnChooseCellCall = _ => OnChoose();
    }

    public override void SetData(object data)
    {
        m_data = (MirrorRivalVo)data;
        Draw(m_data);
    }

    public void OnRivalRefresh()
    {
        if (m_data is not null) Draw(m_data);
    }

    public void PlayInAction(float delay, Action? end) => ComeIn(m_bgform, delay, () => Play(Node, "MirrorCell", end));

    public void PlayOutAction(Action? end) => Play(Node, "MirrorCell_chu", end);

    public void PlayWinAction(Action? end) => Play(m_winform, "winnode", () =>
    {
        Play(m_winform, "winnode_idle", null);
        end?.Invoke();
    });

    protected override void onCreated()
    {
        m_bgform.OnClick(OnChoose);
        m_winLb.Text = Text("MIRROR_WIN_STR");
    }

    void Draw(MirrorRivalVo rival)
    {
        m_rolecell?.SetData(new BaseData(rival.p_role));
        m_rolecell?.SetTouchEnable(false);
        (m_nameLb.Text, m_levelLb.Text) = (rival.p_role.rolename, Text("MIRROR_RANK_LAST_WIN_STR", rival.p_acc_defense_win_times));
        m_fightLb.Text = rival.p_fightforce.ToString(CultureInfo.InvariantCulture);
        (m_winform.Active, m_collider.Enabled) = (rival.GetIsWin(), !rival.GetIsWin());
        if (rival.GetIsWin()) Play(m_winform, "winnode_idle", null);
    }

    void OnChoose()
    {
        if (m_data is { } rival && !rival.GetIsLast()) PopWindowManager.Instance.open(WndNameDefine.MIRROR_FIGHT_WND, [rival]);
    }

    static void Play(Node node, string state, Action? end) => node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(state, end);
}
