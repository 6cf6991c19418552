using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Makes hair, capes and tails swing, and adds a trail of light to blades.</summary>
[NotForScripts]
static class FigureParts
{
    const string Hand = "Prop R", Shoulders = "Bip001 Spine1", Hair = "Hair1", Tip = "bladeTip";

    /// <summary>
    /// How strongly hair and clothes keep their shape, from 0 to 1. If these values were lower, hair and clothes would pass through the head and body
    /// when the figure lands or stops.
    /// </summary>
    const float Stiffness = 0.5f, HairStiffness = 0.75f;

    static readonly string[] swingingBones = [Hair, "Cape1", "Tail1"];
    static readonly string[] bladeStances = ["sword", "spear", "scythe", "daggers", "rings"];

    /// <param name="Loose">The bones of the model's swinging parts.</param>
    /// <param name="Tip">The tip of the blade, relative to the hand. Null if the model has no blade.</param>
    sealed record Known(string[] Loose, Vector3? Tip);

    static readonly ConditionalWeakTable<FigureModel, Known> partsByModel = [];

    /// <summary>Adds swinging bones for hair, capes and tails. They stay disabled until the model enables them.</summary>
    public static void AddSwingingBones(Node figure)
    {
        if (ModelOf(figure) is not { } model || figure.Get<WoxDynamicBone>() is not null) return;
        foreach (var bone in partsByModel.GetValue(model, FindParts).Loose)
            figure.Add(new WoxDynamicBone { Enabled = false, m_Root = figure.FindDescendant(bone), m_Damping = 0.2f, m_Elasticity = 0.06f,
                m_Stiffness = bone == Hair ? HairStiffness : Stiffness, m_Inert = 0.4f, m_EndLength = 1 });
    }

    public static void ShowBlade(Node figure, bool isShown)
    {
        if (ModelOf(figure) is not { } model || partsByModel.GetValue(model, FindParts).Tip is not { } tip || figure.FindDescendant(Hand) is not { } hand)
            return;
        var tipNode = hand.Find(Tip) ?? new Node(Tip, hand) { LocalPosition = tip, Layer = hand.Layer };
        var trail = tipNode.Get<Trail>() ?? tipNode.Add(new Trail { Life = 0.12f, StartWidth = 0.35f, MinDistance = 0.06f, Cover = 0.3f, Color = new Engine.Color(255, 248, 226, 150),
            Pivot = figure.FindDescendant(Shoulders) });
        trail.Enabled = isShown;
    }

    static FigureModel? ModelOf(Node figure) => figure.Get<Figure>()?.Model;

    static Known FindParts(FigureModel model)
    {
        string[] hanging = [.. swingingBones.Where(bone => model.Rig.IndexOf(bone) is >= 0 and var index
            && Array.Exists(model.Mesh.Vertices, vertex => IsAttachedTo(vertex, index) || IsAttachedTo(vertex, index + 1)))];
        var hand = model.Rig.IndexOf(Hand);
        if (hand < 0 || !bladeStances.Contains(model.Recipe.Stance)) return new(hanging, null);
        var positions = model.Mesh.Vertices.Where(vertex => vertex.Bone == hand).Select(vertex => Vector3.Transform(vertex.Position, model.BindPoses[hand])).DefaultIfEmpty();
        return new(hanging, positions.MaxBy(static position => position.LengthSquared()));
    }

    static bool IsAttachedTo(in Vertex vertex, int bone) => vertex.Bone == bone || vertex.Bone2 == bone && vertex.Weight < byte.MaxValue;
}
