using static Client.RewardGetDefine.RewardGetType;

namespace Client;

/// <summary>
/// Shows what the player has just received: first new heroes, then the rewards one after the other. A tap closes the window, and the game continues.
/// </summary>
public sealed partial class BoxSuccessWnd : BaseWnd
{
    const int BASE_CELL_WIDTH = 122, BASE_CELL_HEIGHT = 117, BASE_CELL_CLO_NUM = 5, ONELINEPOSY = -120, MULLINEPOSY = -85;
    const int ViewWidth = 700;
    const float FrameDuration = 0.0666f, EntryInterval = 0.1f;
    /// <summary>The minimum number of seconds for which the complete list is visible.</summary>
    const float MinViewTime = 0.5f;

    enum Step { Created, Heroes, Opening, Entries, Landing, Done }

    [Argument] BoxSuccessWndData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Node] Node node;
    /// <summary>Decoration that only appears if a reward is valuable: rays, confetti, and two cheering people from the town.</summary>
    [Node("node/animation/raysSp")] Node rays;
    [Node("node/animation/titlenode/party")] Node party;
    [Node("node/{left,right}heroSp")] Node[] cheering;
    [Node("node/nextLb")] UILabel m_nextLb;
    [Node("node/animation/titlenode/titleLb")] UILabel m_titleLb;
    [Node("node/contentview")] Node m_contentview;
    [Node("node/contentview/content")] QorGridList m_grid;
    [Node("rewardCell")] Node m_rewardCellGo;

    readonly List<BoxSuccessCell> m_rewardsList = [];
    /// <summary>
    /// The rewards that are titles for the player or frames for the player's portrait. They are shown in a separate window instead of the list.
    /// </summary>
    readonly List<BoxSucCellVo> m_itemprotos = [];
    readonly Queue<int> m_heroprotos = [];
    QorPlayAnimtion m_playAni = null!;
    Step m_step = Step.Created;
    float m_steptime;
    int m_shownum;
    bool m_isPause, isTapped, isClosing;

    int Count => m_data.p_rewarddatas.Count;

    bool IsAllShowEnd => m_rewardsList.TrueForAll(static cell => cell.isShowEnd());

    protected override void init()
    {
        canClose = m_nextLb.Node.Active = m_rewardCellGo.Active = false;
        m_playAni = Node.GetOrAdd<QorPlayAnimtion>();
        MakeGrid();
    }

    protected override void initWnd()
    {
        m_titleLb.Text = Text(m_data.p_type == (int)FROM_USEROBOT ? "ROBOT_ITEM_STR" : "GET_REWARD_TITLE_STR");
        foreach (var reward in m_data.p_rewarddatas) EnqueueHero(reward);
        var isGreat = m_data.p_rewarddatas.Exists(static reward => reward.IsValuable);
        foreach (var part in (Node[])[rays, party, .. cheering]) part.Active = isGreat;
        node.Active = false;
        m_step = Step.Heroes;
        GuideManager.Instance.HideCurGuideShow();
        // Closes any open tip, which would cover the rewards.
        TipsManager.Instance.DirectCloseItemTip();
        // If there are new heroes, OnUpdate calls ShowNextHero in the next frame. If the window that introduces heroes opened now, this window would
        // cover it, and the player could not tap it.
        if (m_heroprotos.Count == 0) ShowNextHero();
    }

    void EnqueueHero(BoxSucCellVo reward)
    {
        if (!reward.GetIsItemData()) return;
        var proto = reward.p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        if (ItemUtil.CheckIsHeroProto(proto)) m_heroprotos.Enqueue(item_proto.Instance.FindById(proto)!.use_param[0].list[0]);
    }

    /// <summary>Introduces the next new hero. After the last one, shows the list of rewards.</summary>
    void ShowNextHero()
    {
        if (m_heroprotos.TryDequeue(out var hero))
        {
            ShowObtainHero(hero);
            return;
        }
        node.Active = true;
        m_step = Step.Opening;
        m_playAni.PlayAndReset("BoxSuccessWnd", () =>
        {
            m_playAni.setAnimatorEnable(false);
            (m_steptime, m_step) = (float.MaxValue, Step.Entries);
        });
    }

    /// <summary>A tap anywhere closes the window. An early tap takes effect once everything has been shown.</summary>
    public override void onClickOutOfSelf()
    {
        isTapped = true;
        if (canClose) CloseWithAnimation();
    }

    void CloseWithAnimation()
    {
        if (isClosing) return;
        isClosing = true;
        m_contentview.Active = m_nextLb.Node.Active = false;
        m_playAni.Play("BoxSuccessWnd_guan", () =>
        {
            GuideManager.Instance.OnWindowClosed(MyWndname);
            Hide();
        });
    }

    protected override void OnUpdate()
    {
        if (m_isPause || m_step is Step.Created or Step.Opening) return;
        if (m_step == Step.Heroes)
        {
            ShowNextHero();
            return;
        }
        m_steptime += FrameDuration;
        if (m_step == Step.Entries)
        {
            ShowNextReward();
            return;
        }
        if (m_step == Step.Done || !IsAllShowEnd) return;
        m_step = Step.Done;
        canClose = m_nextLb.Node.Active = true;
        // Scrolls back to the top, where the best rewards are. The list has scrolled down while they appeared.
        if (Count > BASE_CELL_CLO_NUM) m_grid.DirectSetPage(1);
        GuideManager.Instance.ShowCurGuideShow(false);
        ShowTitleOrFrame();
        if (isTapped) DelayCall(MinViewTime, CloseWithAnimation);
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen && m_data is not null) ContinueGame();
    }

    void MakeGrid()
    {
        m_grid.cellW = BASE_CELL_WIDTH;
        m_grid.cellH = BASE_CELL_HEIGHT;
        m_grid.colNum = Math.Clamp(Count, 1, BASE_CELL_CLO_NUM);
        (m_grid.m_startX, m_grid.m_startY) = ((ViewWidth - BASE_CELL_WIDTH * (m_grid.colNum - 1)) / 2, Count > BASE_CELL_CLO_NUM ? MULLINEPOSY : ONELINEPOSY);
        m_grid.InitWith<BoxSuccessCell>(cell =>
        {
            cell.p_itemcellGo = itemCell;
            cell.p_rolecellGo = heroCell;
            cell.p_circuitcellGo = circuitCell;
            // Shows names only if all rewards fit into one row, since there is no space for them otherwise.
            cell.p_showname = Count <= BASE_CELL_CLO_NUM;
            cell.Node.Active = true;
            m_rewardsList.Add(cell);
        });
        // The list covers the area that players usually tap to close the window. Therefore, taps on the list close it, too.
        m_contentview.Find("touchwidget")?.OnClick(onClickOutOfSelf);
    }

    void ShowNextReward()
    {
        if (m_steptime <= EntryInterval) return;
        if (m_shownum < Count) initRewardCell(m_data.p_rewarddatas[m_shownum]);
        if (++m_shownum > Count) m_step = Step.Landing;
        m_steptime = 0;
    }

    void initRewardCell(BoxSucCellVo reward)
    {
        if (reward.GetIsItemData() && (ItemDefine.ItemType)reward.p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) is ItemDefine.ItemType.FRAME or ItemDefine.ItemType.TITLE)
            m_itemprotos.Add(reward);
        else m_grid.AddData(reward, true);
    }

    /// <summary>Introduces a new hero. This window waits until the introduction has ended.</summary>
    void ShowObtainHero(int proto)
    {
        // Must be set before the call, because the callback that resets m_isPause may run during the call.
        m_isPause = true;
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BAR_SINGLEDRAW_WND, _ => m_isPause = false,
            [new BarDrawSingleData(BarDefine.BarDrawFromType.OTHER_REWARD, proto, HeroListManager.Instance.GetIsHadHeroProto(proto))])) m_isPause = false;
    }

    void ShowTitleOrFrame()
    {
        if (m_itemprotos.Count == 0 || PopWindowManager.Instance.open(WndNameDefine.FRAMENITEM_WND, [m_itemprotos[0].p_itemdata])) return;
        foreach (var honour in m_itemprotos) m_grid.AddData(honour, true);
    }

    /// <summary>Continues the game after the rewards. The next window depends on where the rewards come from.</summary>
    void ContinueGame()
    {
        switch ((RewardGetDefine.RewardGetType)m_data.p_type)
        {
            case FROM_EXPLORE_COLLECT:
                ExploreManager.Instance.ShowNewStuff();
                break;
            case FROM_TIDE_CLEAN_CORPSE:
                ZombieTideManager.Instance.ShowResistResult();
                break;
            case FROM_INSTANCE_PASS:
                AdventureManager.Instance.ShowNewAssistant();
                break;
            case FROM_BARSCORE:
                GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);
                break;
            case FROM_EXPEDITIONFINAL:
                ExpeditionManager.Instance.BackToGoEnterExpedition();
                break;
        }
    }
}
