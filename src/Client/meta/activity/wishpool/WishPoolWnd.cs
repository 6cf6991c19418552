/*
 * Shows the wishes of one pool, sends the player's wish and plays the animation for the result. A
 * click only sends a request; the success event then starts BeginSpin, which takes the held-back
 * rewards from the manager and sets the target. OnUpdate drives Spin until the time is up, and End
 * lights the granted wish and shows the rewards. m_rewards keeps them in between, so that closing
 * or reinitialising the window during the animation still shows them.
 */
namespace Client;

/// <summary>Shows the wishing pool. A light runs around the wishes and stops at the one that is granted.</summary>
public sealed partial class WishPoolWnd : BaseWnd
{
    const float m_playtotaltime = 4;
    /// <summary>
    /// The light makes three full rounds before it heads for the granted wish. Steps are counted
    /// from 1, like the wishes.
    /// </summary>
    const int m_minRound = 3, m_playstartIndex = 1;

    [Argument] bool m_isInSelfWishPool;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("contentnode/resnode/iconSp")] Node m_iconSp;
    [Node("contentnode/resnode/numLb")] UILabel m_numLb;
    [Node("contentnode/lefttimesLb")] UILabel m_lefttimesLb;
    [Node("contentnode/content")] Node m_content;
    [Node("contentnode/content/WishPooCell")] Node m_cell;
    [Node("contentnode/content/wishnode/wishBtn")] UITexture m_wishBtn;
    [Node("contentnode/content/wishnode/wishBtn/effect")] Node m_glow;
    [Node("contentnode/content/wishnode/wishBtn/beadSp")] UISprite m_beadSp;
    [Node("contentnode/content/wishnode/wishBtn/cost")] Node m_cost;
    [Node("contentnode/content/wishnode/wishBtn/cost/unfree")] Node m_unfree;
    [Node("contentnode/content/wishnode/wishBtn/cost/unfree/costsp")] Node m_costsp;
    [Node("contentnode/content/wishnode/wishBtn/cost/unfree/costLb")] PriceLabel m_costLb;
    [Node("contentnode/content/wishnode/wishBtn/cost/free")] Node m_free;
    [Node("contentnode/content/wishnode/wishingnode")] Node m_wishingnode;

    readonly List<WishPoolCell> m_wishpoolCells = [];
    BaseResTips m_resTip = null!, m_costresTip = null!;
    /// <summary>
    /// Rewards already taken from the manager but not yet shown. TakeRewards empties it.
    /// </summary>
    rw[] m_rewards = [];
    /// <summary>
    /// The granted wish, counted from 1, so its cell is at m_index - 1 in the list.
    /// </summary>
    byte m_index;
    bool m_isplayIng;
    /// <summary>
    /// The first is the wish lit last, counted from 1, or -1 before the first step. The second is
    /// the total number of the step at which the light stops.
    /// </summary>
    int m_lastplayIndex, m_playendIndex;
    float m_stepTime;

    static WishPoolManager Pool => WishPoolManager.Instance;
    static int Resource => WishPoolDefine.Value(WishPoolDefine.WISHPOOL_COST_TYPE_KEY);

    int Left => m_isInSelfWishPool ? Pool.GetSelfLeftDoTimes() : Pool.GetOtherLeftDoTimes();
    /// <summary>Whether the player has already made a wish in the visited town today, but can still make wishes in other towns.</summary>
    bool HasWishedHere => !m_isInSelfWishPool && Left > 0 && Pool.HasWishedWith(VisitedPlayerId);
    static long VisitedPlayerId => BuildingInfoManager.Instance.GetVisitData().GetVisitRoleId();
    int Cost => m_isInSelfWishPool ? Pool.GetSelfDoCostValue() : WishPoolDefine.Value(WishPoolDefine.WISHPOOL_COST_VALUE_IN_OTHER_KEY);

    protected override void init() => (m_resTip, m_costresTip) = (m_iconSp.Add<BaseResTips>(), m_costsp.Add<BaseResTips>());

    protected override void initWithOutLoad() => UpdateUI();

    protected override void registEvent()
    {
        m_wishBtn.Node.OnClick(Wish);
        Subscribe(Event.WISHPOOL_DO_SUC_INSELF, msg => BeginSpin(true, msg.index));
        Subscribe(Event.WISHPOOL_DO_SUC_INOTHER, msg => BeginSpin(false, msg.index));
        // Shows the reward even if the window is closed during the animation.
        AtEnd(() => Global.itemMgr?.ShowAfter(0, TakeRewards()));
    }

    protected override void initWnd()
    {
        // Ends a running animation while the old cells still exist, so that its rewards are shown
        // before the cells are replaced.
        if (m_isplayIng) End();
        RefreshOnChange(UpdateUI, Event.WISHPOOL_RESET);
        foreach (var cell in m_wishpoolCells) cell.Node.Destroy();
        m_wishpoolCells.Clear();
        // The animation uses a wish's number as its place in this list. The sorted row numbers
        // therefore have to run from 1 without gaps, and the content node needs a matching pos
        // child for each.
        foreach (var slot in wish_pool_range_proto.Instance._table.Select(static row => row.Number).Order())
        {
            var node = m_cell.Clone(m_content.Child($"pos{m_wishpoolCells.Count + 1}"));
            node.LocalPosition = default;
            node.Active = true;
            var cell = node.Add<WishPoolCell>();
            cell.SetItemTemplateCell(itemCell);
            cell.SetData(new WishPoolCellData(m_isInSelfWishPool, slot));
            m_wishpoolCells.Add(cell);
        }
    }

    protected override void OnUpdate()
    {
        if (m_isplayIng) Spin(World.Clock.Delta);
    }

    void UpdateUI()
    {
        m_lefttimesLb.Text = HasWishedHere ? Text("WISHPOOL_ANOTHER_STR") : Text("WISHPOOL_LEFT_TIMES", Left);
        InitResUI();
        InitWishUI();
    }

    void InitResUI()
    {
        m_resTip.setProtoId(Resource, 0, true);
        m_numLb.Text = NumberTexts.Of(ItemUtil.getItemNum(Resource));
    }

    void InitWishUI()
    {
        // In a town already visited today the button turns grey even though wishes are left for
        // other towns.
        var (canWish, cost) = (Left > 0 && !HasWishedHere, Cost);
        if (canWish) UIUtils.setTextureNormal(m_wishBtn);
        else UIUtils.setTextureGray(m_wishBtn);
        m_beadSp.SpriteName = canWish ? "bead_ember" : "bead_off";
        m_glow.Active = m_cost.Active = canWish;
        (m_free.Active, m_unfree.Active) = (cost == 0, cost != 0);
        m_costresTip.setProtoId(Resource, 0, true);
        m_costLb.Show(Resource, cost);
    }

    /// <summary>
    /// Leaves the display as it is. The animation starts only when the success event arrives.
    /// </summary>
    void Wish()
    {
        if (HasWishedHere) Notify("WISHPOOL_ANOTHER_STR");
        else if (m_isInSelfWishPool) Pool.send_wish_pool_do_c2s();
        else Pool.send_wish_pool_do_in_other_c2s(VisitedPlayerId);
    }

    void BeginSpin(bool isAtHome, byte slot)
    {
        // Both success events are subscribed, so a result for the other kind of pool is ignored
        // here, before its rewards are taken from the manager.
        if (isAtHome != m_isInSelfWishPool) return;
        (m_index, m_rewards) = (slot, [.. m_rewards, .. Pool.Reward.Take()]);
        m_isplayIng = true;
        // No wish has this number, so the first step is sure to light one.
        m_lastplayIndex = -1;
        m_stepTime = 0;
        // With 8 wishes and slot 5 the last step is 8 * 3 + 5 = 29, and Spin maps it to (29 - 1) %
        // 8 = 4, the list index of the fifth wish.
        m_playendIndex = m_wishpoolCells.Count * m_minRound + m_index;
        ShowWishing();
        UpdateUI();
    }

    void Spin(float seconds)
    {
        m_stepTime += seconds;
        if (m_stepTime >= m_playtotaltime)
        {
            End();
            return;
        }
        // The step number rises quickly at first and slowly towards the end, so the light seems to
        // brake. With a last step of 29, half the time gives 1 + 28 * 0.75 = 22, which is the
        // sixth of 8 wishes.
        var step = (int)MathF.Round(EaseFuntion.QuadEaseOut(m_stepTime, m_playstartIndex, m_playendIndex - m_playstartIndex, m_playtotaltime));
        var cell = (step - 1) % m_wishpoolCells.Count;
        // Successive frames often round to the same step. Without this check each of them would
        // restart the fade and the sound.
        if (cell + 1 == m_lastplayIndex) return;
        m_lastplayIndex = cell + 1;
        m_wishpoolCells[cell].SetMoveChoosed();
    }

    void End()
    {
        // Cleared before ShowWishing, which reads it to bring the button back.
        m_isplayIng = false;
        // An index outside the list lights nothing, and the rewards are still shown.
        m_wishpoolCells.ElementAtOrDefault(m_index - 1)?.SetFinalChoosed();
        ItemManager.Instance.ShowRewards(TakeRewards());
        ShowWishing();
    }

    void ShowWishing() => (m_wishBtn.Node.Active, m_wishingnode.Active) = (!m_isplayIng, m_isplayIng);

    /// <summary>
    /// Clears the field as it hands the rewards over, so that End and the handler for closing the
    /// window cannot both show the same ones.
    /// </summary>
    rw[] TakeRewards()
    {
        var rewards = m_rewards;
        m_rewards = [];
        return rewards;
    }
}

