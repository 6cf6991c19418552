using System.Numerics;
using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class ScreenTests
{
    static readonly Color SoftText = Color.Parse("C1BDCD"), Amber = Color.Parse("FFB256"), Ember = Color.Parse("442B1A");

    [Fact]
    public void Screenshot_of_a_battle_with_its_command_board() => PictureTest.Draw("screen-battle", world =>
    {
        SetScene(world, "battle", "battle", new(-0.7f, 4.6f, -13.6f), new(0.05f, 1.8f, 1));
        Vector2[] positions = [new(1.9f, -1.4f), new(3.2f, 2.2f), new(3.2f, -3), new(5, 0.4f), new(5.1f, 3.8f)];
        string[] heroes = ["vanguard", "bulwark", "shade", "ember", "medic"], monsters = ["thornboar", "shambler", "stumpcap", "gloomcrow", "gravelord"];
        for (var i = 0; i < 5; i++)
        {
            Stand(world, FigureFactory.Hero(heroes[i], 0), positions[i] * new Vector2(-1, 1), 124);
            Stand(world, FigureFactory.Monster(monsters[i], 0), positions[i], 236);
        }
        var root = new Node("hud", world: world);
        root.Add<UIPanel>();
        root.Sprite("fade_petrol", 0, 560, 1334, 190);
        AddRoundCounter(root);
        AddBossBar(root);
        AddTurnOrder(root);
        AddBeadBoard(root);
        foreach (var (name, x) in new[] { ("bead_FastForward_petrol", 1092), ("bead_Autorenew_ember", 1170), ("bead_Cog_petrol", 1248) }) root.Sprite(name, x, 16, 70, 70);
        var damage = root.Text("1,284", 737, 302, 54, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 10, edge: Color.Parse("3F0D16"));
        (damage.GradientTop, damage.GradientBottom) = (Color.Parse("FFE2A6"), Color.Parse("FF8A35"));
    });

    static void AddRoundCounter(Node root)
    {
        root.Sprite("plate_small", 17, 15, 248, 82);
        root.Text("Round [FFB256]3", 40, 48, 28, SoftText, FontWeight.Strong);
        for (var i = 0; i < 5; i++) root.Sprite(i < 3 ? "pip_on" : "pip_off", 38 + i * 26, 67);
        root.Sprite("soft_Skull", 182, 38, 36, 36);
        root.Text("4", 229, 56, 28, weight: FontWeight.Strong, pivot: Pivot.Center);
    }

    static void AddBossBar(Node root)
    {
        root.Sprite("plate_small", 400, 15, 478, 90);
        root.Sprite("head_gravelord_boss", 394, 8, 104, 104);
        root.Text("Lv 52 [F5EFFF]The Gravelord", 512, 41, 28, SoftText, FontWeight.Strong);
        root.Sprite("bar", 506, 59, 350, 28);
        root.Sprite("fill_foe", 506, 59, 249, 28);
        root.Text("71%", 680, 73, 20, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 4);
        foreach (var (name, count, x) in new[] { ("buff_Shield_sky", 2, 511), ("buff_Fire_tomato", 3, 557), ("buff_ArrowUpBold_leaf", 1, 603) })
        {
            root.Sprite(name, x, 111);
            root.Text($"{count}", x + 35, 144, 20, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 5);
        }
    }

    static void AddTurnOrder(Node root)
    {
        foreach (var (name, y) in new[] { ("face_thornboar_tomato", 443), ("face_medic", 511), ("face_gravelord_tomato", 579) }) root.Sprite(name, 27, y, 62, 62);
        root.Sprite("face_vanguard_ember", 21, 648, 74, 74);
        root.Text("Now", 112, 678, 26, Amber, FontWeight.Strong, outline: 6);
    }

    static void AddBeadBoard(Node root)
    {
        root.Sprite("bead_ShuffleVariant_slate", 225, 630, 74, 74);
        root.Text("Reset", 262, 720, 22, pivot: Pivot.Center, outline: 6);
        root.Sprite("plate", 319, 606, 862, 128);
        root.Sprite("rails", 340, 640, 828, 56);
        root.Sprite("run_tomato", 869, 606, 290, 102);
        string[] beads = ["FlaskRoundBottom_leaf", "Fire_sky", "KnifeMilitary_ember", "KnifeMilitary_ember", "FlaskRoundBottom_leaf", "Sword_tomato", "Sword_tomato", "Sword_tomato"];
        for (var i = 0; i < beads.Length; i++) root.Sprite("bead_" + beads[i], 383 + i * 98, i < 5 ? 625 : 615, 86, 86);
        root.Sprite("bead_Bullhorn_slate", 1206, 608, 104, 104);
        root.Text("Rally 9/12", 1258, 728, 22, pivot: Pivot.Center, outline: 6);
        for (var i = 0; i < 12; i++) root.Sprite(i < 9 ? "lamp_on" : "lamp_off", 1041 + i * 23.5f, 569);
    }

    [Fact]
    public void Screenshot_of_the_town_with_its_main_screen() => PictureTest.Draw("screen-town", world =>
    {
        SetScene(world, "city", "town", new(-25, 30, -25), new(0.6f, 0, 0.6f));
        foreach (var (name, x, z) in new[] { ("dancer", -4.5f, 0f), ("ember", -1f, -4f), ("medic", 4f, -4f), ("vanguard", 2f, -6f), ("bulwark", 3f, -10f), ("brawler", 8f, -2.5f) })
            Stand(world, FigureFactory.Hero(name, 0), new(x, z), 225);
        var root = new Node("hud", world: world);
        root.Add<UIPanel>();
        AddProfile(root);
        AddCounters(root);
        AddSigns(root);
        foreach (var (name, x, y) in new[] { ("bubble_StarCircle_ember", 312, 119), ("bubble_Barley_ember", 650, 425) }) root.Sprite(name, x, y);
        foreach (var (name, y) in new[] { ("bead_Skull_tomato", 150), ("bead_ShieldAccount_plum", 226), ("bead_FootPrint_petrol", 302) }) root.Sprite(name, 27, y, 70, 70);
        root.Sprite("well_round", 104, 168, 104, 36);
        root.Text("02:14:30", 156, 186, 22, Color.Parse("FFF3B9"), FontWeight.Strong, Pivot.Center);
    });

    static void AddProfile(Node root)
    {
        root.Sprite("plate_small", 60, 17, 280, 84);
        root.Text("Captain Ida", 140, 45, 26);
        root.Sprite("well_round", 140, 65, 182, 20);
        root.Sprite("fill_sky", 138, 62, 116, 26);
        root.Sprite("face_lancer", 22, 8, 108, 108);
        root.Sprite("bead_ember", 48, 97, 60, 32);
        root.Text("48", 78, 112, 24, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 4.5f, edge: Ember);
    }

    static void AddCounters(Node root)
    {
        foreach (var (pin, text, x) in new[] { ("pin_LightningBolt_ember", "86/120", 574), ("pin_StarCircle_ember", "248,310", 774), ("pin_BatteryHigh_leaf", "9,420", 980),
            ("pin_Water_plum", "1,275", 1164) })
        {
            root.Sprite("counter", x, 20, 168, 42);
            root.Sprite(pin, x - 22, 20, 42, 42);
            root.Text(text, x + 126, 41, 26, pivot: Pivot.Right);
            root.Sprite("bead_PlusThick_ember", x + 133, 25, 30, 31);
        }
    }

    static void AddSigns(Node root)
    {
        foreach (var (pin, text, x) in new[] { ("GlassMug_leaf", "Recruit", 600), ("AccountGroup_sky", "Heroes", 718), ("TreasureChest_ember", "Storage", 836), ("SwordCross_plum", "Challenge", 954) })
        {
            root.Sprite("sign_petrol", x, 614, 96, 98);
            root.Sprite("pin_" + pin, x + 20, 630, 56, 56);
            root.Text(text, x + 48, 723, 22, pivot: Pivot.Center, outline: 6);
        }
        root.Sprite("sign_tomato", 1074, 594, 116, 118);
        root.Sprite("glyph_Compass_cream", 1098, 614, 68, 68);
        root.Text("Explore", 1132, 722, 26, pivot: Pivot.Center, outline: 6);
        root.Sprite("bead_SwapHorizontalBold_cream", 1219, 618, 90, 90);
        root.Text("More", 1264, 723, 22, pivot: Pivot.Center, outline: 6);
        root.Sprite("plate_small", 22, 560, 416, 84);
        root.Sprite("pin_FlagVariant_ember", 44, 580, 46, 46);
        root.Text("Raise the Robot Works", 98, 586, 24);
        root.Sprite("bar", 100, 608, 174, 20);
        root.Sprite("fill_ember", 100, 608, 138, 20);
        root.Text("4/5", 325, 618, 24, pivot: Pivot.Right);
        root.Button("bead_ember", "Go", 342, 576, 82, 52, Ember);
    }

    static void SetScene(World world, string mood, string scene, Vector3 from, Vector3 to)
    {
        world.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get(mood);
        Blocks.Eye(world, from, to);
        Scenery.Build(new Node("land", world: world), scene, 0);
    }

    static void Stand(World world, FigureModel model, Vector2 position, float yaw) => Figure.Build(
        new Node(model.Name, world: world) { LocalPosition = new(position.X, 0, position.Y), LocalAngles = new(0, yaw, 0) }, model);
}
