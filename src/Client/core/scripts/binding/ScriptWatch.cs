using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Stops scripts that run too long. A hook counts the script's instructions. It also checks the time, because a single operation on a large text can
/// be slow. Once a limit is reached, every further instruction fails until the outermost call has returned, so that the script cannot catch the error
/// and continue. While game code runs for a script, only a third of the time counts.
/// </summary>
sealed unsafe partial class ScriptWatch
{
    const int CountMask = 8;
    const int InstructionsPerTick = 100;
    const long MaxInstructions = 50_000_000;
    /// <summary>The maximum duration of a script call, in seconds. Most runaway scripts reach the instruction limit long before this.</summary>
    const int MaxSeconds = 10;
    /// <summary>After this many scripts have been stopped for running too long, no script runs any more.</summary>
    const int MaxStoppedScripts = 6;
    /// <summary>
    /// The maximum size of the thread's stack for nested calls between scripts and the game, in bytes. Lua has its own limit, but it applies to each
    /// coroutine separately.
    /// </summary>
    const long MaxStack = 512 << 10;
    /// <summary>The maximum memory that the game may allocate during one call of a script, in bytes.</summary>
    const long MaxBytes = 256 << 20;

    // Lua's own function for raising an error, which is used directly as a hook. If managed code raised the error, Lua's longjmp would skip that
    // code's stack frames.
    static readonly IntPtr raise = NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(Lua).Assembly, null), "lua_error");

    static ScriptWatch? currentWatch;

    readonly Lua lua;
    readonly ScriptMemory memory;
    int depth;
    byte* stackBefore;
    long instructions;
    /// <summary>The running time of the script itself, without the game code that the script has called.</summary>
    long ownTime;
    /// <summary>The time when the script was last resumed.</summary>
    long since;
    /// <summary>The time when the call began.</summary>
    long callStart;
    /// <summary>
    /// The CPU time that the whole game had used when the call began. The clock alone is not enough, because it also advances while a busy machine
    /// runs other programs.
    /// </summary>
    long cpuTimeBefore;
    /// <summary>
    /// The time of earlier script calls that still counts towards the limit. Each call adds its running time, and the time between calls reduces the
    /// sum again. Without this sum, many short calls in a row could freeze the game just like a long one.
    /// </summary>
    long recentTime;
    long lastEnd = Stopwatch.GetTimestamp();
    int stoppedScriptCount;
    long bytesBefore;
    /// <summary>The memory that scripts have allocated since the last full check of the game's memory.</summary>
    long allocatedBytes;
    /// <summary>The memory that the game used before the first script call, in bytes.</summary>
    long memoryBefore = GC.GetTotalMemory(false);
    /// <summary>The maximum amount of text that scripts may add to the saved preferences per session.</summary>
    const long MaxStoredCharacters = 1 << 20;
    readonly long preferenceSizeBefore = Preferences.Size;
    string? stopMessage;

    public ScriptWatch(Lua lua, ScriptMemory memory)
    {
        (this.lua, this.memory) = (lua, memory);
        Watch(lua.Handle);
    }

    /// <summary>
    /// The maximum growth of the game's memory in a session, in bytes. It is only checked after scripts have allocated this amount in total. Tests
    /// use a lower limit.
    /// </summary>
    public static long MaxTotalBytes { get; set; } = 1L << 30;

    public bool IsEnding => stopMessage is not null;
    public bool IsRunning => depth > 0;

    /// <summary>Throws if scripts and the game call each other too deeply, because a stack overflow would end the process.</summary>
    public void CheckStack()
    {
        byte here;
        if (depth == 0) stackBefore = &here;
        else if (stackBefore - &here > MaxStack) throw new LuaError("stack overflow: the game and its scripts call each other too deeply");
    }

    /// <summary>Calls the function on the Lua stack. Returns null, or the reason if the script was stopped.</summary>
    public string? Run(int arguments, out LuaStatus status)
    {
        status = LuaStatus.OK;
        if (depth == 0 && stoppedScriptCount >= MaxStoppedScripts) return "scripts are disabled, because too many of them ran too long";
        var outer = currentWatch;
        currentWatch = this;
        if (depth++ == 0) Begin();
        var wasWatched = memory.IsLimited;
        Resume(true);
        status = lua.PCall(arguments, -1, 0);
        Pause();
        Resume(wasWatched);
        currentWatch = outer;
        if (--depth == 0) End();
        if (depth > 0 || stopMessage is null) return stopMessage;
        var reason = stopMessage;
        stopMessage = null;
        Watch(lua.Handle);
        return reason;
    }

    void Begin()
    {
        instructions = ownTime = 0;
        callStart = Stopwatch.GetTimestamp();
        bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        cpuTimeBefore = CpuTime;
        recentTime = Math.Max(0, recentTime - (callStart - lastEnd));
    }

    void End()
    {
        allocatedBytes += GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        lastEnd = Stopwatch.GetTimestamp();
        // The running time of a stopped script does not count towards the limit of later calls, because the stopped function is never called again.
        // Instead, each stopped script halves the time limit of all later calls.
        if (stopMessage is not null) stoppedScriptCount++;
        recentTime = stopMessage is null ? recentTime + Math.Min(CountedTime(ownTime, lastEnd), CpuTime - cpuTimeBefore) : 0;
    }

    /// <summary>
    /// Returns the time that counts towards the limit of a script call: all of the script's own time, and a third of the time of game code that runs
    /// for the script.
    /// </summary>
    long CountedTime(long counted, long now) => counted + (now - callStart - counted) / 3;

    static long CpuTime => (long)(Environment.CpuUsage.TotalTime.TotalSeconds * Stopwatch.Frequency);

    /// <summary>
    /// Stops measuring the script's own time, and lifts its memory limit, while game code runs. <see cref="Resume"/> reverses this.
    /// </summary>
    public bool Pause()
    {
        var wasWatched = memory.IsLimited;
        if (wasWatched) ownTime += Stopwatch.GetTimestamp() - since;
        memory.IsLimited = false;
        return wasWatched;
    }

    public void Resume(bool isWatched)
    {
        memory.IsLimited = isWatched;
        since = Stopwatch.GetTimestamp();
    }

    /// <summary>Counts work that the game has done for the script, such as a text search, as instructions of the script.</summary>
    public void Spend(int steps) => instructions += steps;

    /// <summary>Throws if scripts have allocated too much of the game's memory, or have saved too many preferences.</summary>
    public void CheckMemoryUse()
    {
        if (depth == 0) return;
        var taken = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        if (taken > MaxBytes || (allocatedBytes + taken > MaxTotalBytes && HasGrown())) throw new LuaError("the script uses too much of the game's memory");
        if (Preferences.Size - preferenceSizeBefore > MaxStoredCharacters)
            throw new LuaError("the scripts of this session have added too much to the saved preferences");
    }

    /// <summary>
    /// Whether the game's memory has grown by more than the limit since the first script call. This detects scripts that allocate a little in every
    /// frame and never release it, which the limit for a single call cannot detect.
    /// </summary>
    bool HasGrown()
    {
        var held = GC.GetTotalMemory(false);
        // Lowers the first measurement if less memory is in use now, since it may have included garbage.
        memoryBefore = Math.Min(memoryBefore, held);
        if (held - memoryBefore <= MaxTotalBytes) return false;
        // Lets Lua collect its garbage first. Otherwise, game objects to which this garbage refers would count as used memory.
        lua.GarbageCollector(LuaGC.Collect, 0);
        if (GC.GetTotalMemory(true) - memoryBefore > MaxTotalBytes) return true;
        allocatedBytes = 0;
        return false;
    }

    bool IsOverdue
    {
        get
        {
            var (now, max) = (Stopwatch.GetTimestamp(), MaxSeconds * Stopwatch.Frequency >> stoppedScriptCount);
            return instructions >= MaxInstructions || (recentTime + CountedTime(ownTime + now - since, now) > max && recentTime + CpuTime - cpuTimeBefore > max);
        }
    }

    static void Watch(IntPtr state) => lua_sethook(state, (IntPtr)(delegate* unmanaged[Cdecl]<IntPtr, IntPtr, void>)&Tick, CountMask, InstructionsPerTick);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Tick(IntPtr state, IntPtr activation)
    {
        if (currentWatch is not { } watch) return;
        watch.instructions += InstructionsPerTick;
        if (!watch.IsOverdue) return;
        watch.stopMessage ??= ScriptPosition(state) + "the script ran too long and was ended";
        // Each coroutine has its own hook. Sets the hook for both the running coroutine and the main one, because both must fail.
        lua_sethook(state, raise, CountMask, 1);
        lua_sethook(watch.lua.Handle, raise, CountMask, 1);
    }

    static string ScriptPosition(IntPtr state)
    {
        var lua = Lua.FromIntPtr(state);
        lua.Where(0);
        var location = lua.ToString(-1, false);
        lua.Pop(1);
        return location;
    }

    [LibraryImport("lua54")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void lua_sethook(IntPtr state, IntPtr hook, int mask, int count);
}
