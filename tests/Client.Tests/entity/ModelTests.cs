/*
 * Tests the models, from the game's tables to the drawn nodes: that the content is complete, how
 * loading calls back, and how sizes, material effects, the cache and preloading behave. Load from
 * the base class steps the world until a model is ready, while New only takes one from the cache
 * manager, so that a test can control the loading itself. Tests of that kind hold the assets back
 * and deliver them by hand. The cache manager is shared by all tests, and the base class therefore
 * restores its limit and empties it at the end.
 */
using System.Numerics;
using Engine;
using Pictures;
using ModelType = Client.BaseModel.ModelType;

namespace Client.Tests.Entity;

public class ModelTests : ModelFixture
{
    /// <summary>
    /// Names with a slash are paths. An entry added here is demanded of each creature model in each
    /// of the three model types.
    /// </summary>
    static readonly string[] requiredNodes = ["HeadPos", "DmgPos", "CameraPos/cameraPos", "shadow", "Bip001", "Bip001 Spine", "Bip001 Head", "Bip001 L Thigh", "Bip001 R Thigh"];

    static readonly Dictionary<ModelType, string[]> actions = new()
    {
        [ModelType.BATTLE] =
        [
            "idle_battle", "idle_normal", "born", "ready", "run", "hurt", "dead", "win", "forward", "backward", "skill_1", "skill_2", "skill_3",
            "ex_begin", "ex_finish", "skill_ex", "attack1_m", "attack2_m",
        ],
        [ModelType.NORMAL] = ["idle_normal", "idle_battle", "show", "weapon_on", "weapon_off", "tap_chest_1", "tap_head_1", "tap_legs_1"],
        [ModelType.CAMP] = ["idle", "idle_normal", "walk", "run"],
    };

