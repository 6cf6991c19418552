using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class DialogTests
{
    static readonly Color SoftText = Color.Parse("C1BDCD"), Petrol = Color.Parse("10232A"), Ember = Color.Parse("442B1A"), Leaf = Color.Parse("143621");

    [Fact]
    public void Screenshot_of_dialogs_over_a_dimmed_background() => PictureTest.Draw("dialogs", world =>
    {
        var root = new Node("dialogs");
        root.Add<UIPanel>();
        var back = new Node("back", root).Add<UITexture>();
        back.Source = new Picture("ArtResource/UI/texture/codeLoad/main.mat", UiView.DesignWidth, UiView.DesignHeight);
        back.SetNaturalSize();
        back.Depth = 7;
        root.Sprite("dim", 0, 0, UiView.DesignWidth, UiView.DesignHeight).Depth = 8;
        var rays = root.Sprite("rays", 567, -20, 800, 800);
        rays.Depth = 9;
        rays.Alpha = 0.6f;
        AddToast(root, "pin_ShieldCheck_leaf", "Sir Aldous now guards the east gate", 17, 516);
        AddToast(root, "pin_Alert_tomato", "Not enough gold", 87, 308);
        AddQuestion(root);
        AddRewards(root);
        AddHint(root);
        AddLockedMessage(root);
    });

    static void AddToast(Node root, string pin, string text, int top, int width)
    {
        var left = (UiView.DesignWidth - width) / 2;
        root.Sprite("toast", left, top, width, 60);
        root.Sprite(pin, left + 24, top + 9, 42, 42);
        root.Text(text, left + 76, top + 30, 26);
    }

    static void AddWindow(Node root, string title, string sign, Color edge, int left, int top, int width, int height, int titleWidth)
    {
        root.Sprite("plate_window", left, top, width, height);
        foreach (var (x, y) in new[] { (left, top), (left + width, top), (left, top + height), (left + width, top + height) })
            root.Sprite("rivet", x + (x == left ? 4 : -4) - 11, y + (y == top ? 4 : -4) - 11);
        root.Sprite(sign, left + (width - titleWidth) / 2f, top - 36, titleWidth, 70);
        root.Text(title, left + width / 2f, top - 4, 34, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 5, edge: edge);
    }

    static void AddQuestion(Node root)
    {
        AddWindow(root, "Speed up?", "sign_tomato", Color.Parse("3F0D16"), 41, 221, 558, 342, 236);
        root.Sprite("bead_CloseThick_petrol", 563, 197, 58, 58);
        var text = root.Text("Finish the Robot Works now? The builders still need 2 h 14 min.", 320, 314, 26, pivot: Pivot.Center);
        text.Width = 450;
        root.Sprite("well_round", 151, 389, 338, 60);
        root.Sprite("pin_ClockFast_sky", 168, 398, 44, 44);
        root.Text("Speed-up", 226, 419, 26, SoftText);
        root.Text("3 / 12", 465, 419, 26, Color.Parse("58D767"), FontWeight.Strong, Pivot.Right);
        root.Button("bead_petrol", "Not now", 80, 476, 226, 66, Petrol);
        root.Button("bead_ember", "Finish", 334, 476, 226, 66, Ember);
    }

    static void AddRewards(Node root)
    {
        AddWindow(root, "Rewards", "sign_ember", Ember, 653, 221, 628, 342, 222);
        var things = new[] { ("tile_5_Fire_ember", "Ember Core", "1", "FFE398"), ("tile_4_Puzzle_sky", "Hero shard", "10", "D7ABFC"), ("tile_3_Cog_cream", "Gear", "24", "59FFFF"),
            ("tile_2_Sprout_leaf", "Seedling", "60", "91FF96"), ("tile_1_StarCircle_ember", "Gold", "5,000", "FFFFFF") };
        for (var i = 0; i < things.Length; i++)
        {
            var (tile, name, count, color) = things[i];
            var left = 683 + i * 116;
            root.Sprite(tile, left, 298, 104, 104);
            if (i == 0) root.Sprite("chosen", left, 298, 104, 104);
            root.Text(count, left + 95, 382, 22, weight: FontWeight.Strong, pivot: Pivot.Right, outline: 5);
            root.Text(name, left + 52, 423, 22, Color.Parse(color), pivot: Pivot.Center);
        }
        root.Button("bead_leaf", "Claim", 852, 470, 230, 70, Leaf);
    }

    static void AddHint(Node root)
    {
        root.Sprite("plate_ember", 653, 589, 428, 144);
        root.Text("Ember Core", 680, 620, 28, Color.Parse("FFE398"));
        root.Text("Owned 4", 1054, 622, 22, SoftText, pivot: Pivot.Right);
        var text = root.Text("Wakes a five-star hero. Found in sieges and at the guild shop.", 680, 668, 22);
        text.Width = 370;
    }

    static void AddLockedMessage(Node root)
    {
        root.Sprite("plate_small", 41, 610, 558, 90);
        root.Sprite("bead_Lock_slate", 62, 622, 60, 62);
        root.Text("Guild", 138, 638, 26);
        root.Text("Opens at town level 12", 138, 669, 22, SoftText);
        root.Button("bead_petrol", "Go", 456, 627, 118, 54, Petrol);
    }
}
