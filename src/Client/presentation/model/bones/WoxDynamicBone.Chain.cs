namespace Client;

// Simulates a chain of swinging bones as particles.
public sealed partial class WoxDynamicBone
{
    sealed class Particle
    {
        /// <summary>The bone that the particle moves. Null for the additional particle at the end of a chain.</summary>
        public Node? m_Transform;
        public int m_ParentIndex;
        public float m_Damping, m_Elasticity, m_Stiffness, m_Inert, m_Radius;
        /// <summary>The distance from the chain's root, along the bones.</summary>
        public float m_BoneLength;
        public Vector3 m_Position, m_PrevPosition;
        /// <summary>For a particle without a bone: its position relative to the previous bone.</summary>
        public Vector3 m_EndOffset;
        public Vector3 m_InitLocalPosition;
        public Quaternion m_InitLocalRotation = Quaternion.Identity;
    }

    bool HasEnds => m_EndLength > 0 || m_EndOffset != Vector3.Zero;

    Vector3 PositionOf(Particle particle) =>
        particle.m_Transform?.Position ?? m_Particles[particle.m_ParentIndex].m_Transform!.ToWorld(particle.m_EndOffset);

    void SetupParticles()
    {
        m_Particles.Clear();
        if (!m_Root.Exists()) return;
        m_ObjectScale = MathF.Abs(Node.WorldScale.X);
        m_ObjectPrevPosition = Node.Position;
        m_ObjectMove = Vector3.Zero;
        m_BoneTotalLength = 0;
        AppendParticles(m_Root, -1, 0);
        UpdateParameters();
    }

    void AppendParticles(Node? bone, int parentIndex, float length)
    {
        var particle = new Particle { m_Transform = bone, m_ParentIndex = parentIndex };
        if (bone is null) particle.m_EndOffset = EndOffsetOf(m_Particles[parentIndex].m_Transform!);
        else (particle.m_InitLocalPosition, particle.m_InitLocalRotation) = (bone.LocalPosition, bone.LocalRotation);
        particle.m_Position = particle.m_PrevPosition = PositionOf(particle);
        if (parentIndex >= 0)
        {
            length += Vector3.Distance(m_Particles[parentIndex].m_Transform!.Position, particle.m_Position);
            particle.m_BoneLength = length;
            m_BoneTotalLength = Math.Max(m_BoneTotalLength, length);
        }
        var index = m_Particles.Count;
        m_Particles.Add(particle);
        if (bone is null) return;
        foreach (var child in bone.Children)
        {
            if (!m_Exclusions.Contains(child)) AppendParticles(child, index, length);
            else if (HasEnds) AppendParticles(null, index, length);
        }
        if (bone.Children.Count == 0 && HasEnds) AppendParticles(null, index, length);
    }

    Vector3 EndOffsetOf(Node last)
    {
        if (m_EndLength <= 0) return last.ToLocal(Vector3.Transform(m_EndOffset, Node.Rotation) + last.Position);
        return last.Parent is { } before ? last.ToLocal(2 * last.Position - before.Position) * m_EndLength : new Vector3(m_EndLength, 0, 0);
    }

    public void UpdateParameters()
    {
        if (!m_Root.Exists()) return;
        m_LocalGravity = Vector3.Transform(m_Gravity, Quaternion.Inverse(m_Root.Rotation));
        foreach (var particle in m_Particles)
        {
            particle.m_Damping = FractionByCurve(m_Damping, m_DampingDistrib, particle);
            particle.m_Elasticity = FractionByCurve(m_Elasticity, m_ElasticityDistrib, particle);
            particle.m_Stiffness = FractionByCurve(m_Stiffness, m_StiffnessDistrib, particle);
            particle.m_Inert = FractionByCurve(m_Inert, m_InertDistrib, particle);
            particle.m_Radius = Math.Max(0, ScaleByCurve(m_Radius, m_RadiusDistrib, particle));
        }
    }

    float FractionByCurve(float value, Curve? curve, Particle particle) => Math.Clamp(ScaleByCurve(value, curve, particle), 0, 1);

    float ScaleByCurve(float value, Curve? curve, Particle particle) =>
        m_BoneTotalLength > 0 && curve is { Keys.Count: > 0 } ? value * curve.At(particle.m_BoneLength / m_BoneTotalLength) : value;

    void InitTransforms()
    {
        foreach (var particle in m_Particles)
        {
            if (!particle.m_Transform.Exists()) continue;
            (particle.m_Transform.LocalPosition, particle.m_Transform.LocalRotation) = (particle.m_InitLocalPosition, particle.m_InitLocalRotation);
        }
    }

    void ResetParticlesPosition()
    {
        foreach (var particle in m_Particles) particle.m_Position = particle.m_PrevPosition = PositionOf(particle);
        m_ObjectPrevPosition = Node.Position;
    }

