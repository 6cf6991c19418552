namespace Engine;

/// <summary>
/// Selects the nodes that a view shows, by their layers. If Under is set, the view only shows that node and its descendants. If not, it leaves out
/// interface nodes inside a panel, since these are drawn with the interface.
/// </summary>
public readonly record struct VisibilityFilter(uint Mask, Node? Under = null)
{
    public bool Includes(Node node)
    {
        if (!Mask.Contains(node.Layer)) return false;
        if (Under is null) return node.Layer != Layer.UI || node.GetInParents<UIPanel>() is null;
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above == Under) return true;
        }
        return false;
    }
}
