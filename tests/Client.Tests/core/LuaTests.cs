using System.Reflection;
using Engine;

namespace Client.Tests.Core;

public class ScriptProbe : WoxComponent
{
    public int Number { get; set; } = 1;
    public List<int> Items { get; } = [1, 2, 3];
}

public class LuaTests : GameFixture
{
    readonly LuaEnv lua = new(name => name == "known" ? "return { value = 7 }" : null);

    public override void Dispose()
    {
        lua.Dispose();
        base.Dispose();
    }

    object? Run(string script) => lua.DoString(script, "test").FirstOrDefault();

    [Theory]
    [InlineData("return Global.gameState", 0)]
    [InlineData("return EventCenterDefine.EventCenterType.ITEM_ADD", 9)]
    [InlineData("return EventCenterType.ITEM_ADD", 9)]
    [InlineData("return BattleType.EXPEDITION", 11)]
    [InlineData("return BattleManager.BattleType.EXPEDITION", 11)]
    [InlineData("return BuildManager.MAX_NUM", 999)]
    [InlineData("return ScenarioTalkWnd.TalkOpenType.ASIDE", 3)]
    [InlineData("patch(ResourceTypeDefine, 'getRoleRes', function() return {} end); local n = #ResourceTypeDefine.getRoleRes(); patch(ResourceTypeDefine, 'getRoleRes', nil); return n", 0)]
    [InlineData("return user_auth_c2s().msgid", 4)]
    [InlineData("local n = 0; EventCenterManager.Instance:register(9, function(list) n = n + list[0] end); EventCenterManager.Instance:disPatch(9, 5); return n", 5)]
    [InlineData("local h = NodeDataHolder(); h:SetData('x'); return h:GetData()", "x")]
    [InlineData("return require('known').value + require('known').value", 14)]
    [InlineData("local v = Vector3(1, 2, 3); v.X = 5; return v.X + v:Length() * 0", 5.0)]
    [InlineData("local n = Node('a'); Node('b', n); for _, child in pairs(n.Children) do return child.Name .. n.Children[0].Name .. #n.Children .. n.Children.Count end", "bb11")]
    [InlineData("local n = Node('a'); return n:Add(NodeDataHolder) == n:Get(NodeDataHolder)", true)]
    [InlineData("local t = BuildingUITouch(); return t:CheckFieldOfView(1000) .. ' ' .. call_base(BuildingUITouch, 'CheckFieldOfView', t, 1000)", "60.0 0.0")]
    public void Scripts_access_game_classes_by_name(string script, object expected) => Assert.Equal(expected, Run(script));

    [Theory]
    [InlineData(nameof(BaseLuaComponent))]
    [InlineData(nameof(DestroyManager))]
    public void Replaced_destroy_hook_can_call_the_version_of_the_base_class(string type)
    {
        Run($"""
            calls = 0
            patch(WoxComponent, 'onDestroyed', function() calls = calls + 1 end)
            patch({type}, 'onDestroyed', function(self) call_base({type}, 'onDestroyed', self) end)
            node = Node('a')
            node:Add({type})
            """);
        ((Node)lua.Global["node"]!).Destroy();
        World.Step();
        Assert.Equal(1, Run("return calls"));
    }

    [Fact]
    public void Moved_code_names_an_existing_class() => Assert.All(GameAssemblies.Types.SelectMany(static type => type.GetCustomAttributes<PartOfAttribute>()),
        static part => Assert.NotNull(ScriptTypes.Find(part.Type)));

    [Theory]
    [InlineData("return io or package or dofile or loadfile or string.dump or os.execute or os.remove or os.getenv")]
    [InlineData("return luanet or import or File or System or Process or App or debug.getregistry or debug.getupvalue")]
    [InlineData("return AssetBundle or BundleInfo or TablePacker")]
    [InlineData("return LoginRegistWnd or AccountForm or ProtectedText")]
    [InlineData("return LuaEnv or LuaFunction or LuaTable or AllowedServices or NetworkAccess")]
    [InlineData("return load('\\27Lua', 'x', 'b')")]
    [InlineData("return getmetatable(Node('a')) or getmetatable(_G)")]
    public void Scripts_cannot_escape_the_sandbox(string script) => Assert.True(Run(script) is null or false, script);