    [Fact]
    public void Every_creature_model_has_the_nodes_and_actions_that_code_uses()
    {
        var missing = new List<string>();
        foreach (var row in model_config.Instance._table)
        {
            var id = row.Number;
            // Skips rows that have no single model or one of another type than 1, since these need
            // not have a creature's nodes and actions.
            if (model_single_config.Instance.Find($"{row.main_modelId}") is not { type: 1 } single) continue;
            foreach (var (type, names) in actions)
            {
                var model = Load(id, type);
                // Problems are collected instead of asserted at once, so that one run lists them
                // all.
                missing.AddRange(requiredNodes.Where(name => UtilsGame.GetChild(model.p_HeroNode!, name) is null).Select(name => $"{single.prefab} has no {name}"));
                // An action of zero length counts as missing too.
                missing.AddRange(names.Where(action => !model.p_mainanimator!.Has(action) || model.p_mainanimator.LengthOf(action) <= 0).Select(action => $"{single.prefab} cannot {action}"));
                ModelCacheManager.Instance.release(model, -1);
            }
            Assert.InRange(row.height, 500, 4500);
        }
        // Several rows can share a prefab, which would repeat the same message.
        Assert.Empty(missing.Distinct());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_model_has_an_icon_and_a_boss_icon()
    {
        var theme = Renderer.Theme.Load(PictureTest.ThemeFolder);
        // Rows without an icon are left out. Any other icon must exist twice, as "x" and as
        // "x_boss".
        var icons = model_config.Instance._table.Select(row => row.head_icon).Where(icon => icon.Length > 0).ToArray();
        Assert.DoesNotContain(icons.Concat(icons.Select(icon => icon + "_boss")), icon => !theme.Knows(icon));
    }

    [Fact]
    public void Only_the_last_model_request_is_answered_and_none_after_the_end()
    {
        var events = new List<string>();
        var model = New();
        Assets.IsHoldingBack = true;
        model.asyncCreateModel(() => events.Add("first"));
        // Replaces the request before it, whose callback is dropped.
        model.asyncCreateModel(() => events.Add("second"));
        Assets.Deliver();
        Assert.Equal(["second"], events);

        model.asyncCreateModel(() => events.Add("again"));
        // The callback has not run yet, hence one event plus one. Even a model that is loaded
        // already answers in a later frame, and until then it waits far below the scene at -1000.
        Assert.Equal((2, -1000f), (events.Count + 1, model.p_ModelNode!.Position.Y));
        World.Run(2);
        Assert.Equal(["second", "again"], events);

        var released = New();
        released.asyncCreateModel(() => events.Add("never"));
        ModelCacheManager.Instance.release(released, -1);
        // Cleared so that the count below has only the assets given back after the late delivery.
        // The model was released before they came, so it must return both of them.
        Assets.Released.Clear();
        Assets.Deliver();
        World.Run(2);
        Assert.Equal(2, events.Count);
        Assert.Equal(2, Assets.Released.Count);
    }

    [Theory]
    [InlineData(999_999)]
    [InlineData(1)]
    public void Missing_model_is_replaced_by_an_animated_box(int modelId)
    {
        // For id 1, the tables do have rows, but these name a prefab that does not exist. The
        // other id is used with the tables as they are.
        if (modelId == 1)
        {
            LoadTable(new model_config(), Samples.TableText([new model_configItem { id = "1", main_modelId = 1, height = 1500, scale = 2 }]));
            LoadTable(new model_single_config(), Samples.TableText([new model_single_configItem { id = "1", type = 1, prefab = "nobody/nobody" }]));
        }
        // Lets errors be logged again. Each error is logged only once per process, and an earlier test may already have caused this one.
        Log.ForgetLoggedErrors();
        var model = Load(modelId);
        Assert.NotNull(model.p_HeadTop);
        Assert.Contains(Errors, error => error.Contains("a plain box is used instead"));
        var ended = "";
        // The box reports the end of an action within the call, without a frame in between. Code
        // that waits for the callback therefore does not hang.
        model.FatchActionController().setAction("skill_1", action => ended = action);
        Assert.Equal("skill_1", ended);
    }

    [Fact]
    public void Model_size_follows_its_row_and_scale()
    {
        var model = Load(154);
        Assert.Equal(1.9f, model.getScale(), 3);
        Assert.Equal(1.9f * 1.19f, model.p_height, 2);
        // Replaces the 1.9 from the table instead of multiplying it. The height follows the Y
        // axis: 2 * 1.19 = 2.38.
        model.setScale(new Vector3(1, 2, 1));
        Assert.Equal((2 * 1.19f, new Vector3(1, 2, 1)), (model.p_height, model.p_ModelNode!.LocalScale));
        model.setScaleTemp(5);
        // Returns to the last lasting scale, 2, and not to the one from the table.
        model.resumeScale();
        Assert.Equal(2, model.p_ModelNode.LocalScale.Y);
        Assert.Equal(model.p_HeadTop!.Position.Y + 0.4f, model.p_Billboard!.Position.Y, 1);
    }

    [Fact]
    public void Hidden_model_reappears_completely()
    {
        var model = Load();
        // Collected before hiding, so that the same views can be checked in both states. The
        // shadow is left out.
        var views = model.p_HeroNode!.GetAll<MeshView>(includeInactive: true).Where(view => view.Node.Name != "shadow").ToArray();
        model.setVisble(false);
        Assert.DoesNotContain(views, view => view.IsLive);
        Assert.False(model.p_BoneRoot!.Active);
        model.setVisble(true);
        Assert.All(views, view => Assert.True(view.IsLive));
    }

    [Fact]
    public void Material_effects_are_stacked()
    {
        var model = Load();
        var material = model.p_mainModel!.getBodyRender()!.Material;
        var events = new List<string>();
        // An infinite time means that updates never end the effect, as the 5000 milliseconds below
        // show.
        model.SetMaterialEffect(2, float.PositiveInfinity, () => events.Add("hidden"), "hide", [MaterRenderJob.makeArgFloat("_HideWidth", 0.5f)], null);
        Assert.Equal((2, 0.5f), (model.GetCurSetMaterialEffectIndex(), Shown().GetFloat("_HideWidth")));
        model.onMaterialUpdate(5000);
        Assert.Equal(0.5f, Shown().GetFloat("_HideWidth"));

        model.SetMaterialEffect(3, 0.3f, () => events.Add("healed"), "hurt", null, null);
        Assert.Equal((3, "Wox/character/hurt"), (model.GetCurSetMaterialEffectIndex(), Shown().Shader));
        model.SetMaterialEffect(1, 1, () => events.Add("thawed"), "ice", null, null);
        // 300 milliseconds are the whole 0.3 seconds of "hurt", but "ice" was set later and stays
        // the current effect.
        model.onMaterialUpdate(300);
        Assert.Equal(1, model.GetCurSetMaterialEffectIndex());
        model.UnSetMaterialEffect("ice");
        // The callbacks come in the order in which the effects were set, and even the endless one
        // has been called by now.
        Assert.Equal(["hidden", "healed", "thawed"], events);
        // The very same material object is back, not an equal copy.
        Assert.Same(material, Shown());
        Assert.False(model.isRendering());

        // The fade-in starts at 40 %. After half of its time, it has reached 70 %.
        model.SetMaterialEffect(2, 1, null, "in", null, [1, 40]);
        model.onMaterialUpdate(500);
        Assert.Equal(0.7f, Shown().GetFloat("_HideWidth"), 3);

        // Read anew each time, because an effect exchanges the material of the renderer.
        Engine.Material Shown() => model.p_mainModel!.getBodyRender()!.Material!;
    }

    [Fact]
    public void Model_cache_keeps_and_reuses_the_most_expensive_models()
    {
        var cache = ModelCacheManager.Instance;
        cache.setCachedNum(2);
        var (hero, wolf, zombie) = (Load(Rowan), Load(110), Load(101, ModelType.NORMAL));
        var kept = hero.p_mainModel;
        cache.release(hero, -1);
        cache.release(zombie, -1);
        cache.release(wolf, -1);
        World.Step();
        // The cache has space for two models. Models for battles have a higher priority than others, so the hero was kept and the zombie was removed.
        Assert.True(kept!.p_Node.Exists());
        Assert.Same(kept, Load(Rowan).p_mainModel);
        // The kept model is in use again after the line before, so a second request must get
        // another one.
        Assert.NotSame(kept, Load(Rowan).p_mainModel);
        Assert.NotSame(kept, Load(Rowan, ModelType.NORMAL).p_mainModel);

        // Without space in the cache, a released model is destroyed instead of kept.
        cache.setCachedNum(0);
        var last = Load(102);
        var single = last.p_mainModel!;
        cache.release(last, -1);
        World.Step();
        Assert.True(single.IsDestroyed);
        Assert.False(single.p_Node.Exists());
    }

    [Fact]
    public void Moving_crowd_allocates_no_memory()
    {
        var ids = model_config.Instance._table.Select(row => row.Number).Where(id => id > 20000).Take(40).ToArray();
        foreach (var id in ids) Load(id).FatchActionController().setAction("run", null);
        // Lets first-time allocations happen before the measurement.
        World.Run(20);
        var before = GC.GetAllocatedBytesForCurrentThread();
        World.Run(30);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Preloading_reports_its_progress()
    {
        var events = new List<string>();
        ModelCacheManager.Instance.preLoadModels([101, 101, 102], () => events.Add("done"), part => events.Add($"{part}"), ModelType.BATTLE);
        World.Run(4);
        // The duplicate 101 counts once, so two models remain and each is worth 50 %. The end is
        // reported after the last progress.
        Assert.Equal(["50", "100", "done"], events);
        ModelCacheManager.Instance.preLoadModels([101], () => events.Add("at once"), null, ModelType.NORMAL);
        // Model 101 is loaded already, so the callback runs within the call, even for another
        // model type and without a progress callback.
        Assert.Equal("at once", events[^1]);
    }

    [Fact]
    public void Two_simultaneous_preloads_both_call_back()
    {
        var events = new List<string>();
        Assets.IsHoldingBack = true;
        ModelCacheManager.Instance.preLoadModels([101, 102], () => events.Add("first"), null, ModelType.BATTLE);
        ModelCacheManager.Instance.preLoadModels([103], () => events.Add("second"), null, ModelType.BATTLE);
        World.Run(4);
        Assets.Deliver();
        World.Run(3);
        // Sorted, because the order of the two callbacks does not matter.
        Assert.Equal(["first", "second"], events.Order());
    }

    [Fact]
    public void Changes_made_while_a_model_loads_are_applied_once()
    {
        var sign = EffectRows.IdOf("brave", "fire");
        // The same effect serves as the normal one and as the one for the broken state, so each
        // list contributes exactly one.
        LoadTable(new model_single_config(), Samples.TableText([new model_single_configItem { id = "1", type = 1, prefab = "vanguard", effects = [sign], breakfull_effects = [sign] }]));
        var single = new BaseSingleModel(1, ModelType.BATTLE, false, float.NaN);
        var before = EffectManager.Instance.Count;
        single.asyncCreateModel(null);
        single.SetBreakFull(true);
        single.simplePlayAction("idle_normal", false);
        World.Run(3);
        single.simplePlayAction("idle_normal", false);
        Assert.Empty(Errors);
        // One effect from each list. Playing the action a second time must not start them again.
        Assert.Equal(before + 2, EffectManager.Instance.Count);
        single.onDestroy();
    }
}
