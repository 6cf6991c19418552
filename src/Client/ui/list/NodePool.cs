namespace Client;

/// <summary>Nodes of one kind, as many as are wanted; the others stay for later.</summary>
sealed class NodePool(Func<Node> make)
{
    readonly List<Node> made = [];

    /// <param name="fill">Gets each with its place from 0, and how many there are.</param>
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
