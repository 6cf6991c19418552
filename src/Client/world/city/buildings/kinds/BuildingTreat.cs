namespace Client;

/// <summary>The Infirmary. A speech bubble calls the player while a hero in the town is wounded.</summary>
public sealed class BuildingTreat : BuildingAtWork
{
    public BuildingTreat(BuildingVo data) : base(data) => news.Add(() => m_head?.OnSallyUpdateToTreat(),
    [
        Event.SALLY_UPDATE_LIST, Event.SALLY_UPDATE_STATU, Event.TREAT_UPDATE, Event.CURE_HERO_FINISH,
        Event.EXPLORE_QUIT_SUC, Event.EXPLORE_ENTER_SUC,
    ]);

    protected override bool IsAtWork => TreatManager.Instance.GetIsTreatIngByBuilingId(m_data.p_id);
}
