/*
 * Draws the rows of the log's three lists. For tasks and events, initCell calls Show, which fills
 * the texts and rewards and then calls the subclass's UpdateCell for the state; reward rows do the
 * same on their own. A task carries its state in its data, while events and rewards ask
 * FlexibleManager and subscribe to its events to stay current. A tap on a claim button only sends
 * a request, and the row changes when new data arrives.
 */
using static Client.Event;

namespace Client;

/// <summary>A row in the log of the event dungeon, with up to four rewards.</summary>
[Template("Flexible/LedgerEntry")]
public abstract partial class FlexibleLogCell<T> : NewQorBaseCell<T>
{
    [Node("bg")] Node bg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/desLb")] UILabel desLb;
    [Node("bg/Comlete")] protected Node Comlete;
    [Node("bg/Comlete/Label")] protected UILabel progressLb;
    [Node("bg/CompleteSp")] protected Node CompleteSp;
    [Node("bg/BtnNode")] protected UISprite BtnNode;
    [Node("bg/BtnNode/Label")] protected UILabel btnLb;
    [Node("bg/Rewardnode/{0..3}")] Node[] rewardnodes;
    [Node("bg/Rewardnode/{0..3}/icon")] UISprite[] m_rewardids;
    [Node("bg/Rewardnode/{0..3}/Label")] UILabel[] m_rewardnums;

    /// <summary>
    /// Called at the end of Show, after the common parts are filled. It must set the button, the
    /// progress and the done mark each time, so that nothing remains from an earlier state.
    /// </summary>
    protected abstract void UpdateCell();
    protected abstract void onClickBtn();

    protected override void registEvent()
    {
        bg.GetOrAdd<QorDragScrollView>();
        BtnNode.Node.OnClick(onClickBtn);
    }

    /// <summary>
    /// Goes through all the slots, not just the rewards, so unused ones are hidden: with two
    /// rewards, slots 0 and 1 show and 2 and 3 do not. Rewards beyond the fourth are left out. In
    /// each reward's list the first number selects the icon and the second is the amount, so both
    /// must be present.
    /// </summary>
    protected void Show(string title, string text, List<IntegerList> rewards)
    {
        (nameLb.Text, desLb.Text) = (Text(title), Text(text));
        for (var i = 0; i < m_rewardids.Length; i++)
        {
            rewardnodes[i].Active = i < rewards.Count;
            if (i < rewards.Count) (m_rewardids[i].SpriteName, m_rewardnums[i].Text) = (ItemUtil.getRespath(rewards[i].list[0]), $"{rewards[i].list[1]}");
        }
        UpdateCell();
    }
}

/// <summary>A task at a site of the event dungeon.</summary>
[Template("Flexible/LedgerEntry")]
public sealed partial class FlexibleTargetCell : FlexibleLogCell<flexible_ins_t>
{
    const int ClaimButtonY = 0, GoButtonY = -20, ProgressY = 46;

    flexible_ins_target_protoItem? m_proto => flexible_ins_target_proto.Instance.FindById(m_data.protoid);

    protected override void initCell()
    {
        // Without a table row, Show is not called and so the state is not drawn either.
        if (m_proto is { } row) Show(row.titlestr, row.desstr, row.rewards);
    }

    protected override void UpdateCell()
    {
        // An unfinished task shows its progress and a button that leads to the site, an unclaimed
        // one only the claim button, and any other state only the done mark.
        var state = (TASK_STATE)m_data.state;
        Comlete.Active = state == TASK_STATE.UNFINISH;
        BtnNode.Node.Active = state is TASK_STATE.UNRECEIVED or TASK_STATE.UNFINISH;
        CompleteSp.Active = !BtnNode.Node.Active;
        if (!BtnNode.Node.Active) return;
        (BtnNode.SpriteName, btnLb.Text) = Comlete.Active ? ("anniu_2", Text("TASK_GOTO_STR")) : ("anniu_3", Text("TASK_COMPLETE_STR"));
        // The button sits lower for an unfinished task, at -20, to leave room for the progress at
        // 46. Both heights are set again on each update because the state may have changed.
        BtnNode.Node.LocalPosition = BtnNode.Node.LocalPosition with { Y = Comlete.Active ? GoButtonY : ClaimButtonY };
        Comlete.LocalPosition = Comlete.LocalPosition with { Y = ProgressY };
        (progressLb.Text, progressLb.Color) = (Text("COMMON_FENHAO_STR", m_data.value, m_proto?.target), ColorDefine.UnFinishConditionColor);
    }

    protected override void onClickBtn()
    {
        // An unfinished task leads to the first site in to_levelId; an empty or missing list does
        // nothing. The argument true shows a message if the dungeon has closed.
        if (m_data.state == (int)TASK_STATE.UNRECEIVED) FlexibleManager.Instance.send_flexible_ins_recv_target_c2s(m_data.protoid);
        else if (m_data.state == (int)TASK_STATE.UNFINISH && m_proto?.to_levelId is [var site, ..]) FlexibleManager.Instance.GoToFlexibleLevel(site, true);
    }
}

