namespace Client;

/// <summary>A cell for a reward in the popup. The reward lands there with a small bounce.</summary>
[Template("GetReward/BoxSuccessWnd", "rewardCell")]
public sealed partial class BoxSuccessCell : NewQorBaseCell<BoxSucCellVo>
{
    const float StartDelay = 0.2f, Jump = 0.1f, JumpScale = 1.4f, ChipScale = 1.15f;

    // These fields must be set before the cell gets its reward.
    public Template p_itemcellGo = null!, p_rolecellGo = null!, p_circuitcellGo = null!;
    public bool p_showname;

    [Node("itempos")] Node m_itemposform;
    [Node("landing")] UIEffect m_landing;

    BaseItemCell? m_itemcell;
    BaseHeroCell? m_herocell;
    BaseCircuitCell? m_circuitcell;
    bool m_isShowEnd, m_isShowing;

    /// <summary>
    /// The colours of the effects that play when a reward lands, from the lowest to the highest rank of rewards. Each colour is the last part of the
    /// effect's name.
    /// </summary>
    static readonly string[] rankColours = ["ash", "ash", "leaf", "frost", "gloom", "light"];

    int Rank => m_data.GetIsHeroData() ? HeroUtil.Row(m_data.p_herodata!)?.star ?? 0 : m_data.p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY);

    public bool isShowEnd() => m_isShowEnd;

    protected override void initCell()
    {
        if (m_data.GetIsItemData()) (m_itemcell ??= MakeItem()).SetData(m_data.p_itemdata!);
        else if (m_data.GetIsHeroData()) (m_herocell ??= MakeHero()).SetData(m_data.p_herodata!);
        else (m_circuitcell ??= MakeCircuit()).SetData(m_data.p_itemdata!);
        m_itemcell?.Node.Active = m_data.GetIsItemData();
        m_herocell?.Node.Active = m_data.GetIsHeroData();
        m_circuitcell?.Node.Active = m_data.GetIsCircuitData();
        startShow();
    }

    public void startShow()
    {
        (m_isShowEnd, m_isShowing) = (false, true);
        // Prepares the effect early, so that it can start exactly when the reward lands.
        m_landing.FxName = $"UI_prize_{rankColours[Math.Clamp(Rank, 0, rankColours.Length - 1)]}";
        m_landing.addeffect();
        m_landing.hideeffect();
        DelayCall(StartDelay, () =>
        {
            SoundManager.Instance.playUIEffectSound("reward_items.mp3");
            m_landing.play();
            UIUtils.addScaleTween(Node, 0, Jump, 0, 1, JumpScale, TweenMethod.Linear, false);
            DelayCall(Jump, () => UIUtils.addScaleTween(Node, 0, Jump, 0, JumpScale, 1, TweenMethod.Linear, false).SetFinished(callWinScaleFin));
        });
    }

    // Ends the animation early if another window covers the cell. The popup waits for the end of this animation, which would otherwise never come.
    protected override void onDisabled()
    {
        if (m_isShowing) callWinScaleFin();
    }

    protected override void onDestroyed() => Node.Get<SoundSource>()?.Stop();

    BaseItemCell MakeItem()
    {
        var cell = p_itemcellGo.Create(m_itemposform).Add<BaseItemCell>();
        (cell.onPriorityClick, cell.is_needShowName) = (onClickReward, p_showname);
        cell.setSizeAction(1);
        return cell;
    }

    BaseHeroCell MakeHero()
    {
        var cell = p_rolecellGo.Create(m_itemposform).Add<BaseHeroCell>();
        cell.OnChooseCellFunc = static hero =>
        {
            if (!GuideManager.Instance.IsTeaching) HeroInfoManager.ShowGeneralInfo(hero);
        };
        return cell;
    }

    BaseCircuitCell MakeCircuit()
    {
        var cell = p_circuitcellGo.Create(m_itemposform).Add<BaseCircuitCell>();
        cell.Node.LocalScale = new System.Numerics.Vector3(ChipScale, ChipScale, 1);
        cell.ShowTips(CirCuitBtnType.None);
        return cell;
    }

    /// <summary>Whether a tap shows a tip about the reward. False while a tutorial is running.</summary>
    static bool onClickReward(ItemVo item) => !GuideManager.Instance.IsTeaching;

    void callWinScaleFin() => (m_isShowEnd, m_isShowing) = (true, false);
}
