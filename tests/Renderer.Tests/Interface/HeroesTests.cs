using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class HeroesTests
{
    static readonly string[] names = ["bulwark", "vanguard", "medic", "ember", "lancer", "ranger", "gunner", "dancer", "tinker", "brawler"];

    [Fact]
    public void Heroes_stand_in_their_cards() => PictureTest.Draw("cards", world =>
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
        for (var i = 0; i < faces.Length; i++) root.Sprite((i % 2 == 0 ? "face_" : "head_") + faces[i] + (i == 1 ? "_boss" : ""), 20 + i % 2 * 104, 100 + i / 2 * 110);
    });

    [Fact]
    public void The_way_in_shows_the_town_at_night() => PictureTest.Draw("backdrop-login", world => Backdrop("login"));

    [Fact]
    public void Other_places_have_backdrops() => PictureTest.Draw("backdrop-city", world => Backdrop("city"));

    static void Backdrop(string name)
    {
        var root = new Node("backdrop");
        root.Add<UIPanel>();
        var texture = new Node("picture", root).Add<UITexture>();
        texture.Source = new Picture($"ArtResource/UI/texture/codeLoad/{name}.mat", UiView.DesignWidth, UiView.DesignHeight);
        texture.SetNaturalSize();
    }
}
