namespace Client;

/// <summary>
/// Makes hair and cloth swing when the figure moves. Each bone of a chain is a particle, which a spring pulls towards its animated position. Each
/// particle keeps its distance from the previous one and stays outside colliders.
/// </summary>
public sealed partial class WoxDynamicBone : Component
{
    public enum UpdateMode
    {
        Normal = 0,
        AnimatePhysics = 1,
        UnscaledTime = 2,
    }

    public enum FreezeAxis
    {
        None = 0,
        X = 1,
        Y = 2,
        Z = 3,
    }

    /// <summary>
    /// The maximum number of simulation steps per frame. If a frame lasts longer than these steps, the rest of its time is not simulated.
    /// </summary>
    const int MaxSteps = 3;

    Animator? m_animtor;
    Vector3 m_LocalGravity;
    Vector3 m_ObjectMove;
    Vector3 m_ObjectPrevPosition;
    float m_BoneTotalLength;
    float m_ObjectScale = 1;
    float m_Time;
    float m_Weight = 1;
    bool m_DistantDisabled;
    readonly List<Particle> m_Particles = [];

    /// <summary>The first bone of the chain. It keeps its animated pose.</summary>
    [Authored] public Node? m_Root { get; set; }
    /// <summary>Simulation steps per second. 0 runs one step per frame.</summary>
    [Authored] public float m_UpdateRate { get; set; } = 30;
    [Authored] public UpdateMode m_UpdateMode { get; set; }
    [Authored] public float m_Damping { get; set; } = 0.1f;
    [Authored] public float m_Elasticity { get; set; } = 0.1f;
    [Authored] public float m_Stiffness { get; set; } = 0.1f;
    /// <summary>How much of the figure's own movement is applied to the bones directly, without making them swing. From 0 to 1.</summary>
    [Authored] public float m_Inert { get; set; }
    [Authored] public float m_Radius { get; set; }
    /// <summary>The length of an additional bone at the end of the chain, as a multiple of the last bone's length.</summary>
    [Authored] public float m_EndLength { get; set; }
    [Authored] public Vector3 m_EndOffset { get; set; }
    [Authored] public Vector3 m_Gravity { get; set; }
    [Authored] public Vector3 m_Force { get; set; }
    [Authored] public FreezeAxis m_FreezeAxis { get; set; }
    /// <summary>Whether the bones stop swinging while the figure is far from the camera, or from <see cref="m_ReferenceObject"/>.</summary>
    [Authored] public bool m_DistantDisable { get; set; }
    [Authored] public Node? m_ReferenceObject { get; set; }
    [Authored] public float m_DistanceToObject { get; set; } = 20;

    // Each of these curves changes a setting along the chain. The setting is multiplied by the curve's value at the bone's position, where 0 is the
    // chain's root and 1 is its end.
    public Curve? m_DampingDistrib { get; set; }
    public Curve? m_ElasticityDistrib { get; set; }
    public Curve? m_StiffnessDistrib { get; set; }
    public Curve? m_InertDistrib { get; set; }
    public Curve? m_RadiusDistrib { get; set; }

    public List<WoxDynamicBoneCollider> m_Colliders { get; } = [];
    /// <summary>Bones that do not swing. Their child bones do not swing, either.</summary>
    public List<Node> m_Exclusions { get; } = [];

    bool IsActive => m_Weight > 0 && !(m_DistantDisable && m_DistantDisabled);

    [ForScripts] public float GetWeight() => m_Weight;

    /// <param name="w">The strength of the swing, from 0 to 1.</param>
    [ForScripts] public void SetWeight(float w)
    {
        if (w == m_Weight) return;
        if (w == 0) InitTransforms();
        else if (m_Weight == 0) ResetParticlesPosition();
        m_Weight = w;
    }

    /// <summary>Resets the bones to their initial pose before the animation is applied, since the animation expects this pose.</summary>
    public void PreUpdate()
    {
        if (IsActive) InitTransforms();
    }

    public bool isAction(string action) => m_animtor.Exists() && m_animtor.IsInState(action);

    [ForScripts] public static Vector3 MirrorVector(Vector3 v, Vector3 axis) => v - axis * 2 * Vector3.Dot(v, axis);

    protected override void OnStart()
    {
        SetupParticles();
        m_animtor = m_Root?.GetInParents<Animator>();
    }

    protected override void OnEnable() => ResetParticlesPosition();
    protected override void OnDisable() => InitTransforms();
    protected override void OnUpdate() => PreUpdate();

    protected override void OnLateUpdate()
    {
        if (m_DistantDisable) CheckDistance();
        if (IsActive) UpdateDynamicBones(World.Clock.Delta);
    }

    void CheckDistance()
    {
        if ((m_ReferenceObject.Exists() ? m_ReferenceObject : CameraManager.MainCamera?.Node) is not { } reference) return;
        var isFar = Vector3.DistanceSquared(reference.Position, Node.Position) > m_DistanceToObject * m_DistanceToObject;
        if (isFar == m_DistantDisabled) return;
        if (!isFar) ResetParticlesPosition();
        m_DistantDisabled = isFar;
    }

    void UpdateDynamicBones(float seconds)
    {
        if (!m_Root.Exists()) return;
        m_ObjectScale = MathF.Abs(Node.WorldScale.X);
        m_ObjectMove = Node.Position - m_ObjectPrevPosition;
        m_ObjectPrevPosition = Node.Position;
        var steps = StepsOf(seconds);
        if (steps == 0) SkipUpdateParticles();
        for (; steps > 0; steps--)
        {
            UpdateParticles1();
            UpdateParticles2();
            // Clears the figure's own movement, since only the first simulation step of a frame may use it.
            m_ObjectMove = Vector3.Zero;
        }
        ApplyParticlesToTransforms();
    }

    int StepsOf(float seconds)
    {
        if (m_UpdateRate <= 0) return 1;
        var step = 1 / m_UpdateRate;
        m_Time += seconds;
        var steps = 0;
        while (m_Time >= step)
        {
            m_Time -= step;
            if (++steps < MaxSteps) continue;
            m_Time = 0;
            break;
        }
        return steps;
    }
}
