using static Shared.ExploreDefine;

namespace Client;

/// <summary>Lets the player choose one of the items found, or none. The chosen item helps the team until the level ends.</summary>
public sealed partial class ExploreStuffActionWnd : BaseWnd
{
    [Argument] ExploreStuffActionWndData m_data;
    [Node("infonode/giveupBtn")] Node m_giveupBtn;
    [Node("infonode/actiontitle/titleLb")] UILabel m_titleLb;
    [Node("infonode/actionpos/team1")] Node m_team1;
    [Node("infonode/actionpos/team3")] Node m_team3;
    [Node("StuffActionCell")] Node m_cellGo;

    readonly List<ExploreStuffActionCell> m_cells = [];
    /// <summary>
    /// The ID of the item that the team received last. If the player chooses a random card, this is the item that the card reveals: the server sends
    /// the item first, and then confirms the choice.
    /// </summary>
    int m_receivedItemId;

    protected override void init() => m_hadbackfunc = true;

    protected override void initWnd()
    {
        m_titleLb.Text = Text(m_data.p_actiontype == EXPLORE_STUFF_ACTION_TYPE.SINGLE ? "EXPLORE_STUFF_TITLE_ARM_ACTION" : "EXPLORE_STUFF_TITLE_CHOOSE_ARM_ACTION");
        var total = m_data.p_stuff_ids.Count;
        m_receivedItemId = 0;
        m_team1.Active = total == 1;
        m_team3.Active = total != 1;
        m_giveupBtn.Active = false;
        for (var i = 1; i <= total; i++) CreateCell(i);
    }

    public override void reOpenWnd(object?[]? list)
    {
        m_cells.ForEach(static cell => cell.Node.Destroy());
        m_cells.Clear();
        base.reOpenWnd(list);
        DealCards();
    }

    /// <param name="index">The number of the card (counted from 1).</param>
    void CreateCell(int index)
    {
        var cell = m_cellGo.Clone(GetActionCellParent(index, m_data.p_stuff_ids.Count)).Add<ExploreStuffActionCell>();
        cell.p_chooseFunc = OnChooseCell;
        cell.Node.Active = true;
        cell.SetData(m_data.p_stuff_ids[index - 1]);
        m_cells.Add(cell);
    }

    Node GetActionCellParent(int index, int total) => (total == 1 ? m_team1 : m_team3).Child($"pos{total}_{index}");

    protected override void registEvent()
    {
        m_giveupBtn.OnClick(OnClickQuit);
        Subscribe(Event.EXPLORE_ADD_ADDITION, stuff => m_receivedItemId = stuff.p_stuff_id);
        Subscribe(Event.EXPLORE_UPDATE_ADDITION, stuff => m_receivedItemId = stuff.stuff_id);
        Subscribe(() => OnChosen(0), Event.EXPLORE_STUFF_ARMNEW_SUC, Event.EXPLORE_STUFF_ONLY_NEW_TIP);
        Subscribe(Event.EXPLORE_STUFF_CHOOSE_SUC, id => OnChosen(Math.Max(0, m_data.p_stuff_ids.IndexOf(id))));
        Subscribe(Event.EXPLORE_STUFF_DISCARD_SUC, () => OnChosen(-1));
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        DealCards();
    }

    void DealCards()
    {
        GuideManager.Instance.HideCurGuideShow();
        foreach (var cell in m_cells) cell.PlayInAction(0, cell == m_cells[^1] ? OnCardsDealt : null);
    }

    /// <summary>Called when all cards are visible. Shows the button for declining the offer.</summary>
    void OnCardsDealt()
    {
        m_giveupBtn.Active = true;
        GuideManager.Instance.ShowCurGuideShow(false);
    }

    /// <summary>Returns the card that the tutorial points at.</summary>
    /// <param name="index">The number of the card (counted from 1).</param>
    public UIWidget? GetGuideArea(int index) => m_cells.ElementAtOrDefault(index - 1)?.GetGuideArea();

    void OnChooseCell(int stuffId)
    {
        if (m_data.p_onlynewTip) Event.EXPLORE_STUFF_ONLY_NEW_TIP.Publish();
        else if (m_data.p_actiontype == EXPLORE_STUFF_ACTION_TYPE.SINGLE) ExploreManager.Instance.send_explore_stuff_arm_new_c2s();
        else ExploreManager.Instance.send_explore_stuff_options_choose_c2s(stuffId);
    }

    void OnClickQuit() => ExploreManager.Instance.send_explore_new_stuff_discard_c2s();

    /// <summary>Asks whether to leave the level. The back key does not decline the offered items.</summary>
    protected override void onClickBackFunc() => ExploreManager.Instance.QuitExplore();

    /// <summary>Plays the exit animations of all cards.</summary>
    /// <param name="chosen">The index of the card that was taken; -1 for none.</param>
    void OnChosen(int chosen)
    {
        m_giveupBtn.Active = false;
        foreach (var (i, cell) in m_cells.Index())
        {
            if (i == chosen && m_receivedItemId != 0 && m_data.p_stuff_ids[i] == 0) cell.PlayRevealAction(m_receivedItemId, onActionBack);
            else if (i == chosen) cell.PlayChooseAction(onActionBack);
            else cell.PlayUnChooseAction(chosen < 0 && i == m_cells.Count - 1 ? onActionBack : null);
        }
    }

    void onActionBack()
    {
        Hide();
        ExploreManager.Instance.OnTrigerUpdateCurSite();
    }
}
