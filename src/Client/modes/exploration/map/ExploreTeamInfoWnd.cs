namespace Client;

/// <summary>The explorers, how they are, and a way back for those who have fallen.</summary>
public sealed partial class ExploreTeamInfoWnd : TeamListWnd<ExploreTeamInfoCell>
{
    protected override string TitleKey => "EXPLORE_TEAMINFO_TITLE_STR";
    protected override IEnumerable<object> Team => ExploreManager.Instance.GetAllHeroStatusData();

    protected override void Prepare(ExploreTeamInfoCell cell, Template state, Template life, Template card) => cell.SetHeroHalfCellGo(state, life, card);

    protected override void registEvent()
    {
        base.registEvent();
        Listen(EventCenterType.EXPLORE_HERO_RELIVED_TIMES, _ => m_grid.GetAllCells().OfType<ExploreTeamInfoCell>().ToList().ForEach(static cell => cell.UpdateRelived()));
        Listen(EventCenterType.EXPLORE_HERO_HP_UPDATE, args =>
        {
            foreach (var hero in (IEnumerable<long>)args[0]!) (m_grid.GetCellById(hero) as ExploreTeamInfoCell)?.UpdateRelived();
        });
    }
}
