namespace Client;

/// <summary>Animates the face of a model: blinking, speaking and expressions.</summary>
public sealed class WoSpriteAnimator : WoxComponent, IFace
{
    public enum PART_KEY
    {
        MOUTH = 0,
        EYE = 1,
    }

    public const string IDLE = "idle";
    public const string SPEEK = "speek";

    readonly List<WoSpriteSingleAnimator> m_animators = [];
    WoSpriteAnimatorData? m_dataOrNull;

    public void playAnim(string animStr)
    {
        if (m_dataOrNull is null)
        {
            foreach (var part in m_animators) part.playAnim(animStr);
            return;
        }
        if (m_dataOrNull.animations.Find(entry => entry.animName == animStr) is not { } found) return;
        foreach (var (key, name) in found.partsKey.Zip(found.partsActionName)) PartOf(key)?.playAnim(name);
    }

    /// <summary>Plays an animation on one part of the face, or on the whole face if the model has no <see cref="WoSpriteAnimatorData"/>.</summary>
    public void playPartAnim(PART_KEY part, string animStr)
    {
        if (m_dataOrNull is null) playAnim(animStr);
        else PartOf((int)part)?.playAnim(animStr);
    }

    protected override void onCreated()
    {
        foreach (var part in Node.Components.OfType<WoSpriteAnimation>()) m_animators.Add(new WoSpriteSingleAnimator(part, Node));
        m_dataOrNull = Node.Get<WoSpriteAnimatorData>();
    }

    protected override void OnUpdate()
    {
        foreach (var part in m_animators) part.Update(World.Clock.Delta);
    }

    WoSpriteSingleAnimator? PartOf(int key) => m_animators.Find(part => part.Partkey == key);
}
