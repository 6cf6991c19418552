namespace Engine;

/// <summary>The generators that node files can use to build objects from art recipes.</summary>
static class ShapeGenerators
{
    /// <summary>The names of arguments that are not colours.</summary>
    static readonly string[] words = ["kind", "seed", "yaw", "shader", "queue"];

    public static void Register(Action<string, Action<Node, GenArgs>> register)
    {
        register("figure", static (node, args) => BuildFigure(node, FigureFactory.Hero(args.Text("kind"), args.Whole("seed")), args));
        register("creature", static (node, args) => BuildFigure(node, FigureFactory.Creature(args.Text("kind")), args));
        register("monster", static (node, args) => BuildFigure(node, FigureFactory.Monster(args.Text("kind"), args.Whole("seed")), args));
        register("building", static (node, args) => Prop.BuildBuilding(node, args.Text("kind", "house"), args.Whole("seed"), args.Whole("yaw"), Colors(args)));
        register("obstacle", static (node, args) => Prop.BuildObstacle(node, args.Text("kind", "rock"), args.Whole("seed")));
        register("prop", static (node, args) => Show(node, args, Prop.Mesh(args.Text("kind", "crate"), Colors(args)), "Wox/scene/common"));
        register("ground", static (node, args) => Show(node, args, Ground(node.Name, args), "Wox/scene/ground"));
        register("hexes", static (node, args) => Show(node, args, HexGround.Build(node.Name, args.Whole("rings", 1), args.Number("edge", 1), args.Number("gap")), "Wox/scene/ground"));
        register("scene", static (node, args) => Scenery.Build(node, args.Text("kind", "battle"), args.Whole("seed")));
        register("effect", EffectGenerator.Generate);
    }

    static Mesh Ground(string name, GenArgs args) =>
        TileGround.Build(name, args.Whole("width", 1), args.Whole("depth", 1), Math.Max(args.Whole("repeat", 1), 1), Color.Parse(args.Text("color", "ffffff")));

    /// <summary>Adds a mesh with a material of its own, so that code can tint it without changing other objects.</summary>
    static void Show(Node node, GenArgs args, Mesh mesh, string shader)
    {
        var material = new Material(args.Text("shader", shader)) { Queue = args.Whole("queue", 2000) };
        node.Add(new MeshView { Mesh = mesh, Material = material });
    }

    /// <summary>
    /// Returns the colours by slot, such as <c>roof=5a86c4</c>. Every argument whose name is not in <see cref="words"/> is a colour.
    /// </summary>
    static (string, Color)[] Colors(GenArgs args) =>
        [.. args.Values.Where(a => !words.Contains(a.Key)).Select(a => (a.Key, Color.Parse(a.Value)))];

    static void BuildFigure(Node node, FigureModel model, GenArgs args)
    {
        var figure = Figure.Build(node, model);
        if (args.Text("pose") is { Length: > 0 } pose) FigurePose.Parse(pose).Hold(figure);
        else node.Get<Animator>()!.Set = args.Text("states");
    }
}
