namespace Client;

/// <summary>A small tile of a hero. It is updated when the hero's level or awakenings change.</summary>
[Template("BaseHero/BaseHeroCell")]
public sealed partial class BaseHeroCell : HeroTile
{
    public Action<BaseData>? OnChooseCellFunc { get => OnChosen; set => OnChosen = value; }
    /// <summary>The type of window that contains the cell.</summary>
    public HeroCellOpenType p_Opentype = HeroCellOpenType.NORMAL;

    [Node("node/bottom/starnode")] Node m_starnode;
    [Node("node/bottom/Weaknode")] Node m_weakGo;
    [Node("node/bottom/Weaknode/{0..3}")] UISprite[] m_weaklist;

    RecordSubscriptions recordSubscriptions = null!;
    bool m_buttomstate = true;

    protected override HeroCellOpenType FavorType => p_Opentype;

    /// <summary>Sets whether level, stars and class are shown. Takes effect with the next hero.</summary>
    public void setButtomState(bool isshow) => m_buttomstate = isshow;

    protected override void initCell()
    {
        recordSubscriptions.SwitchTo(m_data);
        base.initCell();
    }

    protected override void onCreated()
    {
        base.onCreated();
        recordSubscriptions = ListenToRecord((ATTR_LEVEL, (_, _, _, _) => ShowLevel(m_data)), (ATTR_WEAK_TIMES, (_, _, _, _) => HeroUtil.ShowAwakenings(m_weaklist, m_data)));
    }

    protected override void Draw(BaseData hero)
    {
        base.Draw(hero);
        m_bottomform.Active = m_iconNode.Node.Active = m_buttomstate;
        var isAwakening = p_Opentype == HeroCellOpenType.WEAK;
        (m_starnode.Active, m_weakGo.Active) = (!isAwakening, isAwakening);
        if (isAwakening) HeroUtil.ShowAwakenings(m_weaklist, hero);
    }
}
