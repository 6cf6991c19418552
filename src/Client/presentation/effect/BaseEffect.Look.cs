namespace Client;

// The position, size, speed and colour of an effect.
public sealed partial class BaseEffect
{
    /// <summary>The height of the models that effects are designed for, in tiles.</summary>
    const float DefaultHeight = 1.75f;

    Node? m_parent;
    Vector3 m_position;
    Vector3 m_euler;
    Vector3 m_localOffset;
    Layer m_effectLayer = Layer.CharacterEffect;
    Color m_color;
    float m_scale = 1;
    float m_lastScale = 1;
    /// <summary>The current scale of the particles, which is separate from the scale of the effect's node.</summary>
    float innerScale = 1;
    float m_randomscale = 1;
    float m_speed = 1;
    bool m_ignoreinnerscale;
    BaseModel? m_wearer;
    float fittedHeight;

    public void setParent(Node? parent)
    {
        m_parent = parent;
        if (!p_effect.Exists()) return;
        p_effect.SetParent(parent);
        if (parent is not null) p_effect.LocalPosition = Vector3.Zero;
    }

    /// <summary>
    /// Sets the effect's position in the world until the effect ends. When the effect starts again, it uses the position from
    /// <see cref="setPosition"/>.
    /// </summary>
    public void setWorldPos(Vector3 position)
    {
        if (p_effect.Exists()) p_effect.Position = position;
    }

    public void setPosition(Vector3 position)
    {
        m_position = position;
        setWorldPos(position);
    }

    [ForScripts] public void setPosAndRot(Node node)
    {
        setLocalEulerAngle(node.WorldAngles);
        setPosition(node.Position);
    }

    /// <summary>Sets the rotation in the world. Despite the method's name, it is not relative to the parent.</summary>
    public void setLocalEulerAngle(Vector3 euler)
    {
        m_euler = euler;
        if (p_effect.Exists()) p_effect.WorldAngles = euler;
    }

    [ForScripts] public void setLayer(string layer)
    {
        m_effectLayer = Enum.Parse<Layer>(layer);
        if (p_effect.Exists()) p_effect.SetLayerRecursively(m_effectLayer);
    }

    public void setColor(Color color)
    {
        m_color = color;
        foreach (var particles in m_particles) particles.StartColor = color;
    }

    public void resetScale(float scale, bool isOnlyParticle = false)
    {
        if (!p_effect.Exists()) return;
        m_scale = scale;
        procSetParticleScale(isOnlyParticle);
        Restart();
    }

    public static void SetParticleScale(Node node, float scale, bool scaleWithObj, float particlescale = 1)
    {
        if (scaleWithObj) node.LocalScale *= scale;
        UtilsGame.setParticelScale(node, scale * particlescale);
    }

    void Place(effect_display_protoItem row, Node? parent)
    {
        var offset = new Vector3(row.offsetx, row.offsety, row.offsetz);
        if (row.pos_type != PlacedInWorld) m_parent = parent;
        else if (parent is not null) offset = offset == Vector3.Zero ? Vector3.Zero : parent.ToWorld(offset) - parent.Position;
        if (row.randomoffset is [var x, var y, var z, ..]) offset += new Vector3(Within(x), Within(y), Within(z));
        m_localOffset = offset;
        m_randomscale = row.randomscale is [var min, var max, ..] ? GameUtils.getRandom((int)(min * Units.PerMille), (int)(max * Units.PerMille)) / (float)Units.PerMille : 1;

        static float Within(float max) => GameUtils.getRandom((int)(max * Units.PerMille)) / (float)Units.PerMille;
    }

    /// <summary>
    /// Scales the effect and its particles. An effect from the pool still has the scale of its previous use. Its size is therefore multiplied by the
    /// ratio of the new scale to the previous one.
    /// </summary>
    void procSetParticleScale(bool isOnlyParticle)
    {
        if (m_scale == 0) return;
        if (!isOnlyParticle && m_scale != m_lastScale) p_effect!.LocalScale *= m_scale / m_lastScale;
        var inner = m_ignoreinnerscale ? 1 : m_scale;
        if (inner != innerScale) UtilsGame.SetParticleScale(inner / innerScale, m_particles, m_trailRenders);
        (m_lastScale, innerScale) = (m_scale, inner);
    }

    void ApplySpeed()
    {
        foreach (var particles in m_particles) particles.SimulationSpeed = m_speed;
        foreach (var animator in m_animators) animator.Speed = m_speed;
    }

    /// <summary>
    /// Sets the model that wears the effect, and fits the effect to the model's height. Must be called before play. Otherwise, the player would see
    /// the effect change its size.
    /// </summary>
    public void setWearer(BaseModel? wearer)
    {
        m_wearer = wearer;
        if (state == EffectDefine.RUNNING && p_effect.Exists()) FitWearer();
    }

    void FitWearer()
    {
        fittedHeight = m_wearer?.p_height ?? 0;
        var size = DefaultHeight * p_effect!.WorldScale.Y;
        foreach (var particles in m_particles)
            particles.HeightScale = m_wearer is { p_height: > 0 } wearer ? wearer.p_height / (size * particles.StartSize) : 1;
    }

    void FollowWearer()
    {
        // Adapts the effect again if the model's height has changed since the effect started.
        if (m_wearer is { } grown && grown.p_height != fittedHeight) FitWearer();
        if (p_isLoop && IsOnGround && m_wearer?.ClipOffset is { } offset && p_effect!.Parent is { } parent && (parent == m_wearer.p_mainanimator!.Node || parent == m_wearer.p_ModelNode))
            p_effect.LocalPosition = m_localOffset + offset;
    }
}
