namespace Engine;

/// <summary>The generators of node files that build things from the art recipes.</summary>
static class ShapeGenerators
{
    public static void Register(Action<string, Action<Node, GenArgs>> register)
    {
        register("figure", static (node, args) => Figure.Build(node, Cast.Hero(args.Text("kind"), args.Whole("seed"))));
        register("monster", static (node, args) => Figure.Build(node, Cast.Monster(args.Text("kind"), args.Whole("seed"))));
        register("effect", EffectGenerator.Generate);
        register("building", static (node, args) => Prop.BuildBuilding(node, args.Text("kind", "house"), args.Whole("seed")));
        register("scene", static (node, args) => Scenery.Build(node, args.Text("kind", "battle"), args.Whole("seed")));
    }
}
