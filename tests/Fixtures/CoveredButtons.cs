using System.Numerics;
using Engine;

namespace Client.Tests.Windows;

/// <summary>Finds buttons that cannot be clicked, because a node above them takes the clicks but does not handle them.</summary>
public static class CoveredButtons
{
    /// <param name="counts">Whether to consider a node. Called for each button, and for the nodes that cover it.</param>
    public static IEnumerable<string> FindIn(World world, Node root, Func<Node, bool> counts)
    {
        foreach (var box in root.GetAll<HitBox>().Where(box => box.IsLive && HandlesClicks(box.Node) && counts(box.Node)))
        {
            Node?[] above = [.. PointsOf(box).Where(box.Accepts).Select(point => world.Ui.Touch.Pick(point))];
            // Buttons may overlap each other, so only nodes that do not handle clicks can cover a button. A button only counts as covered if more
            // than half of it is hidden, since a list may continue beneath a bar.
            Node[] neighbours = [.. above.OfType<Node>().Where(node => node != box.Node && !HandlesClicks(node) && counts(node) && !IsWithin(node, box.Node))];
            if (neighbours.Length * 2 > above.Length) yield return $"{box.Node.Path} under {neighbours[0].Path}";
        }
    }

    public static bool HandlesClicks(Node node) =>
        node.Get<TouchHandlers>() is { Click: not null } or { Press: not null } || node.Get<UIButton>() is not null || node.Get<UIInput>() is not null;

    static bool IsWithin(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }

    static IEnumerable<Vector2> PointsOf(HitBox box)
    {
        const int steps = 5;
        var area = box.Area;
        for (var i = 0; i < steps * steps; i++)
        {
            var point = new Vector2(area.Left + area.Width * (i % steps + 0.5f) / steps, area.Bottom + area.Height * (i / steps + 0.5f) / steps);
            yield return Vector2.Transform(point, box.Node.Matrix);
        }
    }
}
