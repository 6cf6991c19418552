namespace Client;

/// <summary>
/// What scripts call to make scripted things. A feature with a scripted class adds its own method beside that class.
/// </summary>
public static partial class LuaUtils
{
    [ForScripts] public static BaseLuaComponent AddLuaBaseComponent(Node node) => node.Add<BaseLuaComponent>();
}
