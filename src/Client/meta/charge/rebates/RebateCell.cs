/*
 * Draws a rebate as a row with a title, up to three reward items and a button for its state. The
 * base class does the drawing and the click handling, while the subclasses supply Title, Rewards,
 * State and Claim from their own m_data. State is worked out from ChargeFeedbackManager on each
 * read, so the row stores no copy of it. The order is setItemCell, then init, then SetData, since
 * each step uses what the one before has stored.
 */
namespace Client;

public abstract partial class RebateCell : NewQorBaseCell
{
    protected enum Standing { Far, Ready, Claimed }

    const float SlideSeconds = 0.5f, SlideDistance = 2000;

    [Node] Node bg;
    [Node("bg/rimSp")] Node rim;
    [Node("bg/nameLb")] UILabel m_titleLb;
    [Node("bg/BtnNode")] UISprite m_stateBtn;
    [Node("bg/BtnNode/Label")] UILabel m_stateLb;
    [Node("bg/BtnNode/Effect")] UIEffect m_effect;
    [Node("bg/ItemNode/{0..2}")] Node[] slots;

    /// <summary>
    /// Must be set through setItemCell before init, which creates the item cells from it.
    /// </summary>
    Template m_itemcellGo = null!;
    BaseItemCell[] m_cells = [];
    UITween? slide;

    public bool IsSliding => slide is { IsPlaying: true };

    protected abstract string Title { get; }
    protected abstract rw[] Rewards { get; }
    protected abstract Standing State { get; }
    protected abstract void Claim();

    public void setItemCell(Template itemCell) => m_itemcellGo = itemCell;

    public override void init()
    {
        bg.GetOrAdd<QorDragScrollView>();
        // One cell per slot in the same order, so that index i in initCell means the same place in
        // both arrays.
        m_cells = [.. slots.Select(slot => m_itemcellGo.Create(slot).Add<BaseItemCell>())];
    }

    protected override void registEvent() => m_stateBtn.Node.OnClick(onClickStatehandle);

    protected override void initCell()
    {
        // Stops the slide-out animation, since the list may reuse the row for a different rebate.
        slide?.Stop();
        m_titleLb.Text = Title;
        var rewards = ItemRow.Items(Rewards);
        foreach (var (i, slot) in slots.Index())
        {
            // Slots without a reward are hidden: two rewards fill slots 0 and 1 and hide slot 2.
            // Rewards beyond the third are not shown.
            slot.Active = i < rewards.Count;
            if (slot.Active) m_cells[i].SetData(rewards[i]);
        }
        UpdateState();
    }

    void UpdateState()
    {
        // Read once, so that the rim, effect, button and text all show the same state.
        var state = State;
        rim.Active = m_effect.Node.Active = state == Standing.Ready;
        if (state == Standing.Ready) m_effect.play();
        (m_stateBtn.SpriteName, m_stateLb.Text) = state switch
        {
            Standing.Ready => ("anniu_3", Text("TASK_COMPLETE_STR")),
            Standing.Claimed => ("anniu_1", Text("TASK_HISTORY_STR")),
            _ => ("anniu_2", Text("TASK_NORMAL_STR")),
        };
        m_stateLb.OutlineColor = state == Standing.Ready ? TaskRowCell.paying : TaskRowCell.going;
    }

    void onClickStatehandle()
    {
        // Reads the state again, since it may have changed after the row was last updated.
        if (State == Standing.Ready) Claim();
        else Notify(State == Standing.Claimed ? "CHARGEFRRDBACK_HISTORYTIPS_STR" : "CHARGEFRRDBACK_NORMALTIPS_STR");
    }

    /// <summary>Slides the row out to the right, moves it back to its place and then calls the action.</summary>
    public void PlayerChangeTween(Action end)
    {
        // Remembered before the slide, as the row's place to return to.
        var position = Node.LocalPosition;
        slide = UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, SlideSeconds, position, position with { X = position.X + SlideDistance }, false);
        slide.SetFinished(() =>
        {
            // The row is back in place before the action runs, so the action can refresh or move
            // rows from their normal positions.
            Node.LocalPosition = position;
            end();
        });
    }
}

/// <summary>A rebate for the total of all purchases.</summary>
[Template("Charge/ChargeFeedbackWnd", "InfoNode/CellGo")]
public sealed partial class ChargeFeedbackCell : RebateCell
{
    acc_charge_reward m_data = null!;

    static ChargeFeedbackManager Rebates => ChargeFeedbackManager.Instance;

    protected override string Title => Text("FEEDBACK_INFOSCORE_STR", NumberTexts.Of(m_data.score));
    protected override rw[] Rewards => m_data.rewards;
    /// <summary>
    /// The total is compared first. For a tier at 300, a total of 250 is Far, while 300 is Ready,
    /// or Claimed once the tier is in the list of claims.
    /// </summary>
    protected override Standing State => Rebates.getFeedScore() < m_data.score ? Standing.Far : Rebates.HadReward(m_data.score) ? Standing.Claimed : Standing.Ready;

    protected override void Claim() => Rebates.send_acc_charge_recv_c2s(m_data.score);

    public override void SetData(object data)
    {
        // Stored before the base call, because Title, Rewards and State read it when the row is
        // drawn.
        m_data = (acc_charge_reward)data;
        base.SetData(data);
    }

    public override object GetData() => m_data;
    /// <summary>
    /// The score serves as the row's ID, just as it identifies the tier in a claim.
    /// </summary>
    public override object GetDataId() => m_data.score;
}

/// <summary>A rebate for a single product.</summary>
[Template("Charge/ChargeOnceBackWnd", "InfoNode/CellGo")]
public sealed partial class ChargeOnceBackCell : RebateCell
{
    single_charge_reward m_data = null!;

    static ChargeFeedbackManager Rebates => ChargeFeedbackManager.Instance;

    /// <summary>Gold packs show their amount, other products their name.</summary>
    protected override string Title => ChargeManager.Instance.getChargeProto(m_data.chargeid) switch
    {
        { type: (int)ChargeDefine.ChargeType.NORMAL } gold => Text("FEEDBACK_ONCESCORE_STR", NumberTexts.Of(gold.getgoldnum)),
        { } thing => Text(thing.givedes),
        null => "",
    };

    protected override rw[] Rewards => m_data.rewards;
    /// <summary>
    /// Claims are checked first, because a claimed product is still among the charged ones and
    /// would otherwise look Ready.
    /// </summary>
    protected override Standing State => Rebates.HadSingleHistory(m_data.chargeid) ? Standing.Claimed : Rebates.HadSingleChargeData(m_data.chargeid) ? Standing.Ready : Standing.Far;

    protected override void Claim() => Rebates.send_single_charge_recv_c2s(m_data.chargeid);

    public override void SetData(object data)
    {
        m_data = (single_charge_reward)data;
        base.SetData(data);
    }

    public override object GetData() => m_data;
    /// <summary>
    /// The charge ID identifies the row and is also what Claim sends.
    /// </summary>
    public override object GetDataId() => m_data.chargeid;
}
