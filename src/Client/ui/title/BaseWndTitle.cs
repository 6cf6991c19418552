namespace Client;

/// <summary>
/// The bar at the top of windows that fill the screen. Contains the title, buttons for closing the window and for help, and the player's resources.
/// </summary>
[Template("Base/BaseWndTitleNode")]
public sealed partial class BaseWndTitle : ScreenFitter
{
    const int HelpGap = 30, CounterWidth = 218, ClaimAllOffset = 226;

    [Node("LeftNode/closebgsp")] public Node p_closeBtn;
    [Node("LeftNode/titleLb")] public UILabel p_titleLb;
    [Node("LeftNode/helpBtn")] public Node p_helpBtn;
    [Node("RightNode/content")] Node m_content;
    [Node("RightNode/content/closeToMainUIBtn")] public Node p_closeToMainUIBtn;
    [Node("RightNode/content/claimAllBtn")] Node claimAll;
    [Node("RightNode/content/buyform")] Node m_resform;
    [Node("RightNode/content/buyform/flyendpos")] Node m_flyendpos;
    [Node("RightNode/content/buyform/BuyTitleTwo")] Node titleTwo;

    public TopTitle p_restitle { get; private set; } = null!;

    /// <summary>Whether the bar has a button that leads to the main screen.</summary>
    public bool p_showmain { get; set; } = true;

    /// <summary>The topic that the help button opens. Without a topic, there is no help button.</summary>
    public ExplainDefine.ExplainType p_explainType { get; set; }

    /// <summary>
    /// The width of the area that a phone's camera takes up, in units of the interface. This area is at a side of the screen, because the phone is
    /// held sideways.
    /// </summary>
    static int CutOut => JavaBridge.TryCall("GetScreenTopMargin", out var margin) && margin is int height ? height : 0;

    protected override void onCreated()
    {
        p_restitle = titleTwo.Add<TopTitle>();
        Play("BaseWndTitleNode", null, true, false);
        p_helpBtn.OnClick(onClickHelp);
        FlyWordManager.Instance.AddOtherResGo(m_flyendpos);
    }

    protected override void Fit() => Node.Get<UIWidget>()?.Width = (int)MathF.Ceiling(World.Ui.View.Width) - CutOut;

    public void setTitle(string title)
    {
        p_titleLb.Text = title;
        p_helpBtn.LocalPosition = p_helpBtn.LocalPosition with { X = p_titleLb.Node.LocalPosition.X + p_titleLb.Width + HelpGap };
    }

    /// <summary>Shows how much the player has of up to four resources.</summary>
    public void setResType(int resonetype = 0, int restwotype = 0, int resthreetype = 0, int resfourtype = 0)
    {
        SetHelpState();
        SetCloseToMainUIBtnVisible(p_showmain);
        p_restitle.setResType(resonetype, restwotype, resthreetype, resfourtype, false, 0);
    }

    /// <summary>The button is next to the resources, and claims all of the window's rewards at once.</summary>
    public void ShowClaimAllButton(Func<IEnumerable<Action>> claims)
    {
        ItemManager.SetUpClaimAllButton(claimAll, claims);
        claimAll.LocalPosition = claimAll.LocalPosition with { X = -ClaimAllOffset - p_restitle.Count * CounterWidth };
    }

    public void SetHelpState() => p_helpBtn.Active = p_explainType != ExplainDefine.ExplainType.NoNe;

    /// <summary>Shows or hides the button that leads to the main screen. If the button is hidden, the resources move to its position.</summary>
    public void SetCloseToMainUIBtnVisible(bool visible)
    {
        p_closeToMainUIBtn.Active = visible;
        m_resform.LocalPosition = visible ? p_closeToMainUIBtn.LocalPosition : Vector3.Zero;
    }

    public void setBgVisible(bool value) => m_content.Active = value;
    [ForScripts] public void HideResform() => m_resform.Active = false;
    public Node getRightNodeTrans() => m_content;
    [ForScripts] public void ChangeBuyTitlePos(float pos_x, float pos_y, float pos_z) => m_resform.LocalPosition = new Vector3(pos_x, pos_y, pos_z);
    public TopTitleCell? getResType(int resonetype) => p_restitle.getResType(resonetype);

    public void playCloseAni(Action? action) => Play("BaseWndTitleNode_chu", action, false, true);

    void onClickHelp()
    {
        if (p_explainType != ExplainDefine.ExplainType.NoNe) PopWindowManager.Instance.open(WndNameDefine.EXPLAIN_WND, [(int)p_explainType]);
    }

    void Play(string state, Action? finished, bool playInFixTime, bool endenable) =>
        Node.GetOrAdd<QorPlayAnimtion>().Play(state, finished, null, AnimatorMode.Unscaled, false, playInFixTime, false, endenable, false);

    protected override void onDestroyed() => Global.flyWordMgr?.RemoveOtherResGo(m_flyendpos);
}
