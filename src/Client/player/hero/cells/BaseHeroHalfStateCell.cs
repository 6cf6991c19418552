namespace Client;

[Template("BaseHero/BaseHeroHalfStateCell")]
public sealed partial class BaseHeroHalfStateCell : NewQorBaseCell<BattleheroStatusVo>
{
    // These fields must be set before SetHeroHalfCellGo is called.
    public bool p_isneedshowmood = true;
    public bool p_isneedshowhp = true;
    public bool p_isneedshowtreat = true;

    [Node("heropos")] Node m_heropos;
    [Node("statenode")] Node m_statenode;
    [Node("statenode/statesp")] UISprite m_stateSp;

    BaseHeroSelectCell m_herohphalfcell = null!;

    public override object? GetDataId() => m_data?.p_heroid;

    /// <summary>Sets the templates of the inner cells. Must be called before the first hero.</summary>
    public void SetHeroHalfCellGo(Template selectcell, Template card)
    {
        m_herohphalfcell = selectcell.Create(m_heropos).Add<BaseHeroSelectCell>();
        m_herohphalfcell.setheroCellGo(card);
        m_herohphalfcell.ShowNormalState(p_isneedshowhp);
        m_herohphalfcell.ShowTreatState(p_isneedshowhp && p_isneedshowtreat);
    }

    protected override void initCell() => UpdateHeroState();

    public void UpdateHeroState()
    {
        if (m_data?.p_herodata is not { } hero) return;
        m_herohphalfcell.SetData(hero);
        if (p_isneedshowmood) HeroUtil.SetHeroMood(m_stateSp, m_data.p_mood);
        // The normal mood has no icon, so the node around the icon is hidden as well.
        m_statenode.Active = p_isneedshowmood && m_stateSp.Node.Active;
    }

    public void SetCureVisible(bool isshow) => m_herohphalfcell.SetCureVisible(isshow);

    public void SetClickEvent(Action<BaseData>? click) => m_herohphalfcell.p_onClickCellFunc = click;

    public QorLongPressEvent AddLongPressEvent() => m_herohphalfcell.AddLongPressEvent();

    public void SetTouchEnable(bool enable)
    {
        foreach (var area in Node.GetAll<HitBox>(includeInactive: true)) area.Enabled = enable;
    }
}
