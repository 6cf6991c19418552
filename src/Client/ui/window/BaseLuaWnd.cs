namespace Client;

/// <summary>
/// A window whose behaviour is a script: its functions named like the window's own steps run where it has them, most of
/// them after the window's own. One whose script fails while it opens is cleared away like any other.
/// </summary>
public sealed class BaseLuaWnd : BaseWnd
{
    ScriptBinding? script;
    string missing = "";

    public TextAsset? m_luaScript => script?.Asset;
    public LuaTable? m_scriptEnv => script?.Environment;

    /// <summary>Runs a script in an environment of its own, in which "self" is this window. To be done before it is filled.</summary>
    public void SetLuaScripte(string luascript)
    {
        script = ScriptBinding.Bind(this, luascript);
        missing = script is null ? luascript : "";
    }

    public void SetCloseBtnGo(Node closeGo) => m_closeBtn = closeGo;

    /// <summary>Hands the script the nodes that it works with.</summary>
    public void SetOtherGo(Node[] gos) => script?.Run("SetOtherGo", [gos]);

    public override void setData(object?[]? list)
    {
        if (missing.Length > 0) throw new InvalidOperationException($"the script {missing} does not run");
        if (script?.Ask<List<string>>("GetNsyncnameList") is { } names) m_nsyncnameList.AddRange(names);
        base.setData(list);
    }

    protected override void InitData(object?[] list)
    {
        base.InitData(list);
        script?.Need("InitData", [list]);
    }

    protected override void init()
    {
        script?.Need("Init");
        base.init();
    }

    protected override void initWnd()
    {
        script?.Need("InitWnd");
        base.initWnd();
    }

    protected override void initFixLb()
    {
        base.initFixLb();
        script?.Need("initFixLb");
    }

    protected override void onInitLoadCompleted()
    {
        base.onInitLoadCompleted();
        script?.Need("onInitLoadCompleted");
    }

    protected override void registEvent()
    {
        base.registEvent();
        script?.Need("registEvent");
    }

    public override void completeLoadAndOpen()
    {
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
