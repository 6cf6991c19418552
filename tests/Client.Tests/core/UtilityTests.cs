using System.IO.Compression;
using System.Numerics;
using Engine;

namespace Client.Tests.Core;

public class UtilityTests : GameFixture
{
    [Fact]
    public void Times_are_formatted()
    {
        Assert.Equal(["01:01:01", "100:00:00", "00:-01:-01"], [TimeUtils.formatTime(3661), TimeUtils.formatTime(360000), TimeUtils.formatTime(-61)]);
        Assert.Equal(("60:00", "00:59"), (TimeUtils.formatShotTime(3600), TimeUtils.formatShotHMTime(3599)));
        Assert.Equal([29, 29, 28, 28, 30], [TimeUtils.getMonthofDay(2000, 2), TimeUtils.getMonthofDay(2024, 2), TimeUtils.getMonthofDay(1900, 2), TimeUtils.getMonthofDay(2023, 2),
            TimeUtils.getMonthofDay(2023, 13)]);
        Assert.Equal(75, TimeUtils.GetCostByTime(100, 4, 2 * 3600 + 1));
        Assert.Equal(0, TimeUtils.getLeftTime(TimeUtils.GetTime() - 100, 50));
    }

    [Fact]
    public void Angles_and_lines_are_calculated()
    {
        Assert.Equal([180, -180, 180, -170], [MathUtil.WrapAngle(540), MathUtil.WrapAngle(-180), MathUtil.WrapAngle(180), MathUtil.WrapAngle(190)]);
        Assert.Equal([0, 270], [MathUtil.WrapAngle_0_360(360), MathUtil.WrapAngle_0_360(-90)]);
        Assert.Equal(450_000_000, MathUtil.GetCalFinalValue(3_000_000_000, 150, 1000));
        Assert.Equal([360, 90, 180, 270], [Yaw(0, 1), Yaw(1, 0), Yaw(0, -1), Yaw(-1, 0)]);
        Assert.True(Meet(new(0, 0, 0), new(1, 0, 0), new(1, 0, 0), new(2, 5, 0)));
        Assert.False(Meet(new(0, 0, 0), new(5, 0, 0), new(0, 1, 0), new(5, 1, 0)));
        Assert.True(Vector3.Distance(new(1, 2, 3), UtilsGame.GetCenter(new(3, 2, 3), new(1, 4, 3), new(-1, 2, 3))) < 1e-4f);

        static float Yaw(float x, float z) => MathF.Round(UtilsGame.caclLookAtAngleY(default, new Vector3(x, 0, z)));
        static bool Meet(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => MathUtil.intersect(a, b, c, d);
    }

    [Fact]
    public void Digests_ciphers_and_encodings_give_known_results()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", UtilsGame.MD5Encrypt("abc"));
        Assert.Equal("3CD24FB0D6963F7D", UtilsGame.MD5Encrypt16("abc"));
        Assert.Equal("secret", UtilsGame.DecryptDES(UtilsGame.EncryptDES("secret", "longer than 8"), "longer than 8"));
        Assert.Equal(("plain", "plain"), (UtilsGame.EncryptDES("plain", "short"), UtilsGame.DecryptDES("plain", "12345678")));
        Assert.Equal("%0a%41%c3%a4", UtilsGame.UrlEncode("\nAä"));
        Assert.Equal("Aä", UtilsGame.UrlDecode(UtilsGame.UrlEncode2("Aä") + "4"));
        Assert.Equal(("ac", "abc"), (UtilsGame.GetOrigionStr("a[b]c"), UtilsGame.GetOrigionStr("abc")));
        Assert.Equal(("a-cbc", "abc"), (UtilsGame.ReplaceFirst("abcbc", "b", "-", 0), UtilsGame.ReplaceFirst("abc", "b", "-", 2)));
    }

    [Fact]
    public void Packed_folder_is_restored_and_archives_cannot_leave_their_folder()
    {
        var source = Path.Combine(DataFolder, "source");
        Directory.CreateDirectory(Path.Combine(source, "empty"));
        Directory.CreateDirectory(Path.Combine(source, "a/b"));
        File.WriteAllText(Path.Combine(source, "a/b/c.txt"), "content");
        var zip = Path.Combine(DataFolder, "packed.zip");
        UtilsGame.CompressDirectory(source, zip, 6);
        using (var archive = ZipFile.Open(zip, ZipArchiveMode.Update))
        {
            archive.CreateEntry("../escaped.txt");
            archive.CreateEntry("../target-beside/escaped.txt");
        }
        var target = Path.Combine(DataFolder, "target");
        UtilsGame.DecompressToDirectory(target, zip, new byte[3]);
        Assert.Equal("content", File.ReadAllText(Path.Combine(target, "a/b/c.txt")));
        Assert.True(Directory.Exists(Path.Combine(target, "empty")));
        Assert.False(File.Exists(Path.Combine(DataFolder, "escaped.txt")) || Directory.Exists(target + "-beside"));
    }

    [Fact]
    public void Descendants_are_found_by_path_and_change_layers_together()
    {
        var top = new Node("top");
        var deep = new Node("hand", new Node("arm", new Node("body", top)));
        Assert.Same(deep, UtilsGame.GetChild(top, "arm/hand"));
        Assert.Null(UtilsGame.GetChild(top, "leg"));
        deep.Layer = Layer.UIEffect;
        UtilsGame.SetObjectLayer(Layer.Character, top, true);
        Assert.Equal((Layer.Character, Layer.UIEffect), (deep.Parent!.Layer, deep.Layer));
        UtilsGame.ChangeObjectLayer(Layer.Zombie, top, Layer.UIEffect);
        Assert.Equal((Layer.Character, Layer.Zombie), (top.Layer, deep.Layer));
    }

    [Theory]
    [InlineData("https://game.example/a", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("calc.exe", false)]
    public void Only_web_addresses_are_opened(string address, bool opens)
    {
        var opened = new List<string>();
        var before = Browser.Opener;
        Browser.Opener = opened.Add;
        UtilsGame.openMarket(address);
        Browser.Opener = before;
        Assert.Equal(opens ? [address] : [], opened);
    }

    [Fact]
    public void Equal_items_keep_their_order()
    {
        var items = new List<(int Key, char Name)> { (2, 'a'), (1, 'b'), (2, 'c'), (1, 'd') };
        UtilsGame.bubblesort(items, (first, second) => first.Key > second.Key);
        Assert.Equal("bdac", string.Concat(items.Select(i => i.Name)));
    }
}
