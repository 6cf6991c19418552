namespace Client;

/// <summary>Reuses nodes of the same type. Hides nodes that are not needed at the moment.</summary>
sealed class NodePool(Func<Node> make)
{
    readonly List<Node> made = [];

    /// <summary>Shows a number of nodes.</summary>
    /// <param name="fill">Called for each node, with its index from 0 and the number of nodes.</param>
    public void Show(int count, Action<Node, int, int> fill)
    {
        while (made.Count < count) made.Add(make());
        for (var i = 0; i < made.Count; i++)
        {
            made[i].Active = i < count;
            if (i < count) fill(made[i], i, count);
        }
    }
}
