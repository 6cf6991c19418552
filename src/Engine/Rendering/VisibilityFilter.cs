namespace Engine;

/// <summary>
/// Selects the nodes that a view shows: those of some layers and, if Under is set, only this node and its descendants. The content of interface
/// panels is only visible if Under is set.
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
