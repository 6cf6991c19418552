using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class ColorTests
{
    [Theory]
    [InlineData(0, 10000, 10000, "FF0000")]
    [InlineData(3333, 10000, 10000, "00FF00")]
    [InlineData(6667, 5000, 10000, "8080FF")]
    [InlineData(8333, 10000, 4000, "660066")]
    [InlineData(777, 0, 5000, "808080")]
    public void Selected_colours_are_converted_from_HSV(int hue, int saturation, int value, string expected) =>
        Assert.Equal(expected, ColorUtils.hsvInt2rgbC(new Ternary<int> { first = hue, second = saturation, third = value }, Color.Black).ToString());

    [Fact]
    public void Colour_is_unchanged_without_a_selection() =>
        Assert.Equal(ColorDefine.GREEN, ColorUtils.hsvInt2rgbC(new Ternary<int> { first = -1, second = 5, third = 5 }, ColorDefine.GREEN));

    [Theory]
    [InlineData("643219", "96", 1.5f, 0, 0, 0)]       // The target value 0x96 is 1.5 times the source's red, 0x64.
    [InlineData("643219", "FA", 2, 1, 0, 0)]          // The source's red is at most doubled, so its green is added: 0xFA = 2 * 0x64 + 0x32.
    [InlineData("505050", "C8", 2.5f, 0, 0, 0)]       // The source is grey, so only its red is multiplied, even by more than 2: 0xC8 = 2.5 * 0x50.
    [InlineData("000000", "33", 2, 2, 2, 0.2f)]       // Black stays black when it is multiplied, so a constant is added.
    [InlineData("643219", "32", 0.5f, 0, 0, 0)]
    [InlineData("643219", "00", 0, 0, 0, 0)]
    [InlineData("643219", "64", 1, 0, 0, 0)]
    public void Red_channel_of_a_dye_is_mixed_from_the_source_colour(string source, string red, float r, float g, float b, float added) =>
        Assert.Equal(new Vector4(r, g, b, added), ColorUtils.cal_mix_channel_params(Color.Parse(source), Color.Parse(red + "0000"))[0]);

    [Fact]
    public void Mixed_colour_matches_its_target()
    {
        var random = new Random(3);
        for (var i = 0; i < 500; i++)
        {
            var bytes = new byte[6];
            random.NextBytes(bytes);
            var source = new Vector4(bytes[0], bytes[1], bytes[2], 255);
            var target = new Color(bytes[3], bytes[4], bytes[5]);
            var mix = ColorUtils.cal_mix_channel_params(new Color(bytes[0], bytes[1], bytes[2]), target);
            Assert.Equal(target.R, Vector4.Dot(mix[0], source), 0.01f);
            Assert.Equal(target.G, Vector4.Dot(mix[1], source), 0.01f);
            Assert.Equal(target.B, Vector4.Dot(mix[2], source), 0.01f);
        }
    }

    [Fact]
    public void Each_quality_has_its_colours()
    {
        Assert.Equal((ColorDefine.WHITE, ColorDefine.WHITE, ColorDefine.GREEN),
            (ColorDefine.getQualityColorColor(0), ColorDefine.getQualityColorColor(7), ColorDefine.getQualityColorColor(2)));
        Assert.Equal(("FFFFFF", "FFE398"), (ColorDefine.getQualityColor(1), ColorDefine.getQualityColor(6)));
    }
}
