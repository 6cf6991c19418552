namespace Client;

/// <summary>A room of the infirmary: free, locked or occupied.</summary>
[Template("Treat/CureCell")]
public sealed partial class CureCell : NewQorBaseCell<TreatVo>
{
    [Node("bg")] Node m_bg;
    [Node("bg")] UIEffect m_effect;
    [Node("bg/NormalNode")] Node m_normalGo;
    [Node("bg/CanAddNode")] Node m_choseHeroGo;
    [Node("bg/CanAddNode/bedSp")] Node m_emptyBed;
    [Node("bg/CanAddNode/plusSp")] Node m_plus;
    [Node("bg/CanAddNode/patient")] Node m_patientNode;
    [Node("bg/CanAddNode/patient/faceSp")] UISprite m_faceSp;
    [Node("bg/CanAddNode/patient/healthLb")] UILabel m_healthLb;
    [Node("bg/CanAddNode/patient/awayLb")] UILabel m_awayLb;
    [Node("bg/NoOpenNode")] Node m_NoOpenGo;
    [Node("bg/NoOpenNode/Label")] UILabel m_openTitleLb;

    Template m_treatCellGo = null!, m_baseHerohalfGo = null!;
    BaseHeroSelectCell? m_basecell;

    string LockReason => Text("TREAT_OPENLIMIT_STR", TreatManager.Instance.getOpenRoomLevel(m_data));

    /// <summary>Returns the hero suggested for a free room.</summary>
    public Func<TreatVo, BaseData?>? p_getPatient;

    public void SetHeroGo(Template treatCellGo, Template baseHerohalfGo) => (m_treatCellGo, m_baseHerohalfGo) = (treatCellGo, baseHerohalfGo);

    public UIWidget? GetGuideArea() => m_bg.Get<UIWidget>();
    public UIWidget? GetSpeedUpGuideArea() => m_data is { p_heroid: > 0 } ? m_basecell?.GetSpeedUpGuideArea() : null;

    protected override void registEvent()
    {
        m_bg.OnClick(OnClickItem);
        Subscribe(Event.TREAT_UPDATE, TreatUpdate);
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        m_choseHeroGo.Active = m_data.p_heroid == 0;
        m_NoOpenGo.Active = m_data.p_heroid < 0;
        m_normalGo.Active = m_data.p_heroid > 0;
        if (m_choseHeroGo.Active) ShowPatient(p_getPatient?.Invoke(m_data));
        if (m_NoOpenGo.Active) m_openTitleLb.Text = LockReason;
        if (m_normalGo.Active && HeroListManager.Instance.getHeroDataById(m_data.p_heroid) is { } hero) ShowHero(hero);
    }

    /// <summary>
    /// Shows the next patient for the free room. If the hero is away, the picture is grey, since treatment is only possible in the town.
    /// </summary>
    void ShowPatient(BaseData? patient)
    {
        m_patientNode.Active = patient is not null;
        m_emptyBed.Active = patient is null;
        m_plus.Active = patient is null || TreatManager.IsAtHome(patient);
        if (patient is null) return;
        m_faceSp.SpriteName = model_config.Instance.FindById(HeroUtil.Row(patient)?.resId ?? 0)?.head_icon ?? "";
        UIUtils.SetHeroHpPercentShow(patient.getCurHp(), patient.getValueInt64(AttrKeyDefine.ATTR_HPMAX), m_faceSp, null, m_healthLb);
        (m_healthLb.Color, m_faceSp.Color) = (m_faceSp.Color, ColorDefine.WHITE);
        UIUtils.SetEnabledColor(m_faceSp, m_plus.Active);
        m_awayLb.Text = m_plus.Active ? "" : Text("TREAT_AWAY_STR");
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
        if (room.p_heroid < 0) FlyWordManager.Instance.showSystemTipsErrorStr(LockReason);
        else if (TreatManager.Instance.HavetreatHero())
            TreatManager.OpenRoom(room, p_getPatient?.Invoke(room) is { } patient && TreatManager.IsAtHome(patient) ? patient : null);
        else TreatManager.Instance.ShowNoPatients();
    }

    /// <summary>
    /// Updates the cell if it shows the given room. If the treatment has run its full time, also plays an effect and closes any open dialog, whose
    /// question may be about this hero.
    /// </summary>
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
