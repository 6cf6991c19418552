namespace Client;

/// <summary>The heroes on the expedition, and their health.</summary>
public sealed partial class ExpeditionTeamInfoWnd : TeamListWnd<ExpeditionTeamInfoCell>
{
    protected override string TitleKey => "EXPLORE_TEAMINFO_TITLE_STR";
    protected override IEnumerable<object> Team => ExpeditionManager.Instance.GetAllHeroStatusData();

    protected override void Prepare(ExpeditionTeamInfoCell cell, Template state, Template life, Template card) => cell.SetHeroHalfCellGo(state, life, card);

    protected override void registEvent()
    {
        Subscribe(Event.EXPEDITION_UPDATE_HERO, () => m_grid.GetAllCells().OfType<ExpeditionTeamInfoCell>().ToList().ForEach(static cell => cell.UpdateRelived()));
    }
}

/// <summary>The card of a hero on the expedition. Fallen heroes are marked.</summary>
public abstract partial class ExpeditionHeroCell : NewQorBaseCell<ExpeditionHeroVo>
{
    [Node("dead")] Node dead;
    [Node("dead/deadLb")] UILabel deadLb;
    [Node("heronode")] Node heronode;

    protected BaseHeroHalfStateCell Card { get; private set; } = null!;
    protected ExpeditionHeroVo Hero => m_data;

    public override object GetDataId() => Hero.Id;

    public void SetHeroHalfCellGo(Template state, Template life, Template card)
    {
        Card = state.Create(heronode).Add<BaseHeroHalfStateCell>();
        // Hides the "in treatment" mark, because this mark is about the hero at home. The card shows the hero's copy on the expedition, which is
        // never treated.
        Card.p_isneedshowtreat = false;
        Card.SetHeroHalfCellGo(life, card);
        Card.SetClickEvent(_ => OnTap());
        // A long press shows the player's original hero, since the hero's copy on the expedition cannot be trained.
        Card.AddLongPressEvent().p_pressAction = _ => ExpeditionManager.ShowOriginalHero(Hero.Id);
        deadLb.Text = Text("EXPLORE_DEAD_STR");
    }

    protected override void initCell() => UpdateRelived();

    public void UpdateRelived()
    {
        Card.SetData(Hero.Status());
        dead.Active = Hero.GetIsDead();
        Card.SetCureVisible(!dead.Active);
    }

    protected abstract void OnTap();
}

/// <summary>The card of a hero on the expedition. A tap requests the hero's full data from the server, to show the hero's page.</summary>
[Template("Expedition/ExpeditionTeamInfoCell")]
public sealed partial class ExpeditionTeamInfoCell : ExpeditionHeroCell
{
    protected override void OnTap() => ExpeditionManager.Instance.send_expedition_query_hero_c2s(Hero.Id);
}
