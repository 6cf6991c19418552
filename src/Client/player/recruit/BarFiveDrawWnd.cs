using static Client.BarDefine;

namespace Client;

/// <summary>Ten guests at once, on cards that turn one after the other.</summary>
public sealed partial class BarFiveDrawWnd : BaseWnd
{
    enum BarFiveDrawWndActionStep { NULL = 0, SHOW_CELL_IN = 1, SHOW_HERO_CELL = 2, SHOW_HERO_FIN = 3 }

    [Node("BarDrawSceneNode")] Node m_sceneNode;
    [Node] UITexture roletexture;
    [Node("BarFiveDrawCell")] Node m_fivedrawcellGo;
    [Node] Node shownode;
    [Node("shownode/bgnode/bgtexture")] Node m_bg;
    [Node("shownode/actionpos")] Node m_actionpos;
    [Node("shownode/action")] Node m_action;
    [Node("shownode/action/sureBtn")] Node m_sureBtn;
    [Node("shownode/action/sureBtn/btnLb")] UILabel m_sureLb;
    [Node("shownode/action/againBtn")] Node m_againBtn;
    [Node("shownode/action/againBtn/btnLb")] UILabel m_againLb;

    BarDrawSuccessData m_data = null!;
    BarFiveDrawWndActionStep m_stepIndex;
    DrawCost? m_cost;
    BarDrawSceneController m_sceneAction = null!;
    QorPlayAnimtion m_playAnim = null!;

    CardRow Cards => field ??= new(OnHeroShowEnd);

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.Add(PathManager.Instance.getUITemplatePath(PathManager.BASE_HERO_HALF_CELL_PATH));
        base.setData(list);
    }

    protected override void InitData(object?[] list) => m_data = (BarDrawSuccessData)list[0]!;

    protected override void init()
    {
        m_sceneAction = m_sceneNode.Add<BarDrawSceneController>();
        m_sceneAction.Init(roletexture);
        m_playAnim = Node.Add<QorPlayAnimtion>();
        m_fivedrawcellGo.Active = shownode.Active = false;
        m_hadbackfunc = true;
        base.init();
    }

    protected override void initFixLb() => m_sureLb.Text = LanguageManager.Instance.getLanStr("Common_notice_text_0001");

    protected override void registEvent()
    {
        base.registEvent();
        m_bg.OnClick(onClickBg);
        m_sureBtn.OnClick(Leave);
        m_againBtn.OnClick(() => BarManager.Instance.send_bar_draw_c2s(m_data.p_times_type, (byte)BarDrawContTag.CONT));
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_SELF_GOLD, UpdateGoldFunc);
    }

    protected override void initWnd()
    {
        Cards.Clear();
        m_stepIndex = BarFiveDrawWndActionStep.NULL;
        PlaySceneAction();
    }

    protected override void OnUpdate() => Cards.Advance(World.Clock.Delta, m_stepIndex == BarFiveDrawWndActionStep.SHOW_HERO_CELL);

    protected override void onClickBackFunc()
    {
        if (m_sureBtn.ActiveInHierarchy) Leave();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen)
        {
            MainCharManager.Instance.unregisterPropertyFunc(AttrKeyDefine.ATTR_SELF_GOLD, UpdateGoldFunc);
            if (m_data is not null) EventCenterManager.Instance.disPatch(EventCenterType.BAR_SUC_CLOSE, m_data.p_times_type);
        }
        base.onDestroyed();
    }

    void Leave() => PopWindowManager.Instance.hide(MyWndname, false);

    void UpdateGoldFunc(int key, object? old, object? now, object?[] list) => m_cost?.Show();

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
        m_againLb.Text = LanguageManager.Instance.getLanStr("BAR_DRAW_AGAIN_TIMES_STR", m_data.p_times_type);
        m_cost = new DrawCost(m_againBtn.Child("Cost"), m_data.p_times_type);
        m_cost.Show();
        m_action.Active = false;
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_CELL_IN;
        Cards.Deal(m_actionpos, m_fivedrawcellGo, (Template)m_nsyncObjList[0]!, m_data.p_hero_protoids, m_data.GetIsNewProto);
        m_playAnim.PlayAndReset("BarFiveDrawWnd", () => m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_CELL);
    }

    void OnHeroShowEnd()
    {
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_FIN;
        m_action.Active = true;
        TipsManager.Instance.OpenAchieveTips();
    }

    void onClickBg()
    {
        if (m_stepIndex == BarFiveDrawWndActionStep.SHOW_HERO_CELL) Cards.TurnAll();
    }
}
