namespace Client;

/// <summary>Moves the shadows of a node up and down together with the node.</summary>
public sealed class DynamicShadow : WoxComponent
{
    const float MinHeightChange = 0.001f;

    List<MeshView> views = [];
    float lastdis = float.NegativeInfinity;

    protected override void onFirstFrame() => views = Node.GetAll<MeshView>();

    protected override void OnUpdate()
    {
        var height = Node.Position.Y;
        if (MathF.Abs(height - lastdis) < MinHeightChange) return;
        lastdis = height;
        foreach (var view in views) view.GroundHeight = height;
    }
}
