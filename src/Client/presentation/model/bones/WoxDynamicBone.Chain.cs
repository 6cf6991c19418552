namespace Client;

// Builds the chain of particles below the root.
public sealed partial class WoxDynamicBone
{
    sealed class Particle
    {
        /// <summary>Null for a particle at the end of a chain.</summary>
        public Node? m_Transform;
        public int m_ParentIndex;
        public float m_Damping, m_Elasticity, m_Stiffness, m_Inert, m_Radius;
        /// <summary>The distance from the root, along the chain.</summary>
        public float m_BoneLength;
        public Vector3 m_Position, m_PrevPosition;
        /// <summary>For a particle without a bone: its position relative to the previous bone.</summary>
        public Vector3 m_EndOffset;
        public Vector3 m_InitLocalPosition;
        public Quaternion m_InitLocalRotation = Quaternion.Identity;
    }

    bool HasEnds => m_EndLength > 0 || m_EndOffset != Vector3.Zero;

    /// <summary>Returns the particle's position in the animated pose.</summary>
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
        if (bone is null) particle.m_EndOffset = EndOf(m_Particles[parentIndex].m_Transform!);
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

    Vector3 EndOf(Node last)
    {
        if (m_EndLength <= 0) return last.ToLocal(Vector3.Transform(m_EndOffset, Node.Rotation) + last.Position);
        return last.Parent is { } before ? last.ToLocal(2 * last.Position - before.Position) * m_EndLength : new Vector3(m_EndLength, 0, 0);
    }

    /// <summary>Applies changed settings.</summary>
    public void UpdateParameters()
    {
        if (!m_Root.Exists()) return;
        m_LocalGravity = Vector3.Transform(m_Gravity, Quaternion.Inverse(m_Root.Rotation));
        foreach (var particle in m_Particles)
        {
            particle.m_Damping = Share(m_Damping, m_DampingDistrib, particle);
            particle.m_Elasticity = Share(m_Elasticity, m_ElasticityDistrib, particle);
            particle.m_Stiffness = Share(m_Stiffness, m_StiffnessDistrib, particle);
            particle.m_Inert = Share(m_Inert, m_InertDistrib, particle);
            particle.m_Radius = Math.Max(0, Along(m_Radius, m_RadiusDistrib, particle));
        }
    }

    float Share(float value, Curve? curve, Particle particle) => Math.Clamp(Along(value, curve, particle), 0, 1);

    float Along(float value, Curve? curve, Particle particle) =>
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
}
