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
    /// <param name="placeholder">A placeholder at the menu's position.</param>
    /// <param name="prepare">Called for each new cell.</param>
    public HeroPool(QorGridList list, Template cell, Template menu, DropMenuType kind, Node placeholder, Action<BaseHeroWithStateChooseCell> prepare)
    {
        (this.list, this.kind) = (list, kind);
        this.menu = HeroSortMenu.Create(menu, placeholder.Parent!, placeholder.Position, OnChoose, OnDirectionChanged);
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
        this.heroes = heroes;
        sort = HeroSortMenu.TypeAt(index);
        asce = true;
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
        // Also applies the sort direction, because the menu resets it whenever the player chooses a different property to sort by.
        if (type == sort && asce == this.asce) return;
        sort = type;
        OnDirectionChanged(asce);
    }

    void OnDirectionChanged(bool asce)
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

/// <summary>Sets up lists whose cells are created from a separate template, not from a node inside the list.</summary>
static class CellList
{
    public static void Make(QorGridList list, Template template, Action<Node> make, QorGridRow? arrows = null)
    {
        // The list copies this cell, so the cell must exist before the list gets data.
        var cell = template.Create(list.Node.Parent!.Parent!);
        cell.Active = false;
        list.cellTemplateObj = cell;
        list.OnCreateCell += make;
        list.init(gridrow: arrows);
    }
}
