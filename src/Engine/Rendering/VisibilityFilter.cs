namespace Engine;

/// <summary>
/// Which nodes a view shows: those of some layers and, if asked, only at or below one node. What stands in the interface is
/// seen there alone.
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