/// <summary>A wish in the player's own pool or in another player's.</summary>
/// <param name="p_index">The position of the wish (counted from 1).</param>
public sealed record WishPoolCellData(bool p_isinself, int p_index);

[Template("WishPool/WishPoolCell")]
public sealed partial class WishPoolCell : QorBaseCell
{
    const float m_playtotaltime = 0.3f;

    [Node("itempos")] Node m_itempos;
    [Node("itempos/effect")] Node m_effectpos;
    [Node("chooseSp")] UISprite m_chooseSp;

    BaseItemCell m_rewardcell = null!;
    WishPoolCellData m_data = null!;
    bool m_isplaying;
    float m_playingtime;

    public void SetItemTemplateCell(Template itemCell) => m_rewardcell = itemCell.Create(m_itempos).Add<BaseItemCell>();

    public override void SetData(object data)
    {
        m_data = (WishPoolCellData)data;
        // The wish's index is also the id of its table row, and a missing row would fail on the
        // next line.
        var row = wish_pool_range_proto.Instance.FindById(m_data.p_index)!;
        var (reward, special) = m_data.p_isinself ? (row.self_rewards, row.self_special) : (row.other_rewards, row.other_special);
        m_rewardcell.SetData(ItemRow.Item(reward[0], reward[1]));
        m_effectpos.Active = special == 1;
        SetMoveChoosedEnd();
    }

