namespace Renderer;

/// <summary>Places an object in front of a camera, so that the object just fills the photograph. The camera looks down slightly.</summary>
static class PropPhoto
{
    const float Distance = 24, Room = 1.08f;
    /// <summary>Things of at least this height count as buildings, which are photographed from higher up.</summary>
    const float BuildingHeight = 1.2f;

    public static Camera SetUp(World world, string kit, Engine.Color main, float widthToHeight)
    {
        var mesh = Prop.Mesh(kit, ("main", main));
        var (yaw, down) = mesh.Bounds.Size.Y < BuildingHeight ? (204f, 16f) : (218f, 26f);
        var thing = new Node("thing", world: world) { LocalAngles = new Vector3(0, yaw, 0) };
        thing.Add(new MeshView { Mesh = mesh, Material = Prop.Material });
        var turn = Angles.ToRotation(new Vector3(down, 0, 0));
        var center = SeenFrom(default, isFlat: true).Center with { Z = 0 };
        // Measures the thing in perspective, since parts closer to the camera look larger.
        var seen = SeenFrom(center, isFlat: false);
        var middle = Vector3.Transform(center + seen.Center, turn);
        var back = Vector3.Transform(new Vector3(0, 0, -Distance), turn);
        var height = MathF.Max(seen.Size.Y, seen.Size.X / widthToHeight) * Room;
        var camera = PhotoStudio.AddCamera(world, middle + back, middle, PhotoStudio.FieldOfViewFor(height, Distance));
        (camera.Clear, camera.Background) = (ClearKind.Color, Engine.Color.Clear);
        return camera;

        Bounds SeenFrom(Vector3 axis, bool isFlat)
        {
            var all = Bounds.Empty;
            foreach (ref readonly var vertex in mesh.Vertices.AsSpan())
            {
                var position = Vector3.Transform(thing.ToWorld(vertex.Position), Quaternion.Inverse(turn)) - axis;
                all = all.Union((isFlat ? position : position * Distance / (Distance + position.Z)) with { Z = 0 });
            }
            return all;
        }
    }
}
