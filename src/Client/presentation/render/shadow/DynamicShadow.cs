namespace Client;

/// <summary>Keeps the node's shadows on the ground while the node rises or sinks.</summary>
public sealed class DynamicShadow : WoxComponent
{
    const float Step = 0.001f;

    List<MeshView> views = [];
    float lastdis = float.NegativeInfinity;

    protected override void onFirstFrame() => views = Node.GetAll<MeshView>();

    protected override void OnUpdate()
    {
        var height = Node.Position.Y;
        if (MathF.Abs(height - lastdis) < Step) return;
        lastdis = height;
        foreach (var view in views) view.GroundHeight = height;
    }
}
