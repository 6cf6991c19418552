namespace Client;

/// <summary>A level on a map, with the path from the previous level. The level is shown as a tower, which is lit if the level is unlocked.</summary>
public abstract partial class LampTowerCell : NewQorBaseCell<int>
{
    static readonly Color lockedTrailColor = new(71, 73, 92);

    public Func<int, Vector3> p_getLevelPos = null!;
    public Action<int, Action?>? p_doChooseCall;

    [Node("bgsp")] UISprite bgsp;
    [Node("bgsp/levelLb")] protected UILabel levelLb;
    [Node("disp")] UISprite disp;
    [Node("disp/yuansp")] UISprite yuansp;
    [Node("disp/yuansp")] UITweenRotation m_turning;
    [Node("choosenode")] Node choosenode;
    [Node("pathsp")] UISprite pathsp;
    [Node("lucknode")] Node lucknode;

    bool is_choosed, m_currentstate;

    protected int m_levelId => m_data;

    protected abstract bool IsOpen { get; }
    protected virtual IEnumerable<UISprite> Trails => [pathsp];
    protected virtual Color UnlockedTrailColor => new(197, 75, 75);

    /// <summary>The ID of the previous level. 0 for the first level.</summary>
    protected abstract int Before { get; }
    protected abstract string PageWnd { get; }
    protected abstract string LockReason { get; }

    protected abstract void ShowName();

    protected override void initCell()
    {
        is_choosed = false;
        ShowName();
        _initLockState();
        _initPath();
    }

    public void SetIsChoose(bool isChoose)
    {
        is_choosed = isChoose;
        _initBgSp();
    }

    public bool GetIsShowOpenState() => m_currentstate;

    public void ShowNewOpenEffect() => _initLockState();

    protected override void registEvent() => bgsp.Node.OnClick(OnClick);

    void _initLockState()
    {
        m_currentstate = IsOpen;
        lucknode.Active = !m_currentstate;
        foreach (var trail in Trails) trail.Color = m_currentstate ? UnlockedTrailColor : lockedTrailColor;
        _initBgSp();
    }

    void _initBgSp()
    {
        var (isOpen, isChosen) = (IsOpen, IsOpen && is_choosed);
        choosenode.Active = isChosen;
        bgsp.SpriteName = isChosen ? "tansuo_guankadi2" : isOpen ? "tansuo_guankadi1" : "tansuo_guankadi";
        disp.SpriteName = isChosen ? "dizuo_zhuangjiedizuo3" : "dizuo_zhuangjiedizuo";
        m_turning.Enabled = isChosen;
        UIUtils.SetEnabledColor(disp, isOpen);
        UIUtils.SetEnabledColor(yuansp, isOpen);
    }

    void _initPath()
    {
        var before = Before;
        pathsp.Node.Active = before != 0;
        if (before != 0) DrawTrail(pathsp, p_getLevelPos(before) - p_getLevelPos(m_levelId));
    }

    protected virtual void DrawTrail(UISprite trail, Vector3 way) => PathStrip.Lay(trail.Node, way, trail);

    void OnClick()
    {
        if (IsOpen) p_doChooseCall?.Invoke(m_levelId, () => PopWindowManager.Instance.open(PageWnd, [m_levelId, Node.Position]));
        else FlyWordManager.Instance.showSystemTips(LockReason);
    }
}
