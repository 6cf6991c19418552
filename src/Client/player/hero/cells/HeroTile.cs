namespace Client;

public abstract partial class HeroTile : NewQorBaseCell<BaseData>
{
    [Node("node/herobgSp")] UISprite m_herobgSp;
    [Node("node/heroSp")] UISprite m_heroSp;
    [Node("node/heroblackSp")] Node m_blackSp;
    [Node("node/effect")] Node m_effectnode;
    [Node("node/iconNode")] protected UISprite m_iconNode;
    [Node("node/FavorNode")] Node m_taskTipsGo;
    [Node("node/bottom")] protected Node m_bottomform;
    [Node("node/bottom/levelLb")] UILabel m_levelLb;
    [Node("node/bottom/starnode/*")] UISprite[] m_stars;

    /// <summary>Returns the sort order of the list. If heroes are sorted by strength, the tile shows the strength instead of the level.</summary>
    public Func<SortType>? p_getSort;

    /// <summary>
    /// The type of window that contains the tile. The tile has a mark if the hero has a request that the player can fulfil in this type of window.
    /// </summary>
    protected abstract HeroCellOpenType FavorType { get; }

    public void setTouchEnable(bool enable) => m_herobgSp.Node.Get<HitBox>()?.Enabled = enable;

    public void SetIsGray(bool isgray) => UIUtils.SetEnabledColor(m_heroSp, !isgray);

    public void SetIsBlack(bool isblack) => m_blackSp.Active = isblack;

    protected override void onCreated()
    {
        m_herobgSp.Node.OnSingleClick(() =>
        {
            if (m_data is not null) OnChosen?.Invoke(m_data);
        });
        setTouchEnable(false);
    }

    /// <summary>Handles taps. If null, the tile does not react to taps.</summary>
    protected Action<BaseData>? OnChosen
    {
        get;
        set
        {
            field = value;
            setTouchEnable(value is not null);
        }
    }

    protected override void initCell()
    {
        if (m_data is not null) Draw(m_data);
    }

    protected virtual void Draw(BaseData hero)
    {
        var row = HeroUtil.Row(hero);
        HeroUtil.setHeroIconSp(m_heroSp, hero.getValueInt32(ATTR_PROTOID));
        ShowLevel(hero);
        m_iconNode.SpriteName = HeroUtil.getHeroSmallTrend(row?.trend ?? 0);
        HeroUtil.ShowStars(m_stars, row?.star ?? 0);
        ItemUtil.setHeroBgSp(m_herobgSp, row?.star ?? 0);
        m_taskTipsGo.Active = TaskManager.Instance.testFavorTask(hero, FavorType);
        m_effectnode.Active = HeroUtil.GetHeroIsBreakFull(hero);
    }

    protected void ShowLevel(BaseData hero) =>
        m_levelLb.Text = p_getSort?.Invoke() == SortType.ATTR_FIGHT ? NumberTexts.Of(hero.getValueInt64(ATTR_FIGHTFORCE)) : hero.getValueInt32(ATTR_LEVEL).ToString(CultureInfo.InvariantCulture);
}
