namespace Client;

/// <summary>
/// Lets the player choose a portrait, frame or title. For the selected one, shows how long the player will own it, or how to get it.
/// </summary>
public abstract class ChooseWornWnd : BaseWnd
{
    /// <summary>The ID of the row in quest_goto_proto that opens an achievement.</summary>
    const int AchievementJumpId = 9;

    UILabel m_desLb = null!;
    UILabel m_limitLb = null!;
    UISprite m_excBtn = null!;
    UILabel m_BtnLb = null!;
    Node m_nowchooseGo = null!;
    WearableVo? m_nowVo;
    bool m_showLimit;

    protected QorGridList m_grid { get; private set; } = null!;

    /// <summary>The player's current portrait, frame or title. Null if the game does not know its ID.</summary>
    protected abstract WearableVo? Worn { get; }

    /// <summary>The ID of the player's current portrait, frame or title. This ID may be missing from the game's tables.</summary>
    protected abstract int WornId { get; }

    protected abstract string TimeText(int seconds);

    protected abstract void Wear(WearableVo chosen);

    protected abstract void ShowChosen(WearableVo chosen);

    protected abstract WornCell AddCell(Node node);

    /// <summary>
    /// The portraits, frames or titles to choose from. The list is read again after each change, because a new portrait, frame or title may have been
    /// unlocked.
    /// </summary>
    protected abstract IEnumerable<WearableVo> Choices { get; }

    protected override void initWnd()
    {
        m_grid.SetData([.. Choices]);
        ClickCell(null);
        RefreshOnChange(UpdateList);
    }

    void UpdateList()
    {
        m_grid.SetData([.. Choices], 0, needmove: false, needchangepos: false);
        ClickCell(m_nowVo);
    }

    protected override void init()
    {
        m_desLb = Node.Child("desLb").Get<UILabel>()!;
        m_limitLb = Node.Child("leveltimeLb").Get<UILabel>()!;
        m_excBtn = Node.Child("BtnNode").Get<UISprite>()!;
        m_BtnLb = Node.Child("BtnNode/Label").Get<UILabel>()!;
        m_nowchooseGo = Node.Child("NowChooseNode");
        m_grid = Node.Child("GuideNode/Node").Get<QorGridList>()!;
        m_grid.OnCreateCell += node => AddCell(node).m_ClickAction = ClickCell;
        m_grid.init();
    }

    protected override void registEvent() => m_excBtn.Node.OnClick(OnclickExcBtn);

    protected override void OnUpdate()
    {
        if (m_showLimit) m_limitLb.Text = TimeLeft(TimeText(m_nowVo!.getLimittime()));
    }

    /// <summary>Selects a portrait, frame or title and shows its details. If null, selects the player's current one.</summary>
    protected void ClickCell(WearableVo? chosen)
    {
        m_nowVo = chosen ?? Worn;
        m_showLimit = false;
        if (m_nowVo is null) return;
        foreach (var node in m_grid.Node.Children) node.Get<WornCell>()?.SetChosen(m_nowVo.p_id);
        UpdateRight(m_nowVo);
    }

    void UpdateRight(WearableVo chosen)
    {
        m_desLb.Text = chosen.Description;
        var canAct = !chosen.p_lock || chosen.p_achieveid != 0;
        m_excBtn.SpriteName = canAct ? "anniu_2" : "anniu_1";
        m_excBtn.Node.GetOrAdd<HitBox>().Enabled = canAct;
        m_BtnLb.Text = Text(!chosen.p_lock ? "SETTING_EXCHANGE_STR" : canAct ? "TASK_GOTO_STR" : "GUIDE_NOTAWAILIABLE_STR");
        m_limitLb.Node.Active = !chosen.p_lock;
        m_showLimit = !chosen.p_lock && chosen.p_lefttime >= 1;
        if (!m_showLimit) m_limitLb.Text = TimeLeft(Text("SETTING_FOREVER_STR"));
        var isWorn = chosen.p_id == WornId;
        (m_excBtn.Node.Active, m_nowchooseGo.Active) = (!isWorn, isWorn);
        ShowChosen(chosen);
    }

    void OnclickExcBtn()
    {
        if (m_nowVo is not { } chosen) return;
        if (!chosen.p_lock) Wear(chosen);
        else if (chosen.p_achieveid != 0) TaskManager.Instance.openOtherWnd(AchievementJumpId, [chosen.p_achieveid]);
    }

    static string TimeLeft(string time) => $"{Text("BUILD_LEVELTIME_STR")} {time}";
}

public abstract class WornCell : NewQorBaseCell<WearableVo?>
{
    /// <summary>The ID of the portrait, frame or title that the window shows.</summary>
    protected int m_chooseid { get; private set; } = -1;

    public Action<WearableVo>? m_ClickAction { get; set; }

    public override object? GetDataId() => m_data?.p_id;

    public void SetChosen(int id)
    {
        m_chooseid = id;
        if (m_data is not null) setChoseBg(m_data.p_id == id);
    }

    protected abstract void setChoseBg(bool isChosen);

    protected override void initCell() => SetChosen(m_chooseid);

    protected override void registEvent()
    {
        Node.GetOrAdd<QorDragScrollView>();
        Node.OnClick(() => m_ClickAction?.Invoke(m_data!));
    }
}
