using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Ends scripts that run for ever. A hook counts instructions; past the limit, every further instruction fails until
/// the outermost call has come back, so that a script cannot catch the error and go on.
/// </summary>
sealed unsafe partial class ScriptWatch
{
    const int CountMask = 8;
    const int InstructionsPerTick = 1_000_000;
    const int MostTicks = 50;

    // The library's own function that raises an error, used as a hook: raising one from managed code would jump over it.
    static readonly IntPtr raise = NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(Lua).Assembly, null), "lua_error");

    static ScriptWatch? running;

    readonly Lua lua;
    readonly ScriptMemory memory;
    int depth;
    int ticks;
    string? ended;

    public ScriptWatch(Lua lua, ScriptMemory memory)
    {
        (this.lua, this.memory) = (lua, memory);
        Watch(lua.Handle);
    }

    public bool IsEnding => ended is not null;
    public bool IsRunning => depth > 0;

    /// <summary>Calls the function on the stack. Returns why it was ended, if it was.</summary>
    public string? Run(int arguments, out LuaStatus status)
    {
        var outer = running;
        running = this;
        if (depth++ == 0) ticks = 0;
        var wasLimited = memory.IsLimited;
        memory.IsLimited = true;
        status = lua.PCall(arguments, -1, 0);
        memory.IsLimited = wasLimited;
        running = outer;
        if (--depth > 0 || ended is null) return ended;
        var reason = ended;
        ended = null;
        Watch(lua.Handle);
        return reason;
    }

    static void Watch(IntPtr state) => lua_sethook(state, (IntPtr)(delegate* unmanaged[Cdecl]<IntPtr, IntPtr, void>)&Tick, CountMask, InstructionsPerTick);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Tick(IntPtr state, IntPtr activation)
    {
        if (running is not { } watch || ++watch.ticks < MostTicks) return;
        watch.ended ??= Place(state) + "the script ran too long and was ended";
        // Coroutines have hooks of their own: the one that runs and the main one both have to fail.
        lua_sethook(state, raise, CountMask, 1);
        lua_sethook(watch.lua.Handle, raise, CountMask, 1);
    }

    static string Place(IntPtr state)
    {
        var lua = Lua.FromIntPtr(state);
        lua.Where(0);
        var place = lua.ToString(-1, false);
        lua.Pop(1);
        return place;
    }

    [LibraryImport("lua54")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void lua_sethook(IntPtr state, IntPtr hook, int mask, int count);
}