/// <summary>An event in the event dungeon that has happened or is still to come.</summary>
[Template("Flexible/LedgerEntry")]
public sealed partial class FlexibleEventCell : FlexibleLogCell<flexible_ins_event_protoItem>
{
    int Id => m_data.Number;

    protected override void initCell() => Show(m_data.titlestr, m_data.desstr, m_data.rewards);

    protected override void registEvent()
    {
        base.registEvent();
        // The event carries the ID of the story that changed. Id is read when it arrives, so the
        // row reacts for the story it holds at that moment.
        Subscribe(FLEXIBLE_EVENTUPDATE, story =>
        {
            if (story == Id) UpdateCell();
        });
    }

    protected override void UpdateCell()
    {
        // The three marks exclude each other, and the finished list is asked first: an event in
        // both lists still shows the claim button. One in neither list shows the text for an event
        // that is still to come.
        BtnNode.Node.Active = FlexibleManager.Instance.inFinishEvents(Id);
        CompleteSp.Active = !BtnNode.Node.Active && FlexibleManager.Instance.inRecvedEvents(Id);
        Comlete.Active = !BtnNode.Node.Active && !CompleteSp.Active;
        BtnNode.SpriteName = "anniu_3";
        btnLb.Text = Text("TASK_COMPLETE_STR");
        progressLb.Text = Text("TASK_NORMAL_STR");
        // Both can sit at 0 because only one of them is visible at a time.
        foreach (var mark in (Node[])[BtnNode.Node, Comlete]) mark.LocalPosition = mark.LocalPosition with { Y = 0 };
    }

    protected override void onClickBtn()
    {
        // The list is asked again at the tap, so nothing is sent if the reward is no longer
        // waiting.
        if (FlexibleManager.Instance.inFinishEvents(Id)) FlexibleManager.Instance.send_flexible_ins_recv_event_c2s(Id);
    }
}

/// <summary>The reward for reaching a certain number of points in the event dungeon.</summary>
[Template("Flexible/LedgerAward")]
public sealed partial class FlexibleRewardCell : NewQorBaseCell<flexible_ins_award_protoItem>
{
    [Node("bg")] Node bg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/Rewardnode/{0..2}")] Node[] slots;
    [Node("bg/UnFinishNode")] Node UnFinishNode;
    [Node("bg/CompleteSp")] Node CompleteSp;
    [Node("bg/BtnNode")] Node BtnNode;
    [Node("bg/BtnNode/Label")] UILabel btnLb;
    [Node("bg/desLb")] UILabel desLb;
    [Node("bg/ressp")] Node ressp;
    [Node("bg/tips")] Node tips;

    /// <summary>
    /// Must be set through setItemTemplate before init runs, because init creates the item cells
    /// from it.
    /// </summary>
    Template m_BaseItemCellGo = null!;
    BaseItemCell[] m_itemcells = [];
    SymbolLabel m_symbolInfo = null!;

    public void setItemTemplate(Template template) => m_BaseItemCellGo = template;

    public override void init()
    {
        // Creates one item cell per slot. initCell only fills or hides them, so new data needs no
        // new cells.
        m_itemcells = [.. slots.Select(slot => m_BaseItemCellGo.Create(slot).Add<BaseItemCell>())];
        m_symbolInfo = tips.GetOrAdd<SymbolLabel>();
        m_symbolInfo.setLabelAndSprite(desLb, ressp);
    }

    protected override void registEvent()
    {
        bg.GetOrAdd<QorDragScrollView>();
        // m_data is read at the tap, not here, so the request names the award that the row shows
        // then.
        BtnNode.OnClick(() => FlexibleManager.Instance.send_flexible_ins_recv_award_c2s(m_data.Number));
        // The state depends on both the points and the awards already claimed, so a change of
        // either redraws it.
        Subscribe(UpdateCell, FLEXIBLE_POINT_UPDATE, FLEXIBLE_AWARD);
    }

    protected override void initCell()
    {
        nameLb.Text = Text(m_data.titlestr);
        m_symbolInfo.text = Text("FLEXIBLE_LOGPOINTDES_STR", m_data.point);
        var items = ItemRow.Items(m_data.rewards);
        foreach (var (i, cell) in m_itemcells.Index())
        {
            // With two items, the third slot is hidden; items beyond the slots are not shown.
            cell.Node.Active = i < items.Count;
            if (cell.Node.Active) cell.SetData(items[i]);
        }
        UpdateCell();
    }

    /// <summary>
    /// At most one of the three marks is visible, since each one stands for a different state.
    /// </summary>
    void UpdateCell()
    {
        var state = FlexibleManager.Instance.getRewardType(m_data);
        UnFinishNode.Active = state == TASK_STATE.UNFINISH;
        CompleteSp.Active = state == TASK_STATE.HISTORY;
        BtnNode.Active = state == TASK_STATE.UNRECEIVED;
    }
}
