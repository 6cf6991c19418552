namespace Engine;

/// <summary>
/// Something that makes its triangles anew for every view: particles, rings, trails, lines. The renderer finds these
/// components like mesh views, by the layer of their node, and calls <see cref="Draw"/> once for each camera.
/// </summary>
public abstract class EffectView : Component
{
    /// <summary>Adds what is to be seen, in world space. Called on live components only.</summary>
    public abstract void Draw(EffectBatch batch);

    // Whoever overrides these two calls them as well, or cameras never learn of the view.
    protected internal override void OnEnable() => World.Service<RenderScene>().Effects.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Effects.Remove(this);
}
