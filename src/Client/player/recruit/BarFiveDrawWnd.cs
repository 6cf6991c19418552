namespace Client;

/// <summary>Shows ten new heroes on cards that turn one after the other.</summary>
public sealed partial class BarFiveDrawWnd : BaseWnd
{
    enum BarFiveDrawWndActionStep { NULL = 0, SHOW_CELL_IN = 1, SHOW_HERO_CELL = 2, SHOW_HERO_FIN = 3 }

    [Argument] BarDrawSuccessData m_data;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("BarDrawSceneNode")] Node m_sceneNode;
    [Node] UITexture roletexture;
    [Node("BarFiveDrawCell")] Node m_fivedrawcellGo;
    [Node] Node shownode;
    [Node("shownode/bgnode/bgtexture")] Node m_bg;
    [Node("shownode/actionpos")] Node m_actionpos;
    [Node("shownode/action")] Node m_action;

    BarFiveDrawWndActionStep m_stepIndex;
    RecruitmentButtons m_buttons = null!;
    BarDrawSceneController m_sceneAction = null!;
    QorPlayAnimtion m_playAnim = null!;

    CardRow Cards => field ??= new(OnHeroShowEnd);

    protected override void init()
    {
        m_sceneAction = m_sceneNode.Add<BarDrawSceneController>();
        m_sceneAction.Init(roletexture);
        m_playAnim = Node.Add<QorPlayAnimtion>();
        m_buttons = Node.Add<RecruitmentButtons>();
        m_buttons.Init(m_action, Hide);
        m_fivedrawcellGo.Active = shownode.Active = false;
        m_hadbackfunc = true;
    }

    protected override void registEvent() => m_bg.OnClick(onClickBg);

    protected override void initWnd()
    {
        Cards.Clear();
        m_stepIndex = BarFiveDrawWndActionStep.NULL;
        PlaySceneAction();
    }

    protected override void OnUpdate() => Cards.Advance(World.Clock.Delta, m_stepIndex == BarFiveDrawWndActionStep.SHOW_HERO_CELL);

    protected override void onClickBackFunc()
    {
        if (m_buttons.IsShown) Hide();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen && m_data is not null)
        {
            BarManager.ClearUnseenRecruits();
            Event.BAR_SUC_CLOSE.Publish(m_data.p_times_type);
            // Shows the banners of new achievements only now, since they would have covered the heroes.
            TipsManager.Instance.OpenAchieveTips();
        }
    }

    void PlaySceneAction()
    {
        shownode.Active = false;
        roletexture.Node.Active = true;
        var best = m_data.p_hero_protoids.Select(static hero => servant_hero_proto.Instance.FindById(hero)).MaxBy(static row => row?.star ?? 0);
        m_sceneAction.PlaySceneShowAction(m_data.GetMaxStar(), GoToShowHeroCell, best?.resId ?? 0);
    }

    void GoToShowHeroCell()
    {
        roletexture.Node.Active = false;
        shownode.Active = true;
        m_buttons.Show(m_data.p_times_type);
        m_action.Active = false;
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_CELL_IN;
        Cards.Deal(m_actionpos, m_fivedrawcellGo, heroCard, m_data.p_hero_protoids, m_data.GetIsNewProto, haveJoined: true);
        m_playAnim.PlayAndReset("BarFiveDrawWnd", () => m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_CELL);
    }

    void OnHeroShowEnd()
    {
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_FIN;
        m_action.Active = true;
    }

    void onClickBg()
    {
        if (m_stepIndex == BarFiveDrawWndActionStep.SHOW_HERO_CELL) Cards.TurnAll();
    }
}
