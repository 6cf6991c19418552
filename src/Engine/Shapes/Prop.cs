using System.Collections.Concurrent;
using System.Numerics;

namespace Engine;

/// <summary>Things that stand on the ground: buildings, trees, stones, gates.</summary>
public static class Prop
{
    static readonly ConcurrentDictionary<string, Mesh> made = new();

    /// <summary>Shared by all scenery, so that it is drawn together.</summary>
    public static Material Material { get; } = new("Wox/scene/common");

    /// <summary>The mesh of a kit, with some of its colours changed. The origin is the middle of its footprint.</summary>
    public static Mesh Mesh(string kit, params ReadOnlySpan<(string Slot, Color Color)> colors)
    {
        var key = kit;
        var changed = new Dictionary<string, Color>();
        foreach (var (slot, color) in colors)
        {
            key += $" {slot}={color}";
            changed[slot] = color;
        }
        return made.GetOrAdd(key, _ =>
        {
            var book = ArtBook.Shared;
            var rig = book.Rigs["prop"];
            return new Sculptor(book, rig, rig.Rest(), changed, "world").Build(kit, [kit]);
        });
    }

    /// <summary>Fills a node with a building that can be tapped. Clips move its child "root".</summary>
    public static void Build(Node node, Mesh mesh, float size = 1, float yaw = 0)
    {
        var root = new Node("root", node) { LocalScale = new Vector3(size), LocalAngles = new Vector3(0, yaw, 0) };
        root.Add(new MeshView { Mesh = mesh, Material = Material });
        new Node("HeadPos", node).LocalPosition = new Vector3(0, mesh.Bounds.Max.Y * size, 0);
        new Node("DmgPos", node).LocalPosition = new Vector3(0, mesh.Bounds.Max.Y * size / 2, 0);
        var turned = yaw % 180 != 0;
        var (center, extent) = (mesh.Bounds.Center * size, mesh.Bounds.Size * size);
        node.Add(new BoxCollider
        {
            Center = Vector3.Transform(center, Angles.ToRotation(new Vector3(0, yaw, 0))),
            Size = turned ? new Vector3(extent.Z, extent.Y, extent.X) : extent,
        });
    }

    /// <summary>A building; houses get their roof, size and side from the seed.</summary>
    public static void BuildBuilding(Node node, string kit, int seed)
    {
        if (kit != "house" || seed == 0)
        {
            Build(node, Mesh(kit));
            return;
        }
        var dice = new Dice(seed);
        var seeds = ArtBook.Shared.Seeds.House;
        Build(node, Mesh(kit, ("roof3", dice.Pick(seeds.Roof))), dice.Within(seeds.Size), dice.Pick(seeds.Yaw));
    }
}
