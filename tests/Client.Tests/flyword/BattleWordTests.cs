using System.Numerics;
using Engine;
using static Client.FlyBattleWordCellData;

namespace Client.Tests.Feedback;

public class BattleWordTests : GameFixture
{
    public BattleWordTests()
    {
        LoadGameTables();
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
        Words.start();
    }

    static FlyNewBattleWord Words => FlyWordManager.Instance.p_newbattleFly;

    static FlyBattleWordCell Show(NewBattleFlyType type, long fighter, params long[] args)
    {
        Words.showBattleFly(new FlyBattleWordCellData(type, args, fighter));
        return Words.VisibleTexts[^1];
    }

    static string[] Digits(FlyBattleWordCell word) =>
        [.. word.Node.GetAll<UISprite>().Where(sprite => sprite.Node.Name == "numsp").Select(sprite => $"{sprite.SpriteName} {sprite.Node.LocalPosition.X}")];

    [Theory]
    [InlineData(3, 12345, "hong_1 -56,hong_2 -28,hong_3 0,hong_4 28,hong_5 56", "baoji_hong -136")]
    [InlineData(5, 800, "lv_8 -28,lv_0 0,lv_0 28", "baoji_lv -108")]
    [InlineData(102, 50, "lan_5 -11,lan_0 11", "")]
    [InlineData(4, 50, "lv_5 -11,lv_0 11", "")]
    [InlineData(1, -75, "hong_7 -11,hong_5 11", "")]
    [InlineData(30, 0, "", "")]
    [InlineData(2, 0, "", "weimingzhong 0")]
    public void Hit_is_shown_in_digits(long kind, long value, string digits, string mark)
    {
        var word = Show(NewBattleFlyType.Damage, 1, kind, value);
        World.Run(10);
        Assert.Equal(digits.Length == 0 ? [] : digits.Split(','), Digits(word));
        var marks = word.Node.GetAll<UISprite>().Where(sprite => sprite.Node.Name is "criticalsp" or "misssp").Select(sprite => $"{sprite.SpriteName} {sprite.Node.LocalPosition.X}");
        Assert.Equal(mark.Length == 0 ? [] : [mark], marks);
        RunSeconds(1.6);
        Assert.Empty(Words.VisibleTexts);
        Assert.Same(word, Show(NewBattleFlyType.Guard, 1));
    }

    [Fact]
    public void Mirrored_interface_shows_damage_numbers_correctly()
    {
        World.Ui.View.IsMirrored = true;
        var word = Show(NewBattleFlyType.Damage, 1, 1, 12);
        World.Run(10);
        Assert.Equal(["hong_1 11", "hong_2 -11"], Digits(word));
    }

    [Fact]
    public void Later_words_push_up_older_ones_of_their_own_kind()
    {
        FlyBattleWordCell[] words =
        [
            Show(NewBattleFlyType.Damage, 1, 1, 10), Show(NewBattleFlyType.Guard, 1), Show(NewBattleFlyType.Damage, 2, 1, 10),
            Show(NewBattleFlyType.Damage, 1, 1, 10), Show(NewBattleFlyType.Resist, 1),
        ];
        Assert.Equal([116, 0, 0, 58, 0], words.Select(word => word.Node.LocalPosition.Y));
    }

    /// <summary>The panel of the enemies' boss is at the top of the screen, which leaves little space for texts above a tall fighter.</summary>
    [Theory]
    [InlineData(NewBattleFlyType.Damage, NewBattleFlyType.Guard)]
    [InlineData(NewBattleFlyType.Guard, NewBattleFlyType.Guard, NewBattleFlyType.Guard)]
    public void Words_above_a_tall_fighter_stay_apart_below_the_upper_edge(params NewBattleFlyType[] types)
    {
        const float upperEdge = 750 / 2, plate = 110, height = 40;
        CameraManager.Instance.setWorldCamera(new Node("camera").Add<Camera>(), false);
        foreach (var type in types)
        {
            var data = new FlyBattleWordCellData(type, [1, 10], 1);
            data.setTargetPos(new Vector3(0, 100, 10));
            Words.showBattleFly(data);
        }
        float[] heights = [.. Words.VisibleTexts.Select(static word => word.Node.Child(word.p_data.type == NewBattleFlyType.Damage ? "Blood" : "Buff").Position.Y).Order()];
        Assert.InRange(heights[^1], 0, upperEdge - plate - height / 2);
        Assert.All(heights.Skip(1).Zip(heights), static pair => Assert.True(pair.First - pair.Second >= height, $"{pair}"));
    }

