using System.Numerics;

namespace Client;

// Whoever wears an effect: it is as tall as he is, and what goes on at his feet goes along where a clip takes him.
public sealed partial class BaseEffect
{
    /// <summary>Tiles: of those for whom effects are made.</summary>
    const float UsualHeight = 1.75f;

    BaseModel? m_wearer;
    float fittedTo;

    /// <summary>Best said before it plays; what shows already grows or shrinks at once.</summary>
    public void setWearer(BaseModel? wearer)
    {
        m_wearer = wearer;
        if (state == EffectDefine.RUNNING && p_effect.Exists()) FitWearer();
    }

    void FitWearer()
    {
        fittedTo = m_wearer?.p_height ?? 0;
        var size = UsualHeight * p_effect!.WorldScale.Y;
        foreach (var particles in m_particles) particles.Tall = m_wearer is { p_height: > 0 } wearer ? wearer.p_height / (size * particles.StartSize) : 1;
    }

    void GoAlong()
    {
        // He may have come into view after his mark.
        if (m_wearer is { } grown && grown.p_height != fittedTo) FitWearer();
        if (p_isLoop && IsOnGround && m_wearer?.Gone is { } gone && p_effect!.Parent is { } parent && (parent == m_wearer.p_mainanimator!.Node || parent == m_wearer.p_ModelNode))
            p_effect.LocalPosition = m_localOffset + gone;
    }
}
