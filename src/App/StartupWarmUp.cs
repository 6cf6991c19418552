using System.Reflection;
using System.Runtime.CompilerServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>
/// Goes through the game beside its start, unseen: compiles the code and builds the land of the city once. Otherwise the
/// picture would stand still for that when the player first gets there, or first opens a window.
/// </summary>
static class StartupWarmUp
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Start() => new Thread(Run) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "rehearsal" }.Start();

    static void Run()
    {
        try
        {
            foreach (var assembly in (Assembly[])[typeof(World).Assembly, typeof(Global).Assembly, typeof(Window).Assembly]) Compile(assembly);
            BattleEffectManager.Prepare();
            BuildTown();
        }
        catch (Exception fault)
        {
            // The game itself will come upon it, if it matters there.
            Log.Exception(fault, "rehearsal");
        }
    }

    static void Compile(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            // Delegates have no code of their own.
            if (type.ContainsGenericParameters || type.IsAssignableTo(typeof(Delegate))) continue;
            if (type.IsAssignableTo(typeof(Component))) _ = AuthoredField.Of(type);
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            {
                if (Engine.App.IsQuitting) return;
                if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }

    /// <summary>In a world of its own, which goes with the thread. What is shared by all worlds stays.</summary>
    static void BuildTown()
    {
        using var world = new World();
        Scenery.Build(new Node("town", world: world), "city", 0);
        var captain = Figure.Build(new Node("captain", world: world), FigureFactory.Hero("", 1)).Node.Get<Animator>()!;
        captain.Set = "battle";
        captain.CrossFade("idle_battle");
        _ = EffectRecipes.Kinds;
        world.Step();
    }
}
