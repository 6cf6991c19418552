using System.Reflection;
using System.Runtime.CompilerServices;

namespace Client.Tests.Core;

public class PatchTests : GameFixture
{
    void Run(string script) => Entry.luaenv!.DoString(script, "patches");

    [Fact]
    public void Script_can_patch_and_restore_a_method()
    {
        Run("patch(GameValueDefine, 'GetResFlyNums', function(change) return change * 2 end)");
        Assert.Equal(500, GameValueDefine.GetResFlyNums(250));
        Run("patch(GameValueDefine, 'GetResFlyNums', nil)");
        Assert.Equal(10, GameValueDefine.GetResFlyNums(250));
    }

    [Fact]
    public void Patch_receives_the_object_and_can_change_it()
    {
        var scheduler = Global.schedulerMgr;
        Run("patch(SchedulerManager, 'GetIsPause', function(self) self:setGameScale(3, true); return self ~= nil end)");
        Assert.True(scheduler.GetIsPause());
        Assert.Equal(3, World.Clock.TimeScale);
    }

    [Fact]
    public void All_patches_are_removed_when_the_script_session_ends()
    {
        Run("patch(SchedulerManager, 'GetIsPause', function() return true end)");
        Run("patch(TimeUtils, 'GetTime', function() return 5 end)");
        Assert.Equal(5, TimeUtils.GetTime());
        Entry.CleanScripts();
        Assert.False(Global.schedulerMgr.GetIsPause());
        Assert.NotEqual(5, TimeUtils.GetTime());
    }

    [Fact]
    public void Patches_also_run_on_the_threads_of_the_network()
    {
        Run("patch(user_request_info_s2c, 'release', function(self) count = (count or 0) + 1 end)");
        byte[] frame = [0, 0, 19, 0, 0, 0, 7];
        Parallel.For(0, 8, _ =>
        {
            for (var i = 0; i < 500; i++) Assert.NotNull(MessagePump.Instance.decode(new PacketStream(frame)));
        });
        Assert.Equal(4000, Entry.luaenv!.DoString("return count", "patches")[0]);
    }

    [Theory]
    [InlineData("function() error('broken', 0) end", "patch of TimeUtils.GetTime: broken")]
    [InlineData("function() return 'text' end", "patch of TimeUtils.GetTime: the script returned string where Int32 is expected")]
    [InlineData("function() while true do end end", "patch of TimeUtils.GetTime: patches:1: the script ran too long and was ended")]
    public void Faulty_patch_is_logged_once(string body, string message)
    {
        Run($"patch(TimeUtils, 'GetTime', {body})");
        Assert.Equal(0, TimeUtils.GetTime());
        Assert.Equal([message], Errors);
    }

    [Fact]
    public void Patch_that_runs_too_long_is_removed()
    {
        Run("patch(GameValueDefine, 'GetResFlyNums', function() while true do end end)");
        Assert.Equal([0, 10, 10], new[] { 250, 250, 250 }.Select(GameValueDefine.GetResFlyNums));
        Assert.Single(Errors);
    }

    [Fact]
    public void Recursive_patch_ends_with_a_stack_overflow_error()
    {
        Run("patch(TimeUtils, 'GetTime', function() return TimeUtils.GetTime() + 1 end)");
        Assert.InRange(TimeUtils.GetTime(), 10, 1000);
        Assert.Contains("stack overflow", Assert.Single(Errors));
    }

    /// <summary>
    /// Lua limits the depth of nested calls, but separately for each coroutine. Several coroutines that call each other could therefore overflow the
    /// stack and end the process.
    /// </summary>
    [Fact]
    public void Patches_and_coroutines_that_call_each_other_are_stopped()
    {
        Run("""
            local deep, round = nil, 0
            function deep(n)
              if n == 0 then return TimeUtils.GetTime() end
              local found
              table.sort({ 1, 2 }, function(a, b) found = found or deep(n - 1); return a < b end)
              return found
            end
            patch(TimeUtils, 'GetTime', function()
              round = round + 1
              local n = 185 - round * 3
              return n < 5 and 1 or coroutine.wrap(function() return deep(n) end)()
            end)
            """);
        TimeUtils.GetTime();
        Assert.Contains("stack overflow", Errors[0]);
    }

    [Fact]
    public void Functions_of_an_ended_session_do_nothing()
    {
        Run("Global.schedulerMgr:register(function() calls = (calls or 0) + 1 end, 0, true)");
        World.Step();
        Assert.Equal(1, Entry.luaenv!.Global["calls"]);
        Entry.CleanScripts();
        World.Step();
        Assert.Equal(["script callback: the scripts of this session have ended"], Errors);
    }

    [Fact]
    public void Patching_a_missing_method_is_an_error()
    {
        var error = Assert.Throws<LuaError>(() => Run("patch(TimeUtils, 'GetTimes', print)"));
        Assert.Contains("TimeUtils does not declare a method GetTimes", error.Message);
    }

    [Fact]
    public void Ref_and_out_values_reach_the_caller()
    {
        var slot = Assert.Single(MethodSlots.Of(typeof(LuaCollections), nameof(LuaCollections.Read)));
        object?[] got = [];
        slot.Fill((_, arguments) =>
        {
            got = [.. arguments];
            arguments[4] = "out";
            return 7;
        });
        try
        {
            Assert.Equal(7, LuaCollections.Read(null!, null!, 5, typeof(int), out var patched));
            Assert.Equal("out", patched);
            Assert.Equal([null, null, 5, typeof(int), null], got);
        }
        finally
        {
            slot.Fill(null);
        }
        Assert.Equal(LuaValues.Impossible, LuaCollections.Read(null!, null!, 5, typeof(int), out var value));
        Assert.Null(value);
    }

    [Fact]
    public void Every_game_method_compiles_with_its_patch_slot()
    {
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        var faults = new List<string>();
        foreach (var type in typeof(Global).Assembly.GetTypes().Where(t => !t.ContainsGenericParameters))
        {
            foreach (var method in type.GetMethods(all).Where(m => !m.IsAbstract && !m.ContainsGenericParameters && m.GetMethodBody() is not null))
            {
                try
                {
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
                }
                catch (InvalidProgramException e)
                {
                    faults.Add($"{type.Name}.{method.Name}: {e.Message}");
                }
            }
        }
        Assert.Empty(faults);
    }
}
