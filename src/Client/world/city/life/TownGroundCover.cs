namespace Client;

/// <summary>The base class for ground covers, such as grass and paths. They are created again when the player has built or moved something.</summary>
public abstract class TownGroundCover : Component
{
    const int FramesBetweenChecks = 20;

    int lastLayoutHash, frame;

    protected MeshView Cover { get; }

    protected TownGroundCover(Material material) => Cover = new MeshView { Material = material, CastsShadow = false };

    protected override void OnCreate() => new Node(GetType().Name, Node).Add(Cover);

    protected abstract Mesh BuildMesh();

    /// <summary>Adds everything that affects the ground cover to a hash. If the hash changes, the cover is created again.</summary>
    protected virtual void AddToHash(ref HashCode layout)
    {
        foreach (var building in BuildingCityManager.Instance.GetBuildingDatas())
            layout.Add((building.p_type, building.p_start_coordinate, building.p_direction));
    }

    protected override void OnUpdate()
    {
        if (frame++ % FramesBetweenChecks != 0 || !Cover.Enabled) return;
        var layout = new HashCode();
        AddToHash(ref layout);
        var now = layout.ToHashCode();
        if (now == lastLayoutHash) return;
        lastLayoutHash = now;
        Cover.Mesh = BuildMesh();
    }
}
