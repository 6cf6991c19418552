/*
 * Shows the candidates of the current vote in a grid, and the winners of earlier votes in two
 * pooled lists of rows. onInitLoadCompleted prepares the grid and the pools, which initWnd then
 * fills from m_data. A tap on a vote button only sends a request. The display changes when
 * EXPEDITION_VOTE_SUC arrives: the window stores the new count in the candidate's
 * ExpeditionVoteVo, and the cells redraw from that object and from the player's own vote in
 * ExpeditionManager.
 */
namespace Client;

/// <summary>The vote for next week's lucky heroes, who will be stronger on the expedition. Also shows the winners of earlier votes.</summary>
public sealed partial class ExpeditionVoteWnd : BaseWnd
{
    const int RowHeight = 132;

    [Argument] ExpeditionVoteInfoData m_data;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Node("top")] Node top;
    [Node("leftmiddle/lastvote/titleLb")] UILabel lastLb;
    [Node("leftmiddle/lastvote/pos")] Node lastpos;
    [Node("leftmiddle/lastvote/pos/LastVoteCell")] Node lastCell;
    [Node("leftmiddle/lastvote/empty")] Node lastEmpty;
    [Node("leftmiddle/history/titleLb")] UILabel historyLb;
    [Node("leftmiddle/history/pos")] Node historypos;
    [Node("leftmiddle/history/pos/HisttoryVoteCell")] Node historyCell;
    [Node("leftmiddle/history/empty")] Node historyEmpty;
    [Node("infonode/host/talkLb")] UILabel talkLb;
    [Node("infonode/curvoteLb")] UILabel curvoteLb;
    [Node("infonode/tipnode/tip{1..3}/tipLb")] UILabel[] tips;
    [Node("infonode/contentview/content")] QorGridList m_grid;

    /// <summary>
    /// Holds the same objects as the grid, so a count updated here is what the cells read when they
    /// redraw.
    /// </summary>
    List<ExpeditionVoteVo> m_curvotedatas = [];
    NodePool lastVotes = null!, histories = null!;

    protected override void init()
    {
        AddTitleBar(top, help: ExplainDefine.ExplainType.EXPENDITION).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.EXPEDITION_SCORE);
    }

    protected override void initFixLb()
    {
        m_baseWndTitle!.setTitle(Text("EXPEDITION_VOTE_STR"));
        for (var i = 0; i < tips.Length; i++) tips[i].Text = Text($"EXPEDITION_VOTE_TIP_STR_{i + 1}");
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.InitWith<ExpeditionVoteCell>(cell => cell.SetHeroCellGo(heroCell));
        // The pools make rows on demand through these functions, so each new row has its hero card
        // before Fill gives it data.
        lastVotes = new NodePool(() => MakeRow<ExpeditionVoteLastCell>(lastCell, lastpos));
        histories = new NodePool(() => MakeRow<ExpeditionVoteHistoryCell>(historyCell, historypos));
    }

    protected override void initWnd()
    {
        InitCurVote();
        InitLastVote();
        InitHistoryVote();
    }

    protected override void registEvent()
    {
        Subscribe(Event.EXPEDITION_VOTE_SUC, OnVoted);
        Subscribe(Event.TIMECHANGEEVENT, ExpeditionManager.Instance.UpdateVotes);
    }

    void OnVoted(int proto, int votes)
    {
        // The number is the new total, not an increment. It must be stored before the cells
        // redraw, or they would show the old count. A hero who is not in the list is skipped.
        m_curvotedatas.Find(each => each.p_protoid == proto)?.UpdateVotes(votes);
        // Tells the cells of the other heroes too, since their buttons change color once the
        // player has voted.
        foreach (var cell in m_grid.GetAllCells().OfType<ExpeditionVoteCell>()) cell.OnVoted(proto);
    }

    void InitCurVote()
    {
        curvoteLb.Text = Text("EXPEDITION_VOTE_CUR_TITLE_STR", m_data.p_cur_data.p_phase);
        var candidates = expedition_lucky_proto.Instance._table.SelectMany(static row => row.models).Select(static model => model.list[0]);
        // Copies the list, so that the candidates added below do not end up in m_data.
        m_curvotedatas = [.. m_data.p_cur_data.p_list];
        // Adds the heroes without votes behind those from the server, leaving out recent winners
        // and repeated entries. If the server sent hero 12 with 5 votes, the table lists 12, 15,
        // 15 and 18, and 18 won last time, the grid shows 12 with 5 votes and 15 with 0.
        foreach (var proto in candidates.Where(proto => !m_data.GetIsLastVote(proto)).Distinct())
        {
            if (!m_data.p_cur_data.GetIsContainProto(proto)) m_curvotedatas.Add(new ExpeditionVoteVo(proto));
        }
        m_grid.SetData([.. m_curvotedatas]);
    }

    void InitLastVote()
    {
        var last = m_data.p_last_data;
        (lastLb.Node.Active, lastEmpty.Active) = (last.GetIsHadData(), !last.GetIsHadData());
        lastLb.Text = Text("EXPEDITION_VOTE_LAST_TITLE_STR", last.p_phase);
        // The rank is the position in the list, which is shown in the order received.
        lastVotes.Show(last.p_list.Count, (row, i, _) => Fill(row, i, Text("EXPEDITION_VOTE_RANK_STR", i + 1), last.p_list[i]));
    }

    void InitHistoryVote()
    {
        // Contains only votes that have data, which is why p_list[0] below exists. Just the first
        // entry of each vote is shown.
        var phases = m_data.GetAllHistoryDatas();
        historyLb.Text = Text("EXPEDITION_HISTORY_TITLE_STR");
        historyEmpty.Active = phases.Count == 0;
        histories.Show(phases.Count, (row, i, _) => Fill(row, i, Text("EXPEDITION_VOTE_PHASE_STR", phases[i].p_phase), phases[i].p_list[0]));
    }

    static void Fill(Node row, int index, string headline, ExpeditionVoteVo vote)
    {
        // Rows are stacked downwards from the parent's origin: index 0 is at 0, index 2 at -264.
        row.LocalPosition = new(0, -RowHeight * index, 0);
        // Looks the component up by its base class, so this works for both kinds of rows. The row
        // must come from MakeRow, which adds the component.
        row.Get<ExpeditionVoteRow>()!.SetData((headline, vote));
    }

    Node MakeRow<T>(Node template, Node parent) where T : ExpeditionVoteRow, new()
    {
        var row = template.Clone(parent);
        row.Add<T>().SetHeroCellGo(heroCell);
        return row;
    }
}

