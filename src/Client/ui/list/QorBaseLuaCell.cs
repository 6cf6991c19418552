namespace Client;

/// <summary>A cell whose behaviour is a script: its functions named like those of the cell, where it has them.</summary>
public sealed class QorBaseLuaCell : QorBaseCell
{
    ScriptBinding? script;

    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>Runs a script in an environment of its own, in which "self" is this cell.</summary>
    public void SetLuaScripte(string luascript) => script = ScriptBinding.Bind(this, luascript);

    public override void SetData(object data)
    {
        base.SetData(data);
        script?.Run("SetData", data);
    }

    public override object? GetData() => script?.Ask("GetData");

    public override object? GetDataId() => script?.Ask("GetDataId");

    protected override void OnUpdate() => script?.Update();

    protected override void onDestroyed()
    {
        script?.Run("OnDestroy");
        base.onDestroyed();
    }
}

public static partial class LuaUtils
{
    public static QorBaseLuaCell AddLuaBaseCell(Node node) => node.Add<QorBaseLuaCell>();
}
