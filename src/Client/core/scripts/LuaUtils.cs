namespace Client;

/// <summary>
/// Creates components and other objects whose behaviour is a script. Each feature adds a method for its own classes, next to the class.
/// </summary>
public static partial class LuaUtils
{
    [ForScripts] public static BaseLuaComponent AddLuaBaseComponent(Node node) => node.Add<BaseLuaComponent>();
}
