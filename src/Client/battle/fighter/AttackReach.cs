using System.Numerics;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>How far the blows of figures reach.</summary>
[NotForScripts]
static class AttackReach
{
    /// <summary>Tiles: between these heights a blow meets a body, and so far from its middle.</summary>
    const float Low = 0.1f, High = 1.7f, Skin = 0.25f;
    /// <summary>Whoever goes less ahead strikes from where he stands.</summary>
    const float MinStep = 0.05f, LongestStep = 2;

    /// <summary>By figure and state: how far it reaches in its place, and how far its clip takes it ahead.</summary>
    static readonly ConditionalWeakTable<FigureModel, Dictionary<string, (float Reach, float Step)>> known = [];

    /// <summary>How many times as far as usual a figure has to go ahead for the blow that it begins now to touch somebody.</summary>
    /// <param name="contact">Seconds into the blow.</param>
    /// <param name="distance">Between their middles.</param>
    public static float StrideTo(BaseModel model, Animator animator, float contact, float distance)
    {
        if (model.p_mainModel?.getBodyRender() is not { } body || animator.Node.Get<Figure>()?.Model is not { } figure) return 1;
        // What has been asked for begins now.
        animator.Step(0);
        if (animator.Current.Name is not { Length: > 0 } blow) return 1;
        var blows = known.GetOrCreateValue(figure);
        if (!blows.TryGetValue(blow, out var own)) blows.Add(blow, own = Measure(animator, body, contact));
        var scale = animator.Node.WorldScale.Z;
        return own.Step < MinStep ? 1 : Math.Clamp((distance - Skin) / scale - own.Reach, 0, LongestStep / scale) / own.Step;
    }

    static (float Reach, float Step) Measure(Animator animator, SkinView body, float contact)
    {
        var figure = animator.Node;
        animator.Stride = 1;
        animator.Sample(contact);
        var pose = new Mesh("blow");
        body.Bake(pose, figure.Position, figure.Rotation);
        var step = animator.Gone.Z;
        var farthest = pose.Vertices.Where(static corner => corner.Position.Y is > Low and < High).Select(static corner => corner.Position.Z).DefaultIfEmpty().Max();
        animator.Step(0);
        return (farthest / figure.WorldScale.Z - step, step);
    }
}
