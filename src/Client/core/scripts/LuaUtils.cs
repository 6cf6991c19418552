namespace Client;

/// <summary>Creates scripted objects for scripts. A feature with a scripted class adds its own method next to that class.</summary>
public static partial class LuaUtils
{
    [ForScripts] public static BaseLuaComponent AddLuaBaseComponent(Node node) => node.Add<BaseLuaComponent>();
}
