namespace Client;

sealed class BuildingCostLine(Node parent, Template item)
{
    readonly Node template = Hide(parent.Child("BuildingResCell"));
    readonly List<BuildingConstructResCell> cells = [];

    /// <param name="cost">A list of pairs, each with the ID of a resource or item and an amount.</param>
    /// <param name="xOf">Returns the X position of the cell with the given index.</param>
    public void Show(List<IntegerList> cost, Func<int, float> xOf)
    {
        cells.Show(cost.ConvertAll(static need => new BuildingConstructResCellData(need.list[0], need.list[1])), _ =>
        {
            var cell = template.Clone(parent).Add<BuildingConstructResCell>();
            cell.SetItemCellTemplate(item);
            return cell;
        });
        for (var i = 0; i < cost.Count; i++) cells[i].Node.LocalPosition = new(xOf(i), 0, 0);
    }

    public void FlashMissingResources()
    {
        foreach (var cell in cells.Where(cell => cell.Node.Active)) cell.DoResUnConditonTip();
    }

    /// <summary>Returns the area of a cell, so that the tutorial can point at it. Cells are counted from 1.</summary>
    public UIWidget? AreaOf(int index) => index >= 1 && index <= cells.Count && cells[index - 1].Node.Active ? cells[index - 1].GetGuideArea() : null;

    static Node Hide(Node node)
    {
        node.Active = false;
        return node;
    }
}
