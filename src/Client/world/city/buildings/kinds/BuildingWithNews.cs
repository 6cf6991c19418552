namespace Client;

/// <summary>The Mirror Gate, which leads to the Mirror Arena. A speech bubble shows that the player has fights left.</summary>
public sealed class BuildingMirror : BuildingWithModel
{
    public BuildingMirror(BuildingVo data) : base(data) => news.Add(Event.MIRROR_FIGHT_TIMES_UPDATE, () => m_head?.OnMirrorTimesUpdate());
}

/// <summary>The Barge. A speech bubble shows that its storage is full.</summary>
public sealed class BuildingBarge : BuildingWithModel
{
    public BuildingBarge(BuildingVo data) : base(data)
    {
        foreach (var type in (Event[])[Event.AUTOBENEFIT_COLLECT_CHANGE, Event.AUTOBENEFIT_COLLECT_TIME_CHANGE, Event.AUTOBENEFIT_MEMBER_CHANGE])
            news.Add(type, () => m_head?.OnBargeUpdate());
    }
}

/// <summary>The Wishing Pool. A speech bubble shows that the player has a free wish.</summary>
public sealed class BuildingWishPool : BuildingWithModel
{
    public BuildingWishPool(BuildingVo data) : base(data)
    {
        news.Add(Event.WISHPOOL_DO_SUC_INSELF, () => m_head?.OnWishpoolUpdate());
        news.Add(Event.WISHPOOL_RESET, () => m_head?.OnWishpoolUpdate());
    }
}

/// <summary>The building that stores what heroes collect automatically.</summary>
public sealed class BuildingCollection : BuildingWithModel
{
    public BuildingCollection(BuildingVo data) : base(data) => news.Add(Event.COLLECT_LAST_TIME_CHANGE, () => m_head?.OnCollectLastTimeChange());
}
