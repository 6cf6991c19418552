namespace Client;

/// <summary>The places of a team side by side. Who leaves one leaves a gap, and the next one to come fills the first gap.</summary>
public sealed class TeamSlots
{
    /// <summary>Places that are in view at once.</summary>
    const int InView = 4;

    readonly QorGridList list;

    /// <summary>In the order in which they were chosen.</summary>
    readonly List<BattleheroStatusVo> chosen = [];
    BaseHeroSelectShowCellData[] places = [];

    /// <param name="prepare">Gives each new cell its calls; the templates follow.</param>
    public TeamSlots(QorGridList list, Template cell, Template life, Template card, QorGridRow arrows, Action<BaseHeroSelectShowCell> prepare)
    {
        this.list = list;
        CellList.Make(list, cell, node =>
        {
            if (node.Get<BaseHeroSelectShowCell>() is not null) return;
            var slot = node.Add<BaseHeroSelectShowCell>();
            prepare(slot);
            slot.SetHeroHalfCellGo(life, card);
        }, arrows);
    }

    public IReadOnlyList<BattleheroStatusVo> Chosen => chosen;

    public IEnumerable<BaseHeroSelectShowCell> Cells => places.Where(static place => place.GetIsHadHeroData()).Select(CellOf).OfType<BaseHeroSelectShowCell>();

    /// <summary>All places are free.</summary>
    public void Begin(int count)
    {
        chosen.Clear();
        places = [.. Enumerable.Range(1, count).Select(static number => new BaseHeroSelectShowCellData(number))];
        list.SetData([.. places]);
    }

    /// <param name="isauto">Not by the player's own hand, so the hero says nothing.</param>
    public void Add(BattleheroStatusVo hero, bool isauto)
    {
        chosen.Add(hero);
        var place = Array.Find(places, static place => !place.GetIsHadHeroData())!;
        place.AddHeroData(hero);
        CellOf(place)?.AddHeroData(isauto, null);
        ShowFirstFree();
    }

    public void Remove(BattleheroStatusVo hero)
    {
        chosen.Remove(hero);
        var place = Array.Find(places, place => place.p_herodata == hero)!;
        place.RemoveHeroData();
        CellOf(place)?.RemoveHeroData();
        ShowFirstFree();
    }

    public BaseHeroSelectShowCell? CellOf(long heroId) => Array.Find(places, place => place.p_herodata?.p_heroid == heroId) is { } place ? CellOf(place) : null;

    BaseHeroSelectShowCell? CellOf(BaseHeroSelectShowCellData place) => list.GetCellById(place.p_index) as BaseHeroSelectShowCell;

    void ShowFirstFree()
    {
        if (places.Length <= InView) return;
        var free = Array.FindIndex(places, static place => !place.GetIsHadHeroData());
        list.DirectToIndex(free switch { < 0 => list.MaxPage, >= InView => free - 2, _ => 1 });
    }
}
