namespace Client;

/// <summary>The list of available heroes, with its sort menu.</summary>
public sealed class HeroPool
{
    readonly QorGridList list;
    readonly DropMenuType kind;
    readonly WoxDropMenu menu;

    List<BattleheroStatusVo> heroes = [];
    SortType sort;
    bool asce = true;

    /// <param name="kind">The key under which the menu saves its last choice.</param>
    /// <param name="place">A placeholder at the menu's position.</param>
    /// <param name="prepare">Called for each new cell.</param>
    public HeroPool(QorGridList list, Template cell, Template menu, DropMenuType kind, Node place, Action<BaseHeroWithStateChooseCell> prepare)
    {
        (this.list, this.kind) = (list, kind);
        this.menu = HeroSortMenu.Create(menu, place.Parent!, place.Position, OnChoose, OnTurn);
        CellList.Make(list, cell, node =>
        {
            var made = node.Add<BaseHeroWithStateChooseCell>();
            made.p_getSort = () => sort;
            prepare(made);
        });
    }

    public IEnumerable<BaseHeroWithStateChooseCell> Cells => list.GetAllCells().OfType<BaseHeroWithStateChooseCell>();

    public BaseHeroWithStateChooseCell? CellOf(long heroId) => list.GetCellById(heroId) as BaseHeroWithStateChooseCell;

    public void Begin(List<BattleheroStatusVo> heroes)
    {
        var index = DropMenuManager.Instance.getDropIndex(kind);
        (this.heroes, sort, asce) = (heroes, HeroSortMenu.TypeAt(index), true);
        menu.SetData(kind, index);
        Show();
    }

    public void Remove(BattleheroStatusVo hero)
    {
        heroes.Remove(hero);
        list.RemoveCellByData(hero);
    }

    public BaseHeroWithStateChooseCell? ScrollTo(BattleheroStatusVo hero)
    {
        list.DirectToIndex(heroes.IndexOf(hero) + 1);
        return CellOf(hero.p_heroid);
    }

    void OnChoose(SortType type, bool asce)
    {
        // The menu resets its direction with each choice, so the direction is applied as well.
        if (type == sort && asce == this.asce) return;
        sort = type;
        OnTurn(asce);
    }

    void OnTurn(bool asce)
    {
        this.asce = asce;
        Show();
    }

    void Show() => list.SetData([.. Sort(heroes)]);

    public List<BattleheroStatusVo> Sort(List<BattleheroStatusVo> heroes)
    {
        HeroListManager.Instance.SortList(heroes, sort, asce);
        return heroes;
    }
}

/// <summary>Sets up lists whose cell template is an asset of its own.</summary>
static class CellList
{
    public static void Make(QorGridList list, Template template, Action<Node> make, QorGridRow? arrows = null)
    {
        // Creates the cell first, since the list needs it before it gets data.
        var cell = template.Create(list.Node.Parent!.Parent!);
        cell.Active = false;
        list.cellTemplateObj = cell;
        list.OnCreateCell += make;
        list.init(gridrow: arrows);
    }
}