    public override object GetData() => m_data;

    public override object GetDataId() => m_data.p_index;

    /// <summary>Lights the wish up for a moment as the running light passes.</summary>
    public void SetMoveChoosed()
    {
        // Resets the fade first; the lines after it start a new one from full brightness.
        SetHighlighted(true);
        (m_isplaying, m_playingtime) = (true, 0);
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_WISH_POOL);
    }

    public void SetMoveChoosedEnd() => SetHighlighted(false);

    /// <summary>Highlights the wish that the player has won. The highlight remains after the animation.</summary>
    public void SetFinalChoosed() => SetHighlighted(true);

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_playingtime += World.Clock.Delta;
        // The light has usually moved on before a fade ends, so several wishes can glow at once
        // and form a trail.
        if (m_playingtime < m_playtotaltime) m_chooseSp.Alpha = EaseFuntion.QuadEaseOut(m_playingtime, 1, -1, m_playtotaltime);
        else SetMoveChoosedEnd();
    }

    void SetHighlighted(bool isLit)
    {
        // Stops any fade in progress. Otherwise OnUpdate would go on to dim the granted wish and
        // then hide its highlight.
        m_isplaying = false;
        (m_chooseSp.Node.Active, m_chooseSp.Alpha) = (isLit, 1);
    }
}
