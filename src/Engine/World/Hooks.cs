/*
 * Finds by reflection which per-frame methods a component type overrides and caches the answer, so
 * that World.Register adds a component only to the lists of the steps it takes part in.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The per-frame methods that a component type overrides. The world does not call the others.</summary>
[Flags]
enum Hooks : byte
{
    None = 0,
    Update = 1,
    Animate = 2,
    LateUpdate = 4,
    Start = 8,
}

static class HookTable
{
    /// <summary>
    /// Shared by the worlds of all threads. Two threads may compute the same type at once, with
    /// equal results.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Hooks> cache = new();

    public static Hooks Of(Type type) => cache.GetOrAdd(type, static t =>
        FlagIfOverridden(t, nameof(Component.OnUpdate), Hooks.Update) |
        FlagIfOverridden(t, nameof(Component.OnAnimate), Hooks.Animate) |
        FlagIfOverridden(t, nameof(Component.OnLateUpdate), Hooks.LateUpdate) |
        FlagIfOverridden(t, nameof(Component.OnStart), Hooks.Start));

    static Hooks FlagIfOverridden(Type type, string hook, Hooks flag)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var method = type.GetMethod(hook, flags, Type.EmptyTypes);
        // An override inherited from a class between Component and this type counts too, since
        // DeclaringType is then that class. Overriding only OnUpdate and OnStart gives 1 | 8 = 9.
        return method!.DeclaringType == typeof(Component) ? Hooks.None : flag;
    }
}
