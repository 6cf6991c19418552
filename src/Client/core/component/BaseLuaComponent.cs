namespace Client;

/// <summary>A component whose behaviour is a script. The script's functions "Update" and "OnDestroy" are optional.</summary>
public sealed class BaseLuaComponent : BaseComponent
{
    ScriptBinding? script;
    LuaFunction? luaUpdate;
    LuaFunction? luaOnDestroy;

    public TextAsset? m_luaScript => script?.Asset;
    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>Runs a script in its own environment, in which "self" is this component.</summary>
    public void SetLuaScripte(string luascript)
    {
        script = ScriptBinding.Bind(this, luascript);
        luaUpdate = script?.Function("Update");
        luaOnDestroy = script?.Function("OnDestroy");
    }

    protected override void OnUpdate() => script?.Call(luaUpdate);

    protected override void onDestroyed() => script?.Call(luaOnDestroy);
}
