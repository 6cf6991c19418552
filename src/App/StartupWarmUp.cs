using System.Reflection;
using System.Runtime.CompilerServices;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>
/// Compiles the game's code and builds the city once, in the background while the game starts. Otherwise, the game would freeze when the player first
/// enters the city or first opens a window.
/// </summary>
static class StartupWarmUp
{
    const BindingFlags OwnMembers = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static void Start() => new Thread(Run) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "startup warm-up" }.Start();

    static void Run()
    {
        try
        {
            foreach (var assembly in (Assembly[])[typeof(World).Assembly, .. GameAssemblies.All, typeof(Window).Assembly]) Compile(assembly);
            BattleEffectManager.Prepare();
            BuildTown();
        }
        catch (Exception fault)
        {
            // Only logs the error. If it also affects the game itself, it will occur again there.
            Log.Exception(fault, "startup warm-up");
        }
    }

    static void Compile(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.ContainsGenericParameters || type.IsAssignableTo(typeof(Delegate))) continue;
            if (type.IsAssignableTo(typeof(Component))) _ = AuthoredField.Of(type);
            foreach (var method in type.GetMethods(OwnMembers).Concat<MethodBase>(type.GetConstructors(OwnMembers)))
            {
                if (Engine.App.IsQuitting) return;
                if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }

    /// <summary>Builds the city in a temporary world. This fills the caches that all worlds share.</summary>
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
