using Engine;

namespace Client.Tests.Core;

public class ScriptedComponentTests : GameFixture
{
    BaseLuaComponent Bind(string name, string script)
    {
        Assets.AddScript(name, script);
        var component = new Node(name).Add<BaseLuaComponent>();
        component.SetLuaScripte(name);
        return component;
    }

    object? Global(string name) => Entry.luaenv!.Global[name];

    [Fact]
    public void A_script_runs_each_frame_and_at_the_end()
    {
        var component = Bind("counter", """
            local frames = 0
            function Update() frames = frames + 1; self.Node.Name = "frame " .. frames end
            function OnDestroy() _G.ended = self.Node.Name end
            """);
        World.Run(3);
        Assert.Equal("frame 3", component.Node.Name);
        component.Node.Destroy();
        World.Step();
        Assert.Equal("frame 4", Global("ended"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Two_components_share_the_script_but_not_its_variables()
    {
        const string script = "_G.runs = (runs or 0) + 1; mine = self.Node.Name; function Update() self.Node.Name = mine .. '!' end";
        var first = Bind("shared", script);
        first.Node.Name = "first";
        var second = new Node("second").Add<BaseLuaComponent>();
        // Scripts are compiled only once per name, so the changed asset must have no effect.
        Assets.AddScript("shared", "error('compiled again')");
        second.SetLuaScripte("shared");
        World.Step();
        Assert.Equal(("shared!", "second!"), (first.Node.Name, second.Node.Name));
        Assert.Equal(2, Global("runs"));
    }

    [Fact]
    public void Scripts_can_implement_windows_cells_and_effects()
    {
        Assets.AddScript("window", "function InitData(list) self.Node.Name = list[0] end");
        Assets.AddScript("cell", "local kept; function SetData(data) kept = data end; function GetData() return kept end");
        Assets.AddScript("effect", "function Init() self.EffectType = self.EffectType + self.p_values[0] end");
        Entry.RunScript("""
            local window = LuaUtils.AddLuaWnd(GameStart.Instance.Node)
            window:SetLuaScripte("window")
            window:setData({ "opened" })
            local cell = LuaUtils.AddLuaBaseCell(window.Node)
            cell:SetLuaScripte("cell")
            cell:SetData(window.Node)
            shown = cell:GetData().Name
            kind = LuaUtils.CreateBattleEffect("effect", 7, 900, { 5 }, nil, nil, nil).EffectType
            """);
        Assert.Empty(Errors);
        Assert.Equal(((object)"opened", (object)905), (Global("shown"), Global("kind")));
    }

    [Fact]
    public void Scripts_can_use_what_the_base_class_offers_to_subclasses()
    {
        Assets.Add("hero", "a hero's cell");
        Assets.AddScript("window", """
            function GetNsyncnameList() return { "hero" } end
            function InitWnd()
                self.Node.Name = self.m_nsyncObjList[0]
                self:setHeightActionForm(self.Node, self.Node)
            end
            """);
        Assets.AddScript("effect", "function Init() self:onTempEffectTrigger(false) end");
        Entry.RunScript("""
            local window = LuaUtils.AddLuaWnd(Node("window"))
            window:SetLuaScripte("window")
            window:setData({})
            growing = window:getHeightEffectGo().Name
            LuaUtils.CreateBattleEffect("effect", 7, 900, {}, nil, nil, nil)
            """);
        Assert.Empty(Errors);
        Assert.Equal("a hero's cell", Global("growing"));
    }

    [Theory]
    [InlineData("function Update() error('broken', 0) end", "script faulty: broken")]
    [InlineData("error('broken')", "script faulty: faulty:1: broken")]
    [InlineData("no lua", "script faulty: faulty:1: ")]
    public void Faulty_script_is_logged_once(string script, string message)
    {
        Bind("faulty", script);
        World.Step();
        Assert.StartsWith(message, Assert.Single(Errors));
    }

    [Fact]
    public void Missing_script_is_logged_once()
    {
        new Node("a").Add<BaseLuaComponent>().SetLuaScripte("nowhere");
        World.Step();
        Assert.Contains("LuaScripts/nowhere.lua.txt", Assert.Single(Errors));
    }

    [Fact]
    public void Script_functions_are_fetched_again_after_a_restart()
    {
        List<string>? Paths() => HostCallLuaManager.LuaWndTemplatePath.Call<List<string>>("AWnd");

        Assert.Null(Paths());
        Assert.Equal("the scripts have no function getLuaWndPrefabPath", Assert.Single(Errors));
        Entry.StartScripts("function getLuaWndPrefabPath(name) return { name .. 1, 'frame' } end");
        Assert.Equal(["AWnd1", "frame"], Paths()!);
        Entry.StartScripts("function getLuaWndPrefabPath(name) return { name .. 2 } end");
        Assert.Equal(["AWnd2"], Paths()!);
        Entry.StartScripts("function getLuaWndPrefabPath(name) return 5 end");
        Assert.Null(Paths());
        Assert.Contains("the script returned number where List", Errors[1]);
    }

    [Fact]
    public void Placeholder_is_replaced_by_the_component_it_names()
    {
        var node = new Node("holder", active: false);
        node.Add(new ScriptLoad { Script = nameof(NodeDataHolder) });
        node.Active = true;
        Assert.NotNull(node.Get<NodeDataHolder>());
        World.Step();
        Assert.Null(node.Get<ScriptLoad>());
        new Node("faulty").Add(new ScriptLoad { Script = "Nothing" });
        Assert.Contains("Nothing", Assert.Single(Errors));
    }

    [Fact]
    public void Assets_are_released_when_their_node_is_destroyed()
    {
        var node = new Node("holder");
        node.Add(new DestroyManager { templatePath = "Prefabs/a.prefab" });
        var loader = node.Add<BaseLuaComponent>();
        Assets.Add("first", "1");
        Assets.Add("second", "2");
        loader.LoadResource(["first", "second"], (_, _) => { });
        node.DestroyNow();
        Assert.Equal(["Prefabs/a.prefab", "2", "1"], Assets.Released);
        loader.LoadResource(["first"], (_, _) => Assert.Fail("the callback was called after the component was destroyed"));
        Assert.Equal("1", Assets.Released[^1]);
    }
}
