namespace Client;

/// <summary>The infirmary. Its sign calls for the player while somebody at home is hurt.</summary>
public sealed class BuildingTreat : BuildingAtWork
{
    public BuildingTreat(BuildingVo data) : base(data) => news.Add(() => m_head?.OnSallyUpdateToTreat(),
    [
        Event.SALLY_UPDATE_LIST, Event.SALLY_UPDATE_STATU, Event.TREAT_UPDATE, Event.CURE_HERO_FINISH,
        Event.EXPLORE_QUIT_SUC, Event.EXPLORE_ENTER_SUC,
    ]);

    protected override bool IsAtWork => TreatManager.Instance.GetIsTreatIngByBuilingId(m_data.p_id);
}
