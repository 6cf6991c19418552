namespace Client;

/// <summary>A room of the infirmary: free, locked, or with whoever lies there.</summary>
[Template("Treat/CureCell")]
public sealed partial class CureCell : NewQorBaseCell<TreatVo>
{
    [Node("bg")] Node m_bg;
    [Node("bg")] UIEffect m_effect;
    [Node("bg/NormalNode")] Node m_normalGo;
    [Node("bg/CanAddNode")] Node m_choseHeroGo;
    [Node("bg/NoOpenNode")] Node m_NoOpenGo;
    [Node("bg/NoOpenNode/Label")] UILabel m_openTitleLb;

    Template m_treatCellGo = null!, m_baseHerohalfGo = null!;
    BaseHeroSelectCell? m_basecell;

    string OpensWith => Text("TREAT_OPENLIMIT_STR", TreatManager.Instance.getOpenRoomLevel(m_data));

    public void SetHeroGo(Template treatCellGo, Template baseHerohalfGo) => (m_treatCellGo, m_baseHerohalfGo) = (treatCellGo, baseHerohalfGo);

    public UIWidget? GetGuideArea() => m_bg.Get<UIWidget>();
    public UIWidget? GetSpeedUpGuideArea() => m_data is { p_heroid: > 0 } ? m_basecell?.GetSpeedUpGuideArea() : null;

    protected override void registEvent()
    {
        m_bg.OnClick(OnClickItem);
        Listen(EventCenterType.TREAT_UPDATE, list => TreatUpdate((int)list[0]!, (int)list[1]!, (bool)list[2]!));
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        (m_choseHeroGo.Active, m_NoOpenGo.Active, m_normalGo.Active) = (m_data.p_heroid == 0, m_data.p_heroid < 0, m_data.p_heroid > 0);
        if (m_NoOpenGo.Active) m_openTitleLb.Text = OpensWith;
        if (m_normalGo.Active && HeroListManager.Instance.getHeroDataById(m_data.p_heroid) is { } hero) ShowHero(hero);
    }

    void ShowHero(BaseData hero)
    {
        if (m_basecell is null)
        {
            m_basecell = m_treatCellGo.Create(m_normalGo).Add<BaseHeroSelectCell>();
            m_basecell.setheroCellGo(m_baseHerohalfGo);
            m_basecell.ShowTreatState(true);
        }
        m_basecell.SetData(hero);
    }

    void OnClickItem()
    {
        if (m_data is not { p_heroid: <= 0 } room) return;
        if (room.p_heroid < 0) FlyWordManager.Instance.showSystemTipsErrorStr(OpensWith);
        else if (TreatManager.Instance.HavetreatHero()) TreatManager.OpenRoom(room);
        else FlyWordManager.Instance.showSystemErrorTips("TREAT_NONNEDCURE_STR");
    }

    /// <summary>Whoever gets up by himself is celebrated, and no question about him waits any longer.</summary>
    void TreatUpdate(int building, int number, bool isFinished)
    {
        if (!Node.ActiveInHierarchy || m_data is not { } room || room.p_buildingid != building || room.p_buildindex != number || room.p_heroid < 0) return;
        if (isFinished && m_basecell is not null)
        {
            PopWindowManager.Instance.hide(WndNameDefine.COMMON_DIALOG, false);
            m_effect.play();
        }
        initCell();
    }
}
