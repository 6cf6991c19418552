namespace Client;

/// <summary>
/// Creates components and other objects that scripts control. Each feature declares the methods for its own classes, next to these classes.
/// </summary>
public static partial class LuaUtils
{
    [ForScripts] public static BaseLuaComponent AddLuaBaseComponent(Node node) => node.Add<BaseLuaComponent>();
}
