namespace Client;

/// <summary>The slots of a team. Removing a hero leaves a gap, which the next added hero fills.</summary>
public sealed class TeamSlots
{
    const int VisibleSlots = 4;

    readonly QorGridList list;

    readonly List<BattleheroStatusVo> chosen = [];
    BaseHeroSelectShowCellData[] slots = [];

    /// <param name="prepare">Sets the callbacks of each new cell. The cell's templates are set afterwards.</param>
    public TeamSlots(QorGridList list, Template cell, Template life, Template card, QorGridRow arrows, Action<BaseHeroSelectShowCell> prepare)
    {
        this.list = list;
        CellList.Make(list, cell, node =>
        {
            var slot = node.Add<BaseHeroSelectShowCell>();
            prepare(slot);
            slot.SetHeroHalfCellGo(life, card);
        }, arrows);
    }

    public IReadOnlyList<BattleheroStatusVo> Chosen => chosen;

    public IEnumerable<BaseHeroSelectShowCell> Cells => slots.Where(static slot => slot.GetIsHadHeroData()).Select(CellOf).OfType<BaseHeroSelectShowCell>();

    public void Begin(int count)
    {
        chosen.Clear();
        slots = [.. Enumerable.Range(1, count).Select(static number => new BaseHeroSelectShowCellData(number))];
        list.SetData([.. slots]);
    }

    /// <param name="isauto">Whether the game chooses the hero automatically. If so, the hero says nothing.</param>
    public void Add(BattleheroStatusVo hero, bool isauto)
    {
        chosen.Add(hero);
        var slot = Array.Find(slots, static slot => !slot.GetIsHadHeroData())!;
        slot.AddHeroData(hero);
        CellOf(slot)?.AddHeroData(isauto, null);
        ScrollToFirstFree();
    }

    public void Remove(BattleheroStatusVo hero)
    {
        chosen.Remove(hero);
        var slot = Array.Find(slots, slot => slot.p_herodata == hero)!;
        slot.RemoveHeroData();
        CellOf(slot)?.RemoveHeroData();
        ScrollToFirstFree();
    }

    public BaseHeroSelectShowCell? CellOf(long heroId) => Array.Find(slots, slot => slot.p_herodata?.p_heroid == heroId) is { } slot ? CellOf(slot) : null;

    BaseHeroSelectShowCell? CellOf(BaseHeroSelectShowCellData slot) => list.GetCellById(slot.p_index) as BaseHeroSelectShowCell;

    void ScrollToFirstFree()
    {
        if (slots.Length <= VisibleSlots) return;
        var free = Array.FindIndex(slots, static slot => !slot.GetIsHadHeroData());
        list.DirectToIndex(free switch { < 0 => list.MaxPage, >= VisibleSlots => free - 2, _ => 1 });
    }
}