    /// <summary>
    /// Some methods send data to an address that the script chooses. They must check that the address belongs to one of the game's services.
    /// </summary>
    [Fact]
    public void Scripts_cannot_send_data_to_foreign_addresses()
    {
        string[] careful = ["HttpUtils.post", "HttpUtils.postData", "HttpUtils.getHtmlContent", "HtmlUtils.getHtmlContent", "DeviceUtils.sendToGm", "UtilsGame.GetIPAddressString", "UtilsGame.GetIPAddress",
            "IAPHelper.saveLastReceiptData", "IAPHelper.retrySendToGm"];
        // Methods that have an address as a parameter, but send no data to it. They need not check the address.
        string[] idle = ["HostUtilInternal.switchUrl", "WebLoader.getRequest", "WebLoader.dispose", "LoadWebTextureManager.GetLoadTexFilePath",
            "LoginManager.serverDiscountHook", "NetWorkManager.PvpTcpConnect", "NetWorkManager.SetTcpServer", "NetWorkManager.onTcpNetStatu", "VideoUtils.Play"];
        string[] names = ["url", "address", "host", "hostName", "ip", "uri", "serverIp"];
        var open = typeof(Global).Assembly.GetExportedTypes().Where(type => ScriptTypes.IsAllowed(type) && !type.IsSubclassOf(typeof(Delegate)))
            .SelectMany(type => type.GetMethods().Where(method => method.DeclaringType == type && ScriptTypes.IsAllowed(method)))
            .Where(method => method.GetParameters().Any(parameter => names.Contains(parameter.Name)))
            .Select(method => $"{method.DeclaringType!.Name}.{method.Name}");
        Assert.Equal("", string.Join(", ", open.Except([.. careful, .. idle])));
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, "SOME_SERVICE", "http://ours.example/a");
        var requests = new List<string>();
        WebCall.Transport = new FakeWebServer(request =>
        {
            requests.Add($"{request.RequestUri}");
            return new HttpResponseMessage { Content = new StringContent("") };
        });
        foreach (var address in new[] { "http://ours.example/b", "http://theirs.example/", "file:///etc/passwd" })
            Run($"return HttpUtils.getHtmlContent('{address}')");
        ConfigFileParser.Restore();
        Assert.Equal(["http://ours.example/b"], requests);
        NetworkAccess.Restrict(static host => host == "127.0.0.1", "config.ini");
        Assert.Equal(("127.0.0.1", null), (Run("return UtilsGame.GetIPAddressString('127.0.0.1')"), Run("return UtilsGame.GetIPAddressString('127.0.0.2')")));
        NetworkAccess.Reset();
    }

    /// <summary>Scripts could send the player's password to others, and the player may use the same password elsewhere.</summary>
    [Fact]
    public void Scripts_cannot_read_passwords()
    {
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        string[] harmless = ["passwordNameKey", "passwordToggleKey", "getTempPasswordToggle", "setTempPasswordToggle", "MIN_PASSWORD_LENGTH", "MAX_PASSWORD_LENGTH", "PasswordError"];
        var open = typeof(Global).Assembly.GetExportedTypes().Where(ScriptTypes.IsAllowed).SelectMany(static type => type.GetMembers(all)).Where(ScriptTypes.IsAllowed)
            .Where(static member => IsSecret(member.Name) && member is not FieldInfo { IsPublic: false } || member is MethodInfo method
                && method.GetParameters().Any(static parameter => IsSecret(parameter.Name ?? "")))
            .Select(static member => member.Name).Except(harmless);
        Assert.Equal("", string.Join(", ", open));
        lua.Global["field"] = new Node("password").Add<UIInput>();
        Run("field.IsSecret = true");
        foreach (var script in (string[])["return field.Value", "field.IsSecret = false", "patch(LoginData, 'setTempPassword', print)", "patch(UtilsGame, 'MD5Encrypt', print)",
            "return SettingManager.Instance:getInheritCode()"]) Assert.Throws<LuaError>(() => Run(script));

        static bool IsSecret(string name) => name.Contains("password", StringComparison.OrdinalIgnoreCase) && !name.StartsWith('<');
    }

    [Fact]
    public void Scripts_cannot_flood_the_player_with_web_pages()
    {
        var (pages, before) = (0, Browser.Opener);
        Browser.Opener = _ => pages++;
        Run("for i = 1, 1000 do UtilsGame.writeReview() end");
        Browser.Opener = before;
        Assert.InRange(pages, 0, 20);
        Errors.Clear();
    }

    [Fact]
    public void Scripts_cannot_fill_the_disk()
    {
        Assert.Contains("too much to the saved preferences", Assert.Throws<LuaError>(() =>
            Run("for i = 1, 100 do LoginData.Instance:setTempUserName('a'); StringUtils.SetStringArray('key' .. i, { string.rep('a', 100000) }) end")).Message);
        Assert.Contains("too much to the saved preferences", Assert.Throws<LuaError>(() => Run("StringUtils.SetStringArray('one more', { 'a' })")).Message);
        Assert.InRange(Preferences.Size, 1 << 20, 2 << 20);
        Run("local all = {}; for i = 1, 50 do all[i] = string.rep('a', 1000000) end; list = all");
        using var fresh = new LuaEnv();
        fresh.DoString("local all = {}; for i = 1, 5 do all[i] = string.rep('a', 1000000) end; StringUtils.SetStringArray('long', all)", "test");
        Assert.InRange(Preferences.Size, 1 << 20, 2 << 20);
        Assert.Contains("too long to be saved", Assert.Single(Errors));
    }

    /// <summary>The game replaces the Lua library's pattern search with its own. Both must give the same results.</summary>
    [Fact]
    public void Pattern_search_gives_the_same_results_as_the_library()
    {
        const string searches = """
            local seed = 1
            local function one(list) seed = (seed * 1103515245 + 12345) % 2147483648; return list[(seed >> 8) % #list + 1] end
            local items = { 'a', 'b', '.', '%a', '%d', '[ab]', '[^a]', '%s', '(a)', '()', '(.)', '(.-)', '%1', '%b()', '%f[%a]', '^', '$', '-', '*', '?', '+', '[a-]', '[]a]', '%', '[', '%z', '%X' }
            local letters, forms = { 'a', 'b', '(', ')', ' ', '1', '^', 'A', '\0', '\xC3' }, { 'z', '%0', '<%1%%>', '%2', '%', 7 }
            local function text(list, most) local t = {}; for i = 1, one(most) do t[i] = one(list) .. one({ '', '', '', list == items and one({ '*', '+', '-', '?' }) or '' }) end; return table.concat(t) end
            local function show(ok, ...) return ok and table.concat({ '', select('#', ...), tostring((...)), tostring((select(2, ..., nil))), tostring((select(3, ..., nil, nil))) }, '|') or '|error' end
            local found = {}
            for i = 1, 5000 do
              local words, pattern, first = text(letters, { 0, 3, 8, 12 }), text(items, { 1, 2, 3, 4 }), one({ 1, 1, 2, 5, -3, -20, 0, 30 })
              local all = {}
              local walked = pcall(function() for a, b in words:gmatch(pattern, first) do all[#all + 1] = tostring(a) .. tostring(b) end end)
              found[i] = words .. ' ' .. pattern .. ' ' .. first .. show(pcall(string.find, words, pattern, first)) .. show(pcall(string.match, words, pattern, first)) .. show(walked, table.concat(all, ','))
                .. show(pcall(string.gsub, words, pattern, one(forms), one({ 0, 1, 99 }))) .. show(pcall(string.gsub, words, pattern, { a = 'A', b = 7, ['('] = false }))
                .. show(pcall(string.gsub, words, pattern, function(a, b) return a ~= 'a' and tostring(a) .. tostring(b) end))
            end
            return table.concat(found, '\n')
            """;
        using var library = new KeraLua.Lua { Encoding = System.Text.Encoding.UTF8 };
        Assert.False(library.DoString(searches), library.ToString(-1));
        Assert.Equal(library.ToString(-1).Split('\n'), ((string)Run(searches)!).Split('\n'));
    }

    [Theory]
    [InlineData("return Node('a'):GetType()", "GetType")]
    [InlineData("return Global.gameState.x.y", "index")]
    [InlineData("return MethodSlots.Of", "nil")]
    [InlineData("Node('a').World:Step()", "World has no member \"Step\"")]
    [InlineData("require('os')", "no script module \"os\"")]
    [InlineData("setmetatable({}, { __gc = print })", "__gc")]
    [InlineData("FileUtils.saveFile('a', 'b')", "FileUtils has no member \"saveFile\"")]
    [InlineData("return Node('a').nothing", "Node has no member \"nothing\"")]
    [InlineData("NodeDataHolder():onDestroyed()", "NodeDataHolder has no member \"onDestroyed\"")]
    [InlineData("call_base(NodeDataHolder, 'GetData', NodeDataHolder())", "no method GetData that can be overridden")]
    [InlineData("Global.schedulerMgr:unregister('x')", "no overload of unregister takes (userdata, string)")]
    [InlineData("return 1 +", "test:1:")]
    public void Script_errors_name_their_cause(string script, string expected) =>
        Assert.Contains(expected, Assert.Throws<LuaError>(() => Run(script)).Message);

    [Theory]
    [InlineData("local all = {}; while true do all[#all + 1] = string.rep('a', 1 << 24) .. #all end", "not enough memory")]
    [InlineData("return string.rep('a', 1 << 30)", "not enough memory")]
    [InlineData("return string.find(string.rep('a', 200), '.-.-.-.-b')", "takes too long")]
    [InlineData("return (string.gsub(string.rep('a', 200000), '.-b', ''))", "takes too long")]
    [InlineData("return string.rep('a', 200):match('.*.*.*.*.*b')", "takes too long")]
    [InlineData("return (('a'):rep(40)):find(('a?'):rep(40) .. ('a'):rep(40))", "takes too long")]
    [InlineData("return string.find(1111111111111111111, ('%d?'):rep(150) .. 'x')", "takes too long")]
    [InlineData("return string.find('b' .. string.rep('a', 3000), 'a-a-a-b', 2)", "takes too long")]
    [InlineData("for _ in string.gmatch('^' .. string.rep('a', 3000), '^a-a-a-b') do end", "takes too long")]
    [InlineData("return string.find('xx' .. string.rep('a', 3000), '^(x)%1a-a-a-b')", "takes too long")]
    [InlineData("return string.find(string.rep('(', 5000), '.-%b()x')", "takes too long")]
    [InlineData("return table.concat(setmetatable({}, { __index = table.concat }), '', 1, 1 << 60)", "too many items")]
    [InlineData("return table.sort(setmetatable({}, { __len = function() return 1 << 30 end }), math.type)", "too many items")]
    [InlineData("local top = Node('top'); while true do Node('below', top) end", "")]
    [InlineData("local a = Node('top'); for i = 1, 25000 do a = Node('below', a) end", "would be more than")]
    [InlineData("return string.find(string.rep('a', 1000000), string.rep('a', 500000) .. 'b', 1, true)", "takes too long")]
    [InlineData("return os.date(string.rep('%c', 100000))", "the format is too long")]
    [InlineData("local a = Node('a'); for i = 1, 100 do Node('b', a) end; a:Clone(a)", "")]
    [InlineData("local a = Node('a'); a.Children:Add(a); a.LocalPosition = Vector3(1, 2, 3)", "has no member \"Add\"")]
    [InlineData("local a = Node('a'); Node('b', a); a.Children[0] = a", "NotSupportedException")]
    public void Greedy_scripts_are_stopped(string script, string reason)
    {
        Assert.Contains(reason, Assert.Throws<LuaError>(() => Run(script)).Message);
        Assert.Equal(3, Run("return 1 + 2"));
    }

    [Theory]
    [InlineData("return (('  ' .. string.rep('a b', 30) .. '  '):gsub('^%s*(.-)%s*$', '%1'))", "a b")]
    [InlineData("return (string.rep('x', 60) .. 'k=[v(1)]'):match('(%w-)=%[(.-%b())%]$') .. 'a b'", "a b")]
    [InlineData("return (string.rep(' ', 60) .. 'THE (quick) fox'):gsub('%f[%a]%a+', 'a') .. 'a b'", "a b")]
    [InlineData("return string.rep('', 1 << 62) .. string.rep('a', 2, ' ') .. tostring(('*?'):rep(100):find('?*?', 1, true))", "a a2")]
    [InlineData("local t = { 1, 2 }; table.insert(t, 1, 0); table.insert(t, 3); table.insert(t, 5, 4); return table.concat(t)", "01234")]
    [InlineData("local t = { 0, 1, 2, 3 }; return table.remove(t, 1) .. table.remove(t) .. tostring(table.remove(t, 3)) .. table.concat(t)", "03nil12")]
    [InlineData("return table.concat(table.move({ 1, 2, 3 }, 1, 3, 2)) .. table.concat(table.move({ 1, 2, 3 }, 2, 3, 1)) .. #table.move({ 1 }, 1, 1, 3, { 5, 6 })", "11232333")]
    public void Ordinary_scripts_are_not_stopped(string script, string expected) => Assert.Contains(expected, (string)Run(script)!);

    [Fact]
    public void Script_cannot_end_the_script_session()
    {
        Entry.StartScripts("");
        Assert.Contains("cannot end the script session", Assert.Throws<LuaError>(() => Entry.luaenv!.DoString("GameStart.Instance:CleanScripts()", "test")).Message);
        Assert.Contains("cannot end the script session", Assert.Throws<LuaError>(() => Entry.luaenv!.DoString("GameStart.Instance:StartScripts('')", "test")).Message);
        Assert.Equal(2, Entry.luaenv!.DoString("return 2", "test")[0]);
    }

    /// <summary>Each call stays below the time limit, but many calls in a row would freeze the game.</summary>
    [Fact]
    public void Scripts_are_stopped_if_many_short_calls_take_too_long_together()
    {
        Run("function busy() local till = os.clock() + 0.4; while os.clock() < till do end end");
        Assert.Contains("ran too long", Assert.Throws<LuaError>(() =>
        {
            for (var frame = 0; frame < 200; frame++) Run("busy()");
        }).Message);
        Assert.Equal(3, Run("return 1 + 2"));
        Assert.Contains("scripts are disabled", Assert.Throws<LuaError>(() =>
        {
            for (var attempt = 0; attempt < 20; attempt++)
            {
                try
                {
                    Run("while true do end");
                }
                catch (LuaError e) when (e.Message.EndsWith("was ended", StringComparison.Ordinal))
                {
                    continue;
                }
            }
        }).Message);
    }

    /// <summary>
    /// Each call stays below the memory limit for one call, but its memory is not released. The total therefore has a limit of its own.
    /// </summary>
    [Fact]
    public void Scripts_are_stopped_if_small_allocations_add_up_to_too_much_memory()
    {
        var limit = ScriptWatch.MaxTotalBytes;
        ScriptWatch.MaxTotalBytes = 64 << 20;
        try
        {
            Run("text = string.rep('a', 1000000); kept = {}; at = 0; function hold(list, most) at = at + 1; local thing = NodeDataHolder(); thing:SetData(text .. at); list[at % most] = thing end");
            for (var frame = 0; frame < 200; frame++) Run("hold(kept, 5)");
            Assert.Contains("too much of the game's memory", Assert.Throws<LuaError>(() =>
            {
                for (var frame = 0; frame < 200; frame++) Run("hold(kept, 1000)");
            }).Message);
        }
        finally
        {
            ScriptWatch.MaxTotalBytes = limit;
        }
    }

    [Fact]
    public void Overlong_texts_are_not_passed_to_scripts()
    {
        lua.Global["node"] = new Node(new string('a', ScriptMemory.MaxTextLength + 1));
        Assert.Contains("too long", Assert.Throws<LuaError>(() => Run("return node.Name")).Message);
    }

    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("xpcall(function() while true do end end, function() while true do end end)")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("table.move({}, 1, 1 << 52, 2)", "prelude:")]
    [InlineData("table.insert(setmetatable({}, { __len = function() return 1 << 60 end }), 1, 1)", "prelude:")]
    [InlineData("table.remove(setmetatable({}, { __len = function() return 1 << 60 end }), 1)", "prelude:")]
    [InlineData("while true do coroutine.resume(coroutine.create(function() while true do end end)) end")]
    [InlineData("local s = string.rep('\\0', 1000000); local other = s .. 'a'; while true do local less = s < other end")]
    [InlineData("local s = string.rep('a', 1000000); while true do utf8.len(s) end")]
    [InlineData("local s = string.rep('%Z', 500); while true do os.date(s) end", "")]
    [InlineData("local s = string.rep('a', 1000000); coroutine.wrap(function() while true do s:upper() end end)()")]
    [InlineData("local s, t = string.rep('a', 1000000), {}; for i = 1, 100000 do t[i] = s end; table.sort(t)", "prelude:")]
    [InlineData("while true do string.gsub(string.rep('a', 1000000), '.', os.date) end", "prelude:")]
    [InlineData("while true do load(os.time) end", "")]
    [InlineData("while true do pcall(string.find, string.rep('a', 3000), 'a-a-a-b') end", "")]
    [InlineData("coroutine.wrap(function() local x <close> = setmetatable({}, { __close = function() while true do end end }); while true do end end)()")]
    [InlineData("local c = coroutine.create(function() local x <close> = setmetatable({}, { __close = function() while true do end end }); while true do end end); coroutine.resume(c); coroutine.close(c)")]
    public void Endless_scripts_are_ended(string script, string location = "test:1: ")
    {
        var error = Assert.Throws<LuaError>(() => Run(script));
        Assert.StartsWith(location, error.Message);
        Assert.EndsWith("ran too long and was ended", error.Message);
        Assert.Equal(3, Run("return 1 + 2"));
    }
}
