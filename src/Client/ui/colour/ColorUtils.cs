using System.Numerics;

namespace Client;

/// <summary>The colours that players choose for their heroes' clothes, and how a picture is dyed in them.</summary>
public static class ColorUtils
{
    const float Unit = 10_000f;
    const int NotChosen = -1;
    /// <summary>No channel of the picture counts more than this often.</summary>
    const int MaxWeight = 2;

    /// <summary>A chosen colour (hue, saturation, value in units of 1/10000), or the undyed one when none is chosen.</summary>
    public static Color hsvInt2rgbC(Ternary<int> hsv, Color undyed) => hsv.first == NotChosen ? undyed : hsvInt2rgbC(hsv);

    public static Color hsvInt2rgbC(Ternary<int> hsv) => hsv2rgbC(new Vector3(hsv.first, hsv.second, hsv.third) / Unit);

    /// <summary>From hue, saturation and value, the hue in full turns.</summary>
    public static Color hsv2rgbC(Vector3 hsv)
    {
        return Color.From(new Vector4(Channel(5), Channel(3), Channel(1), 1));

        float Channel(float start)
        {
            var sector = (start + hsv.X * 6) % 6;
            return hsv.Z * (1 - hsv.Y * Math.Clamp(MathF.Min(sector, 4 - sector), 0, 1));
        }
    }

    /// <summary>
    /// How the red, green and blue of a target are mixed from the channels of a source: a weight for each, and what is
    /// added in the end.
    /// </summary>
    public static Vector4[] cal_mix_channel_params(Color source, Color target)
    {
        int[] bytes = [source.R, source.G, source.B];
        int[] sorted = [.. bytes.Order()];
        return
        [
            cal_mix_channel_param(bytes, sorted, target.R, 0),
            cal_mix_channel_param(bytes, sorted, target.G, 1),
            cal_mix_channel_param(bytes, sorted, target.B, 2),
        ];
    }

    /// <param name="sorted">The same bytes, the darkest first.</param>
    /// <param name="index">The channel of the target: 0 is red.</param>
    public static Vector4 cal_mix_channel_param(int[] source, int[] sorted, int target, int index)
    {
        var max = MaxWeight * sorted.Sum();
        if (max < target) return new Vector4(MaxWeight, MaxWeight, MaxWeight, (target - max) / 255f);
        var weights = Vector4.Zero;
        weights[index] = 1;
        var reached = source[index];
        if (reached > target) weights[index] = target / (float)reached;
        else if (reached < target) Brighten(ref weights, source, sorted, target, index);
        return weights;
    }

    /// <summary>Adds channels, the brightest first, until the target is reached.</summary>
    static void Brighten(ref Vector4 weights, int[] source, int[] sorted, int target, int index)
    {
        var reached = source[index];
        for (var place = sorted.Length - 1; place >= 0; place--)
        {
            var brightness = sorted[place];
            // Of equal channels the first takes it all.
            var channel = Array.IndexOf(source, brightness);
            var room = channel == index ? MaxWeight - 1 : MaxWeight;
            var need = (target - reached) / (float)brightness;
            if (need <= room)
            {
                weights[channel] += need;
                return;
            }
            weights[channel] = MaxWeight;
            reached += room * brightness;
        }
    }
}
