/*
 * Draws a weighted random type for a falling object, builds its data from the numbers in
 * stone_fall_proto, and lends out pooled nodes, which are cloned under the parent that SetParentGo
 * must set first.
 */
namespace Client;

/// <summary>Chooses and creates falling objects, and reuses their nodes.</summary>
public sealed class StoneFallFactoty(Node stoneTemplate)
{
    readonly Random random = new();
    readonly List<Node> pool = [];
    Node? parent;

    public void SetParentGo(Node layer) => parent = layer;

    /// <summary>Returns an inactive node for a new falling object, reusing an old one if possible.</summary>
    public Node CreateStone()
    {
        // Inactive means free, so the caller must activate the node before asking for another, or
        // it gets the same one twice.
        if (pool.Find(static node => !node.Active) is { } spare) return spare;
        var node = stoneTemplate.Clone(parent);
        node.GetOrAdd<StoneCell>();
        pool.Add(node);
        return node;
    }

    public void DestroyCell(Node node) => node.Active = false;

    public StoneData CreateStoneData()
    {
        var type = GetStoneType();
        // Without a row the list is empty, which suits just DefenceStone and PropertyStone; the
        // other types index into it and would throw.
        var numbers = stone_fall_proto.Instance.FindById((int)type)?.paramsdata ?? [];
        return type switch
        {
            StoneType.NormalStone => new NormalStone(numbers[0]),
            StoneType.BigStone => new BigStone(numbers[0], numbers[1], numbers[2]),
            StoneType.Defence => new DefenceStone(),
            StoneType.Properties => new PropertyStone(),
            _ => new ClockStone(numbers[0], numbers[1]),
        };
    }

    public StoneType GetStoneType() => random.Next(100) switch
    {
        < 50 => StoneType.NormalStone,
        < 80 => StoneType.BigStone,
        _ => random.Next(3) switch { 0 => StoneType.Defence, 1 => StoneType.Clock, _ => StoneType.Properties },
    };
}
