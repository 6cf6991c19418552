namespace Client;

/// <summary>
/// A window whose behaviour is defined by a Lua script. The script can contain functions with the names of the window's methods. Most of them are
/// called after the method of the same name. If the script fails before the window is visible, the window does not open.
/// </summary>
[Scripted]
public sealed class BaseLuaWnd : BaseWnd
{
    ScriptBinding? script;
    bool isShown;

    public TextAsset? m_luaScript => script?.Asset;
    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>
    /// Runs a Lua script in an environment of its own. In the script, "self" is this window. Must be called before the window is filled.
    /// </summary>
    public void SetLuaScripte(string luascript) =>
        script = ScriptBinding.Bind(this, luascript) ?? throw new LuaError($"the script {luascript} could not be run");

    [ForScripts] public void SetCloseBtnGo(Node closeGo) => m_closeBtn = closeGo;

    public void SetOtherGo(Node[] gos) => script?.Run("SetOtherGo", [gos]);

    public override void setData(object?[]? list)
    {
        if (script?.Ask<List<string>>("GetNsyncnameList") is { } names) m_nsyncnameList.AddRange(names);
        base.setData(list);
    }

    protected override void InitData(object?[] list) => RunScript("InitData", [list]);

    protected override void init() => RunScript("Init");

    protected override void initWnd() => RunScript("InitWnd");

    protected override void initFixLb() => RunScript("initFixLb");

    protected override void registEvent()
    {
        RunScript("registEvent");
        RunScript("onInitLoadCompleted");
    }

    void RunScript(string function, params object?[] arguments)
    {
        if (isShown) script?.Run(function, arguments);
        else script?.RunOrThrow(function, arguments);
    }

    public override void completeLoadAndOpen()
    {
        isShown = true;
        base.completeLoadAndOpen();
        script?.Run("completeLoadAndOpen");
    }

    public override void onClickOutOfSelf()
    {
        base.onClickOutOfSelf();
        script?.Run("onClickOutOfSelf");
    }

    public override void setDepth(int depth)
    {
        base.setDepth(depth);
        script?.Run("setDepth", depth);
    }

    protected override void OnUpdate() => script?.Update();

    protected override void onDestroyed() => script?.Run("OnDestroy");
}

public static partial class LuaUtils
{
    public static BaseLuaWnd AddLuaWnd(Node node) => node.Add<BaseLuaWnd>();
}
