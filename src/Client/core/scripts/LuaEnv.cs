using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Text;
using KeraLua;

namespace Client;

/// <summary>
/// The script state of a session. Scripts come from a server, so they are restricted: they can use the game's types by name but nothing else on the
/// machine, and are stopped if they run too long. Only one thread can enter at a time, because methods that scripts have replaced also run on network
/// threads.
/// </summary>
[NotForScripts]
public sealed class LuaEnv : IDisposable
{
    readonly ScriptMemory memory = new();
    readonly Lua lua;
    readonly LuaValues values;
    readonly LuaHost host;
    readonly ScriptWatch watch;
    readonly LuaFunction bind;
    readonly ConcurrentQueue<int> released = new();

    /// <param name="modules">Returns the text of a module that a script requires, or null if there is no such module.</param>
    public LuaEnv(Func<string, string?>? modules = null)
    {
        lua = memory.Open();
        values = new LuaValues(this, lua);
        watch = new ScriptWatch(lua, memory);
        host = new LuaHost(values, modules ?? (_ => null), watch);
        using var functions = NewTable();
        host.Fill(functions);
        using var prelude = Compile(ReadPrelude(), "prelude");
        prelude.Call(functions);
        bind = functions.Function("bind")!;
        Global = (LuaTable)PushAndPop(state => state.PushGlobalTable())!;
    }

    public static LuaEnv? Current { get; internal set; }

    public LuaTable Global { get; }
    public bool IsDisposed { get; private set; }
    internal bool IsEnding => watch.IsEnding;

    /// <summary>Runs a script in the global environment or in the given one, and returns its results.</summary>
    public object?[] DoString(string text, string chunkName, LuaTable? environment = null)
    {
        using var chunk = Compile(text, chunkName);
        return environment is null ? chunk.Call() : Run(chunk, environment);
    }

    /// <summary>Compiles a script. Error messages contain the chunk name.</summary>
    [MethodImpl(MethodImplOptions.Synchronized)]
    public LuaFunction Compile(string text, string chunkName)
    {
        CheckAlive();
        if (lua.LoadBuffer(Encoding.UTF8.GetBytes(text), "=" + chunkName, "t") != LuaStatus.OK) throw PopError();
        return (LuaFunction)values.Pop(lua)!;
    }

    public object?[] Run(LuaFunction chunk, LuaTable environment)
    {
        bind.Call(chunk, environment);
        return chunk.Call();
    }

    public LuaTable NewTable() => (LuaTable)PushAndPop(state => state.NewTable())!;

    /// <summary>Throws if a script is running, since the script could not continue after its state has been disposed of.</summary>
    public void CheckIdle()
    {
        if (watch.IsRunning) throw new InvalidOperationException("A script cannot end the script session");
    }

    [MethodImpl(MethodImplOptions.Synchronized)]
    public void Dispose()
    {
        if (IsDisposed) return;
        CheckIdle();
        host.RemovePatches();
        IsDisposed = true;
        lua.Dispose();
        memory.Dispose();
    }

    [MethodImpl(MethodImplOptions.Synchronized)]
    internal object?[] Call(LuaFunction function, object?[] arguments, Type[]? results)
    {
        CheckAlive();
        watch.CheckStack();
        var top = lua.GetTop();
        lua.CheckStack(arguments.Length + 8);
        function.Push(lua);
        foreach (var argument in arguments) values.Push(lua, argument);
        var ended = watch.Run(arguments.Length, out var status);
        try
        {
            if (ended is not null) throw new LuaError(ended, isEndless: true);
            if (status != LuaStatus.OK) throw PopError();
            return results is null ? values.ReadAll(lua, top + 1) : values.ReadAs(lua, top + 1, results);
        }
        finally
        {
            lua.SetTop(top);
        }
    }

    internal object? GetField(LuaTable table, object key) => PushAndPop(state =>
    {
        table.Push(state);
        values.Push(state, key);
        state.RawGet(-2);
        state.Remove(-2);
    });

    [MethodImpl(MethodImplOptions.Synchronized)]
    internal void SetField(LuaTable table, object key, object? value)
    {
        CheckAlive();
        table.Push(lua);
        values.Push(lua, key);
        values.Push(lua, value);
        lua.RawSet(-3);
        lua.Pop(1);
    }

    [MethodImpl(MethodImplOptions.Synchronized)]
    internal void SetMetatable(LuaTable table, LuaTable meta)
    {
        CheckAlive();
        table.Push(lua);
        meta.Push(lua);
        lua.SetMetaTable(-2);
        lua.Pop(1);
    }

    /// <summary>
    /// Marks the reference to a script value as no longer needed. Finalizers call this method on a different thread, where they must not access the
    /// scripts. The reference is therefore only removed when the game next accesses the scripts.
    /// </summary>
    internal void Release(int id) => released.Enqueue(id);

    [MethodImpl(MethodImplOptions.Synchronized)]
    object? PushAndPop(Action<Lua> push)
    {
        CheckAlive();
        push(lua);
        return values.Pop(lua);
    }

    void CheckAlive()
    {
        if (IsDisposed) throw new LuaError("the scripts of this session have ended");
        while (released.TryDequeue(out var id)) lua.Unref(LuaRegistry.Index, id);
    }

    LuaError PopError()
    {
        var message = lua.Type(-1) == LuaType.String ? lua.ToString(-1, false) : $"an error of type {lua.TypeName(-1)}";
        lua.Pop(1);
        return new LuaError(message);
    }

    static string ReadPrelude()
    {
        using var stream = typeof(LuaEnv).Assembly.GetManifestResourceStream("prelude.lua")!;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
