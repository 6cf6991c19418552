namespace Client;

/// <summary>A window whose behaviour is a script: its functions "InitData", "Update" and "OnDestroy", where it has them.</summary>
public sealed class BaseLuaWnd : BaseWnd
{
    ScriptBinding? script;

    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>Runs a script in an environment of its own, in which "self" is this window.</summary>
    public void SetLuaScripte(string luascript) => script = ScriptBinding.Bind(this, luascript);

    public override void setData(object?[]? list)
    {
        base.setData(list);
        script?.Run("InitData", [list]);
    }

    protected override void OnUpdate() => script?.Update();

    protected override void onDestroyed()
    {
        script?.Run("OnDestroy");
        base.onDestroyed();
    }
}

public static partial class LuaUtils
{
    public static BaseLuaWnd AddLuaWnd(Node node) => node.Add<BaseLuaWnd>();
}
