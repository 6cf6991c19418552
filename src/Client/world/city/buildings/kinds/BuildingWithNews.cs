namespace Client;

/// <summary>A building whose bubble depends on another feature, and is updated by that feature's events.</summary>
public abstract class BuildingWithNews(BuildingVo data) : BuildingWithModel(data)
{
    readonly Subscriptions news = new();

    protected void Subscribe(Event type, Action<BuildingHead> tell) => news.Add(type, () =>
    {
        if (m_head is not null) tell(m_head);
    });

    public override void ToDestroy()
    {
        news.End();
        base.ToDestroy();
    }
}

/// <summary>The gate to the arena. Its bubble shows that the player has fights left.</summary>
public sealed class BuildingMirror : BuildingWithNews
{
    public BuildingMirror(BuildingVo data) : base(data) => Subscribe(Event.MIRROR_FIGHT_TIMES_UPDATE, static head => head.OnMirrorTimesUpdate());
}

/// <summary>The Barge. Its bubble shows that the boathouse is full.</summary>
public sealed class BuildingBarge : BuildingWithNews
{
    public BuildingBarge(BuildingVo data) : base(data)
    {
        foreach (var news in (Event[])[Event.AUTOBENEFIT_COLLECT_CHANGE, Event.AUTOBENEFIT_COLLECT_TIME_CHANGE, Event.AUTOBENEFIT_MEMBER_CHANGE]) Subscribe(news, static head => head.OnBargeUpdate());
    }
}

/// <summary>The wishing pool. Its bubble shows that the player has a free wish.</summary>
public sealed class BuildingWishPool : BuildingWithNews
{
    public BuildingWishPool(BuildingVo data) : base(data)
    {
        Subscribe(Event.WISHPOOL_DO_SUC_INSELF, static head => head.OnWishpoolUpdate());
        Subscribe(Event.WISHPOOL_RESET, static head => head.OnWishpoolUpdate());
    }
}

/// <summary>The building that stores what heroes collect automatically.</summary>
public sealed class BuildingCollection : BuildingWithNews
{
    public BuildingCollection(BuildingVo data) : base(data) => Subscribe(Event.COLLECT_LAST_TIME_CHANGE, static head => head.OnCollectLastTimeChange());
}
