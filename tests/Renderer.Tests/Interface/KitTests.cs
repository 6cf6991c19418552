using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class KitTests
{
    static readonly Color SoftText = Color.Parse("C1BDCD"), Amber = Color.Parse("FFB256");
    static readonly Dictionary<string, Color> edgeColors = new()
    {
        ["petrol"] = Color.Parse("10232A"), ["ember"] = Color.Parse("442B1A"), ["leaf"] = Color.Parse("143621"), ["tomato"] = Color.Parse("3F0D16"),
    };

    [Fact]
    public void Widget_kit_is_drawn_in_few_calls() => PictureTest.Draw("kit", world =>
    {
        var root = new Node("kit");
        root.Add<UIPanel>();
        root.Sprite("wall", 0, 0);
        AddBeads(root);
        AddBars(root);
        AddInputs(root);
        AddSigns(root);
        AddTiles(root);
        AddSwitches(root);
    }, check: window => Assert.InRange(window.Interface.DrawCalls, 1, 4));

    static void AddBeads(Node root)
    {
        root.Sprite("plate", 14, 12, 641, 328);
        root.Text("Beads act", 40, 42, 22, Amber);
        foreach (var (text, x) in new[] { ("Rest", 250), ("Pressed", 398), ("Off", 546) })
            root.Text(text, x, 42, 20, SoftText, pivot: Pivot.Center);
        foreach (var (tone, name, text, y) in new[] { ("ember", "Main", "Claim", 63), ("petrol", "Second", "Later", 129), ("leaf", "Go", "Start", 195), ("tomato", "Danger", "Attack", 261) })
        {
            root.Text(name, 40, y + 25, 20, SoftText);
            root.Button("bead_" + tone, text, 184, y, 132, 52, edgeColors[tone]);
            root.Button("bead_" + tone, text, 332, y, 132, 52, edgeColors[tone], SpriteLook.Pressed);
            root.Button("bead_" + tone, text, 480, y, 132, 52, edgeColors[tone], SpriteLook.Off);
        }
    }

    static void AddBars(Node root)
    {
        root.Sprite("plate", 14, 354, 641, 183);
        root.Text("Bars", 40, 384, 22, Amber);
        foreach (var (y, height, tone, amount, text) in new[] { (407, 30, "leaf", 168, "620/1,000"), (449, 30, "tomato", 124, "45%"), (491, 22, "sky", 222, "") })
        {
            root.Sprite("bar", 39, y, 282, height);
            root.Sprite("fill_" + tone, 39, y, amount, height);
            root.Text(text, 180, y + height / 2, 20, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 4);
        }
        foreach (var (y, pin, text) in new[] { (401, "pin_StarCircle_ember", "248,310"), (463, "pin_LightningBolt_ember", "86/120") })
        {
            root.Sprite("counter", 354, y, 207, 44);
            root.Sprite(pin, 346, y - 1, 44, 44);
            root.Text(text, 518, y + 21, 26, weight: FontWeight.Strong, pivot: Pivot.Right);
            root.Sprite("bead_PlusThick_ember", 525, y + 6, 30, 32);
        }
        root.Sprite("bead_Help_petrol", 582, 396, 52, 54);
        root.Sprite("bead_CloseThick_tomato", 582, 458, 52, 54);
    }

    static void AddInputs(Node root)
    {
        root.Sprite("plate", 14, 552, 641, 183);
        root.Text("Inputs", 40, 582, 22, Amber);
        root.Sprite("field", 39, 605, 272, 52);
        root.Text("Your name", 58, 631, 24, Color.Parse("9293BA"));
        root.Sprite("field_focus", 329, 605, 300, 52);
        root.Text("Ida", 348, 631, 24);
        root.Sprite("field_wrong", 39, 669, 272, 52);
        root.Text("Ida", 58, 695, 24);
        root.Text("Taken", 294, 695, 20, Color.Parse("FF8672"), FontWeight.Strong, Pivot.Right);
        root.Sprite("bead_MinusThick_petrol", 337, 670, 46, 48);
        root.Sprite("well", 395, 672, 90, 44);
        root.Text("12", 440, 694, 24, weight: FontWeight.Strong, pivot: Pivot.Center);
        root.Sprite("bead_PlusThick_ember", 495, 670, 46, 48);
        root.Button("bead_petrol", "Max", 552, 668, 76, 48, edgeColors["petrol"]);
    }

    static void AddSigns(Node root)
    {
        root.Sprite("plate", 668, 12, 653, 216);
        root.Text("Signs lead somewhere", 694, 42, 22, Amber);
        foreach (var (x, pin, text, look) in new[]
        {
            (694, "pin_TreasureChest_ember", "Rest", SpriteLook.Rest), (800, "pin_AccountGroup_sky", "Pressed", SpriteLook.Pressed),
            (906, "soft_Lock", "Locked", SpriteLook.Off),
        })
        {
            root.Sprite("sign_petrol", x, 68, 90, 90).Look = look;
            root.Sprite(pin, x + 19, look == SpriteLook.Pressed ? 87 : 83, 52, 52);
            root.Text(text, x + 45, 183, 20, SoftText, pivot: Pivot.Center);
        }
        root.Sprite("tab_ember", 1030, 62, 263, 66);
        root.Sprite("glyph_Puzzle_cream", 1054, 74, 40, 40);
        root.Text("Chosen tab", 1102, 92, 26, Color.Parse("FFFAEE"), FontWeight.Strong, outline: 4.5f, edge: edgeColors["ember"]);
        root.Sprite("tab_petrol", 1030, 142, 250, 66);
        root.Sprite("soft_Recycle", 1054, 153, 40, 40);
        root.Text("Other tab", 1102, 172, 26, weight: FontWeight.Strong);
        root.Sprite("badge", 1253, 135);
    }

    static void AddTiles(Node root)
    {
        root.Sprite("plate", 668, 242, 653, 225);
        root.Text("Tiles are owned; the beads on the rim count the quality", 694, 272, 22, Amber);
        var things = new[] { "Leaf_leaf", "Sprout_leaf", "Cog_cream", "DiamondStone_sky", "Fire_ember", "Crown_ember" };
        var counts = new[] { "240", "60", "24", "8", "2", "1" };
        for (var i = 0; i < 6; i++)
        {
            root.Sprite($"tile_{i + 1}_{things[i]}", 694 + i * 102, 298);
            root.Text(counts[i], 770 + i * 102, 361, 22, weight: FontWeight.Strong, pivot: Pivot.Right, outline: 5);
        }
        foreach (var (x, mark) in new[] { (701, ""), (785, "icon_Lock_cream"), (869, "icon_CheckBold_leaf") })
        {
            root.Sprite("tile_3_Cog_cream", x, 398, 58, 56);
            if (mark == "") root.Sprite("chosen", x, 398, 58, 56);
            else
            {
                root.Sprite("veil", x, 398, 58, 56);
                root.Sprite(mark, x + 11, 408, 36, 36);
            }
        }
        root.Sprite("badge", 965, 411);
        root.Sprite("badge_3", 1009, 411, 30, 30);
        root.Sprite("badge_99", 1054, 411, 44, 30);
        root.Sprite("badge_New", 1110, 411, 52, 30);
        for (var i = 0; i < 3; i++) root.Sprite(i < 2 ? "star_on" : "star_off", 1174 + i * 36, 410);
    }

    static void AddSwitches(Node root)
    {
        root.Sprite("plate", 668, 483, 653, 252);
        root.Text("Switches, sliders, ticks", 694, 512, 22, Amber);
        root.Sprite("switch_on", 694, 535);
        root.Text("On", 708, 557, 20, weight: FontWeight.Strong);
        root.Sprite("switch_off", 796, 535);
        root.Text("Off", 868, 557, 20, Color.Parse("9293BA"), FontWeight.Strong, Pivot.Right);
        root.Sprite("check_on", 903, 537);
        root.Sprite("check_off", 955, 537);
        root.Sprite("bar", 1030, 549, 251, 20);
        root.Sprite("fill_ember", 1030, 549, 150, 20);
        root.Sprite("bead_cream", 1161, 539, 38, 42);
        root.Text("Title 38", 694, 626, 38, weight: FontWeight.Strong);
        root.Text("Heading 28", 846, 630, 28, weight: FontWeight.Strong);
        root.Text("Text 24", 990, 631, 24);
        root.Text("Caption 20", 1084, 633, 20, SoftText);
        var number = root.Text("1,284", 1242, 624, 46, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 10, edge: edgeColors["tomato"]);
        number.GradientTop = Color.Parse("FFE2A6");
        number.GradientBottom = Color.Parse("FF8A35");
        var tones = new[] { "petrol", "ember", "leaf", "tomato", "sky", "plum", "slate", "cream", "off" };
        for (var i = 0; i < tones.Length; i++)
        {
            root.Sprite("bead_" + tones[i], 694 + i * 67, 664, 56, 40);
            root.Text(tones[i], 722 + i * 67, 720, 20, SoftText, pivot: Pivot.Center);
        }
    }
}
