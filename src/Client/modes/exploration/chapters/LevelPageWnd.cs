namespace Client;

/// <summary>
/// The base class of the windows that show a level's rewards and its start button. When such a window opens, the level's icon flies in from the map.
/// Subclasses take the level as their first argument and, optionally, the level's position on the map as their second.
/// </summary>
public abstract partial class LevelPageWnd : BaseWnd
{
    const float FlyTime = 0.5f, LeaveTime = 1, SmallScale = 0.25f, RewardSize = 0.75f, FinalAlpha = 0.2f;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("top")] Node top;
    [Node("leftbottom/qiunode/xingqiunode")] Node sign;
    [Node("leftbottom/qiunode/xingqiunode/iconsp")] protected UISprite signSp;
    [Node("infonode/prereward/prerewardLb")] UILabel prerewardLb;
    [Node("infonode/prereward/bgsp/rewardview/content")] QorGridList m_grid;
    [Node("infonode/challengeBtn")] Node challengeBtn;
    [Node("infonode/challengeBtn/btnLb")] UILabel challengeLb;

    QorPlayAnimtion m_playanim = null!;
    Vector3 m_startWorldPos, m_origionPos;

    protected abstract List<IntegerList>? Rewards { get; }

    protected abstract void OnClickChallenge();

    public override void setData(object?[]? list)
    {
        m_startWorldPos = list?.ElementAtOrDefault(1) as Vector3? ?? Vector3.Zero;
        base.setData(list);
    }

    protected override void init()
    {
        AddTitleBar(top).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_playanim = Node.GetOrAdd<QorPlayAnimtion>();
        m_origionPos = sign.LocalPosition;
        sign.LocalScale = Vector3.Zero;
    }

    protected override void initFixLb() => (prerewardLb.Text, challengeLb.Text) = (Text("COMMON_REWARD_PRE_STR"), Text("EXPLORE_CHALLENGE_LEVEL_STR"));

    protected override void onInitLoadCompleted()
    {
        m_grid.cellTemplate = PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH);
        m_grid.InitWith<BaseItemCell>(static cell => (cell.is_needShowCount, cell.Node.LocalScale) = (false, new Vector3(RewardSize)));
    }

    protected override void registEvent() => challengeBtn.OnClick(OnClickChallenge);

    protected override void initWnd() => m_grid.SetData([.. ItemRow.Items(Rewards)]);

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        GuideManager.Instance.HideCurGuideShow();
        addPostionTween(sign, FlyTime, 0, sign.Parent!.ToLocal(m_startWorldPos), m_origionPos, null, TweenMethod.EaseIn);
        UIUtils.addScaleTween(sign, 0, FlyTime, 0, SmallScale, 1, TweenMethod.EaseIn, false);
        m_playanim.PlayAndReset(MyWndname, () =>
        {
            Idle();
            GuideManager.Instance.ShowCurGuideShow(false);
        });
    }

    /// <summary>Restarts the idle animation, which stops while another window covers this one.</summary>
    public override void reShowVisible() => Idle();

    /// <summary>Closes the window, with an animation in which the level's icon flies back to the map.</summary>
    public void _playOutAction()
    {
        m_playanim.PlayAndReset(MyWndname + "_chu", () => CloseWnd(false));
        addPostionTween(sign, LeaveTime, 0, sign.LocalPosition, sign.Parent!.ToLocal(m_startWorldPos), null, TweenMethod.EaseIn);
        UIUtils.addScaleTween(sign, 0, LeaveTime, 0, 1, SmallScale, TweenMethod.EaseIn, false);
        UIUtils.addAlphaTween(Node, 0, 0, LeaveTime, 1, FinalAlpha, false, TweenMethod.EaseOut, TweenStyle.Once);
    }

    void Idle() => m_playanim.PlayAndReset(MyWndname + "_xunhuan");
}
