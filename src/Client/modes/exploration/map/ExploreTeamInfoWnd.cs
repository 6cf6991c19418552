namespace Client;

/// <summary>The team's health, with buttons to revive fallen heroes.</summary>
public sealed partial class ExploreTeamInfoWnd : TeamListWnd<ExploreTeamInfoCell>
{
    protected override string TitleKey => "EXPLORE_TEAMINFO_TITLE_STR";
    protected override IEnumerable<object> Team => ExploreManager.Instance.GetAllHeroStatusData();

    protected override void Prepare(ExploreTeamInfoCell cell, Template state, Template life, Template card) => cell.SetHeroHalfCellGo(state, life, card);

    protected override void registEvent()
    {
        Subscribe(Event.EXPLORE_HERO_RELIVED_TIMES, () => m_grid.GetAllCells().OfType<ExploreTeamInfoCell>().ToList().ForEach(static cell => cell.UpdateRelived()));
        Subscribe(Event.EXPLORE_HERO_HP_UPDATE, ids =>
        {
            foreach (var hero in ids) (m_grid.GetCellById(hero) as ExploreTeamInfoCell)?.UpdateRelived();
        });
    }
}
