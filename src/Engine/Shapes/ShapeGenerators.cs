namespace Engine;

/// <summary>The generators of node files that build things from the art recipes.</summary>
static class ShapeGenerators
{
    public static void Register(Action<string, Action<Node, GenArgs>> register)
    {
        register("figure", static (node, args) => BuildFigure(node, Cast.Hero(args.Text("kind"), args.Whole("seed")), args));
        register("monster", static (node, args) => BuildFigure(node, Cast.Monster(args.Text("kind"), args.Whole("seed")), args));
        register("building", static (node, args) => Prop.BuildBuilding(node, args.Text("kind", "house"), args.Whole("seed"), Colors(args)));
        register("obstacle", static (node, args) => Prop.BuildObstacle(node, args.Text("kind", "rock"), args.Whole("seed")));
        register("effect", EffectGenerator.Generate);
        register("scene", static (node, args) => Scenery.Build(node, args.Text("kind", "battle"), args.Whole("seed")));
    }

    /// <summary>All other arguments give colours by slot: <c>roof=5a86c4</c>.</summary>
    static (string, Color)[] Colors(GenArgs args) =>
        [.. args.Values.Where(a => a.Key is not ("kind" or "seed")).Select(a => (a.Key, Color.Parse(a.Value)))];

    static void BuildFigure(Node node, FigureModel model, GenArgs args)
    {
        Figure.Build(node, model);
        node.Get<Animator>()!.Set = args.Text("states");
    }
}
