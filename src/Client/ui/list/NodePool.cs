namespace Client;

/// <summary>Reusable nodes of one kind. Those that are not needed are hidden and kept.</summary>
sealed class NodePool(Func<Node> make)
{
    readonly List<Node> made = [];

    /// <param name="fill">Receives each node, its index from 0, and the number of nodes.</param>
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
