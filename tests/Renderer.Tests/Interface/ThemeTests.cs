using Engine;
using Pictures;

namespace Renderer.Tests;

public sealed class ThemeTests
{
    static readonly string folder = Path.Combine(AppContext.BaseDirectory, "package", "theme");
    static readonly Tokens tokens = Tokens.Load(Path.Combine(folder, "tokens.json"));

    static string[] ReadSpriteNames()
    {
        using var stream = typeof(ThemeTests).Assembly.GetManifestResourceStream("sprite-names.txt")!;
        return new StreamReader(stream).ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    [Fact]
    public void Every_sprite_name_in_the_code_is_defined_in_the_theme()
    {
        var theme = Theme.Load(folder);
        Assert.Equal("", string.Join(' ', ReadSpriteNames().Where(name => !theme.Knows(name))));
    }

    [Theory]
    [InlineData("gongji_shuxing", "Sword")]
    [InlineData("jianzhu_xuyuan", "StarShooting")]
    [InlineData("jianzhu_kejianzu", "HammerWrench")]
    [InlineData("yeqian_icon_hexin", "Fire")]
    [InlineData("icon_zhuanshuyueka", "CardAccountDetails")]
    [InlineData("icon_MedicalBag_emberx", "MedicalBag")]
    public void Last_word_of_a_sprite_name_determines_its_icon(string name, string icon) => Assert.Equal(icon, Theme.Load(folder).Find(name, out _).Icon);

    [Theory]
    [InlineData("badge_3", true)]
    [InlineData("text_SSR_ember", true)]
    [InlineData("bead_CheckBold_leaf", true)]
    [InlineData("paihang_1", true)]
    [InlineData("badge", false)]
    [InlineData("bead_ArrowLeftBold_ember", false)]
    public void Letters_and_ticks_are_not_mirrored(string name, bool keepsSides)
    {
        using var art = new UiArt(Theme.Load(folder));
        using var world = new World();
        (world.Ui.Art, world.Ui.View.IsMirrored) = (art, true);
        var root = new Node("panel", world: world);
        root.Add<UIPanel>();
        var (sprite, texture) = (new Node("sprite", root).Add<UISprite>(), new Node("texture", root).Add<UITexture>());
        (sprite.SpriteName, texture.Source) = (name, new Picture(name, 40, 40));
        sprite.SetSize(40, 40);
        texture.SetSize(40, 40);
        var drawn = world.Ui.Draw();
        foreach (var command in drawn.Commands)
            Assert.Equal(keepsSides, drawn.Vertices[command.FirstVertex].Uv.X > drawn.Vertices[command.FirstVertex + 1].Uv.X);
    }

    [Fact]
    public void Screenshots_of_all_sprites_used_by_code()
    {
        var names = ReadSpriteNames();
        var half = names.Length / 2;
        DrawSheet("names-1", names[..half]);
        DrawSheet("names-2", names[half..]);
    }

    [Fact]
    public void Screenshot_of_the_sprites_for_templates() => DrawSheet("names-kit",
    [
        "plate", "toast", "plate_window", "plate_ember", "line", "band", "fade_ember", "dim", "sign_tomato", "tab_ember", "tab_petrol",
        "bubble_Barley_ember", "bead_leaf", "bead_Headset_petrol", "rivet", "switch_on", "switch_off", "tile_3", "tile_5_Fire_ember",
        "card_4", "shade_4", "frame_2", "frame_ember", "ring_cream", "chosen", "veil", "face_vanguard", "head_gravelord_boss", "half_medic",
        "whole_ember", "face_12", "well", "well_round", "counter", "field", "field_focus", "field_wrong", "menu", "bar", "fill_sky", "check_on",
        "check_off", "pin_Sword_tomato", "icon_Crown_ember", "soft_Lock", "glyph_Cog_sky", "glyph_Cog", "badge", "badge_3", "badge_New",
        "star_on", "star_off", "rays", "glow_sky", "text_SSR_ember", "tray", "tray_ember", "mount", "thing_potion_leaf", "thing_chest", "thing_mill",
        "stand_medic", "bust_ember", "dais_ember", "beam_ember", "radar_90-75-55-60-40", "disc_tomato", "land_lampRoad", "giant_gravelord", "trail",
        "way_ember", "speech", "tail", "sparks_ember", "awning_tomato", "spot", "spot_square", "abacus", "chain_white", "link_white", "unit_medic",
        "cell_ember", "arc", "rush_plum", "burst_tomato", "shards_sky", "talk_sky", "cloth_plum", "crest_Shield", "glass", "glass_ember", "cracks",
        "paper", "letter", "home_3", "nobody_knows_this",
    ], expectedError: "nobody_knows_this");

    [Theory]
    [InlineData("roletexture/medic", 300, 500, "half")]
    [InlineData("roletexture/medic", 300, 200, "head")]
    [InlineData("roletexture/medic", 500, 700, "stand")]
    [InlineData("ArtResource/UI/texture/roletexture/medic/half/medic.mat", 900, 700, "act")]
    public void Image_size_determines_how_much_of_a_hero_is_shown(string name, int width, int height, string view)
    {
        var style = Theme.Load(folder).FindPicture(name, width, height);
        Assert.Equal(("medic", view), (style.Options["who"], style.Options["view"]));
    }

    [Fact]
    public void Alternative_values_are_distributed_over_the_sprite_names()
    {
        var theme = Theme.Parse(tokens, """
            stone_*   tile tone=leaf,sky text="Two words"
            *         icon icon=word
            """);
        var looks = Enumerable.Range(0, 20).Select(i => theme.Find($"stone_{i}", out _)).ToArray();
        Assert.Equal(2, looks.Select(l => l.Tone).Distinct().Count());
        Assert.Equal(looks[3].Tone, theme.Find("stone_3", out _).Tone);
        Assert.Equal("Two words", looks[0].Text);
    }

    static void DrawSheet(string picture, string[] names, string? expectedError = null) => PictureTest.Draw(picture, world =>
    {
        const int columns = 19, width = 70, height = 66;
        var root = new Node("names");
        root.Add<UIPanel>();
        root.Sprite("wall", 0, 0);
        for (var i = 0; i < names.Length; i++)
        {
            var (x, y) = (4 + i % columns * width, 4 + i / columns * height);
            var sprite = root.Sprite(names[i], x + 6, y + 4);
            var scale = MathF.Min(1, MathF.Min((width - 12f) / sprite.Width, (height - 24f) / sprite.Height));
            sprite.SetSize((int)(sprite.Width * scale), (int)(sprite.Height * scale));
            sprite.Node.LocalPosition = new(x + width / 2f - UiView.DesignWidth / 2f, UiView.DesignHeight / 2f - y - 24, 0);
            root.Text(names[i].Length > 17 ? names[i][^17..] : names[i], x + width / 2f, y + height - 9, 10, pivot: Pivot.Center);
        }
    }, expectedError: expectedError);

    [Theory]
    [InlineData("* pin icon=word\nplate plate", 2, 1, "ends without a rule for \"*\"")]
    [InlineData("# only words\nword suo Lock", 2, 1, "ends without a rule for \"*\"")]
    [InlineData("knopf plait 10x10\n* plate", 1, 7, "no shape \"plait\"")]
    [InlineData("knopf  bead  amber\n* plate", 1, 14, "no tone \"amber\"")]
    [InlineData("\nknopf icon icon=Schwert\n* plate", 2, 12, "no filled icon \"Schwert\"")]
    [InlineData("knopf icon icon=LockOutline\n* plate", 1, 12, "no filled icon \"LockOutline\"")]
    [InlineData("knopf\n* plate", 1, 1, "expected: PATTERN SHAPE")]
    [InlineData("word suo\n* plate", 1, 1, "expected: word")]
    [InlineData("knopf plate flat=1 flat=1\n* plate", 1, 20, "\"flat\" is given twice")]
    [InlineData("knopf plate scoop=huge\n* plate", 1, 13, "no option \"scoop\" with the value \"huge\"")]
    [InlineData("knopf pin ember\n* plate", 1, 7, "needs icon=NAME")]
    public void Error_names_its_location(string text, int line, int column, string fault)
    {
        var e = Assert.Throws<ThemeException>(() => Theme.Parse(tokens, text, "my.theme"));
        Assert.StartsWith($"my.theme({line},{column}): ", e.Message);
        Assert.Contains(fault, e.Message);
    }

    [Fact]
    public void Invalid_theme_line_disables_only_itself()
    {
        var themeFolder = Directory.CreateTempSubdirectory("theme");
        File.Copy(Path.Combine(folder, "tokens.json"), Path.Combine(themeFolder.FullName, "tokens.json"));
        File.WriteAllText(Path.Combine(themeFolder.FullName, "a.theme"), "knopf plait 10x10\nfeld plate\n* plate");
        var faults = new List<string>();
        var theme = Theme.Load(themeFolder.FullName, fault => faults.Add(fault.Message));
        Assert.Contains("no shape \"plait\"", Assert.Single(faults));
        Assert.Equal((false, true), (theme.Knows("knopf"), theme.Knows("feld")));
        themeFolder.Delete(recursive: true);
    }

    [Fact]
    public void First_matching_rule_wins_and_uses_its_captured_parts()
    {
        var theme = Theme.Parse(tokens, """
            word suo Lock tomato
            tone lan sky
            rang_{n}     badge text={n}
            {icon}_{tone} icon 24x24
            di_*         icon icon=word
            *            icon icon=word
            """);
        Assert.Equal("12", theme.Find("rang_12", out _).Text);
        Assert.Equal(("Sword", tokens.Tones["leaf"]), Look("Sword_leaf"));
        Assert.Equal(("Lock", tokens.Tones["sky"]), Look("di_suo_lan2"));
        Assert.Equal(("Lock", tokens.Tones["tomato"]), Look("suoding"));
        Assert.Equal("stranger", theme.Find("Schwert_leaf", out var known).Shape);
        Assert.False(known);

        (string?, Tone) Look(string name) => theme.Find(name, out _) is var style ? (style.Icon, style.Tone) : default;
    }
}
