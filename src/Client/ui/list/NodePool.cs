namespace Client;

/// <summary>Reuses nodes of the same type. Hides nodes that are not needed at the moment.</summary>
sealed class NodePool(Func<Node> make)
{
    readonly List<Node> nodes = [];

    /// <summary>Shows a number of nodes, and hides all others.</summary>
    /// <param name="fill">Called for each visible node, with its index (counted from 0) and the number of visible nodes.</param>
    public void Show(int count, Action<Node, int, int> fill)
    {
        while (nodes.Count < count) nodes.Add(make());
        for (var i = 0; i < nodes.Count; i++)
        {
            nodes[i].Active = i < count;
            if (i < count) fill(nodes[i], i, count);
        }
    }
}
