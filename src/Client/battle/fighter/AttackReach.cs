using System.Runtime.CompilerServices;

namespace Client;

[NotForScripts]
static class AttackReach
{
    /// <summary>The heights between which an attack can hit, in tiles.</summary>
    const float MinHitHeight = 0.1f, MaxHitHeight = 1.7f;
    /// <summary>The distance from the middle of a figure to its surface, in tiles.</summary>
    const float BodyRadius = 0.25f;
    /// <summary>
    /// The minimum and maximum forward movement of an attack, in tiles. Animations that move the figure by less than the minimum are left unchanged.
    /// </summary>
    const float MinStep = 0.05f, MaxStep = 2;

    /// <summary>
    /// For each figure and each of its attack animations: how far the weapon reaches without moving the figure, and how far the animation moves the
    /// figure forward.
    /// </summary>
    static readonly ConditionalWeakTable<FigureModel, Dictionary<string, (float Reach, float Step)>> measuredAttacks = [];

    /// <summary>
    /// Returns the factor by which to lengthen or shorten the forward movement of a figure's attack, so that the weapon touches the target.
    /// </summary>
    /// <param name="contact">The time between the start of the attack and the hit, in seconds.</param>
    /// <param name="distance">The distance between the centres of the two figures.</param>
    public static float MovementFactor(BaseModel model, Animator animator, float contact, float distance)
    {
        if (model.p_mainModel?.getBodyRender() is not { } body || animator.Node.Get<Figure>()?.Model is not { } figure) return 1;
        // Starts the animation that was requested last, so that Current is up to date.
        animator.Step(0);
        if (animator.Current.Name is not { Length: > 0 } blow) return 1;
        var blows = measuredAttacks.GetOrCreateValue(figure);
        if (!blows.TryGetValue(blow, out var own)) blows.Add(blow, own = Measure(animator, body, contact));
        var scale = animator.Node.WorldScale.Z;
        return own.Step < MinStep ? 1 : Math.Clamp((distance - BodyRadius) / scale - own.Reach, 0, MaxStep / scale) / own.Step;
    }

    static (float Reach, float Step) Measure(Animator animator, SkinView body, float contact)
    {
        var figure = animator.Node;
        animator.StrideFactor = 1;
        animator.Sample(contact);
        var pose = new Mesh("blow");
        body.Bake(pose, figure.Position, figure.Rotation);
        var step = animator.ClipOffset.Z;
        var farthest = pose.Vertices.Where(static corner => corner.Position.Y is > MinHitHeight and < MaxHitHeight).Select(static corner => corner.Position.Z).DefaultIfEmpty().Max();
        animator.Step(0);
        return (farthest / figure.WorldScale.Z - step, step);
    }
}
