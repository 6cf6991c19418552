/*
 * Runs small Lua scripts against the game's script environment and checks what they can reach,
 * what they cannot, and how they fail. Most tests send a script through Run, which uses an
 * environment made afresh for each test case. Where a script is stopped by force, a second script
 * shows that the environment still works afterwards. The test about ending the scripts uses the
 * one in Entry instead.
 */
using System.Diagnostics;
using Engine;

namespace Client.Tests.Core;

/// <summary>What scripts of these tests work on.</summary>
public class ScriptProbe : WoxComponent
{
    public int Number { get; set; } = 1;
    public List<int> Items { get; } = [1, 2, 3];
}

public class LuaTests : GameFixture
{
    /// <summary>
    /// The loader knows a single module. For any other name it returns null, which require reports
    /// as a missing module.
    /// </summary>
    readonly LuaEnv lua = new(name => name == "known" ? "return { value = 7 }" : null);

    public override void Dispose()
    {
        // The environment goes before the game that its scripts work on.
        lua.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The chunk is named "test", which is why messages begin with "test:1:". Of several results
    /// only the first counts, and a script that returns nothing gives null.
    /// </summary>
    object? Run(string script) => lua.DoString(script, "test").FirstOrDefault();

    /// <summary>
    /// Constants, enums, messages, events, nodes and modules, each by its bare name. The Vector3
    /// case sets a field and also calls a method, whose result times 0 leaves the 5 unchanged.
    /// </summary>
    [Theory]
    [InlineData("return Global.gameState", 0)]
    [InlineData("return EventCenterDefine.EventCenterType.ITEM_ADD", 9)]
    [InlineData("return EventCenterType.ITEM_ADD", 9)]
    [InlineData("return user_auth_c2s().msgid", 4)]
    [InlineData("local n = 0; EventCenterManager.Instance:register(9, function(list) n = n + list[0] end); EventCenterManager.Instance:disPatch(9, 5); return n", 5)]
    [InlineData("local h = NodeDataHolder(); h:SetData('x'); return h:GetData()", "x")]
    [InlineData("return require('known').value + require('known').value", 14)]
    [InlineData("local v = Vector3(1, 2, 3); v.X = 5; return v.X + v:Length() * 0", 5.0)]
    [InlineData("local n = Node('a'); return n:Add(NodeDataHolder) == n:Get(NodeDataHolder)", true)]
    public void Scripts_reach_the_game_by_name(string script, object expected) => Assert.Equal(expected, Run(script));

    /// <summary>
    /// A chain of or yields the first name that exists, so a single reachable one fails its case.
    /// load does not throw when it refuses: it returns nil and a message, and Run takes the nil.
    /// </summary>
    [Theory]
    [InlineData("return io or package or dofile or loadfile or string.dump or os.execute or os.remove or os.getenv")]
    [InlineData("return luanet or import or File or System or Process or App or debug.getregistry or debug.getupvalue")]
    [InlineData("return AssetBundle or BundleInfo or TablePacker")]
    [InlineData("return load('\\27Lua', 'x', 'b')")]
    [InlineData("return getmetatable(Node('a')) or getmetatable(_G)")]
    public void Scripts_find_no_way_out(string script) => Assert.True(Run(script) is null or false, script);

    /// <summary>
    /// The second value is only a part of the message, enough to show that it names the member,
    /// module or line at fault.
    /// </summary>
    [Theory]
    [InlineData("return Node('a'):GetType()", "GetType")]
    [InlineData("return Global.gameState.x.y", "index")]
    [InlineData("return MethodSlots.Of", "nil")]
    [InlineData("require('os')", "no script module \"os\"")]
    [InlineData("setmetatable({}, { __gc = print })", "__gc")]
    [InlineData("FileUtils.saveFile('a', 'b')", "FileUtils has no member \"saveFile\"")]
    [InlineData("return Node('a').nothing", "Node has no member \"nothing\"")]
    [InlineData("Global.schedulerMgr:unregister('x')", "no unregister takes (userdata, string)")]
    [InlineData("return 1 +", "test:1:")]
    public void Faults_name_what_is_wrong(string script, string part) =>
        Assert.Contains(part, Assert.Throws<LuaError>(() => Run(script)).Message);

    /// <summary>
    /// Two limits, memory and time. The first script grows by about 1 MiB a turn, the second asks
    /// for 1 GiB at once; the others spend their time inside a single pattern search, where no
    /// further Lua instruction runs.
    /// </summary>
    [Theory]
    [InlineData("local all = {}; while true do all[#all + 1] = string.rep('a', 1 << 20) .. #all end", "not enough memory")]
    [InlineData("return string.rep('a', 1 << 30)", "not enough memory")]
    [InlineData("return string.find(string.rep('a', 200), '.-.-.-.-b')", "takes too long")]
    [InlineData("return (string.gsub(string.rep('a', 200000), '.-b', ''))", "takes too long")]
    [InlineData("return string.rep('a', 200):match('.*.*.*.*.*b')", "takes too long")]
    public void Greedy_scripts_are_stopped(string script, string reason)
    {
        Assert.Contains(reason, Assert.Throws<LuaError>(() => Run(script)).Message);
        Assert.Equal(3, Run("return 1 + 2"));
    }

    /// <summary>
    /// Patterns that backtrack a little must not meet the time limit. The last two scripts append
    /// "a b" themselves, so they only check that the search ends; a failed match would give nil,
    /// which cannot be joined to a string.
    /// </summary>
    [Theory]
    [InlineData("return (('  ' .. string.rep('a b', 30) .. '  '):gsub('^%s*(.-)%s*$', '%1'))", "a b")]
    [InlineData("return (string.rep('x', 60) .. 'k=[v(1)]'):match('(%w-)=%[(.-%b())%]$') .. 'a b'", "a b")]
    [InlineData("return (string.rep(' ', 60) .. 'THE (quick) fox'):gsub('%f[%a]%a+', 'a') .. 'a b'", "a b")]
    public void Ordinary_searches_go_on(string script, string part) => Assert.Contains(part, (string)Run(script)!);

    [Fact]
    public void A_script_cannot_end_the_scripts()
    {
        // Both calls concern the environment that Entry holds, so it has to be started first and
        // the scripts run in it.
        Entry.StartScripts("");
        Assert.Contains("cannot be ended", Assert.Throws<LuaError>(() => Entry.luaenv!.DoString("GameStart.Instance:CleanScripts()", "test")).Message);
        Assert.Contains("cannot be ended", Assert.Throws<LuaError>(() => Entry.luaenv!.DoString("GameStart.Instance:StartScripts('')", "test")).Message);
        // An answer here means that the environment outlived both refused calls.
        Assert.Equal(2, Entry.luaenv!.DoString("return 2", "test")[0]);
    }

    /// <summary>
    /// Ending the script must also get through pcall, an error handler and coroutines. If pcall
    /// could swallow the error for good, the loop around it would simply go on.
    /// </summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("xpcall(function() while true do end end, function() while true do end end)")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("while true do coroutine.resume(coroutine.create(function() while true do end end)) end")]
    public void Endless_scripts_are_ended(string script)
    {
        var error = Assert.Throws<LuaError>(() => Run(script));
        // The message still gives the script's own position, even when the loop ran in a
        // coroutine.
        Assert.StartsWith("test:1: ", error.Message);
        Assert.EndsWith("ran too long and was ended", error.Message);
        Assert.Equal(3, Run("return 1 + 2"));
    }
}
