using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class HeroesTests
{
    static readonly string[] names = ["bulwark", "vanguard", "medic", "ember", "lancer", "ranger", "gunner", "dancer", "tinker", "brawler"];

    [Fact]
    public void Screenshot_of_heroes_on_cards() => PictureTest.Draw("cards", world =>
    {
        var root = new Node("heroes");
        root.Add<UIPanel>();
        root.Sprite("wall", 0, 0);
        for (var i = 0; i < 10; i++)
        {
            var (left, top, quality) = (238 + i % 5 * 213, 95 + i / 5 * 377, 5 - i / 2 % 4);
            root.Sprite($"card_{quality}", left, top, 191, 344);
            root.Sprite($"half_{names[i]}", left + 6, top + 8, 179, 326);
            root.Sprite($"shade_{quality}", left + 6, top + 200, 179, 135);
            root.Text($"Lv {60 - i * 2}", left + 14, top + 26, 26, weight: FontWeight.Strong, outline: 5);
            root.Text(names[i], left + 95, top + 280, 26, Color.Parse("FFE398"), FontWeight.Strong, Pivot.Center, 5);
            for (var star = 0; star < 5; star++) root.Sprite(star < quality ? "star_on" : "star_off", left + 22 + star * 30, top + 302, 28, 28);
        }
        string[] faces = ["vanguard", "gravelord", "7", "pip", "thornboar", "12"];
        for (var i = 0; i < faces.Length; i++)
            root.Sprite((i % 2 == 0 ? "face_" : "head_") + faces[i] + (i == 1 ? "_boss" : ""), 20 + i % 2 * 104, 100 + i / 2 * 110);
    });

    [Fact]
    public void Screenshot_of_the_login_screen_at_night() => PictureTest.Draw("login", world =>
    {
        var root = new Node("login");
        root.Add<UIPanel>();
        Show(root, "login", 0, 0, UiView.DesignWidth, UiView.DesignHeight);
        Show(root, "logo_c", 338, 0, 660, 215);
        root.Sprite("fade_ember", 0, 560, UiView.DesignWidth, 190);
        foreach (var (icon, text, x) in new[] { ("Account", "Account", 64), ("Headset", "Support", 168), ("Bullhorn", "News", 1270) })
        {
            root.Sprite($"bead_{icon}_petrol", x - 32, 18, 64, 64);
            root.Text(text, x, 103, 22, pivot: Pivot.Center, outline: 6);
        }
        root.Sprite("badge", 1279, 12);
        root.Sprite("plate", 433, 597, 468, 68);
        root.Sprite("rivet_leaf", 465, 620, 22, 22);
        root.Text("Harbour 12", 502, 631, 28, weight: FontWeight.Strong);
        root.Button("bead_petrol", "Change", 735, 606, 152, 52, Color.Parse("10232A"));
        var enter = root.Text("Click anywhere to enter", 667, 703, 32, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 6);
        (enter.GradientTop, enter.GradientBottom) = (Color.Parse("FFE2A6"), Color.Parse("FFB256"));
        root.Text("Take a break every hour.", 24, 725, 20, Color.Parse("C1BDCD"));
        root.Text("Version 1.4", 1310, 725, 20, Color.Parse("C1BDCD"), pivot: Pivot.Right);
    });

    [Fact]
    public void Screenshot_of_the_city_backdrop() => PictureTest.Draw("backdrop-city", world =>
    {
        var root = new Node("backdrop");
        root.Add<UIPanel>();
        Show(root, "city", 0, 0, UiView.DesignWidth, UiView.DesignHeight);
    });

    static void Show(Node root, string name, int left, int top, int width, int height)
    {
        var texture = new Node(name, root) { LocalPosition = new(left + width / 2f - 667, 375 - top - height / 2f, 0) }.Add<UITexture>();
        texture.Source = new Picture($"ArtResource/UI/texture/codeLoad/{name}.mat", width, height);
        texture.SetNaturalSize();
    }
}