    /// <summary>Moves the particles by their speed, gravity and other forces.</summary>
    void UpdateParticles1()
    {
        // The figure's initial pose already includes the effect of gravity. Gravity must therefore only be added if the root has turned since then.
        var down = m_Gravity == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(m_Gravity);
        var rest = Vector3.Transform(m_LocalGravity, m_Root!.Rotation);
        var force = (m_Gravity - down * Math.Max(Vector3.Dot(rest, down), 0) + m_Force) * m_ObjectScale;
        foreach (var particle in m_Particles)
        {
            if (particle.m_ParentIndex < 0)
            {
                FollowBone(particle);
                continue;
            }
            var speed = particle.m_Position - particle.m_PrevPosition;
            var carried = m_ObjectMove * particle.m_Inert;
            particle.m_PrevPosition = particle.m_Position + carried;
            particle.m_Position += speed * (1 - particle.m_Damping) + force + carried;
        }
    }

    /// <summary>Pulls the particles towards the animated pose and out of colliders.</summary>
    void UpdateParticles2()
    {
        for (var i = 1; i < m_Particles.Count; i++)
        {
            var particle = m_Particles[i];
            var before = m_Particles[particle.m_ParentIndex];
            PullToRestShape(particle, before, particle.m_Elasticity);
            foreach (var collider in m_Colliders)
            {
                if (collider is { IsLive: true }) collider.Collide(ref particle.m_Position, particle.m_Radius * m_ObjectScale);
            }
            if (m_FreezeAxis != FreezeAxis.None)
            {
                var bone = before.m_Transform!;
                var normal = m_FreezeAxis switch { FreezeAxis.X => bone.Right, FreezeAxis.Y => bone.Up, _ => bone.Forward };
                particle.m_Position -= normal * Vector3.Dot(particle.m_Position - before.m_Position, normal);
            }
            KeepLength(particle, before);
        }
    }

    /// <summary>Moves the chain along with the figure in frames without a simulation step.</summary>
    void SkipUpdateParticles()
    {
        foreach (var particle in m_Particles)
        {
            if (particle.m_ParentIndex < 0)
            {
                FollowBone(particle);
                continue;
            }
            particle.m_PrevPosition += m_ObjectMove;
            particle.m_Position += m_ObjectMove;
            var before = m_Particles[particle.m_ParentIndex];
            PullToRestShape(particle, before, elasticity: 0);
            KeepLength(particle, before);
        }
    }

    void ApplyParticlesToTransforms()
    {
        for (var i = 1; i < m_Particles.Count; i++)
        {
            var particle = m_Particles[i];
            var before = m_Particles[particle.m_ParentIndex];
            var bone = before.m_Transform!;
            // Turns the bone towards its child. A bone with several children keeps its rotation, since it cannot point at all of them.
            if (bone.Children.Count <= 1)
            {
                var rest = Vector3.TransformNormal(particle.m_Transform?.LocalPosition ?? particle.m_EndOffset, bone.Matrix);
                bone.Rotation = Turn(rest, particle.m_Position - before.m_Position) * bone.Rotation;
            }
            particle.m_Transform?.Position = particle.m_Position;
        }
    }

    static void FollowBone(Particle root)
    {
        root.m_PrevPosition = root.m_Position;
        root.m_Position = root.m_Transform!.Position;
    }

    void PullToRestShape(Particle particle, Particle before, float elasticity)
    {
        var stiffness = float.Lerp(1, particle.m_Stiffness, m_Weight);
        if (stiffness <= 0 && elasticity <= 0) return;
        var rest = before.m_Position + Vector3.TransformNormal(particle.m_Transform?.LocalPosition ?? particle.m_EndOffset, before.m_Transform!.Matrix);
        particle.m_Position += (rest - particle.m_Position) * elasticity;
        if (stiffness <= 0) return;
        var away = rest - particle.m_Position;
        var (distance, max) = (away.Length(), RestLength(particle, before) * (1 - stiffness) * 2);
        if (distance > max) particle.m_Position += away * ((distance - max) / distance);
    }

    void KeepLength(Particle particle, Particle before)
    {
        var back = before.m_Position - particle.m_Position;
        var distance = back.Length();
        if (distance > 0) particle.m_Position += back * ((distance - RestLength(particle, before)) / distance);
    }

    static float RestLength(Particle particle, Particle before) => particle.m_Transform is { } bone
        ? Vector3.Distance(before.m_Transform!.Position, bone.Position)
        : Vector3.TransformNormal(particle.m_EndOffset, before.m_Transform!.Matrix).Length();

    /// <summary>Returns the shortest rotation from one direction to another.</summary>
    static Quaternion Turn(Vector3 from, Vector3 to)
    {
        var lengths = from.Length() * to.Length();
        if (lengths < 1e-12f) return Quaternion.Identity;
        var cosine = Vector3.Dot(from, to) / lengths;
        if (cosine < -0.99999f)
        {
            var across = Vector3.Cross(from, MathF.Abs(from.X) < MathF.Abs(from.Y) ? Vector3.UnitX : Vector3.UnitY);
            return Quaternion.CreateFromAxisAngle(Vector3.Normalize(across), MathF.PI);
        }
        return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to) / lengths, 1 + cosine));
    }
}
