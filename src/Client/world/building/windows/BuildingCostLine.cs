namespace Client;

/// <summary>The things that something takes, side by side, as copies of the cell below a node.</summary>
sealed class BuildingCostLine(Node parent, Template item)
{
    readonly Node template = Hide(parent.Child("BuildingResCell"));
    readonly List<BuildingConstructResCell> cells = [];

    /// <param name="cost">Pairs of a thing and how many of it.</param>
    /// <param name="place">Where each one stands.</param>
    public void Show(List<IntegerList> cost, Func<int, float> place)
    {
        while (cells.Count < cost.Count)
        {
            var cell = template.Clone(parent).Add<BuildingConstructResCell>();
            cell.SetItemCellTemplate(item);
            cells.Add(cell);
        }
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Node.Active = i < cost.Count;
            if (i >= cost.Count) continue;
            cells[i].Node.LocalPosition = new(place(i), 0, 0);
            cells[i].SetData(new BuildingConstructResCellData(cost[i].list[0], cost[i].list[1]));
        }
    }

    public void FlashMissing()
    {
        foreach (var cell in cells.Where(cell => cell.Node.Active)) cell.DoResUnConditonTip();
    }

    /// <summary>Where the tutorial points, from 1.</summary>
    public UIWidget? AreaOf(int index) => index >= 1 && index <= cells.Count && cells[index - 1].Node.Active ? cells[index - 1].GetGuideArea() : null;

    static Node Hide(Node node)
    {
        node.Active = false;
        return node;
    }
}