/// <summary>A candidate for the next lucky hero, with a button to vote.</summary>
[Template("Expedition/ExpeditionVoteCell")]
public sealed partial class ExpeditionVoteCell : NewQorBaseCell<ExpeditionVoteVo>
{
    [Node("heropos")] Node heropos;
    [Node("votenumLb")] UILabel votenumLb;
    [Node("voteBtn")] UISprite voteBtn;
    [Node("voteBtn/btnLb")] UILabel voteLb;
    [Node("cannotvote")] Node cannotvote;
    [Node("cannotvote/stateLb")] UILabel stateLb;
    /// <summary>
    /// This node and the two tweens below belong together: OnVoted shows the node and restarts both
    /// tweens, and the end of the position tween hides it again.
    /// </summary>
    [Node("addnode")] Node addnode;
    [Node("addnode")] UITweenAlpha fade;
    [Node("addnode")] UITweenPosition rise;

    BaseHeroCell hero = null!;

    public override object GetDataId() => m_data.p_protoid;

    public void SetHeroCellGo(Template cell)
    {
        hero = cell.Create(heropos).Add<BaseHeroCell>();
        hero.setButtomState(false);
    }

    protected override void initCell()
    {
        hero.SetData(BaseData.OfHero(m_data.p_protoid));
        Draw();
    }

    /// <summary>Updates the cell after the player has voted for this hero or for another one.</summary>
    public void OnVoted(int protoId)
    {
        // Only the cell of the chosen hero plays the animation, but each cell that is told
        // redraws.
        if (protoId == m_data.p_protoid)
        {
            addnode.Active = true;
            fade.Restart();
            rise.Restart();
        }
        Draw();
    }

    protected override void registEvent()
    {
        voteLb.Text = Text("EXPEDITION_VOTE_BTN_STR");
        rise.SetFinished(() => addnode.Active = false);
        voteBtn.Node.OnClick(() =>
        {
            // 0 means that the player has not voted yet. After a vote, the buttons of other heroes
            // stay visible, so a tap on them has to be answered with a notice instead of a
            // request.
            if (ExpeditionManager.Instance.GetVoteProtoId() != 0) Notify("EXPEDITION_VOTE_HADVOTE_STR");
            else ExpeditionManager.Instance.send_expedition_vote_c2s(m_data.p_protoid);
        });
    }

    void Draw()
    {
        votenumLb.Text = Text("EXPEDITION_VOTE_NUM_STR", m_data.p_votes);
        var (isUnknown, voted) = (GuideListManager.Instance.is_havenewPorto(m_data.p_protoid), ExpeditionManager.Instance.GetVoteProtoId());
        // The label replaces the button for heroes flagged by the guide list and for the hero the
        // player voted for. After a vote for 12, cell 12 shows the label, while cell 15 keeps its
        // button in the disabled color.
        cannotvote.Active = isUnknown || voted == m_data.p_protoid;
        voteBtn.Node.Active = !cannotvote.Active;
        // The guide list's flag takes precedence if both reasons apply.
        stateLb.Text = Text(isUnknown ? "EXPEDITION_VOTE_UNHAD_STR" : "EXPEDITION_VOTE_HADVOTE_STR");
        UIUtils.SetEnabledColor(voteBtn, voted == 0);
    }
}

/// <summary>A winner of an earlier vote, with a headline and the number of votes.</summary>
[Template("Expedition/VoteRow")]
public abstract partial class ExpeditionVoteRow : NewQorBaseCell<(string Headline, ExpeditionVoteVo Vote)>
{
    [Node("heropos")] Node heropos;
    [Node("voteinfo/indexLb")] UILabel indexLb;
    [Node("voteinfo/votenumLb")] UILabel votenumLb;

    BaseHeroCell hero = null!;
    public void SetHeroCellGo(Template cell)
    {
        // Creates the card that initCell fills, so this must run once before the row gets its
        // first data.
        hero = cell.Create(heropos).Add<BaseHeroCell>();
        hero.setButtomState(false);
    }

    protected override void initCell()
    {
        (indexLb.Text, votenumLb.Text) = (m_data.Headline, Text("EXPEDITION_VOTE_NUM_STR", m_data.Vote.p_votes));
        hero.SetData(BaseData.OfHero(m_data.Vote.p_protoid));
    }
}

/// <summary>
/// Adds nothing to its base class, but MakeRow needs a concrete type that it can construct, and
/// ExpeditionVoteRow is abstract.
/// </summary>
[Template("Expedition/VoteRow")]
public sealed class ExpeditionVoteLastCell : ExpeditionVoteRow;

[Template("Expedition/VoteRow")]
public sealed class ExpeditionVoteHistoryCell : ExpeditionVoteRow;
