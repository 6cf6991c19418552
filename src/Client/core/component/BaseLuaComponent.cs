namespace Client;

/// <summary>A component whose behaviour is a script. The script's functions "Update" and "OnDestroy" are optional.</summary>
[Scripted]
public sealed class BaseLuaComponent : BaseComponent
{
    ScriptBinding? script;

    public TextAsset? m_luaScript => script?.Asset;
    public LuaTable? m_scriptEnv => script?.Environment;

    public void SetLuaScripte(string luascript) => script = ScriptBinding.Bind(this, luascript);

    protected override void OnUpdate() => script?.Update();

    protected override void onDestroyed() => script?.Run("OnDestroy");
}
