/*
 * Lets the player pick a level from a drop-down list and sends the choice to the server on
 * confirmation. The window owns the selection; cells read it through one callback and report
 * clicks through another. OnChoose accepts only open levels, and then initWnd closes the list and
 * renews the label.
 */
namespace Client;

/// <summary>Selects the level of a new Storm Hunt. It determines how strong the boss is.</summary>
public sealed partial class GuildMysterSignupChooseWnd : BaseWnd
{
    [Node("infonode/LevelDrop/curLevelBtn")] Node m_curLevelBtn;
    [Node("infonode/LevelDrop/curLevelBtn/curchooseLb")] UILabel m_curchooseLb;
    [Node("infonode/bgsp")] Node m_list;
    [Node("infonode/bgsp/contentview/content")] QorGridList m_grid;
    [Node("infonode/preventarea")] Node m_preventarea;
    [Node("infonode/sureBtn")] Node m_sureBtn;
    [Node("infonode/quitBtn")] Node m_quitBtn;

    /// <summary>
    /// Starts with the manager's current level. Picking another one changes only this field until
    /// the confirm button sends it.
    /// </summary>
    int m_curchooseLevelId;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILDMYSTERY_OPEN_BTN_STR", GuildManager.HostSprite).SiblingIndex = 0;

    protected override void OnArguments() => m_curchooseLevelId = GuildMysteryManager.Instance.GetCurChooseLevelId();

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node =>
        {
            // The callback reads the field when it is called, so cells see later choices too.
            var cell = node.GetOrAdd<GuildMysterSignupChooseCell>();
            (cell.p_getCurChoose, cell.p_choose) = (() => m_curchooseLevelId, OnChoose);
        };
        m_grid.init();
    }

    protected override void registEvent()
    {
        m_curLevelBtn.OnClick(ShowList);
        // This area is active only together with the list, and a click on it closes the list
        // without a choice.
        m_preventarea.OnClick(HideList);
        m_sureBtn.OnClick(() => GuildMysteryManager.Instance.send_guild_myster_choose_c2s(m_curchooseLevelId));
        m_quitBtn.OnClick(Hide);
    }

    protected override void initWnd()
    {
        HideList();
        m_curchooseLb.Text = GuildMysterSignupChooseCell.NameOf(m_curchooseLevelId);
    }

    void ShowList()
    {
        (m_list.Active, m_preventarea.Active) = (true, true);
        // Filling the grid at each opening makes the cells compare themselves with the latest
        // selection.
        m_grid.SetData([.. guild_mystery_level_proto.Instance._table.Select(static row => row.Number).Order().Cast<object>()]);
    }

    void HideList() => (m_list.Active, m_preventarea.Active) = (false, false);

    void OnChoose(int level)
    {
        // A closed level gives a tip, and both the selection and the open list stay as they are.
        if (!GuildMysteryManager.Instance.GetLevelIdIsOpen(level))
        {
            Notify("GUILDMYSTERY_LEVEL_UNOPEN_STR");
            return;
        }
        m_curchooseLevelId = level;
        initWnd();
    }
}

public sealed partial class GuildMysterSignupChooseCell : QorBaseCell
{
    public Func<int>? p_getCurChoose;
    public Action<int>? p_choose;

    [Node("btnLb")] UILabel m_btnLb;
    [Node("cursp")] Node m_curSp;
    [Node("uncursp")] Node m_uncurSp;
    [Node("lucksp")] Node m_luckSp;

    int m_levelId;

    /// <summary>
    /// An unknown level gives an empty text. If the row has no outposts or the first has no leader,
    /// the level is shown as 0.
    /// </summary>
    public static string NameOf(int level) => guild_mystery_level_proto.Instance.FindById(level) is { } row
        ? $"{Text(row.name)}  {Text("COMMON_CHINA_LEVEL_STR", StageLeader.Of(row.boss_outpostIds.FirstOrDefault())?.level ?? 0)}" : "";

    public override object GetData() => m_levelId;
    public override object GetDataId() => m_levelId;

    public override void SetData(object data)
    {
        m_levelId = (int)data;
        m_btnLb.Text = NameOf(m_levelId);
        // Without a callback the comparison is false, so the cell appears as not selected.
        m_curSp.Active = p_getCurChoose?.Invoke() == m_levelId;
        m_uncurSp.Active = !m_curSp.Active;
        // Marks a level that is not open. The cell still reacts to clicks, and OnChoose refuses
        // it.
        m_luckSp.Active = !GuildMysteryManager.Instance.GetLevelIdIsOpen(m_levelId);
    }

    protected override void onCreated() => Node.OnClick(() => p_choose?.Invoke(m_levelId));
}
