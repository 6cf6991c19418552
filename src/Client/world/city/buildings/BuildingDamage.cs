namespace Client;

/// <summary>
/// Shows that a building is damaged but still works. Until the repair, the building leans, gives off smoke and is propped up with planks.
/// </summary>
sealed class BuildingDamage
{
    const string Kit = "damage";
    const int SmokeEffectId = 1000126;
    /// <summary>The width of the building for which the model of the planks was made. The planks are scaled for other buildings.</summary>
    const float PlanksWidth = 2.7f;
    /// <summary>The height at which the smoke starts, as a fraction of the building's height.</summary>
    const float SmokeHeightRatio = 0.6f;

    static readonly Vector3 leanAngles = new(5, 0, 8);

    readonly Node body, planks;
    readonly BaseEffect? smoke;

    /// <param name="ground">The node that stays upright. The planks that prop up the building are added to this node.</param>
    /// <param name="body">The node that leans. It contains the building's model.</param>
    public BuildingDamage(Node ground, Node body, BaseModel model)
    {
        this.body = body;
        body.LocalAngles = leanAngles;
        var size = model.p_HeroNode?.Get<BoxCollider>()?.Size ?? new Vector3(PlanksWidth);
        var scale = MathF.Min(size.X, size.Z) / PlanksWidth * (model.p_HeroNode?.WorldScale.X ?? 1);
        planks = new Node("Damage", ground) { LocalScale = new Vector3(scale) };
        planks.Add(new MeshView { Mesh = Prop.Mesh(Kit), Material = Prop.Material });
        var roof = new Node("smoke", planks) { LocalPosition = new Vector3(0, size.Y * SmokeHeightRatio, 0) };
        planks.SetLayerRecursively(ground.Layer);
        smoke = EffectManager.Instance.createEffectWithParent(SmokeEffectId, roof, Vector3.Zero);
        smoke?.play();
    }

    public void End()
    {
        smoke?.endAndDispose(true);
        if (planks.Exists()) planks.Destroy();
        if (body.Exists()) body.LocalAngles = Vector3.Zero;
    }
}
