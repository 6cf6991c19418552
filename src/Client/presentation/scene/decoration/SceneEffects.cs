namespace Client;

/// <summary>Loads the effects of a map. Each effect is attached to a child node that has a <see cref="SceneFX"/>.</summary>
public sealed class SceneEffects : WoxComponent
{
    /// <summary>Marks a node to which an effect of the map is attached.</summary>
    public sealed class SceneFX : Component
    {
        [Authored] public string templateName = "";
        /// <summary>A factor for the size, speed and gravity of particles and trails.</summary>
        [Authored] public float particleScale = 1;
        [Authored] public bool isInitUse = true;

        internal Node? CreatedNode { get; set; }
    }

    List<SceneFX> EffectRoots = [];

    protected override void onCreated()
    {
        EffectRoots = Node.GetAll<SceneFX>(includeInactive: true);
        foreach (var fx in EffectRoots) GameInterface.sceneEffectMgr?.init(fx.Node.Name, fx.templateName, made => AttachEffect(fx, made));
    }

    protected override void onDestroyed()
    {
        // Releases the effects that have loaded. Effects that are still loading are released when they arrive.
        foreach (var fx in EffectRoots.Where(fx => fx.CreatedNode is not null)) GameInterface.sceneEffectMgr?.dispose(null, fx.templateName);
    }

    void AttachEffect(SceneFX fx, Node made)
    {
        if (IsDestroyed || !fx.Exists())
        {
            GameInterface.sceneEffectMgr?.dispose(made, fx.templateName);
            return;
        }
        fx.CreatedNode = made;
        GamePerformance.Instance.restrictParticles(made);
        made.PutInto(fx.Node);
        if (fx.particleScale is not (0 or 1)) UtilsGame.setParticelScale(made, fx.particleScale);
        made.Name = fx.Node.Name;
        made.Active = fx.isInitUse;
    }
}
