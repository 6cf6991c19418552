namespace Client;

/// <summary>A small tile of a hero with a health bar.</summary>
[Template("BaseHero/BaseHeroHpCell")]
public sealed partial class BaseHeroHpCell : HeroTile
{
    public Action<BaseData>? OnChooseCellCall { get => OnChosen; set => OnChosen = value; }
    public bool p_isneedshowhpstate = true;
    public HeroCellOpenType p_favortype = HeroCellOpenType.NORMAL;

    [Node("node/hpform")] Node m_hpform;
    [Node("node/hpform/hpbgsp")] UIProgressBar m_hpbar;
    [Node("node/hpform/hpbgsp/hpsp")] UISprite m_hpSp;
    [Node("node/hpform/hppercentLb")] UILabel m_hppercentLb;

    protected override HeroCellOpenType FavorType => p_favortype;

    public void setHpShow(bool isshow) => m_hpform.Active = isshow;

    protected override void Draw(BaseData hero)
    {
        base.Draw(hero);
        setHpShow(p_isneedshowhpstate);
        if (p_isneedshowhpstate) UIUtils.SetHeroHpPercentShow(hero.getCurHp(), hero.getValueInt64(ATTR_HPMAX), m_hpSp, m_hpbar, m_hppercentLb);
    }
}
