using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Ends scripts that run for ever. A hook counts instructions, and looks at the time for what counts none, such as large
/// texts; past the limit, every further instruction fails until the outermost call has come back, so that a script cannot
/// catch the error and go on. What the game does for a script takes none of its time.
/// </summary>
sealed unsafe partial class ScriptWatch
{
    const int CountMask = 8;
    const int InstructionsPerTick = 100;
    const long MaxInstructions = 50_000_000;
    /// <summary>Far more than so many instructions take.</summary>
    const int MaxSeconds = 10;
    /// <summary>After so many scripts that had to be ended none runs any more.</summary>
    const int MaxEnded = 6;
    /// <summary>
    /// What scripts and the game may take of the thread's stack by calling each other. The library counts the calls of each
    /// coroutine alone, and one alone takes as much again.
    /// </summary>
    const long MaxStack = 512 << 10;
    /// <summary>What the game may take of its own memory for one call of a script.</summary>
    const long MaxBytes = 256 << 20;

    // The library's own function that raises an error, used as a hook: raising one from managed code would jump over it.
    static readonly IntPtr raise = NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(Lua).Assembly, null), "lua_error");

    static ScriptWatch? running;

    readonly Lua lua;
    readonly ScriptMemory memory;
    int depth;
    byte* stackBefore;
    long instructions;
    /// <summary>The script's own time, and when it last began to run.</summary>
    long spent, since, began;
    /// <summary>What the whole game had worked by then. On a busy machine the clock runs on while nobody works.</summary>
    long workedBefore;
    /// <summary>What earlier calls took, less the time since. Short calls in every frame would halt the game as well as a long one.</summary>
    long debt;
    long lastEnd = Stopwatch.GetTimestamp();
    int endings;
    long bytesBefore;
    /// <summary>What all calls have taken so far, and what the game held before the first.</summary>
    long bytesTaken;
    long heldBefore = GC.GetTotalMemory(false);
    /// <summary>What scripts may add to the player's stored values in a session, in letters.</summary>
    const long MaxStored = 1 << 20;
    readonly long storedBefore = Preferences.Size;
    string? ended;

    public ScriptWatch(Lua lua, ScriptMemory memory)
    {
        (this.lua, this.memory) = (lua, memory);
        Watch(lua.Handle);
    }

    /// <summary>By how much the game's memory may grow in a session that has scripts which take as much. Tests are less patient.</summary>
    public static long MaxBytesInAll { get; set; } = 1L << 30;

    public bool IsEnding => ended is not null;
    public bool IsRunning => depth > 0;

    /// <exception cref="LuaError">Scripts and the game call each other too deeply: the process would end.</exception>
    public void CheckStack()
    {
        byte here;
        if (depth == 0) stackBefore = &here;
        else if (stackBefore - &here > MaxStack) throw new LuaError("stack overflow: the game and its scripts call each other too deeply");
    }

    /// <summary>Calls the function on the stack. Returns why it was ended, if it was.</summary>
    public string? Run(int arguments, out LuaStatus status)
    {
        status = LuaStatus.OK;
        if (depth == 0 && endings >= MaxEnded) return "too many scripts ran too long, so none runs any more";
        var outer = running;
        running = this;
        if (depth++ == 0) Begin();
        var wasWatched = memory.IsLimited;
        Return(true);
        status = lua.PCall(arguments, -1, 0);
        Leave();
        Return(wasWatched);
        running = outer;
        if (--depth == 0) End();
        if (depth > 0 || ended is null) return ended;
        var reason = ended;
        ended = null;
        Watch(lua.Handle);
        return reason;
    }

    void Begin()
    {
        (instructions, spent, began, bytesBefore, workedBefore) = (0, 0, Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread(), Worked);
        debt = Math.Max(0, debt - (began - lastEnd));
    }

    void End()
    {
        bytesTaken += GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        lastEnd = Stopwatch.GetTimestamp();
        // Nobody calls again what was ended. The others begin anew, with less patience.
        if (ended is not null) endings++;
        debt = ended is null ? debt + Math.Min(Cost(spent, lastEnd), Worked - workedBefore) : 0;
    }

    /// <summary>What the game does for a script counts too, though less.</summary>
    long Cost(long own, long now) => own + (now - began - own) / 3;

    static long Worked => (long)(Environment.CpuUsage.TotalTime.TotalSeconds * Stopwatch.Frequency);

    /// <summary>The game itself is at work for the script until <see cref="Return"/> gets the answer.</summary>
    public bool Leave()
    {
        var wasWatched = memory.IsLimited;
        if (wasWatched) spent += Stopwatch.GetTimestamp() - since;
        memory.IsLimited = false;
        return wasWatched;
    }

    public void Return(bool isWatched)
    {
        memory.IsLimited = isWatched;
        since = Stopwatch.GetTimestamp();
    }

    /// <summary>Counts work that the game does in the script's place.</summary>
    public void Spend(int steps) => instructions += steps;

    /// <exception cref="LuaError">The script has filled the game's memory with its objects, or the player's disk.</exception>
    public void CheckGreed()
    {
        if (depth == 0) return;
        var taken = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        if (taken > MaxBytes || (bytesTaken + taken > MaxBytesInAll && HasGrown())) throw new LuaError("the script takes too much of the game's memory");
        if (Preferences.Size - storedBefore > MaxStored) throw new LuaError("the scripts of this session have stored too much");
    }

    /// <summary>Scripts may take a little at a time, frame by frame, and let nothing go.</summary>
    bool HasGrown()
    {
        var held = GC.GetTotalMemory(false);
        // What was there at first may have been waste.
        heldBefore = Math.Min(heldBefore, held);
        if (held - heldBefore <= MaxBytesInAll) return false;
        // Scripts let game objects go when their own memory is tidied.
        lua.GarbageCollector(LuaGC.Collect, 0);
        if (GC.GetTotalMemory(true) - heldBefore > MaxBytesInAll) return true;
        bytesTaken = 0;
        return false;
    }

    bool IsOverdue
    {
        get
        {
            var (now, max) = (Stopwatch.GetTimestamp(), MaxSeconds * Stopwatch.Frequency >> endings);
            return instructions >= MaxInstructions || (debt + Cost(spent + now - since, now) > max && debt + Worked - workedBefore > max);
        }
    }

    static void Watch(IntPtr state) => lua_sethook(state, (IntPtr)(delegate* unmanaged[Cdecl]<IntPtr, IntPtr, void>)&Tick, CountMask, InstructionsPerTick);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Tick(IntPtr state, IntPtr activation)
    {
        if (running is not { } watch) return;
        watch.instructions += InstructionsPerTick;
        if (!watch.IsOverdue) return;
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
