namespace Client.Tests.Assets;

public class PreloadTests : AssetFixture
{
    static readonly string[] templates = ["GameData/1.txt", "GameData/2.txt", "GameData/3.txt"];

    static PreloadManager preload => PreloadManager.Instance;

    public PreloadTests()
    {
        AddBundle("battle", [], templates);
        ReadRegistry();
    }

    [Fact]
    public void Templates_are_preloaded_one_per_frame_and_released_when_cleared()
    {
        Assert.Equal(100, preload.getPercent());
        foreach (var path in templates.Append(templates[0])) preload.addPreLoadTemplate(path);
        preload.startLoad();
        Assert.Equal(0, preload.getPercent());
        var percents = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            World.Step();
            percents.Add(preload.getPercent());
        }
        Assert.Equal(percents.Order(), percents);
        Assert.Equal(100, percents[^1]);
        Assert.Equal(3, AssetManager.AssetsInUse.Count);
        preload.clear();
        Assert.Equal(100, preload.getPercent());
        AssertNothingIsLeft();
    }

    [Fact]
    public void Assets_that_load_after_a_clear_are_released()
    {
        preload.addPreLoadTemplate(templates[0]);
        preload.startLoad();
        preload.clear();
        World.Run(5);
        AssertNothingIsLeft();
    }

    [Fact]
    public void Missing_template_does_not_block_a_battle()
    {
        preload.addPreLoadTemplate("GameData/none.txt");
        preload.startLoad();
        World.Run(5);
        Assert.Equal(100, preload.getPercent());
    }

    [Fact]
    public void All_effects_of_a_skill_are_preloaded_once()
    {
        // Loads all of the game's tables first. Skills read some tables that this test does not replace.
        GameInterface.sceneAssetMgr = Assets;
        LoadGameTables();
        Load(new active_skill_proto(), Row<active_skill_protoItem>("7", row => (row.sing_fx, row.frame_list, row.frameid_list, row.buffid) = ([2011, 2012], [4, 8], [1, 2], 9)));
        Load(new active_skill_frame_proto(),
            Row<active_skill_frame_protoItem>("7_1", row => (row.hit_fx, row.frame_fx, row.vitro_id) = ("0", [2012, 2013], 0)),
            Row<active_skill_frame_protoItem>("7_2", row => (row.hit_fx, row.frame_fx, row.vitro_id) = ("2014", [], 5)));
        Load(new buff_proto(), Row<buff_protoItem>("9", row => row.displayid = 2016));
        Load(new vitro_display_proto(), Row<vitro_display_protoItem>("5", row => row.effect_id = 2015));
        preload.preLoadSkillBySkillId(7);
        preload.preLoadSkillBySkillId(7);
        Assert.All([2011, 2012, 2013, 2014, 2015, 2016], id => Assert.Equal(1, EffectManager.Instance.getEffectCachedFinishNum(id)));
        Assert.Equal(100, preload.getPercent());
    }

    void Load(Iproto table, params TableRow[] rows) => LoadTable(table, Samples.TableText(rows));

    static TableRow Row<T>(string id, Action<T> change) where T : TableRow
    {
        var row = (T)new Samples(seed: 1).Row(typeof(T), 0);
        row.id = id;
        change(row);
        return row;
    }
}
