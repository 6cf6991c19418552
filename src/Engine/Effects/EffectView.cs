namespace Engine;

/// <summary>
/// Something that makes its triangles anew for every view: particles, rings, trails, lines. The renderer finds these
/// components like mesh views, by the layer of their node, and calls <see cref="Draw"/> once for each camera.
/// </summary>
public abstract class EffectView : Component
{
    /// <summary>Adds what is to be seen, in world space. Called on live components only.</summary>
    public abstract void Draw(EffectBatch batch);
}
