using System.Collections;
using KeraLua;

namespace Client;

/// <summary>
/// The game's functions that the scripts' startup code calls. They never raise a Lua error, because it would longjmp across managed stack frames.
/// Instead, they return true and the results, or false and a message.
/// </summary>
sealed class LuaHost
{
    const int ErrorKind = 0, ValueKind = 1, MethodKind = 2;

    readonly LuaValues values;
    readonly Func<string, string?> modules;
    readonly ScriptWatch watch;
    readonly MethodCall calls;
    readonly MemberAccess members;
    readonly ScriptPatches patches = new();
    // Keeps the delegates alive, because the Lua state only has their native addresses.
    readonly List<KeraLua.LuaFunction> functions = [];

    public LuaHost(LuaValues values, Func<string, string?> modules, ScriptWatch watch)
    {
        this.values = values;
        this.modules = modules;
        this.watch = watch;
        calls = new MethodCall(values);
        members = new MemberAccess(values);
    }

    public void RemovePatches() => patches.RemoveAll();

    public void Fill(LuaTable table)
    {
        table["index"] = WrapFunction(Index);
        table["release"] = WrapFunction(lua => { values.Objects.Release(lua, 1); return 0; });
        table["type"] = WrapFunction(FindType);
        table["newindex"] = CatchErrors(lua => members.Set(lua));
        table["invoke"] = CatchErrors(lua => calls.Invoke(lua, ScriptMembers.Group((int)lua.ToInteger(1)), 2));
        table["call"] = CatchErrors(Call);
        table["length"] = CatchErrors(lua => SingleResult(Target(lua) is ICollection items ? items.Count : throw new LuaError("this object has no length")));
        table["equals"] = CatchErrors(lua => SingleResult(Equals(values.Read(lua, 1), values.Read(lua, 2))));
        table["text"] = CatchErrors(lua => SingleResult(ScriptTypes.AllowedType(Target(lua).GetType()) is null ? "closed object" : Target(lua).ToString()));
        table["items"] = CatchErrors(lua => SingleResult(values.MakeTable(lua, Target(lua) as IEnumerable ?? throw new LuaError("this object has no items"))));
        table["module"] = CatchErrors(lua => SingleResult(Module(lua.ToString(1, false))));
        table["search"] = CatchErrors(Search);
        table["patch"] = CatchErrors(Patch);
        table["call_base"] = CatchErrors(CallBase);
        table["unpatch_all"] = CatchErrors(_ => { patches.RemoveAll(); return []; });
        table["object"] = values.Take(lua => values.Objects.PushMetatable(lua));
    }

    static object?[] SingleResult(object? result) => [result];

    object Target(Lua lua) => values.Read(lua, 1) ?? throw new LuaError("this is not a game object");

    KeraLua.LuaFunction WrapFunction(Func<Lua, int> work)
    {
        KeraLua.LuaFunction function = state =>
        {
            var wasWatched = watch.Pause();
            var results = work(Lua.FromIntPtr(state));
            watch.Resume(wasWatched);
            return results;
        };
        functions.Add(function);
        return function;
    }

    KeraLua.LuaFunction CatchErrors(Func<Lua, IReadOnlyList<object?>> work) => WrapFunction(lua =>
    {
        try
        {
            watch.CheckMemoryUse();
            var results = work(lua);
            lua.CheckStack(results.Count + 8);
            lua.PushBoolean(true);
            foreach (var result in results) values.Push(lua, result);
            return results.Count + 1;
        }
        catch (Exception e)
        {
            lua.PushBoolean(false);
            lua.PushString(Message(e));
            return 2;
        }
    });

    /// <summary>
    /// Returns the message of an exception. For an unexpected exception, also names its type and the method that threw it, because the call stack is
    /// lost here.
    /// </summary>
    static string Message(Exception e) =>
        e is LuaError ? e.Message : $"{e.GetType().Name} in {e.TargetSite?.DeclaringType?.Name}.{e.TargetSite?.Name}: {e.Message}";

    int Index(Lua lua)
    {
        try
        {
            var found = members.Get(lua);
            lua.PushInteger(found is MethodGroup ? MethodKind : ValueKind);
            if (found is MethodGroup group) lua.PushInteger(group.Id);
            else values.Push(lua, found);
        }
        catch (Exception e)
        {
            lua.PushInteger(ErrorKind);
            lua.PushString(Message(e));
        }
        return 2;
    }

    int FindType(Lua lua)
    {
        var type = lua.Type(1) == LuaType.String ? ScriptTypes.Find(lua.ToString(1, false)) : null;
        values.Push(lua, type);
        return 1;
    }

    IReadOnlyList<object?> Call(Lua lua)
    {
        switch (Target(lua))
        {
            case ScriptClass named:
                return calls.Invoke(lua, ScriptMembers.Constructors(named.Type), 2);
            case Delegate function:
                // Scripts can call a delegate like a function. The first argument is the delegate itself, so Invoke is called on that object.
                return calls.Invoke(lua, new MethodGroup(-1, "function", [new Signature(function.GetType().GetMethod(nameof(Action.Invoke))!)]), 1);
            default:
                throw new LuaError("this object cannot be called");
        }
    }

    object?[] Search(Lua lua)
    {
        var search = PatternSearch.In(lua);
        try
        {
            return search.Find(start: Math.Max(0, lua.ToInteger(3) - 1), taken: lua.ToInteger(4), isFixed: lua.ToBoolean(5));
        }
        finally
        {
            // Counts the steps even if the search has failed. Otherwise, a script could catch the error and start another slow search, again and
            // again.
            watch.Spend(search.Steps);
        }
    }

    string Module(string name) => modules(name) ?? throw new LuaError($"there is no script module \"{name}\"");

    IReadOnlyList<object?> CallBase(Lua lua)
    {
        if (Target(lua) is not ScriptClass { Type: var type }) throw new LuaError("call_base needs a class of the game");
        return calls.Invoke(lua, BaseMethods.Of(type, lua.ToString(2, false) ?? throw new LuaError("call_base needs the name of a method")), 3);
    }

    object?[] Patch(Lua lua)
    {
        if (Target(lua) is not ScriptClass { Type: var type }) throw new LuaError("patch needs a class of the game");
        var method = lua.ToString(2, false) ?? throw new LuaError("patch needs the name of a method");
        if (lua.IsNoneOrNil(3)) patches.Remove(type, method);
        else if (values.Read(lua, 3) is LuaFunction body) patches.Set(type, method, body);
        else throw new LuaError("patch needs a function, or nil to restore the method");
        return [];
    }
}