    /// <summary>Three neighbouring enemies are taunted at the same time.</summary>
    [Fact]
    public void Words_above_neighbours_can_all_be_read()
    {
        const float height = 40;
        for (var fighter = 1; fighter <= 3; fighter++) Show(NewBattleFlyType.Guard, fighter);
        Apart();
        // The words must also stay apart after the camera has returned from a close-up.
        Words.UpdatePosWhenCamearChange();
        Apart();

        static void Apart()
        {
            float[] heights = [.. Words.VisibleTexts.Select(static word => word.Node.Child("Buff").Position.Y).Order()];
            Assert.All(heights.Skip(1).Zip(heights), static pair => Assert.True(pair.First - pair.Second >= height, $"{pair}"));
        }
    }

    /// <summary>
    /// The skill hits three enemies, and the damage to each of them spreads to the other two. The effect's name must still appear only once above
    /// each enemy.
    /// </summary>
    [Fact]
    public void The_same_effect_is_named_once_above_each_fighter()
    {
        const int spread = SpellEffectDefine.SPELL_EFFECT_DEACTIVE_DAMAGE_SPUTTER;
        foreach (var fighter in (int[])[1, 2, 1, 3, 2, 3]) Show(NewBattleFlyType.EFFECT, fighter, spread, 1);
        Assert.Equal([1, 2, 3], Words.VisibleTexts.Select(static word => word.p_data.key));
    }

    [Fact]
    public void Battle_words_grow_rise_and_fade()
    {
        var word = Show(NewBattleFlyType.BraveShow, 1, 1);
        var form = word.Node.Child("Buff");
        Assert.Equal("Revealed", form.Child("buffLb").Get<UILabel>()!.Text);
        RunSeconds(0.15);
        Assert.InRange(form.LocalScale.X, 1.3f, 1.5f);
        RunSeconds(0.7);
        var stood = form.LocalPosition.Y;
        Assert.Equal((1f, 1f), (form.LocalScale.X, form.Get<UIRect>()!.Alpha));
        RunSeconds(0.5);
        Assert.InRange(form.LocalPosition.Y - stood, 20, 90);
        RunSeconds(0.4);
        Assert.Empty(Words.VisibleTexts);
        // An effect without a table row has no text, so nothing is shown.
        Words.showBattleFly(new FlyBattleWordCellData(NewBattleFlyType.EFFECT, [987654, 0], 1));
        Assert.Empty(Words.VisibleTexts);
    }

    [Fact]
    public void Words_stay_with_their_fighter_when_a_close_up_ends_with_a_cut()
    {
        var camera = new Node("camera").Add<Camera>();
        CameraManager.Instance.setWorldCamera(camera, false);
        CameraManager.Instance.setConstentCameraPos(Vector3.Zero, Vector3.Zero, 30);
        camera.Node.Position = new Vector3(2, 0, 0);
        var data = new FlyBattleWordCellData(NewBattleFlyType.Guard, [], 1);
        data.setTargetPos(new Vector3(0, 0, 10));
        Words.showBattleFly(data);
        Assert.True(data.targetpos.X < -100, $"{data.targetpos}");
        CameraManager.Instance.Reset();
        Assert.Equal(0, Words.VisibleTexts[0].Node.Position.X, 0.5f);
    }

    [Fact]
    public void Words_start_above_their_fighter_but_never_in_the_upper_fifth()
    {
        CameraManager.Instance.setWorldCamera(new Node("camera").Add<Camera>(), false);
        var data = new FlyBattleWordCellData(NewBattleFlyType.Guard, [], 1);
        data.setTargetPos(new Vector3(0, 0, 10));
        Assert.Equal(0, data.targetpos.Length(), 0.5f);
        data.setTargetPos(new Vector3(0, 100, 10));
        Assert.Equal(0.3f * 750, data.targetpos.Y, 0.5f);
    }
}
