/*
 * Carries unloaded goods from the landing to the boathouse and then shows what they contained.
 * AddGood clones a parcel, whose AutoBenefitFlyLandGoodCell moves itself in OnUpdate and finally
 * calls OnMoveEnd through p_moveEndCall. OnMoveEnd announces the arrival, destroys the parcel and
 * lets ShowGain display a rising text for each reward. Init hides the two template nodes, so every
 * clone has to be activated.
 */
namespace Client;

/// <summary>The landing, where boats are unloaded. Each parcel moves to the boathouse, where its contents are shown.</summary>
[Template("AutoBenefit/AutoBenefitWnd", "rightmiddle/landingnode")]
public sealed partial class AutoBenefitFlyLandUI : WoxComponent
{
    const int GainGap = 40, GainRise = 60, GainTime = 2;
    const float FinalAlpha = 0.1f;

    [Node("goods")] Node m_goodsform;
    [Node("goods/goodstartpos")] Node m_goodstartpos;
    [Node("goods/goodendpos")] Node m_goodendpos;
    [Node("goods/GoodCellGo")] Node m_goodTemplateGo;
    [Node("goods/flyrespos")] Node m_flyrespos;
    [Node("goods/flyrespos/BaseResCell")] Node m_flyResTemplateGo;

    public void Init() => (m_goodTemplateGo.Active, m_flyResTemplateGo.Active) = (false, false);

    public void AddGood(AutoBenefitTimenodeVo node)
    {
        var parcel = m_goodTemplateGo.Clone(m_goodsform);
        parcel.Active = true;
        var cell = parcel.Add<AutoBenefitFlyLandGoodCell>();
        cell.p_moveEndCall = OnMoveEnd;
        // Both points are passed as global positions, since the cell converts them to its parent's
        // space itself.
        cell.SetStartMove(node, m_goodstartpos.Position, m_goodendpos.Position);
    }

    /// <summary>Removes all parcels, even those that are still moving, because the player has claimed their contents, too.</summary>
    public void Clear()
    {
        foreach (var parcel in m_goodsform.GetAll<AutoBenefitFlyLandGoodCell>()) parcel.Node.Destroy();
    }

    void OnMoveEnd(AutoBenefitFlyLandGoodCell parcel)
    {
        // Signals that the goods now count as unloaded, which listeners can tell from
        // REFRESH_MOVEEND.
        Event.AUTOBENEFIT_COLLECT_CHANGE.Publish(AutoBenefitDefine.AUTO_BENEFIT_COLLECT_UPDATE_TYPE.REFRESH_MOVEEND);
        var node = parcel.GetGoods();
        parcel.Node.Destroy();
        // The index staggers the texts so that they don't overlap: the third reward starts at
        // height 80 and rises to 140.
        foreach (var (i, reward) in node.p_rewards.Index()) ShowGain(reward, i * GainGap);
    }

    void ShowGain(rw reward, int height)
    {
        var gain = m_flyResTemplateGo.Clone(m_flyrespos);
        gain.Active = true;
        gain.Child("resSp").Get<UISprite>()!.SpriteName = ItemUtil.getRespath(reward.protoid);
        gain.Child("resLb").Get<UILabel>()!.Text = Text("COMMON_ADD_STR", reward.count);
        // Fade and rise both last GainTime, so the clone is nearly transparent when the end of the
        // rise destroys it.
        UIUtils.addAlphaTween(gain, 0, 0, GainTime, 1, FinalAlpha, false, TweenMethod.Linear, TweenStyle.Once);
        UIUtils.addpositionTween(gain, 0, 0, TweenMethod.Linear, GainTime, new Vector3(0, height, 0), new Vector3(0, height + GainRise, 0), false).SetFinished(gain.Destroy);
    }
}

/// <summary>A parcel on its way from the boat to the boathouse.</summary>
[Template("AutoBenefit/AutoBenefitWnd", "rightmiddle/landingnode/goods/GoodCellGo")]
public sealed partial class AutoBenefitFlyLandGoodCell : BaseComponent
{
    /// <summary>
    /// The parcel stays hidden for the first 2 and travels for the next 8, so it arrives once
    /// m_movetime reaches 10.
    /// </summary>
    const int GOODS_APPEAR_DELAY = 2, GOODS_MOVE_TOTAL_TIME = 8;

    public Action<AutoBenefitFlyLandGoodCell>? p_moveEndCall;

    [Node("goodssp")] UISprite m_goodsSp;

    Vector3 m_startpos, m_endpos;
    AutoBenefitTimenodeVo m_goods = null!;
    float m_movetime;
    bool isUnloaded;

    public AutoBenefitTimenodeVo GetGoods() => m_goods;

    public void SetStartMove(AutoBenefitTimenodeVo node, Vector3 start, Vector3 end)
    {
        m_goods = node;
        // Requires that the node already has a parent, because LocalPosition is relative to it.
        m_startpos = Node.Parent!.ToLocal(start);
        m_endpos = Node.Parent.ToLocal(end);
        Node.LocalPosition = m_startpos;
        m_goodsSp.Node.Active = false;
    }

    protected override void OnUpdate()
    {
        // Ensures that the arrival is reported only once, even if another update follows. The flag
        // is set before the callback, which destroys this node.
        if (isUnloaded) return;
        m_movetime += World.Clock.Delta;
        var moved = m_movetime - GOODS_APPEAR_DELAY;
        if (moved < 0) return;
        m_goodsSp.Node.Active = true;
        // Time spent hidden doesn't count: at m_movetime 6, moved is 4 and the parcel is halfway.
        // The cap keeps a long last frame from overshooting.
        Node.LocalPosition = Vector3.Lerp(m_startpos, m_endpos, Math.Min(1, moved / GOODS_MOVE_TOTAL_TIME));
        if (moved < GOODS_MOVE_TOTAL_TIME) return;
        isUnloaded = true;
        p_moveEndCall?.Invoke(this);
    }
}
