namespace Client;

/// <summary>The heroes who may go, in a list with the menu for its order.</summary>
public sealed class HeroPool
{
    readonly QorGridList list;
    readonly DropMenuType kind;
    readonly WoxDropMenu menu;

    List<BattleheroStatusVo> heroes = [];
    SortType sort;
    bool asce = true;

    /// <param name="kind">Under this the menu remembers what was last chosen.</param>
    /// <param name="place">Stands where the menu is to be.</param>
    /// <param name="prepare">Gives each new cell what it needs.</param>
    public HeroPool(QorGridList list, Template cell, Template menu, DropMenuType kind, Node place, Action<BaseHeroWithStateChooseCell> prepare)
    {
        (this.list, this.kind) = (list, kind);
        this.menu = HeroSortMenu.Create(menu, place.Parent!, place.Position, OnChoose, OnTurn);
        CellList.Make(list, cell, node =>
        {
            if (node.Get<BaseHeroWithStateChooseCell>() is not null) return;
            var made = node.Add<BaseHeroWithStateChooseCell>();
            made.p_getSort = () => sort;
            prepare(made);
        });
    }

    public IEnumerable<BaseHeroWithStateChooseCell> Cells => list.GetAllCells().OfType<BaseHeroWithStateChooseCell>();

    public BaseHeroWithStateChooseCell? CellOf(long heroId) => list.GetCellById(heroId) as BaseHeroWithStateChooseCell;

    /// <summary>Begins with these heroes, the largest first.</summary>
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

    /// <summary>Brings a hero into view.</summary>
    public BaseHeroWithStateChooseCell? Seek(BattleheroStatusVo hero)
    {
        list.DirectToIndex(heroes.IndexOf(hero) + 1);
        return CellOf(hero.p_heroid);
    }

    void OnChoose(SortType type, bool asce)
    {
        // The menu goes back to its usual direction with each choice, and shows it.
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

    /// <summary>Puts them into the order that the player has chosen.</summary>
    public List<BattleheroStatusVo> Sort(List<BattleheroStatusVo> heroes)
    {
        HeroListManager.Instance.SortList(heroes, sort, asce);
        return heroes;
    }
}

/// <summary>Lists whose cells come from a template of their own.</summary>
static class CellList
{
    public static void Make(QorGridList list, Template template, Action<Node> make, QorGridRow? arrows = null)
    {
        // The cells must be there as soon as the list has its data.
        var cell = template.Create(list.Node.Parent!.Parent!);
        cell.Active = false;
        list.cellTemplateObj = cell;
        list.OnCreateCell += make;
        list.init(gridrow: arrows);
    }
}
