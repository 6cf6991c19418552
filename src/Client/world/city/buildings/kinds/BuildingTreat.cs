namespace Client;

/// <summary>The infirmary. Its sign calls for the player while somebody at home is hurt.</summary>
public sealed class BuildingTreat : BuildingAtWork
{
    static readonly EventCenterType[] comings =
    [
        EventCenterType.SALLY_UPDATE_LIST, EventCenterType.SALLY_UPDATE_STATU, EventCenterType.TREAT_UPDATE, EventCenterType.CURE_HERO_FINISH,
        EventCenterType.EXPLORE_QUIT_SUC, EventCenterType.EXPLORE_ENTER_SUC,
    ];

    public BuildingTreat(BuildingVo data) : base(data)
    {
        foreach (var coming in comings) news.Add(coming, () => m_head?.OnSallyUpdateToTreat());
    }

    protected override bool IsAtWork => TreatManager.Instance.GetIsTreatIngByBuilingId(m_data.p_id);
}
