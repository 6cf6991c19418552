namespace Engine;

/// <summary>
/// The base class for components that build their triangles again for every view, such as particles and trails. The renderer selects them by the
/// layer of their node, and calls <see cref="Draw"/> once per camera.
/// </summary>
public abstract class EffectView : Component
{
    /// <summary>Adds the visible triangles, in world space. Only called on live components.</summary>
    public abstract void Draw(EffectBatch batch);

    // Overrides of OnEnable and OnDisable must call the base method, which registers the component with the scene.
    protected internal override void OnEnable() => World.Service<RenderScene>().Effects.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Effects.Remove(this);
}
