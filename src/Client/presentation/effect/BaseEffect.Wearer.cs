namespace Client;

// Fits an effect to the model that wears it, by scaling it to the model's height. An effect at the model's feet also follows the model's movement on
// the ground.
public sealed partial class BaseEffect
{
    /// <summary>The height of the models that effects are designed for, in tiles.</summary>
    const float UsualHeight = 1.75f;

    BaseModel? m_wearer;
    float fittedHeight;

    /// <summary>Sets the model that wears the effect. Call it before play, because a visible effect changes its size immediately.</summary>
    public void setWearer(BaseModel? wearer)
    {
        m_wearer = wearer;
        if (state == EffectDefine.RUNNING && p_effect.Exists()) FitWearer();
    }

    void FitWearer()
    {
        fittedHeight = m_wearer?.p_height ?? 0;
        var size = UsualHeight * p_effect!.WorldScale.Y;
        foreach (var particles in m_particles) particles.Tall = m_wearer is { p_height: > 0 } wearer ? wearer.p_height / (size * particles.StartSize) : 1;
    }

    void FollowWearer()
    {
        // Adapts the effect again if the model's height has changed since the effect started.
        if (m_wearer is { } grown && grown.p_height != fittedHeight) FitWearer();
        if (p_isLoop && IsOnGround && m_wearer?.ClipOffset is { } gone && p_effect!.Parent is { } parent && (parent == m_wearer.p_mainanimator!.Node || parent == m_wearer.p_ModelNode))
            p_effect.LocalPosition = m_localOffset + gone;
    }
}
