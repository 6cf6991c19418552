using System.Numerics;
using Engine;

namespace Bench;

class Crowd
{
    const int Figures = 40, Columns = 8;

    static readonly string[] actions = ["run", "skill_1", "skill_3", "idle_battle"];

    const int Spells = 20;

    readonly Animator[] animators = new Animator[Figures];
    readonly List<ParticleSystem>[] spells = new List<ParticleSystem>[Spells];
    int frame;

    public Crowd()
    {
        _ = Client.ModelCacheManager.Instance;
        World = new World();
        var scene = new Node("place", world: World);
        Scenery.Build(scene, "battle", 1);
        scene.Child("view").Active = true;
        for (var i = 0; i < Figures; i++)
        {
            var node = new Node("figure", scene) { LocalPosition = new Vector3((i % Columns - 3.5f) * 1.5f, 0, i / Columns * 1.6f - 2) };
            Figure.Build(node, i % 2 == 0 ? FigureFactory.Hero("", i) : FigureFactory.Monster("", i));
            animators[i] = node.Get<Animator>()!;
            animators[i].Set = "battle";
        }
        var (kinds, elements) = (EffectRecipes.Kinds.Keys.ToArray(), EffectRecipes.Elements.Keys.ToArray());
        for (var i = 0; i < Spells; i++)
        {
            var node = new Node("spell", scene) { LocalPosition = new Vector3((i % Columns - 3.5f) * 1.5f, 0, i / Columns * 2.4f - 2) };
            EffectGenerator.Build(node, kinds[i], elements[i % elements.Length], i);
            spells[i] = node.GetAll<ParticleSystem>();
        }
        // Runs enough frames for every action to be played once.
        for (var i = 0; i < 300; i++) Step();
        if (Array.Exists(animators, animator => animator.Current.Length <= 0)) throw new InvalidOperationException("Not everybody moves");
    }

    public World World { get; }

    /// <summary>Runs a frame in which one figure changes its action and one group of effects restarts.</summary>
    public void Step()
    {
        frame++;
        animators[frame % Figures].CrossFade(actions[frame / Figures % actions.Length]);
        foreach (var particles in spells[frame % Spells]) particles.Restart();
        World.Step();
    }
}

[Comparison("a headless frame of a battle with 40 animated characters and 20 effects")]
public class CrowdBench
{
    readonly Crowd crowd = new();

    [Benchmark]
    public void Ours() => crowd.Step();
}
