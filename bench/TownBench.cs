using Engine;

namespace Bench;

/// <summary>A home city with the maximum number of buildings, and with heroes who walk between them.</summary>
class FullTown
{
    const int Buildings = 300, Heroes = 60, Columns = 20;

    static readonly string[] kits = ["house", "mill", "workshop", "infirmary", "generator", "fountain", "stall", "tower", "wall", "lamp", "crate", "barrel"];

    public FullTown()
    {
        _ = Client.ModelCacheManager.Instance;
        World = new World();
        var scene = new Node("place", world: World);
        Scenery.Build(scene, "city", 1);
        scene.Child("view").Active = true;
        for (var i = 0; i < Buildings; i++) Prop.BuildBuilding(Stand("building", i, 1.5f), kits[i % kits.Length], i);
        for (var i = 0; i < Heroes; i++)
        {
            var hero = Stand("hero", i, 1.4f);
            Figure.Build(hero, FigureFactory.Hero("", i));
            var animator = hero.Get<Animator>()!;
            animator.Set = "battle";
            animator.CrossFade("idle_battle");
        }
        for (var i = 0; i < 100; i++) World.Step();

        Node Stand(string name, int i, float distance) =>
            new(name, scene) { LocalPosition = new((i % Columns - Columns / 2) * distance, 0, (i / Columns - 7) * distance) };
    }

    public World World { get; }
}

[Comparison("a quiet headless frame of a city with 300 buildings and 60 heroes")]
public class TownBench
{
    readonly FullTown town = new();

    [Benchmark]
    public void Ours() => town.World.Step();
}

[Comparison("drawing a city with 300 buildings and 60 heroes, in under 300 draw calls", needsDisplay: true)]
public class DrawnTownBench() : DrawnBench(new FullTown().World, maxCalls: 300);
