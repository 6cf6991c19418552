namespace Engine.Tests;

public class LampGlowTests
{
    [Fact]
    public void Windows_light_the_ground_in_front_of_them_and_lamps_the_ground_below()
    {
        using var world = new World();
        var (house, lamp) = (Glow(world, "house"), Glow(world, "lamp"));
        Assert.NotNull(house);
        Assert.NotNull(lamp);
        var walls = Prop.Mesh("house").Bounds;
        Assert.Contains(house.Vertices, corner => corner.Position.Z > walls.Max.Z + 0.5f || corner.Position.Z < walls.Min.Z - 0.5f);
        Assert.InRange(lamp.Bounds.Center.Length(), 0, 1);
        Assert.All(house.Vertices.Concat(lamp.Vertices), corner => Assert.InRange(corner.Position.Y, 0, 0.1f));
    }

    [Theory]
    [InlineData("rock")]
    [InlineData("shards")]
    public void Stones_and_shards_cast_no_light(string kit)
    {
        using var world = new World();
        Assert.Null(Glow(world, kit));
    }

    static Mesh? Glow(World world, string kit)
    {
        var node = new Node(kit, world: world);
        Prop.BuildBuilding(node, kit, 0);
        return node.Find("root/glow")?.Get<MeshView>()?.Mesh;
    }
}
