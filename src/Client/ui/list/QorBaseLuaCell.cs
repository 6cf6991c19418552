namespace Client;

/// <summary>A cell whose behaviour is defined by a Lua script. The script can contain functions with the names of the cell's methods.</summary>
[Scripted]
public sealed class QorBaseLuaCell : QorBaseCell
{
    ScriptBinding? script;

    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>Runs a Lua script. Its variables are separate from those of other scripts. In the script, "self" is this cell.</summary>
    public void SetLuaScripte(string luascript) => script = ScriptBinding.Bind(this, luascript);

    public override void OnCellClick() => script?.Run(nameof(OnCellClick));

    public override void OnCellPosFinish(int showindex) => script?.Run(nameof(OnCellPosFinish), showindex);

    public override void OnCellPosNeedSelfChange(float contentpos) => script?.Run(nameof(OnCellPosNeedSelfChange), contentpos);

    public override void SetData(object data) => script?.Run(nameof(SetData), data);

    public override void UpdateData(object data) => script?.Run(nameof(UpdateData), data);

    public override void OverrideUpdateCellInView(bool force) => script?.Run(nameof(OverrideUpdateCellInView), force);

    public override object? GetData() => script?.Ask(nameof(GetData));

    public override object? GetDataId() => script?.Ask(nameof(GetDataId));

    public override int GetContentWidth() => AskNumber(nameof(GetContentWidth));

    public override int GetContentHeight() => AskNumber(nameof(GetContentHeight));

    int AskNumber(string function) => Convert.ToInt32(script?.Ask(function), CultureInfo.InvariantCulture);

    protected override void OnUpdate() => script?.Update();

    protected override void onDestroyed() => script?.Run("OnDestroy");
}

public static partial class LuaUtils
{
    public static QorBaseLuaCell AddLuaBaseCell(Node node) => node.Add<QorBaseLuaCell>();
}
