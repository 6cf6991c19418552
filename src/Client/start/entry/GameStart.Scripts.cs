namespace Client;

public sealed partial class GameStart
{
    const string ModuleFolder = "Prefabs/UI/Logic/LuaScripts/";

    /// <summary>The script state of the session, or null.</summary>
    public LuaEnv? luaenv
    {
        get => LuaEnv.Current;
        private set => LuaEnv.Current = value;
    }

    /// <summary>Creates a new script state, which loads its modules from the assets, and runs the entry script.</summary>
    public void StartScripts(string entryScript)
    {
        luaenv?.Dispose();
        Global.isSessionOpen = true;
        luaenv = new LuaEnv(LoadModule);
        RunScript(entryScript, "chunk");
    }

    static string? LoadModule(string name)
    {
        var asset = HostCallLuaManager.Instance.LoadAssetAtPath(ModuleFolder + name + ".lua.txt") as TextAsset;
        GameInterface.sceneAssetMgr?.release(asset);
        return asset?.Text;
    }

    /// <summary>Runs a line of script. If it fails, the error is logged and the game continues.</summary>
    public void RunScript(string text, string chunkName = "game")
    {
        try
        {
            luaenv?.DoString(text, chunkName);
        }
        catch (LuaError e)
        {
            Log.Exception(e, "script");
        }
    }

    /// <summary>Restores all replaced methods, lets the scripts clean up, and disposes their state.</summary>
    public void CleanScripts()
    {
        if (luaenv is null) return;
        luaenv.CheckIdle();
        RunScript("unpatch_all()");
        RunScript("require 'game_hook'.on_clean()");
        luaenv.Dispose();
        luaenv = null;
    }
}
