namespace Client;

/// <summary>A row of costs, made of copies of the cell below a node.</summary>
sealed class BuildingCostLine(Node parent, Template item)
{
    readonly Node template = Hide(parent.Child("BuildingResCell"));
    readonly List<BuildingConstructResCell> cells = [];

    /// <param name="cost">Pairs of resource or item, and amount.</param>
    /// <param name="place">Returns the x position of the cell with an index.</param>
    public void Show(List<IntegerList> cost, Func<int, float> place)
    {
        cells.Show(cost.ConvertAll(static need => new BuildingConstructResCellData(need.list[0], need.list[1])), _ =>
        {
            var cell = template.Clone(parent).Add<BuildingConstructResCell>();
            cell.SetItemCellTemplate(item);
            return cell;
        });
        for (var i = 0; i < cost.Count; i++) cells[i].Node.LocalPosition = new(place(i), 0, 0);
    }

    public void FlashMissing()
    {
        foreach (var cell in cells.Where(cell => cell.Node.Active)) cell.DoResUnConditonTip();
    }

    /// <summary>Returns the area of a cell for the tutorial. The index starts at 1.</summary>
    public UIWidget? AreaOf(int index) => index >= 1 && index <= cells.Count && cells[index - 1].Node.Active ? cells[index - 1].GetGuideArea() : null;

    static Node Hide(Node node)
    {
        node.Active = false;
        return node;
    }
}
